using System.Numerics;
using Wendmoor.TutorialSystem;

namespace Wendmoor.TutorialChain;

public enum TutorialCharacter
{
    None, Emma1, Emma2, Wise1, Wise2, BobWrite1, BobWrite2, Driver, Kid, Newspaper, VIP_LeoHealthy, VIP_LeoSick, BubbleBoy, BobBacteria, OliviaLetter,
}

/// <summary>How a step is shown. None if there is nothing to show, or if the tutorial's modules show the step.</summary>
public enum StepInfoType { FullScreenPopup, InGamePopup, TutorialAnimation, None }

public enum CameraTargetingType { None, TargetVector3Position, TargetRotatableObject, PatientDiagnosis }

/// <summary>The animations in the panel that shows how something is done.</summary>
public enum TutorialAnimationClips { None, BuildDoctor, ProbeTableCollect, ProbeTableSeed, DeliverElixirToDoctor, ProduceCures, MoveAndRotateObjects }

public sealed class HospitalTutorialStep
{
    /// <summary>The step's index. Steps that can come at any time are numbered separately.</summary>
    public int StepID { get; init; }
    public StepTag StepTag { get; init; }

    // When the step is shown --------------------------------------------------------------------------------------------

    public Condition NecessaryCondition { get; init; }

    /// <summary>
    /// The level, and the experience points within that level, at which the step is shown. This only applies to steps that wait for experience.
    /// </summary>
    public int Level { get; init; }
    public int Points { get; init; }

    /// <summary>Whether the tutorial will soon continue without the player's help, for example because a patient is on the way.</summary>
    public bool ContinuesByItself { get; init; }

    /// <summary>Returns whether the step can be skipped, usually because the player has already done what it asks for.</summary>
    public Func<bool> IsDone { get; init; } = static () => false;

    /// <summary>The event that ends the step. Nothing reads this property, because the presenter takes the event from the script.</summary>
    public NotificationType NotificationType { get; set; }

    public HospitalTutorialStep? NextStep { get; set; }

    public int CoinsReward { get; init; }
    public int ExperienceReward { get; init; }

    // How the step is shown ---------------------------------------------------------------------------------------------

    public StepInfoType StepInfoType { get; init; }

    /// <summary>Whether the step has a speech bubble or a page. The tutorial's modules show these, so <see cref="StepInfoType"/> is None.</summary>
    public bool IsShownByModules { get; init; }

    public TutorialCharacter TutorialCharacter { get; init; }
    public float StepInfoDelay { get; init; }
    public float StepCameraDelay { get; init; }
    public bool ForceCloseHovers { get; init; }
    public bool ForceClosePopups { get; init; }
    public bool IsBehindUI { get; init; }
    public bool NeedsOpenAnimation { get; set; }
    public bool CloseAfterClick { get; init; }
    public bool InGameTapToContinueShown { get; init; }
    public Vector2 InGameCloudPos { get; init; }
    public float InGameCloudWidth { get; init; } = 480;

    // What the step is about --------------------------------------------------------------------------------------------

    /// <summary>The tag of the object that the step is about.</summary>
    public string TargetMachineTag { get; init; } = "";

    /// <summary>What the hand on the map points at.</summary>
    public ArrowOnMapSettings? ArrowOnMap { get; init; }

    /// <summary>The position of the hand on the object, for each rotation of the object. Not used yet.</summary>
    public Vector3[] IndicatorPositions { get; init; } = [];

    public CameraTargetingType CameraTargetingType { get; init; }
    public bool UseCameraTargeting { get; init; }
    public bool CameraLocked { get; init; }
    public string CameraTargetRotatableObjectTag { get; init; } = "";
    public Vector3 CameraTargetVectorPosition { get; init; }
    public Vector2 CameraTargetOffset { get; init; }
}
