using Wendmoor.Art;
using Wendmoor.Platform.Services;

namespace Wendmoor.Shop;

/// <summary>
/// Asks the player before play money is spent, and explains that the money isn't real. If there isn't enough in the purse, says how long the
/// player has to wait for more instead of asking.
/// </summary>
public sealed class TillPopUp : UIElement
{
    const float Width = 540, Height = 390, TileSize = 86, Gap = 8;
    const int MaxInRow = 6;

    Label question = null!, price = null!;
    Element goods = null!;
    Button payButton = null!, cancelButton = null!;
    TaskCompletionSource<bool>? pendingAnswer;

    public override UIElementType uiElementType => UIElementType.ignore;

    // Delay level-up celebrations until the popup is closed. Otherwise, a celebration would close it, and the purchase would be cancelled.
    public override bool BlocksCelebration => true;

    protected override void Build()
    {
        var sheet = MakeFrame(Width, Height, "STORE/TILL");
        new Icon("Purse", sheet, ShopIcons.Purse).Pin(Anchor.TopLeft, 120, 120, 26, 24);
        price = new Label("Price", sheet, Theme.Outlined(34, Theme.Green.Outline)).Pin(Anchor.TopLeft, 130, 44, 21, 144);
        question = new Label("Question", sheet, Theme.BodyText) { Wraps = true };
        goods = new Element("Goods", sheet);
        new Label("Note", sheet, Theme.Bold(Theme.MinTextSize)) { Wraps = true }.WithTextKey("STORE/NOTE").FillWidthAtBottom(40, -88, 24);
        cancelButton = new Button("Leave", sheet, Theme.White) { Clicked = () => Exit() }.WithTextKey("STORE/LEAVE");
        payButton = new Button("Pay", sheet, Theme.Green) { Icon = ShopIcons.Banknote, TextSize = Theme.MainButtonTextSize, Clicked = Pay }.WithTextKey("STORE/PAY")
            .Pin(Anchor.BottomRight, 230, 58, -24, -20);
    }

    sealed class PlayState { public bool IsNextPurchaseConfirmed; }
    static readonly PerRun<PlayState> playState = new(static () => new());

    /// <summary>Makes the next purchase go ahead without asking.</summary>
    public static void ConfirmNextPurchase() => playState.Value.IsNextPurchaseConfirmed = true;

    /// <param name="session">Tells whether the player has left since the purchase was started. If so, no question is asked.</param>
    /// <returns>Whether the player pays.</returns>
    public static Task<bool> AskForPayment(PurchasePrompt prompt, PlayerSession session)
    {
        if (playState.Value.IsNextPurchaseConfirmed)
        {
            playState.Value.IsNextPurchaseConfirmed = false;
            return Task.FromResult(true);
        }
        var completion = new TaskCompletionSource<bool>();
        if (!session.IsOver && UIController.Current is { } hub) hub.Popup<TillPopUp>().Open(prompt, completion); else completion.SetResult(false);
        return completion.Task;
    }

    void Open(PurchasePrompt prompt, TaskCompletionSource<bool> completion)
    {
        var (product, balance, weeklyMoney, nextMoneyTime) = prompt;
        var remainingMoney = balance - product.PriceAmount;
        var cost = IAPController.FormatMoney(product.PriceAmount);
        var title = Texts.Get(product.Title);
        var waitingTime = UIController.GetFormattedShortTime((int)(nextMoneyTime - Engine.Current.Clock.Now).TotalSeconds).Trim();
        question.Text = prompt.IsAffordable ? Texts.Get("STORE/QUESTION", title, cost, IAPController.FormatMoney(remainingMoney))
            : Texts.Get("STORE/TOO_LITTLE", cost, IAPController.FormatMoney(balance), IAPController.FormatMoney(weeklyMoney), waitingTime);
        price.Text = cost;
        payButton.Active = prompt.IsAffordable;
        pendingAnswer = completion;
        if (payButton.Active) cancelButton.Pin(Anchor.BottomLeft, 230, 58, 24, -20); else cancelButton.Pin(Anchor.Bottom, 260, 58, 0, -20);
        ShowGoods(product.Id);
        Show(preservesHovers: true);
    }

    /// <summary>Shows everything in a pack, because its card only has room for a few items.</summary>
    void ShowGoods(string product)
    {
        while (goods.Children.Count > 0) goods.Children[^1].Destroy();
        var contents = IAPController.instance.GetContents(product);
        var rows = contents.Count > 1 ? (contents.Count + MaxInRow - 1) / MaxInRow : 0;
        var columns = rows > 0 ? (contents.Count + rows - 1) / rows : 0;
        var goodsWidth = columns * (TileSize + Gap) - Gap;
        var goodsHeight = rows * (TileSize + 10 + Gap) + (rows > 0 ? Gap : 0);
        if (rows > 0)
        {
            goods.Layout = Layout.Grid(columns, Gap);
            foreach (var (reward, _) in contents) PictureTile.AddReward(reward, goods, TileSize);
        }
        goods.Pin(Anchor.Bottom, goodsWidth, goodsHeight, 0, -134 + Gap);
        question.Fill(160, 18, 24, 132 + goodsHeight);
        Frame.Size = new(MathF.Max(Width, goodsWidth + 72), Height + goodsHeight);
    }

    void Pay()
    {
        var completion = pendingAnswer;
        pendingAnswer = null;
        Exit();
        completion?.TrySetResult(true);
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (!IsVisible) return;
        base.Exit(hidePopupWithShowMainUI && !IsOverOtherPopups);
        var completion = pendingAnswer;
        pendingAnswer = null;
        completion?.TrySetResult(false);
    }

    // If the scene ends before the player has answered, the purchase is cancelled.
    protected override void OnDestroyed() => pendingAnswer?.TrySetResult(false);
}
