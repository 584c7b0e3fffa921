using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Models and particles in the maternity ward that come and go, such as balloons, confetti and a yoga mat.</summary>
public static class MaternityEffects
{
    static readonly PerRun<Dictionary<string, StillShape>> shapes = new(static () => []);

    static readonly ParticleStyle Confetti = new()
    {
        Shape = ParticleShape.Petal, ParticlesPerSecond = 14, Duration = 7, Lifetime = new(2.2f, 3.2f), Speed = new(0.25f, 0.5f), Direction = -Vector3.UnitY, Spread = 0.35f, SpawnRadius = 1.3f,
        Size = new(0.09f, 0.14f), EndSizeFactor = 1, Spin = new(-0.8f, 0.8f), Colours = MaternityGarden.RoomColours,
    };

    public static Colour GetBlanketColour(bool isGirl) => isGirl ? Hex(0xFF9DBB) : Hex(0x86BDF7);

    /// <summary>The headlights of the nurses' car. They are a separate model, so that they can be switched off.</summary>
    public static readonly Shape NursesCarHeadlights = ShapeBuilder.Build(m =>
    {
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.Ball(side * 0.40f, 0.62f, -0.74f, 0.13f, 0.12f, White, sides: 9, rings: 5);
            m.Ball(side * 0.41f, 0.62f, -0.79f, 0.11f, 0.10f, Hex(0xFFF08A), sides: 9, rings: 5);
        }
    });

    /// <summary>The hearts that rise above a mother and her baby while they are bonding.</summary>
    public static readonly ParticleStyle BondingHearts = new()
    {
        Shape = ParticleShape.Heart, ParticlesPerSecond = 0.9f, Lifetime = new(1.6f, 2.4f), Speed = new(0.25f, 0.45f), Spread = 0.25f, SpawnRadius = 0.25f, Size = new(0.13f, 0.20f), EndSizeFactor = 0.8f,
        Colours = [Hex(0xFF7F9E), Hex(0xFFA9C1)], IsInFront = true,
    };

    /// <summary>Adds a bunch of balloons to a labour room. Their colour shows whether the baby is a girl or a boy.</summary>
    public static SceneObject AddBalloons(SceneObject room, string tag, int rotation, bool isGirl) =>
        AddModel(room, tag, rotation, 0.75f, 0.85f, isGirl ? "girl" : "boy", m => MaternityFurniture.Balloons(m, isGirl));

    public static void AddConfetti(SceneObject room, string tag, int rotation) =>
        new SceneObject("petals", room) { Position = GetPosition(tag, rotation, 1.6f, 1.8f) with { Y = 1.9f } }.Add(new Particles(Confetti) { DestroysObject = true });

    static readonly Shape cloudBank = ShapeBuilder.Build(m =>
    {
        const int clouds = 11;
        for (var i = 0; i < clouds; i++)
        {
            // The ring of clouds has a gap at the head of the bed, so that the mother can be seen.
            var (sin, cos) = MathF.SinCos((i + 0.5f - clouds / 2f) * 0.47f);
            MaternityFurniture.Cloud(m, sin * 0.78f, 0.24f + 0.10f * (i % 3), cos * -1.12f, 0.27f + 0.05f * (i % 2));
        }
    });

    /// <summary>Surrounds the bed of a labour room with clouds.</summary>
    public static SceneObject AddPrivacyClouds(SceneObject bed, int rotation)
    {
        var clouds = new SceneObject("clouds", bed) { Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, rotation % 2 * MathF.PI / 2), Scale = default };
        clouds.Add(new MovingShapeModel(cloudBank));
        clouds.Add(new CloudMotion());
        return clouds;
    }

    /// <summary>Makes the clouds grow to their full size, and lets them bob up and down.</summary>
    sealed class CloudMotion : Component
    {
        const float GrowSeconds = 1.4f;

        float age;

        protected override void OnFrame()
        {
            age += Engine.Current.Clock.Delta;
            var growth = MathF.Min(1, age / GrowSeconds);
            Object.Scale = new(1 - (1 - growth) * (1 - growth) * (1 - growth));
            Object.Position = Object.Position with { Y = 0.04f * MathF.Sin(age * 1.3f) };
        }
    }

    public static SceneObject AddYogaMat(SceneObject room, Vector3 at, int rotation)
    {
        var mat = new SceneObject("mat", room) { Position = at };
        mat.Add(new StillModel(GetShape("mat", m => MaternityFurniture.YogaMat(m, Hex(0x9FE0C6))), rotation % 2));
        return mat;
    }

    /// <summary>Returns the position of the father's chair in a labour room.</summary>
    public static Vector3 GetFatherSeat(string tag, int rotation) => GetPosition(tag, rotation, 0.38f, 2.6f);

    static Vector3 GetPosition(string tag, int rotation, float x, float z) => BuildableModels.Find(tag)?.GetPosition(x, z, rotation) is { } at ? new(at.X, 0, at.Y) : default;

    static SceneObject AddModel(SceneObject room, string tag, int rotation, float x, float z, string name, Action<ShapeBuilder> model)
    {
        var added = new SceneObject(name, room) { Position = GetPosition(tag, rotation, x, z) };
        added.Add(new StillModel(GetShape(name, model), rotation % 2));
        return added;
    }

    static StillShape GetShape(string name, Action<ShapeBuilder> model)
    {
        if (!shapes.Value.TryGetValue(name, out var shape)) shapes.Value[name] = shape = StillShape.Build(model);
        return shape;
    }
}
