using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Daily;

/// <summary>The page with today's three tasks and, below them, a card for each day of the week.</summary>
sealed class DailyQuestPopUpUI(DailyQuestAndDailyRewardUITabController popup) : Component, ITabControllerClient
{
    const float FirstStar = 1, EachStar = 0.5f, StarFlight = 0.7f, BetweenDays = 10;

    readonly DailyTaskUI[] taskList = new DailyTaskUI[DailyQuest.TASK_PER_DAILY_QUEST];
    readonly DailyQuestUI[] questList = new DailyQuestUI[DailyQuestSynchronizer.DaysOfWeek];
    Label topText = null!, bottomText = null!, timerText = null!;
    Icon dayMarker = null!;
    int shownSeconds = -1;
    Routine? switching, flying;

    /// <summary>
    /// The controller whose events the page receives; null while the page is closed. Kept so that the page can unsubscribe from the same
    /// controller.
    /// </summary>
    DailyQuestController? shown;

    static DailyQuestController Quests => AllFeatures.Of<EveryDay>().Quests;

    protected override void OnCreated()
    {
        var page = (Element)Object;
        topText = new Label("Top", page, Theme.Sentence) { Wraps = true }.Strip(0, 40, 10, 60);
        new Button("Info", page, Theme.Blue) { IsRound = true, Icon = Signs.Info, PointerDown = _ => Explain() }.Pin(At.TopRight, 44, 44, -10, 5);
        var tasks = new Element("Tasks", page) { Layout = Layout.Row(14, along: Align.Centre) }.Strip(0, DailyTaskUI.Height, 54, 8);
        for (var i = 0; i < taskList.Length; i++)
            taskList[i] = new DailyTaskUI($"Task {i + 1}", tasks, static task => UIController.getHospital?.Popup<ReplaceDailyTaskPopup>().Open(task));
        var week = new Element("Week", page) { Layout = Layout.Row(BetweenDays, along: Align.Centre) }.Strip(0, DailyQuestUI.Height, 306, 6);
        for (var i = 0; i < questList.Length; i++)
        {
            var day = i;
            questList[i] = new DailyQuestUI($"Day {i + 1}", week, () => Claim(day));
        }
        dayMarker = new Icon("Today", page, DailyIcons.Marker) { Stands = true }.Centre(At.Top, 30, 30, y: 300);
        var time = new Element("Time", page) { Layout = Layout.Row(8, along: Align.Centre) }.Strip(1, 32, -8, 20);
        new Icon("Clock", time, Icons.Clock).Sized(26, 26);
        bottomText = new Label("Bottom", time, Theme.Body(16)) { Fits = Fit.Width }.Sized(0, 30);
        timerText = new Label("Timer", time, Theme.Bold(18)) { Fits = Fit.Width }.Sized(0, 30);
    }

    static void Explain()
    {
        SoundsController.Instance.PlayInfoButton();
        TextTooltip.Open(Texts.Get("DAILY_QUESTS/DAILY_QUESTS"), Texts.Get("DAILY_QUESTS/INFO"));
    }

    public void SetTabContentActive(Action onOpen, Action onFailOpen)
    {
        if (Quests.IsFirstStart) Quests.FirstWeeklyStart();
        if (Quests.isWeekPassed)
        {
            onFailOpen();
            popup.Exit(false);
            UIController.getHospital?.Popup<DailyQuestWeeklyUI>().Open();
            return;
        }
        popup.Title = Texts.Get("DAILY_QUESTS/DAILY_QUESTS");
        popup.MarkCalendar(AllFeatures.Of<EveryDay>().Calendar.Week is not null);
        if (shown is not null) shown.Changed -= Refresh;
        shown = Quests;
        shown.Changed += Refresh;
        onOpen();
        Refresh();
        if (!Quests.GetCurrentDailyQuest.IsCompleted) SoundsController.Instance.PlayClockTicking();
        ShowNews();
        NotificationCenter.Instance.DailyQuestPopUpOpen.Invoke(new BaseNotificationEventArgs());
    }

    public void DeactiveTabContent()
    {
        if (shown is null) return;
        shown.Changed -= Refresh;
        shown = null;
        switching?.Stop();
        flying?.Stop();
        NotificationCenter.Instance.DailyQuestPopUpClosed.Invoke(new BaseNotificationEventArgs());
    }

    protected override void OnDestroyed() => DeactiveTabContent();

    void Refresh()
    {
        if (Quests.isWeekPassed)
        {
            // The week has ended while the player was looking at the page.
            DeactiveTabContent();
            popup.Exit(false);
            UIController.getHospital?.Popup<DailyQuestWeeklyUI>().Open();
            return;
        }
        var (quest, today) = (Quests.GetCurrentDailyQuest, Quests.Week.DayCounter);
        for (var day = 0; day < questList.Length; day++) questList[day].Init(Quests.GetAllDailyQuests[day], day, today);
        for (var i = 0; i < taskList.Length; i++) Show(i, quest);
        topText.Text = !quest.IsCompleted ? Texts.Get("DAILY_QUESTS/COMPLETE_FOR_REWARD")
            : Texts.Get(quest.HasReward ? "DAILY_QUESTS/DAY_X_COMPLETED" : "DAILY_QUESTS/DAY_X_TAKEN", today + 1);
        bottomText.Text = quest.IsCompleted ? Texts.Get("DAILY_QUESTS/NEXT_DAY_STARTS_IN") : Texts.Get("DAILY_QUESTS/DAY_ENDS_IN", today + 1);
        shownSeconds = -1;
    }

    void Show(int card, DailyQuest quest) => taskList[card].UpdateStatus(quest.taskCollection[card], Quests.CanReplace(quest.taskCollection[card]));

    protected override void OnFrame()
    {
        if (shown is null) return;
        var left = Quests.TimeTillNextDay;
        foreach (var day in questList) day.ShowTime(left);
        if (left == shownSeconds) return;
        shownSeconds = left;
        timerText.Text = UIController.GetFormattedTime(left);
        // Updates the tasks, because some of them can be completed while the page is open.
        for (var i = 0; i < taskList.Length && switching is not { IsRunning: true }; i++) Show(i, Quests.GetCurrentDailyQuest);
    }

    // What is new ---------------------------------------------------------------------------------------------------------

    void ShowNews()
    {
        var (quest, today) = (Quests.GetCurrentDailyQuest, Quests.Week.DayCounter);
        var yesterday = today > 0 ? Quests.GetAllDailyQuests[today - 1] : null;
        MarkDay(today);
        if (quest.isSwitchDayAnimationNeeded && yesterday is not null)
        {
            quest.isSwitchDayAnimationNeeded = false;
            switching = Run(SwitchTasks(yesterday, quest), realTime: true);
            // Moves the marker from yesterday to today.
            dayMarker.Animate(0.7f, t => MarkDay(today - 1 + t), delay: 0.6f, channel: nameof(MarkDay));
        }
        if (quest is { IsCompleted: true, isStarAnimationNeeded: true }) FlyStars(quest, today);
        else if (yesterday is { isStarAnimationNeeded: true } && yesterday.GetCompletedTasksCount() > 0) FlyStars(yesterday, today - 1);
    }

    void MarkDay(float day) =>
        dayMarker.Offset = dayMarker.Offset with { X = (day - (DailyQuestSynchronizer.DaysOfWeek - 1) / 2f) * (DailyQuestUI.Width + BetweenDays) };

    IEnumerator<float> SwitchTasks(DailyQuest yesterday, DailyQuest today)
    {
        for (var i = 0; i < taskList.Length; i++) Show(i, yesterday);
        yield return Routines.RealSeconds(0.5f);
        for (var i = 0; i < taskList.Length; i++)
        {
            var card = i;
            taskList[i].Change(() => Show(card, today));
            yield return Routines.RealSeconds(0.5f);
        }
    }

    void FlyStars(DailyQuest quest, int day)
    {
        quest.isStarAnimationNeeded = false;
        questList[day].Init(quest, day, Quests.Week.DayCounter, hidesStars: true);
        flying = Run(Fly(quest.GetCompletedTasksCount(), day), realTime: true);
    }

    IEnumerator<float> Fly(int stars, int day)
    {
        yield return Routines.RealSeconds(FirstStar);
        for (var i = 0; i < stars; i++)
        {
            FlyStar(i, day);
            yield return Routines.RealSeconds(EachStar);
        }
        yield return Routines.RealSeconds(StarFlight);
        SoundsController.Instance.PlayZip();
        Refresh();
    }

    void FlyStar(int star, int day)
    {
        var (from, to) = (taskList[star].GetStarPosition(), questList[day].GetStarPosition(star));
        var middle = (from + to) / 2 + new Vector2(from.Y - to.Y, to.X - from.X) * 0.3f;
        var flyer = new Icon("Flying star", Engine.Current.Ui.Toasts, Icons.GoldStar) { Stands = true }.Centre(At.TopLeft, 62, 62, from.X, from.Y);
        SoundsController.Instance.PlayFlyingStar();
        flyer.Animate(StarFlight, t =>
        {
            flyer.Offset = Vector2.Lerp(Vector2.Lerp(from, middle, t), Vector2.Lerp(middle, to, t), t);
            (flyer.Zoom, flyer.Turn) = (1 - 0.45f * t, 360 * t);
        }, Ease.InOut);
        Routines.After(StarFlight, () =>
        {
            flyer.Destroy();
            if (shown is null) return;
            questList[day].Land(star);
            SoundsController.Instance.PlayDailyQuestStar(star);
        }, realTime: true);
    }

    // What the player takes -----------------------------------------------------------------------------------------------

    void Claim(int day)
    {
        if (flying is { IsRunning: true } || Quests.ClaimRewardForQuest(day) is not { } package) return;
        new PrizeBox(Texts.Get($"DAILY_QUESTS/REWARD_{(int)package.PackageRewardQuality + 1}_STAR"), package.Parcel, package.RewardListInPackage)
        {
            Note = Texts.Get("DAILY_QUESTS/DAY_X", day + 1),
        }.Unwrap();
    }
}
