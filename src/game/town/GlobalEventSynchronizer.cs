namespace Wendmoor.TownEvents;

/// <summary>A prize of an event that is over, until the player has taken it.</summary>
public sealed record WonPrize(string EventID, GlobalEventRewardModel Reward);

/// <summary>
/// The player's side of the town's events, as the record keeps it: the share in the one that runs, prizes that wait, and events that are over
/// but whose place isn't known yet.
/// </summary>
public sealed class GlobalEventSynchronizer
{
    const string None = "FINISHED";
    const int MostEnded = 10, FirstEnded = 5, MostSettled = 2;
    const char IsSettled = '+';

    static readonly PerRun<GlobalEventSynchronizer> current = new(static () => new());

    public static GlobalEventSynchronizer Instance => current.Value;

    readonly List<WonPrize> pastGlobalEventRewardPackages = [];
    readonly List<GlobalEvent> ended = [];

    // The latest whose place is known. A clock that ran ahead may have ended them, and they go on when it is put right.
    readonly List<GlobalEvent> settled = [];

    // What the player had done for each event when the record was last stored.
    Dictionary<string, int> held = [];

    GlobalEventSynchronizer() => SaveSynchronizer.Instance.Secured += record => Hold(record.GlobalEvent);

    public GlobalEvent? GlobalEvent { get; private set; }

    /// <summary>Kept for records that have it; nothing depends on it.</summary>
    public bool LastCollected { get; private set; } = true;
    public int LastContributionMargin { get; private set; }

    /// <summary>The player has seen the running event in the event centre.</summary>
    public bool HasSeenEvent { get; set; }

    /// <summary>Prizes that wait for the player, the last one won at the end.</summary>
    public IReadOnlyList<WonPrize> GetGlobalEventRewardForReloadSpawn() => pastGlobalEventRewardPackages;

    /// <summary>Over, but nobody could tell the player's place yet.</summary>
    public IReadOnlyList<GlobalEvent> Ended => ended;

    public IEnumerable<string> EndedIds => ended.Select(static one => one.id);

    /// <summary>All events in which the player still has a share.</summary>
    public IEnumerable<string> Ids => GlobalEvent is { } running ? EndedIds.Append(running.id) : EndedIds;

    /// <summary>So much of the player's share is in the record that others meet too: what they read elsewhere can't be lost by a kill any more.</summary>
    public int HeldShare(string eventID) => held.GetValueOrDefault(eventID);

    void Hold(string? text)
    {
        var parts = (text ?? "").Split('!');
        held = parts.Take(1).Concat(parts.Skip(FirstEnded)).Select(TownEvents.GlobalEvent.LoadFromString).OfType<GlobalEvent>().DistinctBy(static one => one.id)
            .ToDictionary(static one => one.id, static one => one.personalProgress);
    }

    // What changes --------------------------------------------------------------------------------------------------------

    /// <summary>Begins another event, or none. The one before it waits among the ended ones until its place is known: both are in the same save.</summary>
    public void InitGlobalEvent(GlobalEvent? next)
    {
        var before = GlobalEvent;
        if (before is not null)
        {
            ended.Add(before);
            // Nobody comes back for what is that old.
            if (ended.Count > MostEnded) ended.RemoveAt(0);
        }
        // After a clock that ran ahead was set back an event goes on where it was.
        GlobalEvent = next is null ? null : ended.Concat(settled).FirstOrDefault(one => one.id == next.id) ?? next;
        if (GlobalEvent is { } running && !ended.Remove(running)) settled.Remove(running);
        (LastContributionMargin, HasSeenEvent) = (0, false);
        if (before is not null) Tell(GlobalEventNotificationCenter.Instance.OnEventEnd, before);
        if (GlobalEvent is { } begun) Tell(GlobalEventNotificationCenter.Instance.OnEventStart, begun);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.SaveThreshold);
    }

    static void Tell(GlobalEventNotificationCenter.Notifier<GlobalEventOnStateChangeEventArgs> news, GlobalEvent of) =>
        news.Invoke(new(of.eventType, of.eventExtras));

    /// <summary>The place in an ended event is known, and with it the prize, if there is one. An event wins one prize only, whatever the clock does.</summary>
    public void Settle(GlobalEvent over, GlobalEventRewardModel? prize)
    {
        if (!ended.Remove(over)) return;
        if (over.personalProgress > 0) settled.Add(over);
        if (settled.Count > MostSettled) settled.RemoveAt(0);
        if (prize is not null && !Receipts.IsPaid(ReceiptKind.TownEvent, over.id))
        {
            Receipts.Mark(ReceiptKind.TownEvent, over.id);
            pastGlobalEventRewardPackages.Add(new(over.id, prize));
        }
        SaveSynchronizer.Instance.InstantSave();
    }

    /// <summary>Gives a prize to the player; it leaves the record in the save that has it.</summary>
    /// <returns>False when it was taken already.</returns>
    public bool Claim(WonPrize prize)
    {
        if (!pastGlobalEventRewardPackages.Remove(prize)) return false;
        // Whoever claims it lets the player unwrap it, and from there it flies.
        prize.Reward.reward?.Collect(updateCounter: false);
        SaveSynchronizer.Instance.InstantSave();
        return true;
    }

    // The record ----------------------------------------------------------------------------------------------------------

    /// <summary>
    /// "EVENT!GE_1_0_X^coin;||40#coin1=False%...!True!0!False", and behind it the events that are over, one after the other; where the place is known,
    /// with a plus.
    /// </summary>
    public string SaveToString() => SaveText.Join('!', [
        GlobalEvent?.SaveToString() ?? None,
        string.Join('%', pastGlobalEventRewardPackages.Select(static one => $"{one.EventID}^{one.Reward.SaveToString()}")),
        LastCollected, Checkers.CheckedAmount(LastContributionMargin, 0, int.MaxValue, "GlobalEvent lastContributionMargin: "), HasSeenEvent,
        .. ended.Select(static one => one.SaveToString()), .. settled.Select(static one => IsSettled + one.SaveToString())]);

    public void LoadFromString(string? text)
    {
        pastGlobalEventRewardPackages.Clear();
        ended.Clear();
        settled.Clear();
        (GlobalEvent, LastCollected, LastContributionMargin, HasSeenEvent) = (null, true, 0, false);
        Hold(text);
        if (string.IsNullOrEmpty(text)) return;
        var parts = text.Split('!');
        GlobalEvent = Read(parts[0]);
        foreach (var prize in parts.ElementAtOrDefault(1)?.Split('%', StringSplitOptions.RemoveEmptyEntries) ?? [])
            if (prize.Split('^') is [var id, var reward] && GlobalEventRewardModel.TryParse(reward, out var model))
                pastGlobalEventRewardPackages.Add(new(id, model));
            else Log.Warning($"A prize of the town can't be read: \"{prize}\"");
        LastCollected = !bool.TryParse(parts.ElementAtOrDefault(2), out var collected) || collected;
        LastContributionMargin = SaveText.Read(parts.ElementAtOrDefault(3), out int margin) ? Math.Max(0, margin) : 0;
        HasSeenEvent = bool.TryParse(parts.ElementAtOrDefault(4), out var seen) && seen;
        foreach (var entry in parts.Skip(FirstEnded))
            if (Read(entry.TrimStart(IsSettled)) is { } over) (entry.StartsWith(IsSettled) ? settled : ended).Add(over);
    }

    static GlobalEvent? Read(string entry)
    {
        if (entry is "" or None) return null;
        var read = TownEvents.GlobalEvent.LoadFromString(entry);
        if (read is null) Log.Warning($"The player's share in an event of the town can't be read, and begins anew: \"{entry}\"");
        return read;
    }
}
