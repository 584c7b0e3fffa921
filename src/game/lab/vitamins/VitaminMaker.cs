namespace Wendmoor.Lab;

/// <summary>
/// A machine with a glass for each kind of vitamin. The glasses fill by themselves, even while nobody is playing. The player collects the
/// vitamins in the machine's info popup or in the maternity ward.
/// </summary>
public sealed partial class VitaminMaker : RotatableObject, IProductables, IInfoSubject
{
    public const string ObjectTag = "VitaminMaker";
    const char SEPARATOR_VITAMIN_MAKER_DATA = '!', SEPARATOR_VITAMIN_COLLECTORS = '#';

    readonly List<VitaminCollectorModel> glasses = [];
    BalanceableFloat fillRatioMultiplier = null!;

    public IReadOnlyList<VitaminCollectorModel> vitaminModels => glasses;

    /// <summary>The number of vitamins that have ever been added to the glasses, including those that the player has paid for.</summary>
    public int ProducedMedicines { get; private set; }

    public override void Initialize(Rotations info, Vector2i position, Rotation rotation, State _state, bool shouldDisappear)
    {
        base.Initialize(info, position, rotation, _state, shouldDisappear);
        if (_state == State.working) AddToBuiltMachines(); else Object.Add(new FirstMedicineSign(this, MedicineType.Vitamins));
    }

    protected override MasterableProperties SetupMasterableProperties()
    {
        var mastery = new VitaminMakerMasterableProperties(Tag);
        fillRatioMultiplier = BalanceableFactory.CreateVMFillRatioMultiplier(mastery);
        foreach (var vitamin in GameData.Current.Medicines.cures[(int)MedicineType.Vitamins].medicines)
            AddOrReplaceGlass(new VitaminCollectorModel(vitamin.reference, fillRatioMultiplier));
        return mastery;
    }

    void AddOrReplaceGlass(VitaminCollectorModel model)
    {
        model.capacityChanged += OnCapacityChanged;
        model.vitaminCollected += OnVitaminCollected;
        if (glasses.FindIndex(existing => existing.med == model.med) is >= 0 and var index) glasses[index] = model; else glasses.Add(model);
    }

    void AddToBuiltMachines()
    {
        if (!BaseGameState.BuiltProductionMachines.Contains(this)) BaseGameState.BuiltProductionMachines.Add(this);
    }

    protected override void OnDestroyed() => BaseGameState.BuiltProductionMachines.Remove(this);

    public override void OnClickWaitForUser()
    {
        base.OnClickWaitForUser();
        if (state != State.working) return;
        AddToBuiltMachines();
        SoundsController.Instance.PlayMagicPoof();
        MedicineBadgeHintsController.Get().UpdateMedicineWillBeNeededToHealWithMachine(GetRoomInfo());
    }

    // Work ----------------------------------------------------------------------------------------------------------------

    public override void IsoUpdate()
    {
        base.IsoUpdate();
        for (var i = 0; i < glasses.Count; i++) glasses[i].Update(Engine.Current.Clock.Delta);
        ShowJuice();
    }

    public override void EmulateTime(TimePassedObject timePassed)
    {
        base.EmulateTime(timePassed);
        isCatchingUp = true;
        foreach (var model in glasses) model.Update(timePassed);
        isCatchingUp = false;
    }

    void OnCapacityChanged(float fill, float current, int max, int producedAmount, MedicineRef vitamin, int timeToDrop,
        VitaminCollectorModel.VitaminSource source)
    {
        if (producedAmount <= 0 || map.VisitingMode) return;
        ProducedMedicines = (int)Math.Min((long)ProducedMedicines + producedAmount, int.MaxValue);
        masterableProperties!.AddMasteryProgress(producedAmount);
        ShowNewVitamins(vitamin, producedAmount);
    }

    // Tells listeners that a vitamin has been collected, and shows an effect if a patient in bed can now be cured with it.
    void OnVitaminCollected(int amount, MedicineRef vitamin) => HandlePickupParticle(Middle, isProbeTable: true);

    /// <summary>Returns whether all unlocked glasses are full.</summary>
    public bool IsCollectorFull()
    {
        for (var i = 0; i < glasses.Count; i++)
            if (glasses[i] is { IsFull: false, IsUnlocked: true }) return false;
        return true;
    }

    /// <summary>Returns the seconds until all unlocked glasses are full; -1 if they already are, or if the machine isn't in use yet.</summary>
    public int GetSecondsToFullfillCollector() => state == State.working ? glasses.Max(static model => model.GetSecondsToFullfillCollector()) : -1;

    /// <summary>
    /// Returns the seconds until this many more vitamins have been made; <see cref="int.MaxValue"/> if all glasses are full before that. The
    /// glasses fill at the same time.
    /// </summary>
    public override int CalcTimeToMastershipUpgrade(int vitamins) => glasses.Where(static model => model.IsUnlocked && model.FillRatio > 0)
        .SelectMany(static model => Enumerable.Range(model.ReadyCount + 1, model.GetAmountToFillToMaxCapacity())
        .Select(vitamin => (vitamin - model.capacity) * 3600 / model.FillRatio))
        .Order().Skip(vitamins - 1).Select(static seconds => (int)MathF.Ceiling(seconds)).FirstOrDefault(int.MaxValue);

    int IInfoSubject.CompletedWorkCount => ProducedMedicines;
    string IProductables.GetTag() => Tag;
    Vector2i IProductables.GetPosition() => position;
    public bool HasFreeSlotsForProduction() => false;
    void IProductables.AddMedicineToQueue(MedicineRef medicine) { }

    // Saving --------------------------------------------------------------------------------------------------------------

    // Example: "Vitamins(0)%3.5%1%60%10%#!57" contains one glass, which ends with "#", and the number of vitamins ever made, which is 57. The
    // progress of the mastery follows after a semicolon.
    public override string SaveToString() =>
        $"{base.SaveToString()};{WriteGlasses(glasses, ProducedMedicines)};{masterableProperties!.SaveToStringMastership()}";

    /// <summary>Reads the machine's data. If the text for a vitamin is missing or can't be read, the player gets a new, full glass.</summary>
    public override void LoadFromString(string str, TimePassedObject timePassed, int actionsDone)
    {
        base.LoadFromString(str, timePassed, actionsDone);
        if (str.Split(';') is not [_, var machineData, ..]) return;
        ProducedMedicines = ReadProduction(machineData, fillRatioMultiplier, AddOrReplaceGlass) ?? ProducedMedicines;
        masterableProperties!.LoadFromString(str, ProducedMedicines);
    }

    // In storage, the machine would lose the levels of its glasses, for which the player has paid.
    protected override bool MustStayOnMap => true;

    internal static string WriteGlasses(IEnumerable<VitaminCollectorModel> glasses, int produced) =>
        string.Concat(glasses.Select(static glass => glass.SaveToString() + SEPARATOR_VITAMIN_COLLECTORS)) + SEPARATOR_VITAMIN_MAKER_DATA
            + SaveText.Join(';', produced);

    /// <returns>The number of vitamins ever made; null if the text doesn't contain it.</returns>
    internal static int? ReadProduction(string text, BalanceableFloat fillRatioMultiplier, Action<VitaminCollectorModel> addGlass)
    {
        var parts = text.Split(SEPARATOR_VITAMIN_MAKER_DATA);
        foreach (var glass in parts[0].Split(SEPARATOR_VITAMIN_COLLECTORS, StringSplitOptions.RemoveEmptyEntries))
            if (VitaminCollectorModel.Read(glass, fillRatioMultiplier) is { } model) addGlass(model);
            else Log.Warning($"{ObjectTag}: cannot read \"{glass}\"; the player gets a new glass.");
        return SaveText.TryParse(parts.ElementAtOrDefault(1), out int produced) ? Math.Max(produced, 0) : null;
    }
}
