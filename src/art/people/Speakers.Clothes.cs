using System.Numerics;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.Ui;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

// What each of them wears.
public static partial class Speakers
{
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
