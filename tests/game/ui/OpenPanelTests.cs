/*
 * Checks that a panel left open keeps up with the game, and that a press or drag on it survives
 * such changes. One group of tables maps a panel's name to a function that finds its object and
 * returns the action that opens it, and another lists named changes. Each theory loads a hospital
 * or a ward, picks one panel and applies the changes in order to that same game, so later changes
 * build on the state that earlier ones left. The comparison reads properties by reflection, and a
 * last test checks that the tables mention each hover class.
 */
using Wendmoor.Art;
using Wendmoor.Clinics;
using Wendmoor.Events;
using Wendmoor.Garden;
using Wendmoor.Lab;
using Wendmoor.Maternity;
using Wendmoor.Neighbours;
using Wendmoor.Vip;
using Wendmoor.Wards;

namespace Wendmoor.Tests.Ui;

/// <summary>
/// Opens each panel over the map, changes the game while it is open, and compares everything that the panel says with the same panel opened anew.
/// To check a new panel or a new change, add a line to one of the tables.
/// </summary>
public sealed class OpenPanelTests : IDisposable
{
    /// <summary>
    /// A test fills only the field that it needs, so Dispose must accept null in the other.
    /// </summary>
    TestHospital? hospital;
    TestWardWithMothers? ward;

    public void Dispose()
    {
        hospital?.Dispose();
        ward?.Dispose();
    }

    // What can be open ------------------------------------------------------------------------------------------------------

    /// <summary>
    /// The hospital's panels, and the popups that stand in for a panel. Each line finds an object and returns what opens its panel. The name of a panel
    /// begins with its class. A comma separates the class from the state of the object.
    /// </summary>
    static readonly Dictionary<string, Func<HospitalAreasMapController, Action>> hospitalPanels = new()
    {
        ["DoctorHover, treating"] = static map => Find<DoctorRoom>(map, static room => room.currentPatient is not null).ShowQueuePopup,
        ["DoctorHover, without elixirs"] = static map => Find<DoctorRoom>(map, static room => room.cureAmount == 0).ShowQueuePopup,
        ["MedicineProductionHover, working"] = static map => Find<MedicineProductionMachine>(map, static machine => machine.IsProducing()).ShowPanel,
        ["MedicineProductionHover, idle"] = static map => Find<MedicineProductionMachine>(map, static machine => !machine.IsProducing()).ShowPanel,
        ["ProbeTableHover, empty"] = static map => Find<ProbeTable>(map, static table => table.tableState == TableState.empty).ShowPanel,
        ["ProbeTableHover, brewing"] = static map => Find<ProbeTable>(map, static table => table.tableState == TableState.producing).ShowPanel,
        ["ProbeTableHover, ready"] = static map => Find<ProbeTable>(map, static table => table.tableState == TableState.waitingForUser).ShowPanel,
        ["DiagnosticHover"] = static map => Find<DiagnosticRoom>(map, static room => room.state == RotatableObject.State.working).ShowPanel,
        ["PlantationPatchHover, empty"] = static _ => FindPatch(EPatchState.empty).ShowHover,
        ["PlantationPatchHover, growing"] = static _ => FindPatch(EPatchState.producing).ShowHover,
        ["PlantationPatchHover, ripe"] = static _ => FindPatch(EPatchState.waitingForUser).ShowHover,
        ["PlantationPatchHover, exhausted"] = static _ => FindPatch(EPatchState.fallow).ShowHover,
        ["BuildingHover"] = static map => Find<RotatableObject>(map, static site => site.state == RotatableObject.State.building).ShowPanel,
        ["ExternalBuildingHover"] = static map => map.GetBuilding<VipRoom>()!.Clicked,
        ["RotateHover"] = static map => For(Find<Decoration>(map), static decoration => RotateHover.Open(decoration, decoration.Controller)),
        ["PlacementHover"] = static map =>
            For(Find<Decoration>(map), static decoration => UIController.get.Hover<PlacementHover>().Open(decoration, decoration.Controller)),
        ["vitamin maker"] = static map => Find<VitaminMaker>(map).ShowPanel,
        ["storage"] = static _ => static () => UIController.get.Popup<StoragePopup>().Open(isElixirTank: false),
        ["tank"] = static _ => static () => UIController.get.Popup<StoragePopup>().Open(isElixirTank: true),
        ["panacea collector"] = static map => For(Find<PanaceaCollector>(map), static collector => UIController.get.Popup<PanaceaPopUp>().Open(collector)),
    };

    /// <summary>
    /// The mother's card opens for bed 4, so the test has to fill the beds up to that index before
    /// it opens the panel.
    /// </summary>
    static readonly Dictionary<string, Func<TestWardWithMothers, Action>> wardPanels = new()
    {
        ["BloodTestHover"] = static ward => ward.BloodTestRoom.ShowPanel,
        ["mother"] = static ward => () => UIController.get.Popup<MaternityPatientCardController>().Open(ward.Beds[4]),
        ["nurses"] = static _ => static () => UIController.get.Popup<MaternityNurseRoomCardController>().Open(),
    };

    /// <summary>
    /// First throws if nothing matches, so the loaded save must contain an object in the wanted
    /// state. The search runs once, before the changes, and reopening uses the object found then,
    /// even if its state has changed since.
    /// </summary>
    static T Find<T>(AreaMapController map, Func<T, bool>? matches = null) where T : RotatableObject =>
        map.AllObjects.OfType<T>().First(matches ?? (static _ => true));

    /// <summary>
    /// Binds the object found at the start to the opening action, so that reopening doesn't search
    /// again and end up at a different object.
    /// </summary>
    static Action For<T>(T target, Action<T> open) => () => open(target);

    static Plantation Garden => AllFeatures.Get<MedicinalGarden>().Garden!;
    /// <summary>
    /// The states searched for here are the ones that LoadHospital writes into the save's
    /// Plantation line.
    /// </summary>
    static PlantationPatch FindPatch(EPatchState state) => Garden.OpenPatches.First(patch => patch.PatchState == state);

    // What can change -------------------------------------------------------------------------------------------------------

    static BaseGameState Player => BaseGameState.Current!;

    static IEnumerable<MedicineRef> AllMedicines => GameData.Current.Medicines.cures.SelectMany(static type => type.medicines)
        .Select(static medicine => medicine.reference).Where(static medicine => medicine.type != MedicineType.Fake);

    /// <summary>
    /// Passes canExceedLimit so that a full store doesn't get in the way of the change.
    /// </summary>
    static void AddMedicines(int amount)
    {
        foreach (var medicine in AllMedicines) Player.AddResource(medicine, amount, canExceedLimit: true, EconomySource.DebugCheats);
    }

    /// <summary>Changes that can happen everywhere, in this order. None of them is undone before the next one.</summary>
    static readonly (string Name, Action Make)[] commonChanges =
    [
        ("nothing", static () => { }),
        ("patients need medicines", static () =>
        {
            foreach (var medicine in AllMedicines) MedicineBadgeHintsController.Get().AddMedNeededToHeal(medicine.Entry, amount: 20, machineExist: true);
        }),
        ("more medicines", static () => AddMedicines(9)),
        ("no medicines", static () =>
        {
            // ToArray copies the list first, because the loop changes the same resources that it
            // would otherwise still be enumerating.
            foreach (var (medicine, amount) in Player.EnumerateResourcesMedRef().ToArray()) Player.GetCure(medicine, amount, EconomySource.DebugCheats);
        }),
        ("coins", static () => Player.AddResource(ResourceType.Coin, 5000, EconomySource.DebugCheats, updateCounter: false)),
        ("diamonds", static () => Player.AddResource(ResourceType.Diamonds, 500, EconomySource.DebugCheats, updateCounter: false)),
        ("a special day", static () => StandardEventConfig.SetCurrentEvent(
            new("day", Engine.Current.Clock.Now.AddDays(-1), Engine.Current.Clock.Now.AddDays(1)),
            Enum.GetValues<StandardEventKeys>().Select(static key => new StandardEventPartialData(key, eventValue: 0.5f, minLevel: 1)))),
        ("the end of the special day", static () => StandardEventConfig.SetCurrentEvent(null)),
        ("a booster", static () => BoosterManager.Instance.SetBooster(
            Array.FindIndex(GameData.Current.Boosters.boosters, static booster => booster.boosterTarget == BoosterTarget.Lab), duration: 600, onLoad: false)),
        ("the end of the booster", static () => BoosterManager.Instance.ClearBooster()),
        ("a lesson", static () =>
        {
            // A lesson consists of the progress and the modes of two hovers. The change after this
            // one has to reset all three, or later comparisons would run with part of the lesson
            // still on.
            TutorialStatus.Progress = new FixedTutorialProgress(StepTag.garden_text);
            MedicineProductionHover.SetTutorialMode(true);
            UIController.get.Hover<DoctorHover>().ToggleTutorialMode(true);
        }),
        ("the end of the lesson", static () =>
        {
            TutorialStatus.Progress = new FixedTutorialProgress((StepTag)int.MaxValue);
            MedicineProductionHover.SetTutorialMode(false);
            UIController.get.Hover<DoctorHover>().ToggleTutorialMode(false);
        }),
    ];

    /// <summary>
    /// Works on the current map and does nothing if it has no object of the type. The copy by
    /// ToArray allows a change to remove objects from the map, as the demolition does.
    /// </summary>
    static void ForEach<T>(Action<T> change) where T : class
    {
        foreach (var placedObject in AreaMapController.Map!.AllObjects.OfType<T>().ToArray()) change(placedObject);
    }

    /// <summary>
    /// These run after the common changes and rely on their order: the medicines are gone by then,
    /// and slots are added before patients join the queues.
    /// </summary>
    static readonly (string Name, Action Make)[] hospitalChanges =
    [
        ("a demolished mixer", static () => ForEach<MedicineProductionMachine>(static machine =>
        {
            // If the open panel belongs to a mixer, it can't be opened again afterwards, and
            // AssertUpToDate ends its loop there.
            if (machine.Tag == MedicineProductionMachine.ElixirMixer) machine.IsoDestroy();
        })),
        ("mastery", static () => ForEach<RotatableObject>(static room => room.masterableProperties?.AddMasteryProgress(room.masterableProperties.MasteryGoal))),
        ("work", static () =>
        {
            // The earlier change "no medicines" has emptied the stores, so they are filled again
            // before rooms and machines are given work.
            AddMedicines(99);
            ForEach<DoctorRoom>(static room => room.AddCure());
            ForEach<MedicineProductionMachine>(static machine => machine.AddMedicineToQueue(new(machine.productedMedicines, 0)));
        }),
        ("patients who feel better", static () => ForEach<DoctorRoom>(static room =>
        {
            foreach (var patient in room.WaitingPatients) patient.Get<Person>()!.Mood = Mood.Happy;
        })),
        ("more slots", static () =>
        {
            ForEach<DoctorRoom>(static room => room.ElixirCapacity.Size++);
            ForEach<MedicineProductionMachine>(static machine => machine.Slots.Size++);
            ForEach<DiagnosticRoom>(static room => room.Queue.Capacity.Size++);
        }),
        ("patients for the examination", static () => ForEach<DiagnosticRoom>(static room =>
        {
            // Goes through the beds once for each diagnostic room, so the same patient is offered
            // to all the queues. Empty beds are skipped.
            foreach (var bed in HospitalAreasMapController.HospitalMap!.hospitalBedController.Beds)
                if (bed.Patient is { } patient) room.Queue.Add(patient);
        })),
        ("another level", static () => GameState.Get().hospitalLevel += 12),
        ("larger stores", static () => ForEach<ProductionRotatable>(static store => store.Upgrade(byLevel: 1))),
        ("a dug-over garden", static () =>
        {
            // The shovels come before the digging, so that a lack of them can't prevent it.
            Player.AddResource(PlantationPatch.Shovel, 9, canExceedLimit: true, EconomySource.DebugCheats);
            foreach (var patch in Garden.OpenPatches.ToArray()) patch.Cultivate();
        }),
        ("ten minutes", static () => SimulateAbsence(600)),
        ("ten hours", static () => SimulateAbsence(36000)),
    ];

    /// <summary>
    /// Lets the map catch up on a stretch of time without moving the engine's clock. It pretends
    /// that the last save was that long ago: for 600, both times passed are ten minutes before now.
    /// </summary>
    static void SimulateAbsence(long seconds)
    {
        var now = Engine.Current.Clock.Now.ToUnixTimeSeconds();
        AreaMapController.Map!.EmulateMapObjectTime(AreaMapController.Map.GetTimePassed(now - seconds, now - seconds));
    }

    static readonly (string Name, Action Make)[] wardChanges =
    [
        ("a full queue", static () => { foreach (var mother in Mothers.Current.All.Take(3)) mother.Notify(StateNotifications.SendToDiagnose); }),
        ("another slot", static () => Mothers.CurrentBloodTestRoom!.Queue.Capacity.Size++),
        ("an hour", static () => SimulateAbsence(3600)),
        ("ten hours", static () => SimulateAbsence(36000)),
    ];

    // The comparison --------------------------------------------------------------------------------------------------------

    public static TheoryData<string> HospitalPanels => [.. hospitalPanels.Keys];
    public static TheoryData<string> WardPanels => [.. wardPanels.Keys];

    [Theory]
    [MemberData(nameof(HospitalPanels))]
    public void Open_panels_of_the_hospital_never_say_anything_outdated(string panel) =>
        AssertUpToDate(hospitalPanels[panel](LoadHospital().Map), [.. commonChanges, .. hospitalChanges]);

    [Theory]
    [MemberData(nameof(WardPanels))]
    public void Open_panels_of_the_maternity_ward_never_say_anything_outdated(string panel)
    {
        ward = new TestWardWithMothers(isFirstMother: false, hasAllRooms: true);
        ward.CreateUserInterface();
        // Beds 0 to 4 get a mother each. This must come before the panel is looked up and opened,
        // because the mother's card needs bed 4.
        for (var i = 0; i < 5; i++) ward.PutMother(i, $"WFSTD!{ward.Beds[i].Room.Tag}");
        AssertUpToDate(wardPanels[panel](ward), [.. commonChanges, .. wardChanges]);
    }

    /// <summary>
    /// Loads a prepared save and alters it so that there is an object for the states that the panel
    /// table asks for. The features and the interface are created before the save is loaded, and
    /// the save is edited before ReloadGame reads it.
    /// </summary>
    TestHospital LoadHospital()
    {
        hospital = new();
        HospitalPeople.AddTo(hospital.Root.Object);
        AllFeatures.EnterScene(hospital.Root.Object);
        UIController.CreateHospitalUI();
        var save = NeighbourHospitals.ReadSave("apfelgarten-25.json.gz");
        // Dates the save to the present, so that loading it doesn't make up for the time since it
        // was written and move the prepared states on.
        save.saveDateTime = (long)ServerTime.getTime();
        save.maxGameVersion = Platform.Services.Device.GameVersion;
        save.VipHouse = "renewing$0$0";
        // Holds four patches, one for each state that the panel table looks for: fallow,
        // producing, empty and waitingForUser.
        save.Plantation = ["BasePlant(0)/0/0/0/fallow;BasePlant(1)/10/2/3/producing;BasePlant(0)/0/3/3/empty;BasePlant(1)/99999/2/3/waitingForUser"];
        var tables = save.LaboratoryObjectsData!;
        foreach (var state in (string[])["empty/-", "waitingForUser/BaseElixir(1)/0"])
        {
            // Each round takes the first table that still brews an elixir. The first round makes
            // it empty, so it no longer matches and the second round finds another one. With no
            // match, the index is -1 and the next line throws. Some table must also be left
            // brewing for the panel "ProbeTableHover, brewing".
            var index = tables.FindIndex(static line => line.Contains(";producing/BaseElixir"));
            // Keeps the text before the first semicolon and replaces all that follows, so a line
            // "X;producing/BaseElixir..." becomes "X;empty/-".
            tables[index] = $"{tables[index].Split(';')[0]};{state}";
        }
        hospital.Map.ReloadGame(save, visitingMode: false, reloadGameState: true);
        hospital.PlaySeconds(1);
        return hospital;
    }

    /// <summary>
    /// Applies the changes one after another to an open panel. After each one, it reads the panel
    /// as it stands, opens it anew and reads it again; a fact found in only one of the two readings
    /// is an error. This relies on reopening giving the same panel object, which is also how it
    /// notices that a change has closed the panel.
    /// </summary>
    static void AssertUpToDate(Action open, (string Name, Action Make)[] changes)
    {
        Reopen();
        var panel = OpenPanel!;
        // While nothing changes, no element may be replaced, because it would lose a press, a drag or the keyboard focus.
        var elements = GetElements(panel).ToArray();
        PlaySeconds(1);
        // Compares the elements themselves, not their contents, so an equal replacement counts as
        // new. Elements that have merely gone are not reported.
        var newElements = GetElements(panel).Except(elements).ToArray();
        Assert.True(newElements.Length == 0, $"Although nothing has changed, these elements are new: {string.Join<SceneObject>(", ", newElements)}");
        // The first call may still draw something that was pending. The second follows without an
        // engine step, so a higher version can only come from the refresh itself.
        Assert.True(RefreshAndGetDrawingVersion() == RefreshAndGetDrawingVersion(), "The interface is drawn again although nothing has changed.");
        List<string> outdated = [];
        foreach (var (name, make) in changes)
        {
            make();
            // Gives the open panel time to notice the change by itself, about 18 steps.
            PlaySeconds(0.6f);
            if (OpenPanel == panel)
            {
                var shownFacts = ReadAfterNextTick(panel);
                // Time stands still until the panel has been opened anew, so that its countdown can be compared.
                Engine.Current.Clock.Scale = 0;
                Reopen();
                // A changed value is reported twice. If a text should have gone from 3 to 4, this
                // line reports that 4 is missing, and the next one that 3 is still there.
                outdated.AddRange(GetFacts(panel).Except(shownFacts).Select(fact => $"After \"{name}\", it doesn't say: {fact}"));
                outdated.AddRange(shownFacts.Except(GetFacts(panel)).Select(fact => $"After \"{name}\", it still says: {fact}"));
                Engine.Current.Clock.Scale = 1;
            }
            else
            {
                // The change has closed the panel. If it can't be opened any more, nothing is left to compare.
                Reopen();
                // Ends only the loop: what was found after earlier changes is still asserted
                // below. If the panel does open again, this change goes uncompared and the next
                // one is tried.
                if (OpenPanel != panel) break;
            }
        }
        Assert.True(outdated.Count == 0, string.Join('\n', outdated.Take(30)));

        // Closes both popups and hovers, since the panel can be either, and lets the closing play
        // out before opening it again. The steps run even while the clock's scale is 0.
        void Reopen()
        {
            UIController.get.ExitAllPopUps();
            UIController.get.CloseActiveHover();
            PlaySeconds(0.3f);
            open();
            // Popups that open by themselves ignore presses at first.
            PlaySeconds(0.8f);
        }
    }

    static int RefreshAndGetDrawingVersion()
    {
        UIController.get.ActiveHover?.Refresh();
        Engine.Current.Ui.PrepareQuads();
        return Engine.Current.Ui.DrawingVersion;
    }

    /// <summary>
    /// Lists an element before its descendants and includes inactive ones, unlike GetFacts, so
    /// hidden elements may not be replaced either.
    /// </summary>
    static IEnumerable<SceneObject> GetElements(SceneObject element) => element.Children.SelectMany(GetElements).Prepend(element);

    /// <summary>
    /// A popup takes precedence over a hover. The result is null if neither is open, which
    /// AssertUpToDate treats as a closed panel.
    /// </summary>
    static Element? OpenPanel => UIController.get.TopPopUp?.Screen ?? UIController.get.ActiveHover?.Holder;

    /// <summary>
    /// Counts 30 engine steps to a second. A fraction of a step is rounded up to a whole one, and
    /// zero seconds make no step.
    /// </summary>
    static void PlaySeconds(float seconds)
    {
        for (var i = 0; i < seconds * 30; i++) Engine.Current.Step();
    }

    /// <summary>Something that an element shows, such as its text or its colours.</summary>
    readonly record struct Fact(string Element, string Property, object? Value)
    {
        public override string ToString() => $"{Element}: {Property} = {Value}";
    }

    /// <summary>The properties that animations change, and those that the player can't see.</summary>
    static readonly HashSet<string> ignoredProperties = ["VisualOffset", "Zoom", "Angle", "Offset", "AnchorMin", "AnchorMax", "PressDepth", "SiblingIndex",
        "Position", "Rotation", "Scale", "WorldPosition", "Tag", "Offer"];

    /// <summary>
    /// Collects the public properties that can be both read and set, from the panel and its active
    /// descendants. They come from the runtime type, so a new property of an element class is
    /// compared without any change here, unless it is ignored. Delegates are left out, because a
    /// handler that is created anew can differ without anything visible having changed. Facts are
    /// compared by path, property name and the Equals of the value.
    /// </summary>
    static List<Fact> GetFacts(Element panel)
    {
        List<Fact> facts = [];
        AddFacts(panel, panel.Name);
        return facts;

        void AddFacts(Element element, string path)
        {
            foreach (var property in element.GetType().GetProperties())
                if (property is { GetMethod.IsPublic: true, SetMethod.IsPublic: true } && !ignoredProperties.Contains(property.Name)
                    && !typeof(Delegate).IsAssignableFrom(property.PropertyType)) facts.Add(new(path, property.Name, property.GetValue(element)));
            // The number in the path counts from 1 and includes inactive siblings. It keeps
            // children of the same name apart, as in "Queue (1)" and "Queue (2)", and hiding one
            // doesn't renumber the others.
            for (var i = 0; i < element.Children.Count; i++)
                if (element.Children[i] is Element { Active: true } child) AddFacts(child, $"{path}/{child.Name} ({i + 1})");
        }
    }

    /// <summary>Reads the panel just after its countdown, if it has one, has moved on. Otherwise, the countdown might be a moment behind.</summary>
    static List<Fact> ReadAfterNextTick(Element panel)
    {
        var firstFacts = GetFacts(panel);
        // Waits at most 30 steps, one second of play, which is enough for a countdown in seconds
        // to move. Any other changed fact ends the wait too.
        for (var i = 0; i < 30; i++)
        {
            Engine.Current.Step();
            if (GetFacts(panel) is var facts && !facts.SequenceEqual(firstFacts)) return facts;
        }
        return firstFacts;
    }

    /// <param name="result">An element that only appears if the press or drag had its effect.</param>
    [Theory]
    [InlineData("DoctorHover, without elixirs", "Elixir/Hand", "Queue", "Current/Loaded")]
    [InlineData("DoctorHover, without elixirs", "Buy slot", "Buy slot", "Slot 3")]
    [InlineData("MedicineProductionHover, idle", "Medicines/Hand", "Queue", "Current/Medicine")]
    public void A_press_or_drag_survives_everything_that_changes_in_the_panel(string panel, string from, string to, string result)
    {
        var engine = LoadHospital().Engine;
        hospitalPanels[panel](hospital!.Map)();
        PlaySeconds(1);
        // The result must be missing at first, or finding it at the end would prove nothing.
        Assert.Null(Find(result));
        engine.Input.MovePointer(engine.Ui.ToPixels(Find(from)!.Area.Centre));
        engine.Input.Press(MouseButton.Left);
        PlaySeconds(0.1f);
        // The button stays down from here until all the changes are made. In the "Buy slot" case,
        // both ends are the same element, so it is a long press instead of a drag.
        engine.Input.MovePointer(engine.Ui.ToPixels(Find(to)!.Area.Centre));
        foreach (var (name, make) in commonChanges)
        {
            // Without medicines, there would be nothing left to drop, and the drag would fail for
            // a reason that has nothing to do with the panel.
            if (name == "no medicines") continue;
            make();
            PlaySeconds(0.4f);
        }
        engine.Input.Release(MouseButton.Left);
        PlaySeconds(0.1f);
        Assert.NotNull(Find(result));

        // Puts the class name before the path: "DoctorHover, without elixirs" and "Elixir/Hand"
        // give "DoctorHover/Elixir/Hand". It searches anew each time, so it also finds an element
        // that has only just appeared.
        Element? Find(string element) => engine.Ui.Find($"{panel.Split(',')[0]}/{element}");
    }

    [Fact]
    public void Every_panel_is_tested()
    {
        // Covers the concrete subclasses of BaseHover in its own assembly. Popups don't derive
        // their entries from here, so a new one has to be remembered by hand.
        var panels = typeof(BaseHover).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(BaseHover)) && !type.IsAbstract)
            .Select(static type => type.Name);
        // Cuts the state off the names in the tables, so "DoctorHover, treating" counts as
        // DoctorHover. Names that are no class, such as "storage", do no harm, because only hovers
        // missing from the tables are reported.
        Assert.Empty(panels.Except(hospitalPanels.Keys.Concat(wardPanels.Keys).Select(static panel => panel.Split(',')[0])));
    }
}
