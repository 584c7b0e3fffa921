using Wendmoor.Platform.Storage;

namespace Wendmoor.SimpleUI;

/// <summary>What the back key closes before popups, as the tutorial's overlay. Entered in <see cref="BackButtonController.Overlays"/>.</summary>
public interface IBackKeyOverlay
{
    bool IsActive { get; }
    void BackButtonClicked();

    /// <summary>It does something with Enter itself.</summary>
    bool TakesEnter => IsActive;
}

/// <summary>
/// Gives Escape one meaning at a time: it puts away what lies on top, and where nothing does it offers to leave the game. Enter and Space go on where
/// a popup leaves one way, and show the ring where there are more.
/// </summary>
public sealed class BackButtonController : Component
{
    /// <summary>Preference: who plays by keys has been told of Tab.</summary>
    const string KeysTold = "keys_told";

    public List<IBackKeyOverlay> Overlays { get; } = [];

    /// <summary>Where the ring has come by Enter alone, and not by a choice of the player's.</summary>
    Element? offered;

    /// <summary>So long after Enter a panel has opened by it.</summary>
    const float PanelsOpenWithin = 1.5f;

    Element? panel;
    float struck = float.NegativeInfinity;
    bool isPanelNew;

    static UiFocus Focus => Engine.Current.Ui.Focus;

    protected override void OnFrame()
    {
        var input = Engine.Current.Input;
        // Whoever has only pressed Enter goes on with the lesson that comes now, and needn't know of the ring yet.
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

    /// <summary>Who has opened a panel with Enter, as the hand showed, sees what the next Enter does there.</summary>
    void BeginInPanel()
    {
        if (Focus.Start != panel) (panel, isPanelNew) = (Focus.Start, Focus.Start is not null);
        if (!isPanelNew) return;
        if (Focus.IsVisible || Engine.Current.Clock.RealTime > struck + PanelsOpenWithin) isPanelNew = false;
        else if (UIController.Current?.TopPopUp is null && !IsBusy && !IsTaught && Focus.Begin()) Offer();
    }

    /// <summary>What hangs in the hand takes Enter, and so does whoever shows the player around.</summary>
    static bool IsBusy => AreaMapController.Map?.Dragged is not null || Guides.IsSpeaking;

    bool IsTaught => Overlays.Exists(static overlay => overlay.TakesEnter);

    /// <summary>Whoever reads with a key goes on with it, unless the keys have chosen something else.</summary>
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
