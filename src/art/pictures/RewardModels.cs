using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

static class RewardModels
{
    public static void Coin(ShapeBuilder m) => m.PlaceGroup(Matrix4x4.CreateRotationX(MathF.PI / 2), disc =>
    {
        disc.Lathe(0, -0.13f, 0, [(0, 0.05f), (0.78f, 0.05f), (0.80f, 0), (0.94f, 0), (1, 0.05f), (1, 0.21f), (0.94f, 0.26f), (0.80f, 0.26f), (0.78f, 0.21f), (0, 0.21f)], Gold, sides: 36, smooth: false);
        disc.PlaceGroup(Matrix4x4.CreateRotationX(-MathF.PI / 2), plus => plus.Extrusion(0, 0, -0.11f, CommonShapes.Scaled(Plus, 0.9f), 0.10f, CoinCross, bevel: 0.05f));
    });

    static readonly Vector2[] Plus = [new(0.2f, 0.62f), new(0.2f, 0.2f), new(0.62f, 0.2f), new(0.62f, -0.2f), new(0.2f, -0.2f), new(0.2f, -0.62f),
        new(-0.2f, -0.62f), new(-0.2f, -0.2f), new(-0.62f, -0.2f), new(-0.62f, 0.2f), new(-0.2f, 0.2f), new(-0.2f, 0.62f)];

    public static void Diamond(ShapeBuilder m) => m.Gem(0, 0, 0, [(0, -1), (1, 0.18f), (0.94f, 0.30f), (0.58f, 0.62f), (0, 0.62f)], Palette.Diamond, DiamondLight, sides: 8);

    static void Experience(ShapeBuilder m) => m.Extrusion(0, 0, 0, CommonShapes.Star, 0.40f, Violet, bevel: 0.12f);

    public static Action<ShapeBuilder>? FindSingle(string kind) => kind switch
    {
        "coin" => Coin,
        "diamond" => Diamond,
        "positiveEnergy" => ToolModels.Energy,
        "exp" => Experience,
        _ => null,
    };

    public static Action<ShapeBuilder>? FindHeap(string kind)
    {
        if (kind == "positiveEnergy1") return ToolModels.Energy;
        if (kind.Length == 0 || !char.IsAsciiDigit(kind[^1])) return null;
        var size = kind[^1] - '0';
        return kind[..^1] switch { "coin" => m => Coins(m, size), "diamond" => m => Diamonds(m, size), _ => null };
    }

    /// <summary>Adds the cross on a coin that lies flat. The model of an upright coin already contains one.</summary>
    public static void Cross(ShapeBuilder m, Vector3 at, float size)
    {
        m.Box(at.X, at.Y, at.Z, size, size * 0.06f, size * 0.32f, CoinCross, bevel: 0);
        m.Box(at.X, at.Y, at.Z, size * 0.32f, size * 0.07f, size, CoinCross, bevel: 0);
    }

    static void Coins(ShapeBuilder m, int size)
    {
        if (size <= 1) { Coin(m); return; }
        if (size >= 5) Chest(m, Gold);
        var piles = size >= 5 ? 4 : size;
        for (var pile = 0; pile < piles; pile++)
        {
            var (x, z) = size >= 5 ? (-0.48f + pile * 0.32f, 0.02f) : ((pile - (piles - 1) / 2f) * 0.62f, pile % 2 * 0.34f - 0.17f);
            var bottom = size >= 5 ? 0.62f : 0;
            var coinCount = size >= 5 ? 2 : 2 + (pile * 3 + size) % 4;
            for (var i = 0; i < coinCount; i++) m.Lathe(x + i % 2 * 0.03f, bottom + i * 0.13f, z, [(0.30f, 0), (0.33f, 0.025f), (0.33f, 0.09f), (0.30f, 0.115f), (0, 0.115f)], i % 2 == 0 ? Gold : GoldLight, sides: 18, smooth: false);
            Cross(m, new(x + (coinCount - 1) % 2 * 0.03f, bottom + coinCount * 0.13f - 0.015f, z), 0.34f);
        }
    }

    static void Diamonds(ShapeBuilder m, int size)
    {
        if (size <= 1) { Diamond(m); return; }
        if (size >= 5) Chest(m, Blue);
        var count = Math.Min(size + 1, 6);
        for (var i = 0; i < count; i++)
        {
            var (x, y, z) = size >= 5 ? (-0.50f + i * 0.20f, 0.72f + i % 2 * 0.14f, i % 2 * 0.12f) : ((i % 3 - 1) * 0.62f, 0.34f + i / 3 * 0.52f, i % 2 * 0.24f - 0.2f * (i / 3));
            m.PlaceGroup(Matrix4x4.CreateRotationZ(i % 3 * 0.22f - 0.22f) * Matrix4x4.CreateTranslation(x, y, z), gem =>
                gem.Gem(0, 0, 0, [(0, -0.36f), (0.36f, 0.07f), (0.33f, 0.11f), (0.21f, 0.22f), (0, 0.22f)], Palette.Diamond, DiamondLight, sides: 8));
        }
    }

    public static void Chest(ShapeBuilder m, Colour trim)
    {
        m.Box(0, 0, 0, 1.56f, 0.62f, 0.96f, Hex(0xC98F58), bevel: 0.05f);
        m.RotatedX(0, 0.62f, 0.46f, degrees: 55, lid => lid.Box(0, 0, 0, 1.60f, 0.88f, 0.20f, Hex(0xC98F58), bevel: 0.07f));
        foreach (var x in (ReadOnlySpan<float>)[-0.62f, 0.62f]) m.Box(x, 0, 0, 0.16f, 0.65f, 1.02f, trim, bevel: 0.03f);
        m.Box(0, 0.34f, -0.50f, 0.28f, 0.30f, 0.07f, trim, bevel: 0.03f);
        m.Box(0, 0.44f, -0.54f, 0.06f, 0.11f, 0.03f, Ink, bevel: 0);
    }

    /// <summary>
    /// Adds the prize box with this id. For example, boxes 0 to 2 come from the courier, box 3 from VIPs, and box 4 from the epidemic centre. Box
    /// 5 is the treasure chest.
    /// </summary>
    public static void PrizeBox(ShapeBuilder m, int id)
    {
        if (id == TreasureChest) { Chest(m, Gold); return; }
        var (paper, ribbon) = FindWrappingColours($"Case({id})") ?? (Sea, Sun);
        ConstructionModels.WrappedBox(m, 1, 1, paper, ribbon);
    }

    public const int TreasureChest = 5;

    public static Action<ShapeBuilder>? FindBox(string kind) =>
        FindWrappingColours($"Box({kind})") is var (paper, ribbon) ? m => ConstructionModels.WrappedBox(m, 1, 1, paper, ribbon) : null;

    /// <summary>
    /// Returns the colours of the paper and the ribbon around the box whose picture has this name. Returns null for the treasure chest, which
    /// isn't wrapped, and for unknown names.
    /// </summary>
    public static (Colour Paper, Colour Ribbon)? FindWrappingColours(string picture) => picture switch
    {
        "Case(0)" => (Wood, Red),
        "Case(1)" => (Blue, White),
        "Case(2)" => (Gold, Red),
        "Case(3)" => (Violet, Sun),
        "Case(4)" => (Green, White),
        "Case(6)" => (Hex(0xC98F58), Sea),
        "Case(7)" => (Steel, Blue),
        "Case(8)" => (Mint, Sun),
        "Case(9)" => (Gold, Violet),
        "Case(10)" => (DiamondLight, Violet),
        "Case(11)" => (Blue, Sun),
        "Case(12)" => (Pink, White),
        "Case(13)" => (Red, Green),
        "Box(dailyRewardBoxWeek1)" => (Orange, White),
        "Box(goodieBox)" => (Blue, Sun),
        "Box(specialBox)" => (Violet, Sun),
        "Box(premiumBox)" => (Gold, Red),
        "Box(pinkBox)" => (Pink, White),
        "Box(maternityGirlBox)" => (Hex(0xFF9DBB), Sun),
        "Box(maternityBoyBox)" => (Hex(0x86BDF7), Sun),
        _ => null,
    };

    /// <summary>
    /// Returns the clock that represents a booster. Its colour shows what the booster does, and its symbol shows where the booster applies.
    /// </summary>
    public static Action<ShapeBuilder>? FindBooster(int id) => id is < 0 or > 8 ? null : m =>
    {
        var colour = id switch { 0 or 1 or 2 => Gold, 3 or 8 => Sea, 7 => Orange, _ => Violet };
        m.Disc(0, 0.8f, 0, 0.80f, 0.26f, colour, sides: 30);
        m.Disc(0, 0.8f, -0.08f, 0.66f, 0.20f, White, sides: 30);
        m.Cylinder(0, 1.56f, 0, 0.12f, 0.18f, SteelDark, sides: 12);
        foreach (var side in CommonShapes.PlusMinusOne) m.RotatedZ(0, 0.8f, 0, degrees: side * 34, bell => bell.Ball(0, 0.86f, 0, 0.17f, 0.12f, colour, sides: 10, rings: 6));
        switch (id)
        {
            case 3 or 8: m.Extrusion(0, 0.8f, -0.22f, CommonShapes.Scaled(CommonShapes.Heart, 0.44f), 0.12f, Red, bevel: 0.03f); break;
            case 0 or 4: m.Extrusion(0, 0.8f, -0.22f, CommonShapes.Scaled(HouseParts.Cross, 0.44f), 0.12f, id == 0 ? Gold : Violet, bevel: 0.03f); break;
            case 2 or 6: m.Box(0, 0.62f, -0.22f, 0.80f, 0.20f, 0.14f, colour, bevel: 0.04f); m.Box(-0.26f, 0.80f, -0.22f, 0.26f, 0.13f, 0.14f, Lighten(colour), bevel: 0.04f); m.Box(0.40f, 0.54f, -0.22f, 0.08f, 0.44f, 0.14f, SteelDark, bevel: 0.02f); break;
            default: m.Extrusion(0, 0.8f, -0.22f, CommonShapes.Scaled(CommonShapes.Star, 0.50f), 0.12f, id == 7 ? Orange : colour, bevel: 0.03f); break;
        }
    };

    public static Action<ShapeBuilder>? FindPaintCan(string tag) => FloorPaints.Find(tag) is not { } paint ? null : m =>
    {
        m.Lathe(0, 0, 0, [(0, 0), (0.56f, 0), (0.58f, 0.05f), (0.58f, 0.92f), (0.62f, 0.96f), (0.60f, 1.02f), (0.52f, 1.00f), (0.52f, 0.94f)], Steel, sides: 26, smooth: false);
        m.Lathe(0, 0.18f, 0, [(0.59f, 0), (0.595f, 0.01f), (0.595f, 0.58f), (0.59f, 0.59f)], paint, sides: 26, smooth: false);
        m.Cylinder(0, 0.94f, 0, 0.53f, 0.03f, paint, sides: 26, chamfer: 0);
        foreach (var (angle, length) in new[] { (-0.5f, 0.34f), (-0.1f, 0.56f), (0.25f, 0.26f) }) m.Ball(MathF.Sin(angle) * 0.60f, 0.98f - length / 2, -MathF.Cos(angle) * 0.60f, 0.085f, length / 2, paint, sides: 9, rings: 6);
        m.RotatedZ(0.16f, 1.00f, 0.1f, degrees: -32, brush =>
        {
            brush.Box(0, -0.1f, 0, 0.30f, 0.26f, 0.13f, paint, bevel: 0.03f);
            brush.Box(0, 0.14f, 0, 0.32f, 0.14f, 0.15f, Gold, bevel: 0.02f);
            brush.Cylinder(0, 0.28f, 0, 0.07f, 0.56f, Wood, sides: 9, chamfer: 0.02f);
        });
    };
}
