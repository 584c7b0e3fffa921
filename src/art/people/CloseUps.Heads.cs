using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.CloseUpHair;
using static Wendmoor.Art.Palette;
using static Wendmoor.Art.Speakers;

namespace Wendmoor.Art;

// The heads of busts. Even without their hair, people can be told apart by their chins, cheeks, ears and noses.
public static partial class CloseUps
{
    static readonly Features[] men =
        [
            new(Nose: 1.25f, Ears: 1.20f, Brow: 1.15f),
            new(Jaw: 0.82f, Chin: 0.90f, ChinOffset: 0.024f, HeadWidth: 0.91f, Nose: 1.60f, Ears: 1.05f),
            new(Jaw: 1.16f, Cheeks: 1.12f, HeadWidth: 1.07f, Eye: 0.90f, Nose: 1.90f, Ears: 1.25f, Brow: 1.3f),
            new(Jaw: 0.92f, HeadWidth: 0.97f, Nose: 1.00f, Ears: 1.60f, HasFreckles: true, MouthAngle: 5),
            new(Jaw: 1.18f, Chin: 1.55f, ChinOffset: 0.016f, HeadWidth: 1.02f, Eye: 0.92f, Nose: 1.30f, Brow: 1.6f),
            new(Jaw: 1.04f, Eye: 0.94f, Nose: 1.70f, Brow: 1.45f),
            new(Jaw: 1.12f, Cheeks: 1.08f, HeadWidth: 1.05f, Nose: 1.20f, Ears: 1.35f, Brow: 1.25f),
            new(Jaw: 0.90f, Chin: 1.30f, ChinOffset: 0.030f, HeadWidth: 0.93f, Nose: 1.15f, MouthAngle: -5),
            new(Jaw: 0.78f, Chin: 0.65f, HeadWidth: 0.95f, Nose: 1.45f, Ears: 1.35f, MouthAngle: 6),
        ],
        women =
        [
            new(Jaw: 0.90f, Chin: 0.80f, HeadWidth: 0.97f, Nose: 0.95f),
            new(Jaw: 0.84f, ChinOffset: 0.018f, HeadWidth: 0.92f, Eye: 1.05f, Nose: 1.15f),
            new(Jaw: 1.12f, Cheeks: 1.10f, HeadWidth: 1.04f, Eye: 0.94f, Nose: 1.30f, Ears: 1.10f),
            new(Jaw: 0.96f, Nose: 0.80f, HasFreckles: true, MouthAngle: 4),
            new(Jaw: 1.08f, Cheeks: 1.06f, HeadWidth: 1.02f, Nose: 1.10f, Brow: 1.15f),
            new(Jaw: 0.84f, Chin: 0.55f, HeadWidth: 0.98f, Nose: 0.90f, Ears: 0.90f),
            new(Jaw: 0.94f, Chin: 1.25f, ChinOffset: 0.014f, HeadWidth: 0.95f, Nose: 1.15f),
            new(Jaw: 1.02f, HeadWidth: 1.03f, Nose: 0.95f, Ears: 1.30f, HasFreckles: true),
            new(Jaw: 1.14f, Chin: 1.20f, Nose: 1.05f, MouthAngle: -4),
        ],
        children =
        [
            new(Jaw: 1.04f, Cheeks: 1.06f, Nose: 0.75f, Eye: 1.10f), new(Jaw: 0.92f, HeadWidth: 0.95f, Nose: 0.80f, Eye: 1.08f, Ears: 1.40f, HasFreckles: true),
            new(Jaw: 1.14f, Cheeks: 1.10f, HeadWidth: 1.04f, Nose: 0.85f, Eye: 1.06f), new(Jaw: 0.88f, Chin: 0.75f, HeadWidth: 0.97f, Nose: 0.70f, Eye: 1.12f),
        ];

    static Features GetFeatures(Subject subject)
    {
        var all = subject.IsChild ? children : subject.IsWoman ? women : men;
        return all[(subject.Number + Array.IndexOf(PersonColours.Skins, subject.Skin) * 2) % all.Length];
    }

    /// <summary>A head without a face, for all expressions of a person. <c>Surface</c> is the surface on which the eyes and the mouth are placed.</summary>
    sealed record FacelessHead(Subject Subject, float DetailFactor, SdfModel Surface, Shape Shape);

    [ThreadStatic] static FacelessHead? lastHead;

    static FacelessHead GetFacelessHead(Subject subject, float detailFactor)
    {
        if (lastHead is { } cached && cached.Subject == subject && cached.DetailFactor == detailFactor) return cached;
        var model = new Portraits.ShapeCollector();
        var features = GetFeatures(subject);
        var head = subject.Look.Head;
        void Add(Action<ShapeBuilder> shape, Colour first, Colour second) => model.Add(ShapeBuilder.Build(shape, detailFactor), Matrix4x4.Identity, first, second, White);

        SdfModel? surface = null;
        Add(m =>
        {
            var isIll = subject.Mood == Mood.Ill;
            surface = Speakers.MakeFacelessHead(m, subject.Skin, features, right: isIll && subject.Ailment == Ailment.Toothache ? 1.05f : 0,
                blush: subject.Ailment is Ailment.Fever or Ailment.Toothache || subject.Mood == Mood.Happy ? 0.85f : isIll ? 0.34f : 0.54f, flush: isIll && subject.Ailment == Ailment.Dizziness ? Hex(0x86C040) : null);
            if (features.HasFreckles && subject.Skin != PersonColours.Skins[1]) Freckles(m, surface, Mix(subject.Skin, Hex(0xB0522E), 0.55f));
            if (!subject.IsChild && (head.Hair == Hair.Rim || head.HairColour == PersonColours.GetHair(0, 4))) LaughterLines(m, surface, Colour.Multiply(subject.Skin, Hex(0xE0A898)));
            AddAilment(m, surface, subject.Ailment);
        }, subject.Skin, head.HairColour);
        Add(m => MakeHair(m, GetVisibleHair(subject), head.HairColour, head.SecondColour, subject.IsWoman, subject.IsBaby), head.HairColour, head.SecondColour);
        Add(m => AddFaceWear(m, surface!, head.Wear, head.HairColour, head.SecondColour), head.HairColour, head.SecondColour);
        return lastHead = new(subject, detailFactor, surface!, model.Shape);
    }

    static void LaughterLines(ShapeBuilder m, SdfModel head, Colour colour)
    {
        foreach (var side in Sides) head.AddDecal(m, closedEye, side * 0.080f, 0.153f, new(0.026f, 0.008f), colour, lift: 0.003f, degrees: side * 10);
    }
}
