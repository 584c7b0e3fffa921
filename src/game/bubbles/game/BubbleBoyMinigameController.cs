namespace Wendmoor.Bubbles;

/// <summary>
/// Chooses the prizes of a board. Most of them depend only on the player's id and level and on the number of games played, so that leaving and
/// coming back hardly changes them.
/// </summary>
public sealed class BubbleBoyMinigameController(BubbleBoyDatabase database, BubbleBoyDataSynchronizer synchronizer)
{
    internal const int FirstLevelWithBoosters = 8;
    const int MaxRecentLevels = 3, ManyMedicinesThreshold = 4, RawIngredientAmount = 3;

    /// <summary>The number of bubbles on a board.</summary>
    public const int randomizedSize = 7;

    /// <summary>
    /// A separate random generator, because it is seeded again for every board. Seeding the game's own generator would make the game predictable.
    /// </summary>
    readonly RandomGenerator seededRandom = new(0);

    readonly List<BubbleBoyReward> board = [];
    List<BubbleBoyReward> specials = [];
    List<MedicineDatabaseEntry> medicines = [], fillers = [];
    List<int> coins = [];

    static int Level => Game.Instance.gameState().GetHospitalLevel();

    /// <summary>Creates the prizes of a new board, in the order in which they are first shown.</summary>
    public IReadOnlyList<BubbleBoyReward> GenerateMinigame()
    {
        specials = GetListForFirstSpecialList();
        medicines = GetListForSecondMedicineList(Level);
        fillers = GetListForThirdFillersList(medicines);
        coins = [.. database.coinsReward];
        RandomizeRewards();
        return [.. board];
    }

    // Possible contents ---------------------------------------------------------------------------------------------------

    List<BubbleBoyReward> GetListForFirstSpecialList() =>
    [
        .. database.Decorations.Select(static decoration => new BubbleBoyRewardDecoration(decoration)),
        .. Level < FirstLevelWithBoosters
            ? []
            : GameData.Current.Boosters.boosters.Index().Where(static booster => booster.Item.canBuy)
                .Select(static booster => new BubbleBoyRewardBooster(booster.Index)),
        .. GetUnlocked(MedicineType.Special, Level).Select(static tool => new BubbleBoyRewardMedicine(tool.reference)),
    ];

    /// <summary>Returns the medicines that the player has unlocked most recently, except for vitamins.</summary>
    static List<MedicineDatabaseEntry> GetListForSecondMedicineList(int playerLevel)
    {
        var unlocked = MedicineDatabase.TypesMadeByMachines.Except([MedicineType.Vitamins]).SelectMany(type => GetUnlocked(type, playerLevel))
            .OrderByDescending(static medicine => medicine.minimumLevel).ToList();
        var levels = unlocked.Select(static medicine => medicine.minimumLevel).Distinct().ToArray();
        var levelCount = unlocked.Count >= ManyMedicinesThreshold ? MaxRecentLevels : MaxRecentLevels - 1;
        if (levels.Length > levelCount) unlocked.RemoveAll(medicine => medicine.minimumLevel < levels[levelCount - 1]);
        return unlocked;
    }

    static List<MedicineDatabaseEntry> GetListForThirdFillersList(List<MedicineDatabaseEntry> list) =>
        [
            .. Enumerable.Range(0, (int)MedicineType.BasePlant + 1).Append((int)MedicineType.Vitamins)
                .SelectMany(static type => GetUnlocked((MedicineType)type, Level)).Except(list)];

    static IEnumerable<MedicineDatabaseEntry> GetUnlocked(MedicineType type, int level) =>
        GameData.Current.Medicines.cures[(int)type].medicines.Where(medicine => medicine.minimumLevel != -2 && medicine.minimumLevel <= level)
            .OrderBy(static medicine => medicine.minimumLevel);

    // Drawing the contents ------------------------------------------------------------------------------------------------

    void RandomizeRewards()
    {
        board.Clear();
        seededRandom.Seed(Hash(CognitoEntry.UserID));
        // This random number depends only on the player's id, so the same choice is made for all of a player's boards.
        if (seededRandom.Below(100) < 85) AddWithSeed(1, AddRandomizedSpecialItemReward);
        else
        {
            AddWithSeed(2, BaseGameState.RandomNumber(100) < 90 ? AddRandomizedSpecialItemReward : AddRandomizedDiamondReward);
            AddWithSeed(3, AddRandomizedSpecialItemReward);
        }
        AddWithSeed(4, AddRandomizedMedicineRewardFromMedicineList);
        AddWithSeed(5, AddRandomizedMedicineRewardFromMedicineList);
        AddWithSeed(6, AddRandomizedMedicineRewardFromFrillersList);
        AddWithSeed(7, AddRandomizedMedicineRewardFromFrillersList);
        for (var id = 8; board.Count < randomizedSize; id++) AddWithSeed(id, AddRandomizedCoinsReward);
        for (var n = board.Count; n > 1; n--)
        {
            var otherIndex = BaseGameState.RandomNumber(n);
            (board[n - 1], board[otherIndex]) = (board[otherIndex], board[n - 1]);
        }
    }

    void AddWithSeed(int id, Action add)
    {
        RandomSettings(id);
        add();
    }

    void RandomSettings(int id) => seededRandom.Seed(unchecked(Hash(CognitoEntry.UserID) + id * 100 + synchronizer.data.totalEntries));

    // Unlike that of string.GetHashCode, this hash is the same in every run of the program. Otherwise, restarting the game would change most prizes.
    static int Hash(string? text)
    {
        var hash = 2166136261;
        foreach (var letter in text ?? "") hash = unchecked((hash ^ letter) * 16777619);
        return unchecked((int)hash);
    }

    void AddRandomizedSpecialItemReward()
    {
        if (TakeRandom(specials) is { } special) board.Add(special);
    }

    void AddRandomizedDiamondReward() => board.Add(new BubbleBoyRewardDiamond(BaseGameState.RandomNumber(100) switch { > 89 => 3, > 69 => 2, _ => 1 }));

    void AddRandomizedMedicineRewardFromMedicineList()
    {
        if (TakeRandom(medicines) is { } medicine) board.Add(new BubbleBoyRewardMedicine(medicine.reference));
    }

    void AddRandomizedMedicineRewardFromFrillersList()
    {
        if (TakeRandom(fillers) is { reference: var medicine })
            board.Add(new BubbleBoyRewardMedicine(medicine,
                medicine.type is MedicineType.BaseElixir or MedicineType.AdvancedElixir or MedicineType.BasePlant ? RawIngredientAmount : 1));
    }

    /// <summary>Adds a coin prize to the board. Only the first one can be the jackpot.</summary>
    void AddRandomizedCoinsReward()
    {
        var isLucky = BaseGameState.RandomNumber(100) < 11;
        if (coins.Remove(BubbleBoyDatabase.Jackpot) && isLucky)
        {
            board.Add(new BubbleBoyRewardCoin(BubbleBoyDatabase.Jackpot));
            return;
        }
        if (coins.Count == 0) coins = [.. database.coinsReward.Where(static amount => amount != BubbleBoyDatabase.Jackpot)];
        var index = seededRandom.Below(coins.Count);
        board.Add(new BubbleBoyRewardCoin(coins[index]));
        coins.RemoveAt(index);
    }

    T? TakeRandom<T>(List<T> list) where T : class
    {
        if (list.Count == 0) return null;
        var index = seededRandom.Below(list.Count);
        var taken = list[index];
        list.RemoveAt(index);
        return taken;
    }
}
