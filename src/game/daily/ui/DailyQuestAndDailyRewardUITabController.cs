using Wendmoor.Art;

namespace Wendmoor.Daily;

/// <summary>The popup with the daily quests and the login calendar, each on a tab of its own.</summary>
sealed class DailyQuestAndDailyRewardUITabController : UIElementTabController
{
    public const int QuestsTab = 0, CalendarTab = 1;

    public override UIElementType uiElementType => UIElementType.dailyQuestAndReward;

    protected override void Build()
    {
        var sheet = MakeFrame(930, 652, titleHeight: 132);
        var row = new Element("Tabs", Frame) { Layout = Layout.Row(4) }.Pin(Anchor.TopLeft, 400, 70, 40, 62);
        AddPage(new PopupBookmark("Quests", row, Icons.Quests, "DAILY_QUESTS/BUTTON", 160), new DailyQuestPopUpUI(this));
        AddPage(new PopupBookmark("Calendar", row, Icons.Gift, "DAILY_REWARD/TAB", 160), new DailyRewardPopup(this));

        void AddPage<T>(PopupBookmark bookmark, T page) where T : Component, ITabControllerClient
        {
            var wrapper = new Element($"{bookmark.Name} page", sheet).Fill();
            wrapper.Add(page);
            AddTab(bookmark, wrapper, page);
        }
    }

    internal new string Title { set => base.Title = value; }

    /// <summary>Greys out the calendar's bookmark if the calendar isn't available yet.</summary>
    internal void SetCalendarAvailable(bool isOpen) => GetBookmark(CalendarTab)?.SetBookmarkInteractable(isOpen);

    // The mark on the main screen's button may be about the calendar, but the button opens the quests.
    protected override void ShowState() => GetBookmark(CalendarTab)?.Badge.Text = AllFeatures.Get<DailyFeature>().Calendar.CanClaimToday ? "!" : "";
}
