using Wendmoor.Events;

namespace Wendmoor.Seasons;

/// <summary>
/// A season such as Easter, as described in content/economy/seasons.json. Its dates are repeated each year, and those of Easter move with Easter
/// Sunday. Dates that are set remotely are used as they are.
/// </summary>
/// <param name="startTimeString">The start of the season in UTC, such as "2026-02-09 00:00:00".</param>
/// <param name="endTimeString">The first moment after the season.</param>
/// <param name="eventTitle">The key of the season's name.</param>
/// <param name="popupContentPath">The picture in the popup that sells the season's pack. If empty, the season's button opens the charity offer
/// instead.</param>
/// <param name="ChestResourcePath">The model of the chests.</param>
/// <param name="ChestInterval">The time between two chests, in seconds.</param>
/// <param name="isDeltaDNAPopup">Whether a tap on the season's button is reported to the decision service instead of opening a popup.</param>
public sealed record BaseGameEventInfo(
    GameEventType type, string startTimeString, string endTimeString, string eventTitle, string popupContentPath,
    bool isChestsEnabled, string ChestResourcePath, int MaxNumberOfChests, int ChestInterval, int MinCoinValue, int MaxCoinValue,
    bool isDeltaDNAPopup, string deltaDNAPopupDecisionPoint)
{
    const int CoinStep = 5, CoinRangeDivisor = 3, DefaultCoins = 10;

    static readonly Lazy<BaseGameEventInfo[]> all = new(static () => Content.Read<BaseGameEventInfo[]>("economy/seasons.json"));

    public static IReadOnlyList<BaseGameEventInfo> All => all.Value;

    static DateTime Now => Engine.Current.Clock.Now.UtcDateTime;

    public DateTime GetStartTime() => Dates.Start;
    public DateTime GetEndTime() => Dates.End;

    public bool IsActive() => Dates is var (start, end) && Now is var now && start < now && now < end;

    /// <summary>Returns the time until the end, in whole seconds.</summary>
    public long GetTimeToEnd() => (long)(GetEndTime() - Now).TotalSeconds;

    /// <summary>
    /// The dates that are set remotely, if there are any. Otherwise, the season's current dates or, if it isn't under way, its next ones.
    /// </summary>
    (DateTime Start, DateTime End) Dates
    {
        get
        {
            if (GameEventParser.Instance.Find(type) is { } remote) return (remote.StartTime, remote.EndTime);
            var (start, end) = (GameEventData.ReadTime(startTimeString), GameEventData.ReadTime(endTimeString));
            for (var year = Now.Year - 1; ; year++)
                if (MoveToYear(end, year) is var movedEnd && (movedEnd > Now || year > Now.Year)) return (MoveToYear(start, year), movedEnd);

            // Both dates are moved by the same amount, because a season may begin in one year and end in the next.
            DateTime MoveToYear(DateTime date, int year) =>
                type == GameEventType.Easter ? date + (GetEasterSunday(year) - GetEasterSunday(start.Year)) : date.AddYears(year - start.Year);
        }
    }

    /// <summary>
    /// Returns the date of Easter Sunday, which is the first Sunday after the first full moon of spring according to the church calendar.
    /// </summary>
    public static DateTime GetEasterSunday(int year)
    {
        var golden = year % 19;
        var century = year / 100;
        var moon = (19 * golden + century - century / 4 - (century - (century + 8) / 25 + 1) / 3 + 15) % 30;
        var weekday = (32 + 2 * (century % 4) + 2 * (year % 100 / 4) - moon - year % 4) % 7;
        var days = moon + weekday - 7 * ((golden + 11 * moon + 22 * weekday) / 451) + 114;
        return new DateTime(year, days / 31, days % 31 + 1, 0, 0, 0, DateTimeKind.Utc);
    }

    /// <summary>Returns a random number of coins for a chest, which is the minimum plus a multiple of five. It can exceed the maximum.</summary>
    public int GetCoinReward()
    {
        if (MinCoinValue != 0 && MaxCoinValue != 0 && MaxCoinValue >= MinCoinValue)
            return MinCoinValue + CoinStep * BaseGameState.RandomNumber(0, (MaxCoinValue - MinCoinValue) / CoinRangeDivisor + 1);
        Log.Error("Invalid Chest Coin Reward Setup");
        return DefaultCoins;
    }
}
