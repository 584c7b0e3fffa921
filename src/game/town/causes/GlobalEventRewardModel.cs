namespace Wendmoor.TownEvents;

/// <summary>
/// A prize from the town, and whether it has been handed over. Saved as "coin;||40#coin1=False", for example. The contents of a box are only
/// drawn when they are needed, so that reading a record with prizes in it doesn't use any random numbers.
/// </summary>
public sealed class GlobalEventRewardModel
{
    const char CLAIMED_TAG = '=';

    readonly string text;
    BaseGiftableResource? item;

    GlobalEventRewardModel(string text) => this.text = text;

    /// <summary>The prize itself; null if the text doesn't describe anything known.</summary>
    public BaseGiftableResource? reward => item ??= BaseResourceParser.CreateGiftableFromString(text, EconomySource.GlobalEventContribution, isSaved: true);

    public bool IsClaimed { get; private set; }

    /// <summary>The picture to show. For a box it depends only on the type, so the contents don't have to be drawn.</summary>
    public string? Picture => Box is { } sprite ? $"Box({sprite})" : reward?.GetMainImageForGift();

    /// <summary>The title over the box with the prize.</summary>
    public static string Title => Texts.Get("EVENTS/PERSONAL_EVENT");

    /// <summary>The amount; 1 for a box.</summary>
    public int Amount => Box is null && reward is { } gift ? gift.GetGiftAmount() : 1;

    string? Box => text.Split('@') is [_, var kind] && SaveText.Read(kind, out BundledRewardTypes type)
        ? BundledRewardDefinitionConfig.RecoverRemainingBundleDefinition(type)?.Split('@').ElementAtOrDefault(1) : null;

    public static GlobalEventRewardModel Parse(string text)
    {
        if (GlobalEventRewardPackage.ValidateType(text)) return GlobalEventRewardPackage.Parse(text);
        var parts = text.Split(CLAIMED_TAG);
        return new(parts[0]) { IsClaimed = parts.Length > 1 && bool.TryParse(parts[1], out var claimed) && claimed };
    }

    /// <returns>Whether the text begins like a prize.</returns>
    public static bool TryParse(string text, out GlobalEventRewardModel model)
    {
        model = Parse(text);
        return model.text.Split(';') is [var kind, _, ..] && SaveText.Read(kind, out BaseGiftableResourceFactory.BaseResroucesType _);
    }

    public string SaveToString() => $"{text}{CLAIMED_TAG}{IsClaimed}";

    /// <summary>Returns how many coins or how much experience the prize contains; 0 if it is something else.</summary>
    public int AmountOf(BaseGiftableResourceFactory.BaseResroucesType kind) => reward is { } gift && gift.rewardType == kind ? gift.GetGiftAmount() : 0;

    /// <summary>Gives the prize to the player.</summary>
    /// <param name="spawnParticle">Whether its icon flies to the counter from the middle of the screen. A box is opened instead.</param>
    public void CollectReward(bool updateCounterInstant, bool spawnParticle)
    {
        IsClaimed = true;
        if (reward is not { } gift) return;
        gift.Collect(updateCounterInstant);
        if (!spawnParticle && updateCounterInstant) return;
        if (gift is BundleGiftableResource) new PrizeBox(Title, Picture ?? "", [gift]) { WaitsForQuiet = true }.Unwrap();
        else gift.SpawnParticle(Engine.Current.Ui.CanvasSize / 2);
    }
}

/// <summary>Converts prizes from the format of old records, such as "Coin?150?False" or "Booster?2?True?3".</summary>
public static class GlobalEventRewardPackage
{
    enum GlobalEventRewardType { Default, Coin, Diamond, Medicine, Decoration, Booster, Luring, GoodieBox, SpecialBox, LootBox, Exp }

    public static bool ValidateType(string? text) => text?.Split('?') is [var kind, _, ..] && SaveText.Read(kind, out GlobalEventRewardType _);

    /// <summary>Converts the prize to the current format.</summary>
    public static GlobalEventRewardModel Parse(string text)
    {
        var parts = text.Split('?');
        _ = SaveText.Read(parts[0], out GlobalEventRewardType kind);
        _ = SaveText.Read(parts[1], out int amount);
        var (claimed, what) = (parts.ElementAtOrDefault(2), parts.ElementAtOrDefault(3));
        var item = kind switch
        {
            GlobalEventRewardType.Coin => $"coin;||{amount}#dynamic",
            GlobalEventRewardType.Diamond => $"diamond;||{amount}#dynamic",
            GlobalEventRewardType.Exp => $"exp;||{amount}#dynamic",
            GlobalEventRewardType.Medicine => $"medicine;||{amount}#{what}#dynamic",
            GlobalEventRewardType.Luring => $"medicine;||{amount}#{(string.IsNullOrEmpty(what) ? "RS" : what)}#dynamic",
            GlobalEventRewardType.Decoration => $"decoration;||{amount}#{what}#dynamic",
            GlobalEventRewardType.Booster => $"booster;||{amount}#{what}#dynamic",
            GlobalEventRewardType.GoodieBox => "bundle;||1@goodieBox",
            GlobalEventRewardType.SpecialBox => "bundle;||1@specialBox",
            GlobalEventRewardType.LootBox => "bundle;||1@premiumBox",
            _ => "",
        };
        return GlobalEventRewardModel.Parse($"{item}={claimed}");
    }
}
