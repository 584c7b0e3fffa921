using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Helps the player while no step of the tutorial is asking for anything. For example, the camera returns from the place that the last step
/// showed, and a speaker explains how to reach the next level.
/// </summary>
sealed class IdleGuidance(TutorialUIController ui) : Component
{
    const int CameraReturnDelay = 2, IdleSecondsBeforeSpeaking = 5, SpeakingSeconds = 9;
    const float CameraReturnSeconds = 1.2f;

    /// <summary>The first level with goals. On earlier levels, a speaker explains how to reach the next one.</summary>
    const int FirstLevelWithGoals = 3;

    protected override void OnStarted() => StartRoutine(UpdateEverySecond());

    IEnumerator<float> UpdateEverySecond()
    {
        var hospitalIdleSeconds = 0;
        var lastExperience = 0;
        var idleSeconds = 0;
        var wardIdleSeconds = 0;
        while (true)
        {
            yield return Routines.Seconds(1);
            idleSeconds = IsIdle ? idleSeconds + 1 : 0;
            if (IsPlayerBusy) Camera?.ForgetReturnView();
            else if (idleSeconds >= CameraReturnDelay) Camera?.ReturnToPreviousView(CameraReturnSeconds,
                NextStepArrow.GetNextPosition);
            // Players often have to wait in the maternity ward. If there has been nothing to do for a while, a speaker says so once.
            if (Game.Instance.gameState() is not GameState player)
            {
                if (!FirstMothersGuidance.IsOnlyWaiting) wardIdleSeconds = 0;
                else if (IsIdle && ++wardIdleSeconds == IdleSecondsBeforeSpeaking) foreach (var moment in Speak("MATERNITY/CALM", SpeakingSeconds)) yield return moment;
                continue;
            }
            if (player.hospitalLevel >= FirstLevelWithGoals) continue;
            var experience = player.GetExperienceAmount();
            hospitalIdleSeconds = IsIdle && experience == lastExperience ? hospitalIdleSeconds + 1 : 0;
            lastExperience = experience;
            if (hospitalIdleSeconds < IdleSecondsBeforeSpeaking) continue;
            hospitalIdleSeconds = 0;
            foreach (var moment in Speak("TUTORIAL/UNTIL_NEXT_LEVEL", float.PositiveInfinity, player.hospitalLevel + 1)) yield return moment;
        }
    }

    static BaseCameraController? Camera => AreaMapController.Map?.engineController.MainCamera;

    static bool IsPlayerBusy => UIController.Current is not { ActiveHover: null, IsDrawerOpen: false } || AreaMapController.Map is not { DraggedObject: null };

    /// <summary>Shows a speaker for this many seconds, or until something else needs the player's attention.</summary>
    IEnumerable<float> Speak(string textKey, float seconds, params object[] arguments)
    {
        var step = TutorialStatus.Progress.CurrentStepTag;
        var end = Engine.Current.Clock.Time + seconds;
        ui.InGameCloud.SetCharacter(TutorialCharacter.Emma1);
        ui.InGameCloud.SetCloudTextTerm(textKey, arguments);
        ui.InGameCloud.Show(showTapToContinue: false);
        while (Engine.Current.Clock.Time < end && TutorialStatus.Progress.CurrentStepTag == step && !IsTutorialActive && ui.InGameCloud.IsShown && !IsPopupOpen)
            yield return Routines.Seconds(0.1f);
        if (TutorialStatus.Progress.CurrentStepTag == step && !IsTutorialActive) ui.InGameCloud.Hide(forceHide: true);
    }

    /// <summary>Whether a popup is open. The speaker must not cover it.</summary>
    static bool IsPopupOpen => UIController.Current?.isAnyPopupActive() == true;

    /// <summary>Whether the tutorial is asking the player to do something, or is about to.</summary>
    bool IsTutorialActive => ui.InGameCloud.IsAboutToSpeak || TutorialChain.TutorialController.Instance is { CanShowStep: true } && ui.StepTargets.Any();

    bool IsIdle =>
        TutorialStatus.ShowTutorials && !VisitingController.Visiting && !IsTutorialActive && !ui.InGameCloud.IsShown && !ui.fullscreenPopUp.PopupActive
        && !IsPlayerBusy && !IsPopupOpen && !IsHelicopterVisiting && !ui.Camera.IsMoving;

    /// <summary>Whether the helicopter is here although the player hasn't opened the VIP ward yet.</summary>
    static bool IsHelicopterVisiting => HospitalAreasMapController.HospitalMap?.GetBuilding<Vip.VipRoom>()?.VIPSystem.IsHelicopterVisiting == true;
}
