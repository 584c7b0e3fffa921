using Wendmoor.Platform.Modelling;

namespace Wendmoor.Art;

/// <summary>The models from which people are put together, such as limbs and hair. There are several sets of them, with more or less detail.</summary>
sealed class PersonParts(float detailFactor)
{
    /// <summary>The scale, in pixels per tile, from which people are drawn in more detail.</summary>
    const float MediumDetailPixelsPerTile = 52;

    public static readonly PersonParts LowDetail = new(detailFactor: 1), MediumDetail = new(detailFactor: 1.7f), HighDetail = new(detailFactor: 2.8f);

    /// <summary>Returns whether a model is built in such detail that small features are worth modelling.</summary>
    public static bool HasFineDetail(ShapeBuilder m) => m.DetailFactor > 1.5f;

    public static PersonParts GetForScale(float pixelsPerTile) => pixelsPerTile < MediumDetailPixelsPerTile ? LowDetail : MediumDetail;

    public readonly Shape LongSleeve = BuildShape(detailFactor, m => BodyParts.Arm(m, isBare: false)), ShortSleeve = BuildShape(detailFactor, m => BodyParts.Arm(m, isBare: true));
    public readonly Shape[] Legs = [.. Enum.GetValues<LegWear>().SelectMany(wear => new[] { Palette.White, Palette.Ink }.Select(shoe => BuildShape(detailFactor, m => BodyParts.Leg(m, wear, shoe))))];
    public readonly Shape[] Trunks = BuildEach<Outfit>(detailFactor, BodyParts.Torso);
    public readonly Shape[] Faces = BuildEach<Mood>(detailFactor, Art.Faces.AddFace);
    public readonly Shape[] Hairs = BuildEach<Hair>(detailFactor, HairAndHats.AddHair);
    public readonly Shape[] FaceWears = BuildEach<FaceWear>(detailFactor, HairAndHats.AddFaceWear);
    public readonly Shape[] Ailments = BuildEach<Ailment>(detailFactor, AilmentSigns.AddSigns);

    static Shape[] BuildEach<T>(float detailFactor, Action<ShapeBuilder, T> model) where T : struct, Enum => [.. Enum.GetValues<T>().Select(kind => BuildShape(detailFactor, m => model(m, kind)))];

    static Shape BuildShape(float detailFactor, Action<ShapeBuilder> model) => ShapeBuilder.Build(model, detailFactor);
}
