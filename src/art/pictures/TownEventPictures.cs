using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// Wide pictures of the town's events. Each consists of three squares. For example, "Cause(choir 0)" is the left third of the choir. The rubber
/// duck appears in all of them.
/// </summary>
public static class TownEventPictures
{
    public const int Columns = 3;

    const float Width = 6.6f, Height = 2.2f;

    internal static PictureSource? Find(string pictureName)
    {
        if (pictureName.Split(' ') is not [var name, var square] || !int.TryParse(square, out var squareIndex) || (uint)squareIndex >= Columns) return null;
        (Action<ShapeBuilder>? Scene, float Lift) eventPicture = name switch
        {
            "choir" => (static m => m.PlaceGroup(Matrix4x4.CreateScale(0.9f), Choir), 0),
            "carousel" => (Carousel, 0.16f),
            "ducks" => (Ducks, 0.30f),
            "applause" => (Applause, 0.14f),
            "toffee" => (Toffee, 0.14f),
            "roundabout" => (Roundabout, 0.42f),
            "lie-in" => (LieIn, 0.1f),
            "cockerel" => (Cockerel, 0.14f),
            "post" => (Post, 0.14f),
            "sleigh" => (Sleigh, 0.14f),
            "countdown" => (Countdown, 0.14f),
            _ => default,
        };
        return eventPicture.Scene is not { } scene ? null : new PictureSource(() => ShapeBuilder.Build(m => m.PlaceGroup(0, eventPicture.Lift, 0, degrees: 0, scene)), Yaw: 0, Pitch: 9, HasDarkRim: false,
            Part: new Bounds(new Vector3(-Width / 2, 0.04f, 0), new Vector3(Width / 2, Height + 0.04f, 0)))
        { GridCell = (squareIndex, 0, Columns, 1) };
    }

    // Participants ----------------------------------------------------------------------------------------------------------

    /// <summary>Adds a townsperson, whose looks are determined by <paramref name="citizen"/>. At 0 degrees, the person faces the viewer.</summary>
    static void Citizen(ShapeBuilder m, int citizen, float x, float y, float z, float degrees, Pose pose, Mood mood = Mood.Well, Ailment ailment = Ailment.None, bool isInPyjamas = false)
    {
        var group = citizen % 7 == 4 ? PersonGroup.Kid : PersonGroup.Patient;
        var race = citizen % Wardrobe.RaceCount;
        var gender = citizen / 2 % Wardrobe.GenderCount;
        var look = Wardrobe.GetLook(group, race, gender, citizen % 8, citizen * 3 % 8, citizen % 3);
        Person(m, isInPyjamas ? Wardrobe.DressInPyjamas(look, race, gender, isSilk: false) : look, x, y, z, degrees, pose, mood, ailment);
    }

    static void Person(ShapeBuilder m, PersonLook look, float x, float y, float z, float degrees, Pose pose, Mood mood = Mood.Well, Ailment ailment = Ailment.None) =>
        m.PlaceGroup(x, y, z, degrees, person => person.Add(Portraits.BuildPerson(look, pose, mood, ailment), Matrix4x4.Identity));

    static Pose GetPose(string animation, float time) => PersonAnimations.Find(animation)!(time);

    static void Duck(ShapeBuilder m, float x, float y, float z, float degrees, float size = 0.62f) =>
        m.PlaceGroup(x, y, z, degrees, duck => duck.PlaceGroup(Matrix4x4.CreateScale(size), ShopPackModels.RubberDuck));

    // Scenes ----------------------------------------------------------------------------------------------------------------

    /// <summary>Adds a choir that is conducted by a rubber duck.</summary>
    static void Choir(ShapeBuilder m)
    {
        for (var row = 0; row < 3; row++) m.Box(0, -0.3f, 0.55f + row * 0.62f, 5.2f - row * 0.30f, 0.42f + row * 0.30f, 0.60f, row % 2 == 0 ? Wood : Mix(Wood, WoodDark, 0.4f), bevel: 0.03f);
        (PersonGroup Group, int Race, int Gender, int Looks)[] singers =
        [
            (PersonGroup.Patient, 0, 1, 5), (PersonGroup.Doctor, 1, 0, 1), (PersonGroup.Patient, 2, 0, 6), (PersonGroup.Nurse, 0, 1, 0), (PersonGroup.Patient, 1, 1, 2), (PersonGroup.Patient, 0, 0, 2),
            (PersonGroup.Patient, 1, 0, 0), (PersonGroup.Kid, 0, 1, 0), (PersonGroup.Patient, 2, 1, 3), (PersonGroup.Kid, 2, 0, 2), (PersonGroup.Courier, 0, 0, 1),
        ];
        for (var i = 0; i < singers.Length; i++)
        {
            var isBack = i < 6;
            var position = i < 6 ? i - 2.5f : i - 8f;
            var (group, race, gender, looks) = singers[i];
            Person(m, Wardrobe.GetLook(group, race, gender, looks, looks, looks), position * 0.78f, isBack ? 0.42f : 0.12f, isBack ? 1.17f : 0.55f, -position * 5, GetPose(i % 3 == 0 ? "HURRAY" : i % 3 == 1 ? "STAND_READ" : "HURRAY3", time: 0.2f + i * 0.13f));
        }
        m.Cylinder(2.62f, -0.3f, 0.10f, 0.30f, 0.52f, Coral, sides: 24, chamfer: 0.04f);
        Duck(m, 2.62f, 0.22f, 0.10f, degrees: -62);
        m.RotatedZ(2.36f, 0.50f, 0.02f, degrees: 48, baton => baton.Cylinder(0, 0, 0, 0.018f, 0.44f, Cream, sides: 8, chamfer: 0));
        m.Box(-2.75f, -0.3f, 0.2f, 0.50f, 0.80f, 0.40f, Sea, bevel: 0.05f);
        m.PlaceGroup(-2.75f, 0.50f, 0.2f, degrees: 0, static bottle => bottle.Bottle(0, 0, 0, 0.62f, Blue, White));
    }

    /// <summary>
    /// Adds a carousel that has stopped, and people who are still so dizzy that they lean to one side. Only the rubber duck is still riding.
    /// </summary>
    static void Carousel(ShapeBuilder m)
    {
        m.Lathe(0, -0.25f, 0.9f, [(1.35f, 0), (1.38f, 0.10f), (1.30f, 0.34f), (0, 0.34f)], Coral, sides: 30);
        m.Lathe(0, -0.02f, 0.9f, [(1.36f, 0), (1.37f, 0.05f), (1.33f, 0.06f)], Sun, sides: 30);
        m.Cylinder(0, 0.05f, 0.9f, 0.16f, 1.5f, White, sides: 16);
        for (var i = 0; i < 12; i++)
        {
            var paint = i % 2 == 0 ? Red : White;
            var from = i * MathF.Tau / 12;
            var to = (i + 1) * MathF.Tau / 12;
            Vector3 GetRimPoint(float angle) => new(MathF.Sin(angle) * 1.42f, 1.56f, 0.9f + MathF.Cos(angle) * 1.42f);
            var top = new Vector3(0, 2.06f, 0.9f);
            m.SlopedFace(GetRimPoint(from), GetRimPoint(to), top, top, paint);
            m.Ball(GetRimPoint(from).X, 1.53f, GetRimPoint(from).Z, 0.09f, 0.10f, i % 2 == 0 ? Sun : Mint, sides: 10, rings: 6);
        }
        m.Ball(0, 2.10f, 0.9f, 0.09f, 0.09f, Gold, sides: 12, rings: 8);
        foreach (var (x, paint) in new[] { (-0.88f, Pink), (0.88f, Mint) })
        {
            m.Cylinder(x, 0.05f, 0.55f, 0.03f, 1.5f, Gold, sides: 8);
            m.Ball(x, 0.62f, 0.55f, 0.24f, 0.17f, paint, sides: 14, rings: 8);
            m.RotatedZ(x + 0.16f, 0.66f, 0.55f, degrees: -24, neck => neck.Ball(0, 0.16f, 0, 0.09f, 0.22f, paint, sides: 10, rings: 7));
        }
        m.Cylinder(0, 0.05f, -0.18f, 0.03f, 1.56f, Gold, sides: 8);
        Duck(m, 0, 0.34f, -0.22f, degrees: 62, 0.72f);
        // Everybody leans to the same side, except for the last person, who holds on to the lamp.
        foreach (var (citizen, x, z, time) in new[] { (3, -2.90f, 0.2f, 0.3f), (8, -2.32f, 0.4f, 0.9f), (4, -1.74f, -0.2f, 1.7f), (12, 1.42f, -0.1f, 0.4f), (5, 1.98f, 0.4f, 1.2f) })
            m.RotatedZ(x, -0.06f, z, degrees: -17, person => Citizen(person, citizen, 0, 0, 0, degrees: 8, GetPose("HURRAY3", time) with { LeftSpread = 1.2f, RightSpread = 1.2f }, Mood.Ill, Ailment.Dizziness));
        m.Cylinder(2.66f, -0.25f, 0.3f, 0.045f, 1.9f, Ink, sides: 10);
        m.Ball(2.66f, 1.76f, 0.3f, 0.17f, 0.20f, GoldLight, sides: 16, rings: 10);
        m.RotatedZ(2.84f, 0.02f, 0.14f, degrees: 12, static person => Citizen(person, citizen: 10, 0, 0, 0, degrees: 62, new Pose { Arms = 1.45f, Spread = -0.1f, Face = Mood.Ill }));
    }

    /// <summary>Adds rubber ducks that walk out of a shop in a row, led by one in a captain's hat, and people who try to catch them with nets.</summary>
    static void Ducks(ShapeBuilder m)
    {
        m.Box(-2.15f, -0.25f, 1.0f, 2.25f, 2.0f, 0.7f, Cream, bevel: 0.05f);
        m.Box(-2.15f, 1.72f, 0.92f, 2.40f, 0.14f, 0.9f, Sea, bevel: 0.04f);
        for (var i = 0; i < 8; i++) m.RotatedX(-3.1f + i * 0.272f, 1.44f, 0.52f, degrees: -32, cloth => cloth.Box(0, 0, -0.18f, 0.27f, 0.05f, 0.46f, i % 2 == 0 ? Blue : White, bevel: 0));
        m.Box(-2.62f, 0.18f, 0.62f, 1.0f, 0.92f, 0.06f, Glass, bevel: 0.02f);
        m.PlaceGroup(-2.62f, 0.28f, 0.55f, degrees: 0, static tub =>
        {
            tub.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.5f), static bath => bath.Lathe(0, 0, 0, [(0.26f, 0), (0.38f, 0.06f), (0.44f, 0.34f), (0.47f, 0.38f), (0.40f, 0.38f)], White, sides: 22));
            foreach (var x in (ReadOnlySpan<float>)[-0.2f, 0, 0.2f]) tub.Ball(x, 0.40f, -0.05f, 0.12f, 0.11f, Lighten(Glass, 0.5f), sides: 12, rings: 8);
        });
        m.Box(-1.50f, -0.25f, 0.62f, 0.62f, 1.42f, 0.06f, Ink, bevel: 0.02f);
        m.PlaceGroup(-1.20f, -0.25f, 0.62f, degrees: -68, static door =>
        {
            door.Box(0.28f, 0, 0, 0.56f, 1.38f, 0.06f, Coral, bevel: 0.02f);
            door.Ball(0.48f, 0.66f, -0.06f, 0.04f, 0.04f, Gold, sides: 8, rings: 5);
        });
        for (var i = 0; i < 7; i++)
        {
            var x = -1.36f + i * 0.62f;
            var size = 0.48f + i * 0.015f;
            m.PlaceGroup(x, -0.22f + (i % 2) * 0.07f, 0.14f - i * 0.05f, degrees: -74, duck => duck.PlaceGroup(Matrix4x4.CreateScale(size), i == 6 ? DuckInCaptainsHat : ShopPackModels.RubberDuck));
        }
        foreach (var (citizen, x, z, time) in new[] { (8, -0.10f, 1.2f, 0.2f), (3, 1.02f, 1.1f, 0.8f), (4, 2.24f, 0.4f, 1.3f) })
        {
            var pose = GetPose("HURRAY5", time);
            m.PlaceGroup(x, -0.05f, z, degrees: 18, hunter =>
            {
                Citizen(hunter, citizen, 0, 0, 0, degrees: 0, pose);
                hunter.RotatedZ(0.40f, 0.72f, -0.10f, degrees: -28, pole =>
                {
                    pole.Cylinder(0, -0.1f, 0, 0.022f, 0.86f, Wood, sides: 8);
                    pole.Hoop(0, 0.94f, 0, 0.20f, 0.035f, Steel, sides: 18);
                    pole.PlaceGroup(0, 0.94f, 0, degrees: 0, static bag => bag.RotatedX(0, 0, 0, degrees: 90, static sack => sack.Lathe(0, 0, 0, [(0.19f, 0), (0.14f, 0.16f), (0, 0.30f)], Lighten(Mint, 0.4f), sides: 14)));
                });
            });
        }
    }

    static void DuckInCaptainsHat(ShapeBuilder m)
    {
        ShopPackModels.RubberDuck(m);
        m.Cylinder(0, 0.84f, -0.12f, 0.25f, 0.10f, White, sides: 20);
        m.Lathe(0, 0.93f, -0.12f, [(0.27f, 0), (0.33f, 0.08f), (0, 0.13f)], White, sides: 20);
        m.Cylinder(0, 0.84f, -0.12f, 0.257f, 0.045f, Navy, sides: 20, chamfer: 0);
        m.Ball(0, 0.94f, -0.40f, 0.05f, 0.05f, Gold, sides: 10, rings: 6);
    }

    /// <summary>Adds an audience whose hands are red from clapping, an exhausted singer on the stage, and the rubber duck, which takes a bow.</summary>
    static void Applause(ShapeBuilder m)
    {
        for (var row = 1; row >= 0; row--)
            for (var i = 0; i < 5 - row; i++)
            {
                var (x, y, z) = ((i - (4 - row) / 2f) * 0.98f - 0.55f, -0.18f + row * 0.52f, 1.1f + row * 0.7f);
                var pose = new Pose { Arms = 0.35f, Spread = 2.05f + i % 3 * 0.16f, Bounce = i % 2 * 0.04f, Face = Mood.Happy };
                Citizen(m, citizen: i * 3 + row * 5 + 1, x, y, z, degrees: -x * 6, pose);
                foreach (var side in CommonShapes.PlusMinusOne)
                {
                    var hand = GetHandPosition(pose, side);
                    m.Ball(x + hand.X, y + hand.Y, z + hand.Z, 0.105f, 0.105f, Red, sides: 12, rings: 8);
                    m.Ball(x + hand.X, y + hand.Y + 0.16f, z + hand.Z, 0.03f, 0.05f, Coral, sides: 8, rings: 5);
                }
            }
        m.Box(0, -0.5f, 0, 7, 0.42f, 1.1f, Mix(Wood, WoodDark, 0.35f), bevel: 0.04f);
        for (var i = 0; i < 9; i++) m.Ball(-3.2f + i * 0.8f, -0.05f, -0.42f, 0.13f, 0.10f, GoldLight, sides: 14, rings: 8);
        Person(m, Wardrobe.GetLook(PersonGroup.Vip, race: 1, gender: 1, head: 1, body: 1, legs: 1), 2.25f, -0.08f, -0.05f, degrees: 14, new Pose { Arms = 0.15f, Lean = 0.32f, Nod = 0.35f, Face = Mood.Asleep });
        m.Cylinder(1.72f, -0.08f, -0.15f, 0.025f, 0.92f, Steel, sides: 10);
        m.Ball(1.72f, 0.92f, -0.15f, 0.075f, 0.09f, Ink, sides: 12, rings: 8);
        m.RotatedX(2.95f, -0.06f, -0.10f, degrees: -34, static duck => Duck(duck, 0, 0, 0, degrees: 24, 0.66f));
        foreach (var (x, z) in new[] { (1.35f, -0.3f), (2.62f, -0.34f), (0.9f, -0.2f) })
        {
            m.RotatedZ(x, -0.06f, z, degrees: 74, static stalk => stalk.Cylinder(0, 0, 0, 0.02f, 0.34f, Leaf, sides: 7));
            m.Ball(x - 0.32f, 0.02f, z, 0.085f, 0.085f, Sun, sides: 10, rings: 6);
        }
    }

    /// <summary>Returns the position of a raised hand, relative to the person's feet.</summary>
    static Vector3 GetHandPosition(Pose pose, float side) => Vector3.Transform(new Vector3(0, -0.30f, 0), Matrix4x4.CreateRotationZ(side * (0.28f + pose.LeftSpread)) * Matrix4x4.CreateRotationX(pose.LeftArm)
        * Matrix4x4.CreateTranslation(side * 0.145f, BodyParts.ShoulderHeight + BodyParts.HipHeight + pose.Bounce, 0));

    /// <summary>Adds people whose mouths are stuck shut with toffee, and the rubber duck, which is stuck to the pan.</summary>
    static void Toffee(ShapeBuilder m)
    {
        m.Box(0, -0.25f, 0.55f, 2.5f, 0.62f, 0.7f, Wood, bevel: 0.04f);
        m.Box(0, 0.36f, 0.50f, 2.7f, 0.09f, 0.86f, WoodDark, bevel: 0.03f);
        for (var i = 0; i < 10; i++) m.RotatedX(-1.24f + i * 0.276f, 1.86f, 0.55f, degrees: -28, cloth => cloth.Box(0, 0, -0.2f, 0.276f, 0.05f, 0.62f, i % 2 == 0 ? Violet : White, bevel: 0));
        foreach (var side in CommonShapes.PlusMinusOne) m.Cylinder(side * 1.28f, 0.4f, 0.62f, 0.045f, 1.5f, White, sides: 10);
        m.Lathe(0, 0.44f, 0.38f, [(0.62f, 0), (0.74f, 0.08f), (0.80f, 0.26f), (0.74f, 0.26f)], Ink, sides: 28);
        m.Lathe(0, 0.62f, 0.38f, [(0.75f, 0), (0.60f, 0.06f), (0, 0.10f)], Hex(0xC8752D), sides: 28);
        m.RotatedZ(0.72f, 0.62f, 0.36f, degrees: -80, static handle => handle.Cylinder(0, 0, 0, 0.05f, 0.66f, WoodDark, sides: 10));
        Duck(m, -0.10f, 0.76f, 0.24f, degrees: 205, 0.62f);
        for (var i = 0; i < 3; i++) m.RotatedZ(-0.06f + i * 0.06f, 0.68f, 0.10f, degrees: 6 - i * 6, static thread => thread.Cylinder(0, 0, 0, 0.018f, 0.20f, Hex(0xE89A48), sides: 6, chamfer: 0));
        foreach (var (citizen, x, z) in new[] { (3, -2.78f, 0.3f), (8, -2.05f, 0.1f), (4, -1.42f, -0.25f), (10, 1.48f, -0.2f), (5, 2.12f, 0.2f), (12, 2.80f, 0.1f) })
        {
            var pose = new Pose { Arms = 1.15f, Spread = 0.1f, Face = Mood.Bored, Nod = 0.05f };
            Citizen(m, citizen, x, -0.08f, z, degrees: x * 10, pose, Mood.Well, citizen % 2 == 0 ? Ailment.Toothache : Ailment.None);
            // Threads of toffee stretch between the hands of neighbouring people.
            if (MathF.Abs(x) > 1.6f) m.RotatedZ(x - MathF.Sign(x) * 0.16f, 0.52f, z - 0.26f, degrees: x > 0 ? 82 : -82, static thread => thread.Lathe(0, 0, 0, [(0.03f, 0), (0.014f, 0.22f), (0.03f, 0.46f)], Hex(0xE89A48), sides: 7));
        }
    }

    /// <summary>Adds cars that drive round a roundabout. In its middle are a garden gnome and the rubber duck, which directs the traffic.</summary>
    static void Roundabout(ShapeBuilder m)
    {
        m.Lathe(0, -0.42f, 1.0f, [(3.0f, 0), (3.0f, 0.10f), (0, 0.10f)], Hex(0x8E9BB3), sides: 44);
        m.Lathe(0, -0.32f, 1.0f, [(1.45f, 0), (1.48f, 0.10f), (1.38f, 0.16f), (0, 0.20f)], White, sides: 36);
        m.Lathe(0, -0.20f, 1.0f, [(1.36f, 0), (1.2f, 0.12f), (0, 0.20f)], LeafLight, sides: 36);
        m.PlaceGroup(Matrix4x4.CreateScale(1.5f) * Matrix4x4.CreateTranslation(-0.34f, -0.02f, 0.7f), static gnome => BuildableModels.Find("garden_gnome")!.AddStaticPart(gnome, rotation: 0));
        m.Cylinder(0.55f, -0.05f, 0.62f, 0.24f, 0.34f, Coral, sides: 18);
        m.Cylinder(0.55f, 0.12f, 0.62f, 0.247f, 0.08f, White, sides: 18, chamfer: 0);
        Duck(m, 0.55f, 0.29f, 0.62f, degrees: -12, 0.66f);
        m.Cylinder(0.55f, 0.78f, 0.54f, 0.20f, 0.08f, White, sides: 16);
        (VehicleKind Kind, float Angle, Colour Paint)[] cars = [(VehicleKind.Mini, 18, Coral), (VehicleKind.Mini, 64, Sun), (VehicleKind.Sedan, 118, Mint), (VehicleKind.Mini, 242, Pink), (VehicleKind.Sedan, 296, Blue), (VehicleKind.Mini, 342, Violet)];
        foreach (var (kind, angle, paint) in cars)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
            m.PlaceGroup(sin * 2.16f, -0.32f, 1.0f - cos * 1.35f, degrees: -angle - 90, car => car.PlaceGroup(Matrix4x4.CreateScale(0.74f), body => body.Add(VehicleBodies.BuildParkedCar(kind, paint), Matrix4x4.Identity)));
        }
    }

    /// <summary>Adds an attempt at the world record in lying down. Everybody is asleep, even the person with the stopwatch.</summary>
    static void LieIn(ShapeBuilder m)
    {
        for (var i = 0; i < 5; i++)
            m.RotatedX(-2.62f + i * 1.12f, 0.10f, 0.55f, degrees: -48, bed =>
            {
                Furniture.Bed(bed, (i % 5) switch { 0 => Coral, 1 => Mint, 2 => Sun, 3 => Pink, _ => Blue });
                Citizen(bed, citizen: i * 5 + 3, 0, 0, 0, degrees: 0, GetPose("BED_SLEEP", i) with { HidesLegs = true }, Mood.Asleep, isInPyjamas: true);
            });
        for (var i = 0; i < 11; i++)
        {
            var t = (i + 0.5f) / 11;
            m.PlaceGroup(-3.2f + t * 6.4f, 1.92f - 0.20f * MathF.Sin(t * MathF.PI), 1.6f, degrees: 0, pillow => pillow.PlaceGroup(Matrix4x4.CreateScale(1, 0.72f, 0.4f), soft => soft.Ball(0, 0, 0, 0.24f, 0.24f, i % 2 == 0 ? White : Lighten(Violet, 0.6f), sides: 14, rings: 9)));
        }
        Person(m, Wardrobe.GetLook(PersonGroup.Vip, race: 0, gender: 0, head: 0, body: 0, legs: 0), 2.82f, -0.12f, 0.0f, degrees: 16, new Pose { LeftArm = 1.3f, Nod = 0.42f, Lean = 0.10f, Face = Mood.Asleep });
        m.PlaceGroup(2.58f, 0.62f, -0.36f, degrees: 0, static watch =>
        {
            watch.Disc(0, 0, 0, 0.13f, 0.06f, Gold, sides: 20);
            watch.Disc(0, 0, -0.035f, 0.10f, 0.02f, White, sides: 18);
            watch.Box(0, 0, -0.05f, 0.016f, 0.08f, 0.01f, Ink, bevel: 0);
        });
        Duck(m, 2.24f, -0.04f, -0.42f, degrees: 28, 0.56f);
        m.RotatedZ(2.18f, 0.42f, -0.50f, degrees: 26, static cap =>
        {
            cap.Lathe(0, 0, 0, [(0.17f, 0), (0.18f, 0.05f), (0.10f, 0.20f), (0.03f, 0.36f)], Violet, sides: 16);
            cap.Ball(0, 0.39f, 0, 0.055f, 0.055f, White, sides: 10, rings: 7);
        });
    }

    /// <summary>
    /// Adds people who walk in their sleep because the cockerel that should wake them is on holiday. A rubber duck has taken his place on the
    /// dunghill.
    /// </summary>
    static void Cockerel(ShapeBuilder m)
    {
        m.Lathe(0, -0.35f, 0.9f, [(1.45f, 0), (1.2f, 0.28f), (0.72f, 0.62f), (0.35f, 0.76f), (0, 0.78f)], Hex(0xD9A441), sides: 26);
        for (var i = 0; i < 22; i++) m.PlaceGroup(0, -0.3f, 0.9f, degrees: i * 67, straw => straw.RotatedX(0, 0.12f + i % 5 * 0.12f, -1.22f + i % 5 * 0.19f, degrees: -40 - i % 4 * 9, s => s.Cylinder(0, 0, 0, 0.02f, 0.30f, i % 2 == 0 ? GoldLight : Hex(0xB57F2C), sides: 5, chamfer: 0)));
        // The cockerel's empty deckchair.
        m.PlaceGroup(-0.46f, 0.26f, 0.72f, degrees: 26, static chair =>
        {
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                chair.RotatedX(side * 0.26f, 0, 0.16f, degrees: 38, static leg => leg.Cylinder(0, 0, 0, 0.025f, 0.80f, Wood, sides: 8));
                chair.RotatedX(side * 0.26f, 0, 0.10f, degrees: -46, static leg => leg.Cylinder(0, 0, 0, 0.025f, 0.46f, Wood, sides: 8));
            }
            for (var i = 0; i < 6; i++) chair.RotatedX(-0.21f + i * 0.084f, 0.16f, 0.02f, degrees: 42, cloth => cloth.Box(0, 0, 0, 0.084f, 0.62f, 0.025f, i % 2 == 0 ? Coral : White, bevel: 0));
        });
        m.RotatedZ(-0.95f, 0.10f, 0.95f, degrees: 8, static shade =>
        {
            shade.Cylinder(0, 0, 0, 0.03f, 1.50f, White, sides: 8);
            for (var i = 0; i < 10; i++) shade.PlaceGroup(0, 1.32f, 0, degrees: i * 36, wedge => wedge.SlopedFace(new(-0.25f, 0, -0.78f), new(0.25f, 0, -0.78f), new(0, 0.30f, 0), new(0, 0.30f, 0), i % 2 == 0 ? Red : White));
        });
        m.RotatedX(0.42f, 0.34f, 0.62f, degrees: 16, static duck => Duck(duck, 0, 0, 0, degrees: -36, 0.74f));
        m.Extrusion(0.36f, 1.00f, 0.60f, [new(-0.13f, -0.05f), new(0.13f, -0.05f), new(0.15f, 0.13f), new(0.06f, 0.05f), new(0, 0.17f), new(-0.06f, 0.05f), new(-0.15f, 0.13f)], 0.06f, Red, bevel: 0.01f);
        foreach (var (citizen, x, z, time) in new[] { (3, -2.86f, 0.5f, 0.1f), (8, -2.16f, 0.0f, 0.5f), (5, -1.50f, -0.3f, 1.1f), (10, 1.52f, -0.3f, 0.3f), (12, 2.20f, 0.2f, 0.8f), (1, 2.88f, 0.5f, 1.4f) })
            Citizen(m, citizen, x, -0.08f, z, x > 0 ? 34 : -34, GetPose("WALK", time) with { Arms = 1.45f, Spread = 0.06f, Face = Mood.Asleep, Nod = -0.08f }, Mood.Asleep, isInPyjamas: true);
    }

    /// <summary>Adds letters that a courier's sneeze has blown out of the bag and into the sky. The rubber duck flies off with one of them.</summary>
    static void Post(ShapeBuilder m)
    {
        Person(m, Wardrobe.GetLook(PersonGroup.Courier, race: 0, gender: 0, head: 0, body: 0, legs: 0), -1.95f, -0.06f, 0.1f, degrees: -18, new Pose { Arms = 0.5f, Spread = 0.9f, Lean = 0.18f, Nod = 0.12f }, Mood.Ill, Ailment.Cold);
        m.PlaceGroup(-1.42f, -0.10f, 0.1f, degrees: -12, static bag =>
        {
            bag.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.6f), static sack => sack.Lathe(0, 0, 0, [(0.20f, 0), (0.27f, 0.08f), (0.24f, 0.30f), (0.30f, 0.40f), (0.20f, 0.34f)], Sea, sides: 18));
            bag.Hoop(0, 0.46f, 0, 0.26f, 0.035f, Navy, sides: 18);
        });
        // The farther the letters have flown, the smaller they are.
        for (var i = 0; i < 26; i++)
        {
            var t = i / 25f;
            var at = new Vector3(-1.2f + 4.3f * t + 0.26f * MathF.Sin(i * 2.4f), 0.42f + 1.30f * MathF.Sqrt(t) + 0.26f * MathF.Cos(i * 1.7f), 0.5f + t * 0.8f);
            m.PlaceGroup(Matrix4x4.CreateScale(0.96f - 0.30f * t) * Matrix4x4.CreateFromYawPitchRoll(i * 0.9f % 1.1f - 0.5f, i * 0.7f % 0.9f - 0.4f, i * 1.3f % 2 - 1) * Matrix4x4.CreateTranslation(at), TownEventItems.Envelope);
        }
        m.PlaceGroup(0.85f, 1.06f, -0.1f, degrees: -58, static flight =>
        {
            flight.RotatedX(0, 0, 0, degrees: -10, static duck => Duck(duck, 0, 0, 0, degrees: 0, 0.66f));
            flight.PlaceGroup(0, 0.26f, -0.46f, degrees: 0, TownEventItems.Envelope);
        });
        foreach (var side in CommonShapes.PlusMinusOne) m.PlaceGroup(0.85f, 1.28f, -0.06f, degrees: -58, wings => wings.RotatedZ(side * 0.22f, 0, 0, degrees: -side * 58, wing => wing.Ball(0, 0.20f, 0, 0.10f, 0.26f, Mix(Sun, White, 0.45f), sides: 12, rings: 8)));
        foreach (var (citizen, x, z, time) in new[] { (4, 1.62f, 0.3f, 0.2f), (8, 2.28f, 0.5f, 0.7f), (3, 2.90f, 0.1f, 1.2f), (10, -2.82f, 0.6f, 0.9f) })
            Citizen(m, citizen, x, -0.08f, z, degrees: x * 6, GetPose("HURRAY", time) with { Nod = -0.30f });
        m.Box(0.30f, -0.25f, 1.1f, 0.44f, 0.80f, 0.36f, Red, bevel: 0.05f);
        m.PlaceGroup(Matrix4x4.CreateScale(1, 0.6f, 0.82f) * Matrix4x4.CreateTranslation(0.30f, 0.55f, 1.1f), static lid => lid.Ball(0, 0, 0, 0.23f, 0.23f, Red, sides: 18, rings: 10));
        m.Box(0.30f, 0.32f, 0.91f, 0.28f, 0.05f, 0.04f, Ink, bevel: 0);
    }

    /// <summary>Adds a flying sleigh with presents falling out of it. It is pulled by a rubber duck with antlers.</summary>
    static void Sleigh(ShapeBuilder m)
    {
        foreach (var (x, size) in new[] { (-1.7f, 1.1f), (0.2f, 1.3f), (1.9f, 1.1f) }) m.Ball(x, -0.50f, 1.3f, size, 0.56f, Lighten(Glass, 0.8f), sides: 26, rings: 12);
        foreach (var (x, size) in new[] { (-3.0f, 0.9f), (-0.1f, 0.72f), (3.05f, 0.82f) })
            m.PlaceGroup(Matrix4x4.CreateScale(size) * Matrix4x4.CreateTranslation(x, -0.1f, 1.1f), static tree =>
            {
                tree.Cylinder(0, 0, 0, 0.09f, 0.3f, Bark, sides: 10);
                for (var i = 0; i < 3; i++) tree.Lathe(0, 0.22f + i * 0.34f, 0, [(0.50f - i * 0.12f, 0), (0.05f, 0.56f - i * 0.04f)], i % 2 == 0 ? LeafDark : Leaf, sides: 18);
                tree.Extrusion(0, 1.50f, 0, CommonShapes.Scaled(CommonShapes.Star, 0.13f), 0.07f, Gold, bevel: 0.02f);
            });
        m.RotatedZ(1.18f, 1.02f, 0.1f, degrees: 12, static sleigh =>
        {
            sleigh.Box(0, 0, 0, 1.02f, 0.40f, 0.52f, Red, bevel: 0.08f);
            sleigh.Box(-0.42f, 0.30f, 0, 0.16f, 0.30f, 0.50f, Red, bevel: 0.06f);
            sleigh.Box(0, 0.38f, 0, 1.04f, 0.05f, 0.55f, Gold, bevel: 0.02f);
            foreach (var side in CommonShapes.PlusMinusOne) sleigh.Box(0.04f, -0.16f, side * 0.2f, 1.24f, 0.045f, 0.05f, Gold, bevel: 0.01f);
            foreach (var x in (ReadOnlySpan<float>)[-0.3f, 0.3f]) sleigh.Box(x, -0.13f, 0, 0.05f, 0.15f, 0.42f, Gold, bevel: 0);
            sleigh.Disc(-0.22f, 0.16f, -0.27f, 0.14f, 0.03f, Ink, sides: 18);
            foreach (var (x, y, paint) in new[] { (0.02f, 0.40f, Mint), (0.32f, 0.40f, Sun), (0.17f, 0.66f, Violet) })
                sleigh.PlaceGroup(Matrix4x4.CreateScale(0.8f) * Matrix4x4.CreateTranslation(x, y, 0), gift => TownEventItems.Present(gift, paint, White));
        });
        m.PlaceGroup(2.42f, 1.28f, -0.1f, degrees: -62, static duck =>
        {
            Duck(duck, 0, 0, 0, degrees: 0, 0.74f);
            foreach (var side in CommonShapes.PlusMinusOne)
                duck.RotatedZ(side * 0.09f, 0.64f, -0.08f, degrees: side * -24, antler =>
                {
                    antler.Cylinder(0, 0, 0, 0.02f, 0.26f, Bark, sides: 7, chamfer: 0);
                    antler.RotatedZ(0, 0.13f, 0, degrees: side * -52, static branch => branch.Cylinder(0, 0, 0, 0.016f, 0.12f, Bark, sides: 6, chamfer: 0));
                });
        });
        SpecialDayPictures.Rope(m, radius: 0.022f, GoldLight, new(1.72f, 1.26f, -0.08f), new(2.02f, 1.30f, -0.1f), new(2.30f, 1.46f, -0.1f));
        Colour[] paints = [Coral, Mint, Sun, Violet, Blue, Pink];
        for (var i = 0; i < 11; i++)
        {
            var t = (i + 0.5f) / 11;
            var at = new Vector3(0.80f - 3.5f * t, 0.92f + 0.55f * MathF.Sin(t * 3.0f) - 0.75f * t + 0.10f * MathF.Cos(i * 2.3f), 0.2f + i % 3 * 0.16f);
            m.PlaceGroup(Matrix4x4.CreateScale(0.86f) * Matrix4x4.CreateFromYawPitchRoll(i * 0.8f, i * 0.5f % 0.7f - 0.3f, i * 1.1f % 1.2f - 0.6f) * Matrix4x4.CreateTranslation(at),
                gift => TownEventItems.Present(gift, paints[i % paints.Length], i % 2 == 0 ? White : GoldLight));
        }
        foreach (var (citizen, x, z, time) in new[] { (3, -2.45f, -0.2f, 0.2f), (4, -1.70f, -0.4f, 0.7f), (8, -0.85f, -0.2f, 1.2f), (5, 0.30f, -0.4f, 0.5f) })
            Citizen(m, citizen, x, -0.10f, z, degrees: x * 5, GetPose("HURRAY", time) with { Nod = -0.30f });
    }

    /// <summary>Adds people with hiccups who count down to midnight in front of a clock. The rubber duck sits on one of the clock's hands.</summary>
    static void Countdown(ShapeBuilder m)
    {
        m.Box(0, -0.4f, 0.9f, 1.26f, 1.9f, 0.5f, Navy, bevel: 0.06f);
        m.Lathe(0, 1.48f, 0.9f, [(1.02f, 0), (0.06f, 0.52f)], Coral, sides: 4);
        m.Disc(0, 0.86f, 0.58f, 0.66f, 0.12f, Gold, sides: 40);
        m.Disc(0, 0.86f, 0.50f, 0.58f, 0.08f, Cream, sides: 40);
        for (var i = 0; i < 12; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 12);
            m.Ball(sin * 0.48f, 0.86f + cos * 0.48f, 0.45f, i % 3 == 0 ? 0.045f : 0.028f, i % 3 == 0 ? 0.045f : 0.028f, Ink, sides: 10, rings: 6);
        }
        m.RotatedZ(0, 0.86f, 0.42f, degrees: 0, static hand => hand.Box(0, 0, 0, 0.06f, 0.32f, 0.04f, Ink, bevel: 0.01f));
        m.RotatedZ(0, 0.86f, 0.40f, degrees: 42, static hand => hand.Box(0, 0, 0, 0.05f, 0.46f, 0.04f, Red, bevel: 0.01f));
        Duck(m, -0.34f, 1.12f, 0.22f, degrees: -22, 0.42f);
        (int Citizen, float X, float Z, float HopHeight)[] crowd = [(3, -2.86f, 0.3f, 0.26f), (8, -2.14f, -0.1f, 0), (4, -1.46f, -0.3f, 0.34f), (10, 1.42f, -0.3f, 0), (5, 2.10f, 0, 0.30f), (12, 2.82f, 0.3f, 0.06f)];
        Colour[] hats = [Sun, Coral, Mint, Violet, Blue, Pink];
        for (var i = 0; i < crowd.Length; i++)
        {
            var (citizen, x, z, hopHeight) = crowd[i];
            Citizen(m, citizen, x, -0.08f + hopHeight, z, degrees: x * 6, new Pose { Arms = hopHeight > 0.1f ? 0.5f : 0.1f, Spread = hopHeight > 0.1f ? 1.1f : 0.15f, Face = hopHeight > 0.1f ? Mood.Ill : Mood.Happy });
            var top = citizen % 7 == 4 ? 0.92f : 1.20f;
            var paint = hats[i];
            m.RotatedZ(x, -0.08f + hopHeight + top, z, degrees: i % 2 == 0 ? 10 : -10, hat =>
            {
                hat.Lathe(0, 0, 0, [(0.14f, 0), (0.012f, 0.30f)], paint, sides: 16);
                hat.Ball(0, 0.31f, 0, 0.045f, 0.045f, White, sides: 10, rings: 6);
            });
        }
        for (var i = 0; i < 34; i++)
            m.PlaceGroup(-3.2f + i * 0.194f, 1.35f + 0.55f * MathF.Sin(i * 2.7f), 0.2f + i % 3 * 0.2f, degrees: i * 40, scrap => scrap.Box(0, 0, 0, 0.07f, 0.05f, 0.012f, hats[i % hats.Length], bevel: 0));
    }
}
