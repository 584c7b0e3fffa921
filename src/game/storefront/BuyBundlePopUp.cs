namespace Wendmoor.Storefront;

/// <summary>Asks the player to confirm that they want to spend diamonds on a pack. Shows the contents and the price.</summary>
public sealed class BuyBundlePopUp : UIElement
{
    const int Columns = 4;
    const float PictureSize = 200, TileSize = 104, Gap = 8;

    GoodsPicture picture = null!;
    Element content = null!;
    Button buyButton = null!;
    bool offerUsed;

    public override UIElementType uiElementType => UIElementType.buyBundle;

    protected override void Build()
    {
        var sheet = MakeFrame(750, 426);
        var well = new Panel("Picture well", sheet, new PanelStyle(default, Radius: 22)).Pin(Anchor.TopLeft, PictureSize + 30, PictureSize + 30, 20, 20).AddGlow(PanelBackgrounds.Rose);
        picture = new GoodsPicture("Picture", well).Fill(12);
        content = new Element("Contents", sheet) { Layout = Layout.Grid(Columns, Gap) };
        buyButton = new Button("Buy", sheet) { TextSize = Theme.MainButtonTextSize }.SetCurrency(ResourceType.Diamonds).Pin(Anchor.Bottom, 240, 60, y: -20);
    }

    /// <param name="sell">
    /// Sells the pack, or shows where to get more diamonds. It must call <see cref="Close"/> afterwards. The player may have to confirm with a
    /// second tap, so the popup has to stay open until then.
    /// </param>
    public void Open(SuperBundlePackage package, string picture, Action<BuyBundlePopUp> sell)
    {
        offerUsed = false;
        Title = Texts.Get(package.GetPackageName());
        this.picture.ItemModel = picture;
        while (content.Children.Count > 0) content.Children[^1].Destroy();
        foreach (var reward in package.AllRewards)
            if (reward.ContainedReward is { } containedReward) PictureTile.AddReward(containedReward, content, TileSize);
        content.Pin(Anchor.TopRight, Columns * (TileSize + Gap) - Gap, 2 * (TileSize + 10 + Gap), -20, 20);
        buyButton.Text = Texts.FormatNumber(package.GetDiamondsPrice());
        buyButton.Clicked = () => sell(this);
        Show(preservesHovers: true);
    }

    public void Close()
    {
        offerUsed = true;
        Exit();
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (!IsVisible) return;
        base.Exit(hidePopupWithShowMainUI && !IsOverOtherPopups);
        if (!offerUsed) AnalyticsController.instance.ReportDecisionPoint(DecisionPoint.missing_resources_closed, delay: 1);
    }
}
