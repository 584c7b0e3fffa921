using Wendmoor.Art;
using Wendmoor.Events;

namespace Wendmoor.TownEvents;

/// <summary>
/// Shows this week's event. Other tabs contain the full ranking, last week's result and the current special day. The data comes from
/// <see cref="EventCenterPopupInitializer"/>.
/// </summary>
public sealed class EventCenterPopupUI : UIElement
{
    const float Width = 1230, Height = 690, TitleHeight = 78, TabWidth = 158;

    readonly PopupBookmark[] bookmarks = new PopupBookmark[4];
    Panel timePanel = null!;
    Label eventTimeLeft = null!;
    GEPersonalPanelUI personalPanel = null!;
    GELeaderboardPanelUI leaderboardPanel = null!;
    GELastEventPanelUI lastEventPanel = null!;
    StandardEventPanelUI standardEventPanel = null!;
    Element noEventsPanel = null!;
    Label noEventText = null!, nextEventText = null!;

    public override UIElementType uiElementType => UIElementType.globalEventCenter;

    // Delay level-up celebrations until this popup is closed, so that players first see the rewards for their contribution.
    public override bool BlocksCelebration => true;

    protected override void Build()
    {
        var sheet = MakeFrame(Width, Height, titleHeight: TitleHeight);
        var row = new Element("Tabs", Frame) { Layout = Layout.Row(6) }.Pin(Anchor.TopLeft, 800, 70, 34, 8);
        (IconArt Icon, string TextKey)[] tabs = [(Icons.Target, "EVENTS/TAB_CAUSE"), (Icons.Trophy, "EVENTS/TAB_RANKING"), (Icons.Gift, "EVENTS/TAB_LAST"),
            (Icons.Energy, "EVENTS/TAB_SPECIAL")];
        for (var i = 0; i < tabs.Length; i++) bookmarks[i] = new PopupBookmark($"Tab {i + 1}", row, tabs[i].Icon, tabs[i].TextKey, TabWidth);
        timePanel = new Panel("Time", Frame, Theme.Counter with { Radius = 24 }) { BlocksPointer = false }.Pin(Anchor.TopRight, 240, 46, -52, 17);
        new Icon("Clock", timePanel, Icons.Clock) { HasWhiteRim = true }.Centre(Anchor.Left, 54, 54, 16, 0);
        eventTimeLeft = new Label("Left", timePanel, Theme.CounterText).Fill(46, 0, 14, 0);
        personalPanel = new GEPersonalPanelUI(sheet).Fill();
        leaderboardPanel = new GELeaderboardPanelUI(sheet).Fill();
        lastEventPanel = new GELastEventPanelUI(sheet).Fill();
        standardEventPanel = new StandardEventPanelUI(sheet).Fill();
        noEventsPanel = new Element("No event", sheet).Fill();
        new Picture("Stand", noEventsPanel, "Site(eventStand)").Centre(Anchor.Middle, 300, 300, 0, -40);
        noEventText = new Label("Text", noEventsPanel, Theme.Heading) { Wraps = true }.Pin(Anchor.Bottom, 700, 40, 0, -100);
        nextEventText = new Label("Next", noEventsPanel, Theme.BodyText) { Wraps = true }.Pin(Anchor.Bottom, 700, 40, 0, -56);
        Screen.Add(new EventCenterPopupController());
        Screen.Add(new EventCenterPopupInitializer());
    }

    /// <param name="tabID">One of the page numbers in <see cref="EventCenterPopupInitializer"/>.</param>
    public void Open(GlobalEventController eventController, int tabID = EventCenterPopupInitializer.ThisWeek)
    {
        leaderboardPanel.ScrollToTop();
        lastEventPanel.ScrollToTop();
        Get<EventCenterPopupInitializer>()!.Initialize(eventController, tabID);
    }

    internal void SetTimeLeft(int seconds)
    {
        timePanel.Active = seconds > 0;
        eventTimeLeft.Text = Texts.Get("EVENTS/ENDS_IN_TIME", UIController.GetFormattedShortTime(seconds));
    }

    internal void Fill(EventCenterPopupData data)
    {
        for (var i = 0; i < bookmarks.Length; i++)
        {
            bookmarks[i].Clicked = data.bookmarksActions[i];
            bookmarks[i].SetBookmarkInteractable(data.isBookmarkInteractable[i]);
            bookmarks[i].SetBookmarkSelected(i == data.currentTab);
        }
        bookmarks[EventCenterPopupInitializer.SpecialDays].Badge.Text = GameEventsStandController.HasNewSpecialDay ? "!" : "";
        SetTimeLeft(data.lastEventPanelData is not null ? 0 : data.standardEventPanelData?.timeLeft ?? GlobalEventController.GetCurrentGlobalEventTimeTillEnd);
        personalPanel.Active = data.personalPanelData is not null;
        leaderboardPanel.Active = data.leaderboardPanelData is not null;
        lastEventPanel.Active = data.lastEventPanelData is not null;
        standardEventPanel.Active = data.standardEventPanelData is not null;
        noEventsPanel.Active = data.currentTab == EventCenterPopupInitializer.ThisWeek && data.personalPanelData is null;
        noEventText.Text = StandardEventConfig.IsThereAnyEventButPlayerCannotParticipateInAny()
            ? Texts.Get("EVENTS/EVENT_LOW_LEVEL_INFO", StandardEventConfig.GetMinimumLevelFromPartialEventData()) : Texts.Get("EVENTS/NO_EVENT");
        nextEventText.Text = GlobalEventParser.Instance.NextGlobalEventConfig is { } next
            ? Texts.Get("EVENTS/NEXT_EVENT", UIController.GetFormattedShortTime((int)(next.Start - Engine.Current.Clock.Now.UtcDateTime).TotalSeconds).Trim())
            : "";
        if (data.personalPanelData is { } personalData) personalPanel.Fill(personalData);
        if (data.leaderboardPanelData is { } leaderboardData) leaderboardPanel.Fill(leaderboardData);
        if (data.lastEventPanelData is { } lastEventData) lastEventPanel.Fill(lastEventData);
        if (data.standardEventPanelData is { } specialDayData) standardEventPanel.Show(specialDayData);
    }
}
