namespace Wendmoor.Characters;

/// <summary>Who comes to a doctor of the clinic, and with what.</summary>
public partial class ClinicCharacterInfo : BaseCharacterInfo;

/// <summary>Doctors and nurses: a name and a face.</summary>
public sealed class StaffCharacterInfo : BaseCharacterInfo;

/// <summary>Who has just been born, and dislikes nothing yet.</summary>
public sealed class BabyCharacterInfo(BaseCharacterInfo mother) : BaseCharacterInfo
{
    readonly string mothers = mother.Surname;

    protected override string Family => mothers;
    public override string GetLikesString() => Texts.Get("BABY_LIKES/LIKES_" + Likes);
    public override string GetDislikesString() => "";
}
