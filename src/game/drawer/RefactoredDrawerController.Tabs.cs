namespace Wendmoor.Drawer;

// Determines which types of objects each sub-tab lists, and which sub-tab is shown.
public sealed partial class RefactoredDrawerController
{
    Dictionary<(int Tab, int SubTab), List<Rotations>>? itemsBySubTab;
    int currentTab, currentSubTab;
    float pastDrawerPosition;
    bool openAtLast;

    /// <summary>The types of objects in each sub-tab, in the order in which they are unlocked.</summary>
    Dictionary<(int Tab, int SubTab), List<Rotations>> ItemsBySubTab => itemsBySubTab ??= AreaMapController.Map is not { } map ? [] : map.rotationsIDs
        .Where(static type => type.infos is ShopRoomInfo)
        .OrderBy(static type => ((ShopRoomInfo)type.infos).unlockLVL)
        .GroupBy(GetSubTab).ToDictionary(static items => items.Key, static items => items.ToList());

    (int Tab, int SubTab) GetSubTab(Rotations type) => type.infos is ShopRoomInfo info ? plan.GetSubTab(info) : (-1, 0);

    IReadOnlyList<Rotations> GetSubTabItems(int tab, int subTab) => ItemsBySubTab.GetValueOrDefault(plan.GetSourceSubTab(tab, subTab)) ?? [];

    internal HospitalArea ShownArea => plan.Tabs[currentTab].Area;

    public void SetOpenAtLast(bool open) => openAtLast = open;

    void ShowAreaTab()
    {
        var focusedType = FindFocusedType();
        list.IsLocked = focusedType is not null;
        if (focusedType is not null)
        {
            var (tab, subTab) = GetSubTab(focusedType);
            ShowTabContent(tab, subTab);
            list.ShowItem(GetSubTabItems(tab, subTab).ToList().IndexOf(focusedType));
            CenterCameraToArea(tab);
        }
        else if (InPatioTutorialMode) ShowTabContent(plan.DecorationTab, subTab: 0);
        else if (openAtLast)
        {
            ShowTabContent(currentTab, currentSubTab);
            // The position of a scrolled list is only restored once. The next time, the drawer opens at the tab for the area in view.
            if (pastDrawerPosition > 0) openAtLast = false;
            list.NormalisedPosition = pastDrawerPosition;
            pastDrawerPosition = 0;
        }
        else
        {
            ShowTabContent(plan.GetTabInView(AreaMapController.Map?.engineController.MainCamera?.LookingAt ?? default), subTab: 0);
            if (plan.MovesCameraToArea) CenterCameraToArea(currentTab);
        }
    }

    void ShowTabContent(int tab, int subTab, string? searchedTag = null)
    {
        SearchedTag = searchedTag;
        RemoveSeenBadges();
        currentTab = tab;
        currentSubTab = subTab;
        for (var i = 0; i < tabs.Length; i++) tabs[i].SetBookmarkSelected(i == tab);
        var names = plan.Tabs[tab].SubTabKeys;
        for (var i = 0; i < subTabs.Length; i++)
        {
            subTabs[i].Active = i < names.Length && GetSubTabItems(tab, i).Count > 0;
            if (i < names.Length) subTabs[i].WithTextKey(names[i]);
            subTabs[i].Colours = i == subTab ? Theme.Blue : Theme.White;
        }
        subTabRow.Active = subTabs.Count(static button => button.Active) > 1;
        list.Fill(0, subTabRow.Active ? SubTabHeight + 20 : 4, 0, 0);
        list.ScrollPosition = 0;
        list.RowSize = plan.GetRowHeight(tab, subTab);
        list.Items = GetSubTabItems(tab, subTab);
        ShowBadges();
        if (list.Items.ToList().FindIndex(IsNew) is >= 0 and var first)
        {
            list.ShowItem(first);
            seenBadges.Add(plan.GetSourceSubTab(tab, subTab));
        }
        if (IsNewPaint(tab, subTab)) seenBadges.Add((tab, subTab));
    }

    public void SwitchToTab(int index)
    {
        if (IsGuidedByTutorial || index < 0 || index >= tabs.Length || index == currentTab) return;
        if (plan.GetLockedMessage(index) is { } message)
        {
            BaseGameState.Display.ShowMessage(message);
            return;
        }
        if (index != plan.DecorationTab) CenterCameraToArea(index);
        ShowTabContent(index, subTab: 0);
    }

    public void SwitchToSubtab(int index)
    {
        if (IsGuidedByTutorial || index < 0 || index >= plan.Tabs[currentTab].SubTabKeys.Length || index == currentSubTab) return;
        if (plan.GetLockedMessage(currentTab, index) is { } message) BaseGameState.Display.ShowMessage(message); else ShowTabContent(currentTab, index);
    }

    /// <summary>The tag of the object that the drawer was opened to show, or null.</summary>
    internal string? SearchedTag { get; private set; }

    public bool ShowItem(string tag)
    {
        var type = ItemsBySubTab.Values.SelectMany(static items => items).FirstOrDefault(type => type.infos.Tag == tag);
        if (type?.infos is not ShopRoomInfo room || room.unlockLVL > room.CurrentLevel) return false;
        // While the tutorial is guiding the player to an object, the drawer can't be opened at another one.
        if (IsGuidedByTutorial && type != FindFocusedType()) return false;
        if (!IsVisible) ToggleVisible();
        if (!IsVisible) return false;
        var (tab, subTab) = GetSubTab(type);
        ShowTabContent(tab, subTab, tag);
        list.ShowItem(GetSubTabItems(tab, subTab).ToList().IndexOf(type));
        CenterCameraToArea(tab);
        return true;
    }

    void CenterCameraToArea(int tab)
    {
        if (AreaMapController.Map is not { engineController.MainCamera: { } camera } map) return;
        var (land, _, _, _, view) = plan.Tabs[tab];
        var tile = new Vector2i((int)MathF.Round(camera.LookingAt.X), (int)MathF.Round(camera.LookingAt.Z));
        if (map.GetArea(land) is { } area && !area.CanContainObject(tile, new Vector2i(1, 1)))
            camera.SmoothMoveToPoint(new System.Numerics.Vector3(view[0], 0, view[1]), time: 1, BlockUser: true);
    }
}
