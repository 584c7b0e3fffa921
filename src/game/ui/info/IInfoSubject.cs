namespace Wendmoor.Hospital;

public enum InfoType { Doctor = 0, Machine = 1, Diagnose = 2, VitaminMaker = 3 }

/// <summary>A room or machine on the map that tells the info popup more than its type's record does.</summary>
public interface IInfoSubject
{
    /// <summary>Patients cured or diagnosed here, or medicines made.</summary>
    int WorkDone { get; }

    /// <summary>Opens its own panel over it, when the player turns to it.</summary>
    void ShowPanel();
}
