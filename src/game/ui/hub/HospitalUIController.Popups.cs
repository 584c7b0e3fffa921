namespace Wendmoor.SimpleUI;

// Opens the popups about levels and the greetings after loading, and checks whether the player can see the map.
public sealed partial class HospitalUIController
{
    void BuildPopups()
    {
        ButtonXPBar = () => Popup<NextLevelPopUp>().Toggle();
        Celebrate = news => Popup<LevelUpPopUpController>().Open(news.Medicines, news.Machines);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        BaseGameState.Loaded += Greet;
        LoadingGame.Completed += Welcome;
    }

    protected override void OnDisabled()
    {
        BaseGameState.Loaded -= Greet;
        LoadingGame.Completed -= Welcome;
        base.OnDisabled();
    }

    // Called when the saved game has been read, but before the hospital is built, so that the reward for updating the game is queued before most
    // other popups.
    void Greet()
    {
        if (UpdateRewardPopUp.Reward(GameState.Get())) Run(Surprise(static hub => hub.Popup<UpdateRewardPopUp>().Open()), realTime: true);
    }

    /// <summary>Greets a new player. This doesn't wait until the player pauses, because the tutorial only begins after the greeting.</summary>
    void Welcome()
    {
        SplashScreenController.OpenForNew();
        if (WelcomePopupController.IsStillToCome) Run(WhenAwake(), realTime: true);

        IEnumerator<float> WhenAwake()
        {
            while (!IsMapInView) yield return Routines.NextFrame;
            WelcomePopupController.OpenForNew(this, GameState.Get());
        }
    }

    /// <summary>Whether the player is at home, with no popup or drawer open, and isn't moving an object.</summary>
    public bool IsMapInView =>
        !WantsAnswer && !IsDrawerOpen && !LoadingPopup.IsOpen && !BaseGameState.IsCelebrationHeld
            && AreaMapController.Map is { VisitingMode: false, Dragged: null };

    /// <summary>Whether nothing needs the player's attention: only the map is in view, and no guide is speaking or about to speak.</summary>
    public bool IsQuiet =>
        IsMapInView && GetActiveHover() is null && !Guides.IsSpeaking && MessageController.instance?.lastMessage?.isEnded() != false;
}
