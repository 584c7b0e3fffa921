using Wendmoor.Platform.Modelling;

namespace Wendmoor.Art;

/// <summary>The models from which people are put together, such as limbs and hair. There are several sets of them, with more or less detail.</summary>
sealed class PersonParts(float fineness)
{
    /// <summary>The scale, in pixels per tile, from which people are drawn in more detail.</summary>
    const float NearPixels = 52;

    public static readonly PersonParts Far = new(1), Near = new(1.7f), Picture = new(2.8f);

    /// <summary>Whether a model will be seen from so close that its details matter.</summary>
    public static bool IsNear(ShapeBuilder m) => m.Fineness > 1.5f;

    public static PersonParts For(float pixelsATile) => pixelsATile < NearPixels ? Far : Near;

    public readonly Shape LongSleeve = Shape(fineness, m => BodyParts.Arm(m, bare: false)), ShortSleeve = Shape(fineness, m => BodyParts.Arm(m, bare: true));
    public readonly Shape[] Legs = [.. Enum.GetValues<LegWear>().SelectMany(wear => new[] { Palette.White, Palette.Ink }.Select(shoe => Shape(fineness, m => BodyParts.Leg(m, wear, shoe))))];
    public readonly Shape[] Trunks = Each<Outfit>(fineness, BodyParts.Trunk);
    public readonly Shape[] Faces = Each<Mood>(fineness, Art.Faces.Make);
    public readonly Shape[] Hairs = Each<Hair>(fineness, Heads.Hair);
    public readonly Shape[] Wears = Each<FaceWear>(fineness, Heads.Wear);
    public readonly Shape[] Ailments = Each<Ailment>(fineness, Art.Ailments.Show);

    static Shape[] Each<T>(float fineness, Action<ShapeBuilder, T> model) where T : struct, Enum => [.. Enum.GetValues<T>().Select(kind => Shape(fineness, m => model(m, kind)))];

    static Shape Shape(float fineness, Action<ShapeBuilder> model) => ShapeBuilder.Build(model, fineness);
}
