namespace Wendmoor.Core;

/// <summary>
/// Counts everyday actions towards the next bonus tool for upgrading the storage or the tank, each of which has its own counter. The number of
/// actions needed is chosen at random each time.
/// </summary>
sealed class ExtraGiftCounter(Func<(int Min, int Max)> getThresholdRange, params int[] tools)
{
    /// <summary>Until the player has every tool for the first upgrade, the number of actions needed for a bonus is divided by this.</summary>
    const int BeginnerDivisor = 8;

    /// <summary>The tools for upgrading this storage, as ids of medicines of type <see cref="MedicineType.Special"/>.</summary>
    public IReadOnlyList<int> Tools => tools;

    public int ActionCount { get; set => field = Math.Max(0, value); }

    /// <summary>The number of actions needed for the next bonus tool; 0 until this number has been chosen.</summary>
    public int Threshold { get; private set; }

    public bool IsDue => ActionCount >= Threshold;

    public void PickThresholdIfNeeded(BaseGameState player, IElixirStorage? storage)
    {
        if (Threshold == 0) PickThreshold(player, storage);
    }

    public void Restart(BaseGameState player, IElixirStorage? storage)
    {
        ActionCount = 0;
        PickThreshold(player, storage);
    }

    void PickThreshold(BaseGameState player, IElixirStorage? storage)
    {
        var (min, max) = getThresholdRange();
        if (storage is { actualLvl: <= 1 } && tools.Any(id => player.GetCureCount(new MedicineRef(MedicineType.Special, id)) == 0))
            (min, max) = (min / BeginnerDivisor, max / BeginnerDivisor);
        Threshold = BaseGameState.RandomNumber(min, Math.Max(min, max));
    }
}
