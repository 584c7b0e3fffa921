using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// Pictures of places and vehicles. Places are wide pictures that consist of three squares. For example, "Arrival(sea 0)" is the left third of
/// the sea. Vehicles are separate pictures, such as "Arrival(ambulance)". They can move behind a place, because its sky or window is transparent.
/// </summary>
static class ArrivalPictures
{
    public const int Columns = 3;

    const float Width = 6, Height = Width / Columns;

    // Each place is a single model, drawn as three square pictures side by side.
    static readonly Dictionary<string, Lazy<Shape>> scenes = new()
    {
        ["sea"] = BuildLazily(OpenSea, detailFactor: 1.4f),
        ["linen"] = BuildLazily(static m => RoomFromDoor(m, isSilk: false), detailFactor: 1.4f),
        ["silk"] = BuildLazily(static m => RoomFromDoor(m, isSilk: true), detailFactor: 1.4f),
    }, vehicles = new()
    {
        // The models are turned instead of the camera, so that the light falls on the vehicles as it does on their surroundings.
        ["comes"] = BuildLazily(static m => m.PlaceGroup(0, 0, 0, degrees: 56, static guest => VehicleBodies.HelicopterCloseUp(guest, VehicleKind.VipHelicopter)), detailFactor: 2),
        ["leaves"] = BuildLazily(static m => m.PlaceGroup(0, 0, 0, degrees: -56, static guest => VehicleBodies.HelicopterCloseUp(guest, VehicleKind.VipHelicopter)), detailFactor: 2),
        ["cargo"] = BuildLazily(static m => m.PlaceGroup(0, 0, 0, degrees: -56, static boxes => VehicleBodies.HelicopterCloseUp(boxes, VehicleKind.CargoHelicopter)), detailFactor: 2),
        ["ambulance"] = BuildLazily(static m => m.PlaceGroup(0, 0, 0, degrees: -56, OutdoorModels.Ambulance), detailFactor: 2),
    };

    static Lazy<Shape> BuildLazily(Action<ShapeBuilder> model, float detailFactor) => new(() => ShapeBuilder.Build(model, detailFactor));

    /// <param name="pictureName">The name of a vehicle, such as "cargo", or of a place with the index of a square, such as "sea 0".</param>
    internal static PictureSource? Find(string pictureName)
    {
        if (vehicles.TryGetValue(pictureName, out var vehicle)) return new(() => vehicle.Value, Yaw: 0, Pitch: 10, HasDarkRim: false);
        if (pictureName.Split(' ') is not [var name, var square] || !scenes.TryGetValue(name, out var scene) || !int.TryParse(square, out var squareIndex) || (uint)squareIndex >= Columns) return null;
        return new PictureSource(() => scene.Value, Yaw: 0, Pitch: name == "sea" ? 9 : 13, HasDarkRim: false, Part: new Bounds(new Vector3(-Width / 2, 0, 0), new Vector3(Width / 2, Height, 0)))
        { GridCell = (squareIndex, 0, Columns, 1) };
    }

    // The sea --------------------------------------------------------------------------------------------------------------

    // The sea consists of boards in the shape of waves, one behind the other, as on a stage.
    static void OpenSea(ShapeBuilder m)
    {
        Waves(m, 3.0f, 0.40f, swell: 0.030f, frequency: 5.2f, phase: 0.4f, Hex(0xA6E6F5));
        m.PlaceGroup(-2.62f, 0.38f, 2.5f, degrees: 0, static boat => boat.PlaceGroup(Matrix4x4.CreateScale(0.72f), SailingBoat));
        Waves(m, 1.9f, 0.36f, swell: 0.045f, frequency: 4.1f, phase: 1.9f, Hex(0x7FD6EF));
        m.PlaceGroup(2.38f, 0.26f, 1.2f, degrees: 0, static rock => rock.PlaceGroup(Matrix4x4.CreateScale(0.78f), Lighthouse));
        Waves(m, 0.8f, 0.34f, swell: 0.055f, frequency: 3.3f, phase: 0.2f, Hex(0x5FC4E8));
        m.PlaceGroup(-0.62f, 0.30f, 0.2f, degrees: 0, SwimmingDuck);
        Waves(m, -0.3f, 0.30f, swell: 0.060f, frequency: 2.7f, phase: 2.6f, Hex(0x43AEDD));
    }

    static void Waves(ShapeBuilder m, float z, float height, float swell, float frequency, float phase, Colour colour)
    {
        const int Boards = 72;
        const float FoamHeight = 0.035f, BoardHeight = 1.2f, Step = Width * 1.1f / Boards;
        // The waves consist of boards that lean back, so that the light from above reaches them.
        Vector3 GetPoint(int i, float below) => new(-Width * 0.55f + i * Step, height + swell * MathF.Sin(phase + i * Step * frequency) - below, z - below * 0.6f);
        for (var i = 0; i < Boards; i++)
        {
            m.SlopedFace(GetPoint(i, BoardHeight), GetPoint(i + 1, BoardHeight), GetPoint(i + 1, FoamHeight), GetPoint(i, FoamHeight), colour);
            m.SlopedFace(GetPoint(i, FoamHeight), GetPoint(i + 1, FoamHeight), GetPoint(i + 1, 0), GetPoint(i, 0), Lighten(colour, 0.75f));
        }
    }

    static void SailingBoat(ShapeBuilder m)
    {
        m.Extrusion(0, 0.10f, 0, [new(-0.30f, 0.08f), new(0.30f, 0.08f), new(0.20f, -0.10f), new(-0.20f, -0.10f)], 0.14f, Coral, bevel: 0.02f);
        m.Cylinder(0, 0.16f, 0, 0.018f, 0.66f, Wood, sides: 8, chamfer: 0);
        m.Extrusion(0.03f, 0.22f, 0, [new(0, 0), new(0, 0.54f), new(0.27f, 0)], 0.03f, White, bevel: 0.01f);
        m.Extrusion(-0.03f, 0.22f, 0, [new(0, 0), new(-0.19f, 0), new(0, 0.42f)], 0.03f, Hex(0xFFE9C2), bevel: 0.01f);
    }

    static void Lighthouse(ShapeBuilder m)
    {
        foreach (var (x, z, size) in new[] { (-0.34f, -0.1f, 0.30f), (0.30f, 0f, 0.36f), (0f, -0.25f, 0.34f) })
            m.Ball(x, 0.04f, z, size, size * 0.72f, x > 0 ? Stone : Mix(Stone, SteelDark, 0.2f), sides: 12, rings: 7);
        for (var ring = 0; ring < 5; ring++)
        {
            var (lowerRadius, upperRadius) = (0.25f - ring * 0.020f, 0.25f - (ring + 1) * 0.020f);
            m.Lathe(0, 0.20f + ring * 0.20f, 0, [(lowerRadius, 0), (upperRadius, 0.20f)], ring % 2 == 0 ? Coral : White, sides: 22, smooth: false);
        }
        m.Cylinder(0, 1.20f, 0, 0.21f, 0.05f, White, sides: 20, chamfer: 0.01f);
        m.Cylinder(0, 1.25f, 0, 0.11f, 0.17f, GoldLight, sides: 16, chamfer: 0.01f);
        m.Lathe(0, 1.42f, 0, [(0.17f, 0), (0.10f, 0.10f), (0, 0.16f)], Coral, sides: 18);
        m.Ball(0, 1.60f, 0, 0.03f, 0.03f, Gold, sides: 8, rings: 5);
    }

    // The rubber duck, which swims in a lifebelt.
    static void SwimmingDuck(ShapeBuilder m)
    {
        m.PlaceGroup(Matrix4x4.CreateScale(0.50f) * Matrix4x4.CreateRotationY(-0.7f), ShopPackModels.RubberDuck);
        for (var i = 0; i < 12; i++)
            m.PlaceGroup(0, 0.10f, 0, degrees: i * 30, ring => ring.Ball(0, 0, -0.27f, 0.085f, 0.07f, i % 3 == 0 ? Red : White, sides: 10, rings: 6));
    }

    // A free bed -----------------------------------------------------------------------------------------------------------

    static void RoomFromDoor(ShapeBuilder m, bool isSilk) =>
        m.PlaceGroup(Matrix4x4.CreateScale(0.92f) * Matrix4x4.CreateTranslation(0, 0.22f, 0), room => Room(room, isSilk));

    static void Room(ShapeBuilder m, bool isSilk)
    {
        var (wall, panel, floor, trim) = isSilk ? (Hex(0xF3EBFF), Hex(0xD0BCFA), Hex(0xFFF3DC), Gold) : (Hex(0xDDF8FF), Hex(0x9FE3E4), Hex(0xFFF4E2), Sea);
        for (var x = -7; x < 7; x++)
            for (var z = -5; z < 3; z++) m.LevelRectangle(x * 0.5f, 0, z * 0.5f - 0.1f, 0.5f, 0.5f, (x + z & 1) == 0 ? floor : Mix(floor, Wood, 0.16f));
        // The floor is a little darker beneath the furniture.
        var shade = Mix(floor, WoodDark, 0.34f);
        m.LevelRectangle(0.16f, 0.004f, -0.24f, 2.12f, 1.0f, shade);
        m.LevelRectangle(2.26f, 0.004f, 0.20f, 0.72f, 0.6f, shade);
        m.Cylinder(-2.72f, 0, 0.26f, 0.34f, 0.006f, shade, sides: 24, chamfer: 0);
        Wall(m, wall, panel, trim);
        Window(m, isSilk ? Gold : White, isSilk ? Violet : Coral);

        m.PlaceGroup(1.25f, 0.02f, -0.72f, degrees: 0, rug => Furniture.Rug(rug, isSilk ? Violet : Mint, 2.5f, 0.95f));
        m.PlaceGroup(1.20f, 0.02f, 0.34f, degrees: 90, bed =>
        {
            bed.PlaceGroup(Matrix4x4.CreateScale(1.12f), frame => Furniture.Bed(frame, isSilk ? VipModels.SilkColour : Blue));
            // The part of the blanket that hangs down at the side.
            bed.Box(0.49f, 0.22f, -0.30f, 0.05f, 0.27f, 1.22f, isSilk ? VipModels.SilkColour : Blue, bevel: 0.02f);
            bed.Box(0.50f, 0.22f, 0.30f, 0.05f, 0.28f, 0.16f, Lighten(isSilk ? VipModels.SilkColour : Blue, 0.55f), bevel: 0.02f);
        });
        m.PlaceGroup(0.72f, 0.52f, 0.26f, degrees: -30, static duck => duck.PlaceGroup(Matrix4x4.CreateScale(0.34f), ShopPackModels.RubberDuck));
        m.PlaceGroup(2.62f, 0.02f, 0.55f, degrees: 0, table => table.PlaceGroup(Matrix4x4.CreateScale(1.15f), Furniture.NightTable));
        m.PlaceGroup(-2.72f, 0.02f, 0.30f, degrees: 0, plant => plant.PlaceGroup(Matrix4x4.CreateScale(1.25f), Furniture.Plant));
        m.PlaceGroup(-0.52f, 0.02f, 0.42f, degrees: -28, chair => Furniture.Chair(chair, isSilk ? Violet : Sun));
        foreach (var side in CommonShapes.PlusMinusOne)
            m.PlaceGroup(0.78f + side * 0.11f, 0.06f, -0.74f, degrees: side * 8, slipper =>
            {
                slipper.Ball(0, 0.03f, -0.05f, 0.075f, 0.05f, isSilk ? Gold : Coral, sides: 12, rings: 7);
                slipper.Box(0, -0.01f, 0.03f, 0.13f, 0.03f, 0.24f, White, bevel: 0.01f);
            });
    }

    const float Back = 1.15f, Left = -2.35f, Right = -0.15f, Sill = 0.74f, Lintel = 1.50f;

    static void Wall(ShapeBuilder m, Colour wall, Colour panel, Colour trim)
    {
        const float End = Width * 0.6f, Top = 2.6f;
        void AddWallPart(float left, float right, float bottom, float top) => m.Box((left + right) / 2, bottom, Back, right - left, top - bottom, 0.12f, wall, bevel: 0);
        for (var x = -End + 0.15f; x < End; x += 0.50f)
            if (x is < Left - 0.2f or > Right + 0.2f) m.Box(x, 0, Back - 0.064f, 0.25f, Top, 0.01f, Mix(wall, panel, 0.28f), bevel: 0);
        AddWallPart(-End, Left, 0, Top);
        AddWallPart(Right, End, 0, Top);
        AddWallPart(Left, Right, 0, Sill);
        AddWallPart(Left, Right, Lintel, Top);
        m.Box(0, 0, Back - 0.07f, 2 * End, 0.46f, 0.04f, panel, bevel: 0);
        m.Box(0, 0.46f, Back - 0.09f, 2 * End, 0.05f, 0.06f, trim, bevel: 0);
        m.Box(0, 0, Back - 0.10f, 2 * End, 0.09f, 0.06f, White, bevel: 0);
        // A framed heart hangs over the bed.
        m.Box(1.20f, 1.12f, Back - 0.08f, 0.66f, 0.54f, 0.05f, White, bevel: 0.02f);
        m.Box(1.20f, 1.17f, Back - 0.11f, 0.56f, 0.44f, 0.03f, Lighten(panel, 0.4f), bevel: 0);
        m.Extrusion(1.20f, 1.38f, Back - 0.14f, CommonShapes.Scaled(CommonShapes.Heart, 0.15f), 0.04f, Coral, bevel: 0.01f);
    }

    static void Window(ShapeBuilder m, Colour frame, Colour curtain)
    {
        var middle = (Left + Right) / 2;
        var width = Right - Left;
        foreach (var y in (ReadOnlySpan<float>)[Sill - 0.05f, Lintel]) m.Box(middle, y, Back - 0.08f, width + 0.16f, 0.07f, 0.12f, frame, bevel: 0.01f);
        foreach (var x in (ReadOnlySpan<float>)[Left, Right]) m.Box(x, Sill, Back - 0.08f, 0.07f, Lintel - Sill, 0.10f, frame, bevel: 0.01f);
        m.Box(middle, Sill - 0.08f, Back - 0.18f, width + 0.30f, 0.05f, 0.26f, frame, bevel: 0.01f);
        m.Pipe(middle, Lintel + 0.14f, Back - 0.20f, 0.03f, width + 0.50f, Wood, sides: 10);
        foreach (var side in CommonShapes.PlusMinusOne)
            for (var fold = 0; fold < 5; fold++)
                m.Lathe(middle + side * (width / 2 + 0.14f - fold * 0.085f), Sill - 0.28f, Back - 0.20f - fold % 2 * 0.03f,
                    [(0.055f, 0), (0.050f, 0.3f), (0.045f, Lintel + 0.41f - Sill)], fold % 2 == 0 ? curtain : Lighten(curtain, 0.22f), sides: 10);
        m.PlaceGroup(middle - 0.66f, Sill - 0.03f, Back - 0.20f, degrees: 0, pot =>
        {
            pot.Lathe(0, 0, 0, [(0.06f, 0), (0.09f, 0.13f), (0, 0.13f)], Coral, sides: 12, smooth: false);
            for (var i = 0; i < 3; i++)
            {
                pot.Cylinder(-0.05f + i * 0.05f, 0.12f, 0, 0.01f, 0.12f + i % 2 * 0.05f, LeafDark, sides: 6, chamfer: 0);
                pot.Ball(-0.05f + i * 0.05f, 0.27f + i % 2 * 0.05f, 0, 0.045f, 0.045f, i == 1 ? Sun : Pink, sides: 9, rings: 6);
            }
        });
    }
}
