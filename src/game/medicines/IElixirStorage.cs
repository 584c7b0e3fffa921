namespace Wendmoor.Medicines;

/// <summary>A building that stores medicines. It only keeps track of their total amount.</summary>
public interface IElixirStorage
{
    int actualAmount { get; }
    int actualLvl { get; }
    int maximumAmount { get; }

    /// <summary>Sets the total amount and shows it on the building.</summary>
    void SetActualAmount(int amount);
}

/// <summary>The building that collects panacea, from which all elixirs are made.</summary>
public interface IPanaceaCollector
{
    int actualAmount { get; }

    /// <summary>Takes this amount out of the building. Returns false if there isn't enough.</summary>
    bool GetPanacea(int amount);

    void SetPanaceaFull(bool forLvlUp);

    /// <summary>Allows the building to fill up. Until this is called, the tutorial prevents it.</summary>
    void Unblock();
}
