using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;
using static System.Numerics.Matrix4x4;

namespace Wendmoor.Art;

/// <summary>Returns the transform of a moving part, relative to its machine, at the given time in seconds.</summary>
public delegate Matrix4x4 Motion(float time);

public sealed record MovingPart(Shape Shape, Motion Motion)
{
    public MovingPart(Action<ShapeBuilder> model, Motion motion) : this(ShapeBuilder.Build(model), motion) { }

    public static Motion SpinAboutY(float x, float y, float z, float speed) => t => CreateRotationY(t * speed) * CreateTranslation(x, y, z);

    /// <summary>Returns a rotation about the axis that runs from front to back, like that of a windmill's sails.</summary>
    public static Motion SpinAboutZ(float x, float y, float z, float speed) => t => CreateRotationZ(t * speed) * CreateTranslation(x, y, z);

    public static Motion MoveUpAndDown(float x, float y, float z, float height, float speed) => t => CreateTranslation(x, y + (1 - MathF.Cos(t * speed)) * height / 2, z);

    public static Motion SwingSideways(float x, float y, float z, float angle, float speed) => t => CreateRotationZ(MathF.Sin(t * speed) * angle) * CreateTranslation(x, y, z);
}

/// <summary>A position, relative to the centre of the machine, at which steam or other particles appear.</summary>
public sealed record Vent(float X, float Y, float Z, ParticleStyle Particles, bool OnlyWhileWorking = false);

/// <summary>A machine on the map, or anything else with moving parts, such as a carousel.</summary>
public sealed record Machine(float X, float Y, params MovingPart[] Parts)
{
    public Side FrontSide { get; init; } = Side.North;
    public bool FacesViewer { get; init; }

    /// <summary>All parts in the positions that they have before work begins.</summary>
    public StillShape RestingShape => field ??= StillShape.Build(m => { foreach (var part in Parts) m.Add(part.Shape, part.Motion(0)); });

    /// <summary>Whether the parts move at full speed from the start.</summary>
    public bool IsAlwaysRunning { get; init; }

    /// <summary>How fast the parts move while the machine isn't working, as a fraction of their speed at work.</summary>
    public float IdleSpeed { get; init; }

    public Vent[] Vents { get; init; } = [];

    /// <summary>The glasses that show roughly how many vitamins are ready to be collected.</summary>
    public JuiceGlass[] JuiceGlasses { get; init; } = [];

    /// <summary>Whether the moving parts belong to a child of the machine's object instead of the object itself.</summary>
    public bool HasPartsInChildObject { get; init; }

    public (string Name, float X, float Y)[] UserPositions { get; init; } = [];
}

/// <summary>
/// The moving parts of one machine on the map. While they don't move, they belong to the static scenery, so they take no extra time to draw.
/// </summary>
public sealed class MachineAnimator(Machine machine, int quarterTurns) : MovingModel
{
    const float BounceSeconds = 0.45f;

    readonly Matrix4x4 rotation = CreateRotationY(quarterTurns * MathF.PI / 2);
    readonly float[] glassLevels = new float[machine.JuiceGlasses.Length];
    StillModel? restingModel;
    readonly List<(Vent Vent, Particles Particles)> vents = [];
    float motionTime;
    double bouncedAt = -10;

    public bool IsWorking { get; set; } = machine.IsAlwaysRunning;

    public override float Radius => 2.5f;

    float Speed => IsWorking ? 1 : machine.IdleSpeed;

    bool IsMoving => Speed > 0 || Engine.Current.Clock.Time - bouncedAt < BounceSeconds;

    /// <summary>
    /// Plays an animation by name. If the name ends with "Click", the machine stops and jumps a little. Otherwise, it starts if the name contains
    /// "Work" or ends with "_Anim", and stops if it doesn't.
    /// </summary>
    public void Play(string state)
    {
        var isClick = state.EndsWith("click", StringComparison.OrdinalIgnoreCase);
        IsWorking = !isClick && (state.Contains("Work", StringComparison.OrdinalIgnoreCase) || state.EndsWith("_Anim", StringComparison.OrdinalIgnoreCase));
        if (isClick) Bounce();
    }

    /// <summary>Makes the machine jump a little, whatever it is doing.</summary>
    public void Bounce() => bouncedAt = Engine.Current.Clock.Time;

    /// <param name="level">How full the glass is, from 0 to 1, or <see cref="JuiceGlass.LockedLevel"/>.</param>
    public void SetGlassLevel(int glassIndex, float level)
    {
        if ((uint)glassIndex < (uint)glassLevels.Length) glassLevels[glassIndex] = level;
    }

    /// <summary>
    /// Returns the position of the lamp on the lid of a glass, in world coordinates, or the machine's position if there is no such glass.
    /// </summary>
    public Vector3 GetGlassTop(int glassIndex) =>
        (uint)glassIndex < (uint)glassLevels.Length ? Vector3.Transform(machine.JuiceGlasses[glassIndex].Top, rotation) + Object.WorldPosition : Object.WorldPosition;

    protected override void OnStarted()
    {
        if (machine is { IsAlwaysRunning: false, IdleSpeed: 0 }) restingModel = Object.Add(new StillModel(machine.RestingShape, quarterTurns));
        // Start at a random point of the motion, so that neighbouring machines of the same kind don't move in step.
        if (machine.IdleSpeed > 0) motionTime = Engine.Current.VisualRandom.Between(0, 20f);
        foreach (var vent in machine.Vents)
            vents.Add((vent, new SceneObject("vent", Object) { Position = Vector3.Transform(new Vector3(vent.X, vent.Y, vent.Z), rotation) }.Add(new Particles(vent.Particles))));
    }

    protected override void OnFrame()
    {
        if (restingModel is not null) restingModel.Enabled = !IsMoving;
        motionTime = Speed > 0 ? Clock.GetPhase(motionTime + Engine.Current.Clock.Delta * Speed) : 0;
        foreach (var (vent, particles) in vents)
            if ((IsWorking || !vent.OnlyWhileWorking) != particles.IsEmitting)
                if (particles.IsEmitting) particles.Stop(); else particles.Play();
    }

    public override void Draw(IMovingBatch batch, float stepFraction)
    {
        if (restingModel is { Enabled: true }) return;
        var clock = Engine.Current.Clock;
        var lag = (1 - stepFraction) * clock.Delta;
        var time = MathF.Max(0, motionTime - lag * Speed);
        var secondsSinceBounce = (float)(clock.Time - lag - bouncedAt);
        var jump = secondsSinceBounce is > 0 and < BounceSeconds ? MathF.Sin(secondsSinceBounce / BounceSeconds * MathF.PI) * 0.12f : 0;
        var transform = rotation * CreateTranslation(0, jump, 0) * GetTransform(stepFraction);
        foreach (var part in machine.Parts) batch.Add(part.Shape, part.Motion(time) * transform);
        for (var i = 0; i < glassLevels.Length; i++) machine.JuiceGlasses[i].Draw(batch, transform, glassLevels[i], Clock.GetPhase(clock.Time - lag));
    }
}
