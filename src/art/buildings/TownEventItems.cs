using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// Objects that players can find on the map during some town events. The settings of an event contain their names, such as "Found(duck)".
/// </summary>
public static class TownEventItems
{
    static readonly Dictionary<string, Lazy<StillShape>> shapes = new()
    {
        ["Found(duck)"] = BuildFacingViewer(static m => m.PlaceGroup(Matrix4x4.CreateScale(0.78f), ShopPackModels.RubberDuck)),
        ["Found(letter)"] = BuildFacingViewer(static m => m.RotatedX(0, 0.06f, 0, degrees: 32, static letter => letter.PlaceGroup(Matrix4x4.CreateScale(2.3f), Envelope))),
        ["Found(present)"] = BuildFacingViewer(static m => m.PlaceGroup(Matrix4x4.CreateScale(2.1f), static gift => Present(gift, Red, GoldLight))),
    };

    static Lazy<StillShape> BuildFacingViewer(Action<ShapeBuilder> model) => new(() => StillShape.Build(m => m.PlaceGroup(0, 0, 0, degrees: 38, model)));

    /// <summary>Returns the model of an object for the map, or a duck if the name is unknown.</summary>
    public static StillShape Get(string name) => (shapes.GetValueOrDefault(name) ?? shapes["Found(duck)"]).Value;

    /// <summary>
    /// Returns the picture of an object for the interface, or null if the name is unknown. Only the first word of the name matters, so "duck
    /// icon" is the same as "duck".
    /// </summary>
    internal static PictureSource? FindPicture(string pictureName) => pictureName.Split(' ')[0] switch
    {
        "duck" => new PictureSource(() => ShapeBuilder.Build(ShopPackModels.RubberDuck), Yaw: 28, Pitch: 14),
        "letter" => new PictureSource(() => ShapeBuilder.Build(Envelope), Yaw: 18, Pitch: 12),
        "present" => new PictureSource(() => ShapeBuilder.Build(static m => Present(m, Red, GoldLight)), Yaw: 28, Pitch: 18),
        _ => null,
    };

    /// <summary>Returns the particles with this name, such as "Found(bubble)". They fly up when the player collects an object.</summary>
    public static ParticleStyle GetCollectParticles(string name) => new()
    {
        Burst = 14, Lifetime = new(0.5f, 1.0f), Speed = new(1.0f, 2.2f), Spread = 0.8f, SpawnRadius = 0.2f, Size = new(0.09f, 0.2f), IsInFront = true,
        Shape = name == "Found(paper scrap)" ? ParticleShape.Petal : ParticleShape.Bubble, Gravity = name == "Found(paper scrap)" ? 2.4f : -0.4f,
        Colours = name == "Found(paper scrap)" ? [White, Cream, Steel] : [White, Lighten(Glass, 0.4f)],
    };

    internal static void Envelope(ShapeBuilder m)
    {
        m.Box(0, 0, 0, 0.34f, 0.23f, 0.03f, White, bevel: 0.008f);
        foreach (var side in CommonShapes.PlusMinusOne)
            m.PlaceGroup(Matrix4x4.CreateRotationZ(side * 0.56f) * Matrix4x4.CreateTranslation(side * 0.083f, 0.165f, -0.02f), static fold => fold.Box(0, -0.006f, 0, 0.20f, 0.012f, 0.012f, SteelDark, bevel: 0));
        m.Extrusion(0, 0.12f, -0.025f, CommonShapes.Scaled(CommonShapes.Heart, 0.05f), 0.02f, Red, bevel: 0);
    }

    internal static void Present(ShapeBuilder m, Colour paper, Colour ribbon)
    {
        m.Box(0, 0, 0, 0.30f, 0.23f, 0.30f, paper, bevel: 0.02f);
        m.Box(0, 0, 0, 0.06f, 0.238f, 0.308f, ribbon, bevel: 0);
        m.Box(0, 0, 0, 0.308f, 0.236f, 0.06f, ribbon, bevel: 0);
        foreach (var side in CommonShapes.PlusMinusOne)
            m.RotatedZ(0, 0.23f, 0, degrees: side * -56, bow => bow.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.6f), loop => loop.Ball(0, 0.07f, 0, 0.045f, 0.075f, ribbon, sides: 12, rings: 8)));
    }
}
