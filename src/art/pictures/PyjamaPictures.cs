using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Art;

/// <summary>
/// Somebody in pyjamas from head to foot. That is taller than one picture of the interface, so it comes in two: the upper half and the lower.
/// </summary>
public static class PyjamaPictures
{
    static readonly Bounds seen = new(new Vector3(-0.34f, -0.05f, 0), new Vector3(0.34f, 1.31f, 0));

    /// <param name="race">As the other numbers that of the <see cref="Wardrobe"/>.</param>
    public static string Name(int race, int gender, int head, bool isSilk, Mood mood, Ailment ailment, bool isLowerHalf) =>
        FormattableString.Invariant($"Pyjamas({race} {gender} {head} {isSilk} {mood} {ailment} {isLowerHalf})");

    internal static PictureSource? Find(string looks)
    {
        if (looks.Split(' ') is not [var first, var second, var third, var silk, var feeling, var ill, var half] || !int.TryParse(first, out var race) || !int.TryParse(second, out var gender)
            || !int.TryParse(third, out var head) || !bool.TryParse(silk, out var isSilk) || !Enum.TryParse<Mood>(feeling, out var mood) || !Enum.TryParse<Ailment>(ill, out var ailment)
            || !bool.TryParse(half, out var isLower)) return null;
        var look = Wardrobe.InPyjamas(Wardrobe.Of(isSilk ? PersonGroup.Vip : PersonGroup.Patient, race, gender, head, 0, 0), race, gender, isSilk);
        var pose = new Pose { Spread = 0.35f, Nod = mood == Mood.Ill ? 0.04f : -0.04f };
        return new PictureSource(() => Portraits.Whole(look, pose, mood, ailment), 14, 6, Rim: false, Part: seen) { Square = (0, isLower ? 1 : 0, 1, 2) };
    }
}
