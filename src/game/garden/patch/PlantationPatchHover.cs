using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Garden;

/// <summary>
/// The panel that opens when the player taps a patch. It shows seeds to drag over the garden, the time that is left, or the tools that the patch
/// needs.
/// </summary>
public sealed class PlantationPatchHover : BaseHover
{
    const int itemsPerPage = 3;
    const float WaitingWidth = 340, WaitingHeight = 164, SeedsHeight = 244, ToolsWidth = 300, ToolsHeight = 230;
    static readonly Vector2 Seed = new(112, 146), Tool = new(108, 108);

    Label title = null!, words = null!;
    Element waitingMenu = null!, tools = null!;
    Pages PlantHover = null!;
    SpeedUp work = null!;
    List<MedicineRef> medicines = [];
    MedicineRef? firstLockedMedicine;
    EPatchState shown;

    public PlantationPatch? Patch { get; private set; }

    protected override void Build()
    {
        var bubble = MakeBubble(WaitingWidth, WaitingHeight);
        title = new Label("Title", bubble, Theme.Name).Strip(0, 32, 12, 20);
        words = new Label("Words", bubble, Theme.Body(16)) { Wraps = true }.Strip(0, 66, 10, 18);
        // The page dots are on the side that faces away from the patch, where they aren't in the way when the player drags seeds to the patch.
        PlantHover = new Pages("Seeds", bubble, itemsPerPage, MakeSeed).Fill(0, 54, 0, 0);
        waitingMenu = new Element("Waiting", bubble).Fill();
        work = new SpeedUp(waitingMenu, () => Patch?.SpeedUpWithDiamonds(SpeedingUp, SelectNextToSpeedUp)).Strip(1, SpeedUp.Natural, -18, 24);
        tools = new Element("Tools", bubble) { Layout = Layout.Row(14, along: Align.Centre) }.Strip(1, Tool.Y, -20, 12);
    }

    public void Open(PlantationPatch patch)
    {
        if (IsOpen) Close();
        Initialize();
        (Patch, patch.IsSelected) = (patch, true);
        ShowState();
        var (at, half) = (patch.Object.WorldPosition + new Vector3(0, 0.3f, 0), new Vector3(0.75f, 0, 0.75f));
        SetWorldPointHovering(at, at - half, at + half + new Vector3(0, 0.5f, 0));
        PlantHover.DotsAreAbove = IsAbove;
        MoveCameraToShow();
    }

    /// <summary>Called when the state of the patch may have changed.</summary>
    internal void Refresh()
    {
        if (Patch.IsAlive() && Patch.PatchState != shown) ShowState();
    }

    void ShowState()
    {
        shown = Patch!.PatchState;
        var (isEmpty, isGrowing) = (shown == EPatchState.empty, Patch.IsGrowing);
        (PlantHover.Active, waitingMenu.Active, tools.Active) = (isEmpty, isGrowing, !isEmpty && !isGrowing);
        (title.Active, words.Active) = (isEmpty || isGrowing, !isEmpty && !isGrowing);
        Holder.Size = isEmpty ? new(WaitingWidth, SeedsHeight) : isGrowing ? new(WaitingWidth, WaitingHeight) : new(ToolsWidth, ToolsHeight);
        if (isEmpty) ShowSeeds();
        else if (isGrowing)
        {
            title.Text = Texts.Get(Patch.GrowingPlant is { } plant && shown == EPatchState.producing ? plant.Entry.Name : "PLANTATION");
            ShowProgress();
        }
        else ShowTools();
    }

    protected override void OnFrame()
    {
        if (!Patch.IsAlive()) Close();
        else if (waitingMenu.Active) ShowProgress();
    }

    void ShowProgress()
    {
        if (Patch is { IsGrowing: true }) work.Show(Math.Max(0, Patch.GetTimeToEndProducing()), Patch.productionTime, Patch.SpeedUpCost);
    }

    /// <summary>Opens the panel of another patch that can be sped up in the same way. If there is none, closes this panel.</summary>
    void SelectNextToSpeedUp()
    {
        var next = AllFeatures.Of<MedicinalGarden>().Garden?.Open.FirstOrDefault(patch => patch.PatchState == shown && patch.GetTimeToEndProducing() > 0);
        if (next is not null) next.ShowHover(); else Close();
    }

    // What can be sown ----------------------------------------------------------------------------------------------------

    void ShowSeeds()
    {
        title.Text = Texts.Get("GARDEN/FREE");
        var level = Game.Instance.gameState().GetHospitalLevel();
        var all = GameData.Current.Medicines.cures[(int)MedicineType.BasePlant].medicines.Where(static plant => plant.minimumLevel != -2)
            .OrderBy(static plant => plant.minimumLevel);
        medicines = [.. all.Where(plant => plant.minimumLevel <= level).Select(static plant => plant.reference)];
        firstLockedMedicine = all.FirstOrDefault(plant => plant.minimumLevel > level)?.reference;
        var count = medicines.Count + (firstLockedMedicine is null ? 0 : 1);
        // Makes the panel wide enough for all tiles. If they need several pages, it gets the width of a full page with its arrows.
        Holder.Size = Holder.Size with { X = count > itemsPerPage ? 470 : Math.Max(360, count * 122 + 30) };
        PlantHover.Show(count, i => i < medicines.Count && MedicineBadgeHintsController.Get().GetMedicineNeededToHealCount(medicines[i]) > 0);
    }

    void MakeSeed(Element items, int i)
    {
        if (i >= medicines.Count)
        {
            ToolTile.MakeLocked(items, firstLockedMedicine!, Seed,
                tile => new Icon("Icon", tile, MedicineIcons.Of(firstLockedMedicine!)).Fill(12, 8, 12, 62), this);
            return;
        }
        var medicine = medicines[i];
        var plant = (BasePlantInfo)medicine.Entry;
        var tile = MakeTool(items, PlantationPatchToolType.seed, medicine);
        new Label("Name", tile, Theme.Amount).Says(plant.Name).Strip(1, 22, -36, 5);
        new Icon("Coin", tile, Icons.Coin).Pin(At.BottomLeft, 22, 22, 6, -10);
        new Label("Price", tile, Theme.Amount) { Text = $"{PlantationPatch.PriceOf(plant)}", Align = Align.Left }.Pin(At.BottomLeft, 30, 22, 29, -10);
        new Label("Time", tile, Theme.Small) { Align = Align.Right, Text = UIController.GetFormattedShortTime((int)plant.ProductionTime) }
            .Pin(At.BottomRight, 56, 22, -7, -10);
        ToolTile.Mark(tile, medicine);
    }

    // Tools ---------------------------------------------------------------------------------------------------------------

    void ShowTools()
    {
        while (tools.Children.Count > 0) tools.Children[^1].Destroy();
        words.Text = Texts.Get(shown switch
        {
            EPatchState.waitingForUser => "GARDEN/RIPE",
            EPatchState.waitingForHelp => "GARDEN/ASKED",
            _ => Patch!.CanAskForHelp ? "GARDEN/TIRED" : "GARDEN/VERY_TIRED",
        });
        if (shown == EPatchState.waitingForUser) Named(PlantationPatchToolType.collect, "GARDEN/HARVEST");
        else Named(PlantationPatchToolType.renew, "GARDEN/DIG");
        if (Patch!.CanAskForHelp) Named(PlantationPatchToolType.help, "HELP/ASK");

        void Named(PlantationPatchToolType type, string key) =>
            new Label("Name", MakeTool(tools, type, null), Theme.Amount).Says(key).Strip(1, 20, -5, 4);
    }

    Panel MakeTool(Element parent, PlantationPatchToolType type, MedicineRef? medicine)
    {
        var patch = Patch!;
        return ToolTile.Make(parent, medicine?.ToString() ?? type.ToString(), medicine is null ? Tool : Seed,
            tile => PlantationPatchTool.PictureOf(type, medicine, tile).Fill(12, 6, 12, medicine is null ? 24 : 62), this,
            (hand, ended) => PlantationPatchTool.Initialize(hand, patch, type, medicine, ended),
            () =>
            {
                var before = patch.PatchState;
                PlantationPatchTool.UseOn(patch, type, medicine);
                if (patch.PatchState != before) patch.CloseHover();
            });
    }

    public override void UpdateAccordingToMode()
    {
        base.UpdateAccordingToMode();
        PlantHover.DotsAreAbove = IsAbove;
    }

    public override void Close()
    {
        if (Patch.IsAlive()) Patch.IsSelected = false;
        Patch = null;
        base.Close();
    }
}
