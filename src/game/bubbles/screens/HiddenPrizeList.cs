using Wendmoor.Art;

namespace Wendmoor.Bubbles;

/// <summary>
/// A list of the prizes that are still hidden in the bubbles. Its order doesn't reveal which bubble contains which prize. A tap on the heading
/// opens or closes the list.
/// </summary>
sealed class HiddenPrizeList : Panel
{
    const float RowHeight = 52, HeaderHeight = 50, FooterHeight = 26, Width = 226;

    static readonly PanelStyle panelStyle = new(Fill.Gradient(0x4B6A86, 0x38546E), 20)
    { Border = 9, BorderColour = Colour.Hex(0xE9B878), LowerEdgeHeight = 6, LowerEdgeColour = Colour.Hex(0xB9824A), ShadowBlur = 14, ShadowDrop = 9 };

    readonly Element rows;
    readonly Icon arrow;
    IReadOnlyList<BubbleBoyReward> prizes = [];

    public HiddenPrizeList(SceneObject parent) : base("Slate", parent, panelStyle)
    {
        rows = new Element("Prizes", this).Fill(18, HeaderHeight, 14, 14);
        var header = new Button("Reveal", this) { Colours = null, Clicked = () => SetOpen(isOpen: !rows.Active) }.FillWidthAtTop(HeaderHeight, 6, 10);
        new Label("Title", header, Theme.Bold(21, Colour.Hex(0xFFF3C9))).WithTextKey("BUBBLE_BOY_STILL_HIDDEN").Fill(8, 0, 30, 0);
        arrow = new Icon("Arrow", header, Symbols.Right) { Recolour = Fill.Gradient(0xFFF3C9, 0xFFF3C9) }.Centre(Anchor.Right, 20, 20, -18);
    }

    public void SetPrizes(IReadOnlyList<BubbleBoyReward> prizes) => this.prizes = [.. prizes];

    public void SetOpen(bool isOpen)
    {
        while (rows.Children.Count > 0) rows.Children[^1].Destroy();
        rows.Active = isOpen;
        arrow.Angle = isOpen ? 90 : 0;
        foreach (var prize in prizes.Where(prize => isOpen && !prize.collected))
        {
            var i = rows.Children.Count;
            var line = new Element($"Prize {i + 1}", rows) { BlocksPointer = true, PointerDown = _ => ShowTooltip(prize) }.FillWidthAtTop(RowHeight, i * RowHeight);
            CreatePicture(line, prize).Pin(Anchor.Left, 48, 48, 4);
            new Label("Amount", line, Theme.Bold(23, Colour.White)) { Text = Texts.FormatNumber(prize.amount), Align = Align.Left }.Fill(66, 0, 10, 0);
        }
        // Leave room above the list for the counter that appears when new medicines arrive.
        this.Pin(Anchor.TopRight, Width, HeaderHeight + FooterHeight + rows.Children.Count * RowHeight, -20, 222);
    }

    // A prize -------------------------------------------------------------------------------------------------------------

    /// <summary>Returns the icon of a prize, or null if the prize has a picture instead.</summary>
    public static IconArt? GetIcon(BubbleBoyReward prize) => prize.rewardType switch
    {
        BubbleBoyPrizeType.Coin => Icons.Coin,
        BubbleBoyPrizeType.Diamond => Icons.Diamond,
        _ => MedicineIcons.FindByName(prize.sprite),
    };

    static Element CreatePicture(Element line, BubbleBoyReward prize) =>
        GetIcon(prize) is { } icon ? new Icon("What", line, icon) : new Picture("What", line, prize.sprite ?? "");

    public static void ShowTooltip(BubbleBoyReward prize)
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
