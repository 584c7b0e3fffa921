namespace Wendmoor.SimpleUI;

// The general popups, and the buttons of the main screen that open them.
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

    // Called when the record has been read, but before the hospital is built and shown. So this comes before everything else that opens by itself.
    void Greet()
    {
        if (UpdateRewardPopUp.Reward(GameState.Get())) Run(Surprise(static hub => hub.Popup<UpdateRewardPopUp>().Open()), realTime: true);
    }

    /// <summary>Greets a new player. The tutorial only begins after that, so the greeting doesn't wait until the player pauses.</summary>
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

    /// <summary>Whether the player is at home and nothing but the map is in view.</summary>
    public bool IsMapInView =>
        !WantsAnswer && !IsDrawerOpen && !LoadingPopup.IsOpen && !BaseGameState.IsCelebrationHeld
            && AreaMapController.Map is { VisitingMode: false, Dragged: null };

    /// <summary>Whether only the map is in view, without an open panel or a toast, and no guide is speaking or about to speak.</summary>
    public bool IsQuiet =>
        IsMapInView && GetActiveHover() is null && !Guides.IsSpeaking && MessageController.instance?.lastMessage?.isEnded() != false;
}
