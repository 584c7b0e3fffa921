using Wendmoor.Art;

namespace Wendmoor.Map;

/// <summary>The popup that offers a piece of land. The map decides whether the land can be bought, and takes the coins.</summary>
public sealed class ExpandPopUpController : UIElement
{
    Button confirm = null!;
    IMapArea? lastUsedAreaData;
    bool inTutorialMode;

    public override UIElementType uiElementType => UIElementType.expand;

    protected override void Build()
    {
        var sheet = MakeFrame(520, 440);
        var well = new Panel("Land well", sheet, Theme.PictureWell) { BlocksPointer = false }.FillWidthAtTop(206, 16, 16).AddLandscape();
        new Picture("Land", well, "Site(plot)").Centre(Anchor.Middle, 200, 200);
        new Label("Question", sheet, Theme.Body(18)) { Wraps = true }.WithTextKey("EXPAND_AREA_INFO").FillWidthAtBottom(40, -92, 24);
        confirm = new Button("Confirm", sheet, Theme.Orange) { TextSize = Theme.MainButtonTextSize, Icon = Icons.Coin, Clicked = ButtonConfirm }
            .Pin(Anchor.Bottom, 240, 58, y: -18);
    }

    public void Open(IMapArea areaData)
    {
        lastUsedAreaData = areaData;
        var price = inTutorialMode ? DiamondCostCalculator.GetExpansionCost(areaData.GetExpansionType(), tutorialMode: true)
            : AreaMapController.Map!.GetLandPrice(areaData);
        confirm.Text = price > 0 ? Texts.FormatNumber(price) : Texts.ToCapitals(Texts.Get("FREE"));
        confirm.Icon = price > 0 ? Icons.Coin : null;
        confirm.Name = price > 0 ? "Confirm" : "Take";
        confirm.SetPulsing(price == 0, maxZoom: 1.04f);
        Title = Texts.Get("EXPAND_AREA", Texts.Get(areaData.GetAreaName()));
        Show();
    }

    public void Reopen()
    {
        if (lastUsedAreaData is { } area) Open(area); else Show();
    }

    // The popup closes first, so that it doesn't cover the new land or the offer of missing coins.
    void ButtonConfirm()
    {
        if (!IsVisible) return;
        Exit();
        AreaMapController.Map?.ConfirmPurchase(onBought: null, Reopen);
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        base.Exit(hidePopupWithShowMainUI);
        AreaMapController.Map?.HideTransformBorder();
    }

    public void SetTutorialMode(bool isOn) => inTutorialMode = isOn;
}
