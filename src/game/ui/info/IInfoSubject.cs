namespace Wendmoor.Hospital;

public enum InfoType { Doctor = 0, Machine = 1, Diagnose = 2, VitaminMaker = 3 }

/// <summary>A room or machine on the map that adds details of its own to the info popup.</summary>
public interface IInfoSubject
{
    /// <summary>How much has been done here so far, such as the number of patients cured or of medicines made.</summary>
    int CompletedWorkCount { get; }

    /// <summary>Called when the player has switched to this object in the popup, to open its panel on the map.</summary>
    void ShowPanel();
}
