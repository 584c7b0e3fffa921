using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// The models of a building outside the hospital's walls, such as the VIP ward. There is one model for each state: closed, under construction,
/// wrapped like a present, and open.
/// </summary>
public sealed class ExternalRoomModels
{
    ExternalRoomModels(int width, int depth, Colour accent, Action<ShapeBuilder> closed, Action<ShapeBuilder> open) : this(width, depth, accent, closed, StillShape.Build(open)) { }

    ExternalRoomModels(int width, int depth, Colour accent, Action<ShapeBuilder> closed, StillShape open)
    {
        (Width, Depth) = (width, depth);
        Roof = StillShape.Build(closed);
        Construction = StillShape.Build(m => ConstructionModels.BuildingSite(m, width, depth));
        Tent = StillShape.Build(m => ConstructionModels.WrappedBox(m, width, depth, accent, accent == Sun ? Coral : Sun));
        Furniture = open;
    }

    public int Width { get; }
    public int Depth { get; }

    /// <summary>The style of the walls and the floor, or null if the inside of the open building isn't visible.</summary>
    public RoomStyle? InteriorStyle { get; private init; }

    /// <summary>Adds anything that only a picture of the open building includes, such as children. On the map, these are separate objects.</summary>
    public Action<ShapeBuilder>? AddPictureExtras { get; private init; }

    /// <summary>The closed building.</summary>
    public StillShape Roof { get; }

    public StillShape Construction { get; }

    /// <summary>The building wrapped like a present, which the player can open.</summary>
    public StillShape Tent { get; }

    /// <summary>The open building, or only its furniture if the map draws its walls.</summary>
    public StillShape Furniture { get; }

    static readonly Dictionary<string, Lazy<ExternalRoomModels>> rooms = new()
    {
        ["vipWard"] = new(() => new ExternalRoomModels(7, 6, Violet, m => ClosedBuilding(m, 6.4f, 5.4f, Violet), VipModels.GetWard(level: 0)) { InteriorStyle = WallStyles.Get("HospitalCorridor"), AddPictureExtras = VipModels.Bed }),
        ["playground"] = new(() => new ExternalRoomModels(7, 8, Orange, ClosedPlayground, PlaygroundModel.Furnish) { InteriorStyle = WallStyles.Get("Playground"), AddPictureExtras = PlaygroundModel.AddPlayingChildren }),
        ["epidemicCentre"] = new(() => new ExternalRoomModels(7, 6, Green, EpidemicCentreModels.Ruin, EpidemicCentreModels.OpenCentre)),
        ["maternityWard"] = new(() => new ExternalRoomModels(7, 7, Pink, m => ClosedBuilding(m, 6.2f, 6.2f, Pink), MaternityWard)),
        ["bubbleBoy"] = new(() => new ExternalRoomModels(2, 2, Blue, m => BubbleHouse(m, isOpen: false), m => BubbleHouse(m, isOpen: true))),
        ["nurseRoom"] = new(() => new ExternalRoomModels(5, 5, Mint, m => ClosedBuilding(m, 4.4f, 4.4f, Mint), m => m.PlaceGroup(0, 0, 0, degrees: 45, MaternityGarden.NursesHouse))),
    };

    /// <summary>
    /// Adds the four models to a scene object, as children named "Roof", "Tent", "Construction" and "Furniture". Only "Roof", which is the closed
    /// building, is visible at first.
    /// </summary>
    public void AddTo(SceneObject target)
    {
        foreach (var (name, shape) in new[] { ("Roof", Roof), ("Tent", Tent), ("Construction", Construction), ("Furniture", Furniture) })
            new SceneObject(name, target) { Active = name == "Roof" }.Add(new StillModel(shape));
    }

    public static ExternalRoomModels? Find(string name) => rooms.GetValueOrDefault(name)?.Value;

    /// <summary>Adds a building that has been closed for years, with boarded windows and moss on the roof.</summary>
    static void ClosedBuilding(ShapeBuilder m, float width, float depth, Colour accent)
    {
        var faded = Mix(accent, Stone, 0.62f);
        HouseParts.Walls(m, width, 1.65f, depth, Hex(0xE9DFD0), faded, doorX: width * 0.08f, isBoarded: true);
        // The roof is wide enough to cover the walls that the map draws around the VIP ward.
        HouseParts.HippedRoof(m, 1.65f, width + 0.46f, depth + 0.46f, rise: 1.25f, faded, isWorn: true);
        HouseParts.Chimney(m, width * 0.24f, 2.0f, depth * 0.10f);
        for (var i = 0; i < 7; i++) m.Ball(MathF.Sin(i * 2.3f) * width * 0.42f, 1.78f, -depth / 2 - 0.26f + i % 3 * 0.12f, 0.24f, 0.09f, Leaf, sides: 6, rings: 3);
        for (var i = 0; i < 8; i++) m.Ball(-width / 2 - 0.12f, 0.25f + i * 0.17f, -depth * 0.36f + MathF.Sin(i * 1.9f) * 0.20f, 0.17f, 0.16f, i % 2 == 0 ? Leaf : LeafDark, sides: 6, rings: 3);
        m.PlaceGroup(width * 0.36f, 0, -depth / 2 - 0.42f, degrees: 8, notice =>
        {
            notice.Box(0, 0, 0, 0.08f, 0.60f, 0.08f, WoodDark, bevel: 0);
            notice.Box(0, 0.45f, -0.05f, 0.66f, 0.42f, 0.06f, Cream, bevel: 0.02f);
            notice.Extrusion(0, 0.66f, -0.10f, CommonShapes.Scaled(HouseParts.Cross, 0.13f), 0.04f, Coral, bevel: 0.01f);
        });
    }

    static void ClosedPlayground(ShapeBuilder m)
    {
        foreach (var (x, z, degrees) in new[] { (-1.6f, 1.8f, 20f), (1.4f, -1.2f, -30f) })
            m.PlaceGroup(x, 0, z, degrees, box =>
            {
                box.Box(0, 0, 0, 1.1f, 0.50f, 0.80f, Wood, bevel: 0.03f);
                box.Box(0, 0.5f, 0, 1.16f, 0.07f, 0.86f, WoodDark, bevel: 0.01f);
            });
        for (var i = 0; i < 16; i++)
        {
            var (x, z) = (MathF.Sin(i * 2.4f) * 2.7f, MathF.Cos(i * 1.7f) * 3.2f);
            for (var blade = 0; blade < 3; blade++) m.Lathe(x + blade * 0.10f, 0, z + blade % 2 * 0.08f, [(0.06f, 0), (0, 0.30f + (i + blade) % 3 * 0.12f)], i % 2 == 0 ? LeafDark : Hex(0x93AE62), sides: 4);
        }
        m.PlaceGroup(0.2f, 0, -3.2f, degrees: 0, sign =>
        {
            sign.Box(0, 0, 0, 0.09f, 0.80f, 0.09f, WoodDark, bevel: 0);
            sign.RotatedZ(0, 0.55f, -0.06f, degrees: 6, board => board.Box(0, 0, 0, 1.0f, 0.46f, 0.06f, Cream, bevel: 0.02f));
            sign.Ball(0, 0.80f, -0.12f, 0.11f, 0.11f, Coral, sides: 8, rings: 5);
        });
        m.Lathe(-2.2f, 0.05f, -1.8f, [(0.30f, 0), (0.42f, 0.10f), (0.30f, 0.22f), (0.18f, 0.12f)], Ink, sides: 12);
    }

    static void MaternityWard(ShapeBuilder m)
    {
        HouseParts.Walls(m, 6.2f, 1.80f, 6.2f, Hex(0xFFF0F2), Pink, doorX: -0.7f);
        HouseParts.HippedRoof(m, 1.80f, 6.2f, 6.2f, rise: 1.55f, Pink);
        foreach (var degrees in (ReadOnlySpan<int>)[0, 90]) m.PlaceGroup(0, 0, 0, degrees, side => HouseParts.Dormer(side, 0, 2.30f, -2.35f, Hex(0xFFF0F2), Pink));
        HouseParts.Sign(m, -0.7f, 1.62f, -3.26f, 0.46f, White, CommonShapes.Heart, Red);
        // A stork stands in its nest on the roof.
        m.PlaceGroup(0, 0.2f, 0, degrees: 0, roof =>
        {
            roof.Lathe(1.3f, 2.55f, -1.1f, [(0.30f, 0), (0.50f, 0.20f), (0.40f, 0.24f), (0.2f, 0.16f)], WoodDark, sides: 10);
            roof.Cylinder(1.3f, 2.65f, -1.1f, 0.03f, 0.36f, Red, sides: 4, chamfer: 0);
            roof.Ball(1.34f, 3.12f, -1.06f, 0.26f, 0.19f, White, sides: 9, rings: 6);
            roof.Ball(1.52f, 3.10f, -0.98f, 0.17f, 0.09f, Ink, sides: 7, rings: 4);
            roof.Cylinder(1.16f, 3.16f, -1.14f, 0.06f, 0.30f, White, sides: 6, chamfer: 0);
            roof.Ball(1.14f, 3.50f, -1.16f, 0.11f, 0.11f, White, sides: 8, rings: 5);
            roof.RotatedZ(1.06f, 3.47f, -1.20f, degrees: 100, beak => beak.Lathe(0, 0, 0, [(0.045f, 0), (0, 0.34f)], Orange, sides: 5));
        });
        foreach (var x in (ReadOnlySpan<float>)[-2.4f, 1.2f, 2.5f]) m.Ball(x, 0.20f, -3.35f, 0.34f, 0.26f, x > 2 ? LeafDark : Leaf, sides: 8, rings: 5);
    }

    static void BubbleHouse(ShapeBuilder m, bool isOpen)
    {
        m.Cylinder(0, 0, 0, 0.94f, 0.14f, isOpen ? Blue : Steel, sides: 16);
        var (glass, frame) = isOpen ? (Hex(0xBFE9FA), White) : (Hex(0xB9D3DF), Lighten(Steel, 0.4f));
        m.Ball(0, 0.72f, 0, 0.80f, 0.74f, glass, sides: 20, rings: 10);
        for (var i = 0; i < 3; i++) m.PlaceGroup(0, 0.72f, 0, degrees: 30 + i * 60, seam => seam.Hoop(0, 0, 0, 0.82f, 0.05f, frame, sides: 24));
        m.Lathe(0, 0.70f, 0, [(0.80f, 0), (0.83f, 0), (0.83f, 0.05f), (0.80f, 0.05f)], frame, sides: 24, smooth: false);
        m.Box(0, 0.10f, -0.70f, 0.62f, 0.92f, 0.30f, White, bevel: 0.08f);
        m.Box(0, 0.14f, -0.84f, 0.44f, 0.76f, 0.05f, isOpen ? Navy : SteelDark, bevel: 0.02f);
        m.Ball(-0.34f, 1.16f, -0.42f, 0.11f, 0.09f, White, sides: 6, rings: 4);
        if (!isOpen)
        {
            m.RotatedZ(0, 0.52f, -0.90f, degrees: 14, plank => plank.Box(0, 0, 0, 0.74f, 0.13f, 0.04f, Wood, bevel: 0.01f));
            return;
        }
        foreach (var (x, y, z, size) in new[] { (-0.55f, 1.52f, 0.1f, 0.14f), (0.42f, 1.62f, -0.2f, 0.18f), (0.05f, 1.78f, 0.25f, 0.11f) }) m.Ball(x, y, z, size, size, Lighten(Blue, 0.6f), sides: 8, rings: 6);
    }
}
