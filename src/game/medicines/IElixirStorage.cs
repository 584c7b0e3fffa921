namespace Wendmoor.Medicines;

/// <summary>One of the two buildings that hold the player's stock. It only knows how many items it holds in total, not which ones.</summary>
public interface IElixirStorage
{
    int actualAmount { get; }
    int actualLvl { get; }
    int maximumAmount { get; }

    void SetActualAmount(int amount);
}

/// <summary>The building that collects panacea, from which base elixirs are made.</summary>
public interface IPanaceaCollector
{
    int actualAmount { get; }

    /// <summary>Takes this amount out of the building. Returns false if there isn't enough.</summary>
    bool GetPanacea(int amount);

    void SetPanaceaFull(bool forLvlUp);

    /// <summary>
    /// Unblocks the building, which is blocked in a new hospital, and quickly fills most of it. Does nothing if the building isn't blocked.
    /// </summary>
    void Unblock();
}
