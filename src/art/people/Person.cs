using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.World;

namespace Wendmoor.Art;

/// <summary>
/// A person on the map. Attach it to a scene object, dress it with <see cref="Look"/> and play animations by name. The object's rotation has no
/// effect; set <see cref="Facing"/> instead. People on chairs and beds are drawn at the height of the furniture, whatever the height of their
/// object.
/// </summary>
public sealed class Person : MovingModel
{
    const float TurnSmoothingRate = 11, MaxHeadTurn = 1.15f;

    /// <summary>
    /// How many seconds a person waits after a change of animation before turning to the viewer, unless the player taps them. Somebody who has
    /// only just stopped may be about to walk on.
    /// </summary>
    const float IdleDelay = 0.35f;

    PersonAnimations.Motion animation = PersonAnimations.Find("STAND_IDLE")!;
    readonly float randomTimeOffset = Engine.Current.VisualRandom.Between(0f, 20f);
    double animationStart, lastDrawTime = -1, animationChangedAt, tappedAt = double.NegativeInfinity;
    float angle, targetAngle;
    int tapReaction;
    Posture posture;

    public PersonLook Look { get; set; } = Wardrobe.GetLook(PersonGroup.Patient, race: 0, gender: 0, head: 0, body: 0, legs: 0);

    public Mood Mood { get; set; }

    public Ailment Ailment { get; set; }

    /// <summary>The colour of the blanket that covers the person in bed. If null, there is no blanket.</summary>
    public Colour? BlanketColour { get; set; }

    // PersonSpacing uses these fields to draw people side by side if they would otherwise overlap.
    internal Vector2 SpacingPosition, PushOffset, SideOffset, LastSideOffset;
    internal bool CanStepAside => posture == Posture.Upright && !Animation.Contains("Machine", StringComparison.Ordinal) && !Animation.Contains("Playroom", StringComparison.Ordinal);

    internal bool IsWalking { get; private set; }

    /// <summary>The name of the current animation, as it was given to <see cref="Play"/>.</summary>
    public string Animation { get; private set; } = "STAND_IDLE";

    /// <summary>The speed of the animation, as a multiple of its normal speed. When the speed changes, the motion continues without a jump.</summary>
    public float Speed
    {
        get;
        set
        {
            if (value == field || value <= 0) return;
            var now = Engine.Current.Clock.Time;
            animationStart = now - (now - animationStart) * field / value;
            field = value;
        }
    } = 1;

    public override float Radius => 1.1f;

    /// <summary>
    /// Returns the time in the current animation, in seconds at normal speed. Toys use it to move together with the child that plays with them.
    /// </summary>
    public float GetAnimationTime(float stepFraction) => Clock.GetPhase(Math.Max(0, Engine.Current.Clock.Time - (1 - stepFraction) * Engine.Current.Clock.Delta - animationStart) * Speed);

    /// <summary>The direction that the person turns to face, as (x, z).</summary>
    public Vector2 Facing
    {
        get;
        set
        {
            if (value == default) return;
            field = value;
            targetAngle = MathF.Atan2(-value.X, -value.Y);
        }
    } = -Vector2.UnitY;

    /// <summary>
    /// Turns the person to a diagonal direction on the screen. A positive <paramref name="screenX"/> means right rather than left, and a positive
    /// <paramref name="screenY"/> means away from the viewer rather than towards the viewer.
    /// </summary>
    public void FaceScreenDirection(float screenX, float screenY) =>
        Facing = screenX > 0 ? screenY > 0 ? Vector2.UnitX : -Vector2.UnitY : screenY > 0 ? Vector2.UnitY : -Vector2.UnitX;

    /// <summary>Plays an animation by name. If it is already playing, it continues, unless <paramref name="fromStart"/> is true.</summary>
    /// <returns>False if people have no such animation. In this case, the previous one continues.</returns>
    public bool Play(string state, bool fromStart = false)
    {
        if (!fromStart && state == Animation) return true;
        if (PersonAnimations.Find(state) is not { } found) return false;
        animation = found;
        Animation = state;
        IsWalking = state.Contains("WALK", StringComparison.OrdinalIgnoreCase);
        animationChangedAt = Engine.Current.Clock.Time;
        animationStart = fromStart ? animationChangedAt : -randomTimeOffset;
        return true;
    }

    /// <summary>Reacts to a tap for a moment, usually with a wave. Afterwards the person continues as before.</summary>
    public void ReactToTap()
    {
        tappedAt = Engine.Current.Clock.Time;
        tapReaction = Engine.Current.VisualRandom.Below(2);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        SideOffset = default;
        LastSideOffset = default;
        PersonSpacing.Current.Add(this);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        PersonSpacing.Current.Remove(this);
    }

    public override void Draw(IMovingBatch batch, float stepFraction)
    {
        PersonSpacing.Current.Update();
        var clock = Engine.Current.Clock;
        var camera = Engine.Current.World.Camera;
        var time = clock.Time - (1 - stepFraction) * clock.Delta;
        var lifetime = Clock.GetPhase(time) + randomTimeOffset;
        var pose = MoodPoses.Apply(Mood, animation(GetAnimationTime(stepFraction)), lifetime);
        if (Ailment != Ailment.None && pose.Posture is Posture.Upright or Posture.Seated) pose = AilmentSigns.ApplyMotion(Ailment, pose, lifetime);
        if (time - tappedAt is >= 0 and < MoodPoses.TapReactionSeconds and var timeSinceTap) pose = MoodPoses.ReactToTap(pose, Mood, tapReaction, (float)timeSinceTap);
        posture = pose.Posture;

        var viewerAngle = float.DegreesToRadians(camera.Yaw);
        UpdateAngle(time, pose.TurnsToViewer && time - animationChangedAt > IdleDelay || time - tappedAt < MoodPoses.TapReactionSeconds && pose.TurnsToViewer ? viewerAngle : null);
        if (pose.Gaze > 0) pose = pose with { HeadTurn = Math.Clamp(pose.HeadTurn * (1 - pose.Gaze / 2) + GetHeadTurn(viewerAngle) * pose.Gaze, -MaxHeadTurn, MaxHeadTurn) };

        var transform = GetTransform(stepFraction);
        var size = new Vector3(transform.M11, transform.M12, transform.M13).Length() * Look.Scale;
        var sideOffset = Vector2.Lerp(LastSideOffset, SideOffset, stepFraction);
        var position = transform.Translation + new Vector3(sideOffset.X, 0, sideOffset.Y);
        // People in chairs and beds are drawn at the height of the furniture, whatever the height of their object. They are only higher while the
        // player is lifting the furniture.
        if (pose.Posture is Posture.Seated or Posture.Lying) position.Y = VisualOffset.Y;
        var groundHeight = position.Y;
        if (pose.Offset != default) position += Vector3.Transform(pose.Offset, Matrix4x4.CreateRotationY(angle));
        PersonRenderer.Draw(batch, PersonParts.GetForScale(1 / camera.UnitsPerPixel), Look, pose, pose.Face ?? GetFace(lifetime), Ailment, position, angle, size);
        if (pose.Posture == Posture.Upright) batch.AddBlobShadow(position with { Y = groundHeight }, 0.30f * size);
        if (BlanketColour is { } blanket && pose.Posture == Posture.Lying) PersonRenderer.DrawBlanket(batch, pose, blanket, position, angle);
    }

    /// <summary>Returns the face for the mood. People blink now and then, unless they are happy.</summary>
    Mood GetFace(float lifetime) => Mood != Mood.Happy && lifetime % 3.7f < 0.13f ? Mood.Asleep : Mood;

    /// <summary>Returns the angle by which the head must turn to look in a direction, or 0 if that direction is too far behind the person.</summary>
    float GetHeadTurn(float direction)
    {
        var difference = MathF.IEEERemainder(direction - angle, MathF.Tau);
        return MathF.Abs(difference) < 2 ? difference : 0;
    }

    /// <param name="viewerAngle">The direction to the viewer, or null if the person shouldn't turn to the viewer. The person doesn't turn all the
    /// way, so that the original direction can still be seen.</param>
    void UpdateAngle(double time, float? viewerAngle)
    {
        const float MaxDifference = 0.45f;
        var goalAngle = viewerAngle is { } directionToViewer ? directionToViewer - Math.Clamp(MathF.IEEERemainder(directionToViewer - targetAngle, MathF.Tau), -MaxDifference, MaxDifference) : targetAngle;
        var elapsedSeconds = (float)(time - lastDrawTime);
        var difference = MathF.IEEERemainder(goalAngle - angle, MathF.Tau);
        // A person who has just come into view turns at once instead of gradually.
        angle = lastDrawTime < 0 || elapsedSeconds is < 0 or > 0.5f ? goalAngle : angle + difference * MathF.Min(1, elapsedSeconds * TurnSmoothingRate * (viewerAngle is null ? 1 : 0.45f));
        lastDrawTime = time;
    }
}
