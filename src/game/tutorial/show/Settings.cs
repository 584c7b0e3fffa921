using System.Numerics;
using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

// Settings for everything that can show a step of the tutorial, such as the speaker, the hand and the camera. The files content/tutorial*.json
// use the names of the properties.

/// <summary>How the pointing hand moves. With <see cref="point_down"/>, it only points something out and doesn't ask for a click.</summary>
public enum TutorialPointerAnimationType
{
    point_down, swipe_down, swipe_right, swipe_diagonal, idle, tap, tap_hold, swipe_sideways1, swipe_sideways2, swipe_sideways3, tap_hold_arrow,
    swipe_shop, swipe_blue, swipe_yellow,
}

/// <summary>Settings for the hand when it points at elements of the interface.</summary>
public sealed class TutorialHandSettings : TutorialModuleSettings
{
    /// <summary>The paths of elements, such as "BottomLeft/Build". The hand usually points at the first of them that the player can use.</summary>
    public string[] Targets { get; init; } = [];

    /// <summary>The position of the hand relative to the centre of each target. If it is missing or (0, 0), the hand is placed automatically.</summary>
    public Vector2[] Offsets { get; init; } = [];

    /// <summary>How the hand moves at each target. If a value is missing, the hand taps.</summary>
    public TutorialPointerAnimationType[] AnimTypes { get; init; } = [];

    /// <summary>
    /// The keys of the texts that the speaker says while the hand is on each target. If a key is missing or "", the speaker usually says the
    /// step's own text.
    /// </summary>
    public string[] Says { get; init; } = [];

    public bool HideWhenParentIsAnimating { get; init; } = true;

    /// <summary>Conditions that hide the hand while any of them is true. Currently, no step has any.</summary>
    [System.Text.Json.Serialization.JsonIgnore] public List<BoolVar> SpecialConditions { get; init; } = [];

    public static TutorialHandSettings CreateSettings(string[] targets, Vector2[] offsets, TutorialPointerAnimationType[] animTypes) =>
        new() { Targets = targets, Offsets = offsets, AnimTypes = animTypes };

    /// <summary>
    /// The tag of something that the player should build or renovate. If there is no space for it, the hand may point at land for sale, or at an
    /// object that is in the way.
    /// </summary>
    public string BuildTag { get; init; } = "";

    public const string LandPurchaseButton = "ExpandPopUpController/Confirm";

    /// <summary>Returns settings for a hand that guides the player through the build drawer until a room or a machine has been placed.</summary>
    public static TutorialHandSettings ForBuilding(string tag) => new()
    {
        BuildTag = tag,
        Targets = ["PlacementHover/Confirm", "PlacementHover/Cancel", $"BuildDrawer/{tag}/Hand", LandPurchaseButton, "PatientZeroPopUp/OK", "BottomLeft/Build"],
        Offsets = [default, default, new(-118, 0)],
        // If the object can't be placed where it is, no hand points at the button that cancels, because the player only has to move the object.
        AnimTypes = [TutorialPointerAnimationType.tap, TutorialPointerAnimationType.idle],
        Says = ["BUILD_PLACE", "BUILD_BLOCKED", "BUILD_TAKE", "BUILD_LAND_BUY"],
    };
}

/// <summary>
/// What the hand points at on the map. With <see cref="RotatableObject"/>, it also leads to the renovation of a building outside the hospital, but
/// with <see cref="WrappedBuilding"/> it only points at the building once it can be unwrapped.
/// </summary>
public enum TargetType { RotatableObject, PatientDisease, PositionOnMap, PatientDiagnosis, PatientBacteria, PatientInBed, GuestInBed, WrappedBuilding }

/// <summary>Settings for the hand when it points at something on the map.</summary>
public sealed class ArrowOnMapSettings : TutorialModuleSettings
{
    public enum AnimationTypes { Normal, HandWithBouncingArrow }

    public TargetType Target { get; init; }

    /// <summary>The position on the map, for <see cref="TargetType.PositionOnMap"/>. Other targets ignore it.</summary>
    public Vector3 Offset { get; init; }

    public int PatientDiseaseID { get; init; }
    public AnimationTypes AnimationType { get; init; }
}

/// <summary>
/// A text that replaces the step's own. With <see cref="OBJECTIVE_TEXT"/>, the speaker says whether all level goals have been reached.
/// </summary>
public enum OverridenLocKey { None, OBJECTIVE_TEXT, BUILD_DOCTOR_FINISH }

/// <summary>Settings for a small character with a speech bubble, who talks while the game goes on.</summary>
public sealed class InGameCloudSettings : TutorialModuleSettings
{
    public bool InGameTapToContinueShown { get; init; }
    public bool ForceClosePopups { get; init; }
    public bool ForceCloseHovers { get; init; }
    public TutorialCharacter TutorialCharacter { get; init; }
    public OverridenLocKey OverridenLocKey { get; init; }

    /// <summary>The key of a text that replaces the step's own.</summary>
    public string OverridenLocKeyString { get; init; } = "";

    public float InGameCloudWidth { get; init; } = 480;

    /// <summary>The position of the speech bubble. If null, the bubble is placed where it covers as little as possible.</summary>
    public Vector2? InGameCloudPos { get; init; }
}

/// <summary>Settings for a page with a large character or a newspaper, which fills the screen until the player closes it.</summary>
public sealed class FullscreenTutorialSettings : TutorialModuleSettings
{
    public TutorialCharacter Character { get; init; }
    public bool ClosePopups { get; init; }
    public bool CloseHovers { get; init; }
    public string OverridenLocKey { get; init; } = "";

    /// <summary>
    /// The script operations that the buttons for yes and no run before the page closes. Empty if the page doesn't ask a question. Example:
    /// <c>["Reminders.Allow(true)", "Reminders.Allow(false)"]</c>
    /// </summary>
    public string[] Answers { get; init; } = [];
}

public sealed class TutorialCameraSettings : TutorialModuleSettings
{
    public CameraTargetingType CameraTargetingType { get; init; }

    /// <summary>The position that the camera shows, relative to the object or patient, along the map's x and z axes.</summary>
    public Vector2 TargetObjectCameraOffset { get; init; }
    public Vector3 CameraTargetPosition { get; init; }
    public float ZoomValue { get; init; } = 7;
    public bool BlockUserInputWhileTargettingCamera { get; init; }
    public float CameraTargetTime { get; init; } = 1.5f;
}

/// <summary>Settings for a pulsing border around part of the map.</summary>
public sealed class TutorialAreaHighlightSettings : TutorialModuleSettings
{
    /// <summary>The tag of an object that must be on the map for the border to be shown; empty if none is needed.</summary>
    public string TargetRotatableTag { get; init; } = "";

    /// <summary>
    /// The tag of an object that belongs inside the border; empty if there is none. The border is only shown while the player is moving this
    /// object.
    /// </summary>
    public string WhileInHand { get; init; } = "";

    /// <summary>A further condition for showing the border; null if there is none.</summary>
    [System.Text.Json.Serialization.JsonIgnore] public BoolVar? AppearanceCondition { get; init; }
    public Vector3 Position { get; init; }
    public Vector2 Size { get; init; }
    public float AnimationScaleIncreasePercentage { get; init; } = 4;
    public float SecondsPerAnimationCycle { get; init; } = 1.2f;
}
