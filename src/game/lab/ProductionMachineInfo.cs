namespace Wendmoor.Lab;

/// <summary>One level of a storage building.</summary>
/// <param name="UpgradeCost">The price of the next level, in coins.</param>
/// <param name="CollectionRate">The panacea collector's base rate, in units per hour.</param>
public sealed record StorageLevelAmount(int Level, int Amount, int UpgradeCost = 0, int UpgradeExp = 10, int CollectionRate = 0, int VisualLevel = 1);

/// <summary>A type of storage building in the laboratory, from content/economy/laboratory-stores.json.</summary>
public class ProductionMachineInfo : BaseRoomInfo
{
    public required string BuildingName { get; init; }
    public string Description { get; init; } = "";

    /// <summary>For each look of the building, the first level at which it has this look.</summary>
    public int[] VisualLevels { get; init; } = [];

    /// <summary>The levels, beginning with level 0. Empty if the capacity is calculated by a formula.</summary>
    public StorageLevelAmount[] Levels { get; init; } = [];

    /// <summary>Converts a fill level, given as a fraction, to a step of the gauge, from 0 to 4.</summary>
    public static int GetIndicatorForPercent(float percent) => (int)MathF.Floor(MathF.Min(percent, 1) * 100) switch
    {
        > 99 => 4,
        > 64 => 3,
        > 34 => 2,
        > 9 => 1,
        _ => 0,
    };
}

public sealed class LaboratoryStores
{
    public sealed class StorageInfo : ProductionMachineInfo
    {
        public StorageInfo()
        {
            Tag = ElixirStorage.ObjectTag;
            Area = HospitalArea.Laboratory;
            roomController = RoomController.Of<ElixirStorage>();
            tapSound = "ElixirSelect";
        }
    }

    public sealed class TankInfo : ProductionMachineInfo
    {
        public TankInfo()
        {
            Tag = ElixirTank.ObjectTag;
            Area = HospitalArea.Laboratory;
            roomController = RoomController.Of<ElixirTank>();
            tapSound = "ElixirSelect";
        }
    }

    public sealed class PanaceaCollectorInfo : ProductionMachineInfo
    {
        public PanaceaCollectorInfo()
        {
            Tag = PanaceaCollector.ObjectTag;
            Area = HospitalArea.Laboratory;
            roomController = RoomController.Of<PanaceaCollector>();
        }
    }

    public required StorageInfo storage { get; init; }
    public required TankInfo tank { get; init; }
    public required PanaceaCollectorInfo panaceaCollector { get; init; }

    public ProductionMachineInfo? Find(string tag) => tag switch
    {
        ElixirStorage.ObjectTag => storage,
        ElixirTank.ObjectTag => tank,
        _ => tag == panaceaCollector.Tag ? panaceaCollector : null,
    };
}
