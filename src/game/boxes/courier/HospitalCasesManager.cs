using static Wendmoor.Saving.Checkers;

namespace Wendmoor.Boxes;

/// <summary>
/// The courier's boxes: a small one becomes ready every few hours. It goes to the depot, or onto the shelf, from which four make one of the next
/// larger kind. Saved as boxes made ready; when the present wait began; shelf; depot with what is on the car:
/// <code>5?1700000000?4!1!0?0!2</code>
/// </summary>
public sealed class HospitalCasesManager
{
    public const int Tiers = 3, ShelfSize = 4;

    readonly int[] casesStorage = new int[Tiers];
    int deliveredPackages;

    StoredTime counting = 0;
    int countingStartTime { get => (int)counting.Since(Now); set => counting = value; }

    static int Now => (int)ServerTime.getTime();

    /// <summary>Tiers of the boxes at the depot, the oldest first.</summary>
    public List<int> casesStack { get; } = [];

    /// <summary>Those on the car.</summary>
    public List<int> Cargo { get; } = [];

    /// <summary>What is on the car belongs to a lesson, which would bring it once more after a start.</summary>
    public bool IsLesson { get; set; }

    /// <summary>Boxes that the courier can come with, a tier at a time.</summary>
    public event Action? Changed;

    /// <summary>The courier has been asked to come.</summary>
    public event Action? Ordered;

    // The wait ------------------------------------------------------------------------------------------------------------

    public bool IsCounting => countingStartTime > 0;
    public int deliveryIntervalSeconds => BundleManager.GetPackageInterval(Math.Min(deliveredPackages, BundleManager.GetPackagesIntervalsCount() - 1));
    static int LongestInterval => BundleManager.GetPackageInterval(BundleManager.GetPackagesIntervalsCount() - 1);

    /// <summary>Until the next small box.</summary>
    public int SecondsLeft =>
        IsCounting ? Math.Max(0, countingStartTime + deliveryIntervalSeconds - Now) : deliveryIntervalSeconds;

    public void StartCounting()
    {
        countingStartTime = Now;
        Listeners.Tell(Changed);
    }

    // What can be done ----------------------------------------------------------------------------------------------------

    public int OnShelf(int tier) => casesStorage[tier];

    public bool CanDeliver(int tier) => tier == 0 ? IsCounting && SecondsLeft == 0 : casesStorage[tier - 1] >= ShelfSize;

    /// <summary>Onto the shelf; a large box has none.</summary>
    public bool CanCollect(int tier) => tier < Tiers - 1 && casesStorage[tier] < ShelfSize && CanDeliver(tier);

    /// <summary>In diamonds, for having one at once.</summary>
    public int PriceOf(int tier)
    {
        var whole = DiamondCostCalculator.GetCostForCase(LongestInterval, LongestInterval);
        return Math.Max(1, tier switch
        {
            0 => DiamondCostCalculator.GetCostForCase(SecondsLeft, deliveryIntervalSeconds),
            1 => (ShelfSize - casesStorage[0]) * whole,
            _ => ShelfSize * (ShelfSize - casesStorage[1]) * whole,
        });
    }

    /// <summary>The box's place is empty: a new wait begins, or four smaller ones are gone.</summary>
    void Use(int tier)
    {
        if (tier == 0) (deliveredPackages, countingStartTime) = (deliveredPackages + 1, Now);
        else casesStorage[tier - 1] -= ShelfSize;
    }

    /// <returns>The experience that it brought; 0 when it is refused.</returns>
    public int Collect(int tier)
    {
        if (!CanCollect(tier)) return 0;
        Use(tier);
        casesStorage[tier]++;
        var experience = CasePrizeGenerator.Current.collectXP[tier];
        Game.Instance.gameState().AddResource(ResourceType.Exp, experience, EconomySource.CaseCollected, updateCounter: false);
        DailyTask.Count(DailyTask.DailyTaskType.CollectGifts);
        SaveSynchronizer.Instance.InstantSave();
        Listeners.Tell(Changed);
        return experience;
    }

    public bool Deliver(int tier)
    {
        if (!CanDeliver(tier)) return false;
        Use(tier);
        Cargo.Add(tier);
        SaveSynchronizer.Instance.InstantSave();
        Listeners.Tell(Ordered);
        Listeners.Tell(Changed);
        return true;
    }

    public DiamondOffer GetNow(int tier)
    {
        var price = PriceOf(tier);
        return new(price, EconomySource.GetGiftBox)
        {
            What = tier,
            // While the second tap is waited for, a short wait may get cheaper.
            Stands = () => !CanDeliver(tier) && PriceOf(tier) <= price,
            Deliver = () =>
            {
                if (tier == 0) countingStartTime = Now - deliveryIntervalSeconds; else casesStorage[tier - 1] = ShelfSize;
                NotificationCenter.Instance.GiftReady.Invoke(new BaseNotificationEventArgs());
                Listeners.Tell(Changed);
            },
        };
    }

    // The depot -----------------------------------------------------------------------------------------------------------

    /// <summary>The car has stopped: what it brought stands at the depot.</summary>
    public void Unload()
    {
        if (Cargo.Count == 0) return;
        casesStack.AddRange(Cargo);
        Cargo.Clear();
        IsLesson = false;
        SoundsController.Instance.PlayHit();
        Listeners.Tell(Changed);
        NotificationCenter.Instance.PackageArrived.Invoke(new BaseNotificationEventArgs());
    }

    /// <summary>
    /// Opens all that stand there, the newest first. They leave the depot and their prizes become the player's in one step; one in which nothing can be
    /// read stays.
    /// </summary>
    public List<(int Tier, BundleGiftableResource Prize)> Open()
    {
        List<(int Tier, BundleGiftableResource Prize)> opened = [];
        for (var i = casesStack.Count - 1; i >= 0; i--)
        {
            if (CasePrizeGenerator.Depot(casesStack[i]) is not { } prize) continue;
            opened.Add((casesStack[i], prize));
            casesStack.RemoveAt(i);
            prize.Collect(updateCounter: false);
        }
        if (opened.Count == 0) return opened;
        SaveSynchronizer.Instance.InstantSave();
        Listeners.Tell(Changed);
        return opened;
    }

    // The record ----------------------------------------------------------------------------------------------------------

    public string SaveToString()
    {
        var shelf = casesStorage.Select(static (count, tier) => CheckedAmount(count, 0, int.MaxValue, $"Cases storage {tier}: "));
        var depot = SaveText.Join('!', casesStack.Select(static (tier, i) => (object)CheckedAmount(tier, 0, Tiers - 1, $"Case {i}: ")));
        // In front of what is on the car stands a mark of its own, also when the depot is empty.
        if (!IsLesson) depot += string.Concat(Cargo.Select(static (tier, i) => $"!{CheckedAmount(tier, 0, Tiers - 1, $"Cargo {i}: ")}"));
        var text = SaveText.Join('?', deliveredPackages, countingStartTime, SaveText.Join('!', shelf.Cast<object>()));
        return depot.Length > 0 ? $"{text}?{depot}" : text;
    }

    /// <summary>What was on the car is at the depot by now. A prize that older texts have behind that was the player's when it was written.</summary>
    public void LoadFromString(string? text)
    {
        casesStack.Clear();
        Cargo.Clear();
        (deliveredPackages, countingStartTime, IsLesson) = (0, 0, false);
        Array.Clear(casesStorage);
        // Behind the question mark there was nothing yet when old records got their count.
        if (!string.IsNullOrEmpty(text) && text.Split('?') is not [_, ""])
        {
            var parts = text.Split('?');
            int[] Numbers(int part) => [.. (parts.ElementAtOrDefault(part) ?? "").Split('!').Where(static piece => piece.Length > 0)
                .Select(piece => SaveText.Read(piece, out int number) ? number : -1)];
            if (Numbers(0) is [>= 0 and var delivered] && Numbers(1) is [>= 0 and var start] && Numbers(2) is { Length: <= Tiers } shelf
                && shelf.All(static count => count >= 0))
            {
                (deliveredPackages, countingStartTime) = (delivered, start);
                shelf.CopyTo(casesStorage, 0);
            }
            else Log.Warning($"The courier's boxes can't be read, and begin anew: \"{text}\".");
            casesStack.AddRange(Numbers(3).Where(static tier => tier is >= 0 and < Tiers));
        }
        Listeners.Tell(Changed);
    }
}
