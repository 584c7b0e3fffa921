using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.Ui;
using Wendmoor.Platform.World;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The flags that can fly beside the hospital's sign. Each consists of flat pieces of cloth that are sewn together.</summary>
public static class Flags
{
    const float Width = 1.5f, Height = 1;

    /// <summary>The distance between two pleats. The cloth only bends at the pleats.</summary>
    const float PleatWidth = 0.1f;

    /// <summary>The height of the cloth's upper edge on the pole.</summary>
    const float Top = 3.36f;

    static readonly Dictionary<string, Action<Cloth>> flags = new()
    {
        ["heart"] = static f => f.Background(Hex(0xFFD3DF)).Add(f.CreateOutline(CommonShapes.Heart, 0.75f, 0.5f, 0.33f), Red),
        ["meadow"] = static f => f.Background(Hex(0xBDE7F8)).Add(Hills(0.62f), Leaf).Add(Hills(0.80f, shift: 1.2f), LeafDark).Add(new Outline().Circle(1.15f, 0.27f, 0.14f), Sun),
        ["sunrise"] = static f =>
        {
            f.Background(Orange);
            for (var i = 0; i < 7; i++) f.Add(Ray(0.75f, 1, 1.7f, radians: (i - 3) * 0.46f, 0.13f), Sun);
            f.Add(new Outline().Circle(0.75f, 1, 0.32f), Cream);
        },
        ["rainbow"] = static f => f.Stripes(Red, Orange, Sun, Green, Blue, Violet),
        ["star"] = static f => f.Background(Navy).Add(new Outline().Star(0.75f, 0.53f, 0.38f, 0.17f), Gold),
        ["moon"] = static f => f.Background(Hex(0x6A5BB5)).Add(new Outline().Circle(0.60f, 0.5f, 0.32f), GoldLight).Add(new Outline().Circle(0.73f, 0.44f, 0.27f), Hex(0x6A5BB5))
            .Add(new Outline().Star(1.10f, 0.30f, 0.12f, 0.05f), White).Add(new Outline().Star(1.22f, 0.68f, 0.08f, 0.035f), White),
        ["stripes"] = static f => f.Stripes(Coral, White, Coral, White, Coral),
        ["blossom"] = static f =>
        {
            f.Background(Mint);
            for (var i = 0; i < 6; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
                f.Add(new Outline().Circle(0.75f + sin * 0.21f, 0.5f + cos * 0.21f, 0.135f), White);
            }
            f.Add(new Outline().Circle(0.75f, 0.5f, 0.13f), Sun);
        },
        ["paw"] = static f =>
        {
            f.Background(Hex(0xFFE3B8)).Add(Outline.ParsePath("M 0.75 0.48 C 0.93 0.48 1.02 0.66 0.98 0.76 C 0.94 0.86 0.84 0.80 0.75 0.80 C 0.66 0.80 0.56 0.86 0.52 0.76 C 0.48 0.66 0.57 0.48 0.75 0.48 Z"), Bark);
            foreach (var (x, y) in new[] { (0.47f, 0.44f), (0.64f, 0.28f), (0.86f, 0.28f), (1.03f, 0.44f) }) f.Add(new Outline().Circle(x, y, 0.085f), Bark);
        },
        ["waves"] = static f => f.Background(Hex(0xDDF5FC)).Add(Waves(0.36f), Blue).Add(Waves(0.60f), Sea).Add(Waves(0.82f), Navy),
        ["clover"] = static f =>
        {
            f.Background(Hex(0xFFF0B8)).Add(Box(0.72f, 0.5f, 0.06f, 0.38f), LeafDark);
            for (var i = 0; i < 4; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.PI / 2 + MathF.PI / 4);
                f.Add(new Outline().Circle(0.75f + sin * 0.20f, 0.43f + cos * 0.20f, 0.165f), Green);
            }
        },
        ["polka"] = static f =>
        {
            f.Background(Pink);
            for (var x = 0; x < 6; x++) for (var y = 0; y < 4; y++) if ((x + y) % 2 == 0) f.Add(new Outline().Circle(0.15f + x * 0.24f, 0.14f + y * 0.24f, 0.075f), White);
        },
        ["race"] = static f =>
        {
            f.Background(White);
            for (var x = 0; x < 6; x++) for (var y = 0; y < 4; y++) if ((x + y) % 2 == 0) f.Add(Box(x * 0.25f, y * 0.25f, 0.25f, 0.25f), Ink);
        },
        ["apple"] = static f => f.Background(Hex(0xD9F2C4)).Add(Outline.ParsePath("M 0.75 0.36 C 0.98 0.22 1.12 0.42 1.04 0.64 C 0.98 0.84 0.86 0.90 0.75 0.84 C 0.64 0.90 0.52 0.84 0.46 0.64 C 0.38 0.42 0.52 0.22 0.75 0.36 Z"), Red)
            .Add(Box(0.735f, 0.17f, 0.04f, 0.19f), Bark).Add(Outline.ParsePath("M 0.78 0.26 C 0.82 0.10 0.96 0.10 1.02 0.14 C 0.98 0.26 0.88 0.30 0.78 0.26 Z"), LeafDark),
        ["capsule"] = static f =>
        {
            f.Background(Blue);
            f.Add(new Outline().Circle(0.47f, 0.5f, 0.20f), Red).Add(Box(0.47f, 0.30f, 0.28f, 0.40f), Red).Add(new Outline().Circle(1.03f, 0.5f, 0.20f), White).Add(Box(0.75f, 0.30f, 0.28f, 0.40f), White);
        },

        ["duck"] = static f => f.Background(Hex(0x8FD9F5)).Add(Outline.ParsePath("M 0.42 0.50 C 0.52 0.60 0.64 0.52 0.74 0.50 C 0.66 0.30 0.78 0.16 0.93 0.18 C 1.08 0.20 1.12 0.36 1.06 0.48 C 1.16 0.62 1.06 0.84 0.82 0.84 C 0.56 0.84 0.42 0.72 0.42 0.50 Z"), Sun)
            .Add(Outline.ParsePath("M 1.08 0.28 C 1.16 0.26 1.24 0.30 1.26 0.36 C 1.20 0.42 1.12 0.42 1.07 0.40 Z"), Orange).Add(new Outline().Circle(0.98f, 0.30f, 0.03f), Ink).Add(Waves(0.80f), Blue),
        ["crown"] = static f => f.Background(Violet).Add(Outline.ParsePath("M 0.38 0.28 L 0.57 0.50 L 0.75 0.20 L 0.93 0.50 L 1.12 0.28 L 1.04 0.78 L 0.46 0.78 Z"), Gold).Add(Box(0.46f, 0.70f, 0.58f, 0.04f), Orange)
            .Add(new Outline().Circle(0.75f, 0.60f, 0.05f), Red).Add(new Outline().Circle(0.58f, 0.62f, 0.035f), White).Add(new Outline().Circle(0.92f, 0.62f, 0.035f), White),
        ["whale"] = static f => f.Background(Cream).Add(Outline.ParsePath("M 0.30 0.56 C 0.36 0.30 0.72 0.28 0.92 0.44 C 1.00 0.52 1.08 0.48 1.10 0.38 C 1.02 0.36 0.98 0.28 1.00 0.20 C 1.08 0.20 1.14 0.24 1.16 0.30 C 1.20 0.24 1.26 0.22 1.32 0.24 C 1.32 0.34 1.26 0.38 1.20 0.40 C 1.20 0.66 1.00 0.80 0.70 0.80 C 0.44 0.80 0.28 0.72 0.30 0.56 Z"), Blue)
            .Add(Outline.ParsePath("M 0.31 0.62 C 0.50 0.70 0.80 0.70 1.00 0.70 C 0.92 0.77 0.82 0.80 0.70 0.80 C 0.46 0.80 0.32 0.74 0.31 0.62 Z"), White).Add(new Outline().Circle(0.46f, 0.54f, 0.028f), Ink),
        ["butterfly"] = static f =>
        {
            f.Background(Hex(0xFFF0C9));
            foreach (var side in CommonShapes.PlusMinusOne)
                f.Add(Mirrored(side, "M 0.02 0.46 C 0.10 0.14 0.40 0.08 0.44 0.26 C 0.46 0.42 0.24 0.52 0.02 0.50 Z"), Coral).Add(Mirrored(side, "M 0.02 0.50 C 0.24 0.52 0.38 0.62 0.32 0.76 C 0.24 0.90 0.06 0.74 0.02 0.56 Z"), Orange)
                    .Add(new Outline().Circle(0.75f + side * 0.28f, 0.30f, 0.06f), White).Add(new Outline().Circle(0.75f + side * 0.20f, 0.66f, 0.04f), White);
            f.Add(Outline.ParsePath("M 0.75 0.26 C 0.79 0.26 0.79 0.80 0.75 0.80 C 0.71 0.80 0.71 0.26 0.75 0.26 Z"), Ink);
        },
        ["rocket"] = static f =>
        {
            f.Background(Hex(0x3F4C86));
            foreach (var (x, y) in new[] { (0.22f, 0.22f), (0.34f, 0.74f), (1.22f, 0.18f), (1.32f, 0.58f), (1.06f, 0.84f) }) f.Add(new Outline().Star(x, y, 0.055f, 0.024f), GoldLight);
            f.Add(Outline.ParsePath("M 0.66 0.76 L 0.75 0.96 L 0.84 0.76 Z"), Orange).Add(Outline.ParsePath("M 0.60 0.54 L 0.48 0.78 L 0.64 0.74 Z"), Red).Add(Outline.ParsePath("M 0.90 0.54 L 1.02 0.78 L 0.86 0.74 Z"), Red)
                .Add(Outline.ParsePath("M 0.75 0.10 C 0.94 0.28 0.94 0.56 0.86 0.78 L 0.64 0.78 C 0.56 0.56 0.56 0.28 0.75 0.10 Z"), White).Add(new Outline().Circle(0.75f, 0.42f, 0.075f), Blue);
        },
        ["smile"] = static f => f.Background(Sea).Add(new Outline().Circle(0.75f, 0.5f, 0.37f), Sun).Add(new Outline().Circle(0.62f, 0.41f, 0.045f), Ink).Add(new Outline().Circle(0.88f, 0.41f, 0.045f), Ink)
            .Add(Outline.ParsePath("M 0.53 0.56 C 0.62 0.82 0.88 0.82 0.97 0.56 C 0.86 0.66 0.64 0.66 0.53 0.56 Z"), Red),
        ["fireworks"] = static f =>
        {
            f.Background(Hex(0x35406F));
            foreach (var (x, y, size, colour) in new[] { (0.46f, 0.42f, 0.30f, Coral), (1.02f, 0.36f, 0.26f, GoldLight), (0.82f, 0.74f, 0.20f, Mint) })
                for (var i = 0; i < 10; i++)
                {
                    f.Add(Ray(x, y, size, i * MathF.Tau / 10, 0.055f), colour);
                    var (sin, cos) = MathF.SinCos(i * MathF.Tau / 10);
                    f.Add(new Outline().Circle(x + sin * size, y - cos * size, 0.025f), White);
                }
        },
    };

    public static IEnumerable<string> Names => flags.Keys;

    public static bool Has(string flag) => flags.ContainsKey(flag);

    /// <summary>Returns the cloth of a flag, whose upper left corner is at the origin.</summary>
    static Shape BuildCloth(string flag)
    {
        var m = new ShapeBuilder();
        if (flags.TryGetValue(flag, out var drawFlag)) drawFlag(new Cloth(m));
        return m.Build();
    }

    public static void Pole(ShapeBuilder m)
    {
        m.Cylinder(0, 0, 0, 0.16f, 0.10f, Stone, sides: 12);
        m.Cylinder(0, 0.08f, 0, 0.045f, Top, White, sides: 8, chamfer: 0);
        m.Ball(0, Top + 0.14f, 0, 0.10f, 0.10f, Gold, sides: 10, rings: 7);
    }

    /// <summary>Returns a flag in a light wind, with a piece of its pole, for pictures in the interface.</summary>
    internal static Shape BuildForPicture(string flag) => ShapeBuilder.Build(turned => turned.PlaceGroup(0, 0, 0, degrees: 45, m =>
    {
        var cloth = BuildCloth(flag);
        WavingFlag.Bend(cloth.Vertices, cloth.Vertices, time: 0.4f);
        m.Add(cloth, Matrix4x4.Identity);
        m.Cylinder(-0.04f, -1.22f, 0, 0.05f, 1.32f, White, sides: 12, chamfer: 0);
        m.Ball(-0.04f, 0.15f, 0, 0.085f, 0.085f, Gold, sides: 12, rings: 8);
    }));

    // Cloth ---------------------------------------------------------------------------------------------------------------

    sealed class Cloth(ShapeBuilder m)
    {
        int layers;

        public Cloth Background(Colour colour) => Add(Box(0, 0, Width, Height), colour);

        public Cloth Add(Outline outline, Colour colour)
        {
            m.FlatShape(outline, new Vector3(0, 0, -0.006f * layers++), Vector2.One, colour, precision: 0.01f, PleatWidth);
            return this;
        }

        public void Stripes(params ReadOnlySpan<Colour> colours)
        {
            for (var i = 0; i < colours.Length; i++) Add(Box(0, Height * i / colours.Length, Width, Height / colours.Length), colours[i]);
        }

        public Outline CreateOutline(Vector2[] shape, float x, float y, float size)
        {
            var outline = new Outline().MoveTo(new Vector2(x, y) + shape[0] * new Vector2(size, -size));
            foreach (var point in shape.AsSpan(1)) outline.LineTo(new Vector2(x, y) + point * new Vector2(size, -size));
            return outline;
        }
    }

    static Outline Box(float x, float y, float width, float height) =>
        new Outline().MoveTo(new(x, y)).LineTo(new(x + width, y)).LineTo(new(x + width, y + height)).LineTo(new(x, y + height));

    /// <summary>Returns a wedge whose tip is at the given point.</summary>
    static Outline Ray(float x, float y, float length, float radians, float width)
    {
        var from = new Vector2(x, y);
        var (sin, cos) = MathF.SinCos(radians);
        var spine = new Vector2(sin, -cos) * length;
        var side = new Vector2(cos, sin) * width * length / 2;
        var outline = new Outline().MoveTo(from);
        foreach (var point in (ReadOnlySpan<Vector2>)[from + spine - side, from + spine + side]) outline.LineTo(Vector2.Clamp(point, Vector2.Zero, new Vector2(Width, Height)));
        return outline;
    }

    static Outline Waves(float y)
    {
        var outline = new Outline().MoveTo(new(0, Height)).LineTo(new(0, y));
        for (var i = 1; i <= 30; i++) outline.LineTo(new(i * Width / 30, y + 0.05f * MathF.Sin(i * 0.84f)));
        return outline.LineTo(new(Width, Height));
    }

    static Outline Hills(float y, float shift = 0)
    {
        var outline = new Outline().MoveTo(new(0, Height)).LineTo(new(0, y));
        for (var i = 1; i <= 30; i++) outline.LineTo(new(i * Width / 30, y - 0.09f * MathF.Sin(i * 0.21f + shift)));
        return outline.LineTo(new(Width, Height));
    }

    /// <summary>Returns one half of a symmetrical outline. The path describes the right half, which is mirrored if <c>side</c> is −1.</summary>
    static Outline Mirrored(float side, string path)
    {
        var drawn = Outline.ParsePath(path);
        var mirrored = new Outline();
        foreach (var contour in drawn.Contours) mirrored.Contours.Add([.. contour.Select(point => new Vector2(0.75f + side * point.X, point.Y))]);
        return mirrored;
    }

    /// <summary>A flag that waves in the wind. It extends to the right of its object's position, where the pole is.</summary>
    public sealed class WavingFlag : MovingModel
    {
        readonly Shape flatCloth, bentCloth;

        public WavingFlag(string flag)
        {
            flatCloth = BuildCloth(flag);
            // The bounds include some space around the flat cloth, because it waves.
            var bounds = flatCloth.Bounds;
            bentCloth = new Shape([.. flatCloth.Vertices], flatCloth.Indices)
            {
                Bounds = new Bounds(bounds.Min - new Vector3(0.05f, 0.11f, 0.13f), bounds.Max + new Vector3(0, 0.04f, 0.13f)),
            };
        }

        public override float Radius => 4;

        public override void Draw(IMovingBatch batch, float stepFraction)
        {
            var clock = Engine.Current.Clock;
            Bend(flatCloth.Vertices, bentCloth.Vertices, Clock.GetPhase(clock.Time - (1 - stepFraction) * clock.Delta));
            batch.Add(bentCloth, Matrix4x4.CreateTranslation(0.05f, Top, 0) * GetTransform(stepFraction));
        }

        /// <summary>
        /// Bends the cloth into waves that travel along it and grow towards its loose end. The normals change too, so that the folds are shaded.
        /// </summary>
        internal static void Bend(ReadOnlySpan<Vertex> flatCloth, Span<Vertex> bent, float time)
        {
            Span<(Vector3 Shift, Vector3 Normal)> pleats = stackalloc (Vector3, Vector3)[(int)(Width / PleatWidth) + 2];
            for (var i = 0; i < pleats.Length; i++)
            {
                var x = i * PleatWidth;
                var looseness = i * PleatWidth / Width;
                var (sin, cos) = MathF.SinCos(x * FoldFrequency - time * 4.6f);
                var depth = 0.13f * MathF.Sqrt(looseness);
                pleats[i] = (new Vector3(-0.05f * looseness, -0.07f * looseness + 0.035f * looseness * sin, depth * sin), new Vector3(depth * FoldFrequency * cos, 0.25f, -1));
            }
            for (var i = 0; i < flatCloth.Length; i++)
            {
                // The cloth stays flat between pleats. If it were curved there, it would partly cover the pieces that are sewn onto it.
                var position = flatCloth[i].Position;
                var pleat = Math.Clamp((int)(position.X / PleatWidth), 0, pleats.Length - 2);
                var before = pleats[pleat];
                var after = pleats[pleat + 1];
                var progress = position.X / PleatWidth - pleat;
                bent[i].Position = position + Vector3.Lerp(before.Shift, after.Shift, progress);
                if (flatCloth[i].NormalZ != 0) bent[i].Normal = Vector3.Normalize(Vector3.Lerp(before.Normal, after.Normal, progress));
            }
        }

        const float FoldFrequency = 5.2f;
    }
}
