namespace Wendmoor.SimpleUI;

/// <summary>The hospital that the player is visiting.</summary>
public sealed record Visit(string Name, int Level, string UserID);

// Adapts the main screen to a visit to another hospital.
public abstract partial class BaseUIController
{
    /// <summary>The current visit; null at home.</summary>
    public Visit? Visit { get; private set; }

    /// <summary>
    /// Raised with the visit when one begins, and with null when the player is home again. Features then show or hide their parts of the main
    /// screen.
    /// </summary>
    public event Action<Visit?>? VisitChanged;

    public virtual void SetVisitingUI(string name, int lvl, string userID) => SetVisit(new Visit(name, lvl, userID));

    public virtual void SetStandardUI() => SetVisit(null);

    void SetVisit(Visit? visit)
    {
        Visit = visit;
        // Close the open panel, because it belongs to the hospital that the player is leaving.
        CloseActiveHover();
        foreach (var drawer in Drawers) drawer.BlockDrawer(visit is not null);
        SetCounters(visit is null);
        MainScreen.LevelBar.Active = visit is null;
        MainScreen.SetVisiting(visit is not null);
        Listeners.Notify(VisitChanged, visit);
    }
}
