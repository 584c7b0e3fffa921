using Wendmoor.Art;

namespace Wendmoor.Hospital;

// The popup's pages. The first one has a picture on the left and details on the right. The second one is about mastery. A type of room or machine
// can have a third one of its own.
public sealed partial class InfoPopUp
{
    Picture image = null!;
    Label counter = null!, introduction = null!, description = null!, heading = null!;
    Element facts = null!;
    Button backButton = null!, nextButton = null!;

    const float TabsHeight = 62, TabsTop = 58;

    Element infoTab = null!, bookmarkRow = null!;
    InfoPopupMastershipTab mastershipTab = null!;
    PopupBookmark[] bookmarks = [];
    PopupTab? customTab;
    PopupBookmark? customBookmark;
    CustomInfoTab? shownCustomTab;
    Panel sheet = null!;
    StarsController? activeStars;

    protected override void Build()
    {
        sheet = MakeFrame(860, 466);
        bookmarkRow = new Element("Tabs", Frame) { Layout = Layout.Row(8) }.FillWidthAtTop(70, TabsTop, 30);
        bookmarks = [new PopupBookmark("About", bookmarkRow, Icons.Quests, "INFO/TAB", width: 170),
            new PopupBookmark("Mastery", bookmarkRow, Icons.GoldStar, "MASTERSHIP/TAB", width: 170)];
        for (var i = 0; i < bookmarks.Length; i++)
        {
            var tab = i;
            bookmarks[i].Clicked = () => BookmarkClicked(tab);
        }
        mastershipTab = new InfoPopupMastershipTab("Mastery page", sheet).Fill();
        infoTab = new Element("About page", sheet).Fill();
        var well = new Panel("Picture well", infoTab, Theme.PictureWell) { BlocksPointer = false }.Pin(Anchor.TopLeft, 312, 312, 20, 20).AddGlow();
        image = new Picture("Picture", well).Fill(6);
        counter = new Label("Counter", infoTab, Theme.Heading).Pin(Anchor.TopLeft, 312, 30, 20, 342);
        var page = new Element("Page", infoTab) { Layout = Layout.Column(12, across: Align.Left, along: Align.Centre) }.Pin(Anchor.TopLeft, 440, 312, 356, 20);
        introduction = AddText("Who", Theme.Body(18));
        description = AddText("What", Theme.Body(16, Theme.SoftTextColour));
        heading = new Label("Heading", page, Theme.Heading) { Align = Align.Left }.Sized(440, 28);
        facts = new Element("Facts", page) { AutoSize = AutoSize.Height }.Sized(440, 0);
        backButton = AddArrow("Back", Anchor.Left, Symbols.Left, ButtonBack);
        nextButton = AddArrow("Next", Anchor.Right, Symbols.Right, ButtonNext);

        Label AddText(string name, TextStyle style) => new Label(name, page, style) { Wraps = true, Align = Align.Left, IsTextAtTop = true }.FillColumnWidth();

        Button AddArrow(string name, System.Numerics.Vector2 anchor, IconArt icon, Action clicked) =>
            new Button(name, Frame, Theme.Green) { IsRound = true, Icon = icon, Clicked = clicked }.Centre(anchor, 56, 56, anchor.X == 0 ? -4 : 4, 20);
    }

    void Fill()
    {
        if (CurrentInfo is not { } info) return;
        Title = Texts.Get(info.ShopTitle);
        image.Model = info.ShopImage;
        description.Text = Texts.Get(info.InfoDescription.Length > 0 ? info.InfoDescription : info.ShopDescription);
        backButton.Active = nextButton.Active = info.CustomInfoTab is null;
        foreach (var old in facts.Children.ToArray()) old.Destroy();
        introduction.Text = "";
        heading.Text = "";
        counter.Text = "";
        info.InfoPage?.Invoke(this);
        foreach (var label in (Label[])[introduction, description, heading]) label.Active = label.Text.Length > 0;
        ShowTab();
        ReportReading();
    }

    // Tabs ----------------------------------------------------------------------------------------------------------------

    void BookmarkClicked(int tabID)
    {
        if (tabID == MasteryTab && !MasterableProperties.IsUnlocked) MessageController.instance?.ShowLockedMastershipMessage();
        else SelectTab(tabID);
    }

    void SelectTab(int tabID)
    {
        currentTabID = tabID;
        ShowTab();
    }

    void ShowTab()
    {
        var mastery = Current?.masterableProperties is { LevelCount: > 0 } properties ? properties : null;
        PrepareCustomTab(CurrentInfo?.CustomInfoTab);
        var shownTab = currentTabID == MasteryTab && mastery is null || currentTabID == CustomTab && customTab is null ? InfoTab : currentTabID;
        infoTab.Active = shownTab == InfoTab;
        mastershipTab.Active = shownTab == MasteryTab;
        bookmarkRow.Active = mastery is not null || customTab is not null;
        for (var i = 0; i < bookmarks.Length; i++) bookmarks[i].SetBookmarkSelected(i == shownTab);
        customBookmark?.SetBookmarkSelected(shownTab == CustomTab);
        // If the page is already open, don't select it again, because this could interrupt an animation on it.
        if (customTab is not null && customTab.Object.Active != (shownTab == CustomTab)) customTab.SetTabSelected(shownTab == CustomTab);
        bookmarks[MasteryTab].SetBookmarkInteractable(MasterableProperties.IsUnlocked);
        if (shownTab == MasteryTab) mastershipTab.PrepareMastershipContent(mastery!);
        ShowStars(mastery);
        var tabsHeight = bookmarkRow.Active ? TabsHeight : 0;
        sheet.Fill(12, GetFrameHeight(contentHeight: 0) - 12 + tabsHeight, 12, 12);
        Frame.Size = Frame.Size with
        {
            Y = tabsHeight + GetFrameHeight(shownTab switch
            {
                MasteryTab => InfoPopupMastershipTab.PageHeight,
                CustomTab => shownCustomTab!.Height,
                _ => counter.Text.Length > 0 ? 392 : 352,
            }),
        };
    }

    void PrepareCustomTab(CustomInfoTab? tab)
    {
        if (tab?.Key == shownCustomTab?.Key) return;
        customTab?.Object.Destroy();
        customBookmark?.Destroy();
        customTab = null;
        customBookmark = null;
        shownCustomTab = tab;
        if (tab is null) return;
        customTab = tab.CreatePage(this, new Element("Own page", sheet) { Active = false }.Fill());
        customBookmark = new PopupBookmark("Own", bookmarkRow, tab.Icon, tab.Key, width: 170) { Clicked = () => BookmarkClicked(CustomTab) };
    }

    void ShowStars(MasterableProperties? mastery)
    {
        activeStars?.Destroy();
        activeStars = null;
        if (mastery is null || !MasterableProperties.IsUnlocked) return;
        activeStars = new StarsController("Stars", image, mastery.LevelCount, size: 38).Centre(Anchor.Bottom, mastery.LevelCount * 38, 38, 0, -24);
        activeStars.SetStarsVisible(mastery.MasteryLevel);
    }

    // The contents of a type's page ---------------------------------------------------------------------------------------

    /// <summary>
    /// Sets the page's texts, given by their keys. If <paramref name="introductionKey"/> is null, the type's description takes the place of the
    /// introduction.
    /// </summary>
    internal void SetTexts(string? introductionKey, string headingKey = "", string counterKey = "", int? count = null)
    {
        if (introductionKey is null) (introduction.Text, description.Text) = (description.Text, "");
        else introduction.Text = Texts.Get(introductionKey);
        if (headingKey.Length > 0) heading.Text = Texts.Get(headingKey);
        if (count is { } value) counter.Text = Texts.Get(counterKey, Texts.FormatNumber(value));
    }

    /// <summary>The element below the texts, for numbers, pictures and buttons.</summary>
    internal Element Facts => facts;

    /// <param name="numberKey">Identifies the number if timed events can change it. Otherwise, pass <see cref="StandardEventKeys.generalData"/>.</param>
    internal Panel AddFact(IconArt icon, string value, string captionKey, StandardEventKeys numberKey)
    {
        var tile = new Panel(captionKey, facts, Theme.Tile).Sized(84, 112);
        new Icon("Icon", tile, icon).Pin(Anchor.Top, 46, 46, y: 8);
        new Label("Value", tile) { Text = value }.HighlightIfBoosted(numberKey, Theme.Bold(18)).FillWidthAtBottom(26, -28, 5);
        new Label("Caption", tile, Theme.SmallText).WithTextKey(captionKey).FillWidthAtBottom(20, -8, 4);
        return tile;
    }
}
