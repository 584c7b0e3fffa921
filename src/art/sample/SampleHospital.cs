using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// A made-up hospital to look at and to measure with. Whole, it is as large as a late player's: 80 x 80 tiles, 60 furnished
/// rooms, 200 people, half of them on their way. With one wing and few people it is a small sunny piece of ground.
/// </summary>
public sealed class SampleHospital
{
    public const int Tiles = 80;
    const int RoomDepth = 5, HallDepth = 2, WingDepth = 19, Left = 5, Front = 4;

    static readonly int[] roomWidths = [6, 5, 7, 6, 5, 7, 6, 6];

    readonly int wings;
    readonly Chance chance = new(20);
    readonly SceneObject root;
    readonly SampleBuilding building = new(Tiles);
    readonly List<(Vector2 From, Vector2 To)> lanes = [];
    readonly Dictionary<(string, Colour), StillShape> shapes = [];

    int people;

    /// <param name="wings">Each has 15 rooms on both sides of a hallway.</param>
    /// <param name="walkers">People on their way, besides those at their places.</param>
    public SampleHospital(int wings = 4, int walkers = 100, int people = 200)
    {
        this.wings = Math.Clamp(wings, 1, 4);
        root = new SceneObject("Sample hospital");
        for (var wing = 0; wing < this.wings; wing++) BuildWing(Front + wing * WingDepth);
        building.RaiseWalls((shape, x, z, turn) => Put(shape, x, z, turn));
        LayFloors();
        PlantGarden();
        for (var i = 0; i < walkers; i++) SendWalker(lanes[i % lanes.Count]);
        // Whoever is still missing waits in the hallways.
        for (; this.people < people; this.people++)
        {
            var (from, to) = lanes[this.people % lanes.Count];
            var at = Vector2.Lerp(from, to, chance.Share()) + new Vector2(chance.Between(-0.6f, 0.6f), chance.Between(-0.6f, 0.6f));
            Stand(at.X, at.Y, new Vector2(chance.Between(-1f, 1f), -1), chance.Of(["STAND_IDLE", "STAND_TALK", "STAND_PHONE", "STAND_READ"]));
        }
    }

    /// <summary>A good point to look at first.</summary>
    public Vector3 Middle => new(31.5f, 0, Front + (wings - 1) / 2 * WingDepth + 7);

    public void Remove() => root.Destroy();

    StillShape Shape(string name, Colour colour, Action<ShapeBuilder, Colour> model) =>
        shapes.TryGetValue((name, colour), out var shape) ? shape : shapes[(name, colour)] = StillShape.Of(m => model(m, colour));

    StillShape Shape(string name, Action<ShapeBuilder> model) => Shape(name, default, (m, _) => model(m));

    void Put(StillShape shape, float x, float z, int turn = 0, float hue = 0) =>
        new SceneObject("Thing", root) { Position = new Vector3(x, 0, z) }.Add(new StillModel(shape, turn, hue));

    Person Stand(float x, float z, Vector2 facing, string animation, PersonGroup group = PersonGroup.Patient)
    {
        var person = new Person { Look = Wardrobe.Anybody(group, chance), Facing = facing };
        person.Play(animation);
        new SceneObject("Person", root) { Position = new Vector3(x, 0, z) }.Add(person);
        people++;
        return person;
    }

    void SendWalker((Vector2 From, Vector2 To) lane)
    {
        var aside = Vector2.Normalize(new Vector2(lane.To.Y - lane.From.Y, lane.From.X - lane.To.X)) * chance.Between(-0.45f, 0.45f);
        var group = chance.Of([PersonGroup.Patient, PersonGroup.Patient, PersonGroup.Patient, PersonGroup.Kid, PersonGroup.Doctor, PersonGroup.Nurse]);
        var person = Stand(lane.From.X, lane.From.Y, Vector2.UnitX, group == PersonGroup.Kid ? "WALK_KID" : "WALK", group);
        person.Object.Add(new Stroll(lane.From + aside, lane.To + aside, chance.Between(0f, 200f), chance.Between(1.1f, 1.5f)));
    }

    void BuildWing(int front)
    {
        var width = roomWidths.Sum();
        var hall = new SampleRoom(Left, front + RoomDepth, width, HallDepth, RoomStyle.Hallway);
        building.Add(hall);
        lanes.Add((new Vector2(Left - 3, front + RoomDepth + 0.5f), new Vector2(Left + width + 3, front + RoomDepth + 0.5f)));
        foreach (var x in (ReadOnlySpan<int>)[Left - 1, Left + width - 1])
            for (var tile = 0; tile < HallDepth; tile++) building.AddDoor(x, front + RoomDepth + tile, true);

        for (var row = 0; row < 2; row++)
        {
            var (x, z) = (Left, row == 0 ? front : front + RoomDepth + HallDepth);
            for (var i = 0; i < roomWidths.Length; i++)
            {
                var (wide, number) = (roomWidths[i], i + row * 3 + front / WingDepth * 2);
                if (row == 0 && i == 3)
                {
                    // The lobby is a part of the hallway.
                    for (var tile = 0; tile < 2; tile++) building.AddDoor(x + 2 + tile, z - 1, false);
                    building.Add(hall, x, z, wide, RoomDepth);
                    Lobby(x, z, wide);
                    lanes.Add((new Vector2(x + 2.5f, z - 3), new Vector2(x + 2.5f, z + RoomDepth)));
                }
                else
                {
                    var room = new SampleRoom(x, z, wide, RoomDepth, RoomStyle.Rooms[number % RoomStyle.Rooms.Length]);
                    building.Add(room);
                    building.AddDoor(x + 1, row == 0 ? z + RoomDepth - 1 : z - 1, false);
                    Furnish(room, number);
                }
                x += wide;
            }
        }
    }

    void Furnish(SampleRoom room, int number)
    {
        // Tiles count from the corner nearest to the camera; the two back walls are at x + wide and z + deep.
        var (x, z, wide, deep, accent) = (room.X - 0.5f, room.Z - 0.5f, (float)room.Width, (float)room.Depth, room.Style.Accent);
        var (cabinet, chair, shelf) = (Shape("cabinet", accent, Furniture.Cabinet), Shape("chair", accent, Furniture.Chair), Shape("shelf", accent, Furniture.Shelf));
        var (desk, plant, rug) = (Shape("desk", Furniture.Desk), Shape("plant", Furniture.Plant), Shape("rug", accent, (m, c) => Furniture.Rug(m, c, 2.6f, 2.2f)));
        switch (number % 5)
        {
            case 0: // surgery
                Put(rug, x + wide / 2, z + 2.3f);
                Put(desk, x + wide / 2, z + 2.9f);
                Stand(x + wide / 2 - 0.1f, z + 3.6f, -Vector2.UnitY, "SIT_TALK", PersonGroup.Doctor);
                Put(chair, x + wide / 2, z + 3.6f);
                Put(chair, x + wide / 2, z + 1.6f, 2);
                Stand(x + wide / 2, z + 1.62f, Vector2.UnitY, "SIT_LISTEN");
                Put(cabinet, x + wide - 0.9f, z + deep - 0.38f);
                Put(shelf, x + wide - 0.32f, z + 2.9f, 1);
                Put(plant, x + wide - 0.5f, z + 0.6f);
                break;
            case 1: // ward
                for (var bed = 0; bed < (int)((wide - 0.4f) / 1.75f); bed++)
                {
                    var at = x + 1.95f + bed * 1.65f;
                    if (at > x + wide - 0.5f) break;
                    Put(Shape("bed", accent, Furniture.Bed), at, z + deep - 1.05f);
                    Put(Shape("drip", Furniture.Drip), at - 0.68f, z + deep - 0.5f);
                    if ((bed + number) % 3 != 2) Stand(at, z + deep - 1.05f, -Vector2.UnitY, chance.Of(["BED_IDLE", "BED_READING", "BED_HANDSMACKING"]), PersonGroup.WardClothes);
                }
                Put(cabinet, x + wide - 0.36f, z + 1.3f, 1);
                Put(chair, x + 2.6f, z + 1.1f, 1);
                Stand(x + 3.6f, z + 1.9f, new Vector2(0.3f, 1), "STAND_NURSE_DIAG", PersonGroup.Nurse);
                break;
            case 2: // scanner
                Put(Shape("scanner", Furniture.Scanner), x + wide - 1.7f, z + deep - 1.75f);
                Put(Shape("console", accent, Furniture.Console), x + 2.0f, z + 2.0f, 2);
                Stand(x + 2.0f, z + 1.35f, Vector2.UnitY, "STAND_NURSE_DIAG_WORK", PersonGroup.Nurse);
                Put(cabinet, x + 2.6f, z + deep - 0.38f);
                Put(plant, x + wide - 0.5f, z + 0.6f);
                break;
            case 3: // laboratory
                var bench = Shape("bench", accent, Furniture.Bench);
                Put(bench, x + wide - 1.2f, z + deep - 0.50f);
                Put(bench, x + wide - 0.48f, z + 2.2f, 1);
                Put(shelf, x + wide - 2.9f, z + deep - 0.34f);
                Stand(x + wide - 1.6f, z + deep - 1.25f, Vector2.UnitY, "Scientist_work", PersonGroup.Scientist);
                Put(desk, x + 2.0f, z + 1.5f, 1);
                Put(plant, x + 0.6f, z + 0.6f);
                break;
            default: // playroom and lounge
                var sofa = Shape("sofa", accent, Furniture.Sofa);
                Put(rug, x + wide / 2, z + 2.0f);
                Put(sofa, x + wide - 1.5f, z + deep - 0.55f);
                Put(Shape("toys", Furniture.Toys), x + wide / 2, z + 2.0f);
                Put(sofa, x + wide - 0.55f, z + 2.1f, 1);
                Put(plant, x + wide - 0.45f, z + deep - 0.45f);
                Put(shelf, x + wide - 3.1f, z + deep - 0.34f);
                Stand(x + wide / 2 - 0.9f, z + 1.5f, new Vector2(0.7f, 0.6f), "HURRAY5", PersonGroup.Kid);
                Stand(x + wide - 1.5f, z + deep - 0.62f, -Vector2.UnitY, "Nurse_Resting_Magazine");
                break;
        }
    }

    void Lobby(int x, int z, int wide)
    {
        Put(Shape("reception", Furniture.Reception), x + wide - 2.3f, z + 3.6f);
        Stand(x + wide - 2.6f, z + 4.3f, -Vector2.UnitY, "STAND_IDLE", PersonGroup.Nurse);
        for (var i = 0; i < 3; i++) Put(Shape("chair", i == 1 ? Sun : Coral, Furniture.Chair), x + wide - 0.9f, z + 0.3f + i * 0.72f, 1);
        Stand(x + wide - 0.9f, z + 0.3f, -Vector2.UnitX, "SIT_IDLE");
        Put(Shape("plant", Furniture.Plant), x, z);
        Put(Shape("plant", Furniture.Plant), x, z + 3.6f);
    }

    void LayFloors()
    {
        Engine.Current.World.Ground.Lay(Tiles, Tiles, (x, z) =>
        {
            var odd = (x + z & 1) == 1;
            var path = x is >= 55 and <= 57 || x is 2 or 3 || z % WingDepth is 1 or 2;
            return building.At(x, z)?.Style.Floor(x, z) ?? (path ? odd ? PavingDark : Palette.Paving : odd ? GrassDark : Grass);
        });
        for (var wing = 0; wing < wings; wing++) lanes.Add((new Vector2(1, 1.5f + wing * WingDepth), new Vector2(Tiles - 2, 1.5f + wing * WingDepth)));
        lanes.Add((new Vector2(56, 1), new Vector2(56, wings * WingDepth)));
    }

    void PlantGarden()
    {
        StillShape[] trees =
        [
            StillShape.Of(m => Garden.RoundTree(m, 1.35f, LeafDark, Leaf, LeafLight)), StillShape.Of(m => Garden.RoundTree(m, 1.1f, Leaf, LeafLight, Mix(LeafLight, Sun, 0.25f))),
            StillShape.Of(m => Garden.RoundTree(m, 1.2f, Pink, Blossom, BlossomLight)), StillShape.Of(m => Garden.Pine(m, 1.4f)), StillShape.Of(m => Garden.Pine(m, 1.1f)),
        ];
        var (flowers, bench, lamp, bush, fountain) =
            (Shape("flowers", Coral, Garden.FlowerBed), Shape("bench", Garden.ParkBench), Shape("lamp", Garden.Lamp), Shape("bush", Pink, Garden.Bush), Shape("fountain", Garden.Fountain));
        for (var wing = 0; wing < wings; wing++)
        {
            var z = wing * WingDepth;
            for (var i = 0; i < 8; i++) Put(i % 3 == 2 ? lamp : trees[(i + wing) % trees.Length], 7.5f + i * 6.2f, z + 0.1f, i);
            // A little square with a fountain beside every wing but one; hue shifts make its flower beds differ.
            if (wing == 2) Put(StillShape.Of(m => Furniture.ConstructionSite(m, 6, 5)), 63.5f, z + 9.5f);
            else
            {
                Put(fountain, 63.5f, z + 9);
                foreach (var (x, side) in new[] { (-1, 0), (1, 0), (0, -1), (0, 1) })
                    Put(flowers, 63.5f + x * 3.1f, z + 9 + side * 3.1f, x == 0 ? 0 : 1, (wing * 4 + x + side * 2 + 2) * 0.13f);
                Put(bench, 61.4f, z + 11.1f);
                Put(bench, 65.6f, z + 11.1f);
                foreach (var x in (ReadOnlySpan<float>)[59, 68]) Put(lamp, x, z + 3.3f);
            }
            for (var i = 0; i < 12; i++)
            {
                var (x, deep) = (59.2f + i * 1.6f, z + (i % 3 == 1 ? 14.6f : 16.4f));
                Put(trees[(i * 2 + wing) % trees.Length], x, deep, i);
                if (i % 2 == 0 && wing != 2) Put(bush, x, z + 4.1f + i % 4 * 0.3f, i, i * 0.11f);
            }
        }
        var ambulance = StillShape.Of(Garden.Ambulance);
        Put(ambulance, 56.8f, 26.5f);
        Put(ambulance, 55.4f, 41f, 2, 0.45f);
    }

    /// <summary>Walks a lane up and down for ever.</summary>
    sealed class Stroll(Vector2 from, Vector2 to, float start, float pace) : Component
    {
        protected override void OnFrame()
        {
            var length = Vector2.Distance(from, to);
            var walked = (start + Engine.Current.Clock.Time * pace) % (length * 2);
            var back = walked > length;
            var at = Vector2.Lerp(from, to, (back ? 2 * length - walked : walked) / length);
            Object.Position = new Vector3(at.X, 0, at.Y);
            Object.Get<Person>()!.Facing = back ? from - to : to - from;
        }
    }
}
