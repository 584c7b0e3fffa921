namespace Wendmoor.Boxes;

/// <summary>
/// Manages the box that is currently for sale, which the decision service determines. The save has room for one box, and describes it from the
/// beginning of the purchase until the box is opened or the purchase fails. A late payment therefore usually brings the right box, and a player
/// who leaves without opening it receives it when they return.
/// </summary>
public sealed class LootBoxManager : ILootBoxSeller
{
    public const float INTERVAL_DURATION_IN_SECONDS = 60;

    /// <summary>The delay before a bought box appears in the hospital, in seconds.</summary>
    const float AppearanceDelay = 2.25f;

    string? engagementID;

    IReadOnlyList<BaseGiftableResource>? unopenedContents;

    /// <summary>
    /// The session in which the contents of the bought box were chosen. If it has ended, for example because the player has gone to the maternity
    /// ward, the contents are chosen again.
    /// </summary>
    PlayerSession session;

    static IGameState Player => Game.Instance.gameState();

    /// <summary>The box that is for sale, or null if there is none.</summary>
    public LootBoxData? data { get; private set; }

    public event Action? OnLootBoxUpdated;

    /// <summary>Raised when the player wants to see the box before paying.</summary>
    public event Action? OfferRequested;

    /// <summary>Whether to ask the decision service regularly. This is the case if its last answer contained campaign data.</summary>
    public bool IsCheckedRegularly { get; private set; }

    public void CheckState()
    {
        IsCheckedRegularly = false;
        DecisionPointCalss.Report("loot_box_config", HandleDeltaResponse);
    }

    /// <summary>Handles a response from the decision service. The box of a campaign isn't replaced while the campaign lasts.</summary>
    public void HandleDeltaResponse(IReadOnlyDictionary<string, object?> input)
    {
        if (input.GetValueOrDefault("eventParams") is not IReadOnlyDictionary<string, object?> eventParameters) return;
        IsCheckedRegularly = true;
        var id = eventParameters.GetValueOrDefault("responseEngagementID") as string;
        if (id == engagementID && (id is null || data is not null)) return;
        try { (data, engagementID) = (id is null ? null : LootBoxData.Parse(input), id); }
        catch (Exception exception) when (exception is FormatException or OverflowException)
        {
            Log.Warning($"Loot box parse error: {exception.Message}");
            return;
        }
        Listeners.Notify(OnLootBoxUpdated);
    }

    // For sale ------------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Returns what the box can contain, or null if it isn't for sale. Tools with the same text are included only once, because the card in the
    /// shop is small.
    /// </summary>
    public IReadOnlyList<(string? Picture, string Text)>? GetPossibleContents(string productId) => data is not { } box || box.iap != productId ? null
        : [
            .. LootBoxRandomizer.DescribePossibleContents(box).DistinctBy(static content =>
                (content.Picture.StartsWith(nameof(MedicineType.Special), StringComparison.Ordinal) ? "" : content.Picture, content.Text))
            .Select(static content => ((string?)content.Picture, content.Text))];

    public bool ShowLootBoxOnIapShop(string productId) => BoxesAndChests.IsUnlocked && data is { visibleInIapShop: true } box && box.iap == productId;

    public void ShowOffer(string productId)
    {
        if (data is { } box && box.iap == productId) Listeners.Notify(OfferRequested);
    }

    public void StartPurchase(string productId)
    {
        if (data is { } box && box.iap == productId) IAPController.instance.BuyProductID(productId, dataToCache: box.ToJson());
    }

    public bool PurchaseStarted(string productId, string boxJson)
    {
        if (!string.IsNullOrEmpty(Player.LootBoxTransaction)) return false;
        Player.LootBoxTransaction = boxJson;
        SaveSynchronizer.Instance.InstantSave();
        return true;
    }

    // Forget the box only if it hasn't been paid for.
    public void AbortPurchase()
    {
        if (!Player.AddLootBoxReward) Player.LootBoxTransaction = null;
    }

    /// <summary>
    /// Called after the player's hospital or the maternity ward has been loaded. Gives the player a box that was paid for but never opened.
    /// </summary>
    public void TryToCompletePurchase()
    {
        // If the payment arrived on a visit or while the hospital was still loading, the box is already on its way.
        if (unopenedContents is not null && !session.IsOver && Player.AddLootBoxReward) return;
        unopenedContents = null;
        if (Player.AddLootBoxReward) ShowBox(SavedBox ?? data ?? LootBoxData.Christmas);
    }

    static LootBoxData? SavedBox => LootBoxData.FromJson(Player.LootBoxTransaction);

    public void CompletePurchase(string productId)
    {
        // The save only has room for one box, and the store may report a payment long after it was made. If the previous box hasn't been opened
        // yet, the player gets its contents now.
        if (Player.AddLootBoxReward) GiveContents(unopenedContents ?? LootBoxRandomizer.Get(SavedBox ?? LootBoxData.Christmas));
        var box = SavedBox is { } savedBox && savedBox.iap == productId ? savedBox : data ?? LootBoxData.Christmas;
        Player.LootBoxTransaction = box.ToJson();
        Player.AddLootBoxReward = true;
        BaseGameState.Display.Show(static hub => { if (hub.FindPopup<BuyLootBoxPopup>() is { IsVisible: true } offer) offer.Exit(); });
        ShowBox(box);
    }

    void ShowBox(LootBoxData box)
    {
        var contents = unopenedContents = LootBoxRandomizer.Get(box);
        session = PlayerSession.ForCurrentScene;
        var prizeBox =
            new PrizeBox(Texts.Get(box.Title), box.Picture, contents)
            {
                Opened = () => { if (unopenedContents == contents) GiveContents(contents); },
                CountsForDailyTask = false
            };
        Routines.RunAfter(UIController.getHospital is null ? 0
            : AppearanceDelay, () => { if (unopenedContents == contents && !session.IsOver) prizeBox.Show(); });
    }

    void GiveContents(IReadOnlyList<BaseGiftableResource> contents)
    {
        unopenedContents = null;
        Player.LootBoxTransaction = null;
        Player.AddLootBoxReward = false;
        foreach (var gift in contents) gift.Collect(updateCounter: false);
        DailyTask.ReportProgress(DailyTask.DailyTaskType.CourierPackage);
        SaveSynchronizer.Instance.InstantSave();
    }
}
