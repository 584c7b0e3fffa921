using Wendmoor.Platform.Ui;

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
/// Gives Escape one meaning at a time: it closes what the tutorial shows, else the top popup, else the panel over the map, else an
/// open drawer, else it offers to leave the game. Enter and Space go on where a popup leaves one way, and show the ring where there are more.
/// </summary>
public sealed class BackButtonController : Component
{
    public List<IBackKeyOverlay> Overlays { get; } = [];

    protected override void OnFrame()
    {
        var input = Engine.Current.Input;
        if (input.WasPressed(Key.Escape)) HandleBackButton();
        else if (input.WasPressed(Key.Enter) || input.WasPressed(Key.Space)) GoOn();
    }

    /// <summary>Whoever reads with a key goes on with it, unless the keys have chosen something else.</summary>
    void GoOn()
    {
        if (Engine.Current.Ui.Focus.TakesKeys || Overlays.Exists(static overlay => overlay.IsActive)) return;
        if (UIController.Current?.TopPopUp is { OnlyWay: { } way }) { if (way.Answers) way.Click(); }
        else if (!Overlays.Exists(static overlay => overlay.TakesEnter)) Engine.Current.Ui.Focus.Begin();
    }

    public void HandleBackButton()
    {
        if (UIController.Current is { } hub && !Engine.Current.Ui.Focus.Escape())
            SoundsController.Instance.PlaySoundFor(() => Close(hub), () => SoundsController.Instance.PlayButtonClick2());
    }

    void Close(BaseUIController hub)
    {
        if (Overlays.Find(static overlay => overlay.IsActive) is { } overlay) overlay.BackButtonClicked();
        else if (hub.TopPopUp is { } popup) popup.OnBackKey();
        else if (hub.GetActiveHover() is not null) hub.CloseActiveHover();
        else if (hub.IsDrawerOpen) hub.CloseDrawers();
        else hub.ExitPopUp.Show();
    }
}
