namespace Wendmoor.Medicines;

/// <summary>A building that stores medicines. It only knows the total amount.</summary>
public interface IElixirStorage
{
    int actualAmount { get; }
    int actualLvl { get; }
    int maximumAmount { get; }

    /// <summary>Stores the amount and shows it on the building.</summary>
    void SetActualAmount(int amount);
}

/// <summary>The building that collects panacea, from which all elixirs are made.</summary>
public interface IPanaceaCollector
{
    int actualAmount { get; }

    /// <summary>Takes out this amount, if there is enough.</summary>
    bool GetPanacea(int amount);

    void SetPanaceaFull(bool forLvlUp);

    /// <summary>Ends the pause that the tutorial has caused.</summary>
    void Unblock();
}
