using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Hospital;

/// <summary>
/// The panel over a probe table: elixirs to drag onto tables while it is empty, the time left while it brews, and the tool that
/// collects when it is ready.
/// </summary>
public sealed class ProbeTableHover : BaseHover
{
    const int itemsPerPage = 3;
    const float Width = 400, DoubleClickSeconds = 0.4f;

    Element ElixirHover = null!, ElixirMenuFrame = null!, waitingMenu = null!, itemsParent = null!;
    Label ElixirNameText = null!;
    ProgressBarController progressBar = null!;
    Button speedUp = null!, leftArrow = null!, rightArrow = null!;
    Badge leftBadge = null!, rightBadge = null!;
    PaginationIndicatorController pageIndicators = null!;
    List<MedicineRef> medicines = [];
    MedicineRef? firstLockedMedicine;

    /// <summary>From 1; the player comes back to the page that was shown last.</summary>
    int currentPage = 1;

    bool arrowsPointDown;
    float takesPressesFrom;

    public ProbeTable? table { get; private set; }

    /// <summary>The table is below the panel.</summary>
    internal bool LiesAbove => IsAbove;

    int totalItems => medicines.Count + (firstLockedMedicine is null ? 0 : 1);
    int totalPages => Math.Max(1, (totalItems + itemsPerPage - 1) / itemsPerPage);

    protected override void Build()
    {
        var bubble = MakeBubble(Width, 164);
        ElixirHover = new Element("Elixirs", bubble).Fill();
        itemsParent = new Element("Items", ElixirHover) { Layout = Layout.Row(10, along: Align.Centre) }.Fill(50, 14, 50, 34);
        pageIndicators = new PaginationIndicatorController("Pages", ElixirHover);
        leftArrow = Arrow("Left", Signs.Left, At.Left, 8, () => Turn(-1));
        rightArrow = Arrow("Right", Signs.Right, At.Right, -8, () => Turn(1));
        (leftBadge, rightBadge) = (new Badge("Badge", leftArrow), new Badge("Badge", rightArrow));

        waitingMenu = new Element("Waiting", bubble).Fill();
        ElixirNameText = new Label("Name", waitingMenu, Theme.Name).Strip(0, 32, 12, 20);
        progressBar = new ProgressBarController("Progress", waitingMenu) { convertToTime = true }.Strip(0, 28, 50, 24);
        speedUp = new Button("Speed up", waitingMenu, Theme.Violet) { Icon = Icons.Diamond, Clicked = SpeedUpWithDiamonds }.Pin(At.Bottom, 200, 52, y: -18);

        ElixirMenuFrame = new Element("Ready", bubble) { Layout = Layout.Row(0, along: Align.Centre) }.Fill(0, 14, 0, 18);

        Button Arrow(string name, IconArt sign, Vector2 at, float x, Action turn) =>
            new Button(name, ElixirHover, Theme.Blue) { IsRound = true, Icon = sign, Clicked = turn }.Pin(at, 44, 44, x, -6);
    }

    public static ProbeTableHover Open(ProbeTable table)
    {
        var hover = UIController.get.Hover<ProbeTableHover>();
        if (hover.IsOpen) hover.Close();
        hover.table = table;
        hover.Initialize();
        BaseGameState.isHoverOn = true;
        hover.ShowState();
        table.Place(hover);
        return hover;
    }

    /// <summary>While a tool is in the player's hand, the tables behind the panel must be seen.</summary>
    internal void MakeWay(bool isInTheWay)
    {
        const float seeThrough = 0.25f;
        var (from, to) = (Holder.Alpha, isInTheWay ? seeThrough : 1);
        Holder.Animate(Pace.Press * 2, t => Holder.Alpha = from + (to - from) * t, channel: nameof(Holder.Alpha));
    }

    void ShowState()
    {
        var state = table!.tableState;
        (ElixirHover.Active, waitingMenu.Active, ElixirMenuFrame.Active) = (state == TableState.empty, state == TableState.producing, state == TableState.waitingForUser);
        Holder.Size = Holder.Size with { X = state == TableState.waitingForUser ? 140 : Width };
        switch (state)
        {
            case TableState.empty: ShowElixirs(); break;
            case TableState.producing:
                ElixirNameText.Text = Texts.Get(table.producedElixir!.Entry.Name);
                progressBar.SetMaxValue((int)table.ProductionTime);
                ShowProgress();
                break;
            default:
                Clear(ElixirMenuFrame);
                ProbeTableHoverElement.Make(ElixirMenuFrame, table, null, isLocked: false);
                break;
        }
    }

    // Brewing -------------------------------------------------------------------------------------------------------------

    internal void ShowProgress()
    {
        if (!table.IsAlive() || !waitingMenu.Active) return;
        progressBar.SetValue((int)table.ProductionTime - (int)table.ProductionTimeLeft);
        speedUp.Text = Texts.Get("FINISH_FOR", table.SpeedUpCost);
    }

    public void ChangedFromProductionToWaiting() => ShowState();

    /// <summary>The other half of a double click meets the next table's button, and must not pay for that one too.</summary>
    public void SpeedUpWithDiamonds()
    {
        if (Engine.Current.Clock.RealTime >= takesPressesFrom) table?.SpeedUpWithDiamonds(this, SelectNextToSpeedUp);
    }

    /// <summary>Goes on with another table that still brews.</summary>
    void SelectNextToSpeedUp()
    {
        takesPressesFrom = Engine.Current.Clock.RealTime + DoubleClickSeconds;
        if (ProbeTableTool.fillable.OfType<ProbeTable>().FirstOrDefault(static other => other.ProductionTimeLeft > 0) is { } next) next.SelectForSpeedUp();
        else Log.Info("Did not find working probe table");
    }

    // Elixirs to choose from ----------------------------------------------------------------------------------------------

    void ShowElixirs()
    {
        var level = Game.Instance.gameState().GetHospitalLevel();
        var all = GameData.Current.Medicines.cures[(int)MedicineType.BaseElixir].medicines.Where(static elixir => elixir.minimumLevel != -2).OrderBy(static elixir => elixir.minimumLevel);
        medicines = [.. all.Where(elixir => elixir.minimumLevel <= level).Select(static elixir => elixir.reference)];
        firstLockedMedicine = all.FirstOrDefault(elixir => elixir.minimumLevel > level)?.reference;
        currentPage = Math.Clamp(currentPage, 1, totalPages);
        ShowPage();
    }

    void Turn(int by)
    {
        currentPage = (currentPage - 1 + by + totalPages) % totalPages + 1;
        ShowPage();
    }

    void ShowPage()
    {
        Clear(itemsParent);
        pageIndicators.SetPaginationIndicator(currentPage - 1, totalPages);
        pageIndicators.Active = leftArrow.Active = rightArrow.Active = totalPages > 1;
        LayOut();
        for (var i = (currentPage - 1) * itemsPerPage; i < Math.Min(totalItems, currentPage * itemsPerPage); i++)
            ProbeTableHoverElement.Make(itemsParent, table!, i < medicines.Count ? medicines[i] : firstLockedMedicine, isLocked: i >= medicines.Count);
        MarkOtherPages();
    }

    /// <summary>The elixirs' arrows hop towards the tables, so the dots for the pages lie at the other edge.</summary>
    void LayOut()
    {
        const float edge = 14;
        var dots = totalPages > 1 ? 34 : 18;
        arrowsPointDown = IsAbove;
        itemsParent.Fill(50, IsAbove ? dots : edge, 50, IsAbove ? edge : dots);
        pageIndicators.Pin(IsAbove ? At.Top : At.Bottom, 0, 12, y: IsAbove ? 16 : -16);
    }

    public override void UpdateAccordingToMode()
    {
        base.UpdateAccordingToMode();
        if (arrowsPointDown != IsAbove) LayOut();
    }

    /// <summary>The arrows tell on which side something is that patients lack. With two pages both lead to the same.</summary>
    void MarkOtherPages()
    {
        bool before = false, after = false;
        for (var i = 0; i < medicines.Count; i++)
        {
            var page = i / itemsPerPage + 1;
            if (page == currentPage || MedicineBadgeHintsController.Get().GetMedicineNeededToHealCount(medicines[i]) <= 0) continue;
            if (totalPages == 2) after = true;
            else
            {
                before |= page < currentPage || currentPage == 1 && page == totalPages;
                after |= page > currentPage || currentPage == totalPages && page == 1;
            }
        }
        (leftBadge.Text, rightBadge.Text) = (before ? "!" : "", after ? "!" : "");
    }

    static void Clear(Element parent)
    {
        while (parent.Children.Count > 0) parent.Children[^1].Destroy();
    }

    public override void Close()
    {
        base.Close();
        BaseGameState.isHoverOn = false;
        var shown = table;
        table = null;
        if (shown.IsAlive()) shown.CloseHover();
    }
}
