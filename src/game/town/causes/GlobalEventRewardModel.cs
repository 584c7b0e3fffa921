namespace Wendmoor.TownEvents;

/// <summary>
/// A reward in one of the town's events, saved as "coin;||40#coin1=False", for example. The contents of a box are only chosen when they are
/// needed, so that loading a record doesn't use any random numbers.
/// </summary>
public sealed class GlobalEventRewardModel
{
    const char CLAIMED_TAG = '=';

    readonly string text;
    BaseGiftableResource? item;

    GlobalEventRewardModel(string text) => this.text = text;

    /// <summary>The prize itself; null if it can't be created from the text.</summary>
    public BaseGiftableResource? reward => item ??= BaseResourceParser.CreateGiftableFromString(text, EconomySource.GlobalEventContribution, isSaved: true);

    public bool IsClaimed { get; private set; }

    /// <summary>The name of the picture to show. For a box, it only depends on the type of box, so the contents don't have to be chosen yet.</summary>
    public string? Picture => BoxName is { } sprite ? $"Box({sprite})" : reward?.GetMainImageForGift();

    /// <summary>A title for the screen on which the player unwraps a prize.</summary>
    public static string Title => Texts.Get("EVENTS/PERSONAL_EVENT");

    /// <summary>The amount of the prize; 1 for a box, or if the prize can't be read from the text.</summary>
    public int Amount => BoxName is null && reward is { } gift ? gift.GetGiftAmount() : 1;

    string? BoxName => text.Split('@') is [_, var kind] && SaveText.TryParse(kind, out BundledRewardTypes type)
        ? BundledRewardDefinitionConfig.RecoverRemainingBundleDefinition(type)?.Split('@').ElementAtOrDefault(1) : null;

    public static GlobalEventRewardModel Parse(string text)
    {
        if (GlobalEventRewardPackage.ValidateType(text)) return GlobalEventRewardPackage.Parse(text);
        var parts = text.Split(CLAIMED_TAG);
        return new(parts[0]) { IsClaimed = parts.Length > 1 && bool.TryParse(parts[1], out var claimed) && claimed };
    }

    /// <returns>Whether a known type of reward could be read from the text. The rest of the text isn't checked.</returns>
    public static bool TryParse(string text, out GlobalEventRewardModel model)
    {
        model = Parse(text);
        return model.text.Split(';') is [var kind, _, ..] && SaveText.TryParse(kind, out BaseGiftableResourceFactory.BaseResroucesType _);
    }

    public string SaveToString() => $"{text}{CLAIMED_TAG}{IsClaimed}";

    public int GetAmountOf(BaseGiftableResourceFactory.BaseResroucesType kind) => reward is { } gift && gift.rewardType == kind ? gift.GetGiftAmount() : 0;

    /// <param name="spawnParticle">Whether to show the prize to the player, as a flying icon or a box that opens. If
    /// <paramref name="updateCounterInstant"/> is false, the prize is always shown.</param>
    public void CollectReward(bool updateCounterInstant, bool spawnParticle)
    {
        IsClaimed = true;
        if (reward is not { } gift) return;
        gift.Collect(updateCounterInstant);
        if (!spawnParticle && updateCounterInstant) return;
        if (gift is BundleGiftableResource) new PrizeBox(Title, Picture ?? "", [gift]) { WaitsForIdle = true }.Show();
        else gift.SpawnParticle(Engine.Current.Ui.CanvasSize / 2);
    }
}

/// <summary>Converts prizes that were saved in an older format, such as "Coin?150?False" or "Booster?2?True?3".</summary>
public static class GlobalEventRewardPackage
{
    enum GlobalEventRewardType { Default, Coin, Diamond, Medicine, Decoration, Booster, Luring, GoodieBox, SpecialBox, LootBox, Exp }

    public static bool ValidateType(string? text) => text?.Split('?') is [var kind, _, ..] && SaveText.TryParse(kind, out GlobalEventRewardType _);

    public static GlobalEventRewardModel Parse(string text)
    {
        var parts = text.Split('?');
        _ = SaveText.TryParse(parts[0], out GlobalEventRewardType kind);
        _ = SaveText.TryParse(parts[1], out int amount);
        var claimed = parts.ElementAtOrDefault(2);
        var itemName = parts.ElementAtOrDefault(3);
        var item = kind switch
        {
            GlobalEventRewardType.Coin => $"coin;||{amount}#dynamic",
            GlobalEventRewardType.Diamond => $"diamond;||{amount}#dynamic",
            GlobalEventRewardType.Exp => $"exp;||{amount}#dynamic",
            GlobalEventRewardType.Medicine => $"medicine;||{amount}#{itemName}#dynamic",
            GlobalEventRewardType.Luring => $"medicine;||{amount}#{(string.IsNullOrEmpty(itemName) ? "RS" : itemName)}#dynamic",
            GlobalEventRewardType.Decoration => $"decoration;||{amount}#{itemName}#dynamic",
            GlobalEventRewardType.Booster => $"booster;||{amount}#{itemName}#dynamic",
            GlobalEventRewardType.GoodieBox => "bundle;||1@goodieBox",
            GlobalEventRewardType.SpecialBox => "bundle;||1@specialBox",
            GlobalEventRewardType.LootBox => "bundle;||1@premiumBox",
            _ => "",
        };
        return GlobalEventRewardModel.Parse($"{item}={claimed}");
    }
}
