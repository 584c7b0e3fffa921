using Wendmoor.Platform.Ui;

namespace Wendmoor.SimpleUI;

/// <summary>What the back key closes before popups, as the tutorial's overlay. Entered in <see cref="BackButtonController.Overlays"/>.</summary>
public interface IBackKeyOverlay
{
    bool IsActive { get; }
    void BackButtonClicked();
}

/// <summary>
/// Gives Escape one meaning at a time: it closes what the tutorial shows, else the top popup, else the panel over the map, else an
/// open drawer, else it offers to leave the game.
/// </summary>
public sealed class BackButtonController : Component
{
    public List<IBackKeyOverlay> Overlays { get; } = [];

    protected override void OnFrame()
    {
        if (Engine.Current.Input.WasPressed(Key.Escape)) HandleBackButton();
    }

    public void HandleBackButton()
    {
        if (UIController.Current is not { } hub || Engine.Current.Ui.Focus.Escape()) return;
        if (Overlays.Find(static overlay => overlay.IsActive) is { } overlay) overlay.BackButtonClicked();
        else if (hub.isAnyPopupActive()) hub.ActivePopUps[^1].OnBackKey();
        else if (hub.GetActiveHover() is not null) hub.CloseActiveHover();
        else if (hub.IsDrawerOpen) hub.CloseDrawers();
        else hub.ExitPopUp.Show();
    }
}
