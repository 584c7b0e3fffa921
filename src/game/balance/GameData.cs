namespace Wendmoor.Balance;

/// <summary>What the game's data files say about medicines and numbers, read once in a run and the same in every scene.</summary>
public sealed class GameData
{
    static readonly PerRun<GameData> current = new(() => new GameData());

    public static GameData Current => current.Value;

    public TweakablesDefaultValuesObject Tweakables { get; } = TweakablesDefaultValuesObject.Read();
    public MedicineDatabase Medicines { get; } = MedicineDatabase.Read();
    public BoosterDatabase Boosters { get; } = Content.Read<BoosterDatabase>("economy/boosters.json");
}
