namespace Wendmoor.Garden;

/// <summary>The settings of the garden, from <c>content/economy/garden.json</c>.</summary>
/// <param name="unlockLevels">The level at which each row opens.</param>
/// <param name="startRows">The minimum number of rows in a save, even if fewer are open.</param>
/// <param name="maxRegrowth">The number of harvests that one seed gives before the soil is exhausted.</param>
/// <param name="harvestAmount">The number of herbs in one harvest.</param>
/// <param name="renewTime">How long it takes to prepare the ground, in seconds.</param>
/// <param name="refreshPlantsDuration">The number of seconds between two checks of the requests for help in the cloud tables.</param>
public sealed record GardenSettings(int[] unlockLevels, int rowWidth, int startRows, int maxRegrowth, int harvestAmount, float renewTime,
    float refreshPlantsDuration)
{
    static readonly PerRun<GardenSettings> current = new(static () => Content.Read<GardenSettings>("economy/garden.json"));

    public static GardenSettings Current => current.Value;

    public int CountOpenRows(int level) =>
        Array.FindIndex(unlockLevels, unlockLevel => unlockLevel > level) is >= 0 and var firstClosedRow ? firstClosedRow : unlockLevels.Length;
}
