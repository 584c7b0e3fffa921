using Wendmoor.Art;
using Wendmoor.Platform;

namespace Wendmoor.Bubbles;

/// <summary>What the board holds, in the order of the first look, which tells nothing after the mixing. Ben ticks off what has been won.</summary>
sealed class PrizeSlate : Panel
{
    const float Row = 54, Head = 50;

    static readonly PanelStyle wood = new(Fill.Of(0x4B6A86, 0x38546E), 20)
    { Border = 9, BorderColour = Colour.Hex(0xE9B878), Lip = 6, LipColour = Colour.Hex(0xB9824A), ShadowBlur = 14, ShadowDrop = 9 };

    readonly Element rows;
    IReadOnlyList<BubbleBoyReward> prizes = [];

    public PrizeSlate(SceneObject parent) : base("Slate", parent, wood)
    {
        new Label("Title", this, Theme.Bold(21, Colour.Hex(0xFFF3C9))).Says("BUBBLE_BOY_STILL_HIDDEN").Strip(0, 34, 14, 16);
        rows = new Element("Prizes", this).Fill(18, Head, 14, 14);
    }

    public void Show(IReadOnlyList<BubbleBoyReward> prizes)
    {
        this.prizes = [.. prizes];
        while (rows.Children.Count > 0) rows.Children[^1].Destroy();
        for (var i = 0; i < prizes.Count; i++)
        {
            var prize = prizes[i];
            var line = new Element($"Prize {i + 1}", rows) { BlocksPointer = true, PointerDown = _ => Explain(prize) }.Strip(0, Row, i * Row);
            Picture(line, prize).Pin(At.Left, 48, 48, 4);
            new Label("Amount", line, Theme.Bold(23, Colour.White)) { Text = Texts.Number(prize.amount), Align = Align.Left }.Fill(66, 0, 36, 0);
            new Icon("Won", line, Signs.Check) { Recolour = Fill.Of(0x9CF07A, 0x63D24C), Active = false }.Pin(At.Right, 34, 34, -2);
        }
    }

    public void TickOff()
    {
        for (var i = 0; i < prizes.Count; i++)
        {
            if (!prizes[i].collected || rows.Children[i] is not Element line) continue;
            line.Alpha = 0.6f;
            if (line.Find("Won") is { } tick) tick.Active = true;
        }
    }

    // A prize -------------------------------------------------------------------------------------------------------------

    /// <summary>Null for what has a picture of its own.</summary>
    public static IconArt? IconOf(BubbleBoyReward prize) => prize.rewardType switch
    {
        BubbleBoyPrizeType.Coin => Icons.Coin,
        BubbleBoyPrizeType.Diamond => Icons.Diamond,
        _ => MedicineIcons.Named(prize.sprite),
    };

    static Element Picture(Element line, BubbleBoyReward prize) =>
        IconOf(prize) is { } icon ? new Icon("What", line, icon) : new Picture("What", line, prize.sprite ?? "");

    /// <summary>What a held prize is good for.</summary>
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
