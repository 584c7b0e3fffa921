using System.Globalization;

namespace Wendmoor.DevTools.Workbench;

/// <summary>
/// A line at the bottom of the screen with the frame rate, the speed of the game, the zoom, the game's clock, the time of the last save, and the
/// player's actual coins and diamonds. A tap opens or closes the workbench.
/// </summary>
sealed class StatusLine : Component
{
    const float UpdateInterval = 0.5f;

    readonly Button line;
    readonly WorkbenchPanel panel;
    int frameCount;
    string saveStatus = "not saved here yet";

    public StatusLine(WorkbenchPanel panel)
    {
        this.panel = panel;
        line = new Button("Workbench", Engine.Current.Ui.Hud, Theme.White) { TextSize = 13, Clicked = panel.Toggle }.Pin(Anchor.Bottom, 640, 30, -82, -4);
        line.Add(this);
    }

    protected override void OnCreated()
    {
        Engine.Current.BeforeDraw += CountFrame;
        SaveSynchronizer.Instance.RecordStoredOnDevice += HandleSave;
        StartRoutine(KeepUpdating(), realTime: true);
    }

    protected override void OnDestroyed()
    {
        Engine.Current.BeforeDraw -= CountFrame;
        SaveSynchronizer.Instance.RecordStoredOnDevice -= HandleSave;
    }

    /// <summary>Opens or closes the workbench when D is pressed outside a text field, or when three fingers touch the screen.</summary>
    protected override void OnFrame()
    {
        var input = Engine.Current.Input;
        var focus = Engine.Current.Ui.Focus;
        if (input.WasPressed(Key.D) && focus.Element is not TextField || input.Touches is [{ Phase: TouchPhase.Began }, _, _, ..]) panel.Toggle();
    }

    void CountFrame(float seconds) => frameCount++;

    void HandleSave(Save record) => saveStatus = string.Create(CultureInfo.InvariantCulture, $"saved {Engine.Current.Clock.LocalNow:HH:mm:ss}");

    IEnumerator<float> KeepUpdating()
    {
        while (true)
        {
            var clock = Engine.Current.Clock;
            var frameRate = frameCount / UpdateInterval;
            frameCount = 0;
            line.Text = string.Create(CultureInfo.InvariantCulture,
                $"Workbench   {(clock.Scale == 0 ? "Paused" : $"{frameRate:0} fps")}   speed {clock.Scale:0.###}   zoom {Engine.Current.World.Camera.HalfVisibleHeight:0.#}   "
                + $"{clock.Now.UtcDateTime:yyyy-MM-dd HH:mm:ss} UTC   {(SaveSynchronizer.Instance.HasLastSaveFailed ? "REFUSES TO SAVE" : saveStatus)}{FormatAmounts()}");
            line.Alpha = HospitalUIPrefabController.Instance is { } main && main.GetState() ? 0 : 1;
            // While the game is paused, the line keeps its last colour.
            if (clock.Scale > 0) line.Colours = GetColour(frameRate);
            yield return Routines.Seconds(UpdateInterval);
        }
    }

    static string FormatAmounts()
    {
        if (UIController.Current is not { } hub) return "";
        var player = Game.Instance.gameState();
        return FormatAmount("C", player.GetCoinAmount(), hub.coinCounter.ShownAmount) + FormatAmount("D", player.GetDiamondAmount(), hub.diamondCounter.ShownAmount);
    }

    static string FormatAmount(string sign, int ownedAmount, int shownAmount) => $"   <color={CheckCounterColor(ownedAmount, shownAmount)}>{sign}: {ownedAmount}</color>";

    /// <summary>Returns red if a counter on the screen shows more than the player has, blue if it shows less, and white if it is correct.</summary>
    public static string CheckCounterColor(int ownedAmount, int shownAmount) => ownedAmount < shownAmount ? "#FF6666" : ownedAmount > shownAmount ? "#66B2FF" : "#FFFFFF";

    public static ButtonColours GetColour(float frameRate) =>
        frameRate switch { > 59.5f => Theme.Blue, > 29.5f => Theme.Green, > 20 => Theme.Orange, > 1 => Theme.Red, _ => Theme.White };
}
