namespace Wendmoor.Characters;

/// <summary>
/// The identity and the illness of a patient who sees a doctor in the clinic. People who don't need a doctor, such as visitors, also use this
/// class.
/// </summary>
public partial class ClinicCharacterInfo : BaseCharacterInfo;

public sealed class StaffCharacterInfo : BaseCharacterInfo;

/// <summary>The identity of a newborn baby, which has its mother's surname and no dislikes.</summary>
public sealed class BabyCharacterInfo(BaseCharacterInfo mother) : BaseCharacterInfo
{
    readonly string mothersSurname = mother.Surname;

    protected override string DisplayedSurname => mothersSurname;
    public override string GetLikesString() => Texts.Get("BABY_LIKES/LIKES_" + Likes);
    public override string GetDislikesString() => "";
}
