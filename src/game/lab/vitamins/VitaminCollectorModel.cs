using System.Numerics;

namespace Wendmoor.Lab;

/// <summary>
/// One glass of the vitamin maker: it fills by itself with one vitamin, out of nothing, and the player takes whole ones out of it. Tools
/// make it larger and quicker.
/// </summary>
public sealed partial class VitaminCollectorModel(MedicineRef vitamin, BalanceableFloat fillRatioMultiplier)
{
    const int HOUR_IN_SECONDS = 3600;

    /// <summary>Why there is more or less in it than before. Whatever runs in by itself is the default.</summary>
    public enum VitaminSource { Default, TimeEmulation, Advertisement, Diamond, FullRefill, Upgrade, Collect }

    /// <param name="fill">From 0 to 1.</param>
    /// <param name="producedAmount">Vitamins that came, as many as were asked for.</param>
    /// <param name="timeToDrop">Seconds until the next one; below 0 when none comes.</param>
    public delegate void CapacityChanged(float fill, float current, int max, int producedAmount, MedicineRef vitamin, int timeToDrop, VitaminSource source);

    public delegate void VitaminCollected(int amount, MedicineRef vitamin);

    /// <summary>There is no whole vitamin yet.</summary>
    public sealed class NothingToCollectException : Exception;

    /// <summary>The tank has no room for one.</summary>
    public sealed class StorageFullException : Exception;

    readonly VitaminCollectorParameterCalculator parameterCalculator = new(vitamin);
    readonly int unlockLevel = vitamin.GetUnlockLevel();

    // In 64 bits: each frame brings less than a thousandth of a vitamin.
    double content = BundleManager.GetStartingCollectorMaxCapacity(vitamin);

    public event CapacityChanged? capacityChanged;
    public event VitaminCollected? vitaminCollected;

    public MedicineRef med => vitamin;

    /// <summary>What is in it, in vitamins; the last one may be half there. A new one is full.</summary>
    public float capacity => (float)content;

    /// <summary>How many it holds.</summary>
    public int maxCapacity { get; private set; } = BundleManager.GetStartingCollectorMaxCapacity(vitamin);

    public int collectorLevel { get; private set; } = 1;

    /// <summary>Vitamins an hour before mastery; <see cref="FillRatio"/> is what counts.</summary>
    float fillRatio = BundleManager.GetStartingVitaminFillRatio(vitamin);

    /// <summary>Vitamins an hour. The mastery's factor is one on time: 0.9 makes it a tenth quicker.</summary>
    public float FillRatio => Quickened(fillRatio);

    float Quickened(float rate) => rate * (2 - fillRatioMultiplier.GetBalancedValue());

    public int nextLevel => collectorLevel + 1;

    /// <summary>To a visitor it is what it is to the host: the old doctor has them all.</summary>
    public bool IsUnlocked => VisitingController.LevelHere >= unlockLevel;

    public bool IsFull => capacity >= maxCapacity;

    /// <summary>Whole vitamins in it.</summary>
    public int Ready => (int)capacity;

    public int GetVitaminCollectorUnlockLevel() => unlockLevel;
    public int GetCollectStep() => BundleManager.GetVitaminCollectStep(vitamin);
    public int GetCureCountInStorage() => Game.Instance.gameState().GetCureCount(vitamin);
    public bool IsRequiredToHealPatientInTreatmentRoom() => MedicineBadgeHintsController.Get().GetMedicineNeededToHealCount(vitamin) > 0;
    public float GetNormalizedFill() => capacity / maxCapacity;

    // Filling -------------------------------------------------------------------------------------------------------------

    /// <summary>Goes on for so many seconds, those of a frame or of a night.</summary>
    public void Update(double seconds)
    {
        if (seconds <= 0 || IsFull || !IsUnlocked) return;
        var before = Ready;
        content = Math.Clamp(content + FillRatio * seconds / HOUR_IN_SECONDS, 0, maxCapacity);
        Tell(Math.Max(0, Ready - before), VitaminSource.Default);
    }

    /// <summary>Both scenes write it when they save, so it goes on from the later of the two saves.</summary>
    // What is made anew has never been saved.
    public void Update(TimePassedObject timePassed) => Update(Math.Min(timePassed.GetTimePassed(), timePassed.GetSmallestTimePassedFromAllTimes()));

    /// <summary>-1 when none comes.</summary>
    public int GetSecondsToNextDrop() => IsFull ? -1 : SecondsFor(Ready + 1);

    /// <summary>-1 when it is full already, or never will be.</summary>
    public int GetSecondsToFullfillCollector() => IsFull || !IsUnlocked ? -1 : SecondsFor(maxCapacity);

    int SecondsFor(int vitamins) => FillRatio > 0 ? (int)(HOUR_IN_SECONDS / FillRatio * (vitamins - capacity)) : -1;

    public int GetAmountToFillToMaxCapacity() => Math.Max(0, maxCapacity - Ready);

    /// <summary>Puts vitamins into it, as many as there is room for.</summary>
    public int Fill(int amount, VitaminSource source)
    {
        content = Math.Clamp(content + amount, 0, maxCapacity);
        Tell(amount, source);
        return amount;
    }

    public void FillToMaxCapacity()
    {
        if (GetAmountToFillToMaxCapacity() is not (> 0 and var missing)) return;
        content = maxCapacity;
        Tell(missing, VitaminSource.FullRefill);
    }

    void Tell(int produced, VitaminSource source)
    {
        if (capacityChanged is not null)
            Listeners.Tell(capacityChanged, (Glass: this, Produced: Math.Max(0, produced), Source: source), static (listener, news) =>
                listener(news.Glass.GetNormalizedFill(), news.Glass.capacity, news.Glass.maxCapacity, news.Produced,
                    news.Glass.med, news.Glass.GetSecondsToNextDrop(), news.Source), "a vitamin glass");
    }

    // Taking out ----------------------------------------------------------------------------------------------------------

    /// <summary>Brings vitamins to the tank, as many as one tap takes and the tank has room for.</summary>
    /// <param name="from">Where on the canvas they start; from the pointer when it isn't said.</param>
    /// <exception cref="NothingToCollectException"/>
    /// <exception cref="StorageFullException"/>
    public int Collect(Vector2? from = null)
    {
        if (Ready == 0) throw new NothingToCollectException();
        var player = Game.Instance.gameState();
        var amount = Math.Min(player.GetTankSorageLeftCapacity(), Math.Min(GetCollectStep(), Ready));
        if (amount <= 0 || player.CanAddResource(vitamin, amount, canExceedLimit: false) == 0) throw new StorageFullException();
        content = Math.Max(0, content - amount);
        player.Give(new Gift(vitamin, amount) { Place = from }, EconomySource.ProductionMachine);
        player.AddHospitalExperience(amount * vitamin.Entry.Exp, EconomySource.ProductionMachine, VitaminMaker.ObjectTag, from);
        NotificationCenter.Instance.MedicineExistInStorage.Invoke(new MedicineExistInStorageEventArgs(vitamin, GetCureCountInStorage()));
        Deeds.Tell(new Gathered(vitamin, amount));
        Tell(0, VitaminSource.Collect);
        Listeners.Tell(vitaminCollected, (amount, vitamin), static (listener, taken) => listener(taken.amount, taken.vitamin), "a collected vitamin");
        return amount;
    }

    // Growing -------------------------------------------------------------------------------------------------------------

    public int GetNextLevelMaxCapacity() => parameterCalculator.GetNextLevelMaxCapacity(maxCapacity);
    public float GetNextLevelFillRatio() => Quickened(parameterCalculator.GetNextLevelFillRatio(fillRatio));

    /// <summary>Of each of the two tools.</summary>
    public int GetAmountOfSpecialItemForUpgrade() => parameterCalculator.GetAmountOfToolAmountForLevel(nextLevel);
    public int GetAmountOfPositiveEnergyForUpgrade() => parameterCalculator.GetAmountOfPositiveEnergyForLevel(nextLevel);
    public IReadOnlyList<MedicineRef> GetMedicinesForUpgrade() => parameterCalculator.RandomizeSpecialItemsForUpgrade(nextLevel);

    /// <summary>The next level, for whoever has paid it.</summary>
    public void Upgrade()
    {
        if (collectorLevel >= HighestLevel) return;
        (maxCapacity, fillRatio, collectorLevel) = (GetNextLevelMaxCapacity(), parameterCalculator.GetNextLevelFillRatio(fillRatio), nextLevel);
        parameterCalculator.ClearRandomizedItemsForUpgrade();
        Tell(0, VitaminSource.Upgrade);
    }
}
