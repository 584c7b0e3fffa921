using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Garden;

/// <summary>
/// The panel that opens when the player taps a patch. It shows seeds to drag over the garden, the time until the patch is ready, or the tools
/// that the patch needs.
/// </summary>
public sealed class PlantationPatchHover : BaseHover
{
    const int itemsPerPage = 3;
    const float WaitingWidth = 340, WaitingHeight = 164, SeedsHeight = 244, ToolsWidth = 300, ToolsHeight = 230;
    static readonly Vector2 SeedTileSize = new(112, 146), ToolTileSize = new(108, 108);

    Label title = null!, instructions = null!;
    Element waitingMenu = null!, tools = null!;
    ItemPager PlantHover = null!;
    SpeedUpPanel speedUpPanel = null!;

    public PlantationPatch? Patch { get; private set; }

    protected override void Build()
    {
        var bubble = MakeBubble(WaitingWidth, WaitingHeight);
        title = new Label("Title", bubble, Theme.NameText).FillWidthAtTop(32, 12, 20);
        instructions = new Label("Words", bubble, Theme.Body(16)) { Wraps = true }.FillWidthAtTop(66, 10, 18);
        PlantHover = new ItemPager("Seeds", bubble, itemsPerPage, MakeSeedTile).Fill(0, 54, 0, 0);
        waitingMenu = new Element("Waiting", bubble).Fill();
        speedUpPanel = new SpeedUpPanel(waitingMenu, SpeedUp).FillWidthAtBottom(SpeedUpPanel.DefaultHeight, -18, 24);
        tools = new Element("Tools", bubble) { Layout = Layout.Row(14, along: Align.Centre) }.FillWidthAtBottom(ToolTileSize.Y, -20, 12);
    }

    public void Open(PlantationPatch patch)
    {
        if (IsOpen) Close();
        Initialize();
        Patch = patch;
        patch.IsSelected = true;
        Refresh();
        var centre = patch.Object.WorldPosition + new Vector3(0, 0.3f, 0);
        var halfSize = new Vector3(0.75f, 0, 0.75f);
        SetWorldPointHovering(centre, centre - halfSize, centre + halfSize + new Vector3(0, 0.5f, 0));
        // The page dots are on the side that faces away from the patch, so that they aren't in the way when the player drags seeds to it.
        PlantHover.AreDotsAbove = IsAbove;
        MoveCameraToShow();
    }

    protected override bool IsOwnerGone => !Patch.IsAlive();

    protected override void ShowState()
    {
        var isEmpty = Patch!.PatchState == EPatchState.empty;
        var isGrowing = Patch.IsGrowing;
        PlantHover.Active = isEmpty;
        waitingMenu.Active = isGrowing;
        tools.Active = !isEmpty && !isGrowing;
        title.Active = isEmpty || isGrowing;
        instructions.Active = !isEmpty && !isGrowing;
        if (isEmpty) ShowSeeds();
        else if (isGrowing)
        {
            Holder.Size = new(WaitingWidth, WaitingHeight);
            title.Text = Texts.Get(Patch.GrowingPlant is { } plant && Patch.PatchState == EPatchState.producing ? plant.Entry.Name : "PLANTATION");
            speedUpPanel.Show(Math.Max(0, Patch.GetTimeToEndProducing()), Patch.productionTime, Patch.SpeedUpCost);
        }
        else ShowTools();
    }

    void SpeedUp()
    {
        if (Patch is not { PatchState: var state } patch) return;
        patch.SpeedUpWithDiamonds(SpeedUpTransaction, () => SelectNextToSpeedUp(state));
    }

    /// <summary>Opens the panel of another patch that can be sped up in the same way. If there is none, closes this panel.</summary>
    void SelectNextToSpeedUp(EPatchState state)
    {
        var next = AllFeatures.Get<MedicinalGarden>()
            .Garden?.OpenPatches.FirstOrDefault(patch => patch.PatchState == state && patch.GetTimeToEndProducing() > 0);
        if (next is not null) next.ShowHover(); else Close();
    }

    // What can be sown ----------------------------------------------------------------------------------------------------

    void ShowSeeds()
    {
        title.Text = Texts.Get("GARDEN/FREE");
        PlantHover.Show(MedicineType.BasePlant);
        // If the seeds need several pages, the panel is as wide as a full page with its arrows.
        Holder.Size = new(PlantHover.PageCount > 1 ? 470 : Math.Max(360, PlantHover.ItemCount * 122 + 30), SeedsHeight);
    }

    Action? MakeSeedTile(Element parent, MedicineRef medicine, bool isLocked)
    {
        if (isLocked)
        {
            ToolTile.MakeLocked(parent, medicine, SeedTileSize, tile => new Icon("Icon", tile, MedicineIcons.Of(medicine)).Fill(12, 8, 12, 62), this);
            return null;
        }
        var plant = (BasePlantInfo)medicine.Entry;
        var tile = MakeToolTile(parent, PlantationPatchToolType.seed, medicine);
        new Label("Name", tile, Theme.Amount).WithTextKey(plant.Name).FillWidthAtBottom(22, -36, 5);
        new Icon("Coin", tile, Icons.Coin).Pin(Anchor.BottomLeft, 22, 22, 6, -10);
        var price = new Label("Price", tile, Theme.Amount) { Align = Align.Left }.Pin(Anchor.BottomLeft, 30, 22, 29, -10);
        var time = new Label("Time", tile, Theme.SmallText) { Align = Align.Right }.Pin(Anchor.BottomRight, 56, 22, -7, -10);
        return () =>
        {
            price.Text = $"{PlantationPatch.GetSeedPrice(plant)}";
            time.Text = UIController.GetFormattedShortTime((int)plant.ProductionTime);
            ToolTile.UpdateNeededIcon(tile, medicine);
        };
    }

    // Tools ---------------------------------------------------------------------------------------------------------------

    void ShowTools()
    {
        Holder.Size = new(ToolsWidth, ToolsHeight);
        instructions.Text = Texts.Get(Patch!.PatchState switch
        {
            EPatchState.waitingForUser => "GARDEN/RIPE",
            EPatchState.waitingForHelp => "GARDEN/ASKED",
            _ => Patch.CanAskForHelp ? "GARDEN/TIRED" : "GARDEN/VERY_TIRED",
        });
        tools.ShowContents((IsRipe: Patch.PatchState == EPatchState.waitingForUser, Patch.CanAskForHelp),
            (_, patch) => AddTools(patch.IsRipe, patch.CanAskForHelp));
    }

    void AddTools(bool isRipe, bool canAskForHelp)
    {
        if (isRipe) AddTool(PlantationPatchToolType.collect, "GARDEN/HARVEST");
        else AddTool(PlantationPatchToolType.renew, "GARDEN/DIG");
        if (canAskForHelp) AddTool(PlantationPatchToolType.help, "HELP/ASK");

        void AddTool(PlantationPatchToolType type, string key) =>
            new Label("Name", MakeToolTile(tools, type, medicine: null), Theme.Amount).WithTextKey(key).FillWidthAtBottom(20, -5, 4);
    }

    Panel MakeToolTile(Element parent, PlantationPatchToolType type, MedicineRef? medicine)
    {
        var patch = Patch!;
        return ToolTile.Make(parent, medicine?.ToString() ?? type.ToString(), medicine is null ? ToolTileSize : SeedTileSize,
            tile => PlantationPatchTool.CreatePicture(type, medicine, tile).Fill(12, 6, 12, medicine is null ? 24 : 62), this,
            (handle, ended) => PlantationPatchTool.Initialize(handle, patch, type, medicine, ended),
            () =>
            {
                var previousState = patch.PatchState;
                PlantationPatchTool.UseOn(patch, type, medicine);
                if (patch.PatchState != previousState) patch.CloseHover();
            });
    }

    public override void UpdateAccordingToMode()
    {
        base.UpdateAccordingToMode();
        PlantHover.AreDotsAbove = IsAbove;
    }

    public override void Close()
    {
        if (Patch.IsAlive()) Patch.IsSelected = false;
        Patch = null;
        base.Close();
    }
}
