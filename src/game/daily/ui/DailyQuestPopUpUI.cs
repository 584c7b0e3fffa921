using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Daily;

/// <summary>The page with today's three tasks and, below them, a card for each day of the week.</summary>
sealed class DailyQuestPopUpUI(DailyQuestAndDailyRewardUITabController popup) : Component, ITabControllerClient
{
    const float FirstStarDelay = 1, StarInterval = 0.5f, StarFlightSeconds = 0.7f, DayGap = 10;

    readonly DailyTaskUI[] taskList = new DailyTaskUI[DailyQuest.TASK_PER_DAILY_QUEST];
    readonly DailyQuestUI[] questList = new DailyQuestUI[DailyQuestSynchronizer.DaysOfWeek];
    Label topText = null!, bottomText = null!, timerText = null!;
    Icon dayMarker = null!;
    int shownSeconds = -1;
    int? shownDay;
    Routine? switchRoutine, starRoutine;

    /// <summary>
    /// The controller whose events the page receives; null while the page is closed. It is kept so that the page can unsubscribe from the same
    /// controller.
    /// </summary>
    DailyQuestController? subscribedQuests;

    static DailyQuestController Quests => AllFeatures.Get<DailyFeature>().Quests;

    protected override void OnCreated()
    {
        var page = (Element)Object;
        topText = new Label("Top", page, Theme.BodyText) { Wraps = true }.FillWidthAtTop(40, 10, 60);
        new Button("Info", page, Theme.Blue) { IsRound = true, Icon = Symbols.Info, PointerDown = _ => ShowInfo() }.Pin(Anchor.TopRight, 44, 44, -10, 5);
        var tasks = new Element("Tasks", page) { Layout = Layout.Row(14, along: Align.Centre) }.FillWidthAtTop(DailyTaskUI.Height, 54, 8);
        for (var i = 0; i < taskList.Length; i++)
            taskList[i] = new DailyTaskUI($"Task {i + 1}", tasks, static task => UIController.getHospital?.Popup<ReplaceDailyTaskPopup>().Open(task));
        var week = new Element("Week", page) { Layout = Layout.Row(DayGap, along: Align.Centre) }.FillWidthAtTop(DailyQuestUI.Height, 306, 6);
        for (var i = 0; i < questList.Length; i++)
        {
            var day = i;
            questList[i] = new DailyQuestUI($"Day {i + 1}", week, () => ClaimReward(day));
        }
        dayMarker = new Icon("Today", page, DailyIcons.DayMarker) { HasWhiteRim = true }.Centre(Anchor.Top, 30, 30, y: 300);
        var time = new Element("Time", page) { Layout = Layout.Row(8, along: Align.Centre) }.FillWidthAtBottom(32, -8, 20);
        new Icon("Clock", time, Icons.Clock).Sized(26, 26);
        bottomText = new Label("Bottom", time, Theme.Body(16)) { AutoSize = AutoSize.Width }.Sized(0, 30);
        timerText = new Label("Timer", time, Theme.Bold(18)) { AutoSize = AutoSize.Width }.Sized(0, 30);
    }

    static void ShowInfo()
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
            popup.Exit(hidePopupWithShowMainUI: false);
            UIController.getHospital?.Popup<DailyQuestWeeklyUI>().Open();
            return;
        }
        popup.Title = Texts.Get("DAILY_QUESTS/DAILY_QUESTS");
        popup.SetCalendarAvailable(AllFeatures.Get<DailyFeature>().Calendar.Week is not null);
        Unsubscribe();
        subscribedQuests = Quests;
        subscribedQuests.Changed += Refresh;
        subscribedQuests.StarWon += ShowNewStar;
        onOpen();
        foreach (var card in taskList) card.ShowFront();
        shownDay = null;
        Refresh();
        if (!Quests.GetCurrentDailyQuest.IsCompleted) SoundsController.Instance.PlayClockTicking();
        NotificationCenter.Instance.DailyQuestPopUpOpen.Invoke(new BaseNotificationEventArgs());
    }

    public void DeactiveTabContent()
    {
        if (subscribedQuests is null) return;
        Unsubscribe();
        switchRoutine?.Stop();
        starRoutine?.Stop();
        NotificationCenter.Instance.DailyQuestPopUpClosed.Invoke(new BaseNotificationEventArgs());
    }

    void Unsubscribe()
    {
        if (subscribedQuests is null) return;
        subscribedQuests.Changed -= Refresh;
        subscribedQuests.StarWon -= ShowNewStar;
        subscribedQuests = null;
    }

    protected override void OnDestroyed() => DeactiveTabContent();

    /// <summary>
    /// Called when a task is completed. This can happen while the page is open, for example because a machine has examined a patient.
    /// </summary>
    void ShowNewStar()
    {
        Refresh();
        if (Quests.GetCurrentDailyQuest is { IsCompleted: true, isStarAnimationNeeded: true } quest) FlyStars(quest, Quests.Week.DayCounter);
    }

    void Refresh()
    {
        if (Quests.isWeekPassed)
        {
            // The week has ended while the player was looking at the page.
            DeactiveTabContent();
            popup.Exit(hidePopupWithShowMainUI: false);
            UIController.getHospital?.Popup<DailyQuestWeeklyUI>().Open();
            return;
        }
        var quest = Quests.GetCurrentDailyQuest;
        var today = Quests.Week.DayCounter;
        for (var day = 0; day < questList.Length; day++) questList[day].Init(Quests.GetAllDailyQuests[day], day, today);
        for (var i = 0; i < taskList.Length; i++) UpdateTask(i, quest);
        topText.Text = !quest.IsCompleted ? Texts.Get("DAILY_QUESTS/COMPLETE_FOR_REWARD")
            : Texts.Get(quest.HasUnclaimedReward ? "DAILY_QUESTS/DAY_X_COMPLETED" : "DAILY_QUESTS/DAY_X_TAKEN", today + 1);
        bottomText.Text = quest.IsCompleted ? Texts.Get("DAILY_QUESTS/NEXT_DAY_STARTS_IN") : Texts.Get("DAILY_QUESTS/DAY_ENDS_IN", today + 1);
        shownSeconds = -1;
        // A new day may also begin while the page is open.
        if (shownDay == today) return;
        shownDay = today;
        PlayPendingAnimations();
    }

    void UpdateTask(int card, DailyQuest quest) => taskList[card].UpdateStatus(quest.taskCollection[card], Quests.CanReplace(quest.taskCollection[card]));

    protected override void OnFrame()
    {
        if (subscribedQuests is null) return;
        var secondsLeft = Quests.TimeTillNextDay;
        foreach (var day in questList) day.UpdateClockAndSparks(secondsLeft);
        if (secondsLeft == shownSeconds) return;
        shownSeconds = secondsLeft;
        timerText.Text = UIController.GetFormattedTime(secondsLeft);
        // Updates the tasks, because some of them can be completed while the page is open.
        for (var i = 0; i < taskList.Length && switchRoutine is not { IsRunning: true }; i++) UpdateTask(i, Quests.GetCurrentDailyQuest);
    }

    // Animations ----------------------------------------------------------------------------------------------------------

    void PlayPendingAnimations()
    {
        var quest = Quests.GetCurrentDailyQuest;
        var today = Quests.Week.DayCounter;
        var yesterday = today > 0 ? Quests.GetAllDailyQuests[today - 1] : null;
        MoveDayMarker(today);
        if (quest.isSwitchDayAnimationNeeded && yesterday is not null)
        {
            quest.isSwitchDayAnimationNeeded = false;
            switchRoutine = StartRoutine(SwitchTasks(yesterday, quest), realTime: true);
            dayMarker.Animate(0.7f, t => MoveDayMarker(today - 1 + t), delay: 0.6f, channel: nameof(MoveDayMarker));
        }
        if (quest is { IsCompleted: true, isStarAnimationNeeded: true }) FlyStars(quest, today);
        else if (yesterday is { isStarAnimationNeeded: true } && yesterday.GetCompletedTasksCount() > 0) FlyStars(yesterday, today - 1);
    }

    void MoveDayMarker(float day) =>
        dayMarker.Offset = dayMarker.Offset with { X = (day - (DailyQuestSynchronizer.DaysOfWeek - 1) / 2f) * (DailyQuestUI.Width + DayGap) };

    IEnumerator<float> SwitchTasks(DailyQuest yesterday, DailyQuest today)
    {
        for (var i = 0; i < taskList.Length; i++) UpdateTask(i, yesterday);
        yield return Routines.Seconds(0.5f);
        for (var i = 0; i < taskList.Length; i++)
        {
            var card = i;
            taskList[i].SwitchTask(() => UpdateTask(card, today));
            yield return Routines.Seconds(0.5f);
        }
    }

    void FlyStars(DailyQuest quest, int day)
    {
        quest.isStarAnimationNeeded = false;
        questList[day].Init(quest, day, Quests.Week.DayCounter, hidesStars: true);
        starRoutine = StartRoutine(PlayStarFlights(quest.GetCompletedTasksCount(), day), realTime: true);
    }

    IEnumerator<float> PlayStarFlights(int stars, int day)
    {
        yield return Routines.Seconds(FirstStarDelay);
        // If the last task was to open a box, the box may still cover the page.
        while (UIController.Current?.TopPopUp != popup) yield return Routines.NextFrame;
        for (var i = 0; i < stars; i++)
        {
            FlyStar(i, day);
            yield return Routines.Seconds(StarInterval);
        }
        yield return Routines.Seconds(StarFlightSeconds);
        SoundsController.Instance.PlayZip();
        Refresh();
    }

    void FlyStar(int star, int day)
    {
        var (from, to) = (taskList[star].GetStarPosition(), questList[day].GetStarPosition(star));
        var middle = (from + to) / 2 + new Vector2(from.Y - to.Y, to.X - from.X) * 0.3f;
        var flyingStar = new Icon("Flying star", Engine.Current.Ui.Toasts, Icons.GoldStar) { HasWhiteRim = true }.Centre(Anchor.TopLeft, 62, 62, from.X, from.Y);
        SoundsController.Instance.PlayFlyingStar();
        flyingStar.Animate(StarFlightSeconds, t =>
        {
            flyingStar.Offset = Vector2.Lerp(Vector2.Lerp(from, middle, t), Vector2.Lerp(middle, to, t), t);
            flyingStar.Zoom = 1 - 0.45f * t;
            flyingStar.Angle = 360 * t;
            // The player may leave the page before the star arrives.
            flyingStar.Alpha = subscribedQuests is null ? 0 : 1;
        }, Ease.InOut);
        Routines.RunAfter(StarFlightSeconds, () =>
        {
            flyingStar.Destroy();
            if (subscribedQuests is null) return;
            questList[day].ShowStarArrival(star);
            SoundsController.Instance.PlayDailyQuestStar(star);
        }, realTime: true);
    }

    // Rewards -------------------------------------------------------------------------------------------------------------

    void ClaimReward(int day)
    {
        if (starRoutine is { IsRunning: true } || Quests.ClaimRewardForQuest(day) is not { } package) return;
        new PrizeBox(Texts.Get($"DAILY_QUESTS/REWARD_{(int)package.PackageRewardQuality + 1}_STAR"), package.ModelName, package.RewardListInPackage)
        {
            Note = Texts.Get("DAILY_QUESTS/DAY_X", day + 1),
        }.Show();
    }
}
