namespace Wendmoor.Map;

// Loads the object from its part of the save. If that part is damaged, the player must not lose the object.
public partial class RotatableObject
{
    /// <summary>
    /// Creates an object from its line in the save and places it on the map. If this isn't possible, the problem is logged and null is returned,
    /// and an object that the player may have bought goes into storage.
    /// </summary>
    /// <param name="displaced">
    /// If the object doesn't fit where it was, its line is added to this list, and null is returned. If there is no list, the object is moved or
    /// stored at once.
    /// </param>
    public static RotatableObject? GenerateSingleFromSave(string save, TimePassedObject timePassed, List<string>? displaced = null)
    {
        var map = AreaMapController.Map ?? throw new IsoException("Fatal failure - drawerDatabase is null !");
        if (save.Split(AreaMapController.PARSING_SPLIT) is not [{ Length: > 0 } tag, var body, ..])
        {
            Log.Warning($"\"{save}\" isn't an object; it is left out.");
            return null;
        }
        if (map.GetPrefabInfo(tag) is not { infos.Prefabs.Length: 4 } info)
        {
            MoveToStorage(map, tag, $"can't load object with name: {tag} so i put it in stored object list");
            return null;
        }
        if (!TryReadHeader(body, out var header))
        {
            MoveToStorage(map, tag, $"Cannot read \"{save}\"; the object goes into storage.");
            return null;
        }
        if (!map.NeedsConstruction(info)) header = header with { State = State.working };
        if (displaced is not null && !map.IsPlaceFree(header.Tile, map.GetObjID(info, header.Rotation, header.State), info.infos))
        {
            displaced.Add(save);
            return null;
        }
        var created = new SceneObject("Rotatable Object", map.Object).Add(info.infos.roomController.Create());
        created.InitializeFromSave(body, header, info, timePassed);
        return created.MoveOrStoreIfDummy() ? null : created;
    }

    /// <summary>
    /// If the object doesn't fit where it is, moves it to another place or takes it off the map, because the game couldn't be saved otherwise.
    /// Must not be called while the player is dragging the object.
    /// </summary>
    /// <returns>Whether the object was removed from the map.</returns>
    internal bool MoveOrStoreIfDummy()
    {
        if (!IsDummy) return false;
        if (TryMoveToFreePlace())
        {
            SetAnchored(true);
            return false;
        }
        // fromIAP prevents AddDiamonds from saving at once, because the diamonds and the stored object must be saved together.
        if (!map.VisitingMode && RefundedDiamonds is > 0 and var paid)
            Game.Instance.gameState().AddDiamonds(paid, EconomySource.EnlargeQueue, fromIAP: true, buildingTag: Tag);
        if (!map.VisitingMode && RefundedEnergy is > 0 and var energy) Game.Instance.gameState().AddPositiveEnergy(energy, EconomySource.Diagnose, Tag);
        if (!map.VisitingMode)
            foreach (var (medicine, amount) in RefundedMedicines)
                Game.Instance.gameState().AddResource(medicine, amount, canExceedLimit: true, EconomySource.DoctorRoom);
        IsoDestroy();
        MoveToStorage(map, Tag, $"{Tag} fits nowhere at {position}; it goes into storage.");
        return true;
    }

    /// <summary>
    /// Whether the object's contents haven't been loaded. This happens if there was no room for the object on the map. The contents must then be
    /// read from the saved text.
    /// </summary>
    protected bool hasUnreadContents { get; private set; }

    /// <summary>The diamonds that the player has paid for parts of the object that can't be kept in storage.</summary>
    protected virtual int RefundedDiamonds => 0;

    /// <summary>The positive energy that the player gets back if the object has to go into storage.</summary>
    protected virtual int RefundedEnergy => 0;

    /// <summary>The medicines that the player gets if the object has to go into storage, such as finished ones that haven't been collected.</summary>
    protected virtual IEnumerable<(MedicineRef Medicine, int Amount)> RefundedMedicines =>
        Collectables.Where(static reward => reward.medicine is not null).Select(static reward => (reward.medicine!, reward.amount));

    static void MoveToStorage(AreaMapController map, string tag, string message)
    {
        Log.Warning(message);
        // A tag that contains a separator would damage the saved list of stored objects. Most known types that aren't for sale aren't stored
        // either, because the player could never take them out of storage again.
        if (!map.VisitingMode && !tag.AsSpan().ContainsAny('/', ';')
            && map.GetPrefabInfo(tag) is null or { infos: ShopRoomInfo and not RemovableDecorationInfo })
            BaseGameState.StoredObjects[tag] = BaseGameState.StoredObjects.GetValueOrDefault(tag) + 1;
    }

    readonly record struct SaveHeader(Vector2i Tile, Rotation Rotation, State State, float TimeLeft, string? Rewards);

    // In old saves and in those of new players, the construction time and the rewards may be missing.
    static bool TryReadHeader(string body, out SaveHeader header)
    {
        header = default;
        if (body.Split(';', 2)[0].Split('/') is not [var tile, var side, var savedState, .. var more]
            || !Vector2i.TryParse(tile, out var savedTile) || !SaveText.TryParse(side, out Rotation rotation) || !SaveText.TryParse(savedState, out State state)
            || state == State.fresh)
            return false;
        var secondsLeft = 0f;
        if (state == State.building && (more.Length == 0 || !SaveText.TryParse(more[0], out secondsLeft))) secondsLeft = 0;
        header = new SaveHeader(savedTile, rotation, state, secondsLeft, more.ElementAtOrDefault(1));
        return true;
    }

    void InitializeFromSave(string body, SaveHeader header, Rotations info, TimePassedObject timePassed)
    {
        lastSavedText = body;
        skipsPathCheck = true;
        Initialize(info, header.Tile, header.Rotation, header.State, shouldDisappear: false);
        if (IsDummy && !TryMoveToFreePlace())
        {
            hasUnreadContents = true;
            LoadCollectables(header.Rewards);
            return;
        }
        if (state == State.building)
        {
            BuildTime = GetRoomInfo().buildTimeSeconds;
            buildTimeLeft = Math.Clamp(header.TimeLeft, -1, BuildTime);
        }
        Load(body, timePassed);
        SetAnchored(true);
        LoadCollectables(header.Rewards);
    }

    /// <summary>Loads the object's own data from the save, and makes up for the time that has passed since the game was saved.</summary>
    public void Load(string text, TimePassedObject timePassed)
    {
        SafeParsing.ParseOrLog(text, () => LoadFromString(text, timePassed, actionsDone: 0));
        SafeParsing.ParseOrLog(text, () => EmulateTime(timePassed));
        ShowMastery();
    }

    void LoadCollectables(string? text)
    {
        if (text is null) return;
        collectables ??= [];
        foreach (var item in text.Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            if (item.Split('!') is not [var number, var kind, .. var more] || !SaveText.TryParse(number, out int amount) || amount < 0)
                Log.Warning($"{Tag}: cannot read the reward \"{item}\"; it is left out.");
            else if (kind is Coins or PositiveEnergy) CreateCollectable(medicine: null, amount, kind == PositiveEnergy);
            else if (kind == BloodResult && more is [var patient, ..]) CreateCollectable(medicine: null, amount, isPositiveEnergy: false, patient);
            else if (MedicineRef.Parse(kind) is { } medicine) CreateCollectable(medicine, amount, isPositiveEnergy: false);
        }
    }

    /// <summary>
    /// Whether the object can't go into storage, for example because it contains patients, who would be lost there. If its place is taken, it is
    /// moved to another one.
    /// </summary>
    protected virtual bool MustStayOnMap => false;

    /// <summary>Tries to move the object to a free place on the land where it belongs. Objects that can go into storage aren't moved.</summary>
    bool TryMoveToFreePlace()
    {
        if (info.infos is ShopRoomInfo && !MustStayOnMap || map.GetArea(info.infos.Area) is not { } land) return false;
        SetAnchored(false);
        foreach (var piece in land.avaiableAreas)
            for (var x = piece.rect.x; x < piece.rect.x + piece.rect.xSize; x++)
                for (var y = piece.rect.y; y < piece.rect.y + piece.rect.ySize; y++)
                {
                    if (!map.CanAddObject(x, y, map.GetObjID(info, defaultRotation, state), info.infos)) continue;
                    MoveTo(x, y, defaultRotation);
                    if (IsDummy) continue;
                    Log.Warning($"{Tag} was moved to {position}: its place is taken.");
                    return true;
                }
        return false;
    }
}
