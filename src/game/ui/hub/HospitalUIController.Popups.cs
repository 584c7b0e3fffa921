namespace Wendmoor.SimpleUI;

// The general popups, and the buttons of the main screen that open them.
public sealed partial class HospitalUIController
{
    /// <summary>Shows on the build drawer's button how many types are new; entered by the drawer.</summary>
    public Action<int>? ShowNewTypes { get; set; }

    const float GreetingDelay = 2;

    void BuildPopups()
    {
        ButtonXPBar = () => Popup<NextLevelPopUp>().Toggle();
        ButtonSettings = () => Popup<SettingsPopup>().Show();
        Celebrate = news => Popup<LevelUpPopUpController>().Open(news.Medicines, news.Machines, Additional(news));
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        BaseGameState.Loaded += GreetSoon;
    }

    protected override void OnDisabled()
    {
        BaseGameState.Loaded -= GreetSoon;
        base.OnDisabled();
    }

    // The record has been read, and its hospital is still to be built and shown.
    void GreetSoon() => Run(Greet());

    IEnumerator<float> Greet()
    {
        yield return Routines.Seconds(GreetingDelay);
        if (isAnyPopupActive() || AreaMapController.Map is not { VisitingMode: false }) yield break;
        WelcomePopupController.OpenForNew(this, GameState.Get());
        UpdateRewardPopUp.OpenAfterUpdate(this, GameState.Get());
    }

    static List<Rotations> Additional(LevelNews news) =>
        AreaMapController.Map is null ? [] : [.. ResourcesHolder.Get().GetAdditionalMachines(news.Level).Except(news.Machines)];
}
