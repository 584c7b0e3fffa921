using System.Numerics;

namespace Wendmoor.Map;

/// <summary>The construction site and the wrapped look that a type shows while it is built; all its types share one size.</summary>
public enum BuildDummyType
{
    DoctorRoom = 0, DiagnosticRoom = 1, ProductionDevice = 2, Hospital3xRoom = 3, HospitalVipRoom = 4, Hospital2xRoom = 5, NoDummy = 6,
    Decoration = 7, Can = 8, MaternityWaitingRoom = 9, BloodDiagnosticRoom = 10, MaternityLabourRoom = 11,
}

/// <summary>The tab of the build drawer.</summary>
public enum HospitalAreaInDrawer { Clinic = 0, Laboratory = 1, Patio = 2, MaternityClinic = 3, MaternityPatio = 4, Ignore = 20 }

/// <summary>How many of a type the player may own from a level on.</summary>
public readonly record struct ObjectLevelAmount(int Level, int Amount);

/// <summary>The behaviour that objects of a type get.</summary>
public sealed record RoomController(Type Kind, Func<RotatableObject> Make)
{
    public static RoomController Of<T>() where T : RotatableObject, new() => new(typeof(T), () => new T());

    public bool Is<T>() where T : RotatableObject => Kind.IsAssignableTo(typeof(T));
}

/// <summary>How people are in a machine.</summary>
/// <param name="Pose">The motion that they play there.</param>
/// <param name="Cures">They are well afterwards; else somebody only knows then what they have.</param>
public sealed record MachineWork(string Pose, bool Cures);

/// <summary>
/// What all objects of a type have in common. Nothing reads <see cref="spawnFromParent"/> yet, nor the three about collectables: rewards float over the
/// middle of whatever has some.
/// </summary>
public class BaseRoomInfo
{
    public string Tag { get; init; } = "Info";
    public bool multiple { get; init; }

    /// <summary>-1 for no limit.</summary>
    public int multipleMaxAmount { get; init; } = -1;

    /// <summary>In rising order of the level.</summary>
    public ObjectLevelAmount[] MaxAmountOnLVL { get; init; } = [];

    /// <summary>By <see cref="Rotation"/>.</summary>
    public ObjectTemplate[] Prefabs { get; set; } = [];
    public ObjectTemplate NorthPrefab => Prefabs[0];
    public ObjectTemplate EastPrefab => Prefabs[1];
    public ObjectTemplate SouthPrefab => Prefabs[2];
    public ObjectTemplate WestPrefab => Prefabs[3];

    public RoomController roomController { get; init; } = RoomController.Of<RotatableObject>();
    public BuildDummyType dummyType { get; init; } = BuildDummyType.NoDummy;
    public HospitalArea Area { get; init; } = HospitalArea.Ignore;
    public HospitalAreaInDrawer DrawerArea { get; init; } = HospitalAreaInDrawer.Ignore;

    public bool UsesCollectables { get; init; }
    public Vector3[] CollectablesPositions { get; init; } = [];

    /// <summary>None, or one for each rotation.</summary>
    public Vector3[] CollectablesOffsets { get; init; } = [];

    /// <summary>What happens to people in its machine; null for a room without one.</summary>
    public virtual MachineWork? MachineWork => null;

    /// <summary>
    /// The key of what the type still waits for, and null once it works. What waits is coming soon: the drawer names no price. Whoever
    /// builds the feature switches it on here, in the type's own class.
    /// </summary>
    public virtual string? WaitsFor => null;

    /// <summary>Fills its page in the info popup; null for a type that has none.</summary>
    public virtual Action<InfoPopUp>? InfoPage => null;

    /// <summary>A further page of the info popup that only this type has.</summary>
    public virtual OwnInfoTab? OwnInfoTab => null;

    /// <summary>The arrows of the page lead to others of the same kind.</summary>
    public virtual InfoType? InfoType => null;

    /// <summary>The sound that answers a tap on one that works, by the name that it has in src/art/sound.</summary>
    public string tapSound { get; init; } = "ButtonClick2";

    public bool availableInVisitingMode { get; init; }
    public bool spawnFromParent { get; init; }

    /// <summary>The room that needs this one.</summary>
    public BaseRoomInfo? depeningRoom { get; set; }

    /// <summary>How many the player may own at a level.</summary>
    public int GetMaxAmountOnLvl(int level)
    {
        var amount = 0;
        foreach (var step in MaxAmountOnLVL)
        {
            if (step.Level > level) break;
            amount = step.Amount;
        }
        return amount;
    }
}

/// <summary>What players have for good of a type that is used rather than built.</summary>
public enum Possession { None, Ready, InUse }

/// <summary>A type that can be bought.</summary>
public class ShopRoomInfo : BaseRoomInfo
{
    /// <summary>In coins; <see cref="costInDiamonds"/> counts when this isn't above 0.</summary>
    public int cost { get; init; }
    public int costInDiamonds { get; init; }

    /// <summary>Costs nothing, as what a hospital can't begin without.</summary>
    public bool isFree { get; init; }

    /// <summary>In coins, for each one after the first; the usual cost when there is none.</summary>
    public int? costOfLaterOnes { get; init; }

    /// <summary>Those that count for the price of the next one.</summary>
    public virtual int Owned => BaseGameState.BuildedObjects.GetValueOrDefault(Tag);

    /// <summary>What one more costs; of no meaning for what costs diamonds.</summary>
    /// <param name="owned">Without the one that is being bought.</param>
    public virtual int PriceInCoins(int owned) => owned > 0 ? costOfLaterOnes ?? cost : cost;

    /// <summary>Whether the player has it already and may use it for nothing, in a part of the hospital.</summary>
    public virtual Possession PossessionIn(HospitalArea area) => Possession.None;

    public int unlockLVL { get; init; } = 2;

    /// <summary>The player's level by which it opens: each house has its own, and what both sell goes by the hospital's.</summary>
    public int CurrentLevel => Game.Instance.gameState() is var player && DrawerArea == HospitalAreaInDrawer.MaternityClinic
        ? player.GetMaternityLevel() : player.GetHospitalLevel();

    /// <summary>The term that names what must stand first; null when nothing is missing.</summary>
    public virtual string? Requires => null;
    public float buildTimeSeconds { get; init; }

    /// <summary>Players put up several in a row, so the drawer comes back after each.</summary>
    public bool comesInRows { get; init; }

    /// <summary>Its construction can be finished at once for nothing, as that of each hospital's first buildings.</summary>
    public bool finishesFree { get; init; }

    /// <summary>Its work can be finished at once for nothing while the tutorial shows how.</summary>
    public bool lessonIsFree { get; init; }

    public int buildXPReward { get; init; } = 3;

    // Names of pictures, and terms.
    public string ShopImage { get => field ?? Tag; init; }
    public string? DynamicShopImage { get; init; }
    public string ShopTitle { get; init; } = "";
    public string ShopDescription { get; init; } = "";
    public string InfoDescription { get; init; } = "";
    public int SubTabNumber { get; init; }

    /// <summary>The ground that it takes, a class of content/map/footprints.json; null for a type that stands there itself, with walls of its own.</summary>
    public string? footprintClass { get; init; }

    /// <summary>How its walls and its floor look; null where the ground says that for all that stand on it, or has no walls.</summary>
    public WallType? walls { get; init; }

    public RoomColor roomColor { get; init; }

    public enum RoomColor { Rose, BlueOrchid, Sunflower, Lavneder, Tulip }
}

/// <summary>A registered type: the engine ids of its four rotations and its record.</summary>
public sealed class Rotations(int[] ids, BaseRoomInfo info)
{
    public int[] rot => ids;
    public BaseRoomInfo infos => info;
    public int this[Rotation rotation] => ids[(int)rotation];
    public int this[int rotation] => ids[rotation];
}
