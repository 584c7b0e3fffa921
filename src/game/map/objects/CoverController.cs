using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>The object type of the dust sheet, with a list of the objects that it covers.</summary>
public sealed class CoverInfo : BaseRoomInfo
{
    /// <param name="settings">The part of the object's saved text after the first semicolon.</param>
    public sealed record CoverSpawnInfo(string tag, Vector2i pos, Rotation rot, string settings = "");

    sealed record NewPlayer(CoverSpawnInfo[] coverSpawnedObjects);

    public CoverSpawnInfo[] SpawnedObjects { get; init; } = [];

    public static CoverInfo? TryCreate(string tag, HospitalArea area) => tag != CoverController.ObjectTag ? null : new CoverInfo
    {
        Tag = tag, Area = area, roomController = RoomController.Of<CoverController>(),
        SpawnedObjects = SitePlaces.Read<NewPlayer>("newPlayer").coverSpawnedObjects,
    };
}

/// <summary>The dust sheet over the first probe tables. A tap pulls it off.</summary>
public sealed class CoverController : RotatableWithoutBuilding
{
    public const string ObjectTag = "ProbTabCover";

    static readonly ParticleStyle Dust = new()
    {
        Burst = 40, Lifetime = new(0.6f, 1.4f), Speed = new(0.8f, 2.2f), Spread = 0.8f, SpawnRadius = 1.2f, Size = new(0.15f, 0.4f), EndSizeFactor = 1.6f,
        Gravity = 0.6f,
        Colours = [Palette.White, Palette.Lighten(Palette.Steel), Palette.Lighten(Palette.Blue, 0.7f)], Spin = new(-0.2f, 0.2f),
    };

    /// <summary>
    /// Returns how many objects of a type are still under the dust sheet that covers the first probe tables. The player already owns them.
    /// </summary>
    public static int CountObjectsUnderDustSheet(string tag) =>
        AreaMapController.Map?.FindRotatableObject(ObjectTag) is { info.infos: CoverInfo cover }
        ? cover.SpawnedObjects.Count(coveredObject => coveredObject.tag == tag) : 0;

    public bool IsClickable { get; set; } = true;

    public override void Initialize(Rotations info, Vector2i position, Rotation rotation, State _state, bool shouldDisappear)
    {
        base.Initialize(info, position, rotation, _state, shouldDisappear);
        Controller.draggingEnabled = false;
    }

    public override void OnClickWorking()
    {
        if (!IsClickable || map.VisitingMode || UIController.Current is { IsDrawerOpen: true }) return;
        new SceneObject("dust", map.Object) { Position = new(position.x + 1, 0.6f, position.y + 0.5f) }.Add(new Particles(Dust) { DestroysObject = true });
        SoundsController.Instance.PlayMagicPoof();
        RevealObjects();
        NotificationCenter.Instance.SheetRemove.Invoke(new SheetRemoveEventArgs(Tag));
    }

    /// <summary>
    /// Removes the sheet without a tap. Listeners are notified before the objects under the sheet appear, whereas a tap notifies them afterwards.
    /// </summary>
    public void RemoveCover()
    {
        NotificationCenter.Instance.SheetRemove.Invoke(new SheetRemoveEventArgs(Tag));
        RevealObjects();
    }

    void RevealObjects()
    {
        var coveredObjects = ((CoverInfo)info.infos).SpawnedObjects;
        IsoDestroy();
        foreach (var coveredObject in coveredObjects) CreateRotatableObject(coveredObject.tag, coveredObject.pos, coveredObject.rot, State.working,
            coveredObject.settings)?.SetAnchored(true);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.BuildingPurchased);
    }
}
