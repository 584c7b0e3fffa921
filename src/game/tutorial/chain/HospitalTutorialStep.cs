using System.Numerics;
using Wendmoor.TutorialSystem;

namespace Wendmoor.TutorialChain;

/// <summary>Who speaks.</summary>
public enum TutorialCharacter
{
    None, Emma1, Emma2, Wise1, Wise2, BobWrite1, BobWrite2, Driver, Kid, Newspaper, VIP_LeoHealthy, VIP_LeoSick, BubbleBoy, BobBacteria, OliviaLetter,
}

/// <summary>How a step of the chain is shown by itself.</summary>
public enum StepInfoType { FullScreenPopup, InGamePopup, TutorialAnimation, None }

/// <summary>What the camera turns to.</summary>
public enum CameraTargetingType { None, TargetVector3Position, TargetRotatableObject, PatientDiagnosis }

/// <summary>The short films of the panel that shows how something is done.</summary>
public enum TutorialAnimationClips { None, BuildDoctor, ProbeTableCollect, ProbeTableSeed, DeliverElixirToDoctor, ProduceCures, MoveAndRotateObjects }

/// <summary>One step of a chain.</summary>
public sealed class HospitalTutorialStep
{
    /// <summary>Its place in the chain.</summary>
    public int StepID { get; init; }
    public StepTag StepTag { get; init; }

    // When --------------------------------------------------------------------------------------------------------------

    /// <summary>What it waits for before it is shown.</summary>
    public Condition NecessaryCondition { get; init; }

    /// <summary>Where it waits for experience: the level, and the points on it, with which it comes.</summary>
    public int Level { get; init; }
    public int Points { get; init; }

    /// <summary>It goes on in a minute by itself.</summary>
    public bool ComesSoon { get; init; }

    /// <summary>What it asks for has been done already.</summary>
    public Func<bool> IsDone { get; init; } = static () => false;

    /// <summary>With what it is over. In the hospital only a mark for others, for there the step's own actions listen.</summary>
    public NotificationType NotificationType { get; set; }

    public HospitalTutorialStep? NextStep { get; set; }

    /// <summary>Paid when the player leaves it.</summary>
    public int CoinsReward { get; init; }
    public int ExperienceReward { get; init; }

    // How ---------------------------------------------------------------------------------------------------------------

    public StepInfoType StepInfoType { get; init; }

    /// <summary>Somebody speaks, though the record itself shows nothing: the engine's modules do.</summary>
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

    // Where -------------------------------------------------------------------------------------------------------------

    /// <summary>The tag of the thing that it is about.</summary>
    public string TargetMachineTag { get; init; } = "";

    /// <summary>Whom or what the hand on the map is on.</summary>
    public ArrowOnMapSettings? Pointer { get; init; }

    /// <summary>The hand's place on the thing, for each way in which that can be turned.</summary>
    public Vector3[] IndicatorPositions { get; init; } = [];

    public CameraTargetingType CameraTargetingType { get; init; }
    public bool UseCameraTargeting { get; init; }
    public bool CameraLocked { get; init; }
    public string CameraTargetRotatableObjectTag { get; init; } = "";
    public Vector3 CameraTargetVectorPosition { get; init; }
    public Vector2 CameraTargetOffset { get; init; }
}
