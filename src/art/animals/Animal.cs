using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;
using static System.MathF;
using static System.Numerics.Matrix4x4;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

public enum AnimalKind { Deer, BlueBird, Bird, Butterfly, Fish }

/// <summary>
/// An animal on the map. Deer and birds can play the animations "walking", "idle" and "skip". With "skip", deer jump and birds fly up.
/// Butterflies always flutter, and a fish leaps out of the water once each time it appears.
/// </summary>
public sealed class Animal(AnimalKind kind) : MovingModel, IFacing
{
    const float SkipSeconds = 0.9f, FlightSeconds = 2.6f, LeapSeconds = 1.3f;

    static readonly Shape deer = ShapeBuilder.Build(DeerBody), deerHead = ShapeBuilder.Build(DeerHead),
        leg = ShapeBuilder.Build(m =>
        {
            m.Lathe(0, -0.42f, 0, [(0.045f, 0), (0.065f, 0.42f)], Hex(0xC98F58), sides: 5);
            m.Cylinder(0, -0.46f, 0, 0.055f, 0.07f, Ink, sides: 5, chamfer: 0);
        }),
        bird = ShapeBuilder.Build(m =>
        {
            m.Ball(0, 0.13f, 0, 0.12f, 0.11f, FirstColourPlaceholder, sides: 8, rings: 5);
            m.Ball(0, 0.12f, -0.05f, 0.09f, 0.08f, White, sides: 7, rings: 4);
            m.Ball(0, 0.27f, -0.08f, 0.085f, 0.08f, FirstColourPlaceholder, sides: 7, rings: 5);
            m.RotatedX(0, 0.26f, -0.15f, degrees: -90, beak => beak.Lathe(0, 0, 0, [(0.03f, 0), (0, 0.08f)], Orange, sides: 5));
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                m.Ball(side * 0.05f, 0.29f, -0.14f, 0.015f, 0.02f, Ink, sides: 4, rings: 2);
                m.Cylinder(side * 0.04f, 0, 0, 0.012f, 0.06f, Orange, sides: 4, chamfer: 0);
            }
            m.RotatedX(0, 0.14f, 0.09f, degrees: 62, tail => tail.Box(0, 0, 0, 0.09f, 0.18f, 0.03f, FirstColourPlaceholder, bevel: 0));
        }),
        wing = ShapeBuilder.Build(m => m.Ball(0.11f, 0, 0.01f, 0.11f, 0.02f, FirstColourPlaceholder, sides: 7, rings: 3)),
        butterflyWing = ShapeBuilder.Build(m =>
        {
            m.Ball(0.085f, 0, -0.04f, 0.085f, 0.012f, FirstColourPlaceholder, sides: 7, rings: 3);
            m.Ball(0.065f, 0, 0.07f, 0.06f, 0.012f, SecondColourPlaceholder, sides: 6, rings: 3);
        }),
        fish = ShapeBuilder.Build(m =>
        {
            m.Ball(0, 0, 0, 0.12f, 0.11f, Orange, sides: 8, rings: 5);
            m.Ball(0, 0, -0.12f, 0.11f, 0.10f, Orange, sides: 8, rings: 5);
            m.Box(0, -0.10f, 0.17f, 0.03f, 0.20f, 0.13f, Sun, bevel: 0);
            foreach (var side in CommonShapes.PlusMinusOne) m.Ball(side * 0.085f, 0.03f, -0.18f, 0.02f, 0.03f, Ink, sides: 4, rings: 2);
        });

    static Colour FirstColourPlaceholder => BodyParts.FirstColourPlaceholder;
    static Colour SecondColourPlaceholder => BodyParts.SecondColourPlaceholder;

    readonly float phase = Engine.Current.VisualRandom.Between(0f, 9f);
    double skipStartedAt = -10, appearedAt;
    float angle;
    bool isWalking;

    public AnimalKind Kind => kind;

    /// <summary>The direction that the animal turns to face, along x and z.</summary>
    public Vector2 Facing { get; set; } = -Vector2.UnitY;

    public override float Radius => 1.5f;

    public void Play(string state)
    {
        if (state == "skip") skipStartedAt = Engine.Current.Clock.Time;
        else isWalking = state == "walking";
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        appearedAt = Engine.Current.Clock.Time;
    }

    public override void Draw(IMovingBatch batch, float stepFraction)
    {
        var clock = Engine.Current.Clock;
        var now = clock.Time - (1 - stepFraction) * clock.Delta;
        var at = GetTransform(stepFraction).Translation;
        angle += IEEERemainder(Atan2(-Facing.X, -Facing.Y) - angle, Tau) * 0.2f;
        var transform = CreateRotationY(angle) * CreateTranslation(at);
        var time = Clock.GetPhase(now) + phase;
        switch (kind)
        {
            case AnimalKind.Deer: DrawDeer(batch, transform, time, Math.Clamp((float)(now - skipStartedAt) / SkipSeconds, 0, 1)); batch.AddBlobShadow(at, 0.42f); break;
            case AnimalKind.Butterfly: DrawButterfly(batch, transform, time); break;
            case AnimalKind.Fish: DrawFish(batch, transform, Math.Clamp((float)(now - appearedAt) / LeapSeconds, 0, 1)); break;
            default: DrawBird(batch, transform, time, Math.Clamp((float)(now - skipStartedAt) / FlightSeconds, 0, 1), kind == AnimalKind.BlueBird ? Blue : Coral); batch.AddBlobShadow(at, 0.14f); break;
        }
    }

    /// <summary>Adds a deer that stands still, for use in a picture.</summary>
    internal static void StandingDeer(ShapeBuilder m)
    {
        var body = CreateTranslation(0, 0.46f, 0);
        m.Add(deer, body);
        foreach (var x in CommonShapes.PlusMinusOne)
            foreach (var z in (ReadOnlySpan<float>)[-0.26f, 0.28f]) m.Add(leg, CreateTranslation(x * 0.12f, 0.02f, z) * body);
        m.Add(deerHead, CreateTranslation(0, 0.24f, -0.34f) * body);
    }

    void DrawDeer(IMovingBatch batch, in Matrix4x4 transform, float time, float skipProgress)
    {
        var leap = Sin(skipProgress * PI);
        var body = CreateRotationX(leap * 0.3f * Cos(skipProgress * PI)) * CreateTranslation(0, 0.46f + leap * 0.45f + (isWalking ? Abs(Sin(time * 7)) * 0.03f : 0), 0) * transform;
        var swing = isWalking ? Sin(time * 7) * 0.45f : 0;
        batch.Add(deer, body);
        foreach (var (x, z, direction) in (ReadOnlySpan<(float, float, float)>)[(-0.12f, -0.26f, 1), (0.12f, -0.26f, -1), (-0.12f, 0.28f, -1), (0.12f, 0.28f, 1)])
            batch.Add(leg, CreateRotationX(swing * direction + leap * (z < 0 ? 0.9f : -0.9f)) * CreateTranslation(x, 0.02f, z) * body);
        var graze = isWalking || skipProgress is > 0 and < 1 ? 0 : Math.Clamp(Sin(time * 0.7f) * 3 - 1, 0, 1);
        batch.Add(deerHead, CreateRotationX(-graze * 1.5f) * CreateTranslation(0, 0.24f, -0.34f) * body);
    }

    void DrawBird(IMovingBatch batch, in Matrix4x4 transform, float time, float flightProgress, Colour colour)
    {
        // The bird flies in one circle, rising steeply and then coming down more slowly.
        var height = Sin(Sqrt(flightProgress) * PI) * 2.4f;
        var isFlying = flightProgress is > 0 and < 1;
        var hop = isWalking && !isFlying ? Abs(Sin(time * 9)) * 0.10f : 0;
        var peck = isWalking || isFlying ? 0 : Math.Clamp(Sin(time * 2.3f) * 4 - 3, 0, 1) * 0.6f;
        var circle = isFlying ? CreateTranslation(Sin(flightProgress * Tau) * 0.9f, 0, (Cos(flightProgress * Tau) - 1) * 0.9f) : Matrix4x4.Identity;
        var body = CreateScale(1.25f) * CreateRotationX(peck + (isFlying ? 0.5f * Cos(flightProgress * PI) : 0)) * CreateTranslation(0, hop + height, 0) * circle * transform;
        batch.Add(bird, body, colour);
        var flap = isFlying ? Sin(time * 34) * 0.9f : isWalking ? Sin(time * 26) * 0.7f : -1.1f;
        batch.Add(wing, CreateRotationZ(flap) * CreateTranslation(0.08f, 0.17f, 0) * body, colour);
        batch.Add(wing, CreateRotationZ(flap) * CreateRotationY(PI) * CreateTranslation(-0.08f, 0.17f, 0) * body, colour);
    }

    void DrawButterfly(IMovingBatch batch, in Matrix4x4 transform, float time)
    {
        var at = CreateTranslation(Sin(time * 1.3f) * 0.3f, 0.75f + Sin(time * 2.1f) * 0.22f, 0) * transform;
        var (firstColour, secondColour) = phase > 4.5f ? (Pink, Sun) : (Violet, Coral);
        var flap = 0.2f + Abs(Sin(time * 11)) * 1.1f;
        batch.Add(butterflyWing, CreateRotationZ(flap) * at, firstColour, secondColour);
        batch.Add(butterflyWing, CreateRotationZ(flap) * CreateRotationY(PI) * at, firstColour, secondColour);
    }

    static void DrawFish(IMovingBatch batch, in Matrix4x4 transform, float progress)
    {
        if (progress is <= 0 or >= 1) return;
        var (height, along) = (4 * progress * (1 - progress) * 0.95f - 0.12f, 0.55f - progress * 1.1f);
        if (height > 0) batch.Add(fish, CreateRotationX((0.5f - progress) * 2.2f) * CreateTranslation(0, height, along) * transform);
        var splash = progress < 0.5f ? progress * 2 : (1 - progress) * 2;
        for (var i = 0; i < 4 && splash < 0.7f; i++)
            batch.Add(bird, CreateScale(0.12f) * CreateTranslation(Sin(i * 1.6f) * splash * 0.5f, 0.06f + splash * 0.2f, (progress < 0.5f ? 0.55f : -0.55f) + Cos(i * 1.6f) * splash * 0.4f) * transform, White, tint: White);
    }

    static void DeerBody(ShapeBuilder m)
    {
        var coat = Hex(0xD9A06B);
        m.Ball(0, 0.14f, -0.16f, 0.21f, 0.20f, coat, sides: 9, rings: 6);
        m.Ball(0, 0.15f, 0.18f, 0.22f, 0.21f, coat, sides: 9, rings: 6);
        m.Ball(0, 0.06f, 0.02f, 0.18f, 0.15f, Cream, sides: 8, rings: 5);
        m.Ball(0, 0.28f, 0.38f, 0.075f, 0.085f, White, sides: 6, rings: 4);
        for (var i = 0; i < 6; i++) m.Ball(i % 2 * 0.16f - 0.08f, 0.335f - i % 2 * 0.005f, -0.10f + i * 0.075f, 0.032f, 0.018f, Cream, sides: 5, rings: 2);
    }

    static void DeerHead(ShapeBuilder m)
    {
        var coat = Hex(0xD9A06B);
        m.RotatedX(0, -0.06f, 0.04f, degrees: -24, neck => neck.Lathe(0, 0, 0, [(0.13f, 0), (0.09f, 0.34f)], coat, sides: 8));
        m.Ball(0, 0.36f, -0.14f, 0.15f, 0.14f, coat, sides: 9, rings: 6);
        m.Ball(0, 0.31f, -0.28f, 0.09f, 0.08f, Cream, sides: 7, rings: 5);
        m.Ball(0, 0.34f, -0.365f, 0.035f, 0.03f, Ink, sides: 5, rings: 3);
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.Ball(side * 0.10f, 0.40f, -0.235f, 0.026f, 0.04f, Ink, sides: 5, rings: 3);
            m.RotatedZ(side * 0.13f, 0.44f, -0.08f, degrees: side * -62, ear => ear.Ball(0, 0.09f, 0, 0.05f, 0.11f, coat, sides: 6, rings: 4));
            m.RotatedZ(side * 0.06f, 0.46f, -0.08f, degrees: side * -20, antler =>
            {
                antler.Cylinder(0, 0, 0, 0.022f, 0.26f, WoodDark, sides: 5, chamfer: 0);
                antler.RotatedZ(0, 0.13f, 0, degrees: side * -48, branch => branch.Cylinder(0, 0, 0, 0.018f, 0.13f, WoodDark, sides: 4, chamfer: 0));
            });
        }
    }
}
