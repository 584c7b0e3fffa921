namespace Wendmoor.Boxes;

/// <summary>
/// The box that is for sale just now, as is decided from outside. The record holds what one may hold from the way to the till until its lid is off:
/// so a payment that comes late brings the right box, and whoever leaves before a look into it finds it again.
/// </summary>
public sealed class LootBoxManager : ILootBoxSeller
{
    public const float INTERVAL_DURATION_IN_SECONDS = 60;

    /// <summary>Bought boxes take a moment to come.</summary>
    const float ComesAfter = 2.25f;

    string? engagementID;

    /// <summary>What is in the box that is paid and still shut.</summary>
    IReadOnlyList<BaseGiftableResource>? shut;

    /// <summary>Where it comes. In the ward, or in another hospital of the player's, the record brings it anew.</summary>
    Stay stay;

    static IGameState Player => Game.Instance.gameState();

    /// <summary>None while nothing is for sale.</summary>
    public LootBoxData? data { get; private set; }

    public event Action? OnLootBoxUpdated;

    /// <summary>The player wants to see the box before paying.</summary>
    public event Action? Offered;

    /// <summary>There was an answer, and it spoke of campaigns: the next may tell of another.</summary>
    public bool MayChange { get; private set; }

    public void CheckState()
    {
        MayChange = false;
        DecisionPointCalss.Report("loot_box_config", HandleDeltaResponse);
    }

    /// <summary>A campaign keeps the box with which it has begun. Whoever shows boxes only hears when there is another, or none any more.</summary>
    public void HandleDeltaResponse(IReadOnlyDictionary<string, object?> input)
    {
        if (input.GetValueOrDefault("eventParams") is not IReadOnlyDictionary<string, object?> answer) return;
        MayChange = true;
        var id = answer.GetValueOrDefault("responseEngagementID") as string;
        if (id == engagementID && (id is null || data is not null)) return;
        try { (data, engagementID) = (id is null ? null : LootBoxData.Parse(input), id); }
        catch (FormatException problem)
        {
            Log.Warning($"Loot box parse error: {problem.Message}");
            return;
        }
        Listeners.Tell(OnLootBoxUpdated);
    }

    // For sale ------------------------------------------------------------------------------------------------------------

    /// <summary>A card is small: tools that are equally likely are shown by one of them.</summary>
    public IReadOnlyList<(string? Picture, string Text)>? MayHold(string productId) => data is not { } box || box.iap != productId ? null
        : [
            .. LootBoxRandomizer.Chances(box).DistinctBy(static content =>
                (content.Picture.StartsWith(nameof(MedicineType.Special), StringComparison.Ordinal) ? "" : content.Picture, content.Text))
            .Select(static content => ((string?)content.Picture, content.Text))];

    public bool ShowLootBoxOnIapShop(string productId) => TreasureBoxes.IsOpen && data is { visibleInIapShop: true } box && box.iap == productId;

    public void Offer(string productId)
    {
        if (data is { } box && box.iap == productId) Listeners.Tell(Offered);
    }

    public void Sell(string productId)
    {
        if (data is { } box && box.iap == productId) IAPController.instance.BuyProductID(productId, dataToCache: box.ToJson());
    }

    public bool PurchaseStarted(string productId, string box)
    {
        if (!string.IsNullOrEmpty(Player.LootBoxTransaction)) return false;
        Player.LootBoxTransaction = box;
        SaveSynchronizer.Instance.InstantSave();
        return true;
    }

    // What is paid already isn't forgotten because the store of today knows nothing of it.
    public void AbortPurchase()
    {
        if (!Player.AddLootBoxReward) Player.LootBoxTransaction = null;
    }

    /// <summary>A hospital was loaded: brings the box again that was paid and never opened.</summary>
    public void TryToCompletePurchase()
    {
        // Paid while the hospital was loaded, or on a visit, it comes already.
        if (shut is not null && !stay.IsOver && Player.AddLootBoxReward) return;
        shut = null;
        if (Player.AddLootBoxReward) Bring(Promised ?? data ?? LootBoxData.Christmas);
    }

    static LootBoxData? Promised => LootBoxData.FromJson(Player.LootBoxTransaction);

    public void CompletePurchase(string productId)
    {
        // The record holds one box. Another may have been paid long ago, and only now the till tells of it.
        if (Player.AddLootBoxReward) Take(shut ?? LootBoxRandomizer.Get(Promised ?? LootBoxData.Christmas));
        var box = Promised is { } promised && promised.iap == productId ? promised : data ?? LootBoxData.Christmas;
        (Player.LootBoxTransaction, Player.AddLootBoxReward) = (box.ToJson(), true);
        BaseGameState.Display.Show(static hub => { if (hub.KnownPopup<BuyLootBoxPopup>() is { IsVisible: true } offer) offer.Exit(true); });
        Bring(box);
    }

    void Bring(LootBoxData box)
    {
        var won = shut = LootBoxRandomizer.Get(box);
        stay = Stay.AtHome;
        var present = new PrizeBox(Texts.Get(box.Title), box.Picture, won) { Opened = () => { if (shut == won) Take(won); }, Counts = false };
        // The ward shows it at once.
        Routines.After(UIController.getHospital is null ? 0 : ComesAfter, () => { if (shut == won && !stay.IsOver) present.Unwrap(); });
    }

    void Take(IReadOnlyList<BaseGiftableResource> won)
    {
        (shut, Player.LootBoxTransaction, Player.AddLootBoxReward) = (null, null, false);
        foreach (var gift in won) gift.Collect(updateCounter: false);
        DailyTask.Count(DailyTask.DailyTaskType.CourierPackage);
        SaveSynchronizer.Instance.InstantSave();
    }
}
