using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// A group of models side by side on an empty meadow, for checking what they look like. They are placed in the running engine's world, around
/// <see cref="Middle"/>.
/// </summary>
public sealed record ModelSheet(string Name, float Size, Action Fill)
{
    static readonly string[] rooms = ["BlueDoc", "YellowDoc", "GreenDoc", "WhiteDoc", "SunnyDoc", "RedDoc", "PinkDoc", "SkyDoc", "PurpleDoc", "Xray", "BloodPressure", "Mri", "UltraSound", "Laser", "2xBedsRoom"];
    static readonly string[] maternity = ["WaitingRoomRose", "WaitingRoomBlueOrchid", "WaitingRoomSunflower", "WaitingRoomLavender", "WaitingRoomTulip", "LabourRoomRose", "LabourRoomBlueOrchid", "LabourRoomSunflower", "LabourRoomLavender", "LabourRoomTulip", "BloodTest"];

    public static IEnumerable<ModelSheet> All
    {
        get
        {
            for (var turn = 0; turn < 4; turn++)
            {
                var side = turn;
                yield return new($"rooms-{(Side)side}".ToLowerInvariant(), 10, () => Show(rooms, side, 5, 7.4f, 7));
            }
            yield return new("maternity", 10, () => Show(maternity, 0, 5, 7.4f, 7));
            var others = BuildableModels.Tags.Except(rooms).Except(maternity).Select(tag => (Tag: tag, Look: BuildableModels.Find(tag)!)).ToList();
            string[] Sized(int x, int y) => [.. others.Where(type => (type.Look.TilesX, type.Look.TilesY) == (x, y)).Select(type => type.Tag)];
            foreach (var side in (int[])[0, 2])
            {
                yield return new($"large-{(Side)side}".ToLowerInvariant(), 11, () => Show([.. Sized(3, 3), .. Sized(3, 2)], side, 8, 4.7f, 4.6f));
                yield return new($"medium-{(Side)side}".ToLowerInvariant(), 6, () => Show(Sized(2, 2), side, 6, 3.3f, 3.6f));
                yield return new($"long-{(Side)side}".ToLowerInvariant(), 5.2f, () => Show(Sized(2, 1), side, 6, 2.9f, 3));
                yield return new($"small-{(Side)side}".ToLowerInvariant(), 4.8f, () => Show(Sized(1, 1), side, 9, 1.7f, 2.7f));
            }
            yield return new("people", 6.6f, ShowPeople);
            yield return new("feelings", 4.3f, ShowFeelings);
            yield return new("motions", 6.2f, ShowMotions);
            yield return new("traffic", 4.6f, ShowTraffic);
            yield return new("walls", 9, ShowWalls);
            yield return new("houses", 17, ShowHouses);
            yield return new("plants", 3.55f, ShowPlants);
            yield return new("signs", 9.5f, ShowSigns);
        }
    }

    const int Ground = 80;

    public static Vector3 Middle => new(Ground / 2, 0, Ground / 2);

    static void LayMeadow() => Engine.Current.World.Ground.ReplaceTiles(Ground, Ground, (x, z) => (x + z & 1) == 1 ? GrassDark : Grass);

    /// <summary>Returns the position of a model in a grid whose rows and columns are parallel to the edges of the screen.</summary>
    static Vector2 GetGridPosition(int number, int count, int columns, float across, float down)
    {
        var c = (number % columns - (columns - 1) / 2f) * across;
        var r = (number / columns - ((count + columns - 1) / columns - 1) / 2f) * down;
        return new Vector2(c - r, -c - r) * 0.7071f + new Vector2(Ground / 2);
    }

    static void ShowSigns()
    {
        LayMeadow();
        string[] names = ["Wendmoor", "Wonderful Healthlands", "St. Elsewhere", "Haus Sonnenschein", "青い丘の病院", "Willow Hill"];
        var signs = NameSigns.Names.ToArray();
        var flags = Flags.Names.ToArray();
        for (var i = 0; i < signs.Length; i++)
        {
            var place = GetGridPosition(i, signs.Length, 5, 5.6f, 4.9f);
            var made = new SceneObject(signs[i]) { Position = new Vector3(place.X, 0, place.Y) };
            made.Add(new StillModel(NameSigns.OnMap(signs[i], names[i % names.Length], hasPole: true)));
            NameSigns.AddFlag(made, flags[i % flags.Length]);
        }
    }

    static void Show(string[] tags, int side, int columns, float across, float down)
    {
        LayMeadow();
        var ground = Engine.Current.World.Ground;
        for (var i = 0; i < tags.Length; i++)
        {
            var look = BuildableModels.Find(tags[i])!;
            var (wide, deep) = side % 2 == 0 ? (look.TilesX, look.TilesY) : (look.TilesY, look.TilesX);
            var at = GetGridPosition(i, tags.Length, columns, across, down) - new Vector2(wide - 1, deep - 1) / 2;
            var left = (int)MathF.Round(at.X);
            var front = (int)MathF.Round(at.Y);
            var made = new SceneObject(tags[i]) { Position = new Vector3(left, 0, front) };
            look.AddTo(made, side);
            foreach (var animator in made.AllInChildren<MachineAnimator>()) animator.IsWorking = true;
            var (x, z) = ((wide - 1) / 2f, (deep - 1) / 2f);
            void PlacePerson(StillShape shape, float right, float back, int turn = 0) => new SceneObject("part", made) { Position = new Vector3(right, 0, back) }.Add(new StillModel(shape, turn));
            var style = look.Style ?? RoomStyle.Hallway;
            for (var tile = 0; tile < wide * deep; tile++) ground[left + tile % wide, front + tile / wide] = style.GetFloorColour(left + tile % wide, front + tile / wide);
            if (look.Style is null) continue;
            PlacePerson(Walls.Straight(style, wide, Walls.Half), x, deep - 0.5f);
            PlacePerson(Walls.Straight(style, deep, Walls.Half), wide - 0.5f, z, 1);
        }
    }

    static void PlaceShape(StillShape shape, Vector2 at, int turn = 0) => new SceneObject("thing") { Position = new Vector3(at.X, 0, at.Y) }.Add(new StillModel(shape, turn));

    static void ShowWalls()
    {
        LayMeadow();
        var ground = Engine.Current.World.Ground;
        var number = 0;
        var count = WallStyles.All.Count;
        foreach (var style in WallStyles.All.Values)
        {
            var at = GetGridPosition(number++, count, 7, 4.3f, 3.6f);
            var (x, z) = ((int)MathF.Round(at.X), (int)MathF.Round(at.Y));
            for (var tile = 0; tile < 4; tile++) ground[x + tile % 2, z - tile / 2] = style.GetFloorColour(x + tile % 2, z - tile / 2);
            PlaceShape(Walls.Straight(style, 2, Walls.Tall, windows: number % 2 == 0), new Vector2(x + 0.5f, z + 0.5f));
            PlaceShape(Walls.Straight(style, 2, Walls.Half), new Vector2(x + 1.5f, z - 0.5f), 1);
        }
    }

    static void ShowHouses()
    {
        LayMeadow();
        (string Name, int Width, int Depth)[] site =
        [
            ("pharmacy", 5, 5), ("billboard", 3, 1), ("busShelterNorth", 2, 3), ("eventStand", 2, 2), ("giftMailbox", 1, 1), ("hospitalNameSign", 1, 2), ("emergency", 2, 3),
            ("casesDepot", 2, 4), ("reception", 3, 2), ("vipSign", 1, 1), ("vipHelipad", 6, 6), ("campfire", 2, 2), ("lake", 11, 8), ("gardenShed", 1, 2),
        ];
        string[] outer = ["vipWard", "playground", "epidemicCentre", "maternityWard", "bubbleBoy", "nurseRoom"];
        var shapes = site.Select(thing => SiteModels.Find(thing.Name, thing.Width, thing.Depth)!).Append(SiteModels.Reception(5)).Append(CaseModels.Get(0)).Append(CaseModels.Get(5))
            .Concat(outer.Select(name => ExternalRoomModels.Find(name)!).SelectMany(room => new[] { room.Roof, room.Construction, room.Tent, room.Furniture })).ToArray();
        for (var i = 0; i < shapes.Length; i++) PlaceShape(shapes[i], GetGridPosition(i, shapes.Length, 8, 6.6f, 7.4f));
    }

    static void ShowPlants()
    {
        LayMeadow();
        for (var i = 0; i < Plants.Kinds * 4; i++)
        {
            var kind = i % Plants.Kinds;
            var row = i / Plants.Kinds;
            var at = GetGridPosition(i, Plants.Kinds * 4, Plants.Kinds, 2.06f, 2.42f) - new Vector2(0.12f);
            PlaceShape(Plants.GetPatch(row == 3 ? Plants.Soil.WornOut : Plants.Soil.Ready), at);
            PlaceShape(row == 3 ? Plants.GetWithered(kind) : Plants.GetGrowing(kind, row switch { 0 => 0, 1 => 0.7f, _ => 1 }), at);
        }
    }

    static Person PlacePerson(PersonLook look, string motion, Vector2 at)
    {
        var person = new Person { Look = look };
        person.Play(motion);
        new SceneObject("person") { Position = new Vector3(at.X, 0, at.Y) }.Add(person);
        return person;
    }

    static void ShowPeople()
    {
        const int columns = 18;
        LayMeadow();
        var groups = Enum.GetValues<PersonGroup>();
        for (var row = 0; row < groups.Length; row++)
            for (var i = 0; i < columns; i++)
                PlacePerson(Wardrobe.GetLook(groups[row], i % 3, i / 9, i % 9, i % 9, i), "STAND_IDLE", GetGridPosition(row * columns + i, groups.Length * columns, columns, 1.02f, 1.55f)).FaceScreen(i % 2 * 2 - 1, -1);
    }

    /// <summary>Adds people with different moods and ailments, some of them in bed.</summary>
    static void ShowFeelings()
    {
        LayMeadow();
        const int columns = 11, rows = 6;
        var moods = Enum.GetValues<Mood>();
        for (var i = 0; i < columns; i++)
        {
            var mood = moods[i % moods.Length];
            Feel(Wardrobe.GetLook(PersonGroup.Patient, i % 3, i % 2, i, i, i), i < moods.Length ? "STAND_IDLE" : "WALK", 0, i, mood);
            Feel(Wardrobe.GetLook(PersonGroup.Kid, i % 3, i % 2, i, i, i), i < moods.Length ? "STAND_IDLE" : "WALK_KID", 1, i, mood);
            Feel(Wardrobe.GetLook(PersonGroup.Patient, (i + 1) % 3, i % 2, i + 1, i + 4, i), "STAND_IDLE", 2, i, i == 0 ? Mood.Well : Mood.Ill, (Ailment)i);
            Feel(Wardrobe.GetLook(PersonGroup.Patient, (i + 2) % 3, (i + 1) % 2, i + 3, i + 2, i), i % 2 == 0 ? "SIT_IDLE" : "SHUFFLE", 3, i, i == 0 ? Mood.Well : Mood.Ill, (Ailment)i);
            var who = Wardrobe.InPyjamas(Wardrobe.GetLook(i % 3 == 2 ? PersonGroup.Kid : PersonGroup.Patient, i % 3, i % 2, i, 0, 0), i % 3, i % 2, silk: i == 5);
            string[] rests = ["BED_IDLE", "BED_SLEEP", "BED_ILL", "BED_READING", "BED_TABLET", "BED_HANDSMACKING", "BED_HURRAY", "BED_SLEEP", "BED_ILL", "Bed_Idle_wBaby", "BED_IDLE"];
            if (i % 2 == 0) PlaceShape(bed, GetGridPosition(4 * columns + i, rows * columns, columns, 1.28f, 1.75f));
            if (i % 2 == 0) Feel(who, rests[i], 4, i, i == 8 ? Mood.Ill : Mood.Well, i == 8 ? Ailment.Fever : Ailment.None);
            string[] others = ["HURRAY", "HURRAY2", "HURRAY3", "HURRAY4", "HURRAY5", "CARRIED", "STAND_YAWN", "SIT_ILL", "STAND_IDLE", "STAND_IDLE", "STAND_IDLE"];
            var last = Feel(i is 8 or 9 ? who : Wardrobe.GetLook(PersonGroup.Patient, i % 3, (i + 1) % 2, i, i, i), others[i], 5, i, i == 9 ? Mood.Ill : Mood.Well);
            if (i > 7) last.ReactToTap();
        }

        static Person Feel(PersonLook look, string motion, int row, int column, Mood mood, Ailment ailment = Ailment.None)
        {
            var person = PlacePerson(look, motion, GetGridPosition(row * columns + column, rows * columns, columns, 1.28f, 1.75f));
            person.Mood = mood;
            person.Ailment = ailment;
            person.Blanket = Mint;
            return person;
        }
    }

    static readonly StillShape bed = new(ShapeBuilder.Build(m => Furniture.Bed(m, Mint)));

    static void ShowMotions()
    {
        LayMeadow();
        var number = 0;
        foreach (var motion in PersonAnimations.Names)
            PlacePerson(Wardrobe.GetLook(motion.Contains("KID") || motion.StartsWith("Play", StringComparison.Ordinal) ? PersonGroup.Kid : PersonGroup.Patient, number % 3, number % 2, number, number, number), motion,
                GetGridPosition(number++, PersonAnimations.Names.Count, 14, 1.45f, 2.5f));
    }

    static void ShowTraffic()
    {
        LayMeadow();
        var vehicles = Enum.GetValues<VehicleKind>();
        Colour[] paints = [Coral, Mint, Sun, Blue];
        for (var i = 0; i < vehicles.Length; i++)
            Place(new Vehicle(vehicles[i]) { Paint = paints[i % 4], Facing = i % 2 == 0 ? -Vector2.UnitY : -Vector2.UnitX }, GetGridPosition(i, 12, 6, 2.6f, 4));
        var animals = Enum.GetValues<AnimalKind>();
        for (var i = 0; i < animals.Length; i++) Place(new Animal(animals[i]), GetGridPosition(i + 6, 12, 6, 2.6f, 4));

        static void Place(MovingModel model, Vector2 at) => new SceneObject("moving") { Position = new Vector3(at.X, 0, at.Y) }.Add(model);
    }
}
