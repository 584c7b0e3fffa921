using System.Numerics;

namespace Wendmoor.Core;

// The player receives the gifts of a level at the moment of reaching it, so that none are lost if the program ends. The icons that fly to the
// counters after the celebration are only an animation.
public abstract partial class BaseGameState
{
    const int FirstLevelWithPanacea = 3, LastLevelInTable = 49;

    readonly List<(int Level, Gift Gift)> giftsToShow = [];
    readonly List<(int Level, BaseGiftableResource Gift)> extraGiftsToShow = [];

    /// <summary>Gifts that the player already owns, but whose icons are still waiting to fly to the counters.</summary>
    public IEnumerable<Gift> GiftsToShow => giftsToShow.Select(static entry => entry.Gift);

    /// <inheritdoc cref="GiftsToShow"/>
    public IEnumerable<BaseGiftableResource> ExtraGiftsToShow => extraGiftsToShow.Select(static entry => entry.Gift);

    /// <summary>Returns the fixed gifts for reaching a level in the hospital. The maternity ward has its own.</summary>
    public static IReadOnlyList<Gift> GetHospitalLevelGifts(int level)
    {
        if (level > LastLevelInTable)
            return level % 3 == 0
                ? [new Gift(ResourceType.Diamonds, BundleManager.GetDiamondAmountPerLevelUpAfter50())]
                : [new Gift(ResourceType.Coin, (int)MathF.Ceiling(BundleManager.GetGoldFactorForLevelUpRewardAfter50() * level))];
        return GameData.Current.LevelUpGifts.GetGift(level).Gifts;
    }

    /// <summary>Called once for each level gained.</summary>
    protected void GrantLevelGifts()
    {
        var level = Level;
        if (level >= FirstLevelWithPanacea) PanaceaCollector?.SetPanaceaFull(forLvlUp: true);
        foreach (var gift in GetLevelGifts(level))
        {
            giftsToShow.Add((level, gift));
            if (gift.Medicine is { } medicine) AddResource(medicine, gift.Amount, canExceedLimit: true, EconomySource.LevelUpGift);
            else AddResource(gift.Type, gift.Amount, EconomySource.LevelUpGift, updateCounter: false);
        }
        if (GetExtraLevelGift(level) is not { } extra) return;
        extra.Collect(updateCounter: false);
        extraGiftsToShow.Add((level, extra));
    }

    /// <summary>Returns the additional gift of a level; null if it has none. The gift may be random, so each call may return a different one.</summary>
    protected virtual BaseGiftableResource? GetExtraLevelGift(int level) => null;

    /// <summary>Shows the gifts for new levels as icons that fly to their counters.</summary>
    /// <param name="getPosition">Returns the position on the canvas where the celebration shows a gift.</param>
    /// <param name="upToLevel">The level that was celebrated. The gifts of later levels wait for their own celebration.</param>
    public void GiveLevelUpGifts(Func<Gift, Vector2?>? getPosition = null, int upToLevel = int.MaxValue)
    {
        var delay = 0.5f;
        foreach (var (_, gift) in giftsToShow.Where(entry => entry.Level <= upToLevel))
        {
            Display.FlyToCounter(gift with { Delay = delay, CanvasPosition = getPosition?.Invoke(gift) }, () => UpdateCounter(gift.Type, gift.Amount));
            delay += 0.5f;
        }
        foreach (var (_, extra) in extraGiftsToShow.Where(entry => entry.Level <= upToLevel))
        {
            extra.SpawnParticle(Engine.Current.Ui.CanvasSize / 2, delay);
            delay += 0.5f;
        }
        giftsToShow.RemoveAll(entry => entry.Level <= upToLevel);
        extraGiftsToShow.RemoveAll(entry => entry.Level <= upToLevel);
    }
}
