using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.Palette;
using static Wendmoor.Art.Speakers;

namespace Wendmoor.Art;

// Hats and scarves. Each head has two colours: the first is that of the hair, and hats and scarves use the second.
static partial class CloseUpHair
{
    static readonly Colour secondColourShade = Hex(0xDDD8DE) with { A = 128 };

    static bool IsHat(Hair kind) => kind is Hair.Cap or Hair.Beanie or Hair.Scarf or Hair.NurseCap or Hair.SurgeonCap or Hair.Turban or Hair.TopHat or Hair.SunHat;

    static void AddHat(ShapeBuilder m, Hair kind, Colour hairColour, Colour hatColour, bool isWoman)
    {
        switch (kind)
        {
            case Hair.Cap:
                AddHairUnderCap(m, hairColour);
                PlaceHat(m, tilt: 0.16f, height: 0.292f, cap =>
                {
                    cap.Lathe(0, 0, 0, [(0.234f, 0), (0.236f, 0.045f), (0.205f, 0.130f), (0.120f, 0.188f), (0, 0.205f)], SecondColourPlaceholder, sides: 14);
                    cap.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.95f) * Matrix4x4.CreateRotationX(-0.34f) * Matrix4x4.CreateTranslation(0, 0.020f, -0.185f), static peak => peak.Ball(0, 0, 0, 0.172f, 0.022f, secondColourShade, sides: 14, rings: 5));
                    cap.Ball(0, 0.205f, 0, 0.022f, 0.014f, secondColourShade, sides: 6, rings: 4);
                    cap.Disc(0, 0.088f, -0.226f, 0.040f, 0.020f, White, sides: 12);
                });
                break;
            case Hair.Beanie:
                AddHairUnderCap(m, hairColour);
                PlaceHat(m, tilt: 0.20f, height: 0.285f, cap =>
                {
                    cap.Lathe(0, 0.02f, 0, [(0.232f, 0), (0.236f, 0.050f), (0.205f, 0.130f), (0.120f, 0.195f), (0, 0.215f)], SecondColourPlaceholder, sides: 14);
                    for (var i = 0; i < 26; i++)
                    {
                        var (sin, cos) = MathF.SinCos(i * MathF.Tau / 26);
                        cap.Ball(sin * 0.238f, 0.025f, cos * 0.238f, 0.031f, 0.044f, secondColourShade, sides: 4, rings: 3);
                    }
                    for (var i = 0; i < 9; i++)
                    {
                        var (sin, cos) = MathF.SinCos(i * 2.4f);
                        cap.Ball(sin * 0.032f, 0.258f + i % 3 * 0.014f, cos * 0.032f, 0.038f, 0.038f, White, sides: 5, rings: 3);
                    }
                });
                break;
            case Hair.Scarf:
                HeadScarf(m, hatColour);
                break;
            case Hair.NurseCap:
                MakeHair(m, Hair.Bob, hairColour, hatColour, isWoman, isBaby: false);
                m.PlaceGroup(Matrix4x4.CreateRotationX(0.12f) * Matrix4x4.CreateTranslation(0, 0.440f, -0.030f), static cap =>
                {
                    cap.Box(0, -0.012f, 0.02f, 0.27f, 0.110f, 0.15f, White, bevel: 0.040f);
                    cap.Box(0, 0.024f, -0.060f, 0.020f, 0.058f, 0.010f, SecondColourPlaceholder, bevel: 0);
                    cap.Box(0, 0.043f, -0.060f, 0.058f, 0.020f, 0.010f, SecondColourPlaceholder, bevel: 0);
                });
                break;
            case Hair.SurgeonCap:
                AddHairUnderCap(m, hairColour);
                var cap = CreateCloth(m, hatColour, new(-0.28f, 0.24f, -0.28f), new(0.28f, 0.52f, 0.14f), cellSize: 0.028f);
                cap.OvalLoft(blend: 0, pleats: 0, (0.285f, 0.222f, 0.218f, 0.014f), (0.318f, 0.226f, 0.222f, 0.014f), (0.372f, 0.244f, 0.236f, 0.020f), (0.430f, 0.206f, 0.200f, 0.026f), (0.470f, 0.110f, 0.110f, 0.030f));
                // These folds make the cap look as if it were gathered by a ribbon.
                for (var i = -5; i <= 5; i++) AddHeadStrand(cap, (i * 15, 32 - MathF.Abs(i) * 0.6f, 0.020f, 0.008f), (i * 15.5f, 46 - MathF.Abs(i) * 0.8f, 0.040f, 0.010f));
                cap.AddTo(m);
                break;
            case Hair.Turban:
                Turban(m, hatColour);
                break;
            case Hair.TopHat:
                MakeHair(m, Hair.Short, hairColour, hatColour, isWoman, isBaby: false);
                m.PlaceGroup(Matrix4x4.CreateRotationX(0.06f) * Matrix4x4.CreateRotationZ(-0.09f) * Matrix4x4.CreateTranslation(0.005f, 0.385f, 0.005f), static hat =>
                {
                    hat.Lathe(0, 0, 0, [(0.20f, 0.004f), (0.300f, 0), (0.318f, 0.016f), (0.300f, 0.030f), (0.190f, 0.026f)], SecondColourPlaceholder, sides: 16);
                    hat.Lathe(0, 0.02f, 0, [(0.196f, 0), (0.190f, 0.10f), (0.204f, 0.190f), (0.194f, 0.206f), (0, 0.210f)], SecondColourPlaceholder, sides: 16);
                    hat.Lathe(0, 0.026f, 0, [(0.198f, 0), (0.202f, 0.028f), (0.197f, 0.060f)], Red, sides: 16);
                });
                break;
            case Hair.SunHat:
                MakeHair(m, Hair.Long, hairColour, hatColour, isWoman, isBaby: false);
                m.PlaceGroup(Matrix4x4.CreateRotationX(0.16f) * Matrix4x4.CreateRotationZ(0.10f) * Matrix4x4.CreateTranslation(0, 0.372f, 0.015f), static hat =>
                {
                    hat.Lathe(0, 0, 0, [(0.20f, 0.030f), (0.370f, -0.018f), (0.392f, -0.006f), (0.370f, 0.006f), (0.205f, 0.046f)], SecondColourPlaceholder, sides: 18);
                    hat.Lathe(0, 0.03f, 0, [(0.222f, 0), (0.215f, 0.075f), (0.155f, 0.138f), (0, 0.158f)], SecondColourPlaceholder, sides: 16);
                    hat.Lathe(0, 0.034f, 0, [(0.227f, 0), (0.227f, 0.020f), (0.223f, 0.042f)], White, sides: 16);
                    for (var i = 0; i < 5; i++)
                    {
                        var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
                        hat.Ball(-0.115f + sin * 0.034f, 0.062f + cos * 0.034f, -0.208f, 0.024f, 0.024f, Pink, sides: 6, rings: 4);
                    }
                    hat.Ball(-0.115f, 0.062f, -0.226f, 0.018f, 0.018f, Sun, sides: 6, rings: 4);
                });
                break;
        }
    }

    /// <summary>Puts a hat on the head, tipped back by <paramref name="tilt"/> radians.</summary>
    internal static void PlaceHat(ShapeBuilder m, float tilt, float height, Action<ShapeBuilder> hat) =>
        m.PlaceGroup(Matrix4x4.CreateRotationX(tilt) * Matrix4x4.CreateTranslation(0, height, 0.010f), hat);

    static void AddHairUnderCap(ShapeBuilder m, Colour hairColour)
    {
        var hair = CreateHair(m, hairColour, bottom: 0.05f, shine: 0);
        hair.Ellipsoid(new(0, 0.240f, 0.050f), new(0.220f, 0.170f, 0.205f), blend: 0);
        AddTempleHair(hair);
        for (var i = 0; i < 4; i++) AddHeadStrand(hair, (4 - i * 12, 50, 0.010f, 0.020f), (-6 - i * 13, 38, 0.010f, 0.018f), (-18 - i * 13, 30 - i * 2, 0.002f, 0.005f));
        hair.AddTo(m);
    }

    /// <summary>Adds a cloth round the head and neck, with folds that meet at a pin.</summary>
    static void HeadScarf(ShapeBuilder m, Colour colour)
    {
        var cloth = CreateCloth(m, colour, new(-0.30f, -0.12f, -0.28f), new(0.30f, 0.50f, 0.14f), cellSize: 0.028f);
        cloth.Ellipsoid(new(0, 0.226f, 0.050f), new(0.244f, 0.232f, 0.236f), blend: 0);
        cloth.Ellipsoid(new(0, 0.000f, 0.000f), new(0.160f, 0.090f, 0.140f), blend: 0.03f);
        foreach (var side in Sides)
        {
            // The edge of the cloth frames the face.
            AddHeadStrand(cloth, (side * 2, 50, 0.014f, 0.022f), (side * 38, 42, 0.014f, 0.022f), (side * 62, 16, 0.012f, 0.022f), (side * 62, -14, 0.012f, 0.022f), (side * 44, -44, 0.010f, 0.022f), (side * 8, -62, 0.010f, 0.022f));
            AddHeadStrand(cloth, (side * 4, 68, 0.030f, 0.014f), (side * 56, 52, 0.030f, 0.016f), (side * 80, 14, 0.028f, 0.016f), (side * 76, -24, 0.022f, 0.014f));
        }
        cloth.CapsuleChain(blend: 0.006f, (-0.160f, 0.050f, -0.040f, 0.026f), (-0.080f, 0.000f, -0.140f, 0.028f), (0.030f, 0.000f, -0.160f, 0.026f), (0.116f, 0.036f, -0.130f, 0.018f));
        cloth.CapsuleChain(blend: 0.006f, (-0.170f, 0.000f, -0.030f, 0.024f), (-0.090f, -0.050f, -0.120f, 0.028f), (0.030f, -0.050f, -0.145f, 0.026f), (0.124f, 0.026f, -0.130f, 0.016f));
        cloth.CapsuleChain(blend: 0.006f, (0.170f, -0.030f, -0.030f, 0.022f), (0.150f, 0.000f, -0.090f, 0.022f), (0.120f, 0.030f, -0.130f, 0.014f));
        cloth.AddTo(m);
        m.Ball(0.120f, 0.034f, -0.152f, 0.016f, 0.016f, Gold, sides: 7, rings: 5);
    }

    /// <summary>Adds a turban that is wound from bottom to top. Its turns slope alternately to one side and the other.</summary>
    static void Turban(ShapeBuilder m, Colour colour)
    {
        var cloth = CreateCloth(m, colour, new(-0.32f, 0.22f, -0.32f), new(0.32f, 0.58f, 0.12f), cellSize: 0.028f);
        cloth.Ellipsoid(new(0, 0.360f, 0.030f), new(0.236f, 0.160f, 0.230f), blend: 0);
        for (var i = 0; i < 6; i++)
        {
            var side = i % 2 == 0 ? 1 : -1;
            var halfWidth = 0.236f - i * i * 0.0046f;
            var y = 0.318f + i * 0.028f;
            AddSmoothChain(cloth, (-halfWidth * 0.90f, y - side * 0.034f, 0.100f, 0.026f), (-halfWidth, y - side * 0.034f, 0.000f, 0.032f), (-halfWidth * 0.72f, y - side * 0.022f, -0.140f, 0.033f), (0, y, -0.214f + i * 0.007f, 0.033f),
                (halfWidth * 0.72f, y + side * 0.022f, -0.140f, 0.033f), (halfWidth, y + side * 0.034f, 0.000f, 0.032f), (halfWidth * 0.90f, y + side * 0.034f, 0.100f, 0.026f));
        }
        cloth.AddTo(m);
        m.PlaceGroup(Matrix4x4.CreateTranslation(0, 0.395f, -0.238f), static pin =>
        {
            pin.Ball(0, 0, 0, 0.034f, 0.042f, Gold, sides: 8, rings: 6);
            pin.Ball(0, 0, -0.020f, 0.022f, 0.028f, Red, sides: 7, rings: 5);
            pin.PlaceGroup(Matrix4x4.CreateRotationZ(-0.10f) * Matrix4x4.CreateTranslation(0.006f, 0.115f, 0.01f), static plume => plume.Ball(0, 0, 0, 0.032f, 0.095f, White, sides: 7, rings: 5));
        });
    }
}
