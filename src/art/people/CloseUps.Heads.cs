using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.CloseUpHair;
using static Wendmoor.Art.Palette;
using static Wendmoor.Art.Speakers;

namespace Wendmoor.Art;

// The heads of people in portraits. People differ not only in their hair, but also in their chins, cheeks, ears and noses.
public static partial class CloseUps
{
    static readonly Features[] men =
        [
            new(NoseSize: 1.25f, EarSize: 1.20f, BrowThickness: 1.15f),
            new(JawWidth: 0.82f, ChinWidth: 0.90f, ChinOffset: 0.024f, HeadWidth: 0.91f, NoseSize: 1.60f, EarSize: 1.05f),
            new(JawWidth: 1.16f, CheekSize: 1.12f, HeadWidth: 1.07f, EyeSize: 0.90f, NoseSize: 1.90f, EarSize: 1.25f, BrowThickness: 1.3f),
            new(JawWidth: 0.92f, HeadWidth: 0.97f, NoseSize: 1.00f, EarSize: 1.60f, HasFreckles: true, MouthAngle: 5),
            new(JawWidth: 1.18f, ChinWidth: 1.55f, ChinOffset: 0.016f, HeadWidth: 1.02f, EyeSize: 0.92f, NoseSize: 1.30f, BrowThickness: 1.6f),
            new(JawWidth: 1.04f, EyeSize: 0.94f, NoseSize: 1.70f, BrowThickness: 1.45f),
            new(JawWidth: 1.12f, CheekSize: 1.08f, HeadWidth: 1.05f, NoseSize: 1.20f, EarSize: 1.35f, BrowThickness: 1.25f),
            new(JawWidth: 0.90f, ChinWidth: 1.30f, ChinOffset: 0.030f, HeadWidth: 0.93f, NoseSize: 1.15f, MouthAngle: -5),
            new(JawWidth: 0.78f, ChinWidth: 0.65f, HeadWidth: 0.95f, NoseSize: 1.45f, EarSize: 1.35f, MouthAngle: 6),
        ],
        women =
        [
            new(JawWidth: 0.90f, ChinWidth: 0.80f, HeadWidth: 0.97f, NoseSize: 0.95f),
            new(JawWidth: 0.84f, ChinOffset: 0.018f, HeadWidth: 0.92f, EyeSize: 1.05f, NoseSize: 1.15f),
            new(JawWidth: 1.12f, CheekSize: 1.10f, HeadWidth: 1.04f, EyeSize: 0.94f, NoseSize: 1.30f, EarSize: 1.10f),
            new(JawWidth: 0.96f, NoseSize: 0.80f, HasFreckles: true, MouthAngle: 4),
            new(JawWidth: 1.08f, CheekSize: 1.06f, HeadWidth: 1.02f, NoseSize: 1.10f, BrowThickness: 1.15f),
            new(JawWidth: 0.84f, ChinWidth: 0.55f, HeadWidth: 0.98f, NoseSize: 0.90f, EarSize: 0.90f),
            new(JawWidth: 0.94f, ChinWidth: 1.25f, ChinOffset: 0.014f, HeadWidth: 0.95f, NoseSize: 1.15f),
            new(JawWidth: 1.02f, HeadWidth: 1.03f, NoseSize: 0.95f, EarSize: 1.30f, HasFreckles: true),
            new(JawWidth: 1.14f, ChinWidth: 1.20f, NoseSize: 1.05f, MouthAngle: -4),
        ],
        children =
        [
            new(JawWidth: 1.04f, CheekSize: 1.06f, NoseSize: 0.75f, EyeSize: 1.10f), new(JawWidth: 0.92f, HeadWidth: 0.95f, NoseSize: 0.80f, EyeSize: 1.08f, EarSize: 1.40f, HasFreckles: true),
            new(JawWidth: 1.14f, CheekSize: 1.10f, HeadWidth: 1.04f, NoseSize: 0.85f, EyeSize: 1.06f), new(JawWidth: 0.88f, ChinWidth: 0.75f, HeadWidth: 0.97f, NoseSize: 0.70f, EyeSize: 1.12f),
        ];

    static Features GetFeatures(Subject subject)
    {
        var all = subject.IsChild ? children : subject.IsWoman ? women : men;
        return all[(subject.Variant + Array.IndexOf(PersonColours.Skins, subject.Skin) * 2) % all.Length];
    }

    /// <summary>
    /// A head without eyes or a mouth. It can be reused for each <see cref="CloseUpFace"/> of the same person. The eyes and the mouth are placed
    /// on its <c>Surface</c>.
    /// </summary>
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
            surface = Speakers.MakeFacelessHead(m, subject.Skin, features, rightSwelling: isIll && subject.Ailment == Ailment.Toothache ? 1.05f : 0,
                blush: subject.Ailment is Ailment.Fever or Ailment.Toothache || subject.Mood == Mood.Happy ? 0.85f : isIll ? 0.34f : 0.54f, flush: isIll && subject.Ailment == Ailment.Dizziness ? Hex(0x86C040) : null);
            if (features.HasFreckles && subject.Skin != PersonColours.Skins[1]) Freckles(m, surface, Mix(subject.Skin, Hex(0xB0522E), 0.55f));
            if (!subject.IsChild && (head.Hair == Hair.BaldOnTop || head.HairColour == PersonColours.GetHairColour(0, 4))) LaughterLines(m, surface, Colour.Multiply(subject.Skin, Hex(0xE0A898)));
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
