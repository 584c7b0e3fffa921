namespace Wendmoor.SimpleUI;

/// <summary>A drawer that slides in from an edge of the screen. It closes when a popup opens.</summary>
public interface ISlidingDrawer
{
    bool IsVisible { get; }
    void ToggleVisible();

    /// <summary>Called when a visit begins or ends. Some drawers can't be opened during a visit.</summary>
    void BlockDrawer(bool block);

    /// <summary>
    /// Called by the drawer's own close button. Makes sure that the second click of a double click doesn't hit whatever was behind the button.
    /// </summary>
    void CloseByButton()
    {
        Engine.Current.Input.IgnoreNextDoubleClick();
        ToggleVisible();
    }
}

/// <summary>The list of the player's objectives, which makes room for popups and panels.</summary>
public interface IObjectivesPanel
{
    bool IsSlidIn { get; }

    /// <summary>Whether the list is only making room for something else, and will slide in by itself afterwards.</summary>
    bool IsHiddenTemporarily { get; }
    void SlideIn(float delay);
    void SlideOut();
    void HideTemporary();

    void Collapse()
    {
        if (IsSlidIn) SlideOut();
    }
}

// The drawers and the list of the player's objectives.
public abstract partial class BaseUIController
{
    /// <summary>The drawers of this scene. Each feature adds its own.</summary>
    public List<ISlidingDrawer> Drawers { get; } = [];

    /// <summary>Whether a drawer is open. Clicks outside the drawer must not open anything behind it.</summary>
    public bool IsDrawerOpen => Drawers.Exists(static drawer => drawer.IsVisible);

    public void CloseDrawers()
    {
        foreach (var drawer in Drawers)
            if (drawer.IsVisible) drawer.ToggleVisible();
    }

    /// <summary>The list of objectives, which is set by the feature that owns it; null if there is none.</summary>
    public IObjectivesPanel? ObjectivesPanel { get; set; }

    internal void HideDrawersAndObjectives()
    {
        CloseDrawers();
        SlideObjectivesOut();
    }

    internal void SlideObjectivesOut()
    {
        if (ObjectivesPanel is not { IsSlidIn: true } panel) return;
        panel.SlideOut();
        panel.HideTemporary();
    }

    /// <summary>Slides the list of objectives back in if it was only hidden temporarily, unless a panel is still open over the map.</summary>
    internal void RestoreObjectives()
    {
        if (!ActiveHover.IsAlive() && ObjectivesPanel is { IsSlidIn: false, IsHiddenTemporarily: true } panel) panel.SlideIn(delay: 0);
    }
}
