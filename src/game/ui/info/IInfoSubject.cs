namespace Wendmoor.Hospital;

public enum InfoType { Doctor = 0, Machine = 1, Diagnose = 2, VitaminMaker = 3 }

/// <summary>A room or machine on the map that tells the info popup more than the record of its type does.</summary>
public interface IInfoSubject
{
    /// <summary>The number of patients cured or diagnosed here, or of medicines made.</summary>
    int WorkDone { get; }

    /// <summary>Called when the player turns to this object in the popup, to open its panel on the map.</summary>
    void ShowPanel();
}
