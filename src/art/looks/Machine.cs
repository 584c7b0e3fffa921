using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;
using static System.Numerics.Matrix4x4;

namespace Wendmoor.Art;

/// <summary>Returns the position of a moving part after the machine has worked for this many seconds.</summary>
public delegate Matrix4x4 Motion(float time);

public sealed record MovingPart(Shape Shape, Motion Motion)
{
    public MovingPart(Action<ShapeBuilder> model, Motion motion) : this(ShapeBuilder.Build(model), motion) { }

    /// <summary>Returns a rotation about a vertical axis.</summary>
    public static Motion Spin(float x, float y, float z, float pace) => t => CreateRotationY(t * pace) * CreateTranslation(x, y, z);

    /// <summary>Returns a rotation about the axis that leads from front to back, like that of a windmill's sails.</summary>
    public static Motion Roll(float x, float y, float z, float pace) => t => CreateRotationZ(t * pace) * CreateTranslation(x, y, z);

    public static Motion Bob(float x, float y, float z, float height, float pace) => t => CreateTranslation(x, y + (1 - MathF.Cos(t * pace)) * height / 2, z);

    public static Motion Slide(float x, float y, float z, float width, float pace) => t => CreateTranslation(x + MathF.Sin(t * pace) * width, y, z);

    public static Motion Swing(float x, float y, float z, float angle, float pace) => t => CreateRotationZ(MathF.Sin(t * pace) * angle) * CreateTranslation(x, y, z);
}

/// <summary>A point from which steam or other particles rise, relative to the centre of the machine.</summary>
/// <param name="OnlyAtWork">Whether the effect is only visible while the machine is at work. Otherwise it is always visible.</param>
public sealed record Vent(float X, float Y, float Z, ParticleLook Look, bool OnlyAtWork = false);

/// <summary>The moving parts of an object on the map, such as a laboratory machine or a carousel.</summary>
public sealed record Machine(float X, float Y, params MovingPart[] Parts)
{
    public Side Faces { get; init; } = Side.North;
    public bool TowardsViewer { get; init; }

    /// <summary>All parts in the positions that they have before work begins.</summary>
    public StillShape AtRest => field ??= StillShape.Of(m => { foreach (var part in Parts) m.Add(part.Shape, part.Motion(0)); });

    /// <summary>Whether the parts move at full speed from the start.</summary>
    public bool NeverRests { get; init; }

    /// <summary>How fast the parts move between two jobs, as a fraction of their speed at work. At 0, they stand still and take no time to draw.</summary>
    public float IdlePace { get; init; }

    public Vent[] Vents { get; init; } = [];

    /// <summary>The glasses that show how many vitamins there are to collect.</summary>
    public Tube[] Tubes { get; init; } = [];

    /// <summary>Whether the moving parts belong to the machine's first child object instead of the machine itself.</summary>
    public bool WorksInChild { get; init; }

    public (string Name, float X, float Y)[] Places { get; init; } = [];
}

/// <summary>
/// The moving parts of one machine on the map. While they don't move, they belong to the static scenery, so they take no extra time to draw.
/// </summary>
public sealed class Works(Machine machine, int turn) : MovingModel
{
    const float ClickSeconds = 0.45f;

    readonly Matrix4x4 turned = CreateRotationY(turn * MathF.PI / 2);
    readonly float[] filled = new float[machine.Tubes.Length];
    StillModel? resting;
    readonly List<(Vent Vent, Particles Particles)> vents = [];
    float worked;
    double clicked = -10;

    public bool IsWorking { get; set; } = machine.NeverRests;

    public override float Reach => 2.5f;

    float Pace => IsWorking ? 1 : machine.IdlePace;

    bool IsMoving => Pace > 0 || Engine.Current.Clock.Time - clicked < ClickSeconds;

    /// <summary>
    /// Plays an animation by name. If the name ends with "Click", the machine stops and jumps a little. Otherwise, it works if the name contains
    /// "Work" or ends with "_Anim", and stops if it doesn't.
    /// </summary>
    public void Play(string state)
    {
        var isClick = state.EndsWith("click", StringComparison.OrdinalIgnoreCase);
        IsWorking = !isClick && (state.Contains("Work", StringComparison.OrdinalIgnoreCase) || state.EndsWith("_Anim", StringComparison.OrdinalIgnoreCase));
        if (isClick) Hop();
    }

    /// <summary>Makes the machine jump a little, whatever it is doing.</summary>
    public void Hop() => clicked = Engine.Current.Clock.Time;

    /// <param name="level">How full the glass is, from 0 to 1, or <see cref="Tube.Locked"/>.</param>
    public void Fill(int tube, float level)
    {
        if ((uint)tube < (uint)filled.Length) filled[tube] = level;
    }

    /// <summary>Returns the top of a glass, in world coordinates.</summary>
    public Vector3 TopOf(int tube) =>
        (uint)tube < (uint)filled.Length ? Vector3.Transform(machine.Tubes[tube].Top, turned) + Object.WorldPosition : Object.WorldPosition;

    protected override void OnStarted()
    {
        if (machine is { NeverRests: false, IdlePace: 0 }) resting = Object.Add(new StillModel(machine.AtRest, turn));
        // Start at a random point of the motion, so that neighbouring machines of the same kind don't move in step.
        if (machine.IdlePace > 0) worked = Engine.Current.LooksChance.Between(0, 20f);
        foreach (var vent in machine.Vents)
            vents.Add((vent, new SceneObject("vent", Object) { Position = Vector3.Transform(new Vector3(vent.X, vent.Y, vent.Z), turned) }.Add(new Particles(vent.Look))));
    }

    protected override void OnFrame()
    {
        if (resting is not null) resting.Enabled = !IsMoving;
        worked = Pace > 0 ? Clock.Phase(worked + Engine.Current.Clock.Delta * Pace) : 0;
        foreach (var (vent, particles) in vents)
            if ((IsWorking || !vent.OnlyAtWork) != particles.IsEmitting)
                if (particles.IsEmitting) particles.Stop(); else particles.Play();
    }

    public override void Draw(IMovingBatch batch, float blend)
    {
        if (resting is { Enabled: true }) return;
        var clock = Engine.Current.Clock;
        var early = (1 - blend) * clock.Delta;
        var time = MathF.Max(0, worked - early * Pace);
        var sinceClick = (float)(clock.Time - early - clicked);
        var jump = sinceClick is > 0 and < ClickSeconds ? MathF.Sin(sinceClick / ClickSeconds * MathF.PI) * 0.12f : 0;
        var place = turned * CreateTranslation(0, jump, 0) * PlaceAt(blend);
        foreach (var part in machine.Parts) batch.Add(part.Shape, part.Motion(time) * place);
        for (var i = 0; i < filled.Length; i++) machine.Tubes[i].Draw(batch, place, filled[i], Clock.Phase(clock.Time - early));
    }
}
