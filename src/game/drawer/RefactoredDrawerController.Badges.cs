namespace Wendmoor.Drawer;

// What is new. The player's state keeps the types; they count until their shelf has been looked at.
public sealed partial class RefactoredDrawerController
{
    /// <summary>Decorations of the first levels are many and small: they are no news.</summary>
    const int FirstNewsOfDecorations = 8;

    readonly HashSet<(int Tab, int SubTab)> seenBadges = [];

    static List<Rotations> Badged => Game.Instance.gameState() is BaseGameState player ? player.BadgedMachines ??= [] : [];

    bool IsNew(Rotations type) => Badged.Contains(type) && type.infos switch
    {
        DecorationInfo decoration => decoration.unlockLVL >= FirstNewsOfDecorations && BaseGameState.BuildedObjects.GetValueOrDefault(decoration.Tag) == 0,
        ShopRoomInfo info => info.WaitsFor is null && new BuildOffer(info, info.CurrentLevel) is { State: BuildOffer.ItemBuildState.CanBuild },
        _ => false,
    };

    public void AddBadgeForItems(IEnumerable<Rotations> list)
    {
        foreach (var type in list)
            if (!Badged.Contains(type)) Badged.Add(type);
        ShowBadges();
    }

    /// <summary>
    /// For each tab of the ward with paint whether that is new, and its shelf hasn't been looked at since. In the hospital each can speaks for itself.
    /// </summary>
    internal bool[] NewPaint { get; set; } = [];

    /// <summary>Before that level the menu had no colours.</summary>
    internal void MarkPaint(int level)
    {
        if (level != plan.FirstLevelWithPaint) return;
        Array.Fill(NewPaint, true);
        ShowBadges();
    }

    bool IsNewPaint(int tab, int subTab) => subTab == DrawerPlan.Paint && NewPaint.ElementAtOrDefault(tab);

    void ShowBadges()
    {
        var news = Badged.Where(IsNew).Select(ShelfOf).ToList();
        news.AddRange(Enumerable.Range(0, NewPaint.Length).Where(tab => NewPaint[tab]).Select(static tab => (tab, DrawerPlan.Paint)));
        button.Badge.Count = news.Count;
        for (var i = 0; i < tabs.Length; i++) tabs[i].Badge.Count = news.Count(shelf => shelf.Tab == i);
        for (var i = 0; i < subTabs.Length; i++) ((Badge)subTabs[i].Children[0]).Count = news.Count(shelf => shelf == (currentTab, i));
    }

    void RemoveSeenBadges()
    {
        if (seenBadges.Count == 0) return;
        Badged.RemoveAll(type => seenBadges.Contains(ShelfOf(type)));
        foreach (var (tab, subTab) in seenBadges)
            if (IsNewPaint(tab, subTab)) NewPaint[tab] = false;
        seenBadges.Clear();
        ShowBadges();
    }
}
