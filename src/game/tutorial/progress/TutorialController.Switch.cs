using Wendmoor.Clinics;
using Wendmoor.Platform.Storage;

namespace Wendmoor.TutorialSystem;

// The player's switch. Without a guide the engine walks to its last step, so that all is open that steps would have opened; what waits for
// more opens at its level.
public sealed partial class TutorialController
{
    /// <summary>Preference: 0 with guide, 1 without; 2 when it was wanted again, which begins with the next start.</summary>
    public const string ToggleTutorials = "ToggleTutorials";

    internal const int Shown = 0, Off = 1, BackSoon = 2;

    const float Pause = 0.5f, LongestGreeting = 120;

    Routine? TutorialSkipCoroutine;

    /// <summary>The switch has changed without the player.</summary>
    public event Action? OnTutorialSkipToggleUpdate;

    public static bool IsWanted => Preferences.GetInt(ToggleTutorials) != Off;

    public void SaveTutorialToggle(bool showTut)
    {
        Preferences.SetInt(ToggleTutorials, showTut ? Shown : Off);
        Guides.ShowTutorials = showTut;
        Listeners.Tell(OnTutorialSkipToggleUpdate, "the tutorial's switch");
    }

    /// <summary>The player has switched it.</summary>
    public void Toggle(bool showTut)
    {
        Preferences.SetInt(ToggleTutorials, showTut ? BackSoon : Off);
        Preferences.Flush();
        if (showTut)
        {
            StopTutorialSkip();
            ReloadTutorials();
            return;
        }
        Guides.ShowTutorials = false;
        TutorialUIController.Instance?.PutAway(CurrentStep);
        OpenByLevel();
        StartTutorialSkip(stop: true);
        if (UIController.Current is { } hub && hub.KnownPopup<AlertPopupController>() is { IsVisible: true, Type: AlertType.OPTIONAL_RESTART } alert)
            alert.Exit();
    }

    /// <summary>At the end of each start: what the switch says, and what is open without a guide.</summary>
    public void CheckTutorialSkip()
    {
        Guides.ShowTutorials = IsWanted;
        if (Preferences.GetInt(ToggleTutorials) == BackSoon)
        {
            Preferences.SetInt(ToggleTutorials, Shown);
            Preferences.Flush();
        }
        if (Guides.ShowTutorials) StopTutorialSkip(); else StartTutorialSkip(stop: false);
        if (!Guides.ShowTutorials) OpenByLevel();
        CheckAmbulanceCondition();
    }

    /// <summary>What the level has opened already; the rest comes when the walk to the last step passes it.</summary>
    void OpenByLevel()
    {
        if (IsOpenWithout(StepTag.NotEnoughPanacea)) GameState.Get().UnblockPanacea();
        if (IsOpenWithout(StepTag.lab_intro_small) && AreaMapController.Map?.FindRotatableObject(CoverController.ObjectTag) is CoverController cover)
            cover.RemoveCover();
    }

    bool IsOpenWithout(StepTag tag) => CurrentStepTag != tag && Guides.SkippedTutorialConditionFulfilled(tag, forceCheck: true);

    /// <summary>Bed patients come when the player has heard of them, or has the level for it.</summary>
    void CheckAmbulanceCondition()
    {
        BaseGameState.OnLevelUp -= CheckAmbulanceCondition;
        GameState.Get().UnblockTreatmentRoomSpawn();
        if (!IsTutorialStepCompleted(StepTag.cure_bed_patient)) BaseGameState.OnLevelUp += CheckAmbulanceCondition;
    }

    protected override void OnDestroyed() => BaseGameState.OnLevelUp -= CheckAmbulanceCondition;

    // Walking to the end --------------------------------------------------------------------------------------------------

    public void StartTutorialSkip(bool stop)
    {
        if (TutorialSkipCoroutine is { IsRunning: true } && !stop) return;
        StopTutorialSkip();
        TutorialSkipCoroutine = Run(SkipAllTutorials());
    }

    public void StopTutorialSkip()
    {
        TutorialSkipCoroutine?.Stop();
        TutorialSkipCoroutine = null;
    }

    IEnumerator<float> SkipAllTutorials()
    {
        yield return Routines.Seconds(Pause);
        var patience = Engine.Current.Clock.Time + LongestGreeting;
        while (CurrentStepTag == StepTag.zero && !Guides.SkippedTutorialConditionFulfilled(StepTag.zero, forceCheck: false))
        {
            if (Engine.Current.Clock.Time > patience)
            {
                SaveTutorialToggle(true);
                yield break;
            }
            yield return Routines.Seconds(Pause);
        }
        // Nothing works without it, and nobody says so now.
        if (HospitalAreasMapController.HospitalMap?.reception is { IsOpened: false } reception) reception.Upgrade();
        while (CurrentStepTag != finalStepTag && chain.GetCurrentStepData().NextStep is { } next)
        {
            SkipTo(next.StepTag);
            yield return Routines.NextFrame;
        }
    }

    // Back again ----------------------------------------------------------------------------------------------------------

    void ReloadTutorials()
    {
        if (!Guides.AreTermsAccepted || UIController.Current is not { alertPopUp.IsVisible: false } hub) return;
        BaseUIController.ShowOptionalRestartPopup(this, "You need to restart for changes to take effect.");
        hub.alertPopUp.Refused = ReloadCancelled;
    }

    /// <summary>No restart now, so no guide either.</summary>
    void ReloadCancelled()
    {
        SaveTutorialToggle(false);
        StartTutorialSkip(stop: true);
    }
}
