using System.Numerics;

namespace Wendmoor.Art;

/// <summary>The posture of the whole body. Seated and lying people are automatically drawn at the height of the furniture.</summary>
public enum Posture : byte
{
    Upright, Seated, Lying, OnFloor,

    /// <summary>
    /// Lying, but not raised to the height of a bed. A held person's head is a little higher than the feet, while a carried person lies flat.
    /// </summary>
    InArms, Carried,
}

public enum Prop : byte { None, Phone, Book, Cup, Tablet, Magazine, Baby, Ball, Cards, Clipboard, Parcel, SoapWand }

/// <summary>
/// The position of a person's limbs, trunk and head. Angles are in radians. Positive angles move a limb forwards, and a spread lifts an arm
/// sideways. Every animation is a function that returns the pose at a given time.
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
    public float HeadTurn { get; init; }
    public Posture Posture { get; init; }
    public Prop Prop { get; init; }

    /// <summary>Whether the legs are hidden, as they are under a blanket.</summary>
    public bool HidesLegs { get; init; }

    /// <summary>How far the head turns towards the viewer, as a fraction from 0 to 1.</summary>
    public float Gaze { get; init; }

    /// <summary>Whether the whole body turns to the viewer after a moment.</summary>
    public bool TurnsToViewer { get; init; }

    /// <summary>The face that belongs to the motion. If null, the face shows the person's mood.</summary>
    public Mood? Face { get; init; }

    /// <summary>
    /// How far the animation moves the person away from the position of their scene object. −z is the direction in which the person faces.
    /// </summary>
    public Vector3 Offset { get; init; }

    public float Arms { init => (LeftArm, RightArm) = (value, value); }
    public float Legs { init => (LeftLeg, RightLeg) = (value, value); }
    public float Spread { init => (LeftSpread, RightSpread) = (value, value); }
}
