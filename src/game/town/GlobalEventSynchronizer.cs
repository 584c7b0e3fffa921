namespace Wendmoor.TownEvents;

/// <summary>An unclaimed prize from a past event.</summary>
public sealed record WonPrize(string EventID, GlobalEventRewardModel Reward);

/// <summary>
/// The player's part in the town's events, as saved in the record: the progress in the current event, unclaimed prizes, and the latest past
/// events.
/// </summary>
public sealed class GlobalEventSynchronizer
{
    const string NoEvent = "FINISHED";
    const int MaxUnrankedEvents = 10, FirstPastEventIndex = 5, MaxRankedEvents = 2;
    const char RankedPrefix = '+';

    static readonly PerRun<GlobalEventSynchronizer> current = new(static () => new());

    public static GlobalEventSynchronizer Instance => current.Value;

    readonly List<WonPrize> pastGlobalEventRewardPackages = [];
    readonly List<GlobalEvent> unrankedEvents = [];

    // The latest past events whose final ranking is known and in which the player has a score. If one of them ended too early because the clock
    // was ahead, it continues with the saved progress once the clock is right.
    readonly List<GlobalEvent> rankedEvents = [];

    // The player's scores in the last record that was loaded or safely stored, with the ids of the events as keys.
    Dictionary<string, int> securedScores = [];

    GlobalEventSynchronizer() => SaveSynchronizer.Instance.RecordSecured += record => ReadSecuredScores(record.GlobalEvent);

    public GlobalEvent? GlobalEvent { get; private set; }

    /// <summary>This value and <see cref="LastContributionMargin"/> are only kept because saved records contain them. The game doesn't use them.</summary>
    public bool LastCollected { get; private set; } = true;
    public int LastContributionMargin { get; private set; }

    /// <summary>Whether the event centre has been opened on the page of the current event.</summary>
    public bool HasSeenEvent { get; set; }

    /// <summary>Returns the prizes that the player hasn't claimed yet, with the latest one at the end.</summary>
    public IReadOnlyList<WonPrize> GetGlobalEventRewardForReloadSpawn() => pastGlobalEventRewardPackages;

    /// <summary>Past events whose final ranking isn't known yet.</summary>
    public IReadOnlyList<GlobalEvent> UnrankedEvents => unrankedEvents;

    public IEnumerable<string> UnrankedEventIDs => unrankedEvents.Select(static savedEvent => savedEvent.id);

    public IEnumerable<string> CurrentAndUnrankedEventIDs => GlobalEvent is { } running ? UnrankedEventIDs.Append(running.id) : UnrankedEventIDs;

    /// <summary>
    /// Returns the player's score in an event, according to the last save record that was loaded or safely stored. Only this score is sent to the
    /// tables, because it can't be lost if the program is killed.
    /// </summary>
    public int GetSecuredScore(string eventID) => securedScores.GetValueOrDefault(eventID);

    void ReadSecuredScores(string? text)
    {
        var parts = (text ?? "").Split('!');
        securedScores = parts.Take(1).Concat(parts.Skip(FirstPastEventIndex)).Select(TownEvents.GlobalEvent.LoadFromString).OfType<GlobalEvent>()
            .DistinctBy(static savedEvent => savedEvent.id)
            .ToDictionary(static savedEvent => savedEvent.id, static savedEvent => savedEvent.personalProgress);
    }

    // What changes --------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Starts an event, or only ends the current one if <paramref name="next"/> is null. The previous event is kept, because the player may still
    /// win a prize in it.
    /// </summary>
    public void InitGlobalEvent(GlobalEvent? next)
    {
        var previous = GlobalEvent;
        if (previous is not null)
        {
            unrankedEvents.Add(previous);
            // Only the events that ended most recently are kept, so that the record doesn't grow without limit.
            if (unrankedEvents.Count > MaxUnrankedEvents) unrankedEvents.RemoveAt(0);
        }
        // An event that only ended because the clock was ahead continues with the player's previous progress.
        GlobalEvent = next is null ? null : unrankedEvents.Concat(rankedEvents).FirstOrDefault(savedEvent => savedEvent.id == next.id) ?? next;
        if (GlobalEvent is { } running && !unrankedEvents.Remove(running)) rankedEvents.Remove(running);
        LastContributionMargin = 0;
        HasSeenEvent = false;
        if (previous is not null) NotifyListeners(GlobalEventNotificationCenter.Instance.OnEventEnd, previous);
        if (GlobalEvent is { } started) NotifyListeners(GlobalEventNotificationCenter.Instance.OnEventStart, started);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.SaveThreshold);
    }

    static void NotifyListeners(GlobalEventNotificationCenter.Notifier<GlobalEventOnStateChangeEventArgs> notifier, GlobalEvent globalEvent) =>
        notifier.Invoke(new(globalEvent.eventType, globalEvent.eventExtras));

    /// <summary>
    /// Called when it is known whether the player has won a prize in a past event. If so, the prize is added to those that can be claimed. Each
    /// event gives only one prize, even if the clock is changed.
    /// </summary>
    public void RecordResult(GlobalEvent pastEvent, GlobalEventRewardModel? prize)
    {
        if (!unrankedEvents.Remove(pastEvent)) return;
        if (pastEvent.personalProgress > 0) rankedEvents.Add(pastEvent);
        if (rankedEvents.Count > MaxRankedEvents) rankedEvents.RemoveAt(0);
        if (prize is not null && !Receipts.Contains(ReceiptKind.TownEvent, pastEvent.id))
        {
            Receipts.Add(ReceiptKind.TownEvent, pastEvent.id);
            pastGlobalEventRewardPackages.Add(new(pastEvent.id, prize));
        }
        SaveSynchronizer.Instance.InstantSave();
    }

    /// <summary>
    /// Gives a prize to the player and removes it from the unclaimed prizes. Both changes are saved together, so that the prize can't be lost or
    /// claimed twice.
    /// </summary>
    /// <returns>False if it has already been claimed.</returns>
    public bool ClaimPrize(WonPrize prize)
    {
        if (!pastGlobalEventRewardPackages.Remove(prize)) return false;
        // The counter only changes later, when the icon of the prize reaches it.
        prize.Reward.reward?.Collect(updateCounter: false);
        SaveSynchronizer.Instance.InstantSave();
        return true;
    }

    // The record ----------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Returns the text for the record, such as "EVENT!GE_1_0_X^coin;||40#coin1=False%...!True!0!False", where EVENT stands for the current
    /// event. The past events come last. A plus sign before a past event means that its final ranking is known.
    /// </summary>
    public string SaveToString() => SaveText.Join('!', [
        GlobalEvent?.SaveToString() ?? NoEvent,
        string.Join('%', pastGlobalEventRewardPackages.Select(static item => $"{item.EventID}^{item.Reward.SaveToString()}")),
        LastCollected, Checkers.CheckedAmount(LastContributionMargin, 0, int.MaxValue, "GlobalEvent lastContributionMargin: "), HasSeenEvent,
        .. unrankedEvents.Select(static item => item.SaveToString()), .. rankedEvents.Select(static item => RankedPrefix + item.SaveToString())]);

    public void LoadFromString(string? text)
    {
        pastGlobalEventRewardPackages.Clear();
        unrankedEvents.Clear();
        rankedEvents.Clear();
        GlobalEvent = null;
        LastCollected = true;
        LastContributionMargin = 0;
        HasSeenEvent = false;
        ReadSecuredScores(text);
        if (string.IsNullOrEmpty(text)) return;
        var parts = text.Split('!');
        GlobalEvent = ReadEvent(parts[0]);
        foreach (var prize in parts.ElementAtOrDefault(1)?.Split('%', StringSplitOptions.RemoveEmptyEntries) ?? [])
            if (prize.Split('^') is [var id, var reward] && GlobalEventRewardModel.TryParse(reward, out var model))
                pastGlobalEventRewardPackages.Add(new(id, model));
            else Log.Warning($"A prize of the town can't be read: \"{prize}\"");
        LastCollected = !bool.TryParse(parts.ElementAtOrDefault(2), out var collected) || collected;
        LastContributionMargin = SaveText.TryParse(parts.ElementAtOrDefault(3), out int margin) ? Math.Max(0, margin) : 0;
        HasSeenEvent = bool.TryParse(parts.ElementAtOrDefault(4), out var seen) && seen;
        foreach (var entry in parts.Skip(FirstPastEventIndex))
            if (ReadEvent(entry.TrimStart(RankedPrefix)) is { } pastEvent) (entry.StartsWith(RankedPrefix) ? rankedEvents : unrankedEvents)
                .Add(pastEvent);
    }

    static GlobalEvent? ReadEvent(string entry)
    {
        if (entry is "" or NoEvent) return null;
        var globalEvent = TownEvents.GlobalEvent.LoadFromString(entry);
        if (globalEvent is null) Log.Warning($"The player's share in a town event can't be read and starts from zero: \"{entry}\"");
        return globalEvent;
    }
}
