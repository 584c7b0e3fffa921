namespace Wendmoor.Boxes;

/// <summary>
/// The box that is for sale just now, as is decided from outside. What is in one is drawn when it is paid, and the player's in that step; until then the
/// record holds what it was said to hold, so that a payment which comes late brings the right box.
/// </summary>
public sealed class LootBoxManager : ILootBoxSeller
{
    public const float INTERVAL_DURATION_IN_SECONDS = 60;

    string? engagementID;

    static IGameState Player => Game.Instance.gameState();

    /// <summary>None while nothing is for sale.</summary>
    public LootBoxData? data { get; private set; }

    public event Action? OnLootBoxUpdated;

    /// <summary>The player wants to see the box before paying.</summary>
    public event Action? Offered;

    public void CheckState() => DecisionPointCalss.Report("loot_box_config", HandleDeltaResponse);

    /// <summary>A campaign keeps the box with which it has begun. Whoever shows boxes only hears when there is another, or none any more.</summary>
    public void HandleDeltaResponse(IReadOnlyDictionary<string, object?> input)
    {
        if (input.GetValueOrDefault("eventParams") is not IReadOnlyDictionary<string, object?> answer) return;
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

    /// <summary>An earlier version noted a paid box first, and opened it after: whoever left in between finds it here.</summary>
    public void TryToCompletePurchase()
    {
        if (!Player.AddLootBoxReward) return;
        if (!string.IsNullOrEmpty(Player.LootBoxTransaction)) HandOver(LootBoxData.FromJson(Player.LootBoxTransaction) ?? data ?? LootBoxData.Christmas);
        (Player.LootBoxTransaction, Player.AddLootBoxReward) = (null, false);
        SaveSynchronizer.Instance.InstantSave();
    }

    public void CompletePurchase(string productId) =>
        HandOver(LootBoxData.FromJson(Player.LootBoxTransaction) is { } promised && promised.iap == productId ? promised : data ?? LootBoxData.Christmas);

    static void HandOver(LootBoxData box)
    {
        var won = LootBoxRandomizer.Get(box);
        foreach (var gift in won) gift.Collect(updateCounter: false);
        Player.LootBoxTransaction = null;
        BaseGameState.Display.Show(static hub => { if (hub.KnownPopup<BuyLootBoxPopup>() is { IsVisible: true } offer) offer.Exit(true); });
        new PrizeBox(Texts.Get(box.Title), box.Picture, won).Unwrap();
    }
}
