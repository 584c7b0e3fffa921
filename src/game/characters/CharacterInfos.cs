namespace Wendmoor.Characters;

/// <summary>A patient who sees a doctor in the clinic, and what they have.</summary>
public partial class ClinicCharacterInfo : BaseCharacterInfo;

/// <summary>Doctors and nurses, who have just a name and a face.</summary>
public sealed class StaffCharacterInfo : BaseCharacterInfo;

/// <summary>A newborn baby, which doesn't dislike anything yet.</summary>
public sealed class BabyCharacterInfo(BaseCharacterInfo mother) : BaseCharacterInfo
{
    readonly string mothers = mother.Surname;

    protected override string Family => mothers;
    public override string GetLikesString() => Texts.Get("BABY_LIKES/LIKES_" + Likes);
    public override string GetDislikesString() => "";
}
