using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.Ui;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.CloseUps;
using static Wendmoor.Art.Palette;
using static Wendmoor.Art.Speakers;

namespace Wendmoor.Art;

// Glasses, masks and beards. Beards have the first of a head's two colours, which is that of the hair. Glasses and masks have the second.
static partial class CloseUpHair
{
    internal static void AddFaceWear(ShapeBuilder m, SdfModel head, FaceWear wear, Colour hairColour, Colour wearColour)
    {
        switch (wear)
        {
            case FaceWear.Glasses:
                foreach (var side in Sides)
                {
                    AddDecal(m, ring, sideDegrees: side * 21, upDegrees: 2, new(0.070f, 0.070f), SecondColourPlaceholder, lift: 0.030f);
                    AddDecal(m, glint, sideDegrees: side * 21 - 6, upDegrees: 8, new(0.014f, 0.018f), White, lift: 0.032f);
                    Capsule(m, new(side * 0.144f, 0.222f, -0.182f), new(side * 0.214f, 0.220f, -0.01f), 0.006f, 0.006f, SecondColourPlaceholder);
                }
                m.Box(0, 0.214f, -0.244f, 0.034f, 0.010f, 0.010f, SecondColourPlaceholder, bevel: 0);
                break;
            case FaceWear.SunGlasses:
                foreach (var side in Sides)
                {
                    AddDecal(m, sunglassLens, sideDegrees: side * 21, upDegrees: 2, new(side * 0.078f, 0.068f), SecondColourPlaceholder, lift: 0.026f);
                    AddDecal(m, sunglassLens, sideDegrees: side * 21, upDegrees: 2, new(side * 0.066f, 0.056f), Hex(0x39364E), lift: 0.030f);
                    AddDecal(m, glint, sideDegrees: side * 21, upDegrees: 4, new(0.040f, 0.040f), Hex(0x7E7BA6), lift: 0.033f);
                    Capsule(m, new(side * 0.150f, 0.238f, -0.180f), new(side * 0.214f, 0.225f, -0.01f), 0.008f, 0.007f, SecondColourPlaceholder);
                }
                m.Box(0, 0.222f, -0.246f, 0.040f, 0.014f, 0.012f, SecondColourPlaceholder, bevel: 0);
                break;
            case FaceWear.Beard:
                var beard = CreateHair(m, hairColour, bottom: -0.12f, shine: 0);
                foreach (var side in Sides)
                {
                    beard.CapsuleChain(blend: 0.005f, (side * 0.196f, 0.210f, -0.030f, 0.018f), (side * 0.190f, 0.130f, -0.066f, 0.036f), (side * 0.150f, 0.052f, -0.110f, 0.040f), (side * 0.104f, -0.010f, -0.126f, 0.010f));
                    beard.CapsuleChain(blend: 0.005f, (side * 0.160f, 0.122f, -0.116f, 0.024f), (side * 0.122f, 0.060f, -0.148f, 0.038f), (side * 0.078f, 0.008f, -0.156f, 0.030f), (side * 0.050f, -0.036f, -0.148f, 0.008f));
                    beard.CapsuleChain(blend: 0.005f, (side * 0.094f, 0.070f, -0.172f, 0.020f), (side * 0.050f, 0.034f, -0.180f, 0.034f), (side * 0.020f, -0.016f, -0.172f, 0.026f), (side * 0.004f, -0.056f, -0.158f, 0.008f));
                }
                Moustache(beard, size: 0.9f);
                beard.AddTo(m);
                break;
            case FaceWear.Moustache:
                var moustache = CreateHair(m, hairColour, bottom: 0.05f, shine: 0);
                Moustache(moustache, size: 1.15f);
                moustache.AddTo(m);
                break;
            case FaceWear.Mask:
                head.AddDecal(m, mask, 0, 0.114f, new(0.150f, 0.084f), Darken(wearColour, 0.22f), lift: 0.007f);
                head.AddDecal(m, mask, 0, 0.116f, new(0.147f, 0.081f), wearColour, lift: 0.010f);
                foreach (var y in (ReadOnlySpan<float>)[0.136f, 0.112f, 0.088f]) head.AddDecal(m, squareOutline, 0, y, new(0.116f, 0.0024f), Darken(wearColour, 0.16f), lift: 0.012f);
                foreach (var side in Sides) Capsule(m, new(side * 0.138f, 0.160f, -0.150f), new(side * 0.214f, 0.215f, 0.000f), 0.006f, 0.006f, White);
                break;
        }
    }

    static void Moustache(SdfModel hair, float size)
    {
        foreach (var side in Sides)
            hair.CapsuleChain(blend: 0.004f, (side * 0.008f, 0.146f, -0.222f, 0.015f * size), (side * 0.050f * size, 0.144f, -0.218f, 0.019f * size), (side * 0.092f * size, 0.126f, -0.200f, 0.013f * size), (side * 0.122f * size, 0.138f, -0.182f, 0.004f));
    }

    static readonly Outline mask = Outline.ParsePath("M -0.98 -0.62 Q -0.4 -0.72 0 -1 Q 0.4 -0.72 0.98 -0.62 Q 1.06 0.1 0.74 0.62 Q 0.36 1 0 1 Q -0.36 1 -0.74 0.62 Q -1.06 0.1 -0.98 -0.62 Z"),
        sunglassLens = Outline.ParsePath("M -0.92 -0.62 Q 0 -0.86 1.06 -0.72 Q 1.10 0.82 0.10 0.86 Q -0.92 0.80 -0.92 -0.62 Z"),
        glint = Outline.ParsePath("M -0.9 0.5 L 0.1 -0.9 L 0.5 -0.9 L -0.5 0.5 Z");
}
