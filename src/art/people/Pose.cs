using System.Numerics;

namespace Wendmoor.Art;

/// <summary>What a person does with the whole body; seated and lying people find their height by themselves.</summary>
public enum Posture : byte
{
    Upright, Seated, Lying, OnFloor,

    /// <summary>Lies at the height of the person's object: babies in an arm, patients on a stretcher.</summary>
    Held, Carried,
}

public enum Prop : byte { None, Phone, Book, Cup, Tablet, Magazine, Baby, Ball, Cards, Clipboard, Parcel, SoapWand }

/// <summary>
/// Angles of the joints in radians, forward positive; spreads lift an arm sideways. Every animation is a function from time
/// to this.
/// </summary>
public readonly record struct Pose(float LeftLeg = 0, float RightLeg = 0, float LeftArm = 0, float RightArm = 0)
{
    public float LeftSpread { get; init; }
    public float RightSpread { get; init; }
    public float Bounce { get; init; }
    public float Sway { get; init; }
    public float Lean { get; init; }
    public float Twist { get; init; }
    public float Nod { get; init; }
    public float Look { get; init; }
    public Posture Posture { get; init; }
    public Prop Prop { get; init; }

    /// <summary>Under a blanket the legs aren't seen.</summary>
    public bool HidesLegs { get; init; }

    /// <summary>How far the head turns from where the body faces towards the viewer: 1 all the way, as far as a neck can.</summary>
    public float Gaze { get; init; }

    /// <summary>Has nothing to do there, so the whole person turns to the viewer after a while.</summary>
    public bool Idles { get; init; }

    /// <summary>The face that belongs to the motion, whatever the person's mood.</summary>
    public Mood? Face { get; init; }

    /// <summary>How far what circles the head has come.</summary>
    public float Whirl { get; init; }

    /// <summary>Where the motion has taken the person, from the object's place and as that faces; −z is ahead.</summary>
    public Vector3 Shift { get; init; }

    public float Arms { init => (LeftArm, RightArm) = (value, value); }
    public float Legs { init => (LeftLeg, RightLeg) = (value, value); }
    public float Spread { init => (LeftSpread, RightSpread) = (value, value); }
}
