using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.Hairdos;
using static Wendmoor.Art.Palette;
using static Wendmoor.Art.Speakers;

namespace Wendmoor.Art;

// The heads of busts. Even without their hair, people can be told apart by their chins, cheeks, ears and noses.
public static partial class Busts
{
    static readonly Features[] men =
        [
            new(Nose: 1.25f, Ears: 1.20f, Brow: 1.15f),
            new(Jaw: 0.82f, Chin: 0.90f, Long: 0.024f, Wide: 0.91f, Nose: 1.60f, Ears: 1.05f),
            new(Jaw: 1.16f, Cheeks: 1.12f, Wide: 1.07f, Eye: 0.90f, Nose: 1.90f, Ears: 1.25f, Brow: 1.3f),
            new(Jaw: 0.92f, Wide: 0.97f, Nose: 1.00f, Ears: 1.60f, HasFreckles: true, Smirk: 5),
            new(Jaw: 1.18f, Chin: 1.55f, Long: 0.016f, Wide: 1.02f, Eye: 0.92f, Nose: 1.30f, Brow: 1.6f),
            new(Jaw: 1.04f, Eye: 0.94f, Nose: 1.70f, Brow: 1.45f),
            new(Jaw: 1.12f, Cheeks: 1.08f, Wide: 1.05f, Nose: 1.20f, Ears: 1.35f, Brow: 1.25f),
            new(Jaw: 0.90f, Chin: 1.30f, Long: 0.030f, Wide: 0.93f, Nose: 1.15f, Smirk: -5),
            new(Jaw: 0.78f, Chin: 0.65f, Wide: 0.95f, Nose: 1.45f, Ears: 1.35f, Smirk: 6),
        ],
        women =
        [
            new(Jaw: 0.90f, Chin: 0.80f, Wide: 0.97f, Nose: 0.95f),
            new(Jaw: 0.84f, Long: 0.018f, Wide: 0.92f, Eye: 1.05f, Nose: 1.15f),
            new(Jaw: 1.12f, Cheeks: 1.10f, Wide: 1.04f, Eye: 0.94f, Nose: 1.30f, Ears: 1.10f),
            new(Jaw: 0.96f, Nose: 0.80f, HasFreckles: true, Smirk: 4),
            new(Jaw: 1.08f, Cheeks: 1.06f, Wide: 1.02f, Nose: 1.10f, Brow: 1.15f),
            new(Jaw: 0.84f, Chin: 0.55f, Wide: 0.98f, Nose: 0.90f, Ears: 0.90f),
            new(Jaw: 0.94f, Chin: 1.25f, Long: 0.014f, Wide: 0.95f, Nose: 1.15f),
            new(Jaw: 1.02f, Wide: 1.03f, Nose: 0.95f, Ears: 1.30f, HasFreckles: true),
            new(Jaw: 1.14f, Chin: 1.20f, Nose: 1.05f, Smirk: -4),
        ],
        children =
        [
            new(Jaw: 1.04f, Cheeks: 1.06f, Nose: 0.75f, Eye: 1.10f), new(Jaw: 0.92f, Wide: 0.95f, Nose: 0.80f, Eye: 1.08f, Ears: 1.40f, HasFreckles: true),
            new(Jaw: 1.14f, Cheeks: 1.10f, Wide: 1.04f, Nose: 0.85f, Eye: 1.06f), new(Jaw: 0.88f, Chin: 0.75f, Wide: 0.97f, Nose: 0.70f, Eye: 1.12f),
        ];

    static Features Likeness(Sitter who)
    {
        var all = who.IsChild ? children : who.IsWoman ? women : men;
        return all[(who.Number + Array.IndexOf(People.Skins, who.Skin) * 2) % all.Length];
    }

    /// <summary>A head without a face, for all expressions of a person. <c>Clay</c> is the surface on which the eyes and the mouth are placed.</summary>
    sealed record Skull(Sitter Who, float Fineness, Clay Clay, Shape Shape);

    [ThreadStatic] static Skull? lastSkull;

    static Skull SkullOf(Sitter who, float fineness)
    {
        if (lastSkull is { } known && known.Who == who && known.Fineness == fineness) return known;
        var (model, look, head) = (new Portraits.Collector(), Likeness(who), who.Look.Head);
        void Add(Action<ShapeBuilder> shape, Colour first, Colour second) => model.Add(ShapeBuilder.Build(shape, fineness), Matrix4x4.Identity, first, second, White);

        Clay? clay = null;
        Add(m =>
        {
            var isIll = who.Mood == Mood.Ill;
            clay = Speakers.SkullOf(m, who.Skin, look, right: isIll && who.Ailment == Ailment.Toothache ? 1.05f : 0,
                blush: who.Ailment is Ailment.Fever or Ailment.Toothache || who.Mood == Mood.Happy ? 0.85f : isIll ? 0.34f : 0.54f, flush: isIll && who.Ailment == Ailment.Dizziness ? Hex(0x86C040) : null);
            if (look.HasFreckles && who.Skin != People.Skins[1]) Freckles(m, clay, Mix(who.Skin, Hex(0xB0522E), 0.55f));
            if (!who.IsChild && (head.Hair == Hair.Rim || head.HairColour == People.HairOf(0, 4))) LaughterLines(m, clay, Colour.Multiply(who.Skin, Hex(0xE0A898)));
            Show(m, clay, who.Ailment);
        }, who.Skin, head.HairColour);
        Add(m => MakeHair(m, HairUnder(who), head.HairColour, head.Second, who.IsWoman, who.IsBaby), head.HairColour, head.Second);
        Add(m => Wear(m, clay!, head.Wear, head.HairColour, head.Second), head.HairColour, head.Second);
        return lastSkull = new(who, fineness, clay!, model.Shape);
    }

    static void LaughterLines(ShapeBuilder m, Clay head, Colour colour)
    {
        foreach (var side in Sides) head.Lay(m, closed, side * 0.080f, 0.153f, new(0.026f, 0.008f), colour, 0.003f, side * 10);
    }
}
