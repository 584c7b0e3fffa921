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
public static partial class Speakers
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
}
