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
    public static List<BaseGiftableResource> GetUsableRewards(ImageMessage message)
    {
        List<BaseGiftableResource> rewards = [];
        var level = Game.Instance.gameState().GetHospitalLevel();
        if (ParseInt(message["hardCurrency"]) is var diamonds and > 0) rewards.Add(new HardCurrencyGiftableResource(diamonds, SpriteType.dynamic, Source));
        if (ParseInt(message["softCurrency"]) is var coins and > 0) rewards.Add(new SoftCurrencyGiftableResource(coins, SpriteType.dynamic, Source));
        if (ParseInt(message["positiveReward"]) is var energy and > 0 && level >= FirstLevelWithEnergy)
            rewards.Add(new PositiveEnergyGiftableResource(energy, SpriteType.dynamic, Source));
        AddRewards("boosterReward", static (name, amount) =>
            ParseInt(name, fallback: -1) is var id and >= 0 && id < GameData.Current.Boosters.boosters.Length
                ? new BoosterResource(id, amount, SpriteType.dynamic, Source) : null);
        AddRewards("decorationReward", static (name, amount) =>
            GameData.Current.ObjectInfos.Find(name) is DecorationInfo decoration
                ? new DecorationGiftableResource(decoration, amount, SpriteType.dynamic, Source) : null);
        AddRewards("medicinesReward", static (name, amount) =>
            MedicineRef.Parse(name) is { } medicine ? new MedicineResourceGiftableResource(medicine, amount, SpriteType.dynamic, Source) : null);
        rewards.RemoveAll(reward => reward is MedicineResourceGiftableResource medicine && medicine.GetMedicine().Entry.minimumLevel > level);
        return rewards;

        void AddRewards(string parameter, Func<string, int, BaseGiftableResource?> create)
        {
            foreach (var text in (message[parameter] ?? "").Split('#', StringSplitOptions.RemoveEmptyEntries))
                if (text.Split(',') is [var name, var amountText] && ParseInt(amountText) is var amount and > 0
                    && create(name.Trim(), amount) is { } reward) rewards.Add(reward);
                else Log.Warning($"The message \"{message.Name}\" can't pay \"{text}\" as its {parameter}.");
        }
    }

    static int ParseInt(string? text, int fallback = 0) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : fallback;

    /// <summary>Gives the reward and records this in the same step, so that nobody gets it twice.</summary>
    /// <returns>The goods that were given. Empty if the player already has the reward.</returns>
    public static List<BaseGiftableResource> Collect(ImageMessage message)
    {
        if (Receipts.Contains(ReceiptKind.Message, message.Name)) return [];
        var rewards = GetUsableRewards(message);
        foreach (var reward in rewards) reward.Collect(updateCounter: false);
        Receipts.Add(ReceiptKind.Message, message.Name);
        AnalyticsController.instance.ReportRewardFormDeltaConfirmation(message["rewardCampaign"]);
        return rewards;
    }
}
