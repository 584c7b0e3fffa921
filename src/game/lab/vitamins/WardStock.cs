using Wendmoor.Art;

namespace Wendmoor.Lab;

/// <summary>
/// Lets players in the maternity ward use the hospital's stock of medicines, and collect vitamins from its vitamin maker, which continues to
/// work.
/// </summary>
public sealed class WardStock : Feature
{
    const string LineBegins = VitaminMaker.ObjectTag + "$";

    readonly List<VitaminCollectorModel> glasses = [];
    ElixirContainerModel?[] containers = [];
    string head = "", mastery = "";
    int produced;
    HudButton? button;

    public override Scenes Scenes => Scenes.Maternity;

    /// <summary>The glasses of the vitamin maker; empty if the hospital has no vitamin maker.</summary>
    public IReadOnlyList<VitaminCollectorModel> Glasses => glasses;

    /// <summary>The vitamin maker's level of mastery.</summary>
    public int MasteryLevel => SaveText.Read(mastery.Split('/')[0], out int level) ? Math.Max(level, 0) : 0;

    public override IEnumerable<(string, Func<SuperObject>)> Buildings => [(nameof(MaternityVitaminMaker), () => new MaternityVitaminMaker(this))];

    public override void Enter(SceneObject scene) => scene.Add(new Filling(this));

    /// <summary>Continues to fill the vitamin glasses while the player is in the maternity ward.</summary>
    sealed class Filling(WardStock all) : Component
    {
        protected override void OnFrame()
        {
            foreach (var glass in all.glasses) glass.Update(Engine.Current.Clock.Delta);
        }
    }

    public override void Show(BaseUIController hub) =>
        (button = hub.MainScreen.AddButton(HudPlace.BottomLeft, "Vitamins", Theme.Green, MedicineIcons.Of(new(MedicineType.Vitamins, 0)), "VITAMINS/TAB",
            ShowGlasses)).IsUnlocked = false;

    internal void ShowGlasses()
    {
        if (button is { IsUnlocked: true }) UIController.Current?.Popup<MaternityVitaminCollectorPopup>().Open(glasses, MasteryLevel);
        else BaseGameState.Display.Say(State == nameof(RotatableObject.State.waitingForUser)
            ? Texts.Get("push_notifications/building_ready_push", Texts.Get(GameData.Current.Shop.Find(VitaminMaker.ObjectTag)!.ShopTitle))
            : Texts.Get("COMING_SOON_INFO"));
    }

    /// <summary>
    /// Returns a glass with vitamins that a patient still needs. Returns null if no vitamins are missing, or if the player can't collect all the
    /// missing ones now.
    /// </summary>
    internal VitaminCollectorModel? GlassToEmptyFor(IReadOnlyDictionary<MedicineDatabaseEntry, int> needs)
    {
        if (button is not { IsUnlocked: true }) return null;
        var player = Game.Instance.gameState();
        var missing = needs.Select(need =>
                (Glass: glasses.Find(glass => glass.med == need.Key.reference), Amount: need.Value - player.GetCureCount(need.Key.reference)))
            .Where(static need => need.Amount > 0).ToList();
        return missing.TrueForAll(static need => need.Glass is { IsUnlocked: true } glass && glass.Ready >= need.Amount)
            && missing.Sum(static need => need.Amount) <= player.GetTankSorageLeftCapacity() ? missing.FirstOrDefault().Glass : null;
    }

    string? State => head.Split('/').ElementAtOrDefault(2);

    /// <summary>
    /// Shows the vitamin tree in the ward's garden if the hospital has a vitamin maker. The glasses can only be opened if the machine is in use.
    /// </summary>
    void LeadToGlasses(bool isWorking)
    {
        var map = AreaMapController.Map!;
        button?.IsUnlocked = isWorking;
        map.Building<MaternityVitaminMaker>()?.Object.Active = glasses.Count > 0;
        if (isWorking) map.MakersElsewhere[VitaminMaker.ObjectTag] = ShowGlasses; else map.MakersElsewhere.Remove(VitaminMaker.ObjectTag);
    }

    // The record ----------------------------------------------------------------------------------------------------------

    static int FindLine(List<string>? lines) => lines?.FindIndex(static line => line.Contains(LineBegins, StringComparison.Ordinal)) ?? -1;

    public override void Read(Arrival arrival)
    {
        glasses.Clear();
        var player = Game.Instance.gameState();
        containers = [ElixirContainerModel.InitFromSave(ElixirTank.ObjectTag, arrival.Save),
            ElixirContainerModel.InitFromSave(ElixirStorage.ObjectTag, arrival.Save)];
        (player.ElixirTank, player.ElixirStore) = (containers[0], containers[1]);
        BaseGameState.Running!.RecountElixirs();
        LeadToGlasses(isWorking: false);
        if (FindLine(arrival.Save.LaboratoryObjectsData) is not (>= 0 and var at)) return;
        var parts = arrival.Save.LaboratoryObjectsData![at].Split(';', 3);
        (head, mastery) = (parts[0], parts.ElementAtOrDefault(2) ?? "");
        var pace = MasterySystemParser.Instance.GetMasterableConfigData(VitaminMaker.ObjectTag) is MasterableProductionMachineConfigData config
            ? BalanceableFactory.CreateVMFillRatioMultiplier(config) : BalanceableFactory.CreateVMFillRatioMultiplier((MasterableProperties?)null);
        foreach (var vitamin in GameData.Current.Medicines.cures[(int)MedicineType.Vitamins].medicines) Take(new(vitamin.reference, pace));
        produced = VitaminMaker.ReadGlasses(parts.ElementAtOrDefault(1) ?? "", pace, Take) ?? 0;
        EmulateTime(arrival.Away);
        LeadToGlasses(State == nameof(RotatableObject.State.working));
    }

    void Take(VitaminCollectorModel glass)
    {
        glass.capacityChanged += (_, _, _, came, _, _, _) => produced = (int)Math.Min((long)produced + came, int.MaxValue);
        if (glasses.FindIndex(known => known.med == glass.med) is >= 0 and var place) glasses[place] = glass; else glasses.Add(glass);
    }

    public override void EmulateTime(TimePassedObject away)
    {
        foreach (var glass in glasses) glass.Update(away);
    }

    public override IEnumerable<(RecordPart, Action<Save>)> Writes => [(RecordPart.Others, Write)];

    void Write(Save save)
    {
        if (save.LaboratoryObjectsData is not { } lines) return;
        // Copy the list before changing it, because an earlier save may still be using it.
        save.LaboratoryObjectsData = [.. lines];
        foreach (var container in containers) container?.Save(save);
        if (glasses.Count > 0 && FindLine(lines) is >= 0 and var at)
            save.LaboratoryObjectsData[at] = $"{head};{VitaminMaker.WriteGlasses(glasses, produced)}{(mastery.Length > 0 ? ";" : "")}{mastery}";
    }
}
