using Wendmoor.Art;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Map;

/// <summary>Offers a piece of land. The map decides and takes the coins.</summary>
public sealed class ExpandPopUpController : UIElement
{
    Label cost = null!;
    Button confirm = null!;
    IMapArea? lastUsedAreaData;
    bool isConfirmed, awaitingConfirmation, inTutorialMode;

    public override UIElementType uiElementType => UIElementType.expand;

    protected override void Build()
    {
        var sheet = MakeFrame(470, 330);
        new Icon("Land", sheet, Icons.Tree).Centre(At.Top, 112, 112, y: 70);
        new Label("Question", sheet, Theme.Body(20)) { Wraps = true }.Says("EXPAND_AREA_INFO").Strip(1, 40, -88, 24);
        confirm = new Button("Confirm", sheet, Theme.Green) { Clicked = ButtonConfirm }.Pin(At.Bottom, 210, 60, y: -18);
        new Icon("Coin", confirm, Icons.Coin).Pin(At.Left, 40, 40, 22, -2);
        cost = new Label("Cost", confirm, Theme.Raised(28, Theme.Green.Outline)).Fill(56, 0, 16, 4);
    }

    public void Open(IMapArea areaData)
    {
        (lastUsedAreaData, isConfirmed, awaitingConfirmation) = (areaData, false, false);
        var price = inTutorialMode ? DiamondCostCalculator.GetExpansionCost(areaData.GetExpansionType(), true) : AreaMapController.Map!.PriceOf(areaData);
        cost.Text = price > 0 ? price.ToString(System.Globalization.CultureInfo.InvariantCulture) : Texts.Get("FREE").ToUpperInvariant();
        Title = $"{Texts.Get("EXPAND_AREA")} {Texts.Get(areaData.GetAreaName())}!".ToUpperInvariant();
        Show();
    }

    public void Reopen()
    {
        if (lastUsedAreaData is { } area) Open(area); else Show();
    }

    void ButtonConfirm()
    {
        if (isConfirmed || awaitingConfirmation || AreaMapController.Map is not { } map) return;
        awaitingConfirmation = true;
        isConfirmed = map.ConfirmPurchase(() => awaitingConfirmation = false, () => awaitingConfirmation = false);
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        base.Exit(hidePopupWithShowMainUI);
        AreaMapController.Map?.HideTransformBorder();
    }

    /// <summary>In the tutorial the clinic's first land is a present.</summary>
    public void SetTutorialMode(bool isOn) => inTutorialMode = isOn;
}
