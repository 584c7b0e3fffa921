using System.Globalization;
using static Wendmoor.Balance.BaseResourceSpriteData;

namespace Wendmoor.LiveOps;

/// <summary>
/// The reward that comes with a message from the developers. It is defined by the parameters of the message, for example:
/// <code>
/// "hardCurrency": 5, "softCurrency": 200, "positiveReward": 10      diamonds, coins, positive energy
/// "boosterReward": "3,1", "decorationReward": "bird_bath,2"         the ID and the amount
/// "medicinesReward": "Syrop(2),3#Special(3),5"
/// "rewardCampaign": "spring"                                        the name of the campaign, so that nobody gets the reward twice
/// </code>
/// </summary>
public static class CampaignReward
{
    const int FirstLevelWithEnergy = 15;
    const EconomySource Source = EconomySource.CampaignReward;

    /// <summary>
    /// Returns the part of the reward that this player can get. Leaves out anything that can't be read, and medicines and energy that need a
    /// higher level.
    /// </summary>
    public static List<BaseGiftableResource> GetGoods(ImageMessage message)
    {
        List<BaseGiftableResource> goods = [];
        var level = Game.Instance.gameState().GetHospitalLevel();
        if (Number(message["hardCurrency"]) is var diamonds and > 0) goods.Add(new HardCurrencyGiftableResource(diamonds, SpriteType.dynamic, Source));
        if (Number(message["softCurrency"]) is var coins and > 0) goods.Add(new SoftCurrencyGiftableResource(coins, SpriteType.dynamic, Source));
        if (Number(message["positiveReward"]) is var energy and > 0 && level >= FirstLevelWithEnergy)
            goods.Add(new PositiveEnergyGiftableResource(energy, SpriteType.dynamic, Source));
        Read("boosterReward", static (which, amount) =>
            Number(which, -1) is var id and >= 0 && id < GameData.Current.Boosters.boosters.Length
                ? new BoosterResource(id, amount, SpriteType.dynamic, Source) : null);
        Read("decorationReward", static (which, amount) =>
            GameData.Current.Shop.Find(which) is DecorationInfo decoration
                ? new DecorationGiftableResource(decoration, amount, SpriteType.dynamic, Source) : null);
        Read("medicinesReward", static (which, amount) =>
            MedicineRef.Parse(which) is { } medicine ? new MedicineResourceGiftableResource(medicine, amount, SpriteType.dynamic, Source) : null);
        goods.RemoveAll(good => good is MedicineResourceGiftableResource medicine && medicine.GetMedicine().Entry.minimumLevel > level);
        return goods;

        void Read(string parameter, Func<string, int, BaseGiftableResource?> make)
        {
            foreach (var text in (message[parameter] ?? "").Split('#', StringSplitOptions.RemoveEmptyEntries))
                if (text.Split(',') is [var which, var many] && Number(many) is var amount and > 0 && make(which.Trim(), amount) is { } good) goods.Add(good);
                else Log.Warning($"The message \"{message.Name}\" can't pay \"{text}\" as its {parameter}.");
        }
    }

    static int Number(string? text, int other = 0) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : other;

    /// <summary>Gives the reward and records this in the same step, so that nobody gets it twice.</summary>
    /// <returns>The goods that were given. Empty if the player already has the reward.</returns>
    public static List<BaseGiftableResource> Pay(ImageMessage message)
    {
        if (Receipts.IsPaid(ReceiptKind.Message, message.Name)) return [];
        var goods = GetGoods(message);
        foreach (var good in goods) good.Collect(updateCounter: false);
        Receipts.Add(ReceiptKind.Message, message.Name);
        AnalyticsController.instance.ReportRewardFormDeltaConfirmation(message["rewardCampaign"]);
        return goods;
    }
}
