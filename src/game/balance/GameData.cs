using Wendmoor.Drawer;

namespace Wendmoor.Balance;

/// <summary>What the game's data files say about medicines and numbers, read once in a run and the same in every scene.</summary>
public sealed class GameData
{
    static readonly PerRun<GameData> current = new(() => new GameData());

    public static GameData Current => current.Value;

    public TweakablesDefaultValuesObject Tweakables { get; } = TweakablesDefaultValuesObject.Read();
    public MedicineDatabase Medicines { get; } = MedicineDatabase.Read();
    public BoosterDatabase Boosters { get; } = Content.Read<BoosterDatabase>("economy/boosters.json");
    public BundledRewardDefinitionDefaults BundledRewards { get; } = Content.Read<BundledRewardDefinitionDefaults>("economy/reward-boxes.json");
    public LevelUpGifts LevelUpGifts { get; } = Content.Read<LevelUpGifts>("economy/level-up-gifts.json");

    public LaboratoryStores LaboratoryStores { get; } = Content.Read<LaboratoryStores>("economy/laboratory-stores.json");

    /// <summary>What the build drawer sells.</summary>
    public DrawerDatabase Shop { get; } = DrawerDatabase.Read();
}
