using Wendmoor.Clinics;
using Wendmoor.Platform.Storage;

namespace Wendmoor.TutorialSystem;

// The setting that turns the tutorial on and off. When the tutorial is turned off, it skips to its last step and unlocks everything that the
// skipped steps would have unlocked. Some features still require a certain level.
public sealed partial class TutorialController
{
    /// <summary>The key of the setting. Its value is 0 for on, 1 for off, and 2 for on as soon as the player's record has been loaded again.</summary>
    public const string ToggleTutorials = "ToggleTutorials";

    internal const int On = 0, Off = 1, OnAfterRestart = 2;

    const float SkipInterval = 0.5f, MaxWelcomeSeconds = 120;

    Routine? TutorialSkipCoroutine;

    /// <summary>Raised when the game has reset the tutorial's setting, for example because the player has declined a restart.</summary>
    public event Action? OnTutorialSkipToggleUpdate;

    public static bool IsEnabled => Preferences.GetInt(ToggleTutorials) != Off;

    public void SaveTutorialToggle(bool showTut)
    {
        Preferences.SetInt(ToggleTutorials, showTut ? On : Off);
        TutorialStatus.ShowTutorials = showTut;
        Listeners.Notify(OnTutorialSkipToggleUpdate, "the tutorial's switch");
    }

    /// <summary>Called when the player turns the tutorial on or off.</summary>
    public void Toggle(bool showTut)
    {
        Preferences.SetInt(ToggleTutorials, showTut ? OnAfterRestart : Off);
        Preferences.Flush();
        if (showTut)
        {
            StopTutorialSkip();
            ReloadTutorials();
            return;
        }
        TutorialStatus.ShowTutorials = false;
        TutorialUIController.Instance?.HideAll(CurrentStep);
        UnlockByLevel();
        StartTutorialSkip(stop: true);
        if (UIController.Current is { } hub && hub.FindPopup<AlertPopupController>() is { IsVisible: true, Type: AlertType.OPTIONAL_RESTART } alert)
            alert.Exit();
    }

    /// <summary>
    /// Called when the player's record has been loaded. Turns the tutorial on or off, according to the player's setting. If it is off, unlocks
    /// what the player's level allows.
    /// </summary>
    public void CheckTutorialSkip()
    {
        TutorialStatus.ShowTutorials = IsEnabled;
        if (Preferences.GetInt(ToggleTutorials) == OnAfterRestart)
        {
            Preferences.SetInt(ToggleTutorials, On);
            Preferences.Flush();
        }
        if (TutorialStatus.ShowTutorials) StopTutorialSkip(); else StartTutorialSkip(stop: false);
        if (!TutorialStatus.ShowTutorials) UnlockByLevel();
        CheckAmbulanceCondition();
    }

    /// <summary>
    /// Unlocks the panacea collector and the first probe tables if the player's level is high enough, unless the current step is about them.
    /// </summary>
    void UnlockByLevel()
    {
        if (IsUnlockedByLevel(StepTag.NotEnoughPanacea)) GameState.Get().UnblockPanacea();
        if (IsUnlockedByLevel(StepTag.lab_intro_small) && AreaMapController.Map?.FindRotatableObject(CoverController.ObjectTag) is CoverController cover)
            cover.RemoveCover();
    }

    bool IsUnlockedByLevel(StepTag tag) => CurrentStepTag != tag && TutorialStatus.SkippedTutorialConditionFulfilled(tag, forceCheck: true);

    /// <summary>
    /// Lets patients come to the beds if the tutorial is off or has already introduced them. Checks this again at each new level until they have
    /// been introduced.
    /// </summary>
    void CheckAmbulanceCondition()
    {
        BaseGameState.OnLevelUp -= CheckAmbulanceCondition;
        GameState.Get().UnblockTreatmentRoomSpawn();
        if (!IsTutorialStepCompleted(StepTag.cure_bed_patient)) BaseGameState.OnLevelUp += CheckAmbulanceCondition;
    }

    protected override void OnDestroyed() => BaseGameState.OnLevelUp -= CheckAmbulanceCondition;

    // Skipping the tutorial -----------------------------------------------------------------------------------------------

    public void StartTutorialSkip(bool stop)
    {
        if (TutorialSkipCoroutine is { IsRunning: true } && !stop) return;
        StopTutorialSkip();
        TutorialSkipCoroutine = StartRoutine(SkipAllTutorials());
    }

    public void StopTutorialSkip()
    {
        TutorialSkipCoroutine?.Stop();
        TutorialSkipCoroutine = null;
    }

    IEnumerator<float> SkipAllTutorials()
    {
        yield return Routines.Seconds(SkipInterval);
        var deadline = Engine.Current.Clock.Time + MaxWelcomeSeconds;
        while (CurrentStepTag == StepTag.zero && !TutorialStatus.SkippedTutorialConditionFulfilled(StepTag.zero, forceCheck: false))
        {
            if (Engine.Current.Clock.Time > deadline)
            {
                SaveTutorialToggle(true);
                yield break;
            }
            yield return Routines.Seconds(SkipInterval);
        }
        // Doctors don't get any patients until the reception is open, and with the tutorial off, nobody tells the player to open it.
        if (HospitalAreasMapController.HospitalMap?.reception is { IsOpened: false } reception) reception.Upgrade();
        while (CurrentStepTag != finalStepTag && chain.GetCurrentStepData().NextStep is { } next)
        {
            SkipTo(next.StepTag);
            yield return Routines.NextFrame;
        }
    }

    // Turning the tutorial on again ---------------------------------------------------------------------------------------

    void ReloadTutorials()
    {
        if (!TutorialStatus.AreTermsAccepted || UIController.Current is not { alertPopUp.IsVisible: false } hub) return;
        BaseUIController.ShowOptionalRestartPopup(this, "You need to restart for changes to take effect.");
        hub.alertPopUp.Declined = ReloadCancelled;
    }

    /// <summary>Called when the alert is closed without the restart that is needed to turn the tutorial on. The tutorial then stays off.</summary>
    void ReloadCancelled()
    {
        SaveTutorialToggle(false);
        StartTutorialSkip(stop: true);
    }
}
