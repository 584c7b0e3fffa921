using static Wendmoor.Saving.Checkers;

namespace Wendmoor.Boxes;

/// <summary>
/// The courier's boxes. A small one becomes ready from time to time. The player can have it delivered to the depot or put it on the shelf, where
/// four boxes make one of the next size. The save looks like this:
/// <code>5?1700000000?4!1!0?0!2</code>
/// It contains how many small boxes have been used, when the current countdown began, how many boxes of each size are on the shelf, and the sizes
/// of those at the depot or on their way there.
/// </summary>
public sealed class HospitalCasesManager
{
    public const int TierCount = 3, ShelfSize = 4;

    readonly int[] casesStorage = new int[TierCount];
    int deliveredPackages;

    StoredTime countdownStart = 0;
    int countingStartTime { get => (int)countdownStart.GetValidPastTime(Now); set => countdownStart = value; }

    static int Now => (int)ServerTime.getTime();

    /// <summary>The sizes of the boxes at the depot, from the oldest to the newest.</summary>
    public List<int> casesStack { get; } = [];

    /// <summary>The sizes of the boxes that are on their way to the depot.</summary>
    public List<int> Cargo { get; } = [];

    /// <summary>
    /// Whether the first box on the courier's car belongs to a lesson of the tutorial. Such a box isn't saved, because the lesson sends it again
    /// after a restart.
    /// </summary>
    public bool IsTutorialBox { get; set; }

    /// <summary>Raised when the player's boxes have changed, or when the countdown to the next one has been started or skipped.</summary>
    public event Action? Changed;

    public event Action? DeliveryOrdered;

    // The wait ------------------------------------------------------------------------------------------------------------

    public bool IsCountdownRunning => countingStartTime > 0;
    public int deliveryIntervalSeconds => BundleManager.GetPackageInterval(Math.Min(deliveredPackages, BundleManager.GetPackagesIntervalsCount() - 1));
    static int LongestInterval => BundleManager.GetPackageInterval(BundleManager.GetPackagesIntervalsCount() - 1);

    /// <summary>The number of seconds until the next small box is ready. If the countdown isn't running, this is the whole waiting time.</summary>
    public int SecondsLeft =>
        IsCountdownRunning ? Math.Max(0, countingStartTime + deliveryIntervalSeconds - Now) : deliveryIntervalSeconds;

    public void StartCounting()
    {
        countingStartTime = Now;
        Listeners.Notify(Changed);
    }

    // Using the boxes -----------------------------------------------------------------------------------------------------

    public int CountOnShelf(int tier) => casesStorage[tier];

    public bool CanDeliver(int tier) => tier == 0 ? IsCountdownRunning && SecondsLeft == 0 : casesStorage[tier - 1] >= ShelfSize;

    /// <summary>Whether a box of this size is ready and can be put on the shelf. The shelf has no place for large boxes.</summary>
    public bool CanPutOnShelf(int tier) => tier < TierCount - 1 && casesStorage[tier] < ShelfSize && CanDeliver(tier);

    /// <summary>Returns the price in diamonds for getting a box of this size without waiting.</summary>
    public int GetPrice(int tier)
    {
        var boxPrice = DiamondCostCalculator.GetCostForCase(LongestInterval, LongestInterval);
        return Math.Max(1, tier switch
        {
            0 => DiamondCostCalculator.GetCostForCase(SecondsLeft, deliveryIntervalSeconds),
            1 => (ShelfSize - casesStorage[0]) * boxPrice,
            _ => ShelfSize * (ShelfSize - casesStorage[1]) * boxPrice,
        });
    }

    /// <summary>
    /// Called when the player takes a box that is ready. A small one starts the countdown to the next, and a larger one uses up four boxes on the
    /// shelf.
    /// </summary>
    void UseBox(int tier)
    {
        if (tier == 0)
        {
            deliveredPackages = deliveredPackages + 1;
            countingStartTime = Now;
        }
        else casesStorage[tier - 1] -= ShelfSize;
    }

    /// <returns>The experience gained, or 0 if the box can't be put on the shelf.</returns>
    public int PutOnShelf(int tier)
    {
        if (!CanPutOnShelf(tier)) return 0;
        UseBox(tier);
        casesStorage[tier]++;
        var experience = CasePrizeGenerator.Settings.collectXP[tier];
        Game.Instance.gameState().AddResource(ResourceType.Exp, experience, EconomySource.CaseCollected, updateCounter: false);
        DailyTask.ReportProgress(DailyTask.DailyTaskType.CollectGifts);
        SaveSynchronizer.Instance.InstantSave();
        Listeners.Notify(Changed);
        return experience;
    }

    public bool OrderDelivery(int tier)
    {
        if (!CanDeliver(tier)) return false;
        UseBox(tier);
        Cargo.Add(tier);
        SaveSynchronizer.Instance.InstantSave();
        Listeners.Notify(DeliveryOrdered);
        Listeners.Notify(Changed);
        return true;
    }

    public DiamondOffer CreateOffer(int tier)
    {
        var price = GetPrice(tier);
        return new(price, EconomySource.GetGiftBox)
        {
            Item = tier,
            // The purchase remains valid if the price has fallen since the player saw it.
            IsValid = () => !CanDeliver(tier) && GetPrice(tier) <= price,
            Deliver = () =>
            {
                if (tier == 0) countingStartTime = Now - deliveryIntervalSeconds; else casesStorage[tier - 1] = ShelfSize;
                NotificationCenter.Instance.GiftReady.Invoke(new BaseNotificationEventArgs());
                Listeners.Notify(Changed);
            },
        };
    }

    // The depot -----------------------------------------------------------------------------------------------------------

    /// <summary>Called when the car has stopped. Puts its boxes at the depot.</summary>
    public void UnloadCargo()
    {
        if (Cargo.Count == 0) return;
        casesStack.AddRange(Cargo);
        Cargo.Clear();
        IsTutorialBox = false;
        SoundsController.Instance.PlayHit();
        Listeners.Notify(Changed);
        NotificationCenter.Instance.PackageArrived.Invoke(new BaseNotificationEventArgs());
    }

    /// <summary>
    /// Opens all boxes at the depot, the newest first. They are removed, and the player gets their contents in the same step. A box whose
    /// contents can't be read stays at the depot.
    /// </summary>
    public List<(int Tier, BundleGiftableResource Prize)> OpenDeliveredBoxes()
    {
        List<(int Tier, BundleGiftableResource Prize)> opened = [];
        for (var i = casesStack.Count - 1; i >= 0; i--)
        {
            if (CasePrizeGenerator.CreateDepotBox(casesStack[i]) is not { } prize) continue;
            opened.Add((casesStack[i], prize));
            casesStack.RemoveAt(i);
            prize.Collect(updateCounter: false);
        }
        if (opened.Count == 0) return opened;
        SaveSynchronizer.Instance.InstantSave();
        Listeners.Notify(Changed);
        return opened;
    }

    // Loading and saving --------------------------------------------------------------------------------------------------

    public string SaveToString()
    {
        var shelf = casesStorage.Select(static (count, tier) => CheckedAmount(count, 0, int.MaxValue, $"Cases storage {tier}: "));
        var depot = SaveText.Join('!', casesStack.Select(static (tier, i) => (object)CheckedAmount(tier, 0, TierCount - 1, $"Case {i}: ")));
        // Each box on the car is written with a separator before it. If the depot is empty, the list therefore begins with a separator.
        depot += string.Concat(Cargo.Skip(IsTutorialBox ? 1 : 0).Select(static (tier, i) => $"!{CheckedAmount(tier, 0, TierCount - 1, $"Cargo {i}: ")}"));
        var text = SaveText.Join('?', deliveredPackages, countingStartTime, SaveText.Join('!', shelf.Cast<object>()));
        return depot.Length > 0 ? $"{text}?{depot}" : text;
    }

    /// <summary>
    /// Loads the boxes. Those that were on the car are now at the depot, except for the tutorial's box. Older saves may have a prize at the end,
    /// which is ignored.
    /// </summary>
    public void LoadFromString(string? text)
    {
        casesStack.Clear();
        Cargo.Clear();
        deliveredPackages = 0;
        countingStartTime = 0;
        IsTutorialBox = false;
        Array.Clear(casesStorage);
        // Some old saves have only a number and a question mark, which means that there are no boxes yet.
        if (!string.IsNullOrEmpty(text) && text.Split('?') is not [_, ""])
        {
            var parts = text.Split('?');
            int[] ParseNumbers(int part) => [.. (parts.ElementAtOrDefault(part) ?? "").Split('!').Where(static piece => piece.Length > 0)
                .Select(piece => SaveText.TryParse(piece, out int number) ? number : -1)];
            if (ParseNumbers(0) is [>= 0 and var delivered] && ParseNumbers(1) is [>= 0 and var start] && ParseNumbers(2) is { Length: <= TierCount } shelf
                && shelf.All(static count => count >= 0))
            {
                deliveredPackages = delivered;
                countingStartTime = start;
                shelf.CopyTo(casesStorage, 0);
            }
            else Log.Warning($"The courier's boxes can't be read and start from zero: \"{text}\".");
            casesStack.AddRange(ParseNumbers(3).Where(static tier => tier is >= 0 and < TierCount));
        }
        Listeners.Notify(Changed);
    }
}
