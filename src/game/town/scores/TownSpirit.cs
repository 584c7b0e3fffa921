using Wendmoor.Platform.Storage;

namespace Wendmoor.TownEvents;

/// <summary>
/// Neighbours take part in the town's events. Their scores grow over the week, around what the player's own level manages in twenty minutes a
/// day, so that the first place is hard and possible.
/// </summary>
public sealed class TownSpirit : Habit
{
    const int LevelWithoutCard = 8;

    /// <summary>content/neighbours/town-scores.json</summary>
    sealed record Numbers(int[] levels, Dictionary<string, int[]> managed, float[] shares, float spread, float byTheClock, float[] days);

    static readonly Lazy<Numbers> numbers = new(static () => Content.Read<Numbers>("neighbours/town-scores.json"));

    /// <summary>
    /// The neighbours have played an event to its end, so that its ranking is final. Where other people play instead, nobody waits for them.
    /// </summary>
    public static bool HavePlayed(string eventID) => BackendSettings.Current.SharesTables || Preferences.GetInt(Key(eventID)) == 1;

    static string Key(string eventID) => $"town:{CognitoEntry.SaveID}:{eventID}";

    public override async Task Live(Meanwhile meanwhile)
    {
        var calendar = GlobalEventParser.Instance;
        if (calendar.globalEventsModel is null) return;
        var now = DateTime.UnixEpoch.AddSeconds(meanwhile.Now);
        // Also those that ended while the player was away, whose places are still open.
        var open = GlobalEventSynchronizer.Instance.Ids.Select(GlobalEventDatabase.Find)
            .Append(calendar.PreviousGlobalEventConfig).Append(calendar.CurrentGlobalEventConfig).OfType<GlobalEventData>().DistinctBy(static one => one.Id);
        // The player may join another event while the tables answer.
        foreach (var one in open.ToArray())
        {
            if (one.Start > now || HavePlayed(one.Id) && now >= one.End) continue;
            await TakePart(meanwhile, one, now);
            // Not for ever, as a clock that ran ahead may have ended it too early.
            if (HavePlayed(one.Id) != now >= one.End) Preferences.SetInt(Key(one.Id), now >= one.End ? 1 : 0);
        }
        // An event that the calendar no longer knows can't be played any more.
        foreach (var id in GlobalEventSynchronizer.Instance.EndedIds)
            if (GlobalEventDatabase.Find(id) is null) Preferences.SetInt(Key(id), 1);
    }

    static async Task TakePart(Meanwhile meanwhile, GlobalEventData cause, DateTime now)
    {
        var level = (await PublicSaveConnector.LoadAsync(meanwhile.PlayerID))?.Level ?? LevelWithoutCard;
        var known = (await CloudTables.Query<ContributorModel>(cause.Id)).ToDictionary(static row => row.SaveID, static row => row.amount);
        var scores = Scores(meanwhile, cause, level, now);
        // Nobody's score falls, also when the player has reached a new level; but what a clock that ran ahead has written is put right.
        var isPutRight = meanwhile.From > meanwhile.Now;
        await CloudTables.SaveAll(
            [.. scores.Where(score => known.GetValueOrDefault(score.Key) is var now && (isPutRight ? score.Value != now : score.Value > now))
            .Select(score => new ContributorModel { EventID = cause.Id, SaveID = score.Key, amount = score.Value })]);
    }

    /// <summary>What each neighbour has done up to a moment, by save id.</summary>
    internal static Dictionary<string, int> Scores(Meanwhile meanwhile, GlobalEventData cause, int level, DateTime now)
    {
        var numbers = TownSpirit.numbers.Value;
        var (managed, done) = (Managed(cause, level), Done((now - cause.Start) / (cause.End - cause.Start)));
        // Dealt anew for every cause.
        var dealt = meanwhile.Neighbours.OrderBy(who => meanwhile.Nature(who, cause.Id).Share()).ToArray();
        var power = cause.Type is GlobalEventTypes.CollectOnMapActivityGlobalEvent ? numbers.byTheClock : 1;
        return dealt.Select((who, place) => (who.ID, Score: (int)(managed * done
            * MathF.Pow(numbers.shares[Math.Min(place, numbers.shares.Length - 1)], power) * meanwhile.Nature(who, "zeal " + cause.Id).Between(1 - numbers.spread, 1 + numbers.spread)))).ToDictionary(static one => one.ID,
                static one => one.Score);
    }

    /// <summary>What twenty minutes a day bring in a whole week.</summary>
    static int Managed(GlobalEventData cause, int level)
    {
        var what = cause.Type is GlobalEventTypes.CollectOnMapActivityGlobalEvent
            ? "CollectOnMap"
            : cause.OtherParameters?.Medicine ?? cause.OtherParameters?.RotatableTag ?? "";
        return numbers.Value.managed.GetValueOrDefault(what) is { } managed
            ? managed[Math.Max(0, Array.FindLastIndex(numbers.Value.levels, from => from <= level))] : cause.PersonalGoals.Sum();
    }

    /// <summary>The share that is done after this part of the week.</summary>
    static double Done(double passed)
    {
        var days = numbers.Value.days;
        var at = Math.Clamp(passed, 0, 1) * days.Length;
        var day = Math.Min((int)at, days.Length - 1);
        var before = day == 0 ? 0 : days[day - 1];
        return before + (days[day] - before) * (at - day);
    }
}
