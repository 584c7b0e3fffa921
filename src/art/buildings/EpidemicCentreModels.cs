using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Models for the epidemic centre, from which medicines are flown to places in need.</summary>
public static class EpidemicCentreModels
{
    const float HallWidth = 4.5f, HallDepth = 3.3f, HallX = -0.82f, HallZ = 0.9f, WallHeight = 1.25f;

    static readonly Colour Plaster = Hex(0xFFF7E8), Roof = Hex(0x63C6A2), RoofLight = Hex(0xA6E6CC);

    public static void OpenCentre(ShapeBuilder m)
    {
        m.Box(0, -0.02f, -0.1f, 6.5f, 0.12f, 5.5f, Stone, bevel: 0.03f);
        m.Box(0, 0.08f, -1.65f, 6.3f, 0.03f, 1.9f, Paving, bevel: 0);
        for (var i = 0; i < 10; i++) m.Box(-2.95f + i * 0.655f, 0.06f, -2.72f, 0.34f, 0.07f, 0.12f, i % 2 == 0 ? Sun : White, bevel: 0);
        Hall(m, isRuin: false);
        m.PlaceGroup(2.28f, 0.05f, 0.25f, degrees: 0, tower => Tower(tower, isRuin: false));
        m.PlaceGroup(Matrix4x4.CreateScale(1.12f) * Matrix4x4.CreateTranslation(HallX - 0.55f, WallHeight + 0.95f, HallZ), Globe);
        m.PlaceGroup(HallX + 1.45f, WallHeight + 0.86f, HallZ + 0.2f, degrees: 42, SatelliteDish);
        ConveyorBelt(m);
        m.PlaceGroup(-2.45f, 0.1f, -1.9f, degrees: 0, crates =>
        {
            Crate(crates, 0, 0, 0, Coral, degrees: 0);
            Crate(crates, 0.05f, 0.44f, 0.02f, Sun, degrees: 12);
            Crate(crates, 0.10f, 0, 0.56f, Blue, degrees: -8);
        });
        m.PlaceGroup(2.75f, 0.1f, -2.2f, degrees: 0, Windsock);
    }

    public static void Ruin(ShapeBuilder m)
    {
        m.Box(0, -0.02f, -0.1f, 6.5f, 0.10f, 5.5f, Mix(Stone, Leaf, 0.25f), bevel: 0.03f);
        Hall(m, isRuin: true);
        m.PlaceGroup(2.28f, 0, 0.25f, degrees: 0, tower => tower.RotatedZ(0, 0, 0, degrees: -4, leaning => Tower(leaning, isRuin: true)));
        m.AddSwaying(ivy =>
        {
            for (var i = 0; i < 15; i++) ivy.Ball(-3.05f + MathF.Sin(i * 1.9f) * 0.10f, 0.16f + i % 5 * 0.27f, -0.55f + i / 5 * 0.42f + i % 2 * 0.2f, 0.21f, 0.18f, i % 3 == 0 ? LeafDark : Leaf, sides: 7, rings: 4);
            for (var i = 0; i < 9; i++) ivy.Ball(-2.9f + i * 0.26f, WallHeight + 0.16f + MathF.Sin(i * 2.1f) * 0.10f, -0.80f, 0.22f, 0.15f, i % 2 == 0 ? Leaf : LeafDark, sides: 7, rings: 4);
            for (var i = 0; i < 18; i++) ivy.Lathe(-2.9f + i * 0.33f, 0.06f, -1.5f - MathF.Abs(MathF.Sin(i * 2.4f)) * 1.1f, [(0.07f, 0), (0, 0.26f + i % 3 * 0.12f)], i % 2 == 0 ? LeafDark : Hex(0x93AE62), sides: 4);
            foreach (var (x, z, size) in (ReadOnlySpan<(float, float, float)>)[(-2.5f, -2.3f, 0.34f), (2.6f, -1.3f, 0.40f), (0.6f, -2.4f, 0.26f)]) ivy.Ball(x, 0.2f, z, size, size * 0.8f, Leaf, sides: 8, rings: 5);
        });
        Crate(m, -1.5f, 0.08f, -1.9f, Mix(Wood, Stone, 0.5f), degrees: 24);
        m.PlaceGroup(-0.55f, 0.08f, -1.95f, degrees: 45, fox =>
        {
            fox.Ball(0, 0.13f, 0.05f, 0.24f, 0.14f, Orange, sides: 9, rings: 5);
            fox.Ball(0.22f, 0.10f, -0.12f, 0.17f, 0.08f, Orange, sides: 8, rings: 4);
            fox.Ball(0.32f, 0.10f, -0.20f, 0.08f, 0.06f, White, sides: 6, rings: 4);
            fox.Ball(-0.12f, 0.20f, -0.16f, 0.14f, 0.12f, Orange, sides: 9, rings: 5);
            fox.Ball(-0.12f, 0.16f, -0.26f, 0.07f, 0.05f, White, sides: 7, rings: 4);
            fox.Ball(-0.12f, 0.175f, -0.325f, 0.022f, 0.02f, Ink, sides: 5, rings: 3);
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                fox.Lathe(-0.12f + side * 0.085f, 0.28f, -0.13f, [(0.05f, 0), (0, 0.13f)], Darken(Orange), sides: 5);
                fox.Box(-0.12f + side * 0.06f, 0.205f, -0.288f, 0.05f, 0.014f, 0.02f, Ink, bevel: 0);
            }
        });
    }

    /// <summary>Adds a hangar with an arched roof that runs from left to right.</summary>
    static void Hall(ShapeBuilder m, bool isRuin)
    {
        var (wall, trim) = isRuin ? (Hex(0xDDD3C4), Hex(0x8FA79B)) : (Plaster, Green);
        m.Box(HallX, 0.05f, HallZ, HallWidth, WallHeight, HallDepth, wall, bevel: 0.03f);
        m.Box(HallX, 0.05f, HallZ, HallWidth + 0.07f, 0.20f, HallDepth + 0.07f, isRuin ? Mix(Stone, Leaf, 0.3f) : Lighten(Green, 0.35f), bevel: 0.02f);
        const int arcs = 7, stripes = 7;
        const float halfDepth = HallDepth / 2 + 0.14f, rise = 0.98f, length = HallWidth + 0.24f;
        Vector3 RoofPoint(int stripe, int arc)
        {
            var (sin, cos) = MathF.SinCos(arc * MathF.PI / arcs);
            return new(HallX + stripe * length / stripes - length / 2, WallHeight + 0.05f + sin * rise, HallZ - cos * halfDepth);
        }
        if (isRuin) m.Box(HallX, WallHeight, HallZ, HallWidth - 0.3f, 0.10f, HallDepth - 0.3f, Hex(0x6F6A72), bevel: 0);
        for (var stripe = 0; stripe < stripes; stripe++)
            for (var arc = 0; arc < arcs; arc++)
            {
                var chance = (stripe * 7 + arc * 11 + stripe * arc * 3) % 13;
                if (isRuin && chance is 0 or 5 && arc is > 0 and < arcs - 1) continue;
                var colour = isRuin ? Mix(stripe % 2 == 0 ? Hex(0x9DB8AB) : Hex(0xBACBBF), chance is 2 or 8 ? LeafDark : Stone, chance is 2 or 8 ? 0.5f : 0.1f) : stripe % 2 == 0 ? Roof : RoofLight;
                m.SlopedFace(RoofPoint(stripe, arc), RoofPoint(stripe + 1, arc), RoofPoint(stripe + 1, arc + 1), RoofPoint(stripe, arc + 1), colour);
            }
        // Only the left gable is added, because the right one is never visible.
        m.PlaceGroup(HallX - HallWidth / 2 - 0.02f, WallHeight + 0.03f, HallZ, degrees: 90, gable =>
        {
            gable.Extrusion(0, 0.36f, 0, [.. Enumerable.Range(0, 13).Select(i =>
            {
                var (sin, cos) = MathF.SinCos(i * MathF.PI / 12);
                return new Vector2(cos * (halfDepth - 0.02f), sin * (rise - 0.03f) - 0.36f);
            })], 0.10f, wall, bevel: 0.005f);
            gable.Disc(0, 0.42f, -0.06f, 0.33f, 0.06f, trim, sides: 16);
            gable.Disc(0, 0.42f, -0.09f, 0.26f, 0.05f, isRuin ? Ink : Glass, sides: 16);
            if (isRuin) gable.RotatedZ(0.05f, 0.20f, -0.13f, degrees: 24, plank => plank.Box(0, 0, 0, 0.13f, 0.5f, 0.03f, WoodDark, bevel: 0)); else gable.Box(0, 0.18f, -0.125f, 0.04f, 0.48f, 0.02f, Trim, bevel: 0);
        });
        m.PlaceGroup(HallX - HallWidth / 2, 0, HallZ, degrees: 90, side =>
        {
            foreach (var x in (ReadOnlySpan<float>)[-0.95f, 0, 0.95f])
            {
                side.Box(x, 0.48f, 0, 0.66f, 0.58f, 0.08f, isRuin ? trim : Trim, bevel: 0.02f);
                side.Box(x, 0.53f, -0.035f, 0.54f, 0.48f, 0.03f, isRuin ? Ink : Glass, bevel: 0);
                if (isRuin) side.RotatedZ(x, 0.52f, -0.07f, degrees: x * 20 + 60, plank => plank.Box(0, -0.28f, 0, 0.12f, 0.66f, 0.03f, Wood, bevel: 0)); else side.Box(x, 0.41f, -0.06f, 0.76f, 0.08f, 0.16f, Green, bevel: 0.02f);
            }
        });
        // There are three gates, one for each colour of crate.
        ReadOnlySpan<Colour> gates = [Coral, Sun, Blue];
        for (var i = 0; i < 3; i++)
        {
            var x = HallX + (i - 1) * 1.42f;
            var z = HallZ - HallDepth / 2;
            var colour = isRuin ? Mix(gates[i], Stone, 0.72f) : gates[i];
            m.Box(x, 0.08f, z, 1.20f, 1.08f, 0.10f, isRuin ? trim : Trim, bevel: 0.03f);
            if (isRuin)
            {
                m.Box(x, 0.08f, z - 0.045f, 0.98f, 0.94f, 0.04f, Ink, bevel: 0);
                for (var plank = 0; plank < 3; plank++) m.RotatedZ(x - 0.5f, 0.26f + plank * 0.30f, z - 0.09f, degrees: -84 - plank * 6 + i * 5, p => p.Box(0, 0, 0, 0.15f, 1.02f, 0.03f, plank % 2 == 0 ? Wood : WoodDark, bevel: 0));
                continue;
            }
            for (var slat = 0; slat < 5; slat++) m.Box(x, 0.10f + slat * 0.185f, z - 0.05f, 0.98f, 0.165f, 0.05f, slat % 2 == 0 ? colour : Mix(colour, White, 0.16f), bevel: 0.01f);
            m.Disc(x, 0.60f, z - 0.10f, 0.20f, 0.05f, White, sides: 12);
            m.PlaceGroup(x, 0.47f, z - 0.14f, degrees: 0, bottle => bottle.Flask(0, 0, 0, 0.20f, colour));
        }
    }

    static void Tower(ShapeBuilder m, bool isRuin)
    {
        var (wall, trim) = isRuin ? (Hex(0xD5CBBD), Hex(0x8FA79B)) : (Plaster, Green);
        m.Lathe(0, 0, 0, [(0.80f, 0), (0.72f, 0.3f), (0.66f, 2.35f)], wall, sides: 14);
        for (var i = 0; i < 2; i++) m.Lathe(0, 1.55f + i * 0.42f, 0, [(0.685f, 0), (0.70f, 0.02f), (0.69f, 0.20f), (0.67f, 0.22f)], trim, sides: 14);
        m.Lathe(0, 2.33f, 0, [(0.66f, 0), (0.98f, 0.14f), (0.98f, 0.24f), (0.84f, 0.24f)], isRuin ? trim : White, sides: 14, smooth: false);
        if (isRuin)
        {
            m.Lathe(0, 2.50f, 0, [(0.80f, 0), (0.78f, 0.05f), (0, 0.05f)], Hex(0x8D8078), sides: 14, smooth: false);
            for (var i = 0; i < 5; i++) m.PlaceGroup(0, 2.55f, 0, degrees: i * 72 + 20, post => post.Box(0, 0, -0.78f, 0.08f, 0.22f + i * 3 % 4 * 0.12f, 0.08f, trim, bevel: 0));
            // On top of the ruined tower, there is a nest with three eggs.
            m.Lathe(0, 2.56f, 0, [(0.34f, 0), (0.56f, 0.20f), (0.44f, 0.24f), (0.2f, 0.14f)], WoodDark, sides: 11);
            foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-0.14f, -0.10f), (0.12f, -0.06f), (0, 0.14f)]) m.Ball(x, 2.80f, z, 0.11f, 0.14f, x == 0 ? Lighten(Blue, 0.6f) : Cream, sides: 7, rings: 5);
            return;
        }
        m.Lathe(0, 2.56f, 0, [(0.80f, 0), (0.90f, 0.52f)], Mix(Glass, Blue, 0.25f), sides: 14);
        for (var i = 0; i < 7; i++) m.PlaceGroup(0, 2.56f, 0, degrees: i * 51.4f + 20, post => post.RotatedX(0, 0, -0.81f, degrees: -11, p => p.Box(0, 0, 0, 0.06f, 0.54f, 0.05f, Trim, bevel: 0)));
        m.Lathe(0, 3.06f, 0, [(1.02f, 0), (1.05f, 0.08f), (0.60f, 0.30f), (0, 0.36f)], Roof, sides: 16);
        m.Cylinder(0, 3.38f, 0, 0.24f, 0.12f, White, sides: 10);
        m.Ball(0, 3.58f, 0, 0.22f, 0.23f, Red, sides: 11, rings: 7);
    }

    static void SatelliteDish(ShapeBuilder m)
    {
        m.Cylinder(0, 0, 0, 0.05f, 0.40f, SteelDark, sides: 6, chamfer: 0);
        m.RotatedX(0, 0.48f, 0, degrees: -52, bowl =>
        {
            bowl.Lathe(0, -0.10f, 0, [(0.06f, 0), (0.34f, 0.08f), (0.46f, 0.20f), (0.43f, 0.20f)], White, sides: 14);
            bowl.Lathe(0, -0.10f, 0, [(0.43f, 0.20f), (0.28f, 0.12f)], Lighten(Steel, 0.75f), sides: 14);
            bowl.Lathe(0, -0.10f, 0, [(0.28f, 0.12f), (0, 0.08f)], Lighten(Steel, 0.45f), sides: 14);
            bowl.Cylinder(0, 0, 0, 0.025f, 0.30f, SteelDark, sides: 4, chamfer: 0);
            bowl.Ball(0, 0.32f, 0, 0.07f, 0.07f, Coral, sides: 7, rings: 5);
        });
    }

    static void Globe(ShapeBuilder m)
    {
        m.Lathe(0, -0.06f, 0, [(0.48f, 0), (0.42f, 0.12f), (0.20f, 0.20f)], Gold, sides: 12, smooth: false);
        m.Ball(0, 0.78f, 0, 0.74f, 0.74f, Hex(0x6CC4F5), sides: 20, rings: 12);
        AddLand(sideDegrees: -30, upDegrees: 24, 0.30f, 0.22f); AddLand(sideDegrees: -8, upDegrees: 52, 0.24f, 0.16f); AddLand(sideDegrees: 62, upDegrees: 8, 0.30f, 0.24f); AddLand(sideDegrees: 98, upDegrees: 38, 0.26f, 0.20f); AddLand(sideDegrees: 30, upDegrees: -12, 0.16f, 0.14f); AddLand(sideDegrees: 46, upDegrees: 66, 0.20f, 0.14f);
        AddToSurface(sideDegrees: 38, upDegrees: 30, spot =>
        {
            spot.RotatedZ(0, 0, 0, degrees: 24, plaster =>
            {
                plaster.Box(0, -0.09f, -0.015f, 0.56f, 0.18f, 0.05f, Hex(0xFFC9A3), bevel: 0.02f);
                plaster.Box(0, -0.07f, -0.045f, 0.17f, 0.14f, 0.04f, Cream, bevel: 0.01f);
            });
        });
        foreach (var (sideDegrees, upDegrees, colour) in (ReadOnlySpan<(float, float, Colour)>)[(-16, 40, Red), (80, 28, Sun), (70, 62, Coral)])
            AddToSurface(sideDegrees, upDegrees, spot => spot.TippedForward(0, 0, 0, pin =>
            {
                pin.Cylinder(0, 0, 0, 0.018f, 0.20f, Steel, sides: 4, chamfer: 0);
                pin.Ball(0, 0.24f, 0, 0.075f, 0.075f, colour, sides: 7, rings: 5);
            }));

        // The edges of the land are hidden below the surface of the sea.
        void AddLand(float sideDegrees, float upDegrees, float width, float height) => AddToSurface(sideDegrees, upDegrees, spot => spot.PlaceGroup(Matrix4x4.CreateScale(1, height / width, 1), land => land.TippedForward(0, 0, -0.012f, cap =>
        {
            cap.Lathe(0, 0, 0, [(width, -width * width * 0.85f), (width * 0.6f, -width * width * 0.25f), (0, 0.01f)], LeafLight, sides: 9);
            cap.Lathe(width * 0.5f, 0, width * 0.4f, [(width * 0.6f, -width * width * 0.9f), (0, -width * width * 0.22f)], LeafLight, sides: 8);
        })));

        // The front of the model faces away from the globe's centre.
        void AddToSurface(float sideDegrees, float upDegrees, Action<ShapeBuilder> model) =>
            m.PlaceGroup(Matrix4x4.CreateTranslation(0, 0, -0.73f) * Matrix4x4.CreateRotationX(float.DegreesToRadians(upDegrees)) * Matrix4x4.CreateRotationY(float.DegreesToRadians(sideDegrees)) * Matrix4x4.CreateTranslation(0, 0.78f, 0), model);
    }

    static void ConveyorBelt(ShapeBuilder m)
    {
        for (var i = 0; i < 3; i++) m.Box(-0.6f + i * 1.4f, 0.1f, -1.75f, 0.10f, 0.26f, 0.50f, SteelDark, bevel: 0);
        m.Box(0.85f, 0.34f, -1.75f, 3.5f, 0.13f, 0.62f, Steel, bevel: 0.04f);
        m.Box(0.85f, 0.45f, -1.75f, 3.4f, 0.04f, 0.48f, Navy, bevel: 0);
        for (var i = 0; i < 7; i++) m.Box(-0.68f + i * 0.5f, 0.475f, -1.75f, 0.05f, 0.025f, 0.46f, Lighten(Navy, 0.3f), bevel: 0);
        Crate(m, -0.35f, 0.49f, -1.75f, Coral, degrees: 4);
        Crate(m, 0.72f, 0.49f, -1.75f, Sun, degrees: -5);
        Crate(m, 1.80f, 0.49f, -1.75f, Blue, degrees: 3);
    }

    public static void Crate(ShapeBuilder m, float x, float y, float z, Colour colour, float degrees) => m.PlaceGroup(x, y, z, degrees, box =>
    {
        box.Box(0, 0, 0, 0.48f, 0.34f, 0.42f, colour, bevel: 0.03f);
        box.Box(0, 0.30f, 0, 0.52f, 0.09f, 0.46f, Lighten(colour, 0.4f), bevel: 0.02f);
        box.Extrusion(0, 0.16f, -0.22f, CommonShapes.Scaled(HouseParts.Cross, 0.10f), 0.04f, White, bevel: 0.005f);
        box.PlaceGroup(0, 0, 0, degrees: 90, side => side.Extrusion(0, 0.16f, -0.25f, CommonShapes.Scaled(HouseParts.Cross, 0.10f), 0.04f, White, bevel: 0.005f));
    });

    /// <summary>Adds a medicine crate that is detailed enough for a close-up.</summary>
    /// <param name="medicine">Which of an outbreak's three medicines the crate is for, from 0 to 2. For any other value, the crate is grey.</param>
    public static void CrateCloseUp(ShapeBuilder m, int medicine, bool isOpen)
    {
        var colour = medicine switch { 0 => Coral, 1 => Sun, 2 => Blue, _ => Stone };
        m.Box(0, 0, 0, 1.3f, 0.86f, 1.1f, colour, bevel: 0.06f);
        foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 0.52f, -0.01f, 0, 0.16f, 0.89f, 1.15f, Mix(colour, White, 0.4f), bevel: 0.02f);
        if (isOpen)
        {
            m.Box(0, 0.85f, 0, 1.12f, 0.03f, 0.92f, Darken(colour, 0.35f), bevel: 0);
            for (var i = 0; i < 9; i++) m.Ball(-0.42f + i % 3 * 0.42f, 0.86f, -0.3f + i / 3 * 0.3f, 0.2f, 0.11f, i % 2 == 0 ? Cream : Hex(0xF4E1B0), sides: 7, rings: 4);
            m.RotatedX(0, 0.84f, 0.56f, degrees: 62, lid => lid.Box(0, 0, 0, 1.38f, 1.16f, 0.12f, Lighten(colour, 0.4f), bevel: 0.03f));
            return;
        }
        m.Box(0, 0.84f, 0, 1.4f, 0.18f, 1.2f, Lighten(colour, 0.4f), bevel: 0.04f);
        m.Box(0, 0.845f, 0, 0.3f, 0.19f, 1.22f, White, bevel: 0.02f);
        m.Extrusion(0, 0.42f, -0.56f, CommonShapes.Scaled(HouseParts.Cross, 0.26f), 0.06f, White, bevel: 0.01f);
    }

    static void Windsock(ShapeBuilder m)
    {
        m.Cylinder(0, 0, 0, 0.05f, 1.75f, White, sides: 6, chamfer: 0);
        m.AddSwaying(sock => { for (var i = 0; i < 4; i++) sock.PlaceGroup(Matrix4x4.CreateRotationZ(-MathF.PI / 2 - 0.16f) * Matrix4x4.CreateTranslation(0.05f + i * 0.22f, 1.66f - i * 0.035f, 0), ring => ring.Lathe(0, 0, 0, [(0.17f - i * 0.024f, 0), (0.15f - i * 0.024f, 0.225f)], i % 2 == 0 ? Coral : White, sides: 9)); });
    }

    public static void Helipad(ShapeBuilder m, int size)
    {
        m.Box(0, -0.02f, 0, size - 0.10f, 0.09f, size - 0.10f, Hex(0xD3D9E2), bevel: 0.03f);
        m.Cylinder(0, 0.06f, 0, size * 0.43f, 0.02f, White, sides: 32, chamfer: 0);
        m.Cylinder(0, 0.07f, 0, size * 0.39f, 0.02f, Roof, sides: 32, chamfer: 0);
        m.Cylinder(0, 0.08f, 0, size * 0.32f, 0.02f, RoofLight, sides: 32, chamfer: 0);
        m.PlaceGroup(0, 0.10f, 0, degrees: 45, cross => { cross.Box(0, 0, 0, 0.62f, 0.02f, 1.9f, White, bevel: 0); cross.Box(0, 0, 0, 1.9f, 0.021f, 0.62f, White, bevel: 0); });
        foreach (var x in CommonShapes.PlusMinusOne)
            foreach (var z in CommonShapes.PlusMinusOne)
            {
                m.Cylinder(x * (size / 2f - 0.32f), 0.06f, z * (size / 2f - 0.32f), 0.13f, 0.10f, SteelDark, sides: 8);
                m.Ball(x * (size / 2f - 0.32f), 0.19f, z * (size / 2f - 0.32f), 0.11f, 0.10f, x == z ? Coral : Sun, sides: 8, rings: 5);
            }
    }

    public static readonly StillShape OpenChest = StillShape.Build(static m => Chest(m, lidDegrees: 70)), ClosedChest = StillShape.Build(static m => Chest(m, lidDegrees: 0));

    /// <summary>Adds the epidemic centre's chest. If it is open, its three medicines are visible.</summary>
    public static void Chest(ShapeBuilder m, float lidDegrees)
    {
        var wood = Hex(0xF3B36B);
        var dark = Hex(0xC98348);
        m.Box(0, 0, 0, 1.30f, 0.58f, 0.86f, wood, bevel: 0.05f);
        foreach (var x in (ReadOnlySpan<float>)[-0.54f, 0.54f]) m.Box(x, -0.01f, 0, 0.15f, 0.61f, 0.91f, Green, bevel: 0.02f);
        m.Box(0, 0.26f, 0, 1.33f, 0.05f, 0.89f, dark, bevel: 0);
        m.Disc(0, 0.33f, -0.45f, 0.20f, 0.06f, White, sides: 14);
        m.Extrusion(0, 0.33f, -0.50f, CommonShapes.Scaled(HouseParts.Cross, 0.13f), 0.05f, Red, bevel: 0.01f);
        m.PlaceGroup(Matrix4x4.CreateRotationX(float.DegreesToRadians(lidDegrees)) * Matrix4x4.CreateTranslation(0, 0.58f, 0.43f), top =>
        {
            top.PlaceGroup(Matrix4x4.CreateScale(1, 0.62f, 1), arch => arch.Pipe(0, 0, -0.43f, 0.44f, 1.32f, wood, sides: 14));
            foreach (var x in (ReadOnlySpan<float>)[-0.54f, 0.54f]) top.PlaceGroup(Matrix4x4.CreateScale(1, 0.64f, 1), arch => arch.Pipe(x, 0, -0.43f, 0.455f, 0.15f, Green, sides: 14));
        });
        if (lidDegrees <= 0) return;
        m.Box(0, 0.56f, 0, 1.16f, 0.035f, 0.72f, Hex(0x8A5B3A), bevel: 0);
        foreach (var (x, colour) in (ReadOnlySpan<(float, Colour)>)[(-0.36f, Coral), (0, Sun), (0.36f, Blue)]) m.Flask(x, 0.48f, -0.04f, 0.36f, colour);
    }
}
