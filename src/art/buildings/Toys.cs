using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static System.Numerics.Matrix4x4;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>One of the playground's toys. The toy and the child that plays with it have the same origin.</summary>
/// <param name="StaticPart">The part that doesn't move, or null if all of the toy moves.</param>
/// <param name="MovingParts">The parts that move in time with the child's animation.</param>
/// <param name="Sound">The sound that the toy makes once every <paramref name="SoundInterval"/> seconds, <paramref name="SoundTime"/> seconds
/// after the beginning of each interval. Both times are for the normal speed of the child's animation.</param>
public sealed record ToyModel(string ChildAnimation, StillShape? StaticPart, MovingPart[] MovingParts, string Sound, float SoundInterval, float SoundTime);

/// <summary>The playground's toys. Type 1 is a beanbag, 2 a rocking horse, 3 bricks, 4 a wooden train, and 5 a slide.</summary>
public static class Toys
{
    static readonly Lazy<ToyModel>[] models = [new(Beanbag), new(Horse), new(Bricks), new(Train), new(Slide)];

    public static int Count => models.Length;

    public static ToyModel Get(int type) => models[Math.Clamp(type, 1, models.Length) - 1].Value;

    static ToyModel Beanbag() => new("Playroom_beanbag", StaticPart: null,
    [
        new(m =>
        {
            m.Lathe(0, 0, 0, [(0.36f, 0), (0.47f, 0.10f), (0.45f, 0.24f), (0.30f, 0.37f), (0, 0.42f)], WithVariableHue(Violet), sides: 14);
            foreach (var turn in (ReadOnlySpan<float>)[0, 72, 144, 216, 288]) m.PlaceGroup(0, 0, 0, turn, seam => seam.Ball(0.44f, 0.20f, 0, 0.045f, 0.11f, WithVariableHue(Lighten(Violet)), sides: 6, rings: 4));
        }, static t => ChildAnimations.GetBeanbagSquash(t) is var squash ? CreateScale(1 + squash * 0.45f, 1 - squash, 1 + squash * 0.45f) : default),
    ], "Beanbag", ChildAnimations.BeanbagPeriod, ChildAnimations.FlopTime);

    static ToyModel Horse() => new("Playroom_horse", StaticPart: null,
    [
        new(m =>
        {
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                for (var i = -3; i <= 3; i++) m.RotatedX(side * 0.17f, 0.02f + i * i * 0.012f, i * 0.125f, degrees: 90 - i * 9, runner => runner.Box(0, -0.07f, 0, 0.06f, 0.145f, 0.06f, WithVariableHue(Red), bevel: 0));
                foreach (var end in CommonShapes.PlusMinusOne) m.RotatedZ(side * 0.17f, 0.06f, end * 0.20f, degrees: side * 12, leg => leg.Cylinder(0, 0, 0, 0.045f, 0.24f, Wood, sides: 6, chamfer: 0));
            }
            m.PlaceGroup(CreateScale(0.62f, 1, 1) * CreateTranslation(0, 0.30f, 0.01f), body => body.Ball(0, 0, 0, 0.30f, 0.12f, Wood, sides: 10, rings: 6));
            m.Box(0, 0.375f, 0.03f, 0.24f, 0.055f, 0.24f, WithVariableHue(Red), bevel: 0.02f);
            m.RotatedX(0, 0.31f, -0.20f, degrees: -24, neck =>
            {
                neck.Cylinder(0, 0, 0, 0.075f, 0.34f, Wood, sides: 8, chamfer: 0);
                neck.Box(0, 0.06f, 0.075f, 0.05f, 0.34f, 0.07f, Cream, bevel: 0.01f);
            });
            m.RotatedX(0, 0.62f, -0.33f, degrees: -65, head => head.PlaceGroup(CreateScale(0.8f, 1.35f, 0.95f), muzzle => muzzle.Ball(0, 0.05f, 0, 0.105f, 0.11f, Wood, sides: 8, rings: 5)));
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                m.Lathe(side * 0.05f, 0.70f, -0.30f, [(0.03f, 0), (0, 0.10f)], WoodDark, sides: 5);
                m.Ball(side * 0.078f, 0.66f, -0.41f, 0.018f, 0.022f, Ink, sides: 5, rings: 3);
            }
            m.Pipe(0, 0.56f, -0.26f, 0.022f, 0.32f, WithVariableHue(Sun), sides: 6);
            m.RotatedX(0, 0.34f, 0.28f, degrees: 40, tail => tail.Ball(0, 0.12f, 0, 0.05f, 0.15f, Cream, sides: 6, rings: 4));
        }, static t => CreateRotationX(ChildAnimations.GetHorseTilt(t))),
    ], "Horse", SoundInterval: 8.4f, SoundTime: 1);

    static ToyModel Bricks()
    {
        Colour[] colours = [Blue, Sun, Coral, Mint, Violet];
        return new("Playroom_bricks", StillShape.Build(static m =>
        {
            m.Cylinder(0, 0, -0.36f, 0.86f, 0.02f, Lighten(Coral, 0.55f), sides: 24, chamfer: 0);
            m.Cylinder(0, 0, -0.36f, 0.78f, 0.026f, Lighten(Coral, 0.8f), sides: 24, chamfer: 0);
        }), [.. Enumerable.Range(0, ChildAnimations.BrickCount).Select(i => new MovingPart(m =>
        {
            m.Box(0, 0, 0, ChildAnimations.BrickSize, ChildAnimations.BrickSize, ChildAnimations.BrickSize, colours[i], bevel: 0.02f);
            m.BothSides(face => face.Plate(0, 0.05f, -ChildAnimations.BrickSize / 2 - 0.003f, 0.09f, 0.09f, Lighten(colours[i], 0.7f)));
        }, t => ChildAnimations.GetBrickTransform(i, t)))], "Bricks", ChildAnimations.TowerPeriod, ChildAnimations.CrashTime);
    }

    const float TrackRadius = 0.66f;

    static ToyModel Train() => new("Playroom_bricks2", StillShape.Build(static m =>
    {
        m.Cylinder(0, 0, 0, 0.96f, 0.02f, Lighten(Blue, 0.5f), sides: 26, chamfer: 0);
        m.Cylinder(0, 0, 0, 0.88f, 0.026f, Lighten(Blue, 0.75f), sides: 26, chamfer: 0);
        for (var i = 0; i < 18; i++) m.PlaceGroup(0, 0.026f, 0, degrees: i * 20, sleeper => sleeper.Box(TrackRadius, 0, 0, 0.24f, 0.02f, 0.07f, WoodDark, bevel: 0));
        foreach (var rail in CommonShapes.PlusMinusOne) m.Lathe(0, 0.045f, 0, [(TrackRadius + rail * 0.07f - 0.014f, 0), (TrackRadius + rail * 0.07f - 0.014f, 0.022f), (TrackRadius + rail * 0.07f + 0.014f, 0.022f), (TrackRadius + rail * 0.07f + 0.014f, 0)], Steel, sides: 30, smooth: false);
    }),
    [
        new(m => m.PlaceGroup(TrackRadius, 0.07f, 0, degrees: 0, engine =>
        {
            Wheels(engine);
            engine.Box(0, 0.05f, 0.01f, 0.17f, 0.05f, 0.32f, Red, bevel: 0.01f);
            engine.TippedForward(0, 0.15f, 0.02f, boiler => boiler.Cylinder(0, 0, 0, 0.065f, 0.17f, Red, sides: 10));
            engine.Box(0, 0.09f, 0.10f, 0.16f, 0.19f, 0.13f, Blue, bevel: 0.015f);
            engine.Box(0, 0.28f, 0.10f, 0.20f, 0.03f, 0.17f, Sun, bevel: 0.01f);
            engine.Lathe(0, 0.20f, -0.10f, [(0.022f, 0), (0.022f, 0.06f), (0.045f, 0.11f), (0, 0.11f)], Ink, sides: 8, smooth: false);
        }), static t => CreateRotationY(ChildAnimations.GetTrainAngle(t))),
        Wagon(index: 1, Sun, Mint),
        Wagon(index: 2, Mint, Coral),
    ], "Train", ChildAnimations.TrainPeriod, ChildAnimations.WhistleTime);

    static MovingPart Wagon(int index, Colour boxColour, Colour loadColour) => new(m => m.PlaceGroup(TrackRadius, 0.07f, 0, degrees: 0, wagon =>
    {
        Wheels(wagon);
        wagon.Box(0, 0.05f, 0, 0.17f, 0.09f, 0.25f, boxColour, bevel: 0.015f);
        wagon.PlaceGroup(0, 0.13f, 0, degrees: 20 * index, brick => brick.Box(0, 0, 0, 0.11f, 0.09f, 0.11f, loadColour, bevel: 0.012f));
    }), t => CreateRotationY(ChildAnimations.GetTrainAngle(t) - index * 0.50f));

    static void Wheels(ShapeBuilder m)
    {
        foreach (var side in CommonShapes.PlusMinusOne)
            foreach (var end in CommonShapes.PlusMinusOne) m.Pipe(side * 0.075f, 0.04f, end * 0.09f, 0.04f, 0.03f, Ink, sides: 8);
    }

    static ToyModel Slide() => new("Playroom_slide", StillShape.Build(static m =>
    {
        const float Width = 0.50f, Deck = ChildAnimations.SlideTopHeight - 0.04f;
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            foreach (var z in (ReadOnlySpan<float>)[0.58f, 0.94f]) m.Box(side * 0.29f, 0, z, 0.07f, 1.42f, 0.07f, Blue, bevel: 0.02f);
            m.Box(side * 0.29f, 1.24f, 0.76f, 0.05f, 0.05f, 0.40f, Sun, bevel: 0.01f);
            m.RotatedX(side * 0.25f, 0, 1.18f, degrees: -13, rail => rail.Box(0, 0, 0, 0.05f, 1.05f, 0.05f, Blue, bevel: 0.01f));
        }
        m.Box(0, Deck - 0.05f, 0.76f, 0.58f, 0.06f, 0.42f, Wood, bevel: 0.02f);
        for (var i = 1; i < 5; i++) m.Box(0, i * 0.20f, 1.18f - i * 0.046f, Width, 0.045f, 0.06f, White, bevel: 0.01f);
        // The top of the slide has a striped roof.
        for (var i = 0; i < 4; i++)
            foreach (var side in CommonShapes.PlusMinusOne) m.RotatedZ(side * 0.17f, 1.53f, 0.61f + i * 0.105f, degrees: side * 62, plank => plank.Box(0, -0.20f, 0, 0.035f, 0.42f, 0.105f, i % 2 == 0 ? Coral : Cream, bevel: 0));
        var rise = ChildAnimations.SlideTopHeight - ChildAnimations.SlideFootHeight;
        var run = ChildAnimations.SlideTopZ - ChildAnimations.SlideFootZ;
        var length = MathF.Sqrt(rise * rise + run * run) + 0.06f;
        var lean = float.RadiansToDegrees(MathF.Atan2(run, rise));
        m.RotatedX(0, ChildAnimations.SlideFootHeight - 0.03f, ChildAnimations.SlideFootZ, lean, chute =>
        {
            chute.Box(0, 0, 0.03f, Width, length, 0.05f, Sun, bevel: 0.01f);
            foreach (var side in CommonShapes.PlusMinusOne) chute.Box(side * 0.26f, 0, -0.03f, 0.055f, length, 0.17f, Orange, bevel: 0.02f);
        });
        m.Box(0, 0.06f, ChildAnimations.SlideFootZ - 0.16f, Width, 0.09f, 0.36f, Sun, bevel: 0.02f);
        m.Cylinder(0, 0, -1.28f, 0.46f, 0.025f, Lighten(Mint, 0.35f), sides: 20, chamfer: 0);
    }), [], "Slide", ChildAnimations.SlidePeriod, ChildAnimations.SlideStart);

    /// <summary>Adds a toy and a child playing with it, for pictures.</summary>
    internal static void AddWithChild(ShapeBuilder m, int type, float x, float z, int quarterTurns, float time, PersonLook child) => m.PlaceGroup(x, 0, z, degrees: quarterTurns * 90, group =>
    {
        var toy = Get(type);
        if (toy.StaticPart is { } still) group.Add(still.UnculledShape, Identity);
        foreach (var part in toy.MovingParts) group.Add(part.Shape, part.Motion(time));
        var pose = PersonAnimations.Find(toy.ChildAnimation)!(time);
        group.Add(Portraits.BuildPerson(child, pose, Mood.Happy), CreateTranslation(pose.Offset));
    });
}
