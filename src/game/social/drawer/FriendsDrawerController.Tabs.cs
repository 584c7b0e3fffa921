namespace Wendmoor.Social;

// The tabs and their lists of players.
public sealed partial class FriendsDrawerController
{
    sealed class Page
    {
        public required CurrentTab Tab;
        public required PopupBookmark Bookmark;
        public required RowList<IFollower> List;
        public required Label EmptyText, LoadingText;
        public required Func<Task<IReadOnlyList<IFollower>>> LoadPlayers;
        public required Func<bool> ShouldShowEmptyText;
        public bool IsLoading;
    }

    readonly List<Page> pages = [];

    CurrentTab? currentTab;

    /// <summary>Adds a tab with a list of players.</summary>
    /// <param name="loadPlayers">Loads the players when the tab is shown or refreshed. If this fails, the old list stays.</param>
    /// <param name="shouldShowEmptyText">Returns whether an empty list should show the text. If null, it always does.</param>
    public PopupBookmark AddTab(CurrentTab tab, IconArt icon, string textKey, string emptyTextKey, Func<Task<IReadOnlyList<IFollower>>> loadPlayers,
        Func<bool>? shouldShowEmptyText = null) => AddTab<FriendCardController>(tab, icon, textKey, emptyTextKey, loadPlayers, shouldShowEmptyText);

    /// <inheritdoc cref="AddTab"/>
    /// <typeparam name="T">The type of the cards, which decides what they can do.</typeparam>
    public PopupBookmark AddTab<T>(CurrentTab tab, IconArt icon, string textKey, string emptyTextKey, Func<Task<IReadOnlyList<IFollower>>> loadPlayers,
        Func<bool>? shouldShowEmptyText = null) where T : BaseFriendCardController, new()
    {
        var page = new Element($"{tab} page", sheet) { Active = false }.Fill();
        pages.Add(new Page
        {
            Tab = tab,
            Bookmark = new PopupBookmark($"{tab} tab", tabRow, icon, textKey, TabWidth) { Clicked = () => OnTabTapped(tab) },
            List = new RowList<IFollower>("List", page, FriendCardUI.Width, parent => BaseFriendCardController.Make<T>(parent, GetEntryPoint(tab)),
                BaseFriendCardController.Fill, isHorizontal: true, gap: 10)
            { EndPadding = 14 }.Fill(2, 4, 2, 4),
            EmptyText = new Label("Empty", page, Theme.Body(18, Theme.SoftTextColour)) { Wraps = true }.Centre(Anchor.Middle, 640, 80),
            LoadingText = (Label)new Label("Waiting", page, Theme.Body(18, Theme.SoftTextColour)) { Active = false }.Centre(Anchor.Middle, 640, 80).WithTextKey("LOADING"),
            LoadPlayers = loadPlayers,
            ShouldShowEmptyText = shouldShowEmptyText ?? (static () => true),
        });
        pages.Sort(static (a, b) => a.Tab.CompareTo(b.Tab));
        for (var i = 0; i < pages.Count; i++) pages[i].Bookmark.SiblingIndex = i;
        pages.Find(page => page.Tab == tab)!.EmptyText.WithTextKey(emptyTextKey);
        return pages.Find(page => page.Tab == tab)!.Bookmark;
    }

    /// <summary>Changes the text that a tab shows if its list is empty.</summary>
    public void SetEmptyText(CurrentTab tab, string key, params object?[] args) => pages.Find(page => page.Tab == tab)?.EmptyText.WithTextKey(key, args);

    static VisitingEntryPoint GetEntryPoint(CurrentTab tab) => tab switch
    {
        CurrentTab.HelpRequests => VisitingEntryPoint.Followers,
        CurrentTab.Liked => VisitingEntryPoint.Following,
        CurrentTab.LastHelpers => VisitingEntryPoint.LastHelpers,
        _ => VisitingEntryPoint.Friends,
    };

    void OnTabTapped(CurrentTab tab)
    {
        if (currentTab != tab) ShowTab(tab);
        // While the tutorial leads the player to Dr Wise, a tap on the open tab scrolls back to the beginning, because he is the first of the friends.
        else if (TutorialStatus.Progress.CurrentStepTag == StepTag.blink_friends && pages.Find(page => page.Tab == tab) is { List: var list })
            list.ScrollPosition = 0;
    }

    void ShowTab(CurrentTab tab)
    {
        if (pages.Find(page => page.Tab == tab) is not { } chosenPage) return;
        var hasChanged = currentTab != tab;
        currentTab = tab;
        foreach (var page in pages)
        {
            page.Bookmark.SetBookmarkSelected(page == chosenPage);
            ((Element)page.List.Parent!).Active = page == chosenPage;
        }
        if (hasChanged) chosenPage.List.ScrollPosition = 0;
        _ = LoadPage(chosenPage);
    }

    /// <summary>Loads the list of a tab again if it is shown. Call this when the list has changed.</summary>
    public void Refresh(CurrentTab tab)
    {
        if (IsVisible && currentTab == tab) _ = LoadPage(pages.Find(page => page.Tab == tab)!);
    }

    static async Task LoadPage(Page page)
    {
        if (page.IsLoading) return;
        page.IsLoading = true;
        page.EmptyText.Active = false;
        page.LoadingText.Active = page.List.Items.Count == 0;
        try { ShowPlayers(page, await page.LoadPlayers()); }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"The list {page.Tab} can't be fetched now: {exception.GetBaseException().Message}");
            if (!page.List.IsDestroyed) ShowPlayers(page, page.List.Items);
        }
        finally { page.IsLoading = false; }
    }

    static void ShowPlayers(Page page, IReadOnlyList<IFollower> players)
    {
        if (page.List.IsDestroyed) return;
        page.List.Items = players;
        page.EmptyText.Active = players.Count == 0 && page.ShouldShowEmptyText();
        page.LoadingText.Active = false;
    }
}
