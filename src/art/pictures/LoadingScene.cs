using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// The picture on the loading screen. It shows a piece of Wendmoor that floats in the sky, with the game's own rooms, people and trees. The
/// picture is too large to be drawn in one piece, so it is split into squares, beginning with "Island(0)" at the upper left. The program comes
/// with finished versions of the picture by day and by night. After a change here, run the command "island" to create them again.
/// </summary>
public static class LoadingScene
{
    public const int Columns = 6, Rows = 4;

    const int Width = 14, Depth = 9;

    static readonly Vector3 lampLight = new(0.95f, 0.72f, 0.40f), roomLight = new(0.62f, 0.46f, 0.16f);

    /// <summary>The lights at night: two lamps on the pavement, one in each room, and the headlights of the ambulance.</summary>
    public static readonly IReadOnlyList<Light> NightLights =
    [
        new(new(0.2f, 1.2f, 2.2f), Range: 3.4f, lampLight), new(new(12.9f, 1.2f, 2.2f), Range: 3.4f, lampLight),
        new(new(4.5f, 1.8f, 4.9f), Range: 5.6f, roomLight), new(new(8.6f, 1.8f, 4.9f), Range: 5.6f, roomLight),
        new(new(5.2f, 0.2f, 1.0f), Range: 1.8f, lampLight),
    ];

    static readonly Lazy<Shape> island = new(() => ShapeBuilder.Build(Island));

    internal static PictureSource? FindSquare(int index) => index is < 0 or >= Columns * Rows ? null
        : PictureSource.CreateWithMapView(() => island.Value) with { GridCell = (index % Columns, index / Columns, Columns, Rows) };

    static void Island(ShapeBuilder m)
    {
        Ground(m);
        Room(m, "BlueDoc", 4.5f, Walls.HalfHeight);
        Room(m, "PinkDoc", 8.6f, Walls.TallHeight);
        Trees(m);
        m.PlaceGroup(7.1f, 0, 1.0f, degrees: 90, OutdoorModels.Ambulance);
        People(m);
    }

    static void Ground(ShapeBuilder m)
    {
        var (x, z) = ((Width - 1) / 2f, (Depth - 1) / 2f);
        m.Box(x, -0.62f, z, Width, 0.60f, Depth, Mix(Soil, Wood, 0.35f), bevel: 0.10f);
        for (var i = 0; i < Width; i++)
            for (var j = 0; j < Depth; j++)
            {
                var isDark = (i + j & 1) == 1;
                m.LevelRectangle(i - 0.5f, 0, j - 0.5f, 1, 1, j is 0 or 1 ? isDark ? AsphaltDark : Asphalt : j is 2 or 3 || i is 3 && j > 3 ? isDark ? PavingDark : Paving : isDark ? GrassDark : Grass);
            }
        for (var i = 0; i < Width; i++) m.PlaceGroup(i, 0, 1.5f, degrees: 90, OutdoorModels.Kerb);
        for (var i = 0; i < Width; i += 2) m.PlaceGroup(i, 0, 0.5f, degrees: 90, OutdoorModels.LaneMarking);
    }

    static void Room(ShapeBuilder m, string tag, float x, float rightWallHeight) => m.Add(GamePictures.BuildRoom(tag, rightWallHeight), Matrix4x4.CreateTranslation(x, 0.02f, 4.9f));

    static void Trees(ShapeBuilder m)
    {
        m.PlaceGroup(0.5f, 0, 7.9f, degrees: 0, tree => OutdoorModels.RoundTree(tree, 1.25f, LeafDark, Leaf, LeafLight));
        m.PlaceGroup(1.8f, 0, 7.5f, degrees: 0, tree => OutdoorModels.RoundTree(tree, 0.95f, Blossom, Blossom, BlossomLight));
        m.PlaceGroup(0.3f, 0, 5.6f, degrees: 0, tree => OutdoorModels.Pine(tree, 1.15f));
        m.PlaceGroup(1.6f, 0, 5.0f, degrees: 0, tree => OutdoorModels.RoundTree(tree, 0.85f, LeafDark, LeafLight, LeafLight));
        m.PlaceGroup(0.4f, 0, 4.1f, degrees: 0, bush => OutdoorModels.Bush(bush, Pink));
        m.PlaceGroup(13.1f, 0, 7.6f, degrees: 0, tree => OutdoorModels.RoundTree(tree, 1.1f, LeafDark, Leaf, LeafLight));
        m.PlaceGroup(13.2f, 0, 5.9f, degrees: 0, tree => OutdoorModels.Pine(tree, 1f));
        m.PlaceGroup(12.9f, 0, 4.4f, degrees: 0, bush => OutdoorModels.Bush(bush, Sun));
        m.PlaceGroup(1.9f, 0, 6.2f, degrees: 0, bush => OutdoorModels.Bush(bush, Sun));
        foreach (var (x, colour) in new[] { (5.4f, Coral), (9.8f, Violet) }) m.PlaceGroup(x, 0, 3.9f, degrees: 0, bed => OutdoorModels.FlowerBed(bed, colour));
        foreach (var x in (ReadOnlySpan<float>)[0.2f, 12.9f]) m.PlaceGroup(x, 0, 2.2f, degrees: 0, OutdoorModels.Lamp);
    }

    static void People(ShapeBuilder m)
    {
        Person(m, 4.4f, 2.7f, degrees: 30, PersonGroup.Doctor, race: 0, gender: 1, lookIndex: 1, "HURRAY3");
        Person(m, 5.4f, 3.1f, degrees: 60, PersonGroup.Nurse, race: 1, gender: 1, lookIndex: 0, "STAND_IDLE");
        Person(m, 9.4f, 2.8f, degrees: 50, PersonGroup.Patient, race: 2, gender: 0, lookIndex: 3, "HURRAY");
        Person(m, 10.4f, 3.0f, degrees: 40, PersonGroup.Kid, race: 0, gender: 1, lookIndex: 0, "HURRAY4");
        Person(m, 2.6f, 2.9f, degrees: 20, PersonGroup.Patient, race: 1, gender: 1, lookIndex: 5, "STAND_READ");
    }

    static void Person(ShapeBuilder m, float x, float z, float degrees, PersonGroup group, int race, int gender, int lookIndex, string animation) =>
        m.PlaceGroup(x, 0.02f, z, degrees, place => place.Add(Portraits.BuildPerson(Wardrobe.GetLook(group, race, gender, lookIndex, lookIndex, lookIndex), PersonAnimations.Find(animation)!(0.35f)), Matrix4x4.Identity));
}
