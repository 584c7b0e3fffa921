using Wendmoor.Art;

namespace Wendmoor.Lab;

/// <summary>Lets players in the maternity ward use the hospital's stock of medicines and the hospital's vitamin maker, which continues to work.</summary>
public sealed class MaternityStock : Feature
{
    const string LinePrefix = VitaminMaker.ObjectTag + "$";

    readonly List<VitaminCollectorModel> glasses = [];
    ElixirContainerModel?[] containers = [];
    string buildingText = "", masteryText = "";
    int producedCount;
    HudButton? button;

    public override Scenes Scenes => Scenes.Maternity;

    /// <summary>The glasses of the vitamin maker; empty if the hospital has no vitamin maker.</summary>
    public IReadOnlyList<VitaminCollectorModel> Glasses => glasses;

    /// <summary>The vitamin maker's level of mastery.</summary>
    public int MasteryLevel => SaveText.TryParse(masteryText.Split('/')[0], out int level) ? Math.Max(level, 0) : 0;

    public override IEnumerable<(string, Func<SuperObject>)> Buildings => [(nameof(MaternityVitaminMaker), () => new MaternityVitaminMaker(this))];

    public override void EnterScene(SceneObject scene) => scene.Add(new GlassUpdater(this));

    sealed class GlassUpdater(MaternityStock stock) : Component
    {
        protected override void OnFrame()
        {
            foreach (var glass in stock.glasses) glass.Update(Engine.Current.Clock.Delta);
        }
    }

    public override void SetUpMainScreen(BaseUIController hub) =>
        (button = hub.MainScreen.AddButton(HudPlace.BottomLeft, "Vitamins", Theme.Green, MedicineIcons.Of(new(MedicineType.Vitamins, id: 0)), "VITAMINS/TAB",
            ShowGlasses)).IsUnlocked = false;

    internal void ShowGlasses()
    {
        if (button is { IsUnlocked: true }) UIController.Current?.Popup<MaternityVitaminCollectorPopup>().Open(glasses, MasteryLevel);
        else BaseGameState.Display.ShowMessage(MachineState == nameof(RotatableObject.State.waitingForUser)
            ? Texts.Get("push_notifications/building_ready_push", Texts.Get(GameData.Current.ObjectInfos.Find(VitaminMaker.ObjectTag)!.ShopTitle))
            : Texts.Get("COMING_SOON_INFO"));
    }

    /// <summary>
    /// Returns a glass with vitamins that a patient still needs. Returns null if no vitamins are missing, or if the player can't collect all the
    /// missing ones now.
    /// </summary>
    internal VitaminCollectorModel? FindGlassToCollect(IReadOnlyDictionary<MedicineDatabaseEntry, int> needs)
    {
        if (button is not { IsUnlocked: true }) return null;
        var player = Game.Instance.gameState();
        var missing = needs.Select(need =>
                (Glass: glasses.Find(glass => glass.med == need.Key.reference), Amount: need.Value - player.GetCureCount(need.Key.reference)))
            .Where(static need => need.Amount > 0).ToList();
        return missing.TrueForAll(static need => need.Glass is { IsUnlocked: true } glass && glass.ReadyCount >= need.Amount)
            && missing.Sum(static need => need.Amount) <= player.GetTankSorageLeftCapacity() ? missing.FirstOrDefault().Glass : null;
    }

    string? MachineState => buildingText.Split('/').ElementAtOrDefault(2);

    /// <summary>
    /// Shows the vitamin tree in the ward's garden if the hospital has a vitamin maker, and gives access to the glasses if the machine is in use.
    /// </summary>
    void UpdateVitaminAccess(bool isMakerWorking)
    {
        var map = AreaMapController.Map!;
        button?.IsUnlocked = isMakerWorking;
        map.GetBuilding<MaternityVitaminMaker>()?.Object.Active = glasses.Count > 0;
        if (isMakerWorking) map.MakersInOtherScene[VitaminMaker.ObjectTag] = ShowGlasses; else map.MakersInOtherScene.Remove(VitaminMaker.ObjectTag);
    }

    // The record ----------------------------------------------------------------------------------------------------------

    static int FindVitaminMakerLine(List<string>? lines) => lines?.FindIndex(static line => line.Contains(LinePrefix, StringComparison.Ordinal)) ?? -1;

    public override void Read(LoadContext context)
    {
        glasses.Clear();
        var player = Game.Instance.gameState();
        containers = [ElixirContainerModel.InitFromSave(ElixirTank.ObjectTag, context.Save),
            ElixirContainerModel.InitFromSave(ElixirStorage.ObjectTag, context.Save)];
        player.ElixirTank = containers[0];
        player.ElixirStore = containers[1];
        BaseGameState.Current!.RecountElixirs();
        UpdateVitaminAccess(isMakerWorking: false);
        if (FindVitaminMakerLine(context.Save.LaboratoryObjectsData) is not (>= 0 and var lineIndex)) return;
        var parts = context.Save.LaboratoryObjectsData![lineIndex].Split(';', 3);
        buildingText = parts[0];
        masteryText = parts.ElementAtOrDefault(2) ?? "";
        var fillRatioMultiplier = MasterySystemParser.Instance.GetMasterableConfigData(VitaminMaker.ObjectTag) is MasterableProductionMachineConfigData config
            ? BalanceableFactory.CreateVMFillRatioMultiplier(config) : BalanceableFactory.CreateVMFillRatioMultiplier((MasterableProperties?)null);
        foreach (var vitamin in GameData.Current.Medicines.cures[(int)MedicineType.Vitamins].medicines)
            AddOrReplaceGlass(new(vitamin.reference, fillRatioMultiplier));
        producedCount = VitaminMaker.ReadProduction(parts.ElementAtOrDefault(1) ?? "", fillRatioMultiplier, AddOrReplaceGlass) ?? 0;
        EmulateTime(context.TimeAway);
        UpdateVitaminAccess(MachineState == nameof(RotatableObject.State.working));
    }

    void AddOrReplaceGlass(VitaminCollectorModel glass)
    {
        glass.capacityChanged += (_, _, _, addedAmount, _, _, _) => producedCount = (int)Math.Min((long)producedCount + addedAmount, int.MaxValue);
        if (glasses.FindIndex(existing => existing.med == glass.med) is >= 0 and var index) glasses[index] = glass; else glasses.Add(glass);
    }

    public override void EmulateTime(TimePassedObject timeAway)
    {
        foreach (var glass in glasses) glass.Update(timeAway);
    }

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters => [(RecordPart.Others, Write)];

    void Write(Save save)
    {
        if (save.LaboratoryObjectsData is not { } lines) return;
        // Copy the list before changing it, because an earlier save may still be using it.
        save.LaboratoryObjectsData = [.. lines];
        foreach (var container in containers) container?.Save(save);
        if (glasses.Count > 0 && FindVitaminMakerLine(lines) is >= 0 and var lineIndex)
            save.LaboratoryObjectsData[lineIndex] = $"{buildingText};{VitaminMaker.WriteGlasses(glasses, producedCount)}{(masteryText.Length > 0 ? ";" : "")}{masteryText}";
    }
}
