using static System.MathF;

namespace Wendmoor.Art;

/// <summary>How people move, by the name of the animation, such as "WALK". The prefix "Base Layer." can be left out. Times are in seconds.</summary>
public static class PersonAnimations
{
    public delegate Pose Motion(float time);

    const string LayerPrefix = "Base Layer.";

    static readonly Dictionary<string, Motion> animations = new(StringComparer.OrdinalIgnoreCase)
    {
        // Standing and walking
        ["WALK"] = t => Walk(t * 6.4f),
        ["WALK_KID"] = ChildAnimations.Run,
        ["STAND_UNMOVING"] = _ => default,
        ["STAND_IDLE"] = Idle,
        ["SHUFFLE"] = t => Walk(t * 3.6f) with { LeftLeg = Sin(t * 3.6f) * 0.24f, RightLeg = -Sin(t * 3.6f) * 0.24f, LeftArm = 0.75f, RightArm = 0.1f, LeftSpread = -0.3f, Lean = 0.20f, Nod = 0.16f, Bounce = 0 },
        ["STAND_YAWN"] = t => Idle(t) with { RightArm = 1.5f, RightSpread = 0.5f, Nod = -0.18f, Face = Mood.Asleep },
        ["STAND_SNEEZE"] = t => Sneeze(t % 3.2f),
        ["STAND_STREATCH"] = t => Idle(t) with { Arms = 0.1f, Spread = 2.1f + Sin(t * 1.6f) * 0.35f, Lean = -0.08f - Sin(t * 1.6f) * 0.05f, Face = Mood.Asleep },
        ["STAND_SCRATCH"] = t => Idle(t) with { RightArm = 0.3f, RightSpread = 1.95f + Sin(t * 14) * 0.10f, HeadTurn = 0.2f, Nod = 0.1f },
        ["STAND_READ"] = t => new Pose { Arms = 1.05f + Sin(t * 0.8f) * 0.03f, Nod = 0.28f, HeadTurn = Sin(t * 1.1f) * 0.12f, Prop = Prop.Book, TurnsToViewer = true },
        ["STAND_PHONE"] = t => Idle(t) with { RightArm = 0.45f, RightSpread = 1.72f, Sway = Sin(t * 1.3f) * 0.04f, Nod = Sin(t * 2.9f) * 0.07f, HeadTurn = -0.12f, Prop = Prop.Phone },
        ["WALK_PARCEL"] = t => Walk(t * 6) with { Arms = 1.15f, Lean = -0.06f, Prop = Prop.Parcel },
        ["STAND_TALK"] = Talk,
        ["STAND_DRINK"] = t => Stand(t) with { RightArm = 1.1f + Max(0, Sin(t * 1.4f)) * 0.95f, Nod = -Max(0, Sin(t * 1.4f)) * 0.25f, Prop = Prop.Cup },
        ["STAND_WATCH"] = t => new Pose { Arms = -0.35f, HeadTurn = Sin(t * 0.6f) * 0.5f, Nod = -0.1f },
        ["KNOCK"] = t => new Pose { RightArm = 1.75f + (t % 1.6f < 0.9f ? Abs(Sin(t * 10)) * 0.22f : 0), Nod = 0.05f },
        ["HURRAY"] = t => Hurray(t, pace: 5.2f),
        ["HURRAY2"] = t => Hurray(t, pace: 5.2f) with { Twist = SmoothStep(t % 1.2f / 1.2f) * Tau, TurnsToViewer = false },
        ["HURRAY3"] = t => Hurray(t, pace: 5.2f) with { LeftSpread = 0.3f, RightSpread = 2.3f + Sin(t * 14) * 0.25f, Sway = -0.08f },
        ["HURRAY4"] = t => Hurray(t, pace: 7) with { Arms = 1.5f, Spread = 0.25f - Abs(Sin(t * 9)) * 0.45f },
        ["HURRAY5"] = t => Walk(t * 10) with { Arms = 0, Spread = 2.05f + Sin(t * 10) * 0.2f, Sway = Sin(t * 5) * 0.16f, Bounce = Abs(Sin(t * 5)) * 0.24f, Gaze = 1, TurnsToViewer = true, Face = Mood.Happy },

        // Sitting, and nurses with a patient
        ["STAND_TO_SIT"] = t => Blend(Stand(t), Sit(t), Min(1, t * 2.2f)),
        ["SIT_IDLE"] = Sit,
        ["SIT_KID"] = ChildAnimations.SitStill,
        ["SIT_UNMOVING"] = _ => Sit(0),
        ["SIT_DOCTOR"] = t => Sit(t) with { LeftArm = 1.15f + Sin(t * 5) * 0.07f, RightArm = 1.15f + Sin(t * 5 + 2) * 0.09f, Nod = 0.16f },
        ["SIT_TALK"] = t => Sit(t) with { LeftArm = 0.8f + Sin(t * 3.1f) * 0.3f, RightArm = 1f + Sin(t * 2.3f) * 0.4f, Nod = Sin(t * 4) * 0.08f },
        ["SIT_LISTEN"] = t => Sit(t) with { Nod = 0.06f + Max(0, Sin(t * 2.2f)) * 0.14f, HeadTurn = 0.12f },
        ["SIT_MACHINETREATMENT"] = t => Sit(t) with { Arms = 0.9f, Nod = Sin(t * 9) * 0.03f, Sway = Sin(t * 18) * 0.012f },
        ["SIT_RELAXED"] = t => Sit(t) with { Lean = -0.35f, Arms = 0.5f, Spread = 0.2f, Nod = -0.12f + Sin(t * 0.9f) * 0.03f },
        ["SIT_NURSE"] = t => Sit(t) with { Arms = 1f + Sin(t * 2) * 0.06f, Nod = 0.14f },
        ["STAND_NURSE_DIAG"] = t => Stand(t) with { LeftArm = 1.1f, Nod = 0.1f, Prop = Prop.Clipboard },
        ["STAND_NURSE_DIAG_WORK"] = Work,

        ["SIT_ILL"] = t => Sit(t) with { Arms = 0.75f, Spread = -0.3f, Lean = 0.20f + Sin(t * 1.6f) * 0.03f, Nod = 0.22f },

        // Lying in bed
        ["BED_IDLE"] = Lie,
        ["BED_SLEEP"] = t => Lie(0) with { HeadTurn = 0.35f, Bounce = Sin(t * 1.5f) * 0.012f, Face = Mood.Asleep },
        ["BED_ILL"] = t => Lie(t) with { HeadTurn = Sin(t * 0.9f) * 0.4f, LeftArm = 0.35f, RightArm = 0.7f, RightSpread = 1.2f, Face = Mood.Ill },
        ["CARRIED"] = t => Lie(t) with { HidesLegs = false, Sway = Sin(t * 6) * 0.03f, Posture = Posture.Carried },
        ["BED_HANDSMACKING"] = t => Lie(t) with { Arms = 1.35f, Spread = Abs(Sin(t * 6)) * 0.35f - 0.2f },
        ["BED_READING"] = t => Lie(t) with { Arms = 1.25f, Nod = 0.3f + Sin(t * 0.8f) * 0.03f, HeadTurn = Sin(t * 1.2f) * 0.12f, Prop = Prop.Book },
        ["BED_TABLET"] = t => Lie(t) with { LeftArm = 1.2f, RightArm = 1.3f + Sin(t * 7) * 0.09f, Nod = 0.3f, Prop = Prop.Tablet },
        ["BED_HURRAY"] = t => Lie(t) with { Arms = 0.3f, Spread = 1.9f + Sin(t * 9) * 0.3f, Nod = Sin(t * 9) * 0.1f },
        ["VIP_BED_IDLE"] = Lie,
        ["VIP_BED_HANDSMACKING"] = t => Lie(t) with { Arms = 1.35f, Spread = Abs(Sin(t * 6)) * 0.35f - 0.2f },
        ["VIP_BED_READING"] = t => Lie(t) with { Arms = 1.25f, Nod = 0.3f, HeadTurn = Sin(t) * 0.12f, Prop = Prop.Magazine },

        // Waiting for a doctor, and being cured
        ["headache"] = t => Stand(t) with { Arms = 0.55f, Spread = 1.65f, Nod = 0.2f + Sin(t * 2.4f) * 0.08f, Sway = Sin(t * 1.9f) * 0.06f },
        ["headache2"] = t => Stand(t) with { RightArm = 0.55f, RightSpread = 1.65f, Nod = 0.18f, HeadTurn = Sin(t * 2.2f) * 0.3f },
        ["waiting_headache_blueDoctor"] = t => Sit(t) with { Arms = 0.55f, Spread = 1.65f, Nod = 0.2f + Sin(t * 2.4f) * 0.08f },
        ["waiting_stomach_yellowDoctor"] = t => Sit(t) with { Arms = 0.75f, Spread = -0.3f, Lean = 0.16f + Sin(t * 2.2f) * 0.07f, Nod = 0.2f },
        ["waiting_temp_sunnyYellowDoctor"] = t => Sit(t) with { RightArm = 0.7f, RightSpread = 1.6f, Lean = -0.1f, Sway = Sin(t * 2) * 0.04f },
        ["waitin_skin_whiteDoctor"] = t => Sit(t) with { LeftArm = 0.95f, RightArm = 1.1f + Sin(t * 15) * 0.14f, RightSpread = -0.3f, Nod = 0.2f },
        ["Machine_Treatment_Head"] = t => Stand(t) with { Nod = Sin(t * 12) * 0.03f, Sway = Sin(t * 14) * 0.015f },
        ["Machine_Treatment_Green"] = t => Stand(t) with { Arms = 0.25f, Spread = 0.55f + Sin(t * 3) * 0.1f, Bounce = Abs(Sin(t * 3)) * 0.02f },
        ["Machine_Treatment_Purple"] = t => Sit(t) with { Lean = -0.22f, Nod = -0.16f, HeadTurn = Sin(t * 2) * 0.08f },

        // Mothers and babies
        ["Walk_pregnant"] = t => Walk(t * 5.2f) with { RightArm = -0.45f, Lean = -0.07f, Sway = Sin(t * 5.2f) * 0.07f },
        ["Walk_wBaby"] = t => Walk(t * 5.2f) with { Arms = 1.1f, Prop = Prop.Baby },
        ["Walk_wBaby_bye"] = t => Walk(t * 5.2f) with { LeftArm = 0.1f, LeftSpread = 2.2f + Sin(t * 9) * 0.3f, RightArm = 1.1f, Prop = Prop.Baby, Gaze = 1, Face = Mood.Happy },
        ["standing_idle"] = t => Stand(t) with { RightArm = 0.6f + Sin(t * 1.7f) * 0.1f, RightSpread = -0.3f, Lean = -0.05f },
        ["standing_idle_wBaby"] = t => Stand(t) with { Arms = 1.1f, Sway = Sin(t * 1.6f) * 0.12f, Bounce = Abs(Sin(t * 1.6f)) * 0.03f, Nod = 0.16f, Prop = Prop.Baby, TurnsToViewer = true, Face = Mood.Happy },
        ["Bed_Idle_wBaby"] = t => Lie(t) with { LeftArm = 0.75f, RightArm = 0.55f + Sin(t * 2.2f) * 0.12f, LeftSpread = -0.55f, RightSpread = -0.50f, Nod = 0.50f, Prop = Prop.Baby, Face = Mood.Happy },
        ["Bed_ready4labor"] = t => Lie(t) with { LeftArm = 0.5f, RightArm = 0.5f + Abs(Sin(t * 3)) * 0.2f, Spread = 0.3f, Nod = 0.35f + Sin(t * 1.5f) * 0.08f },
        // The mother bounces on the ball and, every now and then, hops higher.
        ["Exercise with Ball"] = t => Sit(t) with { Bounce = Abs(Sin(t * 4)) * (t % 8 > 6.4f ? 0.24f : 0.09f), Arms = 0.2f, Spread = t % 8 > 6.4f ? 2.1f : 1.0f + Sin(t * 4) * 0.15f, Prop = Prop.Ball, Face = t % 8 > 6.4f ? Mood.Happy : null },
        ["Exercise_Yoga"] = Yoga,
        ["Exercise_Stretch"] = t => Stretch(t),
        ["Baby_with_Mom_go_home"] = t => Cradle(t, pace: 1.5f),
        ["Baby_Resting"] = t => Cradle(t, pace: 3),
        ["Baby_sleeping"] = t => Cradle(t, pace: 0.4f),

        // Nurses and scientists
        ["Nurse_Idle"] = Sit,
        ["Resting_room_solitaire"] = t => Sit(t) with { LeftArm = 1f, RightArm = 1f + Max(0, Sin(t * 2.4f)) * 0.35f, Nod = 0.25f, Prop = Prop.Cards },
        ["Nurse_Resting_Magazine"] = t => Sit(t) with { Arms = 1.1f, Nod = 0.25f, HeadTurn = Sin(t) * 0.1f, Prop = Prop.Magazine },
        ["Sit_Talk_Back_Left"] = t => Sit(t) with { RightArm = 0.9f + Sin(t * 2.7f) * 0.35f, HeadTurn = 0.5f },
        ["Nurse_Resting_coffe"] = t => Sit(t) with { RightArm = 1.1f + Max(0, Sin(t * 1.2f)) * 0.9f, Nod = -Max(0, Sin(t * 1.2f)) * 0.18f, Prop = Prop.Cup },
        ["Scientist_idle"] = Stand,
        ["Scientist_back"] = t => Stand(t) with { Arms = -0.3f, Nod = 0.05f },
        ["Scientist_wait_summary"] = t => Stand(t) with { LeftArm = 1.1f, Nod = 0.22f, Prop = Prop.Clipboard },
        ["Scientist_work"] = Work,

        // Children at play
        ["Playroom_slide"] = ChildAnimations.PlayOnSlide,
        ["Playroom_beanbag"] = ChildAnimations.JumpOntoBeanbag,
        ["Playroom_horse"] = ChildAnimations.RideRockingHorse,
        ["Playroom_bricks"] = ChildAnimations.BuildTower,
        ["Playroom_bricks2"] = ChildAnimations.PlayWithTrain,
        ["Playroom_slide_ballpit"] = t => new Pose { Legs = 1.4f, Arms = 0.2f, Spread = 1.9f + Sin(t * 7) * 0.25f, Lean = -0.2f, Posture = Posture.OnFloor },
        ["Playroom_ballpit_swim"] = t => new Pose(LeftLeg: 0, RightLeg: 0, t * 5 % Tau, (t * 5 + PI) % Tau) { HidesLegs = true, Bounce = -0.12f + Sin(t * 5) * 0.02f, Sway = Sin(t * 2.5f) * 0.1f },
        ["BLOW_BUBBLES"] = ChildAnimations.BlowBubbles,
        ["CARTWHEEL"] = ChildAnimations.TurnCartwheels,
        ["HOPSCOTCH"] = ChildAnimations.PlayHopscotch,
    };

    /// <summary>The names of all animations, without "Base Layer." at the beginning.</summary>
    public static IReadOnlyCollection<string> Names => animations.Keys;

    public static Motion? Find(string state) =>
        animations.GetValueOrDefault(state.StartsWith(LayerPrefix, StringComparison.Ordinal) ? state[LayerPrefix.Length..] : state);

    /// <summary>Returns a walking pose. The phase advances by 2π for every two steps.</summary>
    public static Pose Walk(float phase)
    {
        var swing = Sin(phase);
        return new Pose(swing * 0.62f, -swing * 0.62f, -swing * 0.55f, swing * 0.55f)
        { Bounce = Abs(Cos(phase)) * 0.035f, Sway = Cos(phase) * 0.04f, Gaze = 0.45f };
    }

    static Pose Stand(float t) => new(0, 0, Sin(t * 1.7f) * 0.06f, -Sin(t * 1.7f) * 0.06f) { Nod = Sin(t * 0.9f) * 0.05f, HeadTurn = Sin(t * 0.55f) * 0.22f, Gaze = 0.6f };

    static Pose Idle(float t) => Stand(t) with { Gaze = 0.8f, TurnsToViewer = true };

    // People mostly face the viewer while they talk. Otherwise, players would hardly ever see the faces of people in a queue.
    static Pose Talk(float t) => new(0, 0, 0.45f + Sin(t * 3.1f) * 0.35f, 0.9f + Sin(t * 2.3f) * 0.45f) { Nod = Sin(t * 4.3f) * 0.08f, Sway = Sin(t * 1.5f) * 0.03f, Gaze = 0.6f, TurnsToViewer = t % 9 > 1 };

    static Pose Work(float t) => new(0, 0, 1.05f + Sin(t * 6) * 0.10f, 1.05f + Sin(t * 6 + 2) * 0.10f) { Nod = 0.12f };

    static Pose Hurray(float t, float pace) =>
        // The arms go up at the sides, because they would hardly be visible in front of the large head. In the air, the legs are drawn up.
        new(0, 0)
        {
            Legs = Abs(Sin(t * pace)) * 0.5f, LeftSpread = 2.1f + Sin(t * pace * 2) * 0.3f, RightSpread = 2.1f - Sin(t * pace * 2) * 0.3f,
            Bounce = Abs(Sin(t * pace)) * 0.42f, Nod = -0.08f, Gaze = 1, TurnsToViewer = true, Face = Mood.Happy,
        };

    /// <summary>Returns a yoga pose on the floor. The arms rise and fall at the sides for a while, and then the person takes a short nap.</summary>
    static Pose Yoga(float t)
    {
        var cycleTime = t % 14;
        var breath = Sin(t * 1.1f);
        var sitting = new Pose { Legs = 1.45f, Posture = Posture.OnFloor, Gaze = 0.5f };
        return cycleTime < 10
            ? sitting with { Arms = 0.15f, Spread = 1.75f + breath * 0.75f, Face = Mood.Asleep, Sway = Sin(t * 0.55f) * 0.05f }
            : sitting with { Arms = 0.6f, Nod = 0.35f + Sin(t * 1.5f) * 0.06f, Lean = 0.1f, Face = Mood.Asleep };
    }

    /// <summary>Returns a pose in which the person stretches to one side and then to the other, with the free hand on the hip.</summary>
    static Pose Stretch(float t)
    {
        var lean = Sin(t * 1.1f);
        var raisedSpread = 2.35f;
        var hipSpread = 0.55f;
        return Stand(t) with { LeftSpread = lean > 0 ? raisedSpread : hipSpread, RightSpread = lean > 0 ? hipSpread : raisedSpread, LeftArm = 0, RightArm = 0, Sway = lean * 0.34f, Gaze = 0.7f, Face = Abs(lean) > 0.8f ? Mood.Happy : null };
    }

    static float SmoothStep(float t) => t * t * (3 - 2 * t);

    static Pose Sneeze(float t) => t < 1.6f
        ? Stand(t) with { Lean = -t * 0.08f, Nod = -t * 0.14f, RightArm = t * 0.9f }
        : new Pose { Lean = 0.35f * Exp(-(t - 1.6f) * 2.2f), Nod = 0.5f * Exp(-(t - 1.6f) * 2.2f), RightArm = 2f * Exp(-(t - 1.6f) * 1.6f) };

    internal static Pose Sit(float t) => new(1.45f, 1.45f, 0.55f, 0.55f) { Nod = Sin(t) * 0.05f, HeadTurn = Sin(t * 0.45f) * 0.25f, Gaze = 0.65f, Posture = Posture.Seated };

    static Pose Lie(float t) => new(0, 0, 0.1f, 0.1f) { Nod = Sin(t * 0.7f) * 0.05f + 0.35f, Posture = Posture.Lying, HidesLegs = true };

    static Pose Cradle(float t, float pace) => new(0.4f, 0.3f, 0.5f + Sin(t * pace) * 0.2f, 0.5f - Sin(t * pace) * 0.2f) { HeadTurn = Sin(t * pace * 0.4f) * 0.2f, Posture = Posture.InArms };

    static Pose Blend(Pose a, Pose b, float fraction)
    {
        float Interpolate(float x, float y) => x + (y - x) * fraction;
        return new Pose(Interpolate(a.LeftLeg, b.LeftLeg), Interpolate(a.RightLeg, b.RightLeg), Interpolate(a.LeftArm, b.LeftArm), Interpolate(a.RightArm, b.RightArm))
        { Nod = Interpolate(a.Nod, b.Nod), Gaze = b.Gaze, HeadTurn = Interpolate(a.HeadTurn, b.HeadTurn), Posture = fraction < 0.5f ? a.Posture : b.Posture };
    }
}
