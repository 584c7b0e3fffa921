namespace Wendmoor.Storefront;

/// <summary>A popup that asks the player to confirm a purchase with diamonds. It shows what they get and the price.</summary>
public abstract class PurchaseConfirmation : UIElement
{
    const float TileSize = 130;

    Element content = null!;
    Button buyButton = null!;
    bool offerUsed;

    protected override void Build()
    {
        var sheet = MakeFrame(480, 350);
        content = new Element("Contents", sheet) { Layout = Layout.Row(gap: 14, along: Align.Centre) }.FillWidthAtTop(TileSize + 14, 30, 20);
        buyButton = new Button("Buy", sheet) { TextSize = Theme.MainButtonTextSize }.SetCurrency(ResourceType.Diamonds).Pin(Anchor.Bottom, 240, 60, y: -22);
    }

    protected PictureTile AddTile(Element picture, int amount) =>
        new("Thing", content, Theme.HighlightedTile, picture, Texts.FormatNumber(amount), TileSize, TileSize + 10, Theme.HighlightedText);

    protected void ClearTiles()
    {
        while (content.Children.Count > 0) content.Children[^1].Destroy();
    }

    /// <param name="sell">Takes the diamonds and delivers the pack, or shows where to get more diamonds.</param>
    protected void AskToConfirm(int diamondCost, Action sell)
    {
        offerUsed = false;
        buyButton.Text = Texts.FormatNumber(diamondCost);
        buyButton.Clicked = () =>
        {
            offerUsed = true;
            sell();
            Exit();
        };
        Show(preservesHovers: true);
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (!IsVisible) return;
        base.Exit(hidePopupWithShowMainUI && !IsOverOtherPopups);
        if (!offerUsed) AnalyticsController.instance.ReportDecisionPoint(DecisionPoint.missing_resources_closed, delay: 1);
    }
}
