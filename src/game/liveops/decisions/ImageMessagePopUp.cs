using Wendmoor.Art;

namespace Wendmoor.LiveOps;

/// <summary>
/// Shows a picture with text from the developers, which can be news, a present or an offer from the shop. A message that the player has closed
/// isn't shown again, unless it contains a present that the player hasn't taken.
/// </summary>
public sealed class ImageMessagePopUp : UIElement
{
    const float Width = 620, PictureHeight = 236, Margin = 16, TextHeight = 84, TileSize = 88, ButtonHeight = 58, RewardIconInterval = 0.25f;

    Picture picture = null!;
    Label text = null!;
    Element goods = null!, buttons = null!;
    ImageMessage? message;
    Button? onlyButton;

    public override bool BlocksFadeClicks => true;
    protected override bool MayInterruptPlayer => true;
    public override Button? MainButton => onlyButton;

    public override Action? ReopenAction => message is { } shown ? () => Open(shown) : null;

    protected override void Build()
    {
        var sheet = MakeFrame(Width, 500);
        var well = new Panel("Picture well", sheet, Theme.PictureWell) { ClipsChildren = true }.FillWidthAtTop(PictureHeight, Margin, Margin).AddGlow();
        picture = new Picture("Picture", well).Fill(8);
        text = new Label("Text", sheet, Theme.SpeechText) { Wraps = true }.FillWidthAtTop(TextHeight, PictureHeight + 1.5f * Margin, 28);
        goods = new Element("Goods", sheet);
        buttons = new Element("Buttons", sheet) { Layout = Layout.Row(gap: 14, along: Align.Centre) }.FillWidthAtBottom(ButtonHeight, -Margin - 4, Margin);
    }

    // Asking --------------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Asks the decision service for a message, and shows it if it is still relevant to the player. If no popup is given, the message waits until
    /// it doesn't disturb the player.
    /// </summary>
    /// <param name="popupBelow">The popup over which the message appears. If it is no longer on top, the message is dropped.</param>
    public static void RequestAndShow(DecisionPoint point, EventParameters? parameters = null, UIElement? popupBelow = null)
    {
        var session = PlayerSession.ForCurrentScene;
        DecisionPointCalss.RequestImageMessage(point.ToString(), message =>
        {
            if (message is null || session.IsOver) return;
            Routines.Run(popupBelow is null ? ShowWhenIdle(message, session) : ShowOver(popupBelow, message), realTime: true);
        }, parameters);
    }

    // The service may answer while the popup is still opening, so wait until the popup is open.
    static IEnumerator<float> ShowOver(UIElement popupBelow, ImageMessage message)
    {
        yield return Routines.Seconds(2 * Durations.PopupIn);
        if (UIController.Current is { } hub && hub.TopPopUp == popupBelow && popupBelow.IsVisible && ShouldShow(message)) hub.Popup<ImageMessagePopUp>()
            .Open(message);
    }

    static IEnumerator<float> ShowWhenIdle(ImageMessage message, PlayerSession session) => HospitalUIController.OpenWhenIdle(hub =>
    {
        if (!session.IsOver && ShouldShow(message)) hub.Popup<ImageMessagePopUp>().Open(message);
    });

    static bool ShouldShow(ImageMessage message) =>
        !Receipts.Contains(ReceiptKind.Message, message.Name)
            && (!message.HasPresent || CampaignReward.GetUsableRewards(message).Count > 0)
            && message.Actions.All(action => message.GetProduct(action) is not { } product || IsForSale(product));

    static bool IsForSale(string product) => IAPController.instance.HasContents(product) && IAPController.instance.GetPrizeByProductID(product) is not null;

    // Showing -------------------------------------------------------------------------------------------------------------

    public void Open(ImageMessage message)
    {
        this.message = message;
        if (!message.HasPresent && !Receipts.Contains(ReceiptKind.Message, message.Name))
        {
            Receipts.Add(ReceiptKind.Message, message.Name);
            SaveSynchronizer.Instance.MarkToSave(SavePriorities.SaveThreshold);
        }
        Title = GetText(message.Title);
        text.Text = GetText(message.Text);
        picture.Model = message.Picture;
        ShowContents(message);
        Frame.Size = Frame.Size with
        {
            Y = GetFrameHeight(PictureHeight + (text.Text.Length > 0 ? TextHeight : 0) + (goods.Active ? goods.Size.Y + Margin
                : 0) + ButtonHeight + 3 * Margin + 4),
        };
        Show(preservesHovers: true);
    }

    static string GetText(string key) => key.Length > 0 ? Texts.Get(key) : "";

    void ShowContents(ImageMessage message)
    {
        foreach (var element in goods.Children.Concat(buttons.Children).ToArray()) element.Destroy();
        var products = message.Actions.Select(message.GetProduct).OfType<string>().ToArray();
        var shownGoods = (message.HasPresent ? CampaignReward.GetUsableRewards(message) : []).Concat(products.Length == 1 ? GetContents(products[0]) : [])
            .ToArray();
        ShowGoods(shownGoods);
        foreach (var action in message.Actions.DefaultIfEmpty("")) AddButton(action, message.GetProduct(action));
        // The row only has room for two buttons of the usual width.
        if (buttons.Children.Count > 2) foreach (var button in buttons.Children.OfType<Button>()) button.GrowFactor = 1;
        onlyButton = products.Length == 0 && buttons.Children is [Button only] ? only : null;
    }

    /// <summary>Shows the goods in one row, or in two rows of smaller tiles if there are many.</summary>
    void ShowGoods(BaseGiftableResource[] shownGoods)
    {
        const float Gap = 10, AvailableWidth = Width - 2 * Margin, MaxSmallTileSize = 76;
        const int MaxInOneRow = 6;
        goods.Active = shownGoods.Length > 0;
        var columns = shownGoods.Length > MaxInOneRow ? (shownGoods.Length + 1) / 2 : Math.Max(1, shownGoods.Length);
        var tileSize = shownGoods.Length > MaxInOneRow ? MathF.Min(MaxSmallTileSize, (AvailableWidth + Gap) / columns - Gap) : TileSize;
        goods.Layout = Layout.Grid(columns, Gap);
        goods.Pin(Anchor.Bottom, columns * (tileSize + Gap) - Gap, (shownGoods.Length > MaxInOneRow ? 2 : 1) * (tileSize + 10 + Gap) - Gap,
            y: -ButtonHeight - 2.5f * Margin);
        foreach (var reward in shownGoods) PictureTile.AddReward(reward, goods, tileSize);
    }

    static IEnumerable<BaseGiftableResource> GetContents(string product) => IAPController.instance.GetContents(product).Select(static part => part.Reward);

    void AddButton(string action, string? product)
    {
        var button = new Button(product ?? (action.Length > 0 ? action : "OK"), buttons, Theme.Green) { TextSize = Theme.MainButtonTextSize }.Sized(220, ButtonHeight);
        if (product is not null)
        {
            button.Icon = ShopIcons.Banknote;
            button.Text = IAPController.instance.GetPrizeByProductID(product) ?? "";
            button.Clicked = () =>
            {
                Exit();
                IAPController.instance.BuyProductID(product);
            };
        }
        else if (action == ImageMessage.RewardAction) button.WithTextKey("CINEMA_CLAIM").Clicked = CollectReward;
        else
        {
            // If the message also offers something for sale, this button declines the offer.
            var isForSale = message!.Actions.Any(other => message.GetProduct(other) is not null);
            button.Colours = isForSale ? Theme.White : Theme.Green;
            button.Clicked = () => Exit();
            button.WithTextKey(isForSale ? "NOT_NOW" : "OK");
        }
    }

    // When this message closes, the main screen stays hidden if another popup, such as the shop, is still open.
    public override void Exit(bool hidePopupWithShowMainUI = true) => base.Exit(hidePopupWithShowMainUI && !IsOverOtherPopups);

    void CollectReward()
    {
        if (!IsVisible || message is null) return;
        Exit();
        var delay = 0f;
        foreach (var reward in CampaignReward.Collect(message)) reward.SpawnParticle(Frame.Area.Centre, delay += RewardIconInterval);
    }
}
