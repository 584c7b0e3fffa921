namespace Wendmoor.SimpleUI;

public sealed partial class HospitalUIController
{
    void SetPopupActions()
    {
        ButtonXPBar = () => Popup<NextLevelPopUp>().Toggle();
        CelebrateLevel = levelUp => Popup<LevelUpPopUpController>().Open(levelUp.Medicines, levelUp.Machines);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        BaseGameState.Loaded += GiveUpdateReward;
        LoadingGame.Completed += WelcomeNewPlayer;
    }

    protected override void OnDisabled()
    {
        BaseGameState.Loaded -= GiveUpdateReward;
        LoadingGame.Completed -= WelcomeNewPlayer;
        base.OnDisabled();
    }

    // Called when the saved game has been read, but before the hospital is built, so that the reward for updating the game is queued before most
    // other popups.
    void GiveUpdateReward()
    {
        if (UpdateRewardPopUp.TryGiveReward(GameState.Get())) StartRoutine(OpenWhenIdle(static hub => hub.Popup<UpdateRewardPopUp>().Open()), realTime: true);
    }

    /// <summary>Greets a new player. This doesn't wait until the player is idle, because the tutorial only begins after the greeting.</summary>
    void WelcomeNewPlayer()
    {
        SplashScreenController.OpenForNewPlayer();
        if (WelcomePopupController.IsPending) StartRoutine(OpenWhenMapIsInView(), realTime: true);

        IEnumerator<float> OpenWhenMapIsInView()
        {
            while (!IsMapInView) yield return Routines.NextFrame;
            WelcomePopupController.OpenForNewPlayer(this, GameState.Get());
        }
    }

    /// <summary>
    /// Whether the player is at home and free to look at the map. This is false while a popup is open, for example, or while an object is being
    /// moved.
    /// </summary>
    public bool IsMapInView =>
        !IsModalOpen && !IsDrawerOpen && !LoadingPopup.IsOpen && !BaseGameState.IsCelebrationBlocked
            && AreaMapController.Map is { VisitingMode: false, DraggedObject: null };

    /// <summary>Whether the map is in view and no panel, toast or message of the tutorial needs the player's attention.</summary>
    public bool IsIdle =>
        IsMapInView && GetActiveHover() is null && !TutorialStatus.IsWaitingForReader && MessageController.instance?.lastMessage?.isEnded() != false;
}
