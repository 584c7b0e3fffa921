namespace Wendmoor.Lab;

/// <summary>
/// The panel of a probe table. It offers elixirs to drag onto tables while the table is empty, shows the time left while an elixir is brewing,
/// and offers the collecting tool when the elixir is ready.
/// </summary>
public sealed class ProbeTableHover : BaseHover
{
    const int itemsPerPage = 3;
    const float Width = 400, TitleHeight = 54, WaitingHeight = 164, ElixirsHeight = 244;

    Label title = null!;
    Element ElixirMenuFrame = null!, waitingMenu = null!;
    ItemPager ElixirHover = null!;
    Label ElixirNameText = null!;
    SpeedUpPanel speedUpPanel = null!;
    List<MedicineRef> medicines = [];
    MedicineRef? firstLockedMedicine;

    public ProbeTable? table => Owner as ProbeTable;

    protected override void Build()
    {
        var bubble = MakeBubble(Width, WaitingHeight);
        title = new Label("Title", bubble, Theme.NameText).WithTextKey("SHOP_TITELS/TEST_TUBE_TABLE").FillWidthAtTop(32, 10, 20);
        ElixirHover = new ItemPager("Elixirs", bubble, itemsPerPage, (parent, i) =>
            ProbeTableHoverElement.Make(parent, table!, i < medicines.Count ? medicines[i] : firstLockedMedicine, isLocked: i >= medicines.Count))
                .Fill(0, TitleHeight, 0, 0);

        waitingMenu = new Element("Waiting", bubble).Fill();
        ElixirNameText = new Label("Name", waitingMenu, Theme.NameText).FillWidthAtTop(32, 12, 20);
        speedUpPanel = new SpeedUpPanel(waitingMenu, SpeedUpWithDiamonds).FillWidthAtBottom(SpeedUpPanel.DefaultHeight, -18, 24);

        ElixirMenuFrame = new Element("Ready", bubble) { Layout = Layout.Row(0, along: Align.Centre) }.Fill(0, 14, 0, 18);
    }

    public static ProbeTableHover Open(ProbeTable table)
    {
        var hover = UIController.get.Hover<ProbeTableHover>();
        if (hover.IsOpen) hover.Close();
        hover.Initialize(table);
        hover.ShowState();
        table.PlaceHover(hover);
        return hover;
    }

    void ShowState()
    {
        var state = table!.tableState;
        ElixirHover.Active = state == TableState.empty;
        waitingMenu.Active = state == TableState.producing;
        ElixirMenuFrame.Active = state == TableState.waitingForUser;
        title.Active = state == TableState.empty;
        Holder.Size = new(state == TableState.waitingForUser ? 140 : Width, state == TableState.empty ? ElixirsHeight : WaitingHeight);
        switch (state)
        {
            case TableState.empty: ShowElixirs(); break;
            case TableState.producing:
                ElixirNameText.Text = Texts.Get(table.producedElixir!.Entry.Name);
                ShowProgress();
                break;
            default:
                Clear(ElixirMenuFrame);
                ProbeTableHoverElement.Make(ElixirMenuFrame, table, medicine: null, isLocked: false);
                break;
        }
    }

    // Brewing -------------------------------------------------------------------------------------------------------------

    internal void ShowProgress()
    {
        if (!table.IsAlive() || !waitingMenu.Active) return;
        speedUpPanel.Show(table.ProductionTimeLeft, table.ProductionTime, table.SpeedUpCost);
    }

    public void ChangedFromProductionToWaiting() => ShowState();

    void SpeedUpWithDiamonds() => table?.SpeedUpWithDiamonds(this, SelectNextToSpeedUp);

    /// <summary>Opens the panel of another table that is still brewing, if there is one, so that the player can speed it up as well.</summary>
    void SelectNextToSpeedUp()
    {
        if (ProbeTableTool.fillable.OfType<ProbeTable>().FirstOrDefault(static other => other.ProductionTimeLeft > 0) is { } next) next.SelectForSpeedUp();
        else Log.Info("Did not find working probe table");
    }

    // Elixirs to choose from ----------------------------------------------------------------------------------------------

    void ShowElixirs()
    {
        var level = Game.Instance.gameState().GetHospitalLevel();
        var allElixirs = GameData.Current.Medicines.cures[(int)MedicineType.BaseElixir].medicines.Where(static elixir => elixir.minimumLevel != -2)
            .OrderBy(static elixir => elixir.minimumLevel);
        medicines = [.. allElixirs.Where(elixir => elixir.minimumLevel <= level).Select(static elixir => elixir.reference)];
        firstLockedMedicine = allElixirs.FirstOrDefault(elixir => elixir.minimumLevel > level)?.reference;
        var count = medicines.Count + (firstLockedMedicine is null ? 0 : 1);
        // If the tiles fill several pages, there must also be room for the arrows that turn the pages.
        Holder.Size = Holder.Size with { X = count > itemsPerPage ? 470 : Math.Max(280, count * 122 + 30) };
        // The tiles have an animated arrow at the edge near the table, so the page dots are at the opposite edge.
        ElixirHover.AreDotsAbove = IsAbove;
        ElixirHover.Show(count,
            i => i < medicines.Count && MedicineBadgeHintsController.Get().GetMedicineNeededToHealCount(medicines[i]) > 0);
        if (TutorialStatus.IsArrowAnimationNeededForWhiteElixir && ElixirHover.PageCount > 1)
            ElixirHover.PulseArrows(static () => TutorialStatus.IsArrowAnimationNeededForWhiteElixir = false);
    }

    public override void UpdateAccordingToMode()
    {
        base.UpdateAccordingToMode();
        ElixirHover.AreDotsAbove = IsAbove;
    }

    static void Clear(Element parent)
    {
        while (parent.Children.Count > 0) parent.Children[^1].Destroy();
    }

    public override void Close()
    {
        var closedTable = table;
        base.Close();
        if (closedTable.IsAlive() && closedTable.border.IsAlive()) closedTable.border.Height = 0;
    }
}
