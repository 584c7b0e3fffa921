using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Plantations;

/// <summary>
/// The garden behind the patio: rows of patches that open one after the other as the hospital rises. Before the first one it is an orchard.
/// </summary>
public sealed class Plantation : SuperObject
{
    static readonly PerRun<Dictionary<int, StillShape>> grounds = new(static () => []);

    readonly List<PlantationPatch[]> rows = [];

    /// <summary>So many rows have been in use, and are written.</summary>
    int kept;

    SceneObject? gardener;
    Glitter? glitter;

    public Plantation() => Help = new(this);

    static GardenNumbers Numbers => GardenNumbers.Current;

    public GardenHelp Help { get; }

    public bool IsVisited { get; private set; }

    /// <summary>Whose it is.</summary>
    public string HostID { get; private set; } = "";

    /// <summary>So many rows are open.</summary>
    public int PlantationLevel { get; private set; }

    public override bool IsOpened => PlantationLevel > 0;

    /// <summary>All patches of the rows that are open, row by row.</summary>
    public IEnumerable<PlantationPatch> Open => rows.Take(PlantationLevel).SelectMany(static row => row);

    public PlantationPatch? At(Vector2i place) => place.y >= 0 && place.y < PlantationLevel && place.x >= 0 && place.x < Numbers.rowWidth ? rows[place.y][place.x] : null;

    public PlantationPatch? At(Vector2 ground)
    {
        foreach (var row in rows)
            foreach (var patch in row)
                if (patch.Contains(ground)) return patch;
        return null;
    }

    /// <summary>So many patches can be woken by a shovel alone.</summary>
    public int GetFieldOnlyToExcavateAmount() => Open.Count(static patch => patch is { PatchState: EPatchState.fallow, RegrowthLeft: < 0 });

    // Life ----------------------------------------------------------------------------------------------------------------

    protected override void OnCreated()
    {
        ShowGround();
        var town = GlobalEventNotificationCenter.Instance;
        town.OnEventStart.Notification += Dress;
        town.OnEventEnd.Notification += Dress;
    }

    protected override void OnFrame()
    {
        foreach (var row in rows)
            foreach (var patch in row) patch.Grow(Engine.Current.Clock.Delta);
    }

    protected override void OnDestroyed()
    {
        var town = GlobalEventNotificationCenter.Instance;
        town.OnEventStart.Notification -= Dress;
        town.OnEventEnd.Notification -= Dress;
        Help.End();
    }

    /// <summary>Opens what the hospital's level allows. Nothing closes again.</summary>
    public void enableOnLevelUp()
    {
        var level = Numbers.RowsAt(IsVisited ? SaveLoadController.SaveState.Level : Game.Instance.gameState().GetHospitalLevel());
        if (level <= PlantationLevel) return;
        PlantationLevel = level;
        Keep(level);
        foreach (var patch in Open) patch.Open();
        ShowGround();
    }

    void Keep(int count)
    {
        kept = Math.Min(Math.Max(kept, count), Numbers.unlockLevels.Length);
        Build(kept);
    }

    void Build(int count)
    {
        while (rows.Count < count)
        {
            var row = rows.Count;
            rows.Add([.. Enumerable.Range(0, Numbers.rowWidth).Select(column =>
            {
                var at = HerbGarden.PatchAt(row, column);
                return new SceneObject($"patch {column} {row}", Object) { Position = new Vector3(at.X, 0, at.Y) }.Add(new PlantationPatch(this, new(column, row)));
            })]);
        }
    }

    // The record: a text for each row, with its patches between semicolons --------------------------------------------------

    public void LoadFromStringList(IReadOnlyList<string>? saved, TimePassedObject away, string? hostID, bool isVisit)
    {
        (IsVisited, HostID) = (isVisit, hostID ?? "");
        // Another count would be another garden: each row that was written is there again.
        Keep(Math.Max(Numbers.startRows, saved?.Count ?? 0));
        foreach (var (row, text) in rows.Zip(saved ?? []))
            foreach (var (patch, part) in row.Zip(text.Split(';')))
                if (part.Length > 0) patch.LoadFromString(part, away.GetTimePassed());
        enableOnLevelUp();
        ShowGround();
        Help.Begin();
    }

    public List<string> SaveToStringList() => [.. rows.Take(kept).Select(static row => string.Join(';', row.Select(static patch => patch.SaveToString())))];

    public void EmulateTime(TimePassedObject away)
    {
        foreach (var patch in rows.SelectMany(static row => row).Where(static patch => patch.IsGrowing)) patch.CatchUp(away.GetTimePassed());
    }

    // Taps ----------------------------------------------------------------------------------------------------------------

    protected override void OnClick()
    {
        if (UIController.Current is { IsDrawerOpen: true } hub) { hub.CloseDrawers(); return; }
        if (IsOpened) At(PlantationPatchTool.Under(Engine.Current.Input.Pointer))?.Tap();
        else Announce();
    }

    /// <summary>Tells from which level on there is a garden.</summary>
    internal static void Announce()
    {
        if (!VisitingController.Visiting) BaseGameState.Display.Show(static hub => hub.Popup<LockedFeatureArtPopUpController>().Open(LockedFeature.Plantation, canUnlock: false));
    }

    // A visit -------------------------------------------------------------------------------------------------------------

    /// <summary>The player has helped with this one.</summary>
    internal void Thank(PlantationPatch _) => Speak("HELP/THANKS_GARDEN_", Thanks);

    /// <summary>The gardener asks for help.</summary>
    internal void Plead() => Speak("HELP/PLEA_GARDEN_", PleaCount);

    /// <summary>The host still asks, or doesn't any more: friends' lists show it.</summary>
    public void UpdateHelpRequestsStatus()
    {
        if (IsVisited) CacheManager.UpdatePlantationHelpRequest(HostID, Open.Any(static patch => patch.PatchState == EPatchState.waitingForHelp));
    }

    const int Thanks = 3, PleaCount = 6;

    // Looks ---------------------------------------------------------------------------------------------------------------

    void ShowGround()
    {
        if (Get<StillModel>() is not { } ground) return;
        if (!grounds.Value.TryGetValue(PlantationLevel, out var shape))
            grounds.Value[PlantationLevel] = shape = IsOpened ? HerbGarden.Ground(Width, Depth, PlantationLevel) : SiteLooks.Orchard(Width, Depth);
        ground.Shape = shape;
        foreach (var patch in rows.SelectMany(static row => row)) patch.Object.Active = IsOpened;
        if (!IsOpened || gardener is not null) return;
        // The first herbs of a kind would else be modelled when a basket comes over them.
        _ = Background.Run(Plants.Prepare);
        // What lies beyond the rows that are open grows wild.
        Build(Numbers.unlockLevels.Length);
        gardener = new SceneObject("gardener", Object) { Position = new Vector3(-7.1f, 0, -1.1f) };
        var person = gardener.Add(new Person { Look = Gardener });
        person.Play("STAND_IDLE");
        person.FaceScreen(-1, -1);
        glitter = new SceneObject("ripe", Object).Add(new Glitter());
        ShowRipe();
        Dress(null);
    }

    static readonly ParticleLook Hearts = new()
    {
        Shape = ParticleShape.Heart, Rate = 5, Life = new(3f, 5f), Speed = new(0.15f, 0.4f), Spread = 0.4f, Reach = 6, Size = new(0.16f, 0.34f), Growth = 1.2f,
        Colours = [Palette.Pink, Palette.Coral, Palette.White], InFront = true,
    };

    SceneObject? hearts;

    /// <summary>Some of the town's events fill the garden with hearts.</summary>
    void Dress(GlobalEventOnStateChangeEventArgs? _)
    {
        var isDressed = IsOpened && GlobalEventNotificationCenter.Instance.Extras() == GlobalEventExtras.ValentineHearts;
        if (isDressed == hearts is not null) return;
        hearts?.Destroy();
        hearts = isDressed ? new SceneObject("hearts", Object) { Position = new Vector3(0, 0.6f, 0) } : null;
        hearts?.Add(new Particles(Hearts));
    }

    const int Width = 16, Depth = 12;

    static readonly PersonLook Gardener = Wardrobe.Of(PersonGroup.Patient, 0, 0, 1, 1, 1) with
    {
        Head = new HeadLook(Hair.SunHat, Palette.Sun, FaceWear.Moustache, Palette.Coral),
        Body = new BodyLook(Outfit.Dungarees, Palette.Green, Palette.Cream),
    };

    /// <summary>What is ripe glitters.</summary>
    internal void ShowRipe()
    {
        if (glitter is null) return;
        glitter.Places.Clear();
        glitter.Places.AddRange(Open.Where(static patch => patch.PatchState == EPatchState.waitingForUser).Select(static patch => patch.Middle));
        glitter.Object.Active = glitter.Places.Count > 0;
    }

    SpeechCloud? speech;

    void Speak(string keys, int count)
    {
        const float ReadSeconds = 6;
        if (gardener is null || UIController.Current is null) return;
        speech?.Close();
        var said = speech = SpeechCloud.Big(() => gardener.IsAlive() ? gardener.WorldPosition + new Vector3(0, 1.5f, 0) : default, "",
            Texts.Get(keys + Engine.Current.LooksChance.Below(count)), tapped: null);
        Routines.After(ReadSeconds, said.Close);
    }

    protected override void OnDisabled() => speech?.Close();
}
