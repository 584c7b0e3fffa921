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

    public ProbeTable? table => Owner as ProbeTable;

    protected override void Build()
    {
        var bubble = MakeBubble(Width, WaitingHeight);
        title = new Label("Title", bubble, Theme.NameText).WithTextKey("SHOP_TITELS/TEST_TUBE_TABLE").FillWidthAtTop(32, 10, 20);
        ElixirHover = new ItemPager("Elixirs", bubble, itemsPerPage, (parent, elixir, isLocked) =>
            ProbeTableHoverElement.Make(parent, table!, elixir, isLocked)).Fill(0, TitleHeight, 0, 0);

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
        hover.Refresh();
        table.PlaceHover(hover);
        return hover;
    }

    protected override void ShowState()
    {
        var state = table!.tableState;
        ElixirHover.Active = state == TableState.empty;
        waitingMenu.Active = state == TableState.producing;
        ElixirMenuFrame.Active = state == TableState.waitingForUser;
        title.Active = state == TableState.empty;
        switch (state)
        {
            case TableState.empty: ShowElixirs(); break;
            case TableState.producing:
                Holder.Size = new(Width, WaitingHeight);
                ElixirNameText.Text = Texts.Get(table.producedElixir!.Entry.Name);
                speedUpPanel.Show(table.ProductionTimeLeft, table.ProductionTime, table.SpeedUpCost);
                break;
            default:
                Holder.Size = new(140, WaitingHeight);
                ElixirMenuFrame.ShowContents(table, static (frame, table) => ProbeTableHoverElement.Make(frame, table, medicine: null, isLocked: false));
                break;
        }
    }

    // Brewing -------------------------------------------------------------------------------------------------------------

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
        ElixirHover.Show(MedicineType.BaseElixir);
        // If the tiles fill several pages, there must also be room for the arrows that turn the pages.
        Holder.Size = new(ElixirHover.PageCount > 1 ? 470 : Math.Max(280, ElixirHover.ItemCount * 122 + 30), ElixirsHeight);
        // The tiles have an animated arrow at the edge near the table, so the page dots are at the opposite edge.
        ElixirHover.AreDotsAbove = IsAbove;
        if (TutorialStatus.IsArrowAnimationNeededForWhiteElixir && ElixirHover.PageCount > 1)
            ElixirHover.PulseArrows(static () => TutorialStatus.IsArrowAnimationNeededForWhiteElixir = false);
    }

    public override void UpdateAccordingToMode()
    {
        base.UpdateAccordingToMode();
        ElixirHover.AreDotsAbove = IsAbove;
    }

    public override void Close()
    {
        var closedTable = table;
        base.Close();
        if (closedTable.IsAlive() && closedTable.border.IsAlive()) closedTable.border.Height = 0;
    }
}
