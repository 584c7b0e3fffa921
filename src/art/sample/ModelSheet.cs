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
public sealed record ModelSheet(string Name, float Size, Action PlaceModels)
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
                yield return new($"rooms-{(Side)side}".ToLowerInvariant(), Size: 10, () => Show(rooms, side, columns: 5, columnSpacing: 7.4f, rowSpacing: 7));
            }
            yield return new("maternity", Size: 10, () => Show(maternity, rotation: 0, columns: 5, columnSpacing: 7.4f, rowSpacing: 7));
            var others = BuildableModels.Tags.Except(rooms).Except(maternity).Select(tag => (Tag: tag, Look: BuildableModels.Find(tag)!)).ToList();
            string[] GetTagsOfSize(int x, int y) => [.. others.Where(type => (type.Look.TilesX, type.Look.TilesY) == (x, y)).Select(type => type.Tag)];
            foreach (var side in (int[])[0, 2])
            {
                yield return new($"large-{(Side)side}".ToLowerInvariant(), Size: 11, () => Show([.. GetTagsOfSize(3, 3), .. GetTagsOfSize(3, 2)], side, columns: 8, columnSpacing: 4.7f, rowSpacing: 4.6f));
                yield return new($"medium-{(Side)side}".ToLowerInvariant(), Size: 6, () => Show(GetTagsOfSize(2, 2), side, columns: 6, columnSpacing: 3.3f, rowSpacing: 3.6f));
                yield return new($"long-{(Side)side}".ToLowerInvariant(), Size: 5.2f, () => Show(GetTagsOfSize(2, 1), side, columns: 6, columnSpacing: 2.9f, rowSpacing: 3));
                yield return new($"small-{(Side)side}".ToLowerInvariant(), Size: 4.8f, () => Show(GetTagsOfSize(1, 1), side, columns: 9, columnSpacing: 1.7f, rowSpacing: 2.7f));
            }
            yield return new("people", Size: 6.6f, ShowPeople);
            yield return new("feelings", Size: 4.3f, ShowMoodsAndAilments);
            yield return new("motions", Size: 6.2f, ShowAnimations);
            yield return new("traffic", Size: 4.6f, ShowVehiclesAndAnimals);
            yield return new("walls", Size: 9, ShowWalls);
            yield return new("houses", Size: 17, ShowHouses);
            yield return new("plants", Size: 3.55f, ShowPlants);
            yield return new("signs", Size: 9.5f, ShowSigns);
        }
    }

    const int GroundSize = 80;

    public static Vector3 Middle => new(GroundSize / 2, 0, GroundSize / 2);

    static void LayMeadow() => Engine.Current.World.Ground.ReplaceTiles(GroundSize, GroundSize, (x, z) => (x + z & 1) == 1 ? GrassDark : Grass);

    /// <summary>Returns the position of a model in a grid whose rows and columns are parallel to the edges of the screen.</summary>
    static Vector2 GetGridPosition(int index, int count, int columns, float columnSpacing, float rowSpacing)
    {
        var c = (index % columns - (columns - 1) / 2f) * columnSpacing;
        var r = (index / columns - ((count + columns - 1) / columns - 1) / 2f) * rowSpacing;
        return new Vector2(c - r, -c - r) * 0.7071f + new Vector2(GroundSize / 2);
    }

    static void ShowSigns()
    {
        LayMeadow();
        string[] names = ["Wendmoor", "Wonderful Healthlands", "St. Elsewhere", "Haus Sonnenschein", "青い丘の病院", "Willow Hill"];
        var signs = NameSigns.Names.ToArray();
        var flags = Flags.Names.ToArray();
        for (var i = 0; i < signs.Length; i++)
        {
            var position = GetGridPosition(i, signs.Length, columns: 5, columnSpacing: 5.6f, rowSpacing: 4.9f);
            var sign = new SceneObject(signs[i]) { Position = new Vector3(position.X, 0, position.Y) };
            sign.Add(new StillModel(NameSigns.BuildForMap(signs[i], names[i % names.Length], hasPole: true)));
            NameSigns.AddFlag(sign, flags[i % flags.Length]);
        }
    }

    static void Show(string[] tags, int rotation, int columns, float columnSpacing, float rowSpacing)
    {
        LayMeadow();
        var ground = Engine.Current.World.Ground;
        for (var i = 0; i < tags.Length; i++)
        {
            var look = BuildableModels.Find(tags[i])!;
            var (width, depth) = rotation % 2 == 0 ? (look.TilesX, look.TilesY) : (look.TilesY, look.TilesX);
            var at = GetGridPosition(i, tags.Length, columns, columnSpacing, rowSpacing) - new Vector2(width - 1, depth - 1) / 2;
            var left = (int)MathF.Round(at.X);
            var front = (int)MathF.Round(at.Y);
            var modelObject = new SceneObject(tags[i]) { Position = new Vector3(left, 0, front) };
            look.AddTo(modelObject, rotation);
            foreach (var animator in modelObject.GetAllInChildren<MachineAnimator>()) animator.IsWorking = true;
            var (x, z) = ((width - 1) / 2f, (depth - 1) / 2f);
            void AddWall(StillShape shape, float right, float back, int quarterTurns = 0) => new SceneObject("part", modelObject) { Position = new Vector3(right, 0, back) }.Add(new StillModel(shape, quarterTurns));
            var style = look.Style ?? RoomStyle.Hallway;
            for (var tile = 0; tile < width * depth; tile++) ground[left + tile % width, front + tile / width] = style.GetFloorColour(left + tile % width, front + tile / width);
            if (look.Style is null) continue;
            AddWall(Walls.BuildStraight(style, width, Walls.HalfHeight), x, depth - 0.5f);
            AddWall(Walls.BuildStraight(style, depth, Walls.HalfHeight), width - 0.5f, z, quarterTurns: 1);
        }
    }

    static void PlaceShape(StillShape shape, Vector2 at, int quarterTurns = 0) => new SceneObject("thing") { Position = new Vector3(at.X, 0, at.Y) }.Add(new StillModel(shape, quarterTurns));

    static void ShowWalls()
    {
        LayMeadow();
        var ground = Engine.Current.World.Ground;
        var index = 0;
        var count = WallStyles.All.Count;
        foreach (var style in WallStyles.All.Values)
        {
            var at = GetGridPosition(index++, count, columns: 7, columnSpacing: 4.3f, rowSpacing: 3.6f);
            var (x, z) = ((int)MathF.Round(at.X), (int)MathF.Round(at.Y));
            for (var tile = 0; tile < 4; tile++) ground[x + tile % 2, z - tile / 2] = style.GetFloorColour(x + tile % 2, z - tile / 2);
            PlaceShape(Walls.BuildStraight(style, 2, Walls.TallHeight, hasWindows: index % 2 == 0), new Vector2(x + 0.5f, z + 0.5f));
            PlaceShape(Walls.BuildStraight(style, 2, Walls.HalfHeight), new Vector2(x + 1.5f, z - 0.5f), quarterTurns: 1);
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
        var shapes = site.Select(siteModel => SiteModels.Find(siteModel.Name, siteModel.Width, siteModel.Depth)!).Append(SiteModels.BuildUnveiledReceptionDesk(level: 5)).Append(PrizeBoxModels.Get(id: 0)).Append(PrizeBoxModels.Get(id: 5))
            .Concat(outer.Select(name => ExternalRoomModels.Find(name)!).SelectMany(room => new[] { room.Roof, room.Construction, room.Tent, room.Furniture })).ToArray();
        for (var i = 0; i < shapes.Length; i++) PlaceShape(shapes[i], GetGridPosition(i, shapes.Length, columns: 8, columnSpacing: 6.6f, rowSpacing: 7.4f));
    }

    static void ShowPlants()
    {
        LayMeadow();
        for (var i = 0; i < Plants.KindCount * 4; i++)
        {
            var kind = i % Plants.KindCount;
            var row = i / Plants.KindCount;
            var at = GetGridPosition(i, Plants.KindCount * 4, Plants.KindCount, columnSpacing: 2.06f, rowSpacing: 2.42f) - new Vector2(0.12f);
            PlaceShape(Plants.GetPatch(row == 3 ? Plants.Soil.WornOut : Plants.Soil.Ready), at);
            PlaceShape(row == 3 ? Plants.GetWitheredPlants(kind) : Plants.GetGrowingPlants(kind, row switch { 0 => 0, 1 => 0.7f, _ => 1 }), at);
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
                PlacePerson(Wardrobe.GetLook(groups[row], race: i % 3, gender: i / 9, head: i % 9, body: i % 9, legs: i), "STAND_IDLE", GetGridPosition(row * columns + i, groups.Length * columns, columns, columnSpacing: 1.02f, rowSpacing: 1.55f)).FaceScreenDirection(screenX: i % 2 * 2 - 1, screenY: -1);
    }

    static void ShowMoodsAndAilments()
    {
        LayMeadow();
        const int columns = 11, rows = 6;
        var moods = Enum.GetValues<Mood>();
        for (var i = 0; i < columns; i++)
        {
            var mood = moods[i % moods.Length];
            AddPerson(Wardrobe.GetLook(PersonGroup.Patient, race: i % 3, gender: i % 2, head: i, body: i, legs: i), i < moods.Length ? "STAND_IDLE" : "WALK", row: 0, i, mood);
            AddPerson(Wardrobe.GetLook(PersonGroup.Kid, race: i % 3, gender: i % 2, head: i, body: i, legs: i), i < moods.Length ? "STAND_IDLE" : "WALK_KID", row: 1, i, mood);
            AddPerson(Wardrobe.GetLook(PersonGroup.Patient, race: (i + 1) % 3, gender: i % 2, head: i + 1, body: i + 4, legs: i), "STAND_IDLE", row: 2, i, i == 0 ? Mood.Well : Mood.Ill, (Ailment)i);
            AddPerson(Wardrobe.GetLook(PersonGroup.Patient, race: (i + 2) % 3, gender: (i + 1) % 2, head: i + 3, body: i + 2, legs: i), i % 2 == 0 ? "SIT_IDLE" : "SHUFFLE", row: 3, i, i == 0 ? Mood.Well : Mood.Ill, (Ailment)i);
            var patient = Wardrobe.DressInPyjamas(Wardrobe.GetLook(i % 3 == 2 ? PersonGroup.Kid : PersonGroup.Patient, race: i % 3, gender: i % 2, i, body: 0, legs: 0), race: i % 3, gender: i % 2, isSilk: i == 5);
            string[] bedAnimations = ["BED_IDLE", "BED_SLEEP", "BED_ILL", "BED_READING", "BED_TABLET", "BED_HANDSMACKING", "BED_HURRAY", "BED_SLEEP", "BED_ILL", "Bed_Idle_wBaby", "BED_IDLE"];
            if (i % 2 == 0) PlaceShape(bed, GetGridPosition(4 * columns + i, rows * columns, columns, columnSpacing: 1.28f, rowSpacing: 1.75f));
            if (i % 2 == 0) AddPerson(patient, bedAnimations[i], 4, i, i == 8 ? Mood.Ill : Mood.Well, i == 8 ? Ailment.Fever : Ailment.None);
            string[] otherAnimations = ["HURRAY", "HURRAY2", "HURRAY3", "HURRAY4", "HURRAY5", "CARRIED", "STAND_YAWN", "SIT_ILL", "STAND_IDLE", "STAND_IDLE", "STAND_IDLE"];
            var last = AddPerson(i is 8 or 9 ? patient : Wardrobe.GetLook(PersonGroup.Patient, race: i % 3, gender: (i + 1) % 2, head: i, body: i, legs: i), otherAnimations[i], row: 5, i, i == 9 ? Mood.Ill : Mood.Well);
            if (i > 7) last.ReactToTap();
        }

        static Person AddPerson(PersonLook look, string motion, int row, int column, Mood mood, Ailment ailment = Ailment.None)
        {
            var person = PlacePerson(look, motion, GetGridPosition(row * columns + column, rows * columns, columns, columnSpacing: 1.28f, rowSpacing: 1.75f));
            person.Mood = mood;
            person.Ailment = ailment;
            person.BlanketColour = Mint;
            return person;
        }
    }

    static readonly StillShape bed = new(ShapeBuilder.Build(m => Furniture.Bed(m, Mint)));

    static void ShowAnimations()
    {
        LayMeadow();
        var index = 0;
        foreach (var motion in PersonAnimations.Names)
            PlacePerson(Wardrobe.GetLook(motion.Contains("KID") || motion.StartsWith("Play", StringComparison.Ordinal) ? PersonGroup.Kid : PersonGroup.Patient, index % 3, index % 2, index, index, index), motion,
                GetGridPosition(index++, PersonAnimations.Names.Count, columns: 14, columnSpacing: 1.45f, rowSpacing: 2.5f));
    }

    static void ShowVehiclesAndAnimals()
    {
        LayMeadow();
        var vehicles = Enum.GetValues<VehicleKind>();
        Colour[] paints = [Coral, Mint, Sun, Blue];
        for (var i = 0; i < vehicles.Length; i++)
            Place(new Vehicle(vehicles[i]) { Paint = paints[i % 4], Facing = i % 2 == 0 ? -Vector2.UnitY : -Vector2.UnitX }, GetGridPosition(i, count: 12, columns: 6, columnSpacing: 2.6f, rowSpacing: 4));
        var animals = Enum.GetValues<AnimalKind>();
        for (var i = 0; i < animals.Length; i++) Place(new Animal(animals[i]), GetGridPosition(index: i + 6, count: 12, columns: 6, columnSpacing: 2.6f, rowSpacing: 4));

        static void Place(MovingModel model, Vector2 at) => new SceneObject("moving") { Position = new Vector3(at.X, 0, at.Y) }.Add(model);
    }
}
