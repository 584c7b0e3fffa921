using Wendmoor.Art;

namespace Wendmoor.Hospital;

/// <summary>
/// Tells the player when a locked feature will open, or asks whether to renovate its building. The building takes the payment and begins the
/// renovation.
/// </summary>
public sealed class LockedFeatureArtPopUpController : UIElement
{
    const float InfoTextHeight = 66, ExtraLineHeight = 24;

    Picture art = null!;
    Label specificInfoText = null!;
    Element requiredContent = null!;
    Button confirmButton = null!, continueButton = null!, unlockNowButton = null!;

    public override UIElementType uiElementType => UIElementType.lockedFeature;

    protected override void Build()
    {
        var sheet = MakeFrame(560, 520);
        // The pictures are square, but the buildings in them are wide and low, so the top and the bottom are cut off.
        var well = new Panel("Art well", sheet, Theme.PictureWell) { BlocksPointer = false, ClipsChildren = true }.FillWidthAtTop(232, 16, 16).AddLandscape();
        art = new Picture("Art", well).Centre(Anchor.Middle, 300, 300);
        specificInfoText = new Label("Info", sheet, Theme.Body(18)) { Wraps = true }.FillWidthAtTop(InfoTextHeight, 256, 24);
        requiredContent = new Element("Required", sheet) { Layout = Layout.Row(Theme.WideGap, along: Align.Centre) }.FillWidthAtBottom(74, -84, 24);
        confirmButton = AddButton("Confirm", Theme.Orange);
        continueButton = AddButton("Continue", Theme.Green).WithTextKey("CONTINUE");
        continueButton.Clicked = ButtonExit;
        unlockNowButton = AddButton("Unlock now", Theme.Orange).WithTextKey("UNLOCK_NOW");

        Button AddButton(string name, ButtonColours colours) =>
            new Button(name, sheet, colours) { TextSize = Theme.MainButtonTextSize }.Pin(Anchor.Bottom, 240, 58, y: -18);
    }

    /// <param name="canUnlock">Whether the building can be renovated now.</param>
    /// <param name="isComingSoon">Whether to say that the feature is coming soon, even if the player has reached its level.</param>
    /// <param name="price">The price of the renovation, which is only shown if the building can be renovated now.</param>
    public void Open(LockedFeature feature, bool canUnlock, bool isComingSoon = false, Action? onConfirmed = null, RenovationPrice? price = null)
    {
        if (VisitingController.Visiting) return;
        Fill(feature, canUnlock && !isComingSoon, isComingSoon, onConfirmed, price);
        Show();
    }

    void Fill(LockedFeature feature, bool canUnlock, bool isComingSoon, Action? onConfirmed, RenovationPrice? price)
    {
        if (FeatureInfo.Of(feature) is not { } info) { ShowButton(continueButton); return; }
        Title = Texts.Get(info.Name);
        art.Model = info.Picture;
        var needsItems = canUnlock && price?.Items is { Count: > 0 };
        requiredContent.Active = needsItems;
        specificInfoText.Size = specificInfoText.Size with { Y = needsItems ? 34 : InfoTextHeight };
        Frame.Size = Frame.Size with { Y = needsItems ? 520 : 478 };
        if (!canUnlock)
        {
            specificInfoText.Text = isComingSoon ? Texts.Get("COMING_SOON_INFO") : Texts.Get(info.LockedInfoKey, info.UnlockLevelText);
            ShowButton(continueButton);
            return;
        }
        specificInfoText.Text = Texts.ToCapitals(Texts.Get("RENOWATE", Texts.Get(info.Name)));
        if (!needsItems && price is { DescriptionKey.Length: > 0 })
        {
            specificInfoText.Text = $"{Texts.Get(price.DescriptionKey)}\n{specificInfoText.Text}";
            specificInfoText.Size = specificInfoText.Size with { Y = InfoTextHeight + ExtraLineHeight };
            Frame.Size = Frame.Size with { Y = Frame.Size.Y + ExtraLineHeight };
        }
        if (feature == LockedFeature.VIP) NotificationCenter.Instance.VipPopUpOpen.Invoke(new BaseNotificationEventArgs());
        var renovateButton = needsItems ? unlockNowButton : confirmButton;
        renovateButton.Clicked = () => onConfirmed?.Invoke();
        ShowButton(renovateButton);
        var currency = price?.Currency == ResourceType.Diamonds ? Icons.Diamond : Icons.Coin;
        if (needsItems) ShowRequirements(price!, currency);
        else (confirmButton.Icon, confirmButton.Text) = (currency, Texts.FormatNumber(price?.Amount ?? 0));
    }

    void ShowButton(Button visibleButton)
    {
        foreach (var button in (Button[])[confirmButton, continueButton, unlockNowButton]) button.Active = button == visibleButton;
    }

    void ShowRequirements(RenovationPrice price, IconArt currency)
    {
        foreach (var old in requiredContent.Children.ToArray()) old.Destroy();
        var player = Game.Instance.gameState();
        AddRequirement(currency, price.Amount, price.Currency == ResourceType.Diamonds ? player.GetDiamondAmount() : player.GetCoinAmount());
        foreach (var (item, amount) in price.Items!) AddRequirement(MedicineIcons.Of(item), amount, player.GetCureCount(item));

        // If there isn't enough of something, the label also shows how much the player has.
        void AddRequirement(IconArt icon, int amount, int ownedAmount)
        {
            var tile = new Panel($"Need {requiredContent.Children.Count + 1}", requiredContent, Theme.Tile).Sized(84, 70);
            new Icon("Icon", tile, icon).Pin(Anchor.Top, 40, 40, y: 5);
            new Label("Amount", tile, ownedAmount >= amount ? Theme.Amount : Theme.Bold(15, Theme.BadTextColour))
            { Text = ownedAmount >= amount ? Texts.FormatNumber(amount) : $"{Texts.FormatNumber(ownedAmount)}/{Texts.FormatNumber(amount)}" }.FillWidthAtBottom(22, -2, 4);
        }
    }

    public void ButtonExit() => Exit();
}
