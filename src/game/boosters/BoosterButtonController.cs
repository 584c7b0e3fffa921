namespace Wendmoor.Hospital;

/// <summary>The boosters' button on the main screen. It shows how many boosters are new, or which one is active and how much time is left.</summary>
sealed class BoosterButtonController : Component
{
    readonly Picture boosterIcon;
    readonly Panel timerBg;
    readonly Label boosterCounter;
    readonly IconArt? noBoosterActive;
    int shownSeconds = -1;

    public BoosterButtonController(HudButton button)
    {
        Button = button;
        noBoosterActive = button.Icon;
        boosterIcon = new Picture("Running", button) { Active = false }.Fill(11, 6, 11, 16);
        timerBg = new Panel("Time", button, Theme.Counter) { BlocksPointer = false, Active = false }.Centre(Anchor.Top, 84, 26, 0, 7);
        boosterCounter = new Label("Left", timerBg, Theme.Amount).Fill(6, 0, 6, 0);
        button.Add(this);
    }

    public HudButton Button { get; }

    public void Refresh(bool isUnlocked)
    {
        var manager = BoosterManager.Instance;
        Button.IsUnlocked = isUnlocked;
        boosterIcon.Active = manager.boosterActive;
        timerBg.Active = manager.boosterActive;
        Button.Icon = manager.boosterActive ? null : noBoosterActive;
        if (manager.ActiveBooster is { } booster) boosterIcon.Model = booster.icon;
        // While a booster is active, hide the number of new ones, because none of them can be started yet.
        Button.Badge.Text = manager is { boosterActive: false, NewBoostersCount: > 0 and var newCount } ? Texts.FormatNumber(newCount) : "";
        shownSeconds = -1;
        ShowTime();
    }

    protected override void OnFrame() => ShowTime();

    void ShowTime()
    {
        var secondsLeft = BoosterManager.Instance.BoosterTimeLeft;
        if (secondsLeft == shownSeconds) return;
        shownSeconds = secondsLeft;
        boosterCounter.Text = UIController.GetFormattedShortTime(secondsLeft);
    }
}
