using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.Ui;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.Palette;
using static Wendmoor.Art.Speakers;

namespace Wendmoor.Art;

// The bed as seen from its foot: a pillow behind the head, a patchwork quilt, and two feet that stick out below it because the bed is too short.
public static partial class CloseUps
{
    const float QuiltTop = 0.385f, QuiltBottom = 0.165f, QuiltHalfWidth = 0.56f, QuiltZ = -0.25f, PatchWidth = QuiltHalfWidth * 2 / 8, PatchHeight = (QuiltTop - QuiltBottom) / 2;

    static readonly Colour[] patches = [Sun, Coral, Cream, Mint, Lighten(Violet, 0.2f), Pink];

    static readonly Outline star = new Outline().Star(0, 0, 1.1f, 0.5f);

    /// <summary>Adds a curved piece of cloth that can only be seen from the front.</summary>
    /// <param name="position">Returns where a point of the cloth is in the model. The point's coordinates on the cloth go from −1 to 1, or
    /// slightly beyond at the edges.</param>
    /// <param name="brightness">Returns how brightly a point of the cloth is lit, from 0 to 1.</param>
    static void AddCurvedCloth(ShapeBuilder m, int columns, int rows, Colour colour, Func<Vector2, Vector3> position, Func<Vector2, float> brightness)
    {
        var vertices = new List<Vertex>();
        var indices = new List<ushort>();
        for (var j = 0; j <= rows; j++)
            for (var i = 0; i <= columns; i++)
            {
                const float Step = 0.02f;
                var at = new Vector2(i * 2f / columns - 1, j * 2f / rows - 1);
                var tangentX = position(at + new Vector2(Step, 0)) - position(at - new Vector2(Step, 0));
                var tangentY = position(at + new Vector2(0, Step)) - position(at - new Vector2(0, Step));
                vertices.Add(new Vertex(position(at), Vector3.Normalize(Vector3.Cross(tangentY, tangentX)), Mix(Colour.Multiply(colour, clothShade), colour, brightness(at))));
                if (i == 0 || j == 0) continue;
                var last = vertices.Count - 1;
                foreach (var back in (ReadOnlySpan<int>)[0, 1, columns + 2, 0, columns + 2, columns + 1]) indices.Add((ushort)(last - back));
            }
        m.Add(new Shape([.. vertices], [.. indices]), Matrix4x4.Identity);
    }

    static void MakePillow(ShapeBuilder m)
    {
        // The pillow is thin at the edges and round at the corners, with folds that run from the corners to the dent made by the head.
        static Vector3 GetPillowPoint(Vector2 at)
        {
            var (x, y) = (MathF.Sin(at.X * MathF.PI / 2), MathF.Sin(at.Y * MathF.PI / 2));
            var thickness = (1 - x * x) * (1 - y * y);
            var corner = x * x * y * y;
            var folds = MathF.Sin(MathF.Atan2(MathF.Abs(y) * 0.7f, MathF.Abs(x)) * 19) * MathF.Sqrt(corner * thickness) * 0.055f;
            var dent = 0.030f * MathF.Exp(-(x * x * 7 + (y - 0.1f) * (y - 0.1f) * 5));
            var cornerRounding = MathF.Max(MathF.Abs(x), MathF.Abs(y)) / MathF.Max(0.001f, MathF.Pow(x * x * x * x + y * y * y * y, 0.25f));
            return new(x * cornerRounding * 0.385f, 0.86f + y * cornerRounding * 0.255f, 0.25f - 0.125f * MathF.Pow(thickness, 0.42f) + folds + dent);
        }
        AddCurvedCloth(m, columns: 44, rows: 32, White, GetPillowPoint, static at => 1 - 0.35f * MathF.Pow(MathF.Max(MathF.Abs(at.X), MathF.Abs(at.Y)), 8));
        // The pillow has piping like the pyjamas.
        AddCurvedCloth(m, columns: 44, rows: 32, Lighten(Blue, 0.25f), static at => (GetPillowPoint(at) - new Vector3(0, 0.86f, 0)) * new Vector3(1.022f, 1.032f, 0) + new Vector3(0, 0.86f, 0.262f), static _ => 1);
    }

    /// <summary>Returns how far the leg below a point lifts the quilt.</summary>
    static float GetLegBulge(Vector2 at)
    {
        var distanceFromLeg = (MathF.Abs(at.X) - 0.135f) / 0.080f;
        return 0.040f * MathF.Exp(-distanceFromLeg * distanceFromLeg) * (1.3f - (at.Y - QuiltBottom) / (QuiltTop - QuiltBottom));
    }

    static void MakeQuilt(ShapeBuilder m, Colour skin)
    {
        m.Box(0, -0.25f, 0, 1.2f, 0.395f, 0.40f, Hex(0xDCE8F6), bevel: 0.05f);
        m.Box(0, QuiltBottom - 0.024f, -0.02f, QuiltHalfWidth * 2 + 0.03f, QuiltTop - QuiltBottom + 0.02f, 0.42f, Hex(0xFFF4E2), bevel: 0.06f);
        for (var i = 0; i < 8; i++)
            for (var j = 0; j < 2; j++)
            {
                // Each patch of the quilt bulges like a small cushion, and the two legs lift the quilt from below.
                var patch = patches[(i + j * 2) % patches.Length];
                var middle = new Vector2(-QuiltHalfWidth + (i + 0.5f) * PatchWidth, QuiltBottom + (j + 0.5f) * PatchHeight);
                static float GetCushionThickness(Vector2 at) => MathF.Pow(MathF.Max(0, (1 - at.X * at.X) * (1 - at.Y * at.Y)), 0.45f);
                AddCurvedCloth(m, columns: 10, rows: 8, patch, at =>
                {
                    var (x, y) = (middle.X + at.X * PatchWidth * 0.492f, middle.Y + at.Y * PatchHeight * 0.488f);
                    var wrinkle = MathF.Sin(x * 70 + y * 40 + i) * 0.0022f;
                    // The last term tilts the patch up a little, towards the light.
                    return new(x, y, QuiltZ + 0.014f - (0.036f + wrinkle) * GetCushionThickness(at) - GetLegBulge(new(x, y)) + at.Y * 0.016f);
                }, static at => 0.40f + 0.60f * MathF.Min(1, GetCushionThickness(at) * 1.8f));
                // Some patches are decorated with a small shape, but not where a foot would hide it.
                if ((i + j) % 2 == 0 && patch != Cream && (j == 1 || MathF.Abs(middle.X) > 0.25f)) m.FlatShape(((i / 2 + j) % 3) switch { 0 => heart, 1 => cross, _ => star }, new(middle.X, middle.Y, QuiltZ - 0.037f - GetLegBulge(middle)), new(0.021f), Mix(patch, White, 0.55f));
            }
        var sheet = CreateCloth(m, White, new(-0.62f, QuiltTop - 0.06f, -0.34f), new(0.62f, QuiltTop + 0.08f, -0.18f), cellSize: 0.030f);
        for (var i = 0; i < 16; i++)
        {
            // The sheet is turned down over the quilt, and the hands hold on to its hem.
            Vector3 GetHemPoint(int index) => new(-0.60f + index * 0.075f, QuiltTop + 0.004f + MathF.Sin(index * 1.7f) * 0.005f, QuiltZ + 0.012f + MathF.Sin(index * 2.3f) * 0.006f);
            sheet.Capsule(GetHemPoint(i), GetHemPoint(i + 1), 0.035f + i % 2 * 0.004f, 0.039f - i % 2 * 0.004f, blend: 0.006f);
        }
        sheet.AddTo(m);
        foreach (var side in Sides)
        {
            var fingers = CreateSkin(m, skin, new(side * 0.154f - 0.070f, QuiltTop - 0.030f, -0.320f), new(side * 0.154f + 0.070f, QuiltTop + 0.075f, -0.230f), cellSize: 0.0165f);
            for (var i = 0; i < 4; i++)
            {
                var x = side * (0.112f + i * 0.0265f);
                var length = i is 1 or 2 ? 0.040f : 0.032f;
                fingers.Capsule(new(x, QuiltTop + 0.046f, QuiltZ - 0.008f), new(x, QuiltTop + 0.030f, QuiltZ - 0.038f), 0.0150f, 0.0145f, blend: 0.002f);
                fingers.Capsule(new(x, QuiltTop + 0.030f, QuiltZ - 0.038f), new(x, QuiltTop + 0.030f - length, QuiltZ - 0.044f), 0.0145f, 0.0125f, blend: 0.002f);
            }
            fingers.AddTo(m);
            MakeSole(m, skin, side);
        }
    }

    static void MakeSole(ShapeBuilder m, Colour skin, float side)
    {
        var sole = CreateSkin(m, skin, new(-0.07f, -0.09f, -0.06f), new(0.07f, 0.10f, 0.02f), cellSize: 0.0135f);
        sole.Capsule(new(0, -0.042f, 0.006f), new(0, 0.020f, 0), 0.036f, 0.044f, blend: 0.01f);
        sole.Capsule(new(side * -0.018f, 0.026f, -0.006f), new(side * 0.020f, 0.018f, -0.004f), 0.032f, 0.028f, blend: 0.012f);
        for (var i = 0; i < 5; i++)
        {
            var size = i == 0 ? 0.0195f : 0.0132f - i * 0.0006f;
            sole.Ellipsoid(new(side * (-0.041f + i * 0.0225f), 0.070f - i * i * 0.0022f, -0.008f), new(size, size * 1.15f, size), blend: 0.002f);
        }
        var rosy = Mix(skin, Hex(0xFF6F5E), 0.45f);
        sole.Tint(new(0, 0.020f, -0.04f), new(0.050f, 0.030f, 0.06f), rosy, strength: 0.8f);
        sole.Tint(new(0, -0.048f, -0.03f), new(0.038f, 0.030f, 0.06f), rosy, strength: 0.8f);
        m.PlaceGroup(Matrix4x4.CreateRotationZ(side * -0.16f) * Matrix4x4.CreateTranslation(side * 0.130f, 0.150f, -0.33f), foot => sole.AddTo(foot));
    }
}
