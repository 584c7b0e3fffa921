using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// The models of buildings and other objects that have a fixed position on the map, such as the lake. Buildings that the player can renovate are
/// in <see cref="ExternalRoomModels"/>.
/// </summary>
public static class SiteModels
{
    /// <param name="width">The width of the area that the model covers, along x, in tiles.</param>
    /// <param name="depth">The depth of this area, along z, in tiles.</param>
    public static StillShape? Find(string name, int width, int depth) => name switch
    {
        "pharmacy" => StillShape.Build(Pharmacy),
        "billboard" => Billboards.OpenBillboard,
        "busShelterSouth" or "busShelterNorth" => StillShape.Build(BusShelter),
        "eventStand" => EventStand.Build(Coral, fillStep: 0),
        "giftMailbox" => StillShape.Build(Mailbox),
        "hospitalNameSign" => NameSigns.BuildForMap("", "", hasPole: false),
        "emergency" => StillShape.Build(Emergency),
        "casesDepot" => StillShape.Build(Depot),
        "reception" => BuildUnveiledReceptionDesk(level: 1),
        "vipSign" => StillShape.Build(VipSign),
        "vipHelipad" => VipModels.GetHelipad(level: 0),
        "epidemicPad" => StillShape.Build(m => EpidemicCentreModels.Helipad(m, width)),
        "campfire" => StillShape.Build(Campfire),
        "lake" => StillShape.Build(m => Lake(m, width, depth)),
        "garden" => HerbGarden.BuildWithoutBeds(width, depth),
        "gardenShed" => StillShape.Build(HerbGarden.Shed),
        "busStop" => StillShape.Build(MaternityGarden.BusStop),
        "vitaminTree" => StillShape.Build(MaternityGarden.VitaminTree),
        "plot" => StillShape.Build(PlotModels.UnsoldPlot),
        _ => null,
    };

    /// <summary>
    /// Adds the model with this name to a scene object, or returns false if there is none. The object must be in the centre of the area that the
    /// model covers.
    /// </summary>
    public static bool TryAddTo(SceneObject target, string name, int width, int depth)
    {
        if (FindSeparateRoof(name) is { } canopy) new SceneObject(SeparateRoofName, target).Add(new StillModel(canopy));
        if (ExternalRoomModels.Find(name) is { } room) room.AddTo(target);
        else if (name == "carousel") MaternityGarden.Carousel.AddTo(new SceneObject("Carousel", target) { Position = new(-2, 0, -2) }, rotation: 0);
        else if (name == "nursesCar") target.Add(new Vehicle(VehicleKind.NursesCar) { Facing = -Vector2.UnitX });
        else if (Find(name, width, depth) is { } shape) target.Add(new StillModel(shape));
        else return false;
        return true;
    }

    public const string SeparateRoofName = "Canopy";

    /// <summary>
    /// Returns a building's roof if it is a separate model, or null otherwise. A separate roof can become transparent when it hides a room.
    /// </summary>
    static StillShape? FindSeparateRoof(string name) => name switch
    {
        "emergency" => StillShape.Build(EmergencyRoof),
        "casesDepot" => StillShape.Build(DepotRoof),
        _ => null,
    };

    /// <summary>Returns the orchard that is shown in place of the medicinal garden until the garden opens.</summary>
    public static StillShape Orchard(int width, int depth) => StillShape.Build(m =>
    {
        void Hedge(float x, float z, float radians, int index) => m.PlaceGroup(Matrix4x4.CreateScale(0.62f, 0.9f, 1) * Matrix4x4.CreateRotationY(radians) * Matrix4x4.CreateTranslation(x, 0, z),
            piece => OutdoorModels.Hedge(piece, index % 2 == 0 ? Pink : White));
        var (right, back) = (width / 2f - 0.5f, depth / 2f - 0.5f);
        for (var i = 0; i < depth; i++) foreach (var side in CommonShapes.PlusMinusOne) Hedge(side * right, i - back, 0, i);
        for (var i = 1; i < width - 1; i++) foreach (var side in CommonShapes.PlusMinusOne) Hedge(i - right, side * back, MathF.PI / 2, i);
        // The trees are low, so that they don't hide what is behind them.
        for (var i = 0; i < 12; i++)
        {
            var (x, z) = (-right + 2.4f + i % 4 * 3.5f + i / 4 % 2 * 1.2f, -back + 2.2f + i / 4 * 3.1f);
            m.PlaceGroup(x, 0, z, degrees: 0, tree => OutdoorModels.RoundTree(tree, 0.72f + i * 7 % 3 * 0.07f, i % 3 == 1 ? Blossom : LeafDark, i % 3 == 1 ? Blossom : Leaf, i % 3 == 1 ? BlossomLight : LeafLight));
            if (i % 3 == 1) continue;
            for (var apple = 0; apple < 7; apple++)
            {
                var (sin, cos) = MathF.SinCos(apple * 2.4f + i);
                m.Ball(x - 0.10f + 0.36f * cos, 0.80f + apple * 0.07f, z - 0.10f + 0.36f * sin, 0.06f, 0.06f, i % 2 == 0 ? Red : Sun, sides: 6, rings: 4);
            }
        }
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-right + 1.6f, -0.4f), (-right + 1.6f, 0.5f), (-right + 1.6f, 1.4f)]) m.PlaceGroup(x, 0, z, degrees: 90, Beehive);
        m.PlaceGroup(1.4f, 0, -back + 1.9f, degrees: 20, ApplesAndLadder);
        m.PlaceGroup(right - 2.6f, 0, 0.6f, degrees: 70, OutdoorModels.ParkBench);
        for (var i = 0; i < 60; i++)
        {
            var (x, z) = (MathF.Sin(i * 2.4f) * (right - 1.2f), MathF.Sin(i * 3.7f + 1) * (back - 1.2f));
            m.AddSwaying(flower => flower.Lathe(x, 0, z, [(0.10f, 0), (0.07f, 0.13f), (0, 0.16f)], i % 3 == 0 ? Sun : i % 3 == 1 ? White : Pink, sides: 5));
        }
    });

    static void Beehive(ShapeBuilder m)
    {
        m.Box(0, 0, 0, 0.42f, 0.12f, 0.42f, WoodDark, bevel: 0);
        m.Lathe(0, 0.12f, 0, [(0.26f, 0), (0.30f, 0.10f), (0.27f, 0.16f), (0.28f, 0.24f), (0.23f, 0.30f), (0.21f, 0.37f), (0.10f, 0.45f), (0, 0.47f)], Gold, sides: 10, smooth: false);
        m.Disc(0, 0.24f, -0.29f, 0.07f, 0.04f, Ink, sides: 8);
    }

    static void ApplesAndLadder(ShapeBuilder m)
    {
        m.RotatedX(0, 0, 0, degrees: 16, ladder =>
        {
            foreach (var side in CommonShapes.PlusMinusOne) ladder.Box(side * 0.19f, 0, 0, 0.06f, 1.30f, 0.05f, Wood, bevel: 0);
            for (var i = 0; i < 5; i++) ladder.Box(0, 0.16f + i * 0.24f, 0, 0.38f, 0.05f, 0.04f, WoodDark, bevel: 0);
        });
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(0.52f, -0.20f), (0.95f, 0.05f)])
        {
            m.Lathe(x, 0, z, [(0.17f, 0), (0.22f, 0.22f)], WoodDark, sides: 9);
            for (var i = 0; i < 6; i++)
            {
                var (sin, cos) = MathF.SinCos(i * 1.26f);
                m.Ball(x + (i == 5 ? 0 : 0.12f * cos), i == 5 ? 0.29f : 0.22f, z + (i == 5 ? 0 : 0.12f * sin), 0.075f, 0.07f, i % 3 == 0 ? Sun : Red, sides: 6, rings: 4);
            }
        }
    }

    static void Pharmacy(ShapeBuilder m)
    {
        HouseParts.Walls(m, 4.4f, 1.75f, 4.4f, Hex(0xF3FBF3), Green, doorX: 0.9f);
        HouseParts.HippedRoof(m, 1.75f, 4.4f, 4.4f, rise: 1.15f, Green);
        HouseParts.Awning(m, -0.85f, 1.48f, 2.2f, 1.9f, Green);
        HouseParts.Sign(m, 0.9f, 1.60f, -2.36f, 0.40f, Green, HouseParts.Cross);
        m.PlaceGroup(0, 0, 0, degrees: 90, side => HouseParts.Awning(side, 0, 1.48f, 2.2f, 3.2f, Green));
        // A huge mortar on the roof shows from a distance that this is a pharmacy.
        m.Lathe(0, 2.80f, 0, [(0.34f, 0), (0.30f, 0.08f), (0.52f, 0.58f), (0.46f, 0.58f), (0.28f, 0.3f), (0, 0.3f)], White, sides: 14, smooth: false);
        m.RotatedZ(0.04f, 3.08f, 0, degrees: -26, pestle =>
        {
            pestle.Cylinder(0, 0, 0, 0.07f, 0.66f, Sun, sides: 7, chamfer: 0);
            pestle.Ball(0, 0.68f, 0, 0.11f, 0.11f, Sun, sides: 7, rings: 5);
        });
        foreach (var x in (ReadOnlySpan<float>)[-1.9f, 1.85f])
        {
            m.Box(x, 0, -2.46f, 0.44f, 0.24f, 0.36f, Wood, bevel: 0.02f);
            m.Ball(x, 0.34f, -2.46f, 0.26f, 0.17f, Leaf, sides: 7, rings: 4);
            m.Ball(x + 0.06f, 0.48f, -2.56f, 0.07f, 0.07f, Coral, sides: 5, rings: 3);
        }
    }

    static void BusShelter(ShapeBuilder m) => m.PlaceGroup(0, 0, 0, degrees: 90, shelter => // open towards the street
    {
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            shelter.Box(side * 1.25f, 0, 0.55f, 0.10f, 1.45f, 0.10f, SteelDark, bevel: 0.02f);
            shelter.Box(side * 1.25f, 0, -0.45f, 0.10f, 1.45f, 0.10f, SteelDark, bevel: 0.02f);
        }
        shelter.Box(0, 0.20f, 0.58f, 2.40f, 1.00f, 0.05f, Lighten(Glass, 0.25f), bevel: 0);
        shelter.Box(0, 0.34f, 0.30f, 1.90f, 0.08f, 0.38f, Wood, bevel: 0.02f);
        foreach (var side in CommonShapes.PlusMinusOne) shelter.Box(side * 0.75f, 0, 0.30f, 0.09f, 0.36f, 0.30f, Steel, bevel: 0);
        shelter.Box(0, 1.44f, 0.05f, 2.76f, 0.11f, 1.42f, Blue, bevel: 0.04f);
        foreach (var side in CommonShapes.PlusMinusOne) shelter.Box(side * 0.66f, 1.54f, 0.05f, 1.12f, 0.025f, 1.10f, Lighten(Blue, 0.45f), bevel: 0);
        shelter.Cylinder(1.60f - 0.25f, 1.50f, -0.45f, 0.04f, 0.32f, Steel, sides: 5, chamfer: 0);
        HouseParts.Sign(shelter, 1.35f, 1.98f, -0.45f, 0.26f, Blue, [new(-0.8f, -0.5f), new(-0.8f, 0.5f), new(0.8f, 0.5f), new(0.8f, -0.5f)]);
    });

    static void Mailbox(ShapeBuilder m)
    {
        m.Box(0, 0, 0, 0.12f, 0.55f, 0.12f, WoodDark, bevel: 0.02f);
        m.Box(0, 0.52f, 0, 0.44f, 0.26f, 0.66f, Red, bevel: 0.04f);
        m.PlaceGroup(Matrix4x4.CreateRotationX(-MathF.PI / 2) * Matrix4x4.CreateTranslation(0, 0.78f, 0.33f), top => top.Cylinder(0, 0, 0, 0.22f, 0.66f, Red, sides: 14, chamfer: 0.01f));
        m.Box(0, 0.66f, -0.34f, 0.28f, 0.06f, 0.03f, Ink, bevel: 0);
    }

    static void Emergency(ShapeBuilder m) => m.PlaceGroup(0, 0, 0, degrees: 90, door =>
    {
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            door.Box(side * 1.2f, 0, -0.65f, 0.18f, 1.45f, 0.18f, White, bevel: 0.03f);
            door.Box(side * 1.2f, 0.50f, -0.65f, 0.21f, 0.16f, 0.21f, Red, bevel: 0);
        }
        door.Box(0, 0, 0.72f, 2.50f, 1.42f, 0.24f, Cream, bevel: 0.03f);
        door.Box(0, 0.02f, 0.58f, 1.40f, 1.20f, 0.05f, Glass, bevel: 0);
        door.Box(0, 0.02f, 0.55f, 0.06f, 1.20f, 0.04f, Red, bevel: 0);
        door.Box(0.95f, 0, 0.10f, 0.36f, 0.36f, 0.70f, Steel, bevel: 0.03f);
        door.Box(0.95f, 0.36f, 0.10f, 0.40f, 0.08f, 0.76f, Coral, bevel: 0.03f);
    });

    static void EmergencyRoof(ShapeBuilder m) => m.PlaceGroup(0, 0, 0, degrees: 90, roof =>
    {
        roof.Box(0, 1.42f, 0, 2.80f, 0.24f, 1.80f, White, bevel: 0.05f);
        roof.Box(0, 1.46f, 0, 2.86f, 0.13f, 1.86f, Red, bevel: 0.04f);
        roof.Cylinder(0, 1.65f, 0, 0.66f, 0.025f, Red, sides: 24, chamfer: 0);
        roof.Cylinder(0, 1.66f, 0, 0.58f, 0.025f, White, sides: 24, chamfer: 0);
        roof.PlaceGroup(0, 1.67f, 0, degrees: 45, cross => { cross.Box(0, 0, 0, 0.76f, 0.03f, 0.24f, Red, bevel: 0); cross.Box(0, 0, 0, 0.24f, 0.03f, 0.76f, Red, bevel: 0); });
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            roof.Cylinder(side * 1.15f, 1.66f, -0.68f, 0.09f, 0.10f, Steel, sides: 8);
            roof.Ball(side * 1.15f, 1.78f, -0.68f, 0.08f, 0.09f, Blue, sides: 8, rings: 5);
        }
    });

    static void Depot(ShapeBuilder m)
    {
        m.Box(0, 0, 0, 1.90f, 0.20f, 3.90f, Stone, bevel: 0.03f);
        for (var i = 0; i < 6; i++) m.Box(-0.92f, 0.06f, -1.62f + i * 0.65f, 0.08f, 0.11f, 0.33f, i % 2 == 0 ? Sun : Ink, bevel: 0);
        foreach (var z in CommonShapes.PlusMinusOne) m.Cylinder(0.80f, 0.2f, z * 1.75f, 0.06f, 1.25f, SteelDark, sides: 6, chamfer: 0);
    }

    static void DepotRoof(ShapeBuilder m)
    {
        for (var i = 0; i < 9; i++) m.RotatedZ(0.46f, 1.42f, -1.76f + i * 0.44f, degrees: -14, roof => roof.Box(0, 0, 0, 0.96f, 0.06f, 0.44f, i % 2 == 0 ? Orange : White, bevel: 0));
    }

    /// <summary>Returns the reception desk in the hall. At level 0, it is covered by a sheet.</summary>
    public static StillShape BuildReceptionDesk(int level) => level > 0 ? BuildUnveiledReceptionDesk(level) : StillShape.Build(m =>
    {
        m.Box(0, 0, 0, 3.3f, 0.74f, 0.86f, Lighten(Sea, 0.62f), bevel: 0.12f);
        for (var i = 0; i < 7; i++) m.Box(-1.5f + i * 0.5f, 0.02f, -0.42f, 0.22f, 0.60f, 0.08f, Lighten(Sea, 0.75f), bevel: 0.04f);
        m.Box(0.85f, 0.70f, 0.05f, 0.56f, 0.30f, 0.30f, Lighten(Sea, 0.62f), bevel: 0.10f);
        m.Box(0, 0.30f, -0.46f, 0.16f, 0.42f, 0.06f, Coral, bevel: 0.02f);
        m.Box(0, 0.43f, -0.46f, 0.42f, 0.16f, 0.06f, Coral, bevel: 0.02f);
    });

    /// <summary>Returns a row of chairs for the reception, one per tile. The first chair is at the origin.</summary>
    public static StillShape ReceptionChairs(int count) => StillShape.Build(m =>
    {
        for (var i = 0; i < count; i++) m.PlaceGroup(i, 0, 0, degrees: 0, chair => Furniture.WaitingChair(chair, i % 2 == 0 ? Coral : Sun));
    });

    /// <summary>Returns the reception desk in the hall. It has more decorations at each level.</summary>
    public static StillShape BuildUnveiledReceptionDesk(int level) => StillShape.Build(m =>
    {
        Furniture.Reception(m);
        m.Cylinder(1.30f, 0.70f, 0.10f, 0.09f, 0.14f, White, sides: 7);
        for (var i = 0; i < 3; i++) m.Ball(1.26f + i * 0.05f, 0.94f + i % 2 * 0.06f, 0.08f + i % 2 * 0.05f, 0.08f, 0.08f, i == 1 ? Sun : Pink, sides: 5, rings: 3);
        if (level >= 2) m.PlaceGroup(1.98f, 0, 0, degrees: 0, Furniture.Plant);
        if (level >= 3) m.Box(0, 0.50f, -0.33f, 3.0f, 0.06f, 0.08f, Gold, bevel: 0.01f);
        if (level >= 4) m.PlaceGroup(-1.98f, 0, 0, degrees: 0, Furniture.Plant);
        if (level < 5) return;
        foreach (var side in CommonShapes.PlusMinusOne) m.Cylinder(side * 1.45f, 0.70f, 0.18f, 0.05f, 0.95f, Gold, sides: 7);
        m.Box(0, 1.60f, 0.18f, 3.20f, 0.30f, 0.12f, Sea, bevel: 0.05f);
        m.Extrusion(0, 1.75f, 0.08f, CommonShapes.Scaled(CommonShapes.Heart, 0.17f), 0.08f, White, bevel: 0.02f);
    });

    static void VipSign(ShapeBuilder m)
    {
        m.Cylinder(0, 0, 0, 0.30f, 0.10f, Gold, sides: 12);
        m.Cylinder(0, 0.10f, 0, 0.05f, 0.80f, Gold, sides: 7, chamfer: 0);
        HouseParts.Sign(m, 0, 1.16f, 0, 0.36f, Violet, CommonShapes.Star, Gold);
    }

    static void Campfire(ShapeBuilder m)
    {
        for (var i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
            m.Ball(sin * 0.42f, 0.05f, cos * 0.42f, 0.14f, 0.11f, i % 2 == 0 ? Stone : Steel, sides: 6, rings: 4);
        }
        for (var i = 0; i < 3; i++) m.PlaceGroup(0, 0.02f, 0, degrees: i * 60, log => log.RotatedX(0, 0, 0.22f, degrees: -68, l => l.Cylinder(0, 0, 0, 0.06f, 0.50f, Bark, sides: 6)));
        m.Lathe(0, 0.10f, 0, [(0.20f, 0), (0.16f, 0.18f), (0, 0.50f)], Orange, sides: 7);
        m.Lathe(-0.03f, 0.10f, -0.10f, [(0.12f, 0), (0.10f, 0.12f), (0, 0.30f)], Sun, sides: 6);
        m.PlaceGroup(0.66f, 0, -0.36f, degrees: 80, log => log.Pipe(-0.45f, 0.13f, 0, 0.14f, 0.9f, Bark, sides: 8));
        m.PlaceGroup(-0.30f, 0, -0.78f, degrees: 10, log => log.Pipe(-0.45f, 0.13f, 0, 0.14f, 0.9f, Bark, sides: 8));
        m.PlaceGroup(-0.55f, 0, 1.05f, degrees: 20, Tent);
    }

    static void Tent(ShapeBuilder m)
    {
        const float halfWidth = 0.72f, height = 1.0f, halfDepth = 0.85f;
        m.Box(0, -0.02f, 0, 2 * halfWidth + 0.1f, 0.05f, 2 * halfDepth + 0.1f, Lighten(Coral, 0.5f), bevel: 0);
        foreach (var side in CommonShapes.PlusMinusOne)
            for (var i = 0; i < 5; i++)
                m.SlopedFace(new(0, height, -halfDepth + i * halfDepth * 0.4f), new(0, height, -halfDepth + (i + 1) * halfDepth * 0.4f), new(side * halfWidth, 0.02f, -halfDepth + (i + 1) * halfDepth * 0.4f), new(side * halfWidth, 0.02f, -halfDepth + i * halfDepth * 0.4f), i % 2 == 0 ? Coral : Cream);
        m.Extrusion(0, 0.34f, -halfDepth + 0.10f, [new(-0.62f, -0.32f), new(0.62f, -0.32f), new(0, 0.58f)], 0.03f, Darken(Coral, 0.35f), bevel: 0);
        foreach (var side in CommonShapes.PlusMinusOne) m.RotatedZ(side * 0.40f, 0, -halfDepth + 0.02f, degrees: side * 24, flap => flap.Box(0, 0.02f, 0, 0.20f, 0.80f, 0.04f, Cream, bevel: 0));
    }

    static void Lake(ShapeBuilder m, int width, int depth)
    {
        // The lake consists of round pools that overlap. Each has a beach around it.
        (float X, float Z, float Radius)[] pools = [(-0.20f, -0.05f, 0.42f), (0.14f, 0.05f, 0.45f), (-0.02f, -0.14f, 0.34f), (0.30f, -0.10f, 0.26f), (-0.33f, 0.10f, 0.25f)];
        foreach (var (x, z, radius) in pools) m.Cylinder(x * width, -0.01f, z * depth, radius * depth + 0.28f, 0.03f, Paving, sides: 24, chamfer: 0);
        foreach (var (x, z, radius) in pools) m.Water(pool => pool.Cylinder(x * width, 0, z * depth, radius * depth, 0.035f, Hex(0xA6E3F7), sides: 24, chamfer: 0));
        foreach (var (x, z, radius) in pools) m.Water(pool => pool.Cylinder(x * width, 0.01f, z * depth, radius * depth - 0.34f, 0.04f, Water, sides: 24, chamfer: 0));
        for (var i = 0; i < 7; i++) m.Cylinder(MathF.Sin(i * 2.1f) * width * 0.28f, 0.05f, MathF.Cos(i * 3.3f) * depth * 0.22f, 0.20f + i % 3 * 0.05f, 0.02f, i % 2 == 0 ? Leaf : LeafLight, sides: 9, chamfer: 0);
        m.Ball(width * 0.2f, 0.12f, depth * 0.1f, 0.11f, 0.08f, Pink, sides: 7, rings: 4);
        for (var i = 0; i < 6; i++) m.Ball(-width * 0.40f + i * 0.22f, 0.04f, -depth * 0.40f - i % 2 * 0.14f, 0.17f + i % 3 * 0.06f, 0.15f, i % 2 == 0 ? Stone : Steel, sides: 7, rings: 4);
        // Reeds grow near the shore, and a family of ducks swims on the lake.
        for (var i = 0; i < 9; i++)
            m.PlaceGroup(width * 0.30f + MathF.Sin(i * 2.4f) * 0.5f, 0, depth * 0.34f + MathF.Cos(i * 2.4f) * 0.3f, degrees: 0, plant => plant.AddSwaying(reed =>
            {
                reed.Lathe(0, 0, 0, [(0.05f, 0), (0.02f, 0.62f + i % 3 * 0.14f)], i % 2 == 0 ? Leaf : LeafDark, sides: 4);
                if (i % 2 == 0) reed.Cylinder(0, 0.56f + i % 3 * 0.14f, 0, 0.055f, 0.20f, Bark, sides: 6);
            }));
        foreach (var (x, z, size) in (ReadOnlySpan<(float, float, float)>)[(0.08f, -0.06f, 1.25f), (0.135f, -0.01f, 0.75f), (0.165f, 0.03f, 0.75f), (0.195f, 0.07f, 0.7f)])
            m.PlaceGroup(Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationY(0.8f) * Matrix4x4.CreateTranslation(x * width, 0.04f, z * depth), duck => Duck(duck, size > 1 ? White : Sun));
        // A jetty leads into the lake, and a little boat floats near it.
        for (var i = 0; i < 9; i++) m.Box(-width * 0.53f + i * 0.32f, 0.14f, depth * 0.10f, 0.29f, 0.06f, 0.74f, i % 2 == 0 ? Wood : WoodDark, bevel: 0.01f);
        foreach (var side in CommonShapes.PlusMinusOne) for (var i = 0; i < 3; i++) m.Cylinder(-width * 0.50f + i * 1.15f, 0, depth * 0.10f + side * 0.36f, 0.06f, 0.40f, Bark, sides: 6);
        m.PlaceGroup(-width * 0.20f, 0.02f, depth * 0.27f, degrees: 70, boat =>
        {
            boat.PlaceGroup(Matrix4x4.CreateScale(0.42f, 0.30f, 0.80f), hull => hull.Lathe(0, 0, 0, [(0.55f, 0), (0.95f, 0.5f), (1, 1), (0.84f, 1), (0.6f, 0.3f), (0, 0.3f)], Coral, sides: 14));
            foreach (var z in (ReadOnlySpan<float>)[-0.30f, 0.28f]) boat.Box(0, 0.20f, z, 0.66f, 0.05f, 0.18f, Wood, bevel: 0.01f);
            foreach (var side in CommonShapes.PlusMinusOne) boat.PlaceGroup(side * 0.40f, 0.30f, 0, degrees: side * 12, oar =>
            {
                oar.Box(0, 0, 0, 0.05f, 0.04f, 0.9f, WoodDark, bevel: 0);
                oar.Box(0, 0, -0.48f, 0.13f, 0.03f, 0.24f, Wood, bevel: 0);
            });
        });
    }

    static void Duck(ShapeBuilder m, Colour feathers)
    {
        m.Ball(0, 0.08f, 0, 0.17f, 0.13f, feathers, sides: 9, rings: 5);
        m.Ball(0, 0.14f, 0.15f, 0.08f, 0.07f, feathers, sides: 7, rings: 4);
        m.Ball(0, 0.27f, -0.12f, 0.10f, 0.10f, feathers, sides: 8, rings: 5);
        m.Box(0, 0.24f, -0.24f, 0.08f, 0.04f, 0.09f, Orange, bevel: 0.01f);
        foreach (var side in CommonShapes.PlusMinusOne) m.Ball(side * 0.07f, 0.30f, -0.18f, 0.018f, 0.02f, Ink, sides: 4, rings: 2);
    }
}
