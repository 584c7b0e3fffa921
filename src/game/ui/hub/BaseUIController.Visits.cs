namespace Wendmoor.SimpleUI;

/// <summary>The hospital that the player visits.</summary>
public sealed record Visit(string Name, int Level, string UserID);

// In a friend's hospital the main screen shows only what can be done there.
public abstract partial class BaseUIController
{
    /// <summary>The current visit; null at home.</summary>
    public Visit? Visit { get; private set; }

    /// <summary>Raised when the main screen changes to a visit, or back home (null), so that features can show or hide their parts of it.</summary>
    public event Action<Visit?>? VisitChanged;

    public virtual void SetVisitingUI(string name, int lvl, string userID) => Change(new Visit(name, lvl, userID));

    public virtual void SetStandardUI() => Change(null);

    void Change(Visit? visit)
    {
        Visit = visit;
        // The panel's object disappears together with the hospital that the player leaves.
        CloseActiveHover();
        foreach (var drawer in Drawers) drawer.BlockDrawer(visit is not null);
        SetCounters(visit is null);
        MainScreen.LevelBar.Active = visit is null;
        MainScreen.ShowVisit(visit is not null);
        Listeners.Tell(VisitChanged, visit);
    }
}
