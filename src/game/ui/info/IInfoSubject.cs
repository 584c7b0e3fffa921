namespace Wendmoor.Hospital;

public enum InfoType { Doctor = 0, Machine = 1, Diagnose = 2, VitaminMaker = 3 }

/// <summary>
/// A room or machine that counts how much work it has done. The info popup shows this number. For an elixir mixer, it shows the total of all
/// mixers.
/// </summary>
public interface IInfoSubject
{
    /// <summary>The amount of work done so far, such as the number of cured patients.</summary>
    int CompletedWorkCount { get; }

    /// <summary>Opens the object's panel over the map. Called when the player has switched to this object in the info popup.</summary>
    void ShowPanel();
}
