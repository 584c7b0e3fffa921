namespace Wendmoor.Garden;

/// <summary>The settings of the garden, from <c>content/economy/garden.json</c>.</summary>
/// <param name="unlockLevels">The level that opens each row.</param>
/// <param name="startRows">The number of rows that a new garden writes into the record.</param>
/// <param name="maxRegrowth">The number of harvests from one seed.</param>
/// <param name="harvestAmount">The number of herbs in one harvest.</param>
/// <param name="renewTime">How long it takes to prepare the ground, in seconds.</param>
/// <param name="refreshPlantsDuration">The number of seconds between two checks of open requests.</param>
public sealed record GardenNumbers(int[] unlockLevels, int rowWidth, int startRows, int maxRegrowth, int harvestAmount, float renewTime,
    float refreshPlantsDuration)
{
    static readonly PerRun<GardenNumbers> current = new(static () => Content.Read<GardenNumbers>("economy/garden.json"));

    public static GardenNumbers Current => current.Value;

    /// <summary>Returns the number of rows that a hospital of this level has.</summary>
    public int RowsAt(int level) => Array.FindIndex(unlockLevels, from => from > level) is >= 0 and var closed ? closed : unlockLevels.Length;
}
