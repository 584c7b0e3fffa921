using Wendmoor.Platform.Storage;

namespace Wendmoor.SimpleUI;

/// <summary>
/// Something that handles Escape before any popup does, such as a page of the tutorial. Add it to <see cref="BackButtonController.Overlays"/>.
/// </summary>
public interface IBackKeyOverlay
{
    bool IsActive { get; }
    void BackButtonClicked();

    bool HandlesEnter => IsActive;
}

/// <summary>
/// Handles Escape, Enter and Space. Escape closes or cancels whatever is on top. If there is nothing to close, the player is asked whether to
/// leave the game. Enter and Space press the main button of a popup. If there is no such button, they show a ring around an element, so that the
/// player can choose with the keyboard.
/// </summary>
public sealed class BackButtonController : Component
{
    const string KeyboardHintShownKey = "keys_told";

    public List<IBackKeyOverlay> Overlays { get; } = [];

    /// <summary>The element that was selected automatically after a press of Enter or Space, as long as it stays selected.</summary>
    Element? autoFocusedElement;

    /// <summary>
    /// If a panel opens within this many seconds after the player has pressed Enter or Space, the key press is assumed to have opened it.
    /// </summary>
    const float MaxPanelDelay = 1.5f;

    Element? lastMapPanel;
    double lastKeyPressTime = double.NegativeInfinity;
    bool isPanelNew;

    static KeyboardNavigation Focus => Engine.Current.Ui.Focus;

    protected override void OnFrame()
    {
        var input = Engine.Current.Input;
        // If something else now needs Enter, such as the tutorial, deselect the element.
        if (autoFocusedElement is not null && (!Focus.IsVisible || Focus.Element != autoFocusedElement || IsEnterHandledByOverlay))
        {
            if (Focus.Element == autoFocusedElement) Focus.HideRing();
            autoFocusedElement = null;
        }
        // The scene is built behind the loading screen, and popups may already be open there.
        if (LoadingScreen.IsCoveringGame) return;
        if (input.WasPressed(Key.Escape)) HandleBackButton();
        else if (input.WasPressed(Key.Enter) || input.WasPressed(Key.Space))
        {
            lastKeyPressTime = Engine.Current.Clock.RealTime;
            HandleEnter();
        }
        else FocusNewPanel();
    }

    /// <summary>Shows the focus ring in a panel that the player has just opened with the keyboard, so that it is clear what Enter does there.</summary>
    void FocusNewPanel()
    {
        if (Focus.MapPanel != lastMapPanel)
        {
            lastMapPanel = Focus.MapPanel;
            isPanelNew = Focus.MapPanel is not null;
        }
        if (!isPanelNew) return;
        if (Focus.IsVisible || Engine.Current.Clock.RealTime > lastKeyPressTime + MaxPanelDelay) isPanelNew = false;
        else if (UIController.Current?.TopPopUp is null && !IsBusy && !IsEnterHandledByOverlay && Focus.ShowRing()) OnAutoFocused();
    }

    /// <summary>
    /// Whether the player is moving an object, or has to read something or wait during a lesson. While this is true and no popup is open, Enter
    /// doesn't show the focus ring.
    /// </summary>
    static bool IsBusy => AreaMapController.Map?.DraggedObject is not null || TutorialStatus.IsWaitingForReader;

    bool IsEnterHandledByOverlay => Overlays.Exists(static overlay => overlay.HandlesEnter);

    /// <summary>
    /// Called when the player presses Enter or Space. Presses the top popup's main button or shows the focus ring, unless the player is busy with
    /// something else.
    /// </summary>
    void HandleEnter()
    {
        if (Focus.TakesKeys || Overlays.Exists(static overlay => overlay.IsActive)) return;
        var popup = UIController.Current?.TopPopUp;
        if (popup is { MainButton: { } button }) { if (button.CanInteract) button.Click(); }
        else if (popup is null && IsBusy) return;
        else if (!IsEnterHandledByOverlay && Focus.ShowRing() && popup is null) OnAutoFocused();
    }

    void OnAutoFocused()
    {
        autoFocusedElement = Focus.Element;
        if (Preferences.Has(KeyboardHintShownKey)) return;
        Preferences.SetInt(KeyboardHintShownKey, 1);
        BaseGameState.Display.ShowMessage(Texts.Get("HINT_KEYS"));
    }

    public void HandleBackButton()
    {
        if (UIController.Current is { } hub && !Engine.Current.Ui.Focus.HandleEscape()) CloseTopmost(hub);
    }

    void CloseTopmost(BaseUIController hub)
    {
        if (Overlays.Find(static overlay => overlay.IsActive) is { } overlay) overlay.BackButtonClicked();
        else if (hub.TopPopUp is { } popup) popup.OnBackKey();
        else if (AreaMapController.Map?.DraggedObject is { } draggedObject) draggedObject.CancelDrag();
        else if (hub.GetActiveHover() is not null) hub.CloseActiveHover();
        else if (hub.IsDrawerOpen) hub.CloseDrawers();
        else hub.ExitPopUp.Show();
    }
}
