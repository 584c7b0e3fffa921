namespace Wendmoor.Medicines;

/// <summary>A building that holds medicines: it knows only how many there are in all.</summary>
public interface IElixirStorage
{
    int actualAmount { get; }
    int actualLvl { get; }
    int maximumAmount { get; }

    /// <summary>Stores the amount and shows it on the building.</summary>
    void SetActualAmount(int amount);
}

/// <summary>The building in which the base of all elixirs gathers.</summary>
public interface IPanaceaCollector
{
    int actualAmount { get; }

    /// <summary>Takes some out when that much is there.</summary>
    bool GetPanacea(int amount);

    void SetPanaceaFull(bool forLvlUp);

    /// <summary>Ends the wait for the tutorial.</summary>
    void Unblock();
}
