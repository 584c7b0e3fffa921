using Wendmoor.Art;

namespace Wendmoor.Kids;

/// <summary>The playground. Once it has been renovated and opened, children play there, and doctors also get children as patients.</summary>
public sealed class Playground() : ExternalRoom(ExternalRoomType.PlayRoom, LockedFeature.KidsRoom)
{
    const char FieldSeparator = '$', KidSeparator = '?';
    const float SoundPause = 1.6f, MinPixelsPerTile = 42;

    static readonly PerRun<Handlers> handlers = new(static () => new());
    sealed class Handlers { public EventHandler? KidsUnWrap; }

    readonly PlaygroundLayout layout = PlaygroundLayout.Read();
    readonly List<ChildPatientAI> dummyKids = [];
    double nextSoundAt;

    public static event EventHandler OnKidsUnWrap { add => handlers.Value.KidsUnWrap += value; remove => handlers.Value.KidsUnWrap -= value; }

    public static Playground? Current => AllFeatures.Get<KidsRoom>().CurrentPlayground;

    public bool CanGetKids() => actualLevel > 0;

    public bool CanAddPositiveEnergy() => Game.Instance.gameState().GetHospitalLevel() >= GameState.FirstLevelWithEnergy && IsOpened;

    public override void SetLevel(int lvl, bool showParticles)
    {
        base.SetLevel(lvl, showParticles);
        actualLevel = Math.Min(lvl, 1);
        if (actualLevel > 0) SetUpToys();
        if (!visitingMode) GameState.Get().canSpawnKids = CanGetKids();
        if (ReferenceHolder.GetHospital() is { } services) services.Children.SpawnKid = CanGetKids() ? ChildPatientAI.Spawn : null;
    }

    // Toys ----------------------------------------------------------------------------------------------------------------

    public int GetToySpotCount() => layout.toys.Length;
    public int GetToySpotType(int spotID) => GetToy(spotID)?.id ?? 1;
    public Vector2i GetToyPositionForID(int spotID) => GetToy(spotID) is { } toy ? layout.position + toy.spot : Vector2i.zero;

    public ToyInfo? GetToy(int spotID) => (uint)spotID < (uint)layout.toys.Length ? layout.toys[spotID] : null;

    /// <summary>Reserves the first toy that is free or already belongs to this child. Returns its index, or -1 if there is none.</summary>
    public int GetFreeToySpotID(ChildPatientAI kid)
    {
        var toyIndex = Array.FindIndex(layout.toys, toy => !toy.IsTaken() || toy.takenBy == kid);
        SetToySpotTaken(toyIndex, kid);
        return toyIndex;
    }

    public void SetToySpotTaken(int id, ChildPatientAI kid)
    {
        if (GetToy(id) is { } toy) toy.takenBy = kid;
    }

    void SetUpToys()
    {
        foreach (var toy in layout.toys)
        {
            if (toy.Model.IsAlive()) continue;
            var tile = layout.position + toy.position;
            var toyObject = new SceneObject($"toy {toy.id}", Furniture) { Position = new System.Numerics.Vector3(tile.x, 0, tile.y) - Object.WorldPosition };
            toy.Model = toyObject.Add(new Toy(toy.id, ((int)toy.rotation + 3) & 3, toy.hue) { OnSound = PlayToySound });
        }
    }

    SceneObject Furniture => Object.Children.FirstOrDefault(static child => child.Name == "Furniture") ?? Object;

    /// <summary>
    /// Plays a toy's sound if the playground is in view and the camera is close. There is a pause after each sound, so that the playground isn't
    /// too loud.
    /// </summary>
    void PlayToySound(string sound)
    {
        var camera = Engine.Current.World.Camera;
        var now = Engine.Current.Clock.Time;
        if (now < nextSoundAt || 1 / camera.UnitsPerPixel < MinPixelsPerTile || !camera.View.Intersects(Object.WorldPosition, radius: 1)) return;
        nextSoundAt = now + SoundPause;
        SoundsController.Instance.PlaySound(sound);
    }

    // Children ------------------------------------------------------------------------------------------------------------

    public int DummyKidsCount => dummyKids.Count;

    /// <summary>Adds a child who has come to play, not to see a doctor.</summary>
    public ChildPatientAI AddKidDummy(ChildPatientAI kid)
    {
        dummyKids.Add(kid);
        return kid;
    }

    public Vector2i GetRandomLawnTile() => layout.lawn[BaseGameState.RandomNumber(layout.lawn.Length)];

    protected override void OnFrame()
    {
        base.OnFrame();
        if (dummyKids.Count >= (IsOpened ? layout.toys.Length : 1) || AreaMapController.Map is not { Reconstructed: true } || !ChildPatientAI.CanSpawn) return;
        if (IsOpened) FillWithChildren();
        else if (ExternalHouseState != EExternalHouseState.disabled) ChildPatientAI.SpawnBeforeGate(this);
    }

    /// <summary>Adds children until there is one for every toy. Also raises the playground to level 1 if necessary.</summary>
    void FillWithChildren()
    {
        if (!CanGetKids()) SetLevel(1, showParticles: true);
        while (dummyKids.Count < layout.toys.Length) ChildPatientAI.SpawnAtToy(this);
    }

    // Taps ----------------------------------------------------------------------------------------------------------------

    protected override void OnClickWaitingForRenew()
    {
        base.OnClickWaitingForRenew();
        NotificationCenter.Instance.KidsUIOpen.Invoke(new KidsUIOpenEventArgs());
    }

    protected override void OnClickWaitingForUser()
    {
        base.OnClickWaitingForUser();
        // Ignore another tap while the playground is being unwrapped.
        if (CanGetKids()) return;
        SetLevel(1, showParticles: true);
        NotificationCenter.Instance.KidsRoomUnlocked.Invoke(new KidsRoomUnlockedEventArgs());
        if (AreaMapController.Map?.GetArea(HospitalArea.Clinic) is { } clinic)
            foreach (var room in clinic.rotatableObjects.OfType<IDoctorsRoom>().ToArray()) room.DissmisPatientIfPossibleOrForceSpawnInNextSpawn();
        Listeners.Notify(handlers.Value.KidsUnWrap, this);
    }

    protected override void OnClickEnabled() => BaseGameState.Display.Show(static hub => hub.Popup<ChildrenPopUpController>()
        .Show(whenDone: static () => NotificationCenter.Instance.KidsUIOpen.Invoke(new KidsUIOpenEventArgs())));

    // Saving --------------------------------------------------------------------------------------------------------------

    // Example: "enabled$21600$1$C(30,49)!PS!0^identity^0^False?C(...)...?" contains the fields that ExternalRoom saves, followed by the children
    // who have come to play.
    public override string SaveToString()
    {
        extraSaveText = dummyKids.Count == 0
            ? ""
            : FieldSeparator + string.Concat(dummyKids.Where(static kid => kid.IsAlive()).Select(static kid => kid.SaveToString() + KidSeparator));
        return base.SaveToString();
    }

    public override void LoadFromString(string? save, TimePassedObject saveTime)
    {
        foreach (var kid in dummyKids) kid.IsoDestroy();
        dummyKids.Clear();
        base.LoadFromString(save, saveTime);
        SetLevel(IsOpened ? 1 : actualLevel, showParticles: false);
        foreach (var line in extraSaveText.TrimStart(FieldSeparator).Split(KidSeparator, StringSplitOptions.RemoveEmptyEntries).Take(layout.toys.Length))
            SafeParsing.ParseOrLog(line, () =>
            {
                if (ChildPatientAI.Load(room: null, line) is { } kid) AddKidDummy(kid).TakeToy(this);
            });
        extraSaveText = "";
    }
}
