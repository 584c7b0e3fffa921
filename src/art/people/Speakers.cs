using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.Ui;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Those who speak to the player.</summary>
public enum Speaker { Emma, Wise, Bob, Driver, Kid, Leo, BubbleBoy }

/// <summary>The faces that a speaker makes in turn.</summary>
public enum SpeakersFace { Smiles, Speaks, Blinks, Suffers }

/// <summary>
/// People drawn so large that one sees their lashes. They come as a puppet: body, waving arm and head are pictures of their own, so a head
/// can nod without being drawn anew. Sizes are those of <see cref="BodyParts"/>, from the feet up; all parts are seen from the same side.
/// </summary>
public static class Speakers
{
    /// <summary>A square part of the puppet: its middle and its side, and into how many pictures across and down it is cut.</summary>
    public readonly record struct Part(string Name, float X, float Y, float Side, int Cuts)
    {
        public string Picture(Speaker who, string face, int square) => FormattableString.Invariant($"Speaker({who} {Name} {face} {square})");
    }

    const float Yaw = 14;
    static readonly float Slant = MathF.Cos(float.DegreesToRadians(Yaw));

    public static readonly Part Body = new("Body", 0, 0.44f, 0.66f, 2), Head = new("Head", 0, 0.95f, 0.76f, 2),
        Arm = new("Arm", 0.150f * Slant, HipHeight + Shoulder - 0.14f, 0.44f, 1), Bust = new("Bust", 0, 0.90f, 0.74f, 1);

    /// <summary>Where head and arm turn.</summary>
    public static readonly Vector2 NeckAt = new(0, HipHeight + Neck), ShoulderAt = new(0.150f * Slant, HipHeight + Shoulder - 0.02f);

    internal static PictureSource? Find(string what)
    {
        if (what.Split(' ') is not [var name, var part, var face, var square] || !Enum.TryParse<Speaker>(name, out var who)
            || !Enum.TryParse<SpeakersFace>(face, out var makes) || !int.TryParse(square, out var number)) return null;
        Part? known = part switch { "Body" => Body, "Head" => Head, "Arm" => Arm, "Bust" => Bust, _ => null };
        if (known is not { } shown || number < 0 || number >= shown.Cuts * shown.Cuts) return null;
        // Bounds without depth, so that the middle of the picture is that of the part.
        var half = shown.Side / 2;
        return new PictureSource(() => Model(who, part, makes), Yaw, 0, Rim: part == "Bust",
            Part: new Bounds(new Vector3((shown.X - half) / Slant, shown.Y - half, 0), new Vector3((shown.X + half) / Slant, shown.Y + half, 0)))
        {
            Square = (number % shown.Cuts, number / shown.Cuts, shown.Cuts, shown.Cuts),
        };
    }

    /// <param name="Cloth">Of trunk and sleeves.</param>
    /// <param name="Hair">With hats and whatever else the head wears; hair takes the first colour.</param>
    /// <param name="Wears">What is sewn and pinned to the trunk.</param>
    sealed record Looks(int Race, Colour HairColour, Colour Eyes, Colour Cloth, Action<ShapeBuilder> Hair, Action<Clothes> Wears, bool HasLashes = false, bool HasFreckles = false, bool IsOld = false, bool HasSkirt = false)
    {
        public Colour Skin => People.Skins[Race];
    }

    static readonly Colour Lips = Hex(0x9C4238), Pupil = Hex(0x2C2A3C), Tongue = Hex(0xF08A80), Brown = Hex(0x6D4630), Blond = Hex(0xF0BE58), Sky = Hex(0x4F7FB8);

    static readonly Dictionary<Speaker, Looks> all = new()
    {
        [Speaker.Emma] = new(0, Hex(0xC8643A), Hex(0x3F8E6C), Pale(Blue, 0.15f), EmmasHair, NursesApron, HasLashes: true, HasFreckles: true, HasSkirt: true),
        [Speaker.Wise] = new(0, White, Sky, White, WisesBeard, OpenCoat, IsOld: true),
        [Speaker.Bob] = new(1, People.HairOf(1, 0), Brown, Sun, Curls, ShirtAndPressCard),
        [Speaker.Driver] = new(2, People.HairOf(2, 0), Brown, Orange, DriversCap, Reflectors),
        [Speaker.Kid] = new(1, People.HairOf(1, 2), Brown, Sun, Pigtails, Dungarees, HasLashes: true),
        [Speaker.Leo] = new(0, Blond, Sky, Violet, Quiff, Evening),
        [Speaker.BubbleBoy] = new(2, People.HairOf(2, 0), Brown, Mint, Spikes, Stripes),
    };

    static Shape Model(Speaker who, string part, SpeakersFace face)
    {
        var (looks, model) = (all[who], new Portraits.Collector());
        var hips = Matrix4x4.CreateTranslation(0, HipHeight, 0);
        void Add(Action<ShapeBuilder> shape, in Matrix4x4 place, Colour first) => model.Add(ShapeBuilder.Build(shape, Fineness), place, first, looks.Skin, White);
        void Limb(float side, float spread) => Add(m => Sleeve(m, side), Matrix4x4.CreateRotationZ(side * spread) * Matrix4x4.CreateTranslation(side * 0.150f, ShoulderAt.Y, 0), looks.Cloth);

        if (part == "Arm") Limb(1, 0);
        if (part is "Body" or "Bust")
        {
            var trunk = looks.HasSkirt ? skirted : straight;
            Add(m =>
            {
                m.Lathe(0, 0, 0, trunk, First, 12);
                m.Lathe(0, 0.33f, 0, [(0.062f, 0), (0.058f, 0.10f)], Second, 8);
            }, hips, looks.Cloth);
            Limb(-1, 0.30f);
            if (part == "Bust") Limb(1, 0.30f);
            var clothes = new Clothes(trunk);
            looks.Wears(clothes);
            model.Add(clothes.Shape, hips, looks.Cloth, looks.Skin, White);
        }
        if (part is "Head" or "Bust")
        {
            var neck = Matrix4x4.CreateTranslation(0, NeckAt.Y, 0);
            Add(m => Face(m, looks, face), neck, looks.Skin);
            Add(looks.Hair, neck, looks.HairColour);
        }
        return model.Shape;
    }

    const float Fineness = 3.4f;

    static readonly (float Radius, float Height)[]
        skirted = [(0.300f, -0.28f), (0.205f, -0.04f), (0.146f, 0.12f), (0.154f, 0.21f), (0.150f, 0.28f), (0.116f, 0.345f), (0.060f, 0.385f)],
        straight = [(0.205f, -0.28f), (0.190f, -0.04f), (0.172f, 0.10f), (0.168f, 0.21f), (0.158f, 0.28f), (0.120f, 0.345f), (0.060f, 0.385f)];

    static void Sleeve(ShapeBuilder m, float side)
    {
        m.Lathe(0, -0.215f, 0, [(0.055f, 0), (0.059f, 0.10f), (0.063f, 0.195f)], First, 10);
        m.Ball(0, -0.020f, 0, 0.063f, 0.058f, First, 10, 7);
        m.Ball(0, -0.250f, 0, 0.050f, 0.054f, Second, 7, 4);
        m.Ball(-side * 0.042f, -0.232f, -0.022f, 0.018f, 0.028f, Second, 5, 3);
    }

    /// <summary>Flat pieces of cloth that lie around a trunk.</summary>
    sealed class Clothes((float Radius, float Height)[] trunk)
    {
        readonly List<Vertex> vertices = [];
        readonly List<ushort> indices = [];

        public Shape Shape => new([.. vertices], [.. indices]);

        float RadiusAt(float height)
        {
            for (var i = 1; i < trunk.Length; i++)
                if (height <= trunk[i].Height) return float.Lerp(trunk[i - 1].Radius, trunk[i].Radius, (height - trunk[i - 1].Height) / (trunk[i].Height - trunk[i - 1].Height));
            return trunk[^1].Radius;
        }

        /// <param name="x">Along the trunk's front; positive is right for the viewer.</param>
        public void Lay(Outline outline, float x, float y, Vector2 scale, Colour colour, float lift = 0.004f)
        {
            const float Fold = 0.02f;
            var flat = new ShapeBuilder();
            flat.Flat(outline, new Vector3(x, y, 0), scale, colour, 0.01f, pleats: Fold / MathF.Abs(scale.X));
            // It comes in strips of four corners each, from the upper left one on; a long strip follows the trunk in several pieces.
            foreach (var strip in flat.Build().Vertices.Chunk(4))
            {
                var rows = 1 + (int)(MathF.Max(MathF.Abs(strip[0].Position.Y - strip[3].Position.Y), MathF.Abs(strip[1].Position.Y - strip[2].Position.Y)) / Fold);
                for (var row = 0; row <= rows; row++)
                {
                    Bend(Vector3.Lerp(strip[0].Position, strip[3].Position, row / (float)rows));
                    Bend(Vector3.Lerp(strip[1].Position, strip[2].Position, row / (float)rows));
                    if (row == 0) continue;
                    var last = vertices.Count - 1;
                    foreach (var corner in strip[0].Position.X > strip[1].Position.X ? (ReadOnlySpan<int>)[3, 2, 0, 3, 0, 1] : [3, 0, 2, 3, 1, 0]) indices.Add(checked((ushort)(last - corner)));
                }
            }

            void Bend(Vector3 at)
            {
                var radius = RadiusAt(at.Y) + lift * 1.7f;
                var (sin, cos) = MathF.SinCos(at.X / radius);
                vertices.Add(new Vertex(new Vector3(radius * sin, at.Y, -radius * cos), new Vector3(sin, 0.1f, -cos), colour));
            }
        }

        public void Add(Action<ShapeBuilder> shape)
        {
            var start = vertices.Count;
            var piece = ShapeBuilder.Build(shape, Fineness);
            vertices.AddRange(piece.Vertices);
            foreach (var index in piece.Indices) indices.Add(checked((ushort)(start + index)));
        }
    }

    // Faces ---------------------------------------------------------------------------------------------------------------

    // One unit is about half the width of an eye or a mouth.
    static readonly Outline round = new Outline().Circle(0, 0, 1), ring = new Outline().Circle(0, 0, 1).Circle(0, 0, 0.86f, hole: true),
        lashes = Outline.Path("M -1.15 0.05 Q -0.9 -1.35 0.1 -1.32 Q 0.88 -1.28 1.12 -0.60 Q 1.32 -0.62 1.56 -0.86 Q 1.56 -0.36 1.14 -0.02 Q 0.92 -0.98 0.1 -1.06 Q -0.75 -1.05 -1.15 0.05 Z"),
        closed = Outline.Path("M -1.2 -0.25 Q 0 0.95 1.2 -0.25 L 1.3 0.02 Q 0 1.45 -1.3 0.02 Z"),
        brow = Outline.Path("M -1.1 0.25 Q -0.1 -0.75 1.2 0.05 Q 0.1 -0.25 -1.0 0.5 Z"),
        smile = Outline.Path("M -1.15 -0.35 Q -0.6 0.38 0 0.38 Q 0.6 0.38 1.15 -0.35 L 1.28 -0.2 Q 0.7 0.72 0 0.72 Q -0.7 0.72 -1.28 -0.2 Z"),
        open = Outline.Path("M -1.1 -0.42 Q 0 -0.18 1.1 -0.42 Q 1.05 1.0 0 1.0 Q -1.05 1.0 -1.1 -0.42 Z"),
        teeth = Outline.Path("M -0.92 -0.36 Q 0 -0.14 0.92 -0.36 L 0.86 -0.02 Q 0 0.14 -0.86 -0.02 Z"),
        tongue = Outline.Path("M -0.62 0.72 Q 0 0.1 0.62 0.72 Q 0 1.1 -0.62 0.72 Z"),
        sad = Outline.Path("M -1 0.4 Q -0.5 -0.3 0 0 Q 0.5 0.3 1 -0.2 L 1.1 0 Q 0.5 0.6 0 0.3 Q -0.5 0 -0.9 0.6 Z");

    static void Face(ShapeBuilder m, Looks who, SpeakersFace face)
    {
        m.Ball(0, Faces.Middle, 0, Faces.Radius, Faces.Radius, First, 17, 13);
        foreach (var side in Sides)
        {
            m.Ball(side * 0.208f, 0.185f, 0.012f, 0.030f, 0.042f, First, 5, 3);
            Lay(m, round, side * 40, -17, new(0.042f, 0.028f), Mix(who.Skin, Hex(0xFF7F70), 0.42f), 0.002f);
            if (who.HasFreckles)
                foreach (var (aside, up) in (ReadOnlySpan<(float, float)>)[(28, -13), (33, -10), (34, -16)]) Lay(m, round, side * aside, up, new(0.0052f), Mix(who.Skin, who.HairColour, 0.55f), 0.004f);
            Eye(m, who, face, side);
        }
        Lay(m, round, 0, -7, new(0.017f, 0.012f), Mix(who.Skin, Hex(0xE0705A), 0.38f), 0.006f);
        Mouth(m, who, face);
    }

    static void Eye(ShapeBuilder m, Looks who, SpeakersFace face, float side)
    {
        const float Apart = 21, Height = 3;
        var browColour = who.IsOld ? White : Mix(who.HairColour, Pupil, 0.30f);
        if (!who.IsOld) Lay(m, brow, side * (Apart + 1), face == SpeakersFace.Suffers ? Height + 24 : Height + 26, new(side * 0.036f, 0.026f), browColour, 0.006f, face == SpeakersFace.Suffers ? side * -20 : side * 2);
        else m.Placed(Matrix4x4.CreateRotationZ(side * -0.16f) * Matrix4x4.CreateTranslation(side * 0.076f, 0.312f, -0.185f), bushy => bushy.Ball(0, 0, 0, 0.046f, 0.020f, White, 6, 3));
        if (face == SpeakersFace.Blinks)
        {
            Lay(m, closed, side * Apart, Height - 2, new(side * 0.034f, 0.020f), Pupil, 0.004f);
            return;
        }
        Lay(m, round, side * Apart, Height, new(0.037f, 0.056f), Pupil, 0.003f);
        Lay(m, round, side * Apart, Height - 5, new(0.027f, 0.031f), who.Eyes, 0.005f);
        Lay(m, round, side * Apart, Height - 2, new(0.018f, 0.024f), Pupil, 0.007f);
        Lay(m, round, side * Apart + 3.2f, Height + 7, new(0.013f, 0.016f), White, 0.009f);
        Lay(m, round, side * Apart - 3, Height - 7, new(0.007f, 0.008f), White, 0.009f);
        if (who.HasLashes) Lay(m, lashes, side * Apart, Height + 0.5f, new(side * 0.040f, 0.050f), Pupil, 0.010f);
        if (face == SpeakersFace.Suffers) Lay(m, round, side * Apart, Height + 14, new(0.050f, 0.030f), First, 0.012f, side * -8);
    }

    static void Mouth(ShapeBuilder m, Looks who, SpeakersFace face)
    {
        var height = who.IsOld ? -24 : -22;
        switch (face)
        {
            case SpeakersFace.Speaks:
                Lay(m, open, 0, height, new(0.046f, 0.040f), Lips, 0.006f);
                Lay(m, tongue, 0, height, new(0.046f, 0.040f), Tongue, 0.008f);
                Lay(m, teeth, 0, height, new(0.046f, 0.040f), White, 0.009f);
                break;
            case SpeakersFace.Suffers:
                Lay(m, sad, 0, height, new(0.040f, 0.022f), Lips, 0.006f);
                break;
            default:
                Lay(m, smile, 0, height, new(0.050f, 0.026f), Lips, 0.006f);
                break;
        }
    }

    /// <summary>Lays a flat piece on the skin, so many degrees to a side and up from the middle of the face.</summary>
    static void Lay(ShapeBuilder m, Outline outline, float aside, float up, Vector2 scale, Colour colour, float lift, float turned = 0) =>
        m.Placed(Matrix4x4.CreateRotationZ(float.DegreesToRadians(turned)) * Matrix4x4.CreateTranslation(0, 0, -Faces.Radius - lift) * Matrix4x4.CreateRotationX(float.DegreesToRadians(up))
            * Matrix4x4.CreateRotationY(float.DegreesToRadians(-aside)) * Matrix4x4.CreateTranslation(0, Faces.Middle, 0), flat => flat.Flat(outline, Vector3.Zero, scale, colour, 0.01f));

    // Hair and hats -------------------------------------------------------------------------------------------------------

    /// <summary>Leaves the face free, with a hairline as round as the head.</summary>
    static void Scalp(ShapeBuilder m) => m.Ball(0, 0.248f, 0.036f, 0.228f, 0.228f, First, 17, 13);

    static void Lock(ShapeBuilder m, float x, float y, float z, float wide, float high, float turned, float deep = 0.6f) =>
        m.Placed(Matrix4x4.CreateScale(1, 1, deep) * Matrix4x4.CreateRotationZ(turned) * Matrix4x4.CreateTranslation(x, y, z), part => part.Ball(0, 0, 0, wide, high, First, 8, 5));

    static void EmmasHair(ShapeBuilder m)
    {
        Scalp(m);
        foreach (var side in Sides)
        {
            Lock(m, side * 0.190f, 0.170f, 0.010f, 0.058f, 0.150f, side * 0.08f, 1.2f);
            Lock(m, side * 0.205f, 0.070f, -0.005f, 0.050f, 0.080f, side * 0.55f, 1.2f);
        }
        m.Ball(0, 0.165f, 0.090f, 0.200f, 0.160f, First, 9, 5);
        // Parted at one side, in strands.
        Lock(m, -0.098f, 0.338f, -0.142f, 0.118f, 0.034f, 0.62f);
        Lock(m, -0.068f, 0.366f, -0.140f, 0.125f, 0.036f, 0.42f);
        Lock(m, -0.030f, 0.392f, -0.132f, 0.110f, 0.034f, 0.20f);
        Lock(m, 0.098f, 0.372f, -0.128f, 0.092f, 0.034f, -0.50f);
        Lock(m, 0.128f, 0.338f, -0.122f, 0.084f, 0.032f, -0.78f);
        m.Placed(Matrix4x4.CreateRotationX(0.12f) * Matrix4x4.CreateTranslation(0, 0.432f, -0.030f), static cap =>
        {
            cap.Box(0, -0.012f, 0.02f, 0.27f, 0.110f, 0.15f, White, 0.040f);
            cap.Box(0, -0.034f, 0.02f, 0.300f, 0.040f, 0.175f, Pale(Blue, 0.45f), 0.014f);
            cap.Box(0, 0.024f, -0.060f, 0.020f, 0.058f, 0.010f, Red, 0);
            cap.Box(0, 0.043f, -0.060f, 0.058f, 0.020f, 0.010f, Red, 0);
        });
    }

    static void WisesBeard(ShapeBuilder m)
    {
        foreach (var side in Sides)
        {
            Lock(m, side * 0.195f, 0.215f, 0.050f, 0.060f, 0.100f, 0, 1.5f);
            m.Placed(Matrix4x4.CreateRotationZ(side * -0.30f) * Matrix4x4.CreateTranslation(side * 0.048f, 0.148f, -0.214f), static half => half.Ball(0, 0, 0, 0.056f, 0.024f, White, 7, 4));
            m.Ball(side * 0.150f, 0.085f, -0.075f, 0.072f, 0.095f, White, 7, 5);
            m.Ball(side * 0.085f, 0.035f, -0.125f, 0.085f, 0.075f, White, 7, 5);
            Lay(m, ring, side * 21, 2, new(0.070f, 0.070f), Gold, 0.024f);
        }
        m.Ball(0, 0.150f, 0.100f, 0.185f, 0.130f, White, 9, 5);
        m.Ball(0, 0.005f, -0.135f, 0.085f, 0.085f, White, 7, 5);
        m.Box(0, 0.212f, -0.236f, 0.036f, 0.010f, 0.008f, Gold, 0);
        // Three hairs are left.
        foreach (var (x, turned) in (ReadOnlySpan<(float, float)>)[(-0.03f, 0.5f), (0, 0.05f), (0.03f, -0.45f)])
            m.Placed(Matrix4x4.CreateRotationZ(turned) * Matrix4x4.CreateTranslation(x, 0.415f, 0), static hair => hair.Lathe(0, 0, 0, [(0.006f, 0), (0.004f, 0.05f), (0, 0.065f)], White, 3));
    }

    static void Curls(ShapeBuilder m)
    {
        Scalp(m);
        for (var i = 0; i < 46; i++)
        {
            // Evenly over the upper half of a ball.
            var (up, turn) = (1 - i / 46f * 1.05f, i * 2.39996f);
            var (sin, cos) = MathF.SinCos(turn);
            var flat = MathF.Sqrt(MathF.Max(0, 1 - up * up));
            var at = new Vector3(flat * sin * 0.225f, 0.265f + up * 0.195f, 0.030f + flat * cos * 0.215f);
            if (at.Z < -0.10f && at.Y < 0.375f) continue;
            m.Ball(at.X, at.Y, at.Z, 0.060f, 0.056f, First, 5, 3);
        }
    }

    static void Pigtails(ShapeBuilder m)
    {
        Scalp(m);
        Lock(m, -0.075f, 0.370f, -0.130f, 0.125f, 0.046f, 0.42f);
        Lock(m, 0.085f, 0.370f, -0.130f, 0.115f, 0.046f, -0.42f);
        foreach (var side in Sides)
        {
            m.Ball(side * 0.232f, 0.330f, 0.03f, 0.040f, 0.040f, Coral, 6, 4);
            m.Ball(side * 0.285f, 0.300f, 0.03f, 0.070f, 0.070f, First, 8, 5);
            m.Ball(side * 0.300f, 0.215f, 0.03f, 0.055f, 0.075f, First, 8, 5);
        }
    }

    static void Quiff(ShapeBuilder m)
    {
        Scalp(m);
        Lock(m, -0.02f, 0.435f, -0.110f, 0.150f, 0.062f, 0.20f, 1);
        Lock(m, 0.075f, 0.460f, -0.080f, 0.105f, 0.058f, 0.45f, 1);
        foreach (var side in Sides) Lock(m, side * 0.205f, 0.240f, 0, 0.028f, 0.090f, 0, 1.6f);
    }

    static void Spikes(ShapeBuilder m)
    {
        Scalp(m);
        for (var i = 0; i < 9; i++)
            m.Placed(Matrix4x4.CreateRotationZ((i - 4) * -0.20f) * Matrix4x4.CreateRotationX(i % 2 * 0.35f - 0.35f) * Matrix4x4.CreateTranslation((i - 4) * 0.040f, 0.385f - MathF.Abs(i - 4) * 0.010f, -0.06f + i % 2 * 0.06f),
                static spike => spike.Lathe(0, 0, 0, [(0.060f, 0), (0.034f, 0.07f), (0, 0.125f)], First, 5));
    }

    static void DriversCap(ShapeBuilder m)
    {
        Scalp(m);
        m.Placed(Matrix4x4.CreateRotationX(0.16f) * Matrix4x4.CreateTranslation(0, 0.300f, 0.010f), static cap =>
        {
            cap.Lathe(0, 0, 0, [(0.222f, 0), (0.226f, 0.055f), (0.255f, 0.115f), (0.235f, 0.155f), (0, 0.175f)], Orange, 11);
            cap.Lathe(0, 0.004f, 0, [(0.227f, 0), (0.230f, 0.045f)], Deep(Orange, 0.5f), 11);
            cap.Placed(Matrix4x4.CreateScale(1, 1, 0.75f) * Matrix4x4.CreateRotationX(-0.12f) * Matrix4x4.CreateTranslation(0, 0.006f, -0.150f), static peak => peak.Ball(0, 0, 0, 0.175f, 0.018f, Deep(Orange, 0.5f), 10, 3));
            cap.Box(0, 0.066f, -0.245f, 0.05f, 0.05f, 0.01f, White, 0);
            cap.Box(0, 0.076f, -0.252f, 0.012f, 0.030f, 0.01f, Red, 0);
            cap.Box(0, 0.085f, -0.252f, 0.030f, 0.012f, 0.01f, Red, 0);
        });
    }

    // Clothes -------------------------------------------------------------------------------------------------------------

    static readonly Outline square = Outline.Path("M -1 -1 H 1 V 1 H -1 Z"), wedge = Outline.Path("M -1 -1 H 1 L 0 1 Z"),
        bib = Outline.Path("M -0.75 -1 Q 0 -0.86 0.75 -1 L 1 1 H -1 Z"), apron = Outline.Path("M -0.62 -1 H 0.62 L 1 0.8 Q 0 1.1 -1 0.8 Z"),
        collar = Outline.Path("M -0.05 -1 L 1 -0.75 Q 1.15 0.55 0.35 0.9 Q 0 0.2 -0.05 -1 Z"), lapel = Outline.Path("M 0.2 -1 L 1 -0.85 L 0.95 0.1 L 0.65 0.05 L 0.75 0.25 L -0.1 1 Z"),
        tie = Outline.Path("M -0.55 -1 H 0.55 L 0.32 -0.72 L 0.75 0.7 L 0 1 L -0.75 0.7 L -0.32 -0.72 Z"), bow = Outline.Path("M -1 -0.8 L -0.15 -0.3 H 0.15 L 1 -0.8 V 0.8 L 0.15 0.3 H -0.15 L -1 0.8 Z"),
        cross = Outline.Path("M -0.34 -1 H 0.34 V -0.34 H 1 V 0.34 H 0.34 V 1 H -0.34 V 0.34 H -1 V -0.34 H -0.34 Z");

    static void NursesApron(Clothes on)
    {
        on.Lay(apron, 0, -0.09f, new(0.190f, 0.200f), White);
        on.Lay(bib, 0, 0.185f, new(0.092f, 0.080f), White, 0.005f);
        on.Lay(square, 0, 0.115f, new(0.42f, 0.014f), Pale(Blue, 0.55f), 0.007f);
        foreach (var side in Sides)
        {
            on.Lay(square, side * 0.058f, 0.290f, new(0.013f, 0.036f), White, 0.006f);
            on.Lay(collar, side * 0.006f, 0.318f, new(side * 0.078f, 0.038f), White, 0.008f);
        }
        on.Lay(cross, 0.035f, 0.200f, new(0.021f), Red, 0.008f);
        // Her watch hangs upside down, for her own eyes.
        on.Lay(square, -0.048f, 0.222f, new(0.007f, 0.016f), Gold, 0.009f);
        on.Lay(round, -0.048f, 0.188f, new(0.022f), Gold, 0.009f);
        on.Lay(round, -0.048f, 0.188f, new(0.016f), White, 0.011f);
        on.Lay(square, -0.048f, 0.193f, new(0.002f, 0.007f), Ink, 0.013f);
    }

    static void OpenCoat(Clothes on)
    {
        on.Lay(wedge, 0, 0.215f, new(0.082f, 0.150f), Pale(Sea, 0.2f));
        foreach (var side in Sides)
        {
            on.Lay(lapel, side * 0.052f, 0.215f, new(side * 0.062f, 0.145f), Hex(0xE4EAF4), 0.007f);
            on.Lay(square, side * 0.110f, -0.010f, new(0.046f, 0.005f), SteelDark, 0.006f);
        }
        on.Lay(square, 0, -0.08f, new(0.0022f, 0.15f), SteelDark, 0.006f);
        foreach (var y in (ReadOnlySpan<float>)[0.03f, -0.06f]) on.Lay(round, 0.022f, y, new(0.009f), SteelDark, 0.007f);
        on.Add(static m =>
        {
            foreach (var side in Sides)
                for (var i = 0; i <= 24; i++)
                {
                    var t = i / 24f;
                    m.Ball(side * (0.118f - t * t * 0.082f), 0.335f - t * 0.195f, -0.080f - MathF.Sin(t * 1.5f) * 0.112f, 0.0095f, 0.012f, Ink, 3, 2);
                }
        });
        on.Lay(round, 0, 0.128f, new(0.030f), Steel, 0.022f);
        on.Lay(round, 0, 0.128f, new(0.021f), White, 0.025f);
    }

    static void ShirtAndPressCard(Clothes on)
    {
        foreach (var side in Sides) on.Lay(collar, side * 0.004f, 0.318f, new(side * 0.070f, 0.034f), White, 0.008f);
        on.Lay(tie, 0, 0.165f, new(0.030f, 0.125f), Red, 0.006f);
        foreach (var y in (ReadOnlySpan<float>)[0.19f, 0.14f, 0.09f]) on.Lay(square, 0, y, new(0.016f, 0.004f), White, 0.008f);
        on.Lay(square, -0.088f, 0.150f, new(0.052f, 0.032f), White, 0.007f);
        on.Add(static m => m.Placed(Matrix4x4.CreateTranslation(0, 0, -0.189f) * Matrix4x4.CreateRotationY(0.50f), static card => card.Write("PRESS", 0, 0.150f, 0, 0.085f, 0.038f, Red)));
    }

    static void Reflectors(Clothes on)
    {
        on.Lay(wedge, 0, 0.270f, new(0.060f, 0.080f), White);
        foreach (var y in (ReadOnlySpan<float>)[0.06f, -0.02f]) on.Lay(square, 0, y, new(0.45f, 0.018f), Hex(0xF2F6C8), 0.005f);
        foreach (var side in Sides) on.Lay(square, side * 0.090f, 0.180f, new(0.016f, 0.110f), Hex(0xF2F6C8), 0.006f);
    }

    static void Dungarees(Clothes on)
    {
        on.Lay(square, 0, -0.09f, new(0.55f, 0.170f), Violet, 0.003f);
        on.Lay(bib, 0, 0.150f, new(0.100f, 0.085f), Violet, 0.005f);
        foreach (var side in Sides)
        {
            on.Lay(square, side * 0.085f, 0.265f, new(0.018f, 0.055f), Violet, 0.006f);
            on.Lay(round, side * 0.076f, 0.212f, new(0.013f), Gold, 0.009f);
        }
        on.Lay(Outline.Path("M 0 0.9 Q -1.2 0 -0.9 -0.55 Q -0.5 -1.1 0 -0.45 Q 0.5 -1.1 0.9 -0.55 Q 1.2 0 0 0.9 Z"), 0, 0.150f, new(0.034f), Pink, 0.008f);
    }

    static void Evening(Clothes on)
    {
        on.Lay(wedge, 0, 0.210f, new(0.080f, 0.150f), White);
        foreach (var side in Sides) on.Lay(lapel, side * 0.050f, 0.210f, new(side * 0.060f, 0.150f), Deep(Violet, 0.35f), 0.007f);
        on.Lay(bow, 0, 0.315f, new(0.050f, 0.028f), Gold, 0.014f);
        foreach (var y in (ReadOnlySpan<float>)[0.25f, 0.20f]) on.Lay(round, 0, y, new(0.007f), Ink, 0.007f);
    }

    static void Stripes(Clothes on)
    {
        foreach (var y in (ReadOnlySpan<float>)[0.27f, 0.18f, 0.09f, 0, -0.09f]) on.Lay(square, 0, y, new(0.50f, 0.020f), White);
    }
}
