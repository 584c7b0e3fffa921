using Wendmoor.Lab;

namespace Wendmoor.Balance;

/// <summary>
/// The contents of the main data files for the economy, such as those about medicines, rooms and rewards. They are read once per run, in the
/// background, because this takes a noticeable amount of time. <see cref="StartReading"/> starts reading them early.
/// </summary>
public sealed class GameData
{
#pragma warning disable RS0030 // This only reads files, and the code that needs them has to wait for them.
    static readonly PerRun<Task<GameData>> readTask = new(() => Task.Run(() => new GameData()));
#pragma warning restore RS0030

    public static GameData Current => readTask.Value.GetAwaiter().GetResult();

    public static void StartReading() => _ = readTask.Value;

    public TweakablesDefaultValuesObject Tweakables { get; } = TweakablesDefaultValuesObject.Read();
    public MedicineDatabase Medicines { get; } = MedicineDatabase.Read();
    public BoosterDatabase Boosters { get; } = Content.Read<BoosterDatabase>("economy/boosters.json");
    public MasteryTable Mastery { get; } = Content.Read<MasteryTable>("economy/mastery.json");
    public BundledRewardDefinitionDefaults BundledRewards { get; } = Content.Read<BundledRewardDefinitionDefaults>("economy/reward-boxes.json");
    public LevelUpGifts LevelUpGifts { get; } = Content.Read<LevelUpGifts>("economy/level-up-gifts.json");

    public IAPSpecialPack[] SpecialPacks { get; } = Content.Read<IAPSpecialPack.Database>("economy/special-packs.json").specialPacks;
    public SuperBundleManager.SuperBundleLocalData[] SuperBundles { get; } =
        Content.Read<SuperBundleManager.SuperBundleLocalDatabase>("economy/super-bundles.json").localBundles;

    public SignsAndFlags SignsAndFlags { get; } = Content.Read<SignsAndFlags>("economy/signs-and-flags.json");

    public LaboratoryStores LaboratoryStores { get; } = Content.Read<LaboratoryStores>("economy/laboratory-stores.json");

    public DrawerDatabase ObjectInfos { get; } = DrawerDatabase.Read();
}
