using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// The chests with coins that appear on the map during seasonal events. Each event has its own kind: "SeasonChest(heart)", "SeasonChest(egg)",
/// "SeasonChest(hamper)" or "SeasonChest(piggy bank)".
/// </summary>
public static class SeasonChests
{
    static readonly Dictionary<string, Action<ShapeBuilder>> models = new()
    {
        ["heart"] = Heart, ["egg"] = Egg, ["hamper"] = Hamper, ["piggy bank"] = PiggyBank,
    };

    static readonly Dictionary<string, Lazy<StillShape>> shapes = models.ToDictionary(static model => $"SeasonChest({model.Key})",
        // The models are turned towards the camera.
        static model => new Lazy<StillShape>(() => StillShape.Build(m => m.PlaceGroup(Matrix4x4.CreateScale(0.62f) * Matrix4x4.CreateRotationY(0.66f), model.Value))));

    /// <summary>Returns the model of a chest on the map, or a heart if the name is unknown.</summary>
    public static StillShape Get(string name) => (shapes.GetValueOrDefault(name) ?? shapes["SeasonChest(heart)"]).Value;

    internal static PictureSource? FindPicture(string pictureName) => models.TryGetValue(pictureName, out var chest) ? new(() => ShapeBuilder.Build(chest, detailFactor: 1.3f), Yaw: 24, Pitch: 18) : null;

    public static readonly ParticleStyle OpeningParticles = new()
    {
        Burst = 18, Shape = ParticleShape.Coin, Lifetime = new(0.5f, 1.1f), Speed = new(1.2f, 2.6f), Spread = 0.8f, SpawnRadius = 0.2f, Gravity = 3, Size = new(0.10f, 0.2f),
        Colours = [Gold, GoldLight], IsInFront = true,
    };

    static void Heart(ShapeBuilder m)
    {
        m.RotatedX(0, 0.66f, 0, degrees: 18, static chest =>
        {
            chest.Extrusion(0, 0, 0, CommonShapes.Scaled(CommonShapes.Heart, 0.70f), 0.46f, Red, bevel: 0.12f);
            chest.Extrusion(0, 0, 0, CommonShapes.Scaled(CommonShapes.Heart, 0.76f), 0.10f, Gold, bevel: 0.03f);
            chest.Box(0, -0.12f, -0.26f, 0.22f, 0.22f, 0.06f, Gold, bevel: 0.03f);
            chest.Extrusion(0, 0, -0.30f, CommonShapes.Scaled(CommonShapes.Heart, 0.055f), 0.03f, Ink, bevel: 0);
            chest.Ball(-0.34f, 0.34f, -0.235f, 0.09f, 0.06f, Lighten(Red, 0.7f), sides: 10, rings: 6);
        });
    }

    static void Egg(ShapeBuilder m)
    {
        for (var i = 0; i < 12; i++) m.PlaceGroup(0, 0, 0, degrees: i * 30, grass => grass.RotatedX(0, 0, -0.40f, degrees: -38 - i % 3 * 8, static blade => blade.Lathe(0, 0, 0, [(0.075f, 0), (0, 0.34f)], Leaf, sides: 5)));
        m.RotatedZ(0, 0.02f, 0, degrees: -9, PaintedEgg);
    }

    internal static void PaintedEgg(ShapeBuilder egg)
    {
        ReadOnlySpan<(float Radius, float Height)> outline = [(0.16f, 0), (0.34f, 0.08f), (0.48f, 0.26f), (0.55f, 0.48f), (0.53f, 0.70f), (0.45f, 0.90f), (0.31f, 1.08f), (0.14f, 1.19f), (0, 1.22f)];
        ReadOnlySpan<Colour> paints = [Sea, Sea, Sun, Coral, White, Coral, Sun, Sea];
        for (var i = 0; i + 1 < outline.Length; i++) egg.Lathe(0, outline[i].Height, 0, [(outline[i].Radius, 0), (outline[i + 1].Radius, outline[i + 1].Height - outline[i].Height)], paints[i], sides: 24);
        for (var i = 0; i < 9; i++) egg.PlaceGroup(0, 0.80f, 0, degrees: i * 40, static dot => dot.Ball(0, 0, -0.49f, 0.055f, 0.055f, Violet, sides: 9, rings: 6));
    }

    internal static void Hamper(ShapeBuilder m)
    {
        m.Box(0, 0, 0, 1.22f, 0.56f, 0.80f, Wood, bevel: 0.05f);
        for (var row = 0; row < 3; row++)
            for (var i = 0; i < 8; i++) m.Box(-0.53f + i * 0.152f, 0.07f + row * 0.16f, -0.405f, 0.11f, 0.10f, 0.02f, (i + row) % 2 == 0 ? WoodDark : Lighten(Wood, 0.3f), bevel: 0);
        // The lid doesn't close because the hamper is too full.
        m.RotatedX(0, 0.56f, 0.40f, degrees: 36, static lid =>
        {
            lid.Box(0, 0, 0, 1.26f, 0.76f, 0.09f, WoodDark, bevel: 0.04f);
            lid.Box(0, 0.08f, -0.05f, 1.06f, 0.60f, 0.03f, Coral, bevel: 0);
        });
        m.Box(0.02f, 0.50f, -0.08f, 1.08f, 0.10f, 0.62f, White, bevel: 0.04f);
        for (var i = 0; i < 5; i++) m.Box(-0.42f + i * 0.22f, 0.515f, -0.12f, 0.11f, 0.10f, 0.66f, Coral, bevel: 0.01f);
        m.Bottle(-0.34f, 0.56f, 0.02f, 0.62f, LeafDark, Gold);
        m.PlaceGroup(0.12f, 0.60f, 0, degrees: 24, static bread => { for (var i = 0; i < 3; i++) bread.Ball(-0.16f + i * 0.16f, 0.09f, 0, 0.14f, 0.12f, Mix(Wood, Orange, 0.5f), sides: 12, rings: 8); });
        m.Ball(0.42f, 0.70f, -0.14f, 0.13f, 0.12f, Red, sides: 12, rings: 8);
        m.Cylinder(0.42f, 0.80f, -0.14f, 0.015f, 0.08f, WoodDark, sides: 5, chamfer: 0);
    }

    static void PiggyBank(ShapeBuilder m)
    {
        foreach (var x in CommonShapes.PlusMinusOne)
            foreach (var z in (ReadOnlySpan<float>)[-0.24f, 0.30f]) m.Cylinder(x * 0.27f, 0, z, 0.11f, 0.22f, Darken(Pink, 0.10f), sides: 12, chamfer: 0.03f);
        m.PlaceGroup(Matrix4x4.CreateScale(1, 0.92f, 1.16f) * Matrix4x4.CreateTranslation(0, 0.58f, 0), static body => body.Ball(0, 0, 0, 0.52f, 0.52f, Pink, sides: 26, rings: 16));
        m.Disc(0, 0.58f, -0.62f, 0.19f, 0.16f, Mix(Pink, Coral, 0.35f), sides: 20);
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.Ball(side * 0.065f, 0.58f, -0.71f, 0.028f, 0.045f, Darken(Coral, 0.3f), sides: 8, rings: 5);
            m.Ball(side * 0.22f, 0.76f, -0.50f, 0.045f, 0.06f, Ink, sides: 10, rings: 6);
            m.RotatedZ(side * 0.27f, 0.94f, -0.26f, degrees: side * -24, static ear => ear.Lathe(0, 0, 0, [(0.13f, 0), (0.10f, 0.10f), (0, 0.22f)], Mix(Pink, Coral, 0.35f), sides: 10));
        }
        m.Box(0, 1.045f, 0.05f, 0.10f, 0.02f, 0.34f, Ink, bevel: 0);
        m.PlaceGroup(0, 1.20f, 0.05f, degrees: 90, static coin =>
        {
            coin.Disc(0, 0, 0, 0.19f, 0.06f, Gold, sides: 22);
            coin.Box(0, -0.12f, 0, 0.08f, 0.24f, 0.08f, CoinCross, bevel: 0);
            coin.Box(0, -0.04f, 0, 0.24f, 0.08f, 0.085f, CoinCross, bevel: 0);
        });
        for (var i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 0.9f);
            m.Ball(0.05f * cos, 0.68f + 0.05f * sin, 0.60f + i * 0.02f, 0.03f, 0.03f, Mix(Pink, Coral, 0.35f), sides: 7, rings: 5);
        }
    }
}
