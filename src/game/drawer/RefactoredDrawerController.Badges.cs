namespace Wendmoor.Drawer;

// Shows badges after a level-up, for new types of objects and for those of which the player can now build more. The badges in a sub-tab
// disappear once the player has looked at it.
public sealed partial class RefactoredDrawerController
{
    /// <summary>Decorations that are unlocked before this level never get a badge.</summary>
    const int MinBadgedDecorationLevel = 8;

    readonly HashSet<(int Tab, int SubTab)> seenBadges = [];

    static List<Rotations> BadgedTypes => Game.Instance.gameState() is BaseGameState player ? player.BadgedMachines ??= [] : [];

    bool IsNew(Rotations type) => BadgedTypes.Contains(type) && type.infos switch
    {
        DecorationInfo decoration => decoration.unlockLVL >= MinBadgedDecorationLevel && BaseGameState.BuildedObjects.GetValueOrDefault(decoration.Tag) == 0,
        ShopRoomInfo info => info.ComingSoonTextKey is null && new BuildOffer(info, info.CurrentLevel) is { State: BuildOffer.ItemBuildState.CanBuild },
        _ => false,
    };

    public void AddBadgeForItems(IEnumerable<Rotations> list)
    {
        foreach (var type in list)
            if (!BadgedTypes.Contains(type)) BadgedTypes.Add(type);
        ShowBadges();
    }

    /// <summary>
    /// For each tab with paint in the maternity ward's drawer, whether the paint is new and the player hasn't looked at it yet. Empty in the
    /// hospital, where each paint can has its own badge.
    /// </summary>
    internal bool[] NewPaintFlags { get; set; } = [];

    /// <summary>In the maternity ward, marks the paint as new if this is the level that unlocks it.</summary>
    internal void MarkPaintUnlockedAt(int level)
    {
        if (level != plan.FirstLevelWithPaint) return;
        Array.Fill(NewPaintFlags, true);
        ShowBadges();
    }

    bool IsNewPaint(int tab, int subTab) => subTab == DrawerPlan.PaintSubTab && NewPaintFlags.ElementAtOrDefault(tab);

    void ShowBadges()
    {
        var newItems = BadgedTypes.Where(IsNew).Select(GetSubTab).ToList();
        newItems.AddRange(Enumerable.Range(0, NewPaintFlags.Length).Where(tab => NewPaintFlags[tab]).Select(static tab => (tab, DrawerPlan.PaintSubTab)));
        button.Badge.Count = newItems.Count;
        for (var i = 0; i < tabs.Length; i++) tabs[i].Badge.Count = newItems.Count(item => item.Tab == i);
        for (var i = 0; i < subTabs.Length; i++) ((Badge)subTabs[i].Children[0]).Count = newItems.Count(item => item == (currentTab, i));
    }

    void RemoveSeenBadges()
    {
        if (seenBadges.Count == 0) return;
        BadgedTypes.RemoveAll(type => seenBadges.Contains(GetSubTab(type)));
        foreach (var (tab, subTab) in seenBadges)
            if (IsNewPaint(tab, subTab)) NewPaintFlags[tab] = false;
        seenBadges.Clear();
        ShowBadges();
    }
}
