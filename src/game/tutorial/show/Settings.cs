using System.Numerics;
using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

// What a step of the script says for each module, by these names.

/// <summary>How the pointing hand moves. With <see cref="point_down"/> it only shows something, and asks for no click.</summary>
public enum TutorialPointerAnimationType
{
    point_down, swipe_down, swipe_right, swipe_diagonal, idle, tap, tap_hold, swipe_sideways1, swipe_sideways2, swipe_sideways3, tap_hold_arrow,
    swipe_shop, swipe_blue, swipe_yellow,
}

/// <summary>A hand on the screen.</summary>
public sealed class TutorialHandSettings : TutorialModuleSettings
{
    /// <summary>Elements by name, as plays write them; the hand is on the first one that can be seen.</summary>
    public string[] Targets { get; init; } = [];

    /// <summary>From each target's middle; none is (0, 0).</summary>
    public Vector2[] Offsets { get; init; } = [];

    /// <summary>Without one it taps.</summary>
    public TutorialPointerAnimationType[] AnimTypes { get; init; } = [];

    /// <summary>What whoever speaks says while the hand is on each, in place of the step's own words; "" leaves those.</summary>
    public string[] Says { get; init; } = [];

    public bool HideWhenParentIsAnimating { get; init; } = true;

    /// <summary>While one of them holds, there is no hand.</summary>
    [System.Text.Json.Serialization.JsonIgnore] public List<BoolVar> SpecialConditions { get; init; } = [];

    public static TutorialHandSettings CreateSettings(string[] targets, Vector2[] offsets, TutorialPointerAnimationType[] animTypes) =>
        new() { Targets = targets, Offsets = offsets, AnimTypes = animTypes };

    /// <summary>A thing that is to be built, or a house to be renovated. Without room for a thing the hand is on land for sale.</summary>
    public string Builds { get; init; } = "";

    /// <summary>Buys land, where a thing that is to be built has no room yet.</summary>
    public const string BuysLand = "ExpandPopUpController/Confirm";

    /// <summary>Leads through the building menu until a room or a machine stands.</summary>
    public static TutorialHandSettings ForBuilding(string tag) => new()
    {
        Builds = tag,
        Targets = ["HandHover/Confirm", "HandHover/Cancel", $"BuildDrawer/{tag}/Hand", BuysLand, "PatientZeroPopUp/OK", "BottomLeft/Build"],
        Offsets = [default, default, new(-118, 0)],
        // Whoever holds it over other things is about to move on.
        AnimTypes = [TutorialPointerAnimationType.tap, TutorialPointerAnimationType.idle],
        Says = ["BUILD_PLACE", "BUILD_BLOCKED", "BUILD_TAKE", "BUILD_LAND_BUY"],
    };
}

public enum TargetType { RotatableObject, PatientDisease, PositionOnMap, PatientDiagnosis, PatientBacteria, PatientInBed, GuestInBed }

/// <summary>A hand on the map.</summary>
public sealed class ArrowOnMapSettings : TutorialModuleSettings
{
    public enum AnimationTypes { Normal, HandWithBouncingArrow }

    public TargetType Target { get; init; }

    /// <summary>On the target; of a position on the map, that position.</summary>
    public Vector3 Offset { get; init; }

    public int PatientDiseaseID { get; init; }
    public AnimationTypes AnimationType { get; init; }
}

public enum OverridenLocKey { None, OBJECTIVE_TEXT, BUILD_DOCTOR_FINISH }

/// <summary>Somebody who talks beside the game.</summary>
public sealed class InGameCloudSettings : TutorialModuleSettings
{
    public bool InGameTapToContinueShown { get; init; }
    public bool ForceClosePopups { get; init; }
    public bool ForceCloseHovers { get; init; }
    public TutorialCharacter TutorialCharacter { get; init; }
    public OverridenLocKey OverridenLocKey { get; init; }

    /// <summary>Speaks this text instead of the step's own.</summary>
    public string OverridenLocKeyString { get; init; } = "";

    public float InGameCloudWidth { get; init; } = 480;

    /// <summary>Without one it looks for a place where it covers nothing that is to be touched.</summary>
    public Vector2? InGameCloudPos { get; init; }
}

/// <summary>Somebody who fills the screen, until the player taps.</summary>
public sealed class FullscreenTutorialSettings : TutorialModuleSettings
{
    public TutorialCharacter Character { get; init; }
    public bool ClosePopups { get; init; }
    public bool CloseHovers { get; init; }
    public string OverridenLocKey { get; init; } = "";

    /// <summary>
    /// Two operations of the script make it a question, with buttons for yes and no; it stays until one is pressed:
    /// <c>["Reminders.Allow(true)", "Reminders.Allow(false)"]</c>
    /// </summary>
    public string[] Answers { get; init; } = [];
}

/// <summary>A glide of the camera.</summary>
public sealed class TutorialCameraSettings : TutorialModuleSettings
{
    public CameraTargetingType CameraTargetingType { get; init; }

    /// <summary>Along the map's x and z.</summary>
    public Vector2 TargetObjectCameraOffset { get; init; }
    public Vector3 CameraTargetPosition { get; init; }
    public float ZoomValue { get; init; } = 7;
    public bool BlockUserInputWhileTargettingCamera { get; init; }
    public float CameraTargetTime { get; init; } = 1.5f;
}

/// <summary>A pulsing border around a piece of the map.</summary>
public sealed class TutorialAreaHighlightSettings : TutorialModuleSettings
{
    /// <summary>A thing that must stand on the map, when there is one.</summary>
    public string TargetRotatableTag { get; init; } = "";

    /// <summary>It is seen while the player holds a thing with this tag, to put it there.</summary>
    public string WhileInHand { get; init; } = "";

    /// <summary>It is only seen while this holds; null is always.</summary>
    [System.Text.Json.Serialization.JsonIgnore] public BoolVar? AppearanceCondition { get; init; }
    public Vector3 Position { get; init; }
    public Vector2 Size { get; init; }
    public float AnimationScaleIncreasePercentage { get; init; } = 4;
    public float SecondsPerAnimationCycle { get; init; } = 1.2f;
}
