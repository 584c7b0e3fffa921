namespace Wendmoor.SimpleUI;

/// <summary>A drawer that slides in from the side; opening a popup closes it.</summary>
public interface ISlidingDrawer
{
    bool IsVisible { get; }
    void ToggleVisible();

    /// <summary>Closed and out of use, as while visiting.</summary>
    void BlockDrawer(bool block);
}

/// <summary>The list of the player's aims, which makes room for popups and panels.</summary>
public interface IObjectivesPanel
{
    bool IsSlidIn { get; }

    /// <summary>Slid out for a while only.</summary>
    bool IsHiddenTemporarily { get; }
    void SlideIn(float delay);
    void SlideOut();
    void HideTemporary();

    /// <summary>Back to its button, if it is out.</summary>
    void GoBack()
    {
        if (IsSlidIn) SlideOut();
    }
}

// What the main screen lends to popups, hovers and visits.
public abstract partial class BaseUIController
{
    /// <summary>The drawers of this scene, each entered by its own feature.</summary>
    public List<ISlidingDrawer> Drawers { get; } = [];

    /// <summary>Taps that miss the drawer must not open something behind it.</summary>
    public bool IsDrawerOpen => Drawers.Exists(static drawer => drawer.IsVisible);

    public void CloseDrawers()
    {
        foreach (var drawer in Drawers)
            if (drawer.IsVisible) drawer.ToggleVisible();
    }

    /// <summary>Entered by its own feature; null where there is none.</summary>
    public IObjectivesPanel? ObjectivesPanel { get; set; }

    /// <summary>Closes drawers and slides the objectives out before something opens over the map.</summary>
    internal void ClearTheStage()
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

    /// <summary>Not over a panel that comes back from behind a popup: its own end brings them.</summary>
    internal void ReturnObjectives()
    {
        if (!ActiveHover.IsAlive() && ObjectivesPanel is { IsSlidIn: false, IsHiddenTemporarily: true } panel) panel.SlideIn(0);
    }
}
