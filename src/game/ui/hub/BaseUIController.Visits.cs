namespace Wendmoor.SimpleUI;

/// <summary>The hospital that the player visits.</summary>
public sealed record Visit(string Name, int Level, string UserID);

// In a friend's hospital the main screen shows only what can be done there.
public abstract partial class BaseUIController
{
    /// <summary>Null at home.</summary>
    public Visit? Visit { get; private set; }

    /// <summary>The main screen has changed to a visit, or (null) back to home; features show or hide what is theirs.</summary>
    public event Action<Visit?>? VisitChanged;

    public virtual void SetVisitingUI(string name, int lvl, string userID) => Change(new Visit(name, lvl, userID));

    public virtual void SetStandardUI() => Change(null);

    void Change(Visit? visit)
    {
        Visit = visit;
        // Its object goes with the hospital that is left.
        CloseActiveHover();
        foreach (var drawer in Drawers) drawer.BlockDrawer(visit is not null);
        SetCounters(visit is null);
        MainScreen.LevelBar.Active = visit is null;
        MainScreen.ShowVisit(visit is not null);
        Listeners.Tell(VisitChanged, visit);
    }
}
