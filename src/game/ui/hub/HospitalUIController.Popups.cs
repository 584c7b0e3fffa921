namespace Wendmoor.SimpleUI;

// The general popups, and the buttons of the main screen that open them.
public sealed partial class HospitalUIController
{
    const float GreetingDelay = 2;

    void BuildPopups()
    {
        ButtonXPBar = () => Popup<NextLevelPopUp>().Toggle();
        Celebrate = news => Popup<LevelUpPopUpController>().Open(news.Medicines, news.Machines);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        BaseGameState.Loaded += GreetSoon;
        LoadingGame.Completed += SplashScreenController.OpenForNew;
    }

    protected override void OnDisabled()
    {
        BaseGameState.Loaded -= GreetSoon;
        LoadingGame.Completed -= SplashScreenController.OpenForNew;
        base.OnDisabled();
    }

    bool owesThanks;
    Routine? greeting;

    // The record has been read, and its hospital is still to be built and shown.
    void GreetSoon()
    {
        owesThanks |= UpdateRewardPopUp.Reward(GameState.Get());
        greeting?.Stop();
        greeting = Run(Greet());
    }

    /// <summary>A greeting, or thanks for an update, may still come.</summary>
    public bool IsGreeting => greeting is { IsRunning: true };

    IEnumerator<float> Greet()
    {
        yield return Routines.Seconds(GreetingDelay);
        while (!IsQuiet) yield return Routines.NextFrame;
        if (WelcomePopupController.OpenForNew(this, GameState.Get())) yield return Routines.Seconds(GreetingDelay);
        while (owesThanks && !IsQuiet) yield return Routines.NextFrame;
        if (!owesThanks) yield break;
        owesThanks = false;
        Popup<UpdateRewardPopUp>().Open();
        LeaveAlone();
    }

    /// <summary>The player is at home and looks at nothing but the map, and nobody speaks to them or is about to.</summary>
    public bool IsQuiet => IsMapInView && !Guides.IsSpeaking && !IsOpening;

    /// <summary>What opens by itself is there from the next step on.</summary>
    bool IsOpening => Engine.Current.Clock.Step - opened < 2;

    /// <summary>The player is at home and looks at nothing but the map.</summary>
    public bool IsMapInView =>
        !isAnyPopupActive() && !IsDrawerOpen && !LoadingPopup.IsOpen && !BaseGameState.IsCelebrationHeld
            && AreaMapController.Map is { VisitingMode: false, Dragged: null };
}
