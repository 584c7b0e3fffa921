using Wendmoor.Art;

namespace Wendmoor.Lab;

/// <summary>Offers to refill a glass that doesn't contain a whole vitamin, either with a single vitamin or completely.</summary>
public sealed class VitaminsMakerRefillmentPopup : UIElement
{
    Label info = null!;
    Icon[] pictures = [];
    Label fullRefillAmount = null!;
    Button FullfillButton = null!, OneButton = null!;
    VitaminCollectorModel? model;
    AdButtonState adButtonState;

    public override UIElementType uiElementType => UIElementType.vitaminsMakerRefilment;

    protected override void Build()
    {
        var sheet = MakeFrame(560, 400, "VITAMINS/REFILL_TITLE");
        info = new Label("Info", sheet, Theme.BodyText) { Wraps = true }.FillWidthAtTop(54, 12, 30);
        (OneButton, _, var singleIcons) = AddOffer("One", x: -126, iconCount: 1);
        (FullfillButton, fullRefillAmount, var refillIcons) = AddOffer("All", x: 126, iconCount: 3);
        pictures = [.. singleIcons, .. refillIcons];
        OneButton.Clicked = OnOneButtonClick;
        FullfillButton.Clicked = OnFullfillButtonClick;

        (Button, Label, Icon[]) AddOffer(string name, float x, int iconCount)
        {
            var tile = new Panel(name, sheet, Theme.BlueTile).Centre(Anchor.Top, 236, 226, x, 188);
            var icons = new Icon[iconCount];
            for (var i = 0; i < iconCount; i++) icons[i] = new Icon($"Vitamin {i + 1}", tile).Centre(Anchor.Top, 76, 76, (i - (iconCount - 1) / 2f) * 44, i == 1 ? 56 : 66);
            var amount = new Label("Amount", tile, Theme.Bold(24)) { Text = "+1" }.FillWidthAtTop(34, 112, 8);
            var buyButton = new Button("Buy", tile) { TextSize = Theme.MainButtonTextSize, Offer = name }.SetCurrency(ResourceType.Diamonds).Pin(Anchor.Bottom, 176, 56, y: -12);
            return (buyButton, amount, icons);
        }
    }

    public void Open(VitaminCollectorModel model)
    {
        StopListening();
        this.model = model;
        model.capacityChanged += OnCapacityChanged;
        foreach (var picture in pictures) picture.Art = MedicineIcons.Of(model.med);
        info.Text = Texts.Get("VITAMINS/REFILL_INFO", Texts.Get(model.med.Entry.Name));
        ShowPrices();
        Show(preservesHovers: true);
    }

    static int GetPriceOfOneVitamin(VitaminCollectorModel model) => model.med.Entry.diamondPrice;
    static int GetSumCostInDiamonds(VitaminCollectorModel model) => GetPriceOfOneVitamin(model) * model.GetAmountToFillToMaxCapacity();

    void ShowPrices()
    {
        fullRefillAmount.Text = $"+{model!.GetAmountToFillToMaxCapacity()}";
        FullfillButton.Text = Texts.FormatNumber(GetSumCostInDiamonds(model));
        UpdateAdState();
    }

    enum AdButtonState { AdActive, OnCooldown, ForDimonds }

    const AdsController.AdType RefillAdType = AdsController.AdType.rewarded_ad_vitamin_collector;

    static AdButtonState CurrentAdState => AdsController.instance.IsAdAvailable(RefillAdType) ? AdButtonState.AdActive
        : AdsController.instance.IsAdOnCooldown(RefillAdType) && !AdsController.instance.IsAdOnDailyLimit(RefillAdType)
            ? AdButtonState.OnCooldown : AdButtonState.ForDimonds;

    /// <summary>
    /// Updates the button for a single vitamin, which the player gets for watching a film, or for diamonds if there is no film. The button is
    /// grey while the player has to wait for the next film.
    /// </summary>
    void UpdateAdState()
    {
        adButtonState = CurrentAdState;
        var isForSale = adButtonState == AdButtonState.ForDimonds;
        OneButton.SetCurrency(isForSale ? ResourceType.Diamonds : null).Offer = adButtonState;
        if (!isForSale) OneButton.Icon = SettingsIcons.Film;
        OneButton.Text = isForSale ? Texts.FormatNumber(GetPriceOfOneVitamin(model!)) : Texts.Get("FREE");
        OneButton.IsGrey = adButtonState == AdButtonState.OnCooldown;
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (IsVisible && model is not null && adButtonState != CurrentAdState) UpdateAdState();
    }

    void OnOneButtonClick()
    {
        UpdateAdState();
        if (adButtonState == AdButtonState.AdActive) WatchFilmForOneVitamin();
        else if (adButtonState == AdButtonState.ForDimonds) BuyOneVitamin();
        else BaseGameState.Display.ShowMessage(Texts.Get("NEXT_VIDEO_IN", UIController.GetFormattedShortTime(AdsController.instance.GetSecondsToNextAd(RefillAdType)).Trim()));
    }

    void WatchFilmForOneVitamin()
    {
        if (model is not { } glass) return;
        AdsController.instance.ShowAd(RefillAdType, () =>
        {
            glass.Fill(Math.Max(1, AdsController.instance.GetRewardAmount(RefillAdType)), VitaminCollectorModel.VitaminSource.Advertisement);
            if (IsVisible && model == glass) Exit();
        });
    }

    // The glass continues to fill while the popup is open, so the price of a complete refill changes.
    void OnCapacityChanged(float fill, float current, int max, int producedAmount, MedicineRef vitamin, int timeToDrop,
        VitaminCollectorModel.VitaminSource source)
    {
        if (producedAmount <= 0) return;
        ShowPrices();
        if (current + 1 >= max) Exit();
    }

    public void OnFullfillButtonClick()
    {
        if (model is not { } glass || glass.GetAmountToFillToMaxCapacity() <= 1) return;
        Sell(glass, GetSumCostInDiamonds(glass), EconomySource.FullfillVitaminCollector,
            isValid: price => GetSumCostInDiamonds(glass) == price, glass.FillToMaxCapacity);
    }

    public void BuyOneVitamin()
    {
        if (model is { } glass)
            Sell(glass, GetPriceOfOneVitamin(glass), EconomySource.PlusOneVitamineCollector,
                isValid: _ => glass.GetAmountToFillToMaxCapacity() > 0, () => glass.Fill(1, VitaminCollectorModel.VitaminSource.Diamond));
    }

    void Sell(VitaminCollectorModel glass, int price, EconomySource source, Func<int, bool> isValid, Action fill)
    {
        new DiamondOffer(price, source, VitaminMaker.ObjectTag)
        {
            IsValid = () => IsVisible && model == glass && isValid(price),
            Deliver = () =>
            {
                fill();
                if (IsVisible) Exit();
            },
        }.Buy(this);
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (model is not null) CacheManager.PlayerHasSeenRefillVitaminPopup(model.med.ToString());
        StopListening();
        base.Exit(hidePopupWithShowMainUI);
    }

    protected override void OnDestroyed() => StopListening();

    void StopListening()
    {
        if (model is not null) model.capacityChanged -= OnCapacityChanged;
        model = null;
    }
}
