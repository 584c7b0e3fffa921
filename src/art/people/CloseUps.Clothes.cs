using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.Ui;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.Palette;
using static Wendmoor.Art.Speakers;

namespace Wendmoor.Art;

// The clothes of people in close-ups, in the same colours as on the map.
public static partial class CloseUps
{
    static Colour GetClothColour(BodyLook body) => body.Outfit switch { Outfit.DoctorsCoat => White, Outfit.Dungarees => body.SecondColour, _ => body.MainColour };

    static Colour GetCuffColour(BodyLook body) => body.Outfit switch
    {
        Outfit.DoctorsCoat => Hex(0xE4EAF4),
        Outfit.Pyjamas or Outfit.Dress or Outfit.MaternityDress or Outfit.NurseDress or Outfit.Suit => Lighten(body.SecondColour, 0.25f),
        _ => Lighten(GetClothColour(body), 0.30f),
    };

    static int GetPyjamaCut(Subject subject) => (subject.IsWoman ? (ReadOnlySpan<int>)[1, 3, 2] : [0, 2, 3])[Array.IndexOf(PersonColours.Skins, subject.Skin)];

    static void AddClothes(ShapeBuilder m, SdfModel surface, Subject subject)
    {
        var body = subject.Look.Body;
        var main = body.MainColour;
        var second = body.SecondColour;
        void Collar(Colour colour, Outline? cut = null)
        {
            foreach (var side in Sides) AddSewnPiece(m, surface, cut ?? roundCollar, side * 0.003f, 0.646f, new(side * 0.070f, 0.032f), colour, lift: 0.012f);
        }
        void Neckline(Colour colour) =>
            m.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.90f), band => band.Lathe(0, 0.652f, 0.004f, [(0.088f, 0), (0.083f, 0.016f), (0.066f, 0.027f), (0.054f, 0.022f)], colour, sides: 12));
        void Buttons(Colour colour, params ReadOnlySpan<float> heights)
        {
            foreach (var y in heights) AddButton(m, surface, 0, y, colour);
        }
        void Wrinkles()
        {
            AddFolds(surface, height: 0.013f, new(0.118f, 0.575f), new(0.084f, 0.548f), new(0.048f, 0.540f));
            AddFolds(surface, height: 0.012f, new(0.122f, 0.545f), new(0.100f, 0.500f), new(0.070f, 0.470f));
            AddFolds(surface, height: 0.012f, new(0.124f, 0.455f), new(0.080f, 0.436f), new(0.040f, 0.440f));
        }

        switch (body.Outfit)
        {
            case Outfit.Tee:
                Wrinkles();
                Neckline(second);
                AddSewnPiece(m, surface, heart, 0, 0.520f, new(0.046f), second);
                break;
            case Outfit.Striped:
                foreach (var y in (ReadOnlySpan<float>)[0.605f, 0.545f, 0.485f, 0.425f, 0.365f]) surface.AddDecal(m, squareOutline, 0, y, new(0.24f, 0.016f), second, lift: 0.003f, yaw: Yaw);
                Neckline(second);
                break;
            case Outfit.ShirtAndTie:
                Wrinkles();
                Collar(Mix(main, White, 0.6f), collar);
                AddSewnPiece(m, surface, tie, 0, 0.520f, new(0.026f, 0.118f), second);
                break;
            case Outfit.Hoodie:
                Wrinkles();
                foreach (var side in Sides)
                {
                    surface.CapsuleChain(blend: 0.010f, (side * 0.110f, 0.672f, 0.030f, 0.036f), (side * 0.086f, 0.660f, -0.070f, 0.034f), (side * 0.010f, 0.618f, -0.112f, 0.026f));
                    surface.AddDecal(m, squareOutline, side * 0.036f, 0.550f, new(0.005f, 0.050f), second, lift: 0.008f, degrees: side * 4);
                }
                AddSewnPiece(m, surface, apron, 0, 0.380f, new(0.100f, 0.050f), Darken(main, 0.08f));
                break;
            case Outfit.Dungarees:
                surface.LowerPart = (0.440f, main);
                AddSewnPiece(m, surface, pinafore, 0, 0.520f, new(0.084f, 0.072f), main);
                foreach (var side in Sides) surface.AddDecal(m, circle, side * 0.075f, 0.576f, new(0.012f), Gold, lift: 0.011f);
                AddSewnPiece(m, surface, pocketOutline, 0, 0.498f, new(0.042f, 0.032f), Lighten(main, 0.15f), lift: 0.010f);
                break;
            case Outfit.Dress:
                Collar(second);
                AddBelt(m, surface, 0.446f, 0.012f, second);
                foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-0.075f, 0.555f), (0.075f, 0.545f), (0, 0.505f), (-0.10f, 0.37f), (0.09f, 0.35f), (0, 0.39f)]) surface.AddDecal(m, circle, x, y, new(0.010f), second, lift: 0.005f);
                break;
            case Outfit.Cardigan:
                surface.AddDecal(m, triangleOutline, 0, 0.565f, new(0.072f, 0.115f), second, lift: 0.006f);
                foreach (var side in Sides) AddSewnPiece(m, surface, lapel, side * 0.044f, 0.565f, new(side * 0.050f, 0.120f), Darken(main, 0.10f), lift: 0.008f);
                surface.AddDecal(m, squareOutline, 0, 0.34f, new(0.0020f, 0.110f), Darken(main, 0.35f), lift: 0.005f);
                foreach (var side in Sides) AddSewnPiece(m, surface, pocketOutline, side * 0.096f, 0.370f, new(0.040f, 0.034f), Darken(main, 0.06f), lift: 0.006f);
                Buttons(second, 0.425f, 0.365f, 0.305f);
                break;
            case Outfit.Pyjamas:
                Wrinkles();
                AddPyjamas(m, surface, second == White ? GetPyjamaCut(subject) : 0, main, second);
                if (second == White) break;
                // Streaks of light make the cloth look like silk.
                foreach (var (x, y, radiusX) in (ReadOnlySpan<(float, float, float)>)[(-0.085f, 0.560f, 0.030f), (0.070f, 0.440f, 0.026f), (-0.050f, 0.430f, 0.020f), (-0.190f, 0.540f, 0.030f), (0.190f, 0.540f, 0.030f)])
                    surface.Tint(new(x, y, -0.10f), new(radiusX, 0.085f, 0.12f), Lighten(main, 0.75f), strength: 0.75f);
                break;
            case Outfit.Suit:
                surface.Crease(depth: 0.012f, new(0.11f, 0.570f), new(0.07f, 0.520f), new(0.06f, 0.450f));
                surface.AddDecal(m, triangleOutline, 0, 0.550f, new(0.074f, 0.120f), White, lift: 0.006f);
                foreach (var side in Sides) AddSewnPiece(m, surface, lapel, side * 0.048f, 0.558f, new(side * 0.060f, 0.134f), Darken(main, 0.28f), lift: 0.008f);
                AddSewnPiece(m, surface, bow, 0, 0.646f, new(0.050f, 0.028f), second, lift: 0.016f);
                surface.AddDecal(m, circle, 0, 0.646f, new(0.011f), Darken(second, 0.2f), lift: 0.020f);
                foreach (var y in (ReadOnlySpan<float>)[0.588f, 0.540f, 0.492f]) surface.AddDecal(m, circle, 0, y, new(0.007f), Ink, lift: 0.009f);
                surface.AddDecal(m, triangleOutline, 0.096f, 0.574f, new(0.022f, -0.020f), second, lift: 0.011f);
                break;
            case Outfit.Furs:
                for (var i = 0; i < 30; i++)
                {
                    var (sin, cos) = MathF.SinCos(i * MathF.Tau / 30);
                    m.Ball(sin * 0.156f, 0.624f + i % 2 * 0.024f - MathF.Max(0, -cos) * 0.02f, cos * 0.126f, 0.046f, 0.042f, i % 3 == 0 ? Mix(second, Wood, 0.30f) : second, sides: 6, rings: 4);
                }
                // A pearl necklace.
                for (var i = -5; i <= 5; i++) m.Ball(MathF.Sin(i * 0.20f) * 0.112f, 0.665f - MathF.Cos(i * 0.26f) * 0.050f, -0.150f - MathF.Cos(i * 0.25f) * 0.030f, 0.0125f, 0.0125f, White, sides: 5, rings: 4);
                break;
            case Outfit.Vest:
                foreach (var side in Sides) AddSewnPiece(m, surface, squareOutline, side * 0.084f, 0.560f, new(0.015f, 0.100f), second);
                foreach (var y in (ReadOnlySpan<float>)[0.450f, 0.375f]) AddBelt(m, surface, y, 0.016f, second, lift: 0.009f);
                Collar(Lighten(main, 0.4f), collar);
                break;
            case Outfit.MaternityDress:
                Collar(second);
                foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-0.075f, 0.545f), (0.075f, 0.545f), (0, 0.555f), (-0.12f, 0.465f), (0.12f, 0.465f), (0, 0.475f), (-0.065f, 0.400f), (0.065f, 0.400f), (0, 0.330f), (-0.13f, 0.330f), (0.13f, 0.330f)])
                    surface.AddDecal(m, circle, x, y, new(0.010f), second, lift: 0.004f);
                break;
            case Outfit.Romper or Outfit.Number:
                Neckline(second);
                if (body.Outfit == Outfit.Number) m.PlaceGroup(Matrix4x4.CreateTranslation(0, 0, surface.GetFrontZ(0, 0.50f) - 0.010f), digit => digit.WriteText("7", 0, 0.500f, 0, 0.14f, 0.14f, second));
                break;
            case Outfit.DoctorsCoat:
                surface.AddDecal(m, triangleOutline, 0, 0.560f, new(0.078f, 0.120f), main, lift: 0.006f);
                foreach (var side in Sides) AddSewnPiece(m, surface, lapel, side * 0.048f, 0.562f, new(side * 0.062f, 0.128f), Hex(0xF2F5FA), lift: 0.008f);
                break;
            case Outfit.NurseDress:
                AddSewnPiece(m, surface, pinafore, 0, 0.545f, new(0.074f, 0.064f), White);
                surface.AddDecal(m, cross, 0.036f, 0.556f, new(0.017f), second, lift: 0.009f);
                Collar(White);
                break;
        }
    }

    /// <summary>
    /// Adds a soft fold along the given points, and its mirror image on the other side of the body. The folds get thinner from the first point to
    /// the last.
    /// </summary>
    static void AddFolds(SdfModel surface, float height, params ReadOnlySpan<Vector2> points)
    {
        Span<(float X, float Y, float Z, float Radius)> ridge = stackalloc (float, float, float, float)[points.Length];
        for (var i = 0; i < points.Length; i++) ridge[i] = (points[i].X, points[i].Y, surface.GetFrontZ(points[i].X, points[i].Y) + height * 0.45f, height * (1 - 0.3f * i));
        surface.CapsuleChain(blend: 0.010f, ridge);
        foreach (ref var joint in ridge) joint.X = -joint.X;
        surface.CapsuleChain(blend: 0.010f, ridge);
    }

    static void AddButton(ShapeBuilder m, SdfModel surface, float x, float y, Colour colour) =>
        m.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.45f) * Matrix4x4.CreateTranslation(x, y, surface.GetFrontZ(x, y) - 0.006f), button =>
        {
            button.Ball(0, 0, 0, 0.0125f, 0.0125f, colour, sides: 6, rings: 4);
            foreach (var side in Sides) button.Ball(side * 0.0036f, 0, -0.0115f, 0.0022f, 0.0022f, Darken(colour, 0.5f), sides: 3, rings: 2);
        });

    static void AddPyjamas(ShapeBuilder m, SdfModel surface, int cut, Colour main, Colour second)
    {
        var pipingColour = Colour.Multiply(main, main);
        // Adds a piece of cloth with a darker edge, which looks like piping.
        void AddPipedPiece(Outline outline, float x, float y, Vector2 scale, Colour colour, float lift)
        {
            surface.AddDecal(m, outline, x, y, scale + new Vector2(MathF.CopySign(0.0045f, scale.X), 0.0045f), pipingColour, lift - 0.002f);
            surface.AddDecal(m, outline, x, y, scale, colour, lift);
        }
        surface.AddDecal(m, squareOutline, 0.017f, 0.36f, new(0.0016f, 0.255f), pipingColour, lift: 0.005f);
        switch (cut)
        {
            case 0: // lapels
                foreach (var side in Sides) AddPipedPiece(lapel, side * 0.040f, 0.606f, new(side * 0.058f, 0.066f), Mix(main, White, 0.55f), lift: 0.012f);
                break;
            case 1: // round collar
                foreach (var side in Sides) AddPipedPiece(roundCollar, side * 0.003f, 0.642f, new(side * 0.074f, 0.036f), second, lift: 0.012f);
                break;
            case 2: // stripes
                foreach (var x in (ReadOnlySpan<float>)[-0.120f, -0.080f, -0.040f, 0.040f, 0.080f, 0.120f]) surface.AddDecal(m, squareOutline, x, 0.36f, new(0.007f, 0.270f), Mix(main, White, 0.60f), lift: 0.003f);
                foreach (var side in Sides) AddPipedPiece(collar, side * 0.003f, 0.640f, new(side * 0.068f, 0.036f), second, lift: 0.012f);
                break;
            default: // little moons
                foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-0.085f, 0.560f), (0.050f, 0.575f), (0.100f, 0.480f), (-0.045f, 0.480f), (-0.105f, 0.410f), (0.060f, 0.400f), (-0.040f, 0.340f), (0.110f, 0.330f)]) surface.AddDecal(m, moon, x, y, new(0.017f), Lighten(Sun, 0.35f), lift: 0.004f, degrees: 20);
                foreach (var side in Sides) AddPipedPiece(roundCollar, side * 0.003f, 0.642f, new(side * 0.074f, 0.036f), second, lift: 0.012f);
                break;
        }
        AddPipedPiece(pocketOutline, 0.082f, 0.520f, new(0.036f, 0.036f), Mix(main, White, 0.25f), lift: 0.008f);
        surface.AddDecal(m, squareOutline, 0.082f, 0.549f, new(0.036f, 0.0055f), second, lift: 0.011f);
        foreach (var y in (ReadOnlySpan<float>)[0.560f, 0.490f, 0.420f]) AddButton(m, surface, 0, y, pipingColour);
    }

    static readonly Outline heart = Outline.ParsePath("M 0 0.9 Q -1.2 0 -0.9 -0.55 Q -0.5 -1.1 0 -0.45 Q 0.5 -1.1 0.9 -0.55 Q 1.2 0 0 0.9 Z"),
        moon = Outline.ParsePath("M 0.3 -1 Q -1.1 -0.8 -0.9 0.2 Q -0.6 1.1 0.6 0.8 Q -0.3 0.5 -0.3 -0.1 Q -0.3 -0.7 0.3 -1 Z");
}
