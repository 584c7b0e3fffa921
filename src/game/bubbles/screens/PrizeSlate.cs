using Wendmoor.Art;

namespace Wendmoor.Bubbles;

/// <summary>
/// A list of the prizes that are still hidden in the bubbles. Its order doesn't reveal which bubble contains which prize. A tap on the heading
/// opens or closes the list.
/// </summary>
sealed class PrizeSlate : Panel
{
    const float Row = 52, Head = 50, Foot = 26, Width = 226;

    static readonly PanelStyle wood = new(Fill.Of(0x4B6A86, 0x38546E), 20)
    { Border = 9, BorderColour = Colour.Hex(0xE9B878), Lip = 6, LipColour = Colour.Hex(0xB9824A), ShadowBlur = 14, ShadowDrop = 9 };

    readonly Element rows;
    readonly Icon arrow;
    IReadOnlyList<BubbleBoyReward> prizes = [];

    public PrizeSlate(SceneObject parent) : base("Slate", parent, wood)
    {
        rows = new Element("Prizes", this).Fill(18, Head, 14, 14);
        var head = new Button("Reveal", this) { Look = null, Clicked = () => Roll(isOpen: !rows.Active) }.Strip(0, Head, 6, 10);
        new Label("Title", head, Theme.Bold(21, Colour.Hex(0xFFF3C9))).Says("BUBBLE_BOY_STILL_HIDDEN").Fill(8, 0, 30, 0);
        arrow = new Icon("Arrow", head, Signs.Right) { Recolour = Fill.Of(0xFFF3C9, 0xFFF3C9) }.Centre(At.Right, 20, 20, -18);
    }

    public void Show(IReadOnlyList<BubbleBoyReward> prizes) => this.prizes = [.. prizes];

    public void Roll(bool isOpen)
    {
        while (rows.Children.Count > 0) rows.Children[^1].Destroy();
        (rows.Active, arrow.Turn) = (isOpen, isOpen ? 90 : 0);
        foreach (var prize in prizes.Where(prize => isOpen && !prize.collected))
        {
            var i = rows.Children.Count;
            var line = new Element($"Prize {i + 1}", rows) { BlocksPointer = true, PointerDown = _ => Explain(prize) }.Strip(0, Row, i * Row);
            Picture(line, prize).Pin(At.Left, 48, 48, 4);
            new Label("Amount", line, Theme.Bold(23, Colour.White)) { Text = Texts.Number(prize.amount), Align = Align.Left }.Fill(66, 0, 10, 0);
        }
        // Leave room above the list for the counter that shows new items in the stock.
        this.Pin(At.TopRight, Width, Head + Foot + rows.Children.Count * Row, -20, 222);
    }

    // A prize -------------------------------------------------------------------------------------------------------------

    /// <summary>Returns the icon of a prize, or null if the prize has a picture instead.</summary>
    public static IconArt? IconOf(BubbleBoyReward prize) => prize.rewardType switch
    {
        BubbleBoyPrizeType.Coin => Icons.Coin,
        BubbleBoyPrizeType.Diamond => Icons.Diamond,
        _ => MedicineIcons.Named(prize.sprite),
    };

    static Element Picture(Element line, BubbleBoyReward prize) =>
        IconOf(prize) is { } icon ? new Icon("What", line, icon) : new Picture("What", line, prize.sprite ?? "");

    /// <summary>Shows a tooltip that explains a prize.</summary>
    public static void Explain(BubbleBoyReward prize)
    {
        switch (prize)
        {
            case BubbleBoyRewardMedicine { medicine: var medicine }:
                TextTooltip.Open(medicine, cures: false, producedIn: true, showProductionTime: false); break;
            case BubbleBoyRewardBooster booster:
                TextTooltip.Open(Texts.Get("BOOSTERS/BOOSTER"), Texts.Get(GameData.Current.Boosters.boosters[booster.GetBoosterID()].shortInfo)); break;
            case BubbleBoyRewardDecoration decoration when decoration.GetShopRoomInfo() is { } info:
                TextTooltip.Open(Texts.Get(info.ShopTitle), Texts.Get(info.DrawerArea switch
                {
                    HospitalAreaInDrawer.Clinic => "SHOP_DESCRIPTIONS/CLINIC_DECORATION_INFO",
                    HospitalAreaInDrawer.Laboratory => "SHOP_DESCRIPTIONS/LAB_DECORATION_INFO",
                    _ => "SHOP_DESCRIPTIONS/PATIO_DECORATION_INFO",
                }));
                break;
            default:
                var currency = prize.rewardType == BubbleBoyPrizeType.Coin ? "COINS" : "DIAMONDS";
                TextTooltip.Open(Texts.Get(currency), Texts.Get(currency + "_DESCRIPTION"));
                break;
        }
    }
}
