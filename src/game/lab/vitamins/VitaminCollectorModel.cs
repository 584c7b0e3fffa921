using System.Numerics;

namespace Wendmoor.Lab;

/// <summary>
/// One glass of the vitamin maker. It slowly fills with one kind of vitamin, without ingredients, and the player collects whole vitamins from it.
/// Upgrades make it larger and faster.
/// </summary>
public sealed partial class VitaminCollectorModel(MedicineRef vitamin, BalanceableFloat fillRatioMultiplier)
{
    const int HOUR_IN_SECONDS = 3600;

    /// <summary>The reason for a change to a glass. <c>Default</c> means that it has filled by itself.</summary>
    public enum VitaminSource { Default, TimeEmulation, Advertisement, Diamond, FullRefill, Upgrade, Collect }

    /// <param name="fill">How full the glass is, from 0 to 1.</param>
    /// <param name="producedAmount">The number of new whole vitamins. This can be more than the glass had room for.</param>
    /// <param name="timeToDrop">The seconds until the next vitamin; negative if there won't be one.</param>
    public delegate void CapacityChanged(float fill, float current, int max, int producedAmount, MedicineRef vitamin, int timeToDrop, VitaminSource source);

    public delegate void VitaminCollected(int amount, MedicineRef vitamin);

    /// <summary>Thrown if the glass doesn't contain a whole vitamin yet.</summary>
    public sealed class NothingToCollectException : Exception;

    /// <summary>Thrown if the elixir tank has no room for a vitamin.</summary>
    public sealed class StorageFullException : Exception;

    readonly VitaminCollectorParameterCalculator parameterCalculator = new(vitamin);
    readonly int unlockLevel = vitamin.GetUnlockLevel();

    // A double, because a frame adds so little that the rounding errors of a float would add up.
    double content = BundleManager.GetStartingCollectorMaxCapacity(vitamin);

    public event CapacityChanged? capacityChanged;
    public event VitaminCollected? vitaminCollected;

    public MedicineRef med => vitamin;

    /// <summary>The number of vitamins in the glass. This may be a fraction, such as 2.5. A new glass is full.</summary>
    public float capacity => (float)content;

    /// <summary>The number of vitamins in a full glass.</summary>
    public int maxCapacity { get; private set; } = BundleManager.GetStartingCollectorMaxCapacity(vitamin);

    public int collectorLevel { get; private set; } = 1;

    /// <summary>The vitamins per hour without the bonus from the mastery. The real rate is <see cref="FillRatio"/>.</summary>
    float fillRatio = BundleManager.GetStartingVitaminFillRatio(vitamin);

    /// <summary>The vitamins per hour, including the bonus from the mastery.</summary>
    public float FillRatio => ApplySpeedBonus(fillRatio);

    // A multiplier of 0.9 means that vitamins are made 10% faster.
    float ApplySpeedBonus(float rate) => rate * (2 - fillRatioMultiplier.GetBalancedValue());

    public int nextLevel => collectorLevel + 1;

    /// <summary>Whether the glass is unlocked. During a visit, this depends on the level of the visited hospital.</summary>
    public bool IsUnlocked => VisitingController.ShownHospitalLevel >= unlockLevel;

    public bool IsFull => capacity >= maxCapacity;

    /// <summary>The number of whole vitamins in the glass.</summary>
    public int ReadyCount => (int)capacity;

    public int GetVitaminCollectorUnlockLevel() => unlockLevel;
    public int GetCollectStep() => BundleManager.GetVitaminCollectStep(vitamin);
    public int GetCureCountInStorage() => Game.Instance.gameState().GetCureCount(vitamin);
    public bool IsRequiredToHealPatientInTreatmentRoom() => MedicineBadgeHintsController.Get().GetMedicineNeededToHealCount(vitamin) > 0;
    public float GetNormalizedFill() => capacity / maxCapacity;

    // Filling -------------------------------------------------------------------------------------------------------------

    /// <summary>Adds what the glass produces in this many seconds, which may be the length of a frame or of a whole night.</summary>
    public void Update(double seconds)
    {
        if (seconds <= 0 || IsFull || !IsUnlocked) return;
        var previousCount = ReadyCount;
        content = Math.Clamp(content + FillRatio * seconds / HOUR_IN_SECONDS, 0, maxCapacity);
        NotifyChanged(Math.Max(0, ReadyCount - previousCount), VitaminSource.Default);
    }

    /// <summary>Adds what the glass has produced since it was last saved, either with the hospital or with the maternity ward.</summary>
    // For new objects, GetTimePassed returns 0, while the other method returns the time since 1970.
    public void Update(TimePassedObject timePassed) => Update(Math.Min(timePassed.GetTimePassed(), timePassed.GetSmallestTimePassedFromAllTimes()));

    /// <summary>Returns the seconds until the next vitamin; -1 if there won't be one.</summary>
    public int GetSecondsToNextDrop() => IsFull ? -1 : GetSecondsUntil(ReadyCount + 1);

    /// <summary>Returns the seconds until the glass is full; -1 if it isn't filling.</summary>
    public int GetSecondsToFullfillCollector() => IsFull || !IsUnlocked ? -1 : GetSecondsUntil(maxCapacity);

    int GetSecondsUntil(int vitamins) => FillRatio > 0 ? (int)(HOUR_IN_SECONDS / FillRatio * (vitamins - capacity)) : -1;

    public int GetAmountToFillToMaxCapacity() => Math.Max(0, maxCapacity - ReadyCount);

    /// <summary>Adds this many vitamins to the glass, or as many as it has room for. Returns the given amount in either case.</summary>
    public int Fill(int amount, VitaminSource source)
    {
        content = Math.Clamp(content + amount, 0, maxCapacity);
        NotifyChanged(amount, source);
        return amount;
    }

    public void FillToMaxCapacity()
    {
        if (GetAmountToFillToMaxCapacity() is not (> 0 and var missing)) return;
        content = maxCapacity;
        NotifyChanged(missing, VitaminSource.FullRefill);
    }

    void NotifyChanged(int produced, VitaminSource source)
    {
        if (capacityChanged is not null)
            Listeners.Notify(capacityChanged, (Glass: this, Produced: Math.Max(0, produced), Source: source), static (listener, args) =>
                listener(args.Glass.GetNormalizedFill(), args.Glass.capacity, args.Glass.maxCapacity, args.Produced,
                    args.Glass.med, args.Glass.GetSecondsToNextDrop(), args.Source), "a vitamin glass");
    }

    // Taking out ----------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Moves vitamins from the glass to the elixir tank. One tap moves a fixed number, or fewer if the glass contains fewer or the tank has too
    /// little room.
    /// </summary>
    /// <param name="from">The point on the canvas from which the vitamins fly; the pointer's position if null.</param>
    /// <exception cref="NothingToCollectException"/>
    /// <exception cref="StorageFullException"/>
    public int Collect(Vector2? from = null)
    {
        if (ReadyCount == 0) throw new NothingToCollectException();
        var player = Game.Instance.gameState();
        var amount = Math.Min(player.GetTankSorageLeftCapacity(), Math.Min(GetCollectStep(), ReadyCount));
        if (amount <= 0 || player.CanAddResource(vitamin, amount, canExceedLimit: false) == 0) throw new StorageFullException();
        content = Math.Max(0, content - amount);
        player.Give(new Gift(vitamin, amount) { CanvasPosition = from }, EconomySource.ProductionMachine);
        player.AddHospitalExperience(amount * vitamin.Entry.Exp, EconomySource.ProductionMachine, VitaminMaker.ObjectTag, from);
        NotificationCenter.Instance.MedicineExistInStorage.Invoke(new MedicineExistInStorageEventArgs(vitamin, GetCureCountInStorage()));
        ProgressEvents.Report(new ProductCollected(vitamin, amount));
        NotifyChanged(0, VitaminSource.Collect);
        Listeners.Notify(vitaminCollected, (amount, vitamin), static (listener, collected) => listener(collected.amount, collected.vitamin), "a collected vitamin");
        return amount;
    }

    // Growing -------------------------------------------------------------------------------------------------------------

    public int GetNextLevelMaxCapacity() => parameterCalculator.GetNextLevelMaxCapacity(maxCapacity);
    public float GetNextLevelFillRatio() => ApplySpeedBonus(parameterCalculator.GetNextLevelFillRatio(fillRatio));

    /// <summary>The next level costs two kinds of tools. Returns how many of each are needed.</summary>
    public int GetAmountOfSpecialItemForUpgrade() => parameterCalculator.GetAmountOfToolAmountForLevel(nextLevel);
    public int GetAmountOfPositiveEnergyForUpgrade() => parameterCalculator.GetAmountOfPositiveEnergyForLevel(nextLevel);
    public IReadOnlyList<MedicineRef> GetMedicinesForUpgrade() => parameterCalculator.RandomizeSpecialItemsForUpgrade(nextLevel);

    /// <summary>Raises the glass to the next level. The caller must already have taken the payment.</summary>
    public void Upgrade()
    {
        if (collectorLevel >= MaxLevel) return;
        maxCapacity = GetNextLevelMaxCapacity();
        fillRatio = parameterCalculator.GetNextLevelFillRatio(fillRatio);
        collectorLevel = nextLevel;
        parameterCalculator.ClearRandomizedItemsForUpgrade();
        NotifyChanged(0, VitaminSource.Upgrade);
    }
}
