using System.Globalization;
using System.Numerics;
using static Wendmoor.Balance.BaseResourceSpriteData;

namespace Wendmoor.Balance;

/// <summary>
/// The kinds of prizes, the best first. Tools count as medicines here, but <see cref="BubbleBoyReward.Compare"/> ranks them above decorations.
/// </summary>
public enum BubbleBoyPrizeType { Diamond = 0, Decoration = 1, Booster = 2, Medicine = 3, Coin = 4 }

/// <summary>
/// A prize in the bubble boy's game. Packs in the shop can also contain such prizes. <see cref="ContainedReward"/> is the actual reward, which is
/// added to the player's possessions and shown as a flying icon.
/// </summary>
public abstract class BubbleBoyReward(BubbleBoyPrizeType rewardType, int amount)
{
    public BubbleBoyPrizeType rewardType { get; } = rewardType;
    public int amount { get; private set; } = amount;

    public string? sprite => ContainedReward?.GetMainImageForGift();

    public bool collected { get; private set; }

    /// <summary>
    /// The time at which the prize expires, in seconds since 1970; 0 until it has been won. Friends only see prizes that haven't expired.
    /// </summary>
    public int expireTime { get; set; }

    /// <summary>The source of the prize, for analytics reports.</summary>
    protected virtual EconomySource Source => EconomySource.BubbleBoy;

    /// <summary>The reward that is given, or null if the prize refers to something that doesn't exist.</summary>
    public abstract BaseGiftableResource? ContainedReward { get; }

    public virtual void Collect(float delay)
    {
        if (amount > 0) ContainedReward?.Collect(updateCounter: false);
        collected = true;
    }

    /// <summary>Shows the prize as an icon that flies from a point on the canvas to its counter or button. Called after <see cref="Collect"/>.</summary>
    public virtual void SpawnParticle(Vector2 startPoint, float delay)
    {
        if (amount > 0) ContainedReward?.SpawnParticle(startPoint, delay);
    }

    public virtual string GetName() => ContainedReward is { } reward ? Texts.Get(reward.GetLocalizationKey()) : "";
    public virtual bool IsAccesibleByPlayer() => true;
    public void SetAmount(int amount) => this.amount = amount;
    public int GetAmount() => amount;
    public bool IsExpired() => expireTime < (int)ServerTime.getTime();

    // Saving --------------------------------------------------------------------------------------------------------------

    /// <summary>Returns a string such as "BubbleBoyRewardMedicine;900;Syrop(3)", which doesn't contain the amount.</summary>
    public virtual string SaveToString() =>
        SaveText.Join(';', GetType().Name, Checkers.CheckedAmount(expireTime, min: 0, max: int.MaxValue, "BubbleBoyReward expireTime: "));

    public static BubbleBoyReward? Read(string? text)
    {
        if ((text ?? "").Split(';') is not [var kind, var time, .. var more] || !SaveText.TryParse(time, out int expireTime)) return null;
        var item = more.FirstOrDefault() ?? "";
        BubbleBoyReward? reward = kind switch
        {
            nameof(BubbleBoyRewardCoin) => new BubbleBoyRewardCoin(amount: 0),
            nameof(BubbleBoyRewardDiamond) => new BubbleBoyRewardDiamond(amount: 0),
            nameof(BubbleBoyRewardBooster) when SaveText.TryParse(item, out int booster) => new BubbleBoyRewardBooster(booster, amount: 0),
            nameof(BubbleBoyRewardDecoration) => new BubbleBoyRewardDecoration(GameData.Current.ObjectInfos.Find(item), amount: 0),
            nameof(BubbleBoyRewardMedicine) when MedicineRef.Parse(item) is { } medicine => new BubbleBoyRewardMedicine(medicine, amount: 0),
            _ => null,
        };
        if (reward is not null) reward.expireTime = expireTime;
        return reward;
    }

    // Comparing prizes ----------------------------------------------------------------------------------------------------

    bool IsTool => this is BubbleBoyRewardMedicine { medicine.type: MedicineType.Special };

    /// <summary>Compares two prizes. The order from best to worst is diamonds, tools, decorations, boosters, medicines and coins.</summary>
    /// <returns>1 if the left prize is at least as good, otherwise -1.</returns>
    public static int Compare(BubbleBoyReward left, BubbleBoyReward right)
    {
        if (left.IsTool) return right.rewardType == BubbleBoyPrizeType.Diamond ? -1 : 1;
        if (right.IsTool) return left.rewardType == BubbleBoyPrizeType.Diamond ? 1 : -1;
        return left.rewardType <= right.rewardType ? 1 : -1;
    }

    public static bool operator <(BubbleBoyReward left, BubbleBoyReward right) => Compare(left, right) < 0;
    public static bool operator >(BubbleBoyReward left, BubbleBoyReward right) => Compare(left, right) > 0;

    protected string Describe(string details = "") => string.Create(CultureInfo.InvariantCulture, $"{{type: {GetType().Name}, {details}amount: {amount}}}");
    public override string ToString() => Describe();
}

public class BubbleBoyRewardCoin(int amount) : BubbleBoyReward(BubbleBoyPrizeType.Coin, amount)
{
    public override BaseGiftableResource ContainedReward => new SoftCurrencyGiftableResource(amount, SpriteType.dynamic, Source);
}

public class BubbleBoyRewardDiamond(int amount) : BubbleBoyReward(BubbleBoyPrizeType.Diamond, amount)
{
    public override BaseGiftableResource ContainedReward => new HardCurrencyGiftableResource(amount, SpriteType.dynamic, Source);
}

public class BubbleBoyRewardBooster(int boosterID, int amount = 1) : BubbleBoyReward(BubbleBoyPrizeType.Booster, amount)
{
    public int GetBoosterID() => boosterID;
    public override BaseGiftableResource? ContainedReward =>
        boosterID >= 0 && boosterID < GameData.Current.Boosters.boosters.Length ? new BoosterResource(boosterID, amount, SpriteType.dynamic, Source) : null;
    public override string SaveToString() =>
        SaveText.Join(';', base.SaveToString(), Checkers.CheckedAmount(boosterID, min: 0, max: int.MaxValue, "BubbleBoyReward boosterId: "));
    public override string ToString() => Describe($"boosterId: {boosterID}, ");
}

public class BubbleBoyRewardDecoration(ShopRoomInfo? decoration, int amount = 1) : BubbleBoyReward(BubbleBoyPrizeType.Decoration, amount)
{
    public ShopRoomInfo? GetShopRoomInfo() => decoration;
    public override BaseGiftableResource? ContainedReward =>
        decoration is null ? null : new DecorationGiftableResource(decoration, amount, SpriteType.dynamic, Source);
    public override string SaveToString() =>
        SaveText.Join(';', base.SaveToString(), Checkers.CheckedNullOrEmpty(decoration?.Tag, "BubbleBoyRewardDecoration tag: "));
    public override string ToString() => Describe($"name: {GetName()}, ");
}

public class BubbleBoyRewardMedicine(MedicineRef medicine, int amount = 1) : BubbleBoyReward(BubbleBoyPrizeType.Medicine, amount)
{
    public MedicineRef medicine { get; } = medicine;
    public override BaseGiftableResource ContainedReward => new MedicineResourceGiftableResource(medicine, amount, SpriteType.dynamic, Source);
    public override bool IsAccesibleByPlayer() => Game.Instance.gameState().GetHospitalLevel() >= medicine.Entry.minimumLevel;
    public override string SaveToString() => SaveText.Join(';', base.SaveToString(), medicine);
    public override string ToString() => Describe($"medicine_name: {GetName()}, ");
}
