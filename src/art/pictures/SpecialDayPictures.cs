using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Pictures for special days, such as "SpecialDay(payday)".</summary>
static class SpecialDayPictures
{
    public static PictureSource? Find(string pictureName) => pictureName switch
    {
        "tailwind" => CreatePicture(Tailwind),
        "generous" => CreatePicture(Generous),
        "children" => CreatePicture(Children, yaw: 8),
        "red carpet" => CreatePicture(RedCarpet, yaw: 28, pitch: 24),
        "clever" => CreatePicture(Clever, yaw: 14),
        "sheets" => CreatePicture(Sheets, yaw: 40, pitch: 30),
        "payday" => CreatePicture(Payday, yaw: 16),
        "neighbours" => CreatePicture(Neighbours, yaw: 24, pitch: 24),
        "wash" => CreatePicture(Wash, yaw: 12, pitch: 10),
        "bubbles" => CreatePicture(Bubbles, yaw: 0, pitch: 8),
        "films" => CreatePicture(Films, yaw: 16, pitch: 6),
        _ => null,
    };

    static PictureSource CreatePicture(Action<ShapeBuilder> model, float yaw = 18, float pitch = 16) => new(() => ShapeBuilder.Build(model, detailFactor: 1.4f), yaw, pitch);

    internal static void Rope(ShapeBuilder m, float radius, Colour colour, params ReadOnlySpan<Vector3> points)
    {
        for (var i = 1; i < points.Length; i++) CloseUps.Capsule(m, points[i - 1], points[i], radius, radius, colour);
    }

    /// <summary>Returns the points of a curve that is divided into the given number of pieces.</summary>
    internal static Vector3[] DivideCurve(int pieces, Func<float, Vector3> getPoint) => [.. Enumerable.Range(0, pieces + 1).Select(i => getPoint(i / (float)pieces))];

    // A flask with little wings.
    static void Tailwind(ShapeBuilder m)
    {
        m.RotatedZ(0, 0, 0, degrees: -12, static flask =>
        {
            // The flask is shown very large, so it needs many corners to look round.
            flask.Lathe(0, 0, 0, [.. Enumerable.Range(0, 25).Select(static i => (GetBellyRadius(i * 0.0453f), i * 0.0453f))], Coral, sides: 44);
            flask.Lathe(0, 1.00f, 0, [(0.29f, 0), (0.24f, 0.08f), (0.22f, 0.18f), (0.22f, 0.54f), (0.30f, 0.58f), (0.31f, 0.62f), (0.30f, 0.66f), (0.20f, 0.68f)], Lighten(Glass, 0.5f), sides: 36);
            flask.Cylinder(0, 1.60f, 0, 0.19f, 0.24f, WoodDark, sides: 28, chamfer: 0.03f);
            foreach (var (x, y, size) in new[] { (-0.30f, 0.50f, 0.10f), (0.02f, 0.72f, 0.07f), (0.16f, 0.36f, 0.12f) })
                flask.Ball(x, y, 0.05f - MathF.Sqrt(GetBellyRadius(y) * GetBellyRadius(y) - x * x), size, size, Lighten(Coral, 0.6f), sides: 20, rings: 12);
            foreach (var side in CommonShapes.PlusMinusOne)
                for (var feather = 0; feather < 4; feather++)
                    flask.RotatedZ(side * 0.70f, 0.70f, 0.10f, degrees: side * (-42 - feather * 17), wing => wing.Ball(0, 0.46f - feather * 0.05f, 0.02f * feather, 0.15f, 0.46f - feather * 0.06f, feather % 2 == 0 ? White : Hex(0xDDF1FF), sides: 22, rings: 16));
        });
        for (var i = 0; i < 3; i++) m.Ball(-1.15f + i * 0.32f, 0.02f + i % 2 * 0.06f, 0.5f, 0.24f, 0.14f, White, sides: 24, rings: 14);

        static float GetBellyRadius(float height) => 0.78f * MathF.Sqrt(1 - MathF.Pow((height - 0.50f) / 0.60f, 2));
    }

    /// <summary>Adds the tubes and the earpieces of a stethoscope whose chest piece is at the given point.</summary>
    static void Stethoscope(ShapeBuilder m, Vector3 chestPiece, float height)
    {
        var fork = chestPiece + new Vector3(0.62f, height * 0.55f, 0.25f);
        Rope(m, radius: 0.055f, Navy, DivideCurve(12, t => Vector3.Lerp(chestPiece + new Vector3(0, 0.1f, 0), fork, t) + new Vector3(0.30f * MathF.Sin(t * MathF.PI), -0.10f * MathF.Sin(t * MathF.PI), 0.1f * MathF.Sin(t * MathF.PI))));
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            var ear = fork + new Vector3(side * 0.20f, height * 0.52f, 0);
            Rope(m, radius: 0.045f, Steel, DivideCurve(8, t => Vector3.Lerp(fork, ear, t) + new Vector3(side * 0.20f * MathF.Sin(t * MathF.PI), 0, 0)));
            m.Ball(ear.X - side * 0.03f, ear.Y, ear.Z, 0.085f, 0.085f, Ink, sides: 12, rings: 8);
        }
        m.Ball(fork.X, fork.Y, fork.Z, 0.085f, 0.085f, Navy, sides: 12, rings: 8);
    }

    // A stethoscope that listens to a heap of coins.
    static void Generous(ShapeBuilder m)
    {
        // The coins lie on a mattress.
        m.Box(0, 0, 0, 2.20f, 0.40f, 1.66f, White, bevel: 0.10f);
        m.Box(0, 0.15f, 0, 2.26f, 0.07f, 1.72f, Sea, bevel: 0.03f);
        ShopPackModels.Heap(m, isDiamonds: false, new(0, 0.40f, 0), 0.86f, 0.70f, 0.66f, pieceCount: 32, size: 0.22f);
        m.RotatedX(-0.30f, 0.78f, -0.48f, degrees: -46, static head =>
        {
            head.Cylinder(0, 0, 0, 0.27f, 0.08f, Steel, sides: 24, chamfer: 0.02f);
            head.Cylinder(0, 0.07f, 0, 0.21f, 0.07f, Coral, sides: 22, chamfer: 0.02f);
            head.Cylinder(0, 0.12f, 0, 0.07f, 0.09f, Steel, sides: 12, chamfer: 0.01f);
        });
        Stethoscope(m, new(-0.30f, 0.88f, -0.58f), 1.35f);
    }

    // A paper hat on a spinning top.
    static void Children(ShapeBuilder m)
    {
        m.RotatedZ(0, 0, 0, degrees: 11, static top =>
        {
            top.Lathe(0, 0, 0, [(0, 0), (0.09f, 0.10f), (0.10f, 0.20f)], Steel, sides: 14);
            top.Lathe(0, 0.18f, 0, [(0.12f, 0), (0.66f, 0.40f)], Coral, sides: 30);
            top.Lathe(0, 0.58f, 0, [(0.66f, 0), (0.86f, 0.16f), (0.86f, 0.24f)], Sun, sides: 30);
            top.Lathe(0, 0.82f, 0, [(0.86f, 0), (0.64f, 0.18f)], Mint, sides: 30);
            top.Lathe(0, 1.00f, 0, [(0.64f, 0), (0.20f, 0.16f), (0, 0.17f)], Blue, sides: 30);
            for (var i = 0; i < 8; i++) top.PlaceGroup(0, 0.70f, 0, degrees: i * 45, star => star.Ball(0, 0, -0.78f, 0.085f, 0.085f, White, sides: 10, rings: 6));
            top.Cylinder(0, 1.14f, 0, 0.085f, 0.42f, Wood, sides: 14, chamfer: 0.02f);
            // The hat is folded from a newspaper.
            top.PlaceGroup(0, 1.36f, 0, degrees: 0, static hat =>
            {
                hat.Extrusion(0, 0.32f, 0, [new(-0.54f, -0.20f), new(0.54f, -0.20f), new(0.06f, 0.42f), new(-0.06f, 0.42f)], 0.26f, Cream, bevel: 0.05f);
                hat.Extrusion(0, 0.18f, 0, [new(-0.64f, -0.17f), new(0.64f, -0.17f), new(0.56f, 0.10f), new(-0.56f, 0.10f)], 0.36f, White, bevel: 0.04f);
                for (var line = 0; line < 3; line++) hat.Box((line - 1) * 0.30f, 0.08f, -0.19f, 0.22f, 0.035f, 0.02f, SteelDark, bevel: 0);
                for (var line = 0; line < 3; line++) hat.Box((line - 1) * 0.30f, 0.16f, -0.19f, 0.22f, 0.035f, 0.02f, Steel, bevel: 0);
            });
        });
        foreach (var (x, z, degrees) in new[] { (-0.86f, -0.30f, 20), (0.92f, -0.10f, -30) }) m.PlaceGroup(x, 0.03f, z, degrees, static swirl => swirl.Lathe(0, 0, 0, [(0.20f, 0), (0.26f, 0.03f), (0.20f, 0.05f)], White, sides: 18));
    }

    // A red carpet that rolls out of a helicopter.
    static void RedCarpet(ShapeBuilder m)
    {
        m.PlaceGroup(Matrix4x4.CreateScale(0.92f) * Matrix4x4.CreateRotationY(1.2f) * Matrix4x4.CreateTranslation(0.1f, 0, 0.9f),
            static machine => VehicleBodies.HelicopterCloseUp(machine, VehicleKind.VipHelicopter));
        m.Box(0, 0, -1.05f, 1.36f, 0.05f, 2.60f, Red, bevel: 0.015f);
        foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 0.60f, 0.02f, -1.05f, 0.08f, 0.045f, 2.60f, Gold, bevel: 0);
        m.Pipe(0, 0.27f, -2.40f, 0.28f, 1.36f, Red, sides: 26);
        foreach (var side in CommonShapes.PlusMinusOne) m.Pipe(side * 0.60f, 0.27f, -2.40f, 0.285f, 0.08f, Gold, sides: 26);
        foreach (var radius in (ReadOnlySpan<float>)[0.20f, 0.10f]) m.Pipe(0, 0.27f, -2.40f, radius, 1.38f + (0.2f - radius) * 0.2f, radius > 0.15f ? Darken(Red, 0.3f) : Red, sides: 20);
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.Cylinder(side * 0.98f, 0, -1.72f, 0.19f, 0.05f, Gold, sides: 16, chamfer: 0.01f);
            m.Cylinder(side * 0.98f, 0, -1.72f, 0.055f, 0.76f, Gold, sides: 12, chamfer: 0.01f);
            m.Ball(side * 0.98f, 0.83f, -1.72f, 0.11f, 0.11f, GoldLight, sides: 12, rings: 8);
        }
    }

    // A stethoscope with a face and glasses, which sits on a pile of books.
    static void Clever(ShapeBuilder m)
    {
        foreach (var (y, degrees, width, cover) in new[] { (0f, 6f, 1.70f, Navy), (0.30f, -9f, 1.52f, Coral), (0.60f, 12f, 1.36f, Mint) })
            m.PlaceGroup(0, y, 0, degrees, book =>
            {
                book.Box(0, 0, 0, width, 0.05f, 1.10f, cover, bevel: 0.015f);
                book.Box(0, 0.05f, 0.02f, width - 0.10f, 0.19f, 1.02f, Cream, bevel: 0.01f);
                book.Box(0, 0.24f, 0, width, 0.05f, 1.10f, cover, bevel: 0.015f);
                book.Box(-width / 2 + 0.02f, 0, 0, 0.06f, 0.29f, 1.10f, cover, bevel: 0.02f);
                for (var i = 0; i < 3; i++) book.Box(0, 0.09f + i * 0.05f, -0.50f, width - 0.14f, 0.012f, 0.02f, Hex(0xE5D9C2), bevel: 0);
            });
        Rope(m, radius: 0.06f, Navy, DivideCurve(22, static t => new Vector3(0.62f * MathF.Cos(t * 5.4f), 0.96f + 0.05f * t, 0.10f + 0.36f * MathF.Sin(t * 5.4f))));
        m.Disc(0, 1.46f, -0.02f, 0.50f, 0.18f, Steel, sides: 32);
        m.Disc(0, 1.46f, -0.10f, 0.42f, 0.12f, White, sides: 30);
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.Ball(side * 0.17f, 1.50f, -0.17f, 0.05f, 0.075f, Ink, sides: 12, rings: 8);
            m.Hoop(side * 0.19f, 1.50f, -0.22f, 0.19f, 0.045f, Coral, sides: 26);
            Rope(m, radius: 0.022f, Coral, new(side * 0.37f, 1.52f, -0.20f), new(side * 0.52f, 1.55f, 0.02f));
        }
        Rope(m, radius: 0.022f, Coral, new(-0.03f, 1.52f, -0.22f), new(0.03f, 1.52f, -0.22f));
        Rope(m, radius: 0.022f, Ink, DivideCurve(6, static t => new Vector3(-0.12f + 0.24f * t, 1.29f - 0.05f * MathF.Sin(t * MathF.PI), -0.18f)));
    }

    // A neatly made bed with a rubber duck on its pillow.
    static void Sheets(ShapeBuilder m)
    {
        Furniture.Bed(m, Sea);
        for (var i = 0; i < 3; i++) m.Box(0, 0.44f, -0.62f + i * 0.26f, 0.85f, 0.012f, 0.05f, Lighten(Sea, 0.7f), bevel: 0);
        m.PlaceGroup(0, 0.47f, 0.60f, degrees: 0, static pillow => pillow.Box(0, 0, 0, 0.40f, 0.10f, 0.24f, White, bevel: 0.05f));
        m.PlaceGroup(0.02f, 0.55f, 0.58f, degrees: -20, static duck => duck.PlaceGroup(Matrix4x4.CreateScale(0.38f), ShopPackModels.RubberDuck));
        foreach (var (x, y, z, size) in new[] { (-0.62f, 0.82f, -0.5f, 0.13f), (0.66f, 0.70f, -0.2f, 0.10f), (0.30f, 0.74f, -0.86f, 0.08f) })
            m.PlaceGroup(x, y, z, degrees: 40, star => star.Extrusion(0, 0, 0, [new(0, size), new(size * 0.22f, size * 0.22f), new(size, 0), new(size * 0.22f, -size * 0.22f), new(0, -size), new(-size * 0.22f, -size * 0.22f), new(-size, 0), new(-size * 0.22f, size * 0.22f)], 0.04f, GoldLight, bevel: 0.01f));
    }

    // An envelope that is too full to shut.
    static void Payday(ShapeBuilder m)
    {
        m.Extrusion(0, 1.28f, 0.20f, [new(-0.98f, -0.30f), new(0.98f, -0.30f), new(0.12f, 0.50f), new(-0.12f, 0.50f)], 0.06f, Lighten(Mint, 0.55f), bevel: 0.02f);
        m.Box(0, 0, 0.14f, 2.00f, 1.05f, 0.07f, Lighten(Mint, 0.35f), bevel: 0.02f);
        ShopPackModels.Heap(m, isDiamonds: false, new(0, 0.78f, 0), 0.90f, 0.24f, 0.66f, pieceCount: 24, size: 0.24f);
        m.Box(0, 0, -0.20f, 2.00f, 0.92f, 0.08f, White, bevel: 0.03f);
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.Box(side * 0.98f, 0, -0.02f, 0.06f, 0.94f, 0.38f, White, bevel: 0.02f);
            m.RotatedZ(side * 0.98f, 0.03f, -0.25f, degrees: side * 58, static fold => fold.Box(0, 0, 0, 0.05f, 1.12f, 0.03f, Lighten(Mint, 0.5f), bevel: 0));
        }
        m.Disc(0, 0.56f, -0.28f, 0.17f, 0.07f, Red, sides: 22);
        m.Extrusion(0, 0.56f, -0.33f, CommonShapes.Scaled(CommonShapes.Heart, 0.085f), 0.03f, Lighten(Red, 0.5f), bevel: 0);
        foreach (var (x, z, lean) in new[] { (-1.12f, -0.46f, 8f), (0.72f, -0.60f, -6f), (1.06f, -0.34f, 4f) })
            m.RotatedZ(x, 0, z, lean, static coin =>
            {
                coin.Lathe(0, 0, 0, [(0.20f, 0), (0.22f, 0.02f), (0.22f, 0.07f), (0.20f, 0.09f), (0, 0.09f)], Gold, sides: 18, smooth: false);
                RewardModels.Cross(coin, new(0, 0.09f, 0), 0.26f);
            });
    }

    // Two watering cans that shake hands over the fence.
    static void Neighbours(ShapeBuilder m)
    {
        for (var i = 0; i < 7; i++) m.Lathe(-0.02f, 0, -0.62f + i * 0.24f, [(0.085f, 0), (0.085f, 0.62f), (0, 0.76f)], White, sides: 4, smooth: false);
        foreach (var y in (ReadOnlySpan<float>)[0.20f, 0.46f]) m.Box(-0.02f, y, 0.1f, 0.04f, 0.06f, 1.66f, Cream, bevel: 0);
        foreach (var (side, paint, trim) in new[] { (-1f, Sea, Sun), (1f, Coral, White) })
        {
            var x = side * 0.92f;
            m.Lathe(x, 0, 0.05f, [(0.44f, 0), (0.48f, 0.06f), (0.42f, 0.82f), (0.45f, 0.86f), (0.36f, 0.88f), (0.30f, 0.80f)], paint, sides: 26, smooth: false);
            m.Lathe(x, 0.16f, 0.05f, [(0.475f, 0), (0.49f, 0.03f), (0.465f, 0.10f)], trim, sides: 26, smooth: false);
            m.PlaceGroup(x, 0.96f, 0.05f, degrees: 0, handle => handle.Hoop(0, 0, 0, 0.34f, 0.08f, trim, sides: 22));
            CloseUps.Capsule(m, new(x + side * 0.36f, 0.34f, 0.1f), new(x + side * 0.76f, 0.92f, 0.1f), 0.11f, 0.07f, paint);
            m.RotatedZ(x + side * 0.76f, 0.90f, 0.1f, degrees: -side * 36, rose => rose.Lathe(0, 0, 0, [(0.07f, 0), (0.19f, 0.13f), (0.19f, 0.17f), (0, 0.19f)], trim, sides: 18, smooth: false));
            foreach (var eye in CommonShapes.PlusMinusOne)
            {
                m.Ball(x - side * 0.08f + eye * 0.13f, 0.58f, -0.38f, 0.07f, 0.09f, White, sides: 12, rings: 8);
                m.Ball(x - side * 0.10f + eye * 0.13f, 0.575f, -0.435f, 0.035f, 0.05f, Ink, sides: 10, rings: 6);
            }
            Rope(m, radius: 0.022f, Ink, DivideCurve(6, t => new Vector3(x - side * 0.08f - 0.10f + 0.20f * t, 0.42f - 0.06f * MathF.Sin(t * MathF.PI), -0.42f)));
            Rope(m, radius: 0.055f, paint, DivideCurve(8, t => Vector3.Lerp(new(x - side * 0.38f, 0.50f, -0.22f), new(side * 0.07f, 0.98f, -0.34f), t) + new Vector3(0, 0.10f * MathF.Sin(t * MathF.PI), 0)));
            m.Ball(side * 0.06f, 0.98f, -0.36f, 0.12f, 0.10f, White, sides: 14, rings: 9);
        }
    }

    // White coats on a washing line, with a wet green germ between them.
    static void Wash(ShapeBuilder m)
    {
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.Cylinder(side * 1.45f, 0, 0, 0.055f, 1.74f, Wood, sides: 12, chamfer: 0.02f);
            m.Ball(side * 1.45f, 1.78f, 0, 0.09f, 0.09f, Coral, sides: 12, rings: 8);
        }
        Rope(m, radius: 0.02f, White, DivideCurve(10, static t => new Vector3(-1.45f + 2.9f * t, 1.62f - 0.16f * MathF.Sin(t * MathF.PI), 0)));
        foreach (var (x, y, degrees) in new[] { (-0.86f, 1.50f, 4f), (0.86f, 1.50f, -5f) })
            m.RotatedZ(x, y, 0, degrees, static coat =>
            {
                coat.Extrusion(0, -0.52f, 0, [new(-0.16f, 0.50f), new(-0.34f, 0.46f), new(-0.58f, 0.02f), new(-0.42f, -0.06f), new(-0.32f, 0.10f), new(-0.38f, -0.58f), new(0.38f, -0.58f), new(0.32f, 0.10f), new(0.42f, -0.06f), new(0.58f, 0.02f), new(0.34f, 0.46f), new(0.16f, 0.50f)], 0.09f, White, bevel: 0.03f);
                coat.Extrusion(0, -0.18f, -0.05f, [new(-0.15f, 0.16f), new(0.15f, 0.16f), new(0, -0.16f)], 0.04f, Blue, bevel: 0.01f);
                for (var i = 0; i < 3; i++) coat.Ball(0, -0.48f - i * 0.18f, -0.055f, 0.035f, 0.035f, Sea, sides: 8, rings: 5);
                coat.Box(0.19f, -0.80f, -0.05f, 0.20f, 0.17f, 0.03f, Hex(0xE3EEF8), bevel: 0.01f);
                foreach (var side in CommonShapes.PlusMinusOne) coat.Box(side * 0.26f, -0.10f, -0.04f, 0.07f, 0.22f, 0.12f, Sun, bevel: 0.01f);
            });
        m.Box(0, 1.36f, -0.03f, 0.08f, 0.26f, 0.13f, Coral, bevel: 0.01f);
        m.RotatedZ(0, 1.04f, 0, degrees: 9, static germ => MedicineModels.Germ(germ, 0, 0, 0, 0.25f, Green));
        foreach (var (x, y) in new[] { (-0.10f, 0.56f), (0.05f, 0.34f), (-0.03f, 0.14f) }) m.Lathe(x, y, 0, [(0, 0), (0.035f, 0.03f), (0, 0.12f)], Lighten(Water, 0.3f), sides: 8);
    }

    // A soap bubble with a present in it.
    static void Bubbles(ShapeBuilder m)
    {
        m.PlaceGroup(Matrix4x4.CreateScale(0.78f) * Matrix4x4.CreateRotationY(0.5f) * Matrix4x4.CreateTranslation(0, 0.62f, 0), static present => ConstructionModels.WrappedBox(present, 1, 1, Violet, Sun));
        m.Hoop(0, 1.08f, 0, 1.06f, 0.055f, Lighten(Sea, 0.45f), sides: 56);
        m.Hoop(0, 1.08f, 0.02f, 1.01f, 0.03f, Lighten(Pink, 0.35f), sides: 56);
        // Two reflections on the bubble.
        Rope(m, radius: 0.055f, White, DivideCurve(9, static t => new Vector3(0.84f * MathF.Cos(2.0f + t * 0.85f), 1.08f + 0.84f * MathF.Sin(2.0f + t * 0.85f), -0.1f)));
        Rope(m, radius: 0.035f, White, DivideCurve(5, static t => new Vector3(0.86f * MathF.Cos(5.3f + t * 0.4f), 1.08f + 0.86f * MathF.Sin(5.3f + t * 0.4f), -0.1f)));
        foreach (var (x, y, size) in new[] { (-1.10f, 0.14f, 0.17f), (1.12f, 1.98f, 0.21f), (1.24f, 0.36f, 0.11f) })
        {
            m.Hoop(x, y, 0, size, 0.035f, Lighten(Sea, 0.45f), sides: 26);
            m.Ball(x - size * 0.4f, y + size * 0.4f, -0.02f, size * 0.16f, size * 0.16f, White, sides: 8, rings: 5);
        }
    }

    // A film reel in a laurel wreath.
    static void Films(ShapeBuilder m)
    {
        m.Disc(0, 1.05f, 0.10f, 0.78f, 0.10f, Steel, sides: 40);
        m.Disc(0, 1.05f, 0, 0.70f, 0.16f, Ink, sides: 40);
        m.Disc(0, 1.05f, -0.11f, 0.78f, 0.08f, Lighten(Steel, 0.5f), sides: 40);
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            m.Disc(sin * 0.44f, 1.05f + cos * 0.44f, -0.145f, 0.185f, 0.03f, Navy, sides: 22);
        }
        m.Disc(0, 1.05f, -0.16f, 0.13f, 0.05f, Coral, sides: 20);
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            Rope(m, radius: 0.03f, LeafDark, DivideCurve(14, t => GetLaurelPoint(side, t)));
            for (var i = 0; i < 9; i++)
            {
                var t = 0.10f + i * 0.105f;
                var at = GetLaurelPoint(side, t);
                var next = GetLaurelPoint(side, t + 0.05f);
                var degrees = float.RadiansToDegrees(MathF.Atan2(-(next.X - at.X), next.Y - at.Y));
                foreach (var outwards in CommonShapes.PlusMinusOne) m.RotatedZ(at.X, at.Y, at.Z, degrees + outwards * 42, leaf => leaf.Ball(0, 0.14f, 0, 0.065f, 0.15f, i % 2 == 0 ? Gold : GoldLight, sides: 10, rings: 7));
            }
        }
        m.Ball(0, 0.02f, -0.14f, 0.13f, 0.11f, Red, sides: 14, rings: 9);
        foreach (var side in CommonShapes.PlusMinusOne) m.RotatedZ(side * 0.08f, 0.02f, -0.12f, degrees: side * 78, bow => bow.Ball(0, 0.18f, 0, 0.11f, 0.18f, Red, sides: 12, rings: 8));
    }

    static Vector3 GetLaurelPoint(float side, float t)
    {
        var (sin, cos) = MathF.SinCos(0.12f + t * 2.35f);
        return new Vector3(side * sin * 1.02f, 1.05f - cos * 1.04f, -0.14f);
    }
}
