using System.Numerics;
using static System.MathF;

namespace Wendmoor.Art;

/// <summary>
/// Poses of children, as functions of the time in seconds. The movements of their <see cref="Toys"/> are here as well, so that a horse rocks with
/// its rider and a brick moves with the hand that holds it.
/// </summary>
static class ChildAnimations
{
    /// <summary>Returns the pose of a child who skips along and, every now and then, spreads their arms like an aeroplane.</summary>
    public static Pose Run(float t)
    {
        var pose = PersonAnimations.Walk(t * 8.5f) with { Bounce = Abs(Cos(t * 8.5f)) * 0.075f };
        return t % 9 < 5.5f
            ? pose with { Spread = 0.25f + Sin(t * 8.5f) * 0.1f }
            : pose with { Arms = 0, Spread = 1.3f + Sin(t * 4.2f) * 0.08f, Sway = Sin(t * 3.1f) * 0.22f, Face = Mood.Happy };
    }

    /// <summary>Returns the pose of a seated child whose legs swing, because the feet don't reach the floor, and who keeps looking around.</summary>
    public static Pose SitStill(float t)
    {
        var swing = Sin(t * 5.5f) * 0.45f;
        var bounce = t % 11 > 8.5f ? Abs(Sin(t * 8)) * 0.05f : 0;
        return PersonAnimations.Sit(t) with { LeftLeg = 1.25f + swing, RightLeg = 1.25f - swing, Arms = 0.2f, HeadTurn = Sin(t * 1.3f) * 0.7f, Sway = Sin(t * 1.9f) * 0.08f, Bounce = bounce, Gaze = 0.3f };
    }

    /// <summary>Returns the pose of a child who dips a wand into soapy water and then blows bubbles.</summary>
    public static Pose BlowBubbles(float t)
    {
        var cycleTime = t % 4;
        return cycleTime < 0.8f
            ? new Pose { RightArm = 0.5f, LeftArm = 0.7f, Nod = 0.2f, Prop = Prop.SoapWand, Gaze = 0.3f }
            : new Pose { RightArm = 1.75f + Sin(t * 3) * 0.05f, LeftArm = -0.2f, Lean = -0.10f + (cycleTime - 0.8f) * 0.07f, Nod = -0.12f, HeadTurn = Sin(t * 0.8f) * 0.25f, Prop = Prop.SoapWand, Gaze = 0.5f };
    }

    public static Pose TurnCartwheels(float t)
    {
        var progress = t % 1.9f / 1.1f;
        if (progress >= 1) return new Pose { LeftSpread = 2, RightSpread = 2, Bounce = Abs(Sin((progress - 1) * 8)) * 0.06f, Gaze = 1, Face = Mood.Happy };
        // The body turns about the hips, and is upside down on its hands halfway through.
        return new Pose { LeftLeg = 0.5f, RightLeg = -0.5f, Spread = 2.5f, Sway = progress * Tau, Bounce = Sin(progress * PI) * 0.42f, Offset = new(Sin(progress * Tau) * 0.1f, 0, 0), Face = Mood.Happy };
    }

    /// <summary>Returns the pose of a child who hops on the spot and finally turns round once.</summary>
    public static Pose PlayHopscotch(float t)
    {
        var hop = t % 2.4f / 0.4f;
        return new Pose
        {
            LeftLeg = (int)hop % 2 == 0 ? -1.1f : -0.1f, RightLeg = 0.05f, Spread = 0.7f + Abs(Sin(hop * PI)) * 0.6f,
            Bounce = Abs(Sin(hop * PI)) * 0.2f, Twist = hop > 4 ? (hop - 4) * PI : 0, Face = Mood.Happy,
        };
    }

    // Beanbag: a child jumps on it and then falls into it -----------------------------------------------------------------

    public const float BeanbagPeriod = 6.6f, FlopTime = 3.6f;
    const float HopSeconds = 0.6f, BagHeight = 0.42f;

    static float GetHopHeight(float time) => Abs(Sin(time * PI / HopSeconds)) * 0.40f;

    /// <summary>Returns how flat the beanbag is pressed. At 0 it has its usual shape, and at 1 it would be flat on the ground.</summary>
    public static float GetBeanbagSquash(float t)
    {
        var cycleTime = t % BeanbagPeriod;
        if (cycleTime < FlopTime) return 0.30f * Max(0, 1 - GetHopHeight(cycleTime) / 0.12f);
        var timeSinceFlop = cycleTime - FlopTime;
        return 0.36f + 0.20f * Exp(-timeSinceFlop * 3.5f) * Cos(timeSinceFlop * 17);
    }

    public static Pose JumpOntoBeanbag(float t)
    {
        var cycleTime = t % BeanbagPeriod;
        var top = BagHeight * (1 - GetBeanbagSquash(t));
        if (cycleTime < FlopTime)
            return new Pose { Legs = GetHopHeight(cycleTime) * 1.4f, Arms = 0.1f, Spread = 1.1f + GetHopHeight(cycleTime) * 2.4f, Offset = new(0, top + GetHopHeight(cycleTime), 0), Face = Mood.Happy, Gaze = 0.5f };
        var kick = Sin(t * 7) * Max(0, Sin(t * 1.7f)) * 0.5f;
        return new Pose(1.35f + kick, 1.35f - kick) { Spread = 1.7f, Lean = -0.55f, Offset = new(0, top - 0.10f, 0.05f), Posture = Posture.OnFloor, Face = Mood.Happy, Gaze = 0.6f };
    }

    // Rocking horse: it gets wilder and then calms down again -------------------------------------------------------------

    const float SaddleHeight = 0.41f;

    static float GetWildness(float t) => 0.5f + 0.5f * Sin(t * 0.75f);

    /// <summary>Returns how far the horse is tilted backwards, in radians.</summary>
    public static float GetHorseTilt(float t) => Sin(t * 4.4f) * (0.12f + 0.20f * GetWildness(t));

    public static Pose RideRockingHorse(float t)
    {
        var rock = GetHorseTilt(t);
        var isRodeo = GetWildness(t) > 0.72f;
        var pose = PersonAnimations.Sit(t) with
        {
            Arms = 1.15f,
            Legs = 0.85f + rock * 0.8f,
            Lean = -rock * 0.8f,
            Offset = new(0, 0, SaddleHeight * Sin(rock)),
            Bounce = 0.03f + SaddleHeight * (Cos(rock) - 1),
            Gaze = 0.35f,
            Face = isRodeo ? Mood.Happy : null,
        };
        return isRodeo ? pose with { RightArm = 0.1f, RightSpread = 2.2f + Sin(t * 9) * 0.35f } : pose;
    }

    // Bricks: a tower that is built and then falls over -------------------------------------------------------------------

    public const int BrickCount = 5;
    public const float TowerPeriod = 10.6f, CrashTime = 7.6f, BrickSize = 0.19f;
    const float FirstBrickTime = 0.4f, BrickInterval = 1.25f, CarrySeconds = 0.9f, WobbleTime = 6.8f, FallSeconds = 0.55f;

    static readonly Vector3 towerBase = new(0, 0, -0.56f);
    static readonly Vector3[] heapPositions = [new(-0.34f, 0, -0.36f), new(0.36f, 0, -0.42f), new(-0.42f, 0, -0.70f), new(0.40f, 0, -0.78f), new(-0.12f, 0, -0.90f)];

    public static Matrix4x4 GetBrickTransform(int index, float t)
    {
        var cycleTime = t % TowerPeriod;
        var heapPosition = heapPositions[index];
        var towerPosition = towerBase + new Vector3(0, index * BrickSize, 0);
        var radians = index * 0.7f;
        if (cycleTime >= CrashTime)
        {
            var fallProgress = Min(1, (cycleTime - CrashTime) / FallSeconds);
            var at = Vector3.Lerp(towerPosition, heapPosition, fallProgress) with { Y = towerPosition.Y * (1 - fallProgress * fallProgress) };
            return Matrix4x4.CreateTranslation(0, -BrickSize / 2, 0) * Matrix4x4.CreateRotationX(fallProgress * PI) * Matrix4x4.CreateRotationY(radians * fallProgress) * Matrix4x4.CreateTranslation(at + new Vector3(0, BrickSize / 2, 0));
        }
        var carryProgress = Math.Clamp((cycleTime - FirstBrickTime - index * BrickInterval) / CarrySeconds, 0, 1);
        var position = Vector3.Lerp(heapPosition, towerPosition, carryProgress) + new Vector3(0, Sin(carryProgress * PI) * 0.22f, 0);
        if (cycleTime > WobbleTime) position.X += Sin(cycleTime * 15) * 0.014f * index * (cycleTime - WobbleTime);
        return Matrix4x4.CreateRotationY(radians * (1 - carryProgress)) * Matrix4x4.CreateTranslation(position);
    }

    public static Pose BuildTower(float t)
    {
        var cycleTime = t % TowerPeriod;
        var sitting = new Pose { Legs = 1.45f, Posture = Posture.OnFloor, Offset = new(0, 0, 0.14f) };
        if (cycleTime > CrashTime + 0.25f) return sitting with { Arms = 0.1f, Spread = 2.1f + Sin(t * 13) * 0.25f, Bounce = Abs(Sin(t * 8)) * 0.05f, Gaze = 0.9f, Face = Mood.Happy };
        if (cycleTime > WobbleTime) return sitting with { Arms = 0.6f, Spread = 1.5f, Nod = -0.12f };
        var brick = (cycleTime - FirstBrickTime) / BrickInterval;
        var armExtension = brick is >= 0 and < BrickCount && brick % 1 < CarrySeconds / BrickInterval ? Sin(brick % 1 * BrickInterval / CarrySeconds * PI) : 0;
        var reach = 0.8f + armExtension * 0.7f + Max(0, brick) * 0.09f;
        return (int)brick % 2 == 0 ? sitting with { LeftArm = reach, RightArm = 0.5f, Nod = 0.22f - brick * 0.04f } : sitting with { LeftArm = 0.5f, RightArm = reach, Nod = 0.22f - brick * 0.04f };
    }

    // Train: it circles the child who plays with it -----------------------------------------------------------------------

    public const float TrainPeriod = 9, WhistleTime = 6.4f;

    public static float GetTrainAngle(float t) => t * 0.95f;

    public static Pose PlayWithTrain(float t)
    {
        var isWhistling = t % TrainPeriod - WhistleTime is > 0 and < 1.2f;
        var pose = new Pose { Legs = 1.4f + Sin(t * 5) * 0.06f, LeftArm = 0.5f, RightArm = 1.25f, Nod = 0.2f, Twist = GetTrainAngle(t) - PI / 2, Posture = Posture.OnFloor };
        return isWhistling ? pose with { LeftArm = 0.1f, LeftSpread = 2.3f - Abs(Sin(t * 8)) * 0.5f, Nod = -0.1f, Face = Mood.Happy } : pose;
    }

    // Slide: up the ladder, down, and round again -------------------------------------------------------------------------

    public const float SlidePeriod = 8.2f, SlideStart = 2.7f;
    public const float SlideTopHeight = 1.02f, SlideFootHeight = 0.20f, SlideTopZ = 0.50f, SlideFootZ = -0.78f;
    const float ClimbEnd = 1.7f, SitDownEnd = 2.1f, SlideEnd = 3.45f, StopTime = 3.75f, CheerEnd = 4.9f;

    static readonly Vector2[] returnPath = [new(0, -1.35f), new(-0.72f, -1.0f), new(-0.74f, 1.15f), new(0, 1.30f)];

    public static Pose PlayOnSlide(float t)
    {
        var cycleTime = t % SlidePeriod;
        if (cycleTime < ClimbEnd)
        {
            var climbProgress = cycleTime / ClimbEnd;
            var step = Sin(cycleTime * 11);
            return new Pose(0.5f + step * 0.6f, 0.5f - step * 0.6f, 1.6f - step * 0.5f, 1.6f + step * 0.5f) { Offset = new(0, climbProgress * SlideTopHeight, 1.22f - climbProgress * 0.36f), Nod = -0.1f };
        }
        var sitting = new Pose { Legs = 1.45f, Posture = Posture.OnFloor };
        if (cycleTime < SitDownEnd) return sitting with { Arms = 0.9f, Offset = new(0, SlideTopHeight, 0.86f - (cycleTime - ClimbEnd) / (SitDownEnd - ClimbEnd) * (0.86f - SlideTopZ)) };
        if (cycleTime < SlideStart) return sitting with { Arms = 0.9f, Offset = new(0, SlideTopHeight, SlideTopZ), Lean = 0.15f, Gaze = 0.8f };
        var sliding = sitting with { Arms = 0.1f, Spread = 2.2f + Sin(t * 12) * 0.15f, Lean = -0.25f, Gaze = 0.5f, Face = Mood.Happy };
        if (cycleTime < SlideEnd)
        {
            var slideProgress = (cycleTime - SlideStart) / (SlideEnd - SlideStart);
            slideProgress *= slideProgress;
            return sliding with { Offset = new(0, SlideTopHeight + (SlideFootHeight - SlideTopHeight) * slideProgress, SlideTopZ + (SlideFootZ - SlideTopZ) * slideProgress) };
        }
        if (cycleTime < StopTime) return sliding with { Offset = new(0, SlideFootHeight * (1 - (cycleTime - SlideEnd) / (StopTime - SlideEnd)), SlideFootZ - 0.45f * (cycleTime - SlideEnd) / (StopTime - SlideEnd)) };
        if (cycleTime < CheerEnd)
            return new Pose { Spread = 2.1f + Sin(t * 11) * 0.25f, Bounce = Abs(Sin((cycleTime - StopTime) * 5.5f)) * 0.22f, Offset = new(0, 0, returnPath[0].Y), Gaze = 1, Face = Mood.Happy };
        return RunBackToLadder((cycleTime - CheerEnd) / (SlidePeriod - CheerEnd), t);
    }

    static Pose RunBackToLadder(float progress, float t)
    {
        var length = 0f;
        var completedLength = 0f;
        for (var i = 1; i < returnPath.Length; i++) length += Vector2.Distance(returnPath[i - 1], returnPath[i]);
        for (var i = 1; i < returnPath.Length; i++)
        {
            var segmentLength = Vector2.Distance(returnPath[i - 1], returnPath[i]);
            if (completedLength + segmentLength < progress * length && i < returnPath.Length - 1)
            {
                completedLength += segmentLength;
                continue;
            }
            var at = Vector2.Lerp(returnPath[i - 1], returnPath[i], Min(1, (progress * length - completedLength) / segmentLength));
            var direction = returnPath[i] - returnPath[i - 1];
            return Run(t) with { Offset = new(at.X, 0, at.Y), Twist = Atan2(-direction.X, -direction.Y), Gaze = 0 };
        }
        return default;
    }
}
