using System.Numerics;

namespace Wendmoor.Map;

/// <summary>
/// The kind of construction site for a type of object. Each kind has a fixed size. NoDummy, Decoration and Can are for types without a
/// construction site.
/// </summary>
public enum BuildDummyType
{
    DoctorRoom = 0, DiagnosticRoom = 1, ProductionDevice = 2, Hospital3xRoom = 3, HospitalVipRoom = 4, Hospital2xRoom = 5, NoDummy = 6,
    Decoration = 7, Can = 8, MaternityWaitingRoom = 9, BloodDiagnosticRoom = 10, MaternityLabourRoom = 11,
}

/// <summary>The tab of the build drawer for a type of object. For decorations and paint, the drawer may choose another tab.</summary>
public enum HospitalAreaInDrawer { Clinic = 0, Laboratory = 1, Patio = 2, MaternityClinic = 3, MaternityPatio = 4, Ignore = 20 }

/// <summary>How many objects of a type the player may own from this level on.</summary>
public readonly record struct ObjectLevelAmount(int Level, int Amount);

/// <summary>The class that controls the objects of a type, and a function that creates an instance of this class.</summary>
public sealed record RoomController(Type ControllerType, Func<RotatableObject> Create)
{
    public static RoomController Of<T>() where T : RotatableObject, new() => new(typeof(T), () => new T());

    public bool Is<T>() where T : RotatableObject => ControllerType.IsAssignableTo(typeof(T));
}

/// <summary>What a machine does with the people in it.</summary>
/// <param name="Pose">The animation that people play in the machine.</param>
/// <param name="Cures">Whether the machine cures people. If not, it only diagnoses them.</param>
public sealed record MachineWork(string Pose, bool Cures);

/// <summary>
/// The properties that all objects of a type have in common. <see cref="spawnFromParent"/> and the three properties about collectables aren't
/// used yet.
/// </summary>
public class BaseRoomInfo
{
    public string Tag { get; init; } = "Info";
    public bool multiple { get; init; }

    /// <summary>
    /// How many objects of the type the player may own at any level. Only used in the list of what a new level unlocks, and only if
    /// <see cref="MaxAmountOnLVL"/> is empty.
    /// </summary>
    public int multipleMaxAmount { get; init; } = -1;

    /// <summary>The levels at which the player is allowed to own more objects of the type, in ascending order.</summary>
    public ObjectLevelAmount[] MaxAmountOnLVL { get; init; } = [];

    /// <summary>The template for each rotation, indexed by <see cref="Rotation"/>.</summary>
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

    public Vector3[] CollectablesOffsets { get; init; } = [];

    /// <summary>What the type's machine does with the people in it; null if the type has no machine for people.</summary>
    public virtual MachineWork? MachineWork => null;

    /// <summary>
    /// If objects of this type are useless until a planned feature exists, this is the key of a text about that feature, and they can't be bought
    /// yet. At present, this is null for all types.
    /// </summary>
    public virtual string? ComingSoonTextKey => null;

    /// <summary>Fills the type's page in the info popup; null for a type without a page.</summary>
    public virtual Action<InfoPopUp>? InfoPage => null;

    /// <summary>An additional page of the info popup that only this type has; null if there is none.</summary>
    public virtual CustomInfoTab? CustomInfoTab => null;

    /// <summary>
    /// The group to which the type belongs. The arrows in the info popup only switch between rooms or machines of the same group. All types for
    /// which this is null form a group too.
    /// </summary>
    public virtual InfoType? InfoType => null;

    /// <summary>The name of the sound in src/art/sound that a tap on the finished object plays, unless the tap causes another sound.</summary>
    public string tapSound { get; init; } = "ButtonClick2";

    public bool availableInVisitingMode { get; init; }
    public bool spawnFromParent { get; init; }

    /// <summary>For a waiting room, the type of labour room that can be built only after it; null for all other types.</summary>
    public BaseRoomInfo? depeningRoom { get; set; }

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

/// <summary>Whether the player owns a paint colour, and whether an area is painted with it.</summary>
public enum Possession { None, Ready, InUse }

/// <summary>Adds the properties that matter when an object is bought or built. A few types of object have them although they can't be bought.</summary>
public class ShopRoomInfo : BaseRoomInfo
{
    /// <summary>The basic price in coins; 0 if the object isn't sold for coins. <see cref="GetPriceInCoins"/> returns the actual price.</summary>
    public int cost { get; init; }
    public int costInDiamonds { get; init; }

    /// <summary>Whether the object can be bought although it has no price.</summary>
    public bool isFree { get; init; }

    /// <summary>A separate price in coins for the second object and all later ones; null if there is none.</summary>
    public int? costOfLaterOnes { get; init; }

    /// <summary>The number of objects that count towards the price of the next one.</summary>
    public virtual int OwnedCount => BaseGameState.BuildedObjects.GetValueOrDefault(Tag);

    /// <summary>Returns the price of the next object in coins. It has no meaning for types that cost diamonds.</summary>
    /// <param name="owned">How many the player owns, not counting the one that is being bought.</param>
    public virtual int GetPriceInCoins(int owned) => owned > 0 ? costOfLaterOnes ?? cost : cost;

    /// <summary>
    /// Returns whether the player owns this paint colour, and whether the area is painted with it. For types that aren't paint, always returns
    /// <see cref="Possession.None"/>.
    /// </summary>
    public virtual Possession GetPossession(HospitalArea area) => Possession.None;

    public int unlockLVL { get; init; } = 2;

    /// <summary>
    /// The level that decides whether the type is unlocked. The hospital and the maternity ward have separate levels. Types that are sold in both
    /// depend on the hospital's.
    /// </summary>
    public int CurrentLevel => Game.Instance.gameState() is var player && DrawerArea == HospitalAreaInDrawer.MaternityClinic
        ? player.GetMaternityLevel() : player.GetHospitalLevel();

    /// <summary>The key of a text that says what must be built first; null if nothing is missing.</summary>
    public virtual string? MissingBuildingTextKey => null;
    public float buildTimeSeconds { get; init; }

    /// <summary>Whether players usually place several of these objects one after another. If so, the drawer reopens after each one.</summary>
    public bool comesInRows { get; init; }

    /// <summary>Whether construction can always be finished at once for free.</summary>
    public bool finishesFree { get; init; }

    /// <summary>Whether the object's work can be finished at once for free while the tutorial shows how.</summary>
    public bool lessonIsFree { get; init; }

    public int buildXPReward { get; init; } = 3;

    // Pictures are given by name, and texts by key.
    public string ShopImage { get => field ?? Tag; init; }
    public string? DynamicShopImage { get; init; }
    public string ShopTitle { get; init; } = "";
    public string ShopDescription { get; init; } = "";
    public string InfoDescription { get; init; } = "";
    public int SubTabNumber { get; init; }

    /// <summary>The name of the type's footprint in content/map/footprints.json. If null, the list of tags in that file names the footprint.</summary>
    public string? footprintClass { get; init; }

    /// <summary>The style of the type's walls and floor; null if content/map/footprints.json defines it, or if there are no walls.</summary>
    public WallType? walls { get; init; }

    public RoomColor roomColor { get; init; }

    public enum RoomColor { Rose, BlueOrchid, Sunflower, Lavneder, Tulip }
}

/// <summary>A type of object, with the ids of its four templates (one for each rotation) and its properties.</summary>
public sealed class Rotations(int[] ids, BaseRoomInfo info)
{
    public int[] rot => ids;
    public BaseRoomInfo infos => info;
    public int this[Rotation rotation] => ids[(int)rotation];
    public int this[int rotation] => ids[rotation];
}
