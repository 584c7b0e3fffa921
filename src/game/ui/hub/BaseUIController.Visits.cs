namespace Wendmoor.SimpleUI;

/// <summary>The hospital that the player is visiting.</summary>
public sealed record Visit(string Name, int Level, string UserID);

// During a visit to another hospital, the main screen only shows what the player can do there.
public abstract partial class BaseUIController
{
    /// <summary>The current visit; null at home.</summary>
    public Visit? Visit { get; private set; }

    /// <summary>
    /// Raised when a visit begins, or with null when the player is home again, so that features can show or hide their parts of the main screen.
    /// </summary>
    public event Action<Visit?>? VisitChanged;

    public virtual void SetVisitingUI(string name, int lvl, string userID) => Change(new Visit(name, lvl, userID));

    public virtual void SetStandardUI() => Change(null);

    void Change(Visit? visit)
    {
        Visit = visit;
        // The open panel must close, because it belongs to an object in the hospital that the player is leaving.
        CloseActiveHover();
        foreach (var drawer in Drawers) drawer.BlockDrawer(visit is not null);
        SetCounters(visit is null);
        MainScreen.LevelBar.Active = visit is null;
        MainScreen.ShowVisit(visit is not null);
        Listeners.Tell(VisitChanged, visit);
    }
}
