namespace Wendmoor.TownEvents;

/// <summary>
/// A prize of the town, and whether it was handed over: "coin;||40#coin1=False". What a box holds is drawn only when somebody asks for it, so
/// that a record which lists prizes throws no dice.
/// </summary>
public sealed class GlobalEventRewardModel
{
    const char CLAIMED_TAG = '=';

    readonly string text;
    BaseGiftableResource? item;

    GlobalEventRewardModel(string text) => this.text = text;

    /// <summary>Null for a text that names nothing we know.</summary>
    public BaseGiftableResource? reward => item ??= BaseResourceParser.CreateGiftableFromString(text, EconomySource.GlobalEventContribution, isSaved: true);

    public bool IsClaimed { get; private set; }

    /// <summary>The picture to show. A box is known by its kind: looking at it throws no dice.</summary>
    public string? Picture => Box is { } sprite ? $"Box({sprite})" : reward?.GetMainImageForGift();

    /// <summary>What stands over its box.</summary>
    public static string Title => Texts.Get("EVENTS/PERSONAL_EVENT");

    /// <summary>How many there are; a box is one.</summary>
    public int Amount => Box is null && reward is { } gift ? gift.GetGiftAmount() : 1;

    string? Box => text.Split('@') is [_, var kind] && SaveText.Read(kind, out BundledRewardTypes type)
        ? BundledRewardDefinitionConfig.RecoverRemainingBundleDefinition(type)?.Split('@').ElementAtOrDefault(1) : null;

    public static GlobalEventRewardModel Parse(string text)
    {
        if (GlobalEventRewardPackage.ValidateType(text)) return GlobalEventRewardPackage.Parse(text);
        var parts = text.Split(CLAIMED_TAG);
        return new(parts[0]) { IsClaimed = parts.Length > 1 && bool.TryParse(parts[1], out var claimed) && claimed };
    }

    /// <returns>Whether it begins as a prize must.</returns>
    public static bool TryParse(string text, out GlobalEventRewardModel model)
    {
        model = Parse(text);
        return model.text.Split(';') is [var kind, _, ..] && SaveText.Read(kind, out BaseGiftableResourceFactory.BaseResroucesType _);
    }

    public string SaveToString() => $"{text}{CLAIMED_TAG}{IsClaimed}";

    /// <summary>How many coins, or how much experience, it pays; 0 when it is something else.</summary>
    public int AmountOf(BaseGiftableResourceFactory.BaseResroucesType kind) => reward is { } gift && gift.rewardType == kind ? gift.GetGiftAmount() : 0;

    /// <summary>Gives it to the player.</summary>
    /// <param name="spawnParticle">Its icon flies there from the middle of the screen; a box opens instead.</param>
    public void CollectReward(bool updateCounterInstant, bool spawnParticle)
    {
        IsClaimed = true;
        if (reward is not { } gift) return;
        gift.Collect(updateCounterInstant);
        if (!spawnParticle && updateCounterInstant) return;
        if (gift is BundleGiftableResource) new PrizeBox(Title, Picture ?? "", [gift]) { IsPatient = true }.Unwrap();
        else gift.SpawnParticle(Engine.Current.Ui.CanvasSize / 2);
    }
}

/// <summary>How old records wrote the same prizes: "Coin?150?False", "Booster?2?True?3".</summary>
public static class GlobalEventRewardPackage
{
    enum GlobalEventRewardType { Default, Coin, Diamond, Medicine, Decoration, Booster, Luring, GoodieBox, SpecialBox, LootBox, Exp }

    public static bool ValidateType(string? text) => text?.Split('?') is [var kind, _, ..] && SaveText.Read(kind, out GlobalEventRewardType _);

    /// <summary>The same prize as it is written today.</summary>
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
