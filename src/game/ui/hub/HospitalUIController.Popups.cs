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

    // The record has been read, and its hospital is still to be built and shown: this comes before all else that opens by itself.
    void Greet()
    {
        if (UpdateRewardPopUp.Reward(GameState.Get())) Run(Surprise(static hub => hub.Popup<UpdateRewardPopUp>().Open()), realTime: true);
    }

    /// <summary>Nobody is taught anything before that, so it doesn't wait for hands to rest.</summary>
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

    /// <summary>The player is at home and looks at nothing but the map.</summary>
    public bool IsMapInView =>
        !WantsAnswer && !IsDrawerOpen && !LoadingPopup.IsOpen && !BaseGameState.IsCelebrationHeld
            && AreaMapController.Map is { VisitingMode: false, Dragged: null };

    /// <summary>The same, without an open panel or a toast, and nobody speaks to them or is about to.</summary>
    public bool IsQuiet =>
        IsMapInView && GetActiveHover() is null && !Guides.IsSpeaking && MessageController.instance?.lastMessage?.isEnded() != false;
}
