using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Garden;

/// <summary>
/// The garden behind the patio. Its rows of patches open one after the other as the player levels up. Until the first row opens, there is an
/// orchard instead of the garden.
/// </summary>
public sealed partial class Plantation : SuperObject
{
    readonly List<PlantationPatch[]> rows = [];

    /// <summary>The number of rows to save, which may include rows that aren't open yet.</summary>
    int savedRows;

    public Plantation() => Help = new(this);

    static GardenSettings Settings => GardenSettings.Current;

    public GardenHelp Help { get; }

    public bool IsVisited { get; private set; }

    /// <summary>The save id of the garden's owner.</summary>
    public string HostID { get; private set; } = "";

    /// <summary>The number of rows of patches that are open.</summary>
    public int PlantationLevel { get; private set; }

    public override bool IsOpened => PlantationLevel > 0;

    public IEnumerable<PlantationPatch> OpenPatches => rows.Take(PlantationLevel).SelectMany(static row => row);

    public PlantationPatch? FindPatch(Vector2i position) =>
        position.y >= 0 && position.y < PlantationLevel && position.x >= 0 && position.x < Settings.rowWidth ? rows[position.y][position.x] : null;

    public PlantationPatch? FindPatch(Vector2 ground)
    {
        foreach (var row in rows)
            foreach (var patch in row)
                if (patch.Contains(ground)) return patch;
        return null;
    }

    /// <summary>Returns how many patches can only be restored with a shovel.</summary>
    public int GetFieldOnlyToExcavateAmount() => OpenPatches.Count(static patch => patch is { PatchState: EPatchState.fallow, RegrowthLeft: < 0 });

    // Creation and growth -------------------------------------------------------------------------------------------------

    protected override void OnCreated() => UpdateAppearance();

    protected override void OnFrame()
    {
        foreach (var row in rows)
            foreach (var patch in row) patch.AdvanceGrowth(Engine.Current.Clock.Delta);
    }

    protected override void OnDestroyed() => Help.StopChecks();

    /// <summary>Opens the rows that the hospital's level allows. Rows never close again.</summary>
    public void enableOnLevelUp()
    {
        var level = Settings.CountOpenRows(IsVisited ? SaveLoadController.SaveState.Level : Game.Instance.gameState().GetHospitalLevel());
        if (level <= PlantationLevel) return;
        PlantationLevel = level;
        EnsureSavedRows(level);
        foreach (var patch in OpenPatches) patch.Unlock();
        UpdateAppearance();
    }

    void EnsureSavedRows(int count)
    {
        savedRows = Math.Min(Math.Max(savedRows, count), Settings.unlockLevels.Length);
        CreateRows(savedRows);
    }

    void CreateRows(int count)
    {
        while (rows.Count < count)
        {
            var row = rows.Count;
            rows.Add([.. Enumerable.Range(0, Settings.rowWidth).Select(column =>
            {
                var patchCentre = HerbGarden.GetPatchPosition(row, column);
                return new SceneObject($"patch {column} {row}", Object) { Position = new Vector3(patchCentre.X, 0, patchCentre.Y) }
                    .Add(new PlantationPatch(this, new(column, row)));
            })]);
        }
    }

    // The save contains a string for each row, in which the patches are separated by semicolons.

    public void LoadFromStringList(IReadOnlyList<string>? saved, TimePassedObject timeAway, string? hostID, bool isVisit)
    {
        IsVisited = isVisit;
        HostID = hostID ?? "";
        // Restores all saved rows, even those that aren't open yet. Otherwise, they would be missing from the next save.
        EnsureSavedRows(Math.Max(Settings.startRows, saved?.Count ?? 0));
        foreach (var (row, text) in rows.Zip(saved ?? []))
            foreach (var (patch, savedPatch) in row.Zip(text.Split(';')))
                if (savedPatch.Length > 0) patch.LoadFromString(savedPatch, timeAway.GetTimePassed());
        enableOnLevelUp();
        UpdateAppearance();
        Help.StartChecking();
    }

    public List<string> SaveToStringList() =>
        [.. rows.Take(savedRows).Select(static row => string.Join(';', row.Select(static patch => patch.SaveToString())))];

    public void EmulateTime(TimePassedObject timeAway)
    {
        foreach (var patch in rows.SelectMany(static row => row).Where(static patch => patch.IsGrowing)) patch.CatchUp(timeAway.GetTimePassed());
    }

    // Taps ----------------------------------------------------------------------------------------------------------------

    protected override void OnClick()
    {
        if (UIController.Current is { IsDrawerOpen: true } hub) { hub.CloseDrawers(); return; }
        if (IsOpened) FindPatch(PlantationPatchTool.GetGroundPoint(Engine.Current.Input.PointerPosition))?.HandleTap();
        else ShowUnlockLevel();
    }

    public override IEnumerable<Vector3> GetTapPoints(Vector3 middle) => !IsOpened ? base.GetTapPoints(middle)
        : OpenPatches.Where(patch => !IsVisited || patch.PatchState == EPatchState.waitingForHelp).Select(static patch => patch.SoilPosition);

    /// <summary>Tells the player at which level the garden opens. Does nothing during a visit.</summary>
    internal static void ShowUnlockLevel()
    {
        if (!VisitingController.Visiting)
            BaseGameState.Display.Show(static hub => hub.Popup<LockedFeatureArtPopUpController>().Open(LockedFeature.Plantation, canUnlock: false));
    }

    // During a visit ------------------------------------------------------------------------------------------------------

    internal void ThankVisitor() => LetGardenerSpeak("HELP/THANKS_GARDEN_", ThanksTextCount);

    internal void AskVisitorForHelp() => LetGardenerSpeak("HELP/PLEA_GARDEN_", RequestTextCount);

    /// <summary>Updates everything that shows whether the host still needs help in the garden.</summary>
    public void UpdateHelpRequestsStatus()
    {
        if (!IsVisited) return;
        var patchNeedingHelp = OpenPatches.FirstOrDefault(static patch => patch.PatchState == EPatchState.waitingForHelp);
        CacheManager.UpdatePlantationHelpRequest(HostID, patchNeedingHelp is not null);
        HostBarController.ShowHelpButton(HostID, Icons.Tree, "HELP/ASKS_GARDEN", patchNeedingHelp?.Middle);
    }

    const int ThanksTextCount = 3, RequestTextCount = 6;
}
