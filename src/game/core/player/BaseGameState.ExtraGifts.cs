using System.Numerics;
using static Wendmoor.Balance.BalanceableFactory;

namespace Wendmoor.Core;

// Everyday actions, such as harvesting a plant, sometimes give the player a bonus: a tool for upgrading the storages or, at higher levels, a shovel.
public abstract partial class BaseGameState
{
    /// <summary>Where a random tool or shovel comes from. The chance of a shovel depends on this.</summary>
    public enum DrawShovelSource { Standard, GoodieBox1, GoodieBox2, GoodieBox3, VIPBox, EpidemyBox, TreasureChest, DailyQuest }

    const int FirstLevelWithGifts = 3, LastLevelWithoutShovels = 14;

    static readonly MedicineRef Shovel = new(MedicineType.Special, 3);

    readonly BalanceableInt storageMin = CreateStorageToolsMinRangeBalanceable(), storageMax = CreateStorageToolsMaxRangeBalanceable();
    readonly BalanceableInt tankMin = CreateTankToolsMinRangeBalanceable(), tankMax = CreateTankToolsMaxRangeBalanceable();
    readonly Dictionary<DrawShovelSource, BalanceableFloat> shovelChances = new()
    {
        [DrawShovelSource.Standard] = CreateShovelDrawChanceBalanceable(),
        [DrawShovelSource.GoodieBox1] = CreateShovelDrawFromGoodieBox1Balanceable(),
        [DrawShovelSource.GoodieBox2] = CreateShovelDrawFromGoodieBox2Balanceable(),
        [DrawShovelSource.GoodieBox3] = CreateShovelDrawFromGoodieBox3Balanceable(),
        [DrawShovelSource.VIPBox] = CreateShovelDrawFromVIPBalanceable(),
        [DrawShovelSource.EpidemyBox] = CreateShovelDrawFromEpidemyBoxBalanceable(),
        [DrawShovelSource.TreasureChest] = CreateShovelDrawFromTreasureChestBalanceable(),
    };

    readonly ExtraGiftCounter storageGiftCounter, tankGiftCounter;

    protected BaseGameState()
    {
        storageGiftCounter = new ExtraGiftCounter(() => (storageMin.GetBalancedValue(), storageMax.GetBalancedValue()), tools: [0, 1, 2]);
        tankGiftCounter = new ExtraGiftCounter(() => (tankMin.GetBalancedValue(), tankMax.GetBalancedValue()), tools: [4, 5, 6]);
    }

    public int ActionsCounterForExtraGiftStorage { get => storageGiftCounter.ActionCount; set => storageGiftCounter.ActionCount = value; }
    public int ActionsCounterForExtraGiftTank { get => tankGiftCounter.ActionCount; set => tankGiftCounter.ActionCount = value; }

    /// <summary>Counts an everyday action, and gives the player a bonus if one is due. Does nothing at the lowest levels.</summary>
    /// <param name="position">Where on the map the bonus appears.</param>
    public void UpdateExtraGift(Vector3 position, bool isDoctor, SpecialItemTarget target)
    {
        if (hospitalLevel < FirstLevelWithGifts) return;
        if (target is SpecialItemTarget.Storage or SpecialItemTarget.All) storageGiftCounter.ActionCount++;
        if (target is SpecialItemTarget.Tank or SpecialItemTarget.All) tankGiftCounter.ActionCount++;
        storageGiftCounter.PickThresholdIfNeeded(this, ElixirStore);
        tankGiftCounter.PickThresholdIfNeeded(this, ElixirTank);
        if (!storageGiftCounter.IsDue && !tankGiftCounter.IsDue) return;

        var gift = !tankGiftCounter.IsDue ? GetRandomSpecial(SpecialItemTarget.Storage)
            : !storageGiftCounter.IsDue ? GetRandomSpecial(SpecialItemTarget.Tank)
            : GetRandomSpecial(DrawShovelSource.Standard);
        AddExtraGift(gift, position, isDoctor);

        var giftTarget = gift.GetSpecialItemTarget();
        if (giftTarget != SpecialItemTarget.Tank) storageGiftCounter.Restart(this, ElixirStore);
        if (giftTarget != SpecialItemTarget.Storage) tankGiftCounter.Restart(this, ElixirTank);
        // An action that has earned a tool for the medicine storage doesn't count towards the next tool for the elixir tank, and vice versa.
        if (target is not SpecialItemTarget.All) return;
        if (giftTarget == SpecialItemTarget.Storage) tankGiftCounter.ActionCount--;
        if (giftTarget == SpecialItemTarget.Tank) storageGiftCounter.ActionCount--;
    }

    public void AddExtraGift(MedicineRef extraMedicine, Vector3 position, bool isDoctor) =>
        Give(new Gift(extraMedicine, 1) { Delay = 0.5f, MapPosition = position }, EconomySource.BonusItem);

    /// <summary>Returns either a shovel or a random upgrade tool. If the target is the storage or the tank, the tool is for that building.</summary>
    public MedicineRef GetRandomSpecial(SpecialItemTarget target)
    {
        var tools = SortByAmountHeld(target switch
        {
            SpecialItemTarget.Storage => storageGiftCounter.Tools,
            SpecialItemTarget.Tank => tankGiftCounter.Tools,
            _ => [.. storageGiftCounter.Tools, .. tankGiftCounter.Tools],
        });
        if (target is SpecialItemTarget.GlobalEvent)
        {
            if (Game.Instance.gameState().GetHospitalLevel() > 15) return Shovel;
        }
        else if (target is SpecialItemTarget.Storage && ElixirStore is { actualLvl: 1 } || target is SpecialItemTarget.Tank && ElixirTank is { actualLvl: 1 })
            return PickForBeginner(tools, count: 3);
        else if (TryToDrawShovel(DrawShovelSource.Standard) is { } shovel) return shovel;

        if (GetCureCount(tools[0]) == GetCureCount(tools[2])) return tools[RandomNumber(3)];
        return RandomFloat(0, 1) switch { < 0.36f => tools[2], < 0.70f => tools[1], _ => tools[0] };
    }

    /// <summary>Returns a shovel, or a random tool for upgrading the storage or the tank. The chance of a shovel depends on the source.</summary>
    public MedicineRef GetRandomSpecial(DrawShovelSource drawShovelSource)
    {
        var tools = SortByAmountHeld([.. storageGiftCounter.Tools, .. tankGiftCounter.Tools]);
        if (ElixirStore is { actualLvl: 1 } && ElixirTank is { actualLvl: 1 }) return PickForBeginner(tools, count: 6);
        if (TryToDrawShovel(drawShovelSource) is { } shovel) return shovel;
        if (GetCureCount(tools[0]) == GetCureCount(tools[5])) return tools[RandomNumber(6)];
        return tools[RandomFloat(0, 1) switch { < 0.20f => 5, < 0.38f => 4, < 0.55f => 3, < 0.71f => 2, < 0.86f => 1, _ => 0 }];
    }

    public MedicineRef? TryToDrawShovel(DrawShovelSource drawShovelSource)
    {
        if (hospitalLevel <= LastLevelWithoutShovels) return null;
        if (drawShovelSource is DrawShovelSource.DailyQuest) return Shovel;
        var chance = shovelChances.GetValueOrDefault(drawShovelSource, shovelChances[DrawShovelSource.Standard]);
        return RandomNumber(1_000_000) < chance.GetBalancedValue() * 1_000_000 ? Shovel : null;
    }

    // The first upgrade needs one of each tool, so a tool that the player lacks comes first.
    MedicineRef PickForBeginner(List<MedicineRef> tools, int count) => GetCureCount(tools[0]) == 0 ? tools[0] : tools[RandomNumber(count)];

    List<MedicineRef> SortByAmountHeld(IReadOnlyList<int> tools) =>
        [.. tools.Select(static id => new MedicineRef(MedicineType.Special, id)).OrderBy(GetCureCount)];
}
