namespace Wendmoor.Garden;

/// <summary>How the garden grows: <c>content/economy/garden.json</c>.</summary>
/// <param name="unlockLevels">The level that opens each row.</param>
/// <param name="startRows">So many a new garden writes into the record.</param>
/// <param name="maxRegrowth">Harvests of one seed.</param>
/// <param name="harvestAmount">Herbs of one harvest.</param>
/// <param name="renewTime">In seconds, for ground that must be made ready first.</param>
/// <param name="refreshPlantsDuration">Seconds between two looks at the player's own pleas.</param>
public sealed record GardenNumbers(int[] unlockLevels, int rowWidth, int startRows, int maxRegrowth, int harvestAmount, float renewTime,
    float refreshPlantsDuration)
{
    static readonly PerRun<GardenNumbers> current = new(static () => Content.Read<GardenNumbers>("economy/garden.json"));

    public static GardenNumbers Current => current.Value;

    /// <summary>Rows that a hospital of this level has.</summary>
    public int RowsAt(int level) => Array.FindIndex(unlockLevels, from => from > level) is >= 0 and var closed ? closed : unlockLevels.Length;
}
