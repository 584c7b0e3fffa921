using System.Collections.Concurrent;
using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.Ui;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// Large pictures of prize boxes. Each picture consists of three layers, which all cover the same square. The contents of the box can be drawn
/// between <see cref="Back"/> and <see cref="Front"/>, and the lid can move separately. Each box has the same name as its small picture, such as
/// "Case(5)" or "Box(pinkBox)".
/// </summary>
public static class PrizeBoxes
{
    const float Width = 1.70f, Depth = 1.50f, Height = 1.02f, WallThickness = 0.07f;

    /// <summary>The number of rows and columns into which each layer is divided, so that the large picture stays sharp.</summary>
    const int SquaresPerSide = 2;

    public const string Back = "Back", Front = "Front", Lid = "Lid", ChestName = "Case(5)";

    /// <summary>The layers from back to front.</summary>
    public static readonly string[] Layers = [Back, Front, Lid];

    /// <summary>The position of the box's opening, as a fraction of the picture's width and height from its upper left corner.</summary>
    public static readonly Vector2 Opening = new(0.5f, 0.47f);

    static readonly Colour Oak = Hex(0xC98F58);

    static (Colour Paper, Colour Ribbon) GetWrappingColours(string box) => RewardModels.FindWrappingColours(box) ?? (Violet, Mint);

    /// <summary>Returns the colour of the light that comes out of the box.</summary>
    public static Colour GetLight(string box) => box == ChestName ? Hex(0xFFE07A) : Colour.Mix(Hex(0xFFE9A8), Lighten(GetWrappingColours(box).Paper, 0.55f), 0.35f);

    static readonly ConcurrentDictionary<string, string[]> pictures = new();

    /// <summary>Draws one layer of a box into a square area. Nothing is drawn until all pictures of the box are available.</summary>
    public static void Paint(Painter painter, string box, string layer, Rect area)
    {
        var names = pictures.GetOrAdd(box, static box =>
            [.. from layer in Layers from i in Enumerable.Range(0, SquaresPerSide * SquaresPerSide) select FormattableString.Invariant($"PrizeBox({box} {layer} {i})")]);
        if (!Engine.Current.Ui.Pictures.RequestAll(names)) return;
        var firstIndex = Array.IndexOf(Layers, layer) * SquaresPerSide * SquaresPerSide;
        var side = area.Width / SquaresPerSide;
        for (var i = 0; i < SquaresPerSide * SquaresPerSide; i++) painter.Picture(names[firstIndex + i], new Rect(area.X + i % SquaresPerSide * side, area.Y + i / SquaresPerSide * side, side, side));
    }

    internal static PictureSource? Find(string pictureName)
    {
        if (pictureName.Split(' ') is not [var box, var layer, var square] || !int.TryParse(square, out var squareIndex)) return null;
        var (paper, ribbon) = GetWrappingColours(box);
        Action<ShapeBuilder>? shape = (layer, box == ChestName) switch
        {
            (Back, true) => static m => ChestWalls(m, isFront: false),
            (Front, true) => static m => ChestWalls(m, isFront: true),
            (Lid, true) => ChestLid,
            (Back, _) => m => BoxWalls(m, paper, ribbon, isFront: false),
            (Front, _) => m => BoxWalls(m, paper, ribbon, isFront: true),
            (Lid, _) => m => BoxLid(m, paper, ribbon),
            _ => null,
        };
        return shape is null ? null : new PictureSource(() => ShapeBuilder.Build(shape, detailFactor: 1.6f), Yaw: 0, Pitch: 24, HasDarkRim: false, Part: new Bounds(new Vector3(-1.25f, -0.44f, 0), new Vector3(1.25f, 2.30f, 0)))
        {
            GridCell = (squareIndex % SquaresPerSide, squareIndex / SquaresPerSide, SquaresPerSide, SquaresPerSide),
        };
    }

    static void BoxWalls(ShapeBuilder m, Colour paper, Colour ribbon, bool isFront)
    {
        if (!isFront)
        {
            Inside(m, paper);
            return;
        }
        var front = -Depth / 2;
        m.Box(0, 0, front + WallThickness / 2, Width, Height, WallThickness, paper, bevel: 0.03f);
        m.Box(0, Height - 0.06f, front + WallThickness / 2 - 0.01f, Width + 0.02f, 0.065f, WallThickness + 0.02f, Lighten(paper, 0.30f), bevel: 0.02f);
        m.Box(0, 0, front - 0.02f, 0.30f, Height + 0.01f, 0.05f, ribbon, bevel: 0.01f);
        // There are stickers on the front of the box.
        for (var i = 0; i < 8; i++)
        {
            var x = (i % 4) switch { 0 => -0.66f, 1 => -0.33f, 2 => 0.33f, _ => 0.66f };
            var y = 0.22f + i / 4 * 0.40f + i % 2 * 0.08f;
            m.Extrusion(x, y, front - 0.01f, CommonShapes.Scaled(i % 2 == 0 ? CommonShapes.Star : CommonShapes.Heart, 0.105f), 0.05f, Lighten(paper, 0.62f), bevel: 0.02f);
        }
    }

    static void Inside(ShapeBuilder m, Colour paper)
    {
        m.Box(0, 0, 0, Width - 0.1f, 0.06f, Depth - 0.1f, Darken(paper, 0.50f), bevel: 0);
        m.Box(0, 0, Depth / 2 - WallThickness / 2, Width, Height, WallThickness, Darken(paper, 0.34f), bevel: 0.02f);
        foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * (Width / 2 - WallThickness / 2), 0, 0, WallThickness, Height, Depth, Darken(paper, 0.24f), bevel: 0.02f);
    }

    static void BoxLid(ShapeBuilder m, Colour paper, Colour ribbon)
    {
        const float Overhang = 0.14f, Thickness = 0.30f;
        var light = Lighten(paper, 0.22f);
        m.Box(0, Height - 0.08f, 0, Width + Overhang, Thickness, Depth + Overhang, light, bevel: 0.06f);
        m.Box(0, Height - 0.09f, 0, 0.32f, Thickness + 0.03f, Depth + Overhang + 0.04f, ribbon, bevel: 0.02f);
        m.Box(0, Height - 0.09f, 0, Width + Overhang + 0.04f, Thickness + 0.03f, 0.32f, ribbon, bevel: 0.02f);
        var top = Height + Thickness - 0.10f;
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.RotatedZ(side * 0.04f, top, -0.05f, degrees: side * -56, loop =>
            {
                loop.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.72f), bow => bow.Ball(0, 0.40f, 0, 0.23f, 0.38f, ribbon, sides: 16, rings: 10));
                loop.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.3f) * Matrix4x4.CreateTranslation(0, 0, -0.13f), hollow => hollow.Ball(0, 0.42f, 0, 0.13f, 0.24f, Darken(ribbon, 0.28f), sides: 14, rings: 8));
            });
            m.PlaceGroup(side * 0.22f, top, -0.36f, degrees: side * -26, tail => tail.Box(0, 0, 0, 0.20f, 0.05f, 0.56f, Darken(ribbon, 0.08f), bevel: 0.02f));
        }
        m.Ball(0, top + 0.12f, -0.08f, 0.17f, 0.16f, Lighten(ribbon, 0.15f), sides: 16, rings: 10);
    }

    static void ChestWalls(ShapeBuilder m, bool isFront)
    {
        if (!isFront)
        {
            Inside(m, Oak);
            return;
        }
        const int Count = 4;
        var front = -Depth / 2;
        var boardHeight = Height / Count;
        for (var i = 0; i < Count; i++) m.Box(0, i * boardHeight, front + WallThickness / 2, Width, boardHeight - 0.02f, WallThickness, i % 2 == 0 ? Oak : Lighten(Oak, 0.12f), bevel: 0.03f);
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.Box(side * 0.62f, 0, front - 0.01f, 0.20f, Height + 0.005f, 0.05f, Gold, bevel: 0.02f);
            foreach (var y in (ReadOnlySpan<float>)[0.16f, 0.50f, 0.84f]) m.Ball(side * 0.62f, y, front - 0.04f, 0.045f, 0.045f, GoldLight, sides: 10, rings: 6);
        }
        m.Box(0, Height - 0.44f, front - 0.02f, 0.38f, 0.40f, 0.08f, Gold, bevel: 0.05f);
        m.Ball(0, Height - 0.20f, front - 0.07f, 0.06f, 0.06f, Ink, sides: 10, rings: 6);
        m.Box(0, Height - 0.36f, front - 0.09f, 0.05f, 0.14f, 0.03f, Ink, bevel: 0);
    }

    static void ChestLid(ShapeBuilder m)
    {
        const int Steps = 5;
        for (var i = 0; i < Steps; i++)
        {
            // The boards of the lid follow the shape of half a barrel.
            var bottom = Height - 0.04f + i * 0.10f;
            var depth = (Depth + 0.12f) * MathF.Sqrt(1 - MathF.Pow(i / (Steps + 0.4f), 2));
            m.Box(0, bottom, 0, Width + 0.10f, 0.11f, depth, i % 2 == 0 ? Lighten(Oak, 0.10f) : Oak, bevel: 0.03f);
            foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 0.62f, bottom, 0, 0.21f, 0.125f, depth + 0.05f, Gold, bevel: 0.03f);
        }
        m.Box(0, Height - 0.10f, -Depth / 2 - 0.08f, 0.26f, 0.24f, 0.07f, GoldLight, bevel: 0.04f);
    }
}
