using static System.MathF;

namespace Wendmoor.Art;

/// <summary>Adjusts a person's pose to their mood, and lets them react to taps.</summary>
static class MoodPoses
{
    public static Pose Apply(Mood mood, in Pose pose, float t)
    {
        if (pose.Posture is not (Posture.Upright or Posture.Seated)) return pose;
        var isStandingIdle = pose.TurnsToViewer && pose.Prop == Prop.None;
        return mood switch
        {
            Mood.Ill => pose with
            {
                Lean = pose.Lean + 0.09f,
                Nod = pose.Nod + 0.13f,
                Bounce = pose.Bounce * 0.3f,
                LeftLeg = pose.LeftLeg * (pose.Posture == Posture.Upright ? 0.6f : 1),
                RightLeg = pose.RightLeg * (pose.Posture == Posture.Upright ? 0.6f : 1),
                LeftArm = pose.LeftArm * 0.6f,
                RightArm = pose.RightArm * 0.8f,
            },
            Mood.Happy => pose with { Nod = pose.Nod - 0.06f, Bounce = pose.Posture == Posture.Upright ? pose.Bounce * 2.2f + Abs(Sin(t * 4)) * (isStandingIdle ? 0.03f : 0) : pose.Bounce },
            // The arms are folded, and one foot taps impatiently.
            Mood.Angry when isStandingIdle => pose with { Arms = 0.95f, Spread = -0.75f, RightLeg = Max(0, Sin(t * 11)) * 0.28f, Nod = pose.Nod + 0.06f },
            Mood.Bored when isStandingIdle => pose with { Sway = Sin(t * 0.7f) * 0.09f, Nod = 0.10f + Sin(t * 0.5f) * 0.08f, HeadTurn = pose.HeadTurn + Sin(t * 0.4f) * 0.35f },
            _ => pose,
        };
    }

    public const float TapReactionSeconds = 1.5f;

    /// <summary>
    /// Returns a pose in which the person reacts to a tap. Most people look up and wave in one of two ways, but angry people shake their heads.
    /// </summary>
    public static Pose ReactToTap(in Pose pose, Mood mood, int reaction, float t)
    {
        var strength = Min(1, Min(t * 7, (TapReactionSeconds - t) * 5));
        float Blend(float from, float to) => from + (to - from) * strength;
        var hop = pose.Posture == Posture.Upright && mood != Mood.Ill ? Abs(Sin(t / TapReactionSeconds * PI * 2)) * 0.17f : 0;
        var friendlyPose = pose with { Bounce = pose.Bounce + hop, Nod = Blend(pose.Nod, -0.10f), Gaze = Max(pose.Gaze, strength), TurnsToViewer = pose.TurnsToViewer || pose.Posture == Posture.Upright };
        var wave = 2.25f + Sin(t * 15) * 0.35f;
        return (mood, reaction) switch
        {
            (Mood.Angry, _) => pose with { HeadTurn = Sin(t * 13) * 0.4f * strength, Arms = 0.95f, Spread = -0.75f, Gaze = Max(pose.Gaze, strength) },
            (Mood.Ill, _) => friendlyPose with { RightArm = Blend(pose.RightArm, 0.2f), RightSpread = Blend(pose.RightSpread, 1.5f + Sin(t * 9) * 0.25f), Nod = pose.Nod },
            (_, 1) when pose.Prop == Prop.None => friendlyPose with { LeftArm = Blend(pose.LeftArm, 0.1f), RightArm = Blend(pose.RightArm, 0.1f), LeftSpread = Blend(pose.LeftSpread, wave), RightSpread = Blend(pose.RightSpread, wave), Face = Mood.Happy },
            _ => friendlyPose with { RightArm = Blend(pose.RightArm, 0.1f), RightSpread = Blend(pose.RightSpread, wave), Sway = Blend(pose.Sway, -0.08f), Face = Mood.Happy },
        };
    }
}
