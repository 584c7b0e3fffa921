namespace Wendmoor.Shop;

/// <summary>
/// Asks the player to pay for an upgrade with tools and positive energy. Each of these has a card that sells the missing amount. The subclass
/// defines what is upgraded.
/// </summary>
public abstract class BaseUpgradeConfirmPopup : UIElement
{
    Label info = null!;
    Element Content = null!;
    Button UpgradeButton = null!;
    readonly List<(CardModel Model, UpgradeItemUI Ui)> cards = [];
    Action? onUpgrade;
    Func<bool>? isPossible;

    /// <summary>How analytics reports classify the diamonds that the player pays for the missing amount on a card.</summary>
    protected abstract EconomySource diamondSpendEconomySource { get; }

    /// <summary>
    /// The label in analytics reports for the items that the player buys in this popup, and for the positive energy that the upgrade costs.
    /// </summary>
    protected abstract EconomySource addResourceEconomySource { get; }

    protected string Info { set => info.Text = value; }

    protected override void Build()
    {
        var sheet = MakeFrame(600, 422);
        info = new Label("Info", sheet, Theme.NameText).FillWidthAtTop(34, 14, 24);
        Content = new Element("Cards", sheet) { Layout = Layout.Row(gap: 14, along: Align.Centre) }.FillWidthAtTop(UpgradeItemUI.Height, 58, 20);
        UpgradeButton = new Button("Upgrade", sheet, Theme.Green) { TextSize = Theme.MainButtonTextSize, Clicked = Upgrade }
            .WithTextKey("UPGRADE_U").Pin(Anchor.Bottom, 230, 56, y: -14);
    }

    /// <param name="onUpgrade">Called once, when everything has been paid for.</param>
    protected void Open(Action onUpgrade, IReadOnlyList<CardModel> cardModels, Func<bool> isPossible)
    {
        this.onUpgrade = onUpgrade;
        this.isPossible = isPossible;
        UpgradeButton.IsInteractive = true;
        foreach (var (_, ui) in cards) ui.Destroy();
        cards.Clear();
        foreach (var model in cardModels) cards.Add((model, new UpgradeItemUI($"Card {cards.Count + 1}", Content) { BuyClicked = () => BuyMissing(model) }));
        ShowState();
        Show(preservesHovers: true);
    }

    // Players who need diamonds for an item are sent to the shop, where some packs contain tools.
    protected override void ShowState()
    {
        foreach (var (model, ui) in cards) ui.Show(model);
    }

    /// <summary>Takes everything that the cards require and starts the upgrade. If something is missing, offers to sell it instead.</summary>
    public void Upgrade()
    {
        if (!IsVisible || onUpgrade is null || isPossible?.Invoke() != true) return;
        if (cards.Exists(static card => !card.Model.HaveEnought()))
        {
            var missing = new MissingResources(positiveEnergy: cards.Sum(static card => card.Model.MissingEnergy),
                medicines: [.. cards.Select(static card => card.Model).OfType<MedicineCardModel>()
                    .Where(static card => !card.HaveEnought()).Select(static card => (card.MissingAmount, card.med.Entry))])
            { IsStillNeeded = () => isPossible?.Invoke() == true };
            UIController.get.Popup<BuyResourcesPopUp>().Open(missing, ShowState, ShowState);
            return;
        }
        var startUpgrade = onUpgrade;
        // Clear the callback first, so that the payment can't trigger the upgrade a second time.
        onUpgrade = null;
        foreach (var (model, _) in cards) model.Consume(addResourceEconomySource);
        Exit();
        startUpgrade();
    }

    void BuyMissing(CardModel card)
    {
        var missing = card.MissingAmount;
        if (missing <= 0) return;
        new DiamondOffer(card.GetPrice(), diamondSpendEconomySource)
        {
            Item = card,
            IsValid = () => IsVisible && card.MissingAmount == missing,
            Deliver = () =>
            {
                card.Collect(addResourceEconomySource, missing);
                ShowState();
            },
        }.Buy(this);
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        onUpgrade = null;
        base.Exit(hidePopupWithShowMainUI);
    }
}
