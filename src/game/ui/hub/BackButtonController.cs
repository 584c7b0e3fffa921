using Wendmoor.Platform.Storage;

namespace Wendmoor.SimpleUI;

/// <summary>Something that Escape closes before any popup, such as a page of the tutorial. Add it to <see cref="BackButtonController.Overlays"/>.</summary>
public interface IBackKeyOverlay
{
    bool IsActive { get; }
    void BackButtonClicked();

    /// <summary>Whether the overlay handles Enter itself.</summary>
    bool TakesEnter => IsActive;
}

/// <summary>
/// Handles Escape, Enter and Space. Escape closes whatever is on top, or asks whether to leave the game if nothing is open. Enter and Space press
/// the only button of a popup. If there is a choice, they show a ring around an element, so that the player can choose with the keyboard.
/// </summary>
public sealed class BackButtonController : Component
{
    /// <summary>The key of the preference that says whether the player has been told how to use the keyboard.</summary>
    const string KeysTold = "keys_told";

    public List<IBackKeyOverlay> Overlays { get; } = [];

    /// <summary>The element that was selected because the player pressed Enter while nothing was selected. Null once another element is selected.</summary>
    Element? offered;

    /// <summary>If a panel opens within this many seconds after the player has pressed Enter, the key press is assumed to have opened it.</summary>
    const float PanelsOpenWithin = 1.5f;

    Element? panel;
    double struck = double.NegativeInfinity;
    bool isPanelNew;

    static UiFocus Focus => Engine.Current.Ui.Focus;

    protected override void OnFrame()
    {
        var input = Engine.Current.Input;
        // If the tutorial now needs Enter for something else, deselect the element.
        if (offered is not null && (!Focus.IsVisible || Focus.Element != offered || IsTaught))
        {
            if (Focus.Element == offered) Focus.LetGo();
            offered = null;
        }
        if (input.WasPressed(Key.Escape)) HandleBackButton();
        else if (input.WasPressed(Key.Enter) || input.WasPressed(Key.Space))
        {
            struck = Engine.Current.Clock.RealTime;
            GoOn();
        }
        else BeginInPanel();
    }

    /// <summary>Shows the focus ring in a panel that the player has just opened with Enter, so that it is clear what the next Enter does there.</summary>
    void BeginInPanel()
    {
        if (Focus.Start != panel) (panel, isPanelNew) = (Focus.Start, Focus.Start is not null);
        if (!isPanelNew) return;
        if (Focus.IsVisible || Engine.Current.Clock.RealTime > struck + PanelsOpenWithin) isPanelNew = false;
        else if (UIController.Current?.TopPopUp is null && !IsBusy && !IsTaught && Focus.Begin()) Offer();
    }

    /// <summary>Whether the player is moving an object or somebody is speaking. On the main screen, Enter then doesn't show the focus ring.</summary>
    static bool IsBusy => AreaMapController.Map?.Dragged is not null || Guides.IsSpeaking;

    bool IsTaught => Overlays.Exists(static overlay => overlay.TakesEnter);

    /// <summary>
    /// Called when the player presses Enter or Space. Presses the popup's only button or shows the focus ring, unless the keyboard is already in
    /// use for something else.
    /// </summary>
    void GoOn()
    {
        if (Focus.TakesKeys || Overlays.Exists(static overlay => overlay.IsActive)) return;
        var popup = UIController.Current?.TopPopUp;
        if (popup is { OnlyWay: { } way }) { if (way.Answers) way.Click(); }
        else if (popup is null && IsBusy) return;
        else if (!IsTaught && Focus.Begin() && popup is null) Offer();
    }

    void Offer()
    {
        offered = Focus.Element;
        if (Preferences.Has(KeysTold)) return;
        Preferences.SetInt(KeysTold, 1);
        BaseGameState.Display.Say(Texts.Get("HINT_KEYS"));
    }

    public void HandleBackButton()
    {
        if (UIController.Current is { } hub && !Engine.Current.Ui.Focus.Escape()) Close(hub);
    }

    void Close(BaseUIController hub)
    {
        if (Overlays.Find(static overlay => overlay.IsActive) is { } overlay) overlay.BackButtonClicked();
        else if (hub.TopPopUp is { } popup) popup.OnBackKey();
        else if (AreaMapController.Map?.Dragged is { } held) held.RefuseDrop();
        else if (hub.GetActiveHover() is not null) hub.CloseActiveHover();
        else if (hub.IsDrawerOpen) hub.CloseDrawers();
        else hub.ExitPopUp.Show();
    }
}
