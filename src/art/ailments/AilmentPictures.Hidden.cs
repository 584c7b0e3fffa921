using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

// Pictures for ailments that haven't been diagnosed yet. They only show the affected part of the body.
static partial class AilmentPictures
{
    static KeyValuePair<string, Action<ShapeBuilder>>[] undiagnosedAilments =>
        [new("Bone", Bone), new("Brain", Brain), new("Ear", Ear), new("Lungs", Lungs), new("Kidneys", Kidneys)];

    static void Bone(ShapeBuilder m) => m.RotatedZ(0, 0, 0, degrees: -38, leaning =>
    {
        var bone = leaning.CreateSdf(Hex(0xFFF8E8));
        bone.Capsule(new(0, 0.12f, 0), new(0, 0.4f, 0), 0.08f, 0.08f, blend: 0);
        foreach (var side in Sides)
            foreach (var y in (ReadOnlySpan<float>)[0.085f, 0.435f]) bone.Ellipsoid(new(side * 0.08f, y, 0), new(0.09f, 0.082f, 0.08f), blend: 0.02f);
        bone.AddTo(leaning);
    });

    static void Brain(ShapeBuilder m)
    {
        var brain = m.CreateSdf(Hex(0xFFA3BE));
        foreach (var side in Sides)
        {
            brain.Ellipsoid(new(side * 0.1f, 0.26f, 0), new(0.13f, 0.145f, 0.14f), blend: 0.004f);
            for (var i = 0; i < 6; i++)
            {
                var (sin, cos) = MathF.SinCos(0.1f + i * 0.52f);
                brain.Ellipsoid(new(side * (0.03f + sin * 0.185f), 0.255f + cos * 0.16f, -0.01f), new(0.068f, 0.062f, 0.085f), blend: 0.006f);
            }
            brain.CapsuleChain(blend: 0.004f, (side * 0.045f, 0.35f, -0.13f, 0.036f), (side * 0.12f, 0.33f, -0.125f, 0.036f),
                (side * 0.11f, 0.255f, -0.135f, 0.036f), (side * 0.05f, 0.24f, -0.14f, 0.034f), (side * 0.08f, 0.165f, -0.125f, 0.034f));
        }
        brain.Capsule(new(0, 0.12f, 0.02f), new(0, 0.02f, 0.02f), 0.066f, 0.05f, blend: 0.02f);
        brain.AddTo(m);
    }

    static void Ear(ShapeBuilder m)
    {
        var ear = new SdfModel(m, new(-0.3f, -0.06f, -0.24f), new(0.3f, 0.6f, 0.1f), cellSize: 0.026f) { Colour = PersonColours.Skins[0], HollowShade = Speakers.skinShade };
        ear.Ellipsoid(new(0.01f, 0.33f, 0.02f), new(0.175f, 0.195f, 0.075f), blend: 0);
        ear.Ellipsoid(new(-0.03f, 0.13f, 0.01f), new(0.11f, 0.125f, 0.07f), blend: 0.04f);
        Speakers.AddSmoothChain(ear, (-0.11f, 0.3f, -0.05f, 0.036f), (-0.12f, 0.43f, -0.05f, 0.04f), (-0.01f, 0.5f, -0.05f, 0.042f),
            (0.13f, 0.45f, -0.05f, 0.042f), (0.16f, 0.31f, -0.05f, 0.04f), (0.09f, 0.19f, -0.05f, 0.038f), (0.04f, 0.09f, -0.05f, 0.04f));
        Speakers.AddSmoothChain(ear, (-0.04f, 0.39f, -0.06f, 0.028f), (0.045f, 0.37f, -0.06f, 0.03f), (0.04f, 0.27f, -0.06f, 0.028f),
            (-0.03f, 0.22f, -0.06f, 0.028f));
        ear.Tint(new(0, 0.31f, -0.08f), new(0.13f, 0.15f, 0.08f), Hex(0xF08A6E), strength: 0.7f);
        ear.AddTo(m);
    }

    static void Lungs(ShapeBuilder m)
    {
        var pipe = m.CreateSdf(Cream);
        pipe.Capsule(new(0, 0.53f, 0), new(0, 0.37f, 0), 0.042f, 0.042f, blend: 0);
        foreach (var side in Sides) pipe.Capsule(new(0, 0.37f, 0), new(side * 0.11f, 0.29f, 0), 0.038f, 0.03f, blend: 0.01f);
        for (var i = 0; i < 3; i++)
            pipe.Capsule(new(-0.03f, 0.51f - i * 0.055f, -0.02f), new(0.03f, 0.51f - i * 0.055f, -0.02f), 0.032f, 0.032f, blend: 0.002f);
        foreach (var side in Sides)
        {
            var lung = m.CreateSdf(Hex(0xFF9DB4));
            lung.CapsuleChain(blend: 0.03f, (side * 0.12f, 0.4f, 0, 0.06f), (side * 0.155f, 0.28f, 0, 0.1f), (side * 0.17f, 0.12f, 0, 0.125f));
            lung.AddTo(m);
        }
        pipe.AddTo(m);
    }

    static void Kidneys(ShapeBuilder m)
    {
        foreach (var side in Sides)
        {
            m.Rope(radius: 0.022f, Sun, new(side * 0.11f, 0.23f, 0), new(side * 0.06f, 0.13f, 0), new(side * 0.04f, -0.01f, 0));
            var kidney = m.CreateSdf(Hex(0xD9626F));
            Speakers.AddSmoothChain(kidney, (side * 0.13f, 0.38f, 0, 0.085f), (side * 0.205f, 0.27f, 0, 0.095f), (side * 0.14f, 0.15f, 0, 0.085f));
            kidney.Tint(new(side * 0.19f, 0.36f, -0.09f), new(0.06f, 0.07f, 0.05f), White, strength: 0.55f);
            kidney.AddTo(m);
        }
    }
}
