using System.Globalization;
using static Wendmoor.Balance.BaseGiftableResourceFactory;

namespace Wendmoor.Daily;

/// <summary>
/// The login calendar. From a certain level on, there is a reward for each day, based on the date in the player's time zone. A reward that was
/// missed can still be fetched on the next day of the same week by watching a film. If the player doesn't do that either, a new week begins.
/// </summary>
public sealed class DailyRewardController : Component
{
    public const int FirstLevel = 11;
    const int LastDay = DailyRewardWeek.Length - 1;

    readonly bool[] isClaimed = new bool[DailyRewardWeek.Length];
    DateOnly startDateOfNewCycle_Day, dayAtWhichPopupShowsItselfAutomatic_DAY, activeDate;

    /// <summary>Raised when the rewards may have changed, for example because one has been taken or a new day has begun.</summary>
    public event Action? Changed;

    /// <summary>The rewards of the current week; null until the calendar has begun.</summary>
    public DailyRewardWeek? Week { get; private set; }

    /// <summary>The index of the set of rewards that is used this week.</summary>
    public int cycleCounter { get; private set; }

    static DateOnly CurrentDate => DateOnly.FromDateTime(ServerTime.time.GetServerTime());
    static bool IsUnlockedAt(int level) => level >= FirstLevel;

    /// <summary>Returns the current day, from 0 to 6.</summary>
    public int GetCurrentDayInWeek() => Math.Clamp(activeDate.DayNumber - startDateOfNewCycle_Day.DayNumber, 0, LastDay);

    public bool IsClaimed(int day) => isClaimed[day];
    public bool CanClaimToday => Week is not null && !isClaimed[GetCurrentDayInWeek()];

    /// <summary>Returns the reward of a day. The last day's reward is the box.</summary>
    public BaseGiftableResource GetReward(int day) => day == LastDay ? Week!.Box : Week!.Days[day];

    /// <summary>Whether the player missed this reward yesterday and can still fetch it by watching a film.</summary>
    public bool CanClaimMissed(int day) => Week is not null && day == GetCurrentDayInWeek() - 1 && !isClaimed[day];

    /// <summary>The reminder of the next reward, at noon or in the evening.</summary>
    public LocalNotification? NextReminder
    {
        get
        {
            if (Week is null) return null;
            var now = Engine.Current.Clock.LocalNow;
            var zone = Engine.Current.Clock.Provider.LocalTimeZone;
            var isEvening = CanClaimToday && now.Hour is >= 12 and <= 18;
            var day = CanClaimToday && now.Hour <= 18 ? now.Date : now.Date.AddDays(1);
            var reminderTime = DateTime.SpecifyKind(day.AddHours(isEvening ? 19 : 12), DateTimeKind.Unspecified);
            return new ExternalRoomEndBuildLocalNotification(Math.Ceiling((new DateTimeOffset(reminderTime, zone.GetUtcOffset(reminderTime)) - now)
                .TotalSeconds),
                isEvening ? ReminderKind.DailyRewardToClaimEvening : ReminderKind.DailyRewardToClaimMorining);
        }
    }

    // Days ----------------------------------------------------------------------------------------------------------------

    protected override void OnCreated()
    {
        BaseGameState.OnLevelUp += UpdateForLevel;
        StartRoutine(CheckDateEverySecond());
    }

    protected override void OnDestroyed() => BaseGameState.OnLevelUp -= UpdateForLevel;

    /// <summary>Checks the date every second, because a new day can begin while the game is running.</summary>
    IEnumerator<float> CheckDateEverySecond()
    {
        while (true)
        {
            yield return Routines.Seconds(1);
            // Begin the calendar if the player has reached the required level in the meantime.
            if (Week is null) UpdateForLevel();
            if (Week is null) continue;
            // The new day waits until a film has ended, so that players who watch one for yesterday's reward still get it after midnight.
            if (activeDate != CurrentDate && !AdsController.instance.IsShowingFilm)
            {
                SetupNewDay();
                SaveSynchronizer.Instance.MarkToSave(SavePriorities.DailyQuest);
            }
            ScheduleAutoOpening();
        }
    }

    Routine? openingRoutine;

    /// <summary>
    /// Whether the calendar may open automatically. It does so once a day if there is a reward to take, but not in automated plays without a
    /// tutorial, because it would interrupt them.
    /// </summary>
    bool CanAutoOpen => TutorialStatus.IsTutorialAvailable && CanClaimToday
        && (dayAtWhichPopupShowsItselfAutomatic_DAY <= activeDate || dayAtWhichPopupShowsItselfAutomatic_DAY > activeDate.AddDays(1));

    /// <summary>Opens the calendar automatically when the player is idle, at most once a day.</summary>
    internal void ScheduleAutoOpening()
    {
        if (CanAutoOpen && openingRoutine is not { IsRunning: true }) openingRoutine =
            StartRoutine(HospitalUIController.OpenWhenIdle(OpenPopupIfFirstDay), realTime: true);
    }

    void OpenPopupIfFirstDay(HospitalUIController hub)
    {
        if (!CanAutoOpen) return;
        dayAtWhichPopupShowsItselfAutomatic_DAY = activeDate.AddDays(1);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.DailyQuest);
        DailyFeature.OpenTab(hub, DailyQuestAndDailyRewardUITabController.CalendarTab);
    }

    void SetupNewDay()
    {
        activeDate = CurrentDate;
        var days = activeDate.DayNumber - startDateOfNewCycle_Day.DayNumber;
        // The first day of the week can be tomorrow if the player has travelled west into another time zone. If it is even later, the clock was
        // set back. The week is then moved so that today is the last day whose reward was taken, or the first day if none was taken. Receipts
        // prevent today's reward from being paid twice.
        var startsLater = days < -1;
        var isOver = days > LastDay;
        var hasMissedDay = isClaimed.Take(days - 1).Contains(false);
        if (startsLater || isOver || hasMissedDay)
            Receipts.Add(ReceiptKind.Day,
                Enumerable.Range(0, isClaimed.Length).Where(IsClaimed).Select(day => FormatDate(startDateOfNewCycle_Day.AddDays(day))));
        if (startsLater) startDateOfNewCycle_Day = activeDate.AddDays(-Math.Max(0, Array.LastIndexOf(isClaimed, true)));
        else if (isOver) StartWeek(cycleCounter + days / DailyRewardWeek.Length is var next && next < DailyRewardWeek.HowManyWeeksAreUnique() ? next : 0);
        else if (hasMissedDay) StartWeek(cycleCounter);
        if (startDateOfNewCycle_Day <= activeDate) isClaimed[GetCurrentDayInWeek()] |= Receipts.Contains(ReceiptKind.Day, FormatDate(activeDate));
        Listeners.Notify(Changed);
    }

    void StartWeek(int week)
    {
        cycleCounter = week;
        Week = DailyRewardWeek.Create(week);
        startDateOfNewCycle_Day = CurrentDate;
        activeDate = CurrentDate;
        Array.Clear(isClaimed);
    }

    void UpdateForLevel()
    {
        if (!IsUnlockedAt(Game.Instance.gameState().GetHospitalLevel()) || VisitingController.Visiting) return;
        if (Week is null) StartWeek(week: 0);
        else
            for (var day = 0; day < LastDay; day++)
                if (Week.Days[day].rewardType == BaseResroucesType.coin) Week.Days[day] = DailyRewardWeek.CreateCoins(day, Week.Days[day].GetSpriteType());
        Listeners.Notify(Changed);
    }

    // Collecting rewards --------------------------------------------------------------------------------------------------

    /// <summary>Pays today's reward or, after the player has watched a film, yesterday's. Each reward is paid only once.</summary>
    /// <returns>The reward, which the caller can show, or null if nothing was paid.</returns>
    public BaseGiftableResource? CollectRewardForDay(int day, bool fromAdd)
    {
        if (Week is null || (fromAdd ? !CanClaimMissed(day) : day != GetCurrentDayInWeek() || isClaimed[day])) return null;
        isClaimed[day] = true;
        var reward = GetReward(day);
        reward.Collect(updateCounter: false);
        AnalyticsController.instance.ReportDailyRewardClaimed(day, fromAdd);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.DailyQuest);
        Listeners.Notify(Changed);
        return reward;
    }

    // Saving --------------------------------------------------------------------------------------------------------------

    // The calendar is saved as six strings: the date on which the week began ("2026-03-02"), the current set of rewards ("week1"), which rewards
    // were taken ("True!False!..."), the rewards of the seven days, the box, and the next date on which the calendar may open automatically
    // ("2026-03-03").
    const string DateFormat = "yyyy-MM-dd";

    /// <summary>Returns null if the calendar hasn't begun yet.</summary>
    public List<string>? SaveToString() => Week is null ? null :
    [
        FormatDate(startDateOfNewCycle_Day), ((DailyRewardWeek.WeekNomenclature)cycleCounter).ToString(), string.Join('!', isClaimed), Week.DaysToString(),
        BaseResourceParser.GiftableToString(Week.Box), FormatDate(dayAtWhichPopupShowsItselfAutomatic_DAY),
    ];

    public void LoadFromString(IReadOnlyList<string>? save)
    {
        Week = null;
        activeDate = CurrentDate;
        dayAtWhichPopupShowsItselfAutomatic_DAY = default;
        Array.Clear(isClaimed);
        if (!IsUnlockedAt(Game.Instance.gameState().GetHospitalLevel())) return;
        if (save is not [var start, var week, var claimed, var days, var box, var nextOpening, ..] || !TryParseDate(start, out startDateOfNewCycle_Day))
        {
            StartWeek(week: 0);
            return;
        }
        if (TryParseDate(nextOpening, out var date)) dayAtWhichPopupShowsItselfAutomatic_DAY = date;
        cycleCounter = SaveText.TryParse(week, out DailyRewardWeek.WeekNomenclature savedWeek) ? (int)savedWeek : 0;
        var flags = claimed.Split('!');
        for (var day = 0; day < Math.Min(flags.Length, isClaimed.Length); day++) isClaimed[day] = bool.TryParse(flags[day], out var isSet) && isSet;
        // If the saved rewards are damaged, new ones are created, but days whose reward was already taken still count as taken.
        Week = DailyRewardWeek.Load(days, box) ?? DailyRewardWeek.Create(cycleCounter);
        SetupNewDay();
    }

    static string FormatDate(DateOnly date) => date.ToString(DateFormat, CultureInfo.InvariantCulture);

    /// <summary>Reads a date. Older records contain the date and time in the format of the player's system.</summary>
    static bool TryParseDate(string? text, out DateOnly date)
    {
        if (DateOnly.TryParseExact(text, DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out date)) return true;
        var isKnown = DateTime.TryParse(text, CultureInfo.InvariantCulture, out var dateAndTime)
            || DateTime.TryParse(text, CultureInfo.CurrentCulture, out dateAndTime);
        date = DateOnly.FromDateTime(dateAndTime);
        return isKnown;
    }
}
