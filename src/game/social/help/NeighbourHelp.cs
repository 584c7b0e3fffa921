namespace Wendmoor.Social;

/// <summary>
/// Simulates how neighbours give the player one kind of help, and how they ask for it themselves. Subclasses define which neighbours take part,
/// and where in their hospitals help can be needed.
/// </summary>
public abstract class NeighbourHelp<T>(HelpKind kind) : NeighbourActivity where T : BaseHelpRequest, new()
{
    /// <summary>The level from which neighbours can give this kind of help and ask for it.</summary>
    protected abstract int MinLevel { get; }

    /// <summary>Returns the places in a neighbour's hospital where help can be needed. All are equally likely.</summary>
    protected abstract IReadOnlyList<string> GetHelpPlaces(Neighbour neighbour);

    /// <summary>
    /// Returns the places that need this type of medicine. Called instead of <see cref="GetHelpPlaces"/> if no other neighbour is asking for help and
    /// <see cref="NeighbourHelpSettings.RequestRule.lastWants"/> is set.
    /// </summary>
    protected virtual IReadOnlyList<string> GetPlacesNeedingMedicine(Neighbour neighbour, string medicineType) => GetHelpPlaces(neighbour);

    /// <summary>Whether a neighbour can help with this request. For example, they can't if they haven't unlocked the medicine that is needed.</summary>
    protected virtual bool CanHelp(Neighbour neighbour, T request) => true;

    protected abstract void SetHelpRequested(PublicSaveModel publicSave, bool isAsking);

    /// <summary>Returns a random generator for details of a neighbour's hospital that should look the same on every visit during the same day.</summary>
    protected static RandomGenerator CreateDailyRandom(string neighbourID, Save hospital) =>
        new(neighbourID.Sum(static letter => letter * 31) + (int)(hospital.saveDateTime / 86400));

    public override async Task Simulate(SimulatedPeriod period)
    {
        if (period.Now < period.From) return;
        var participants = period.Neighbours.Where(neighbour => neighbour.Level >= MinLevel).ToList();
        var memory = HelpRequestMemory.Load(kind, period.PlayerID);
        var rows = await CloudTables.QueryAll<T>([period.PlayerID, .. participants.Select(static neighbour => neighbour.ID)]);
        var openRequests = rows.FindAll(static row => !row.helped);
        memory.UpdateOpenRequests([.. openRequests.Select(GetKey)], period);
        await HelpPlayer(period, openRequests.Where(row => row.UserID == period.PlayerID), participants, memory);
        await SimulateRequests(period, [.. rows.Where(row => row.UserID != period.PlayerID)], participants, memory);
        memory.Save();
    }

    static string GetKey(T request) => $"{request.UserID}/{request.Place}";

    async Task HelpPlayer(SimulatedPeriod period, IEnumerable<T> requests, List<Neighbour> participants, HelpRequestMemory memory)
    {
        foreach (var request in requests)
        {
            var requestedAt = memory.OpenSince[GetKey(request)];
            var random = SimulatedPeriod.CreateRandom(period.PlayerID, request.Place, $"{kind} {requestedAt}");
            var response = NeighbourHelpSettings.Current.PickResponse(kind, random);
            if (response.share <= 0 || requestedAt + response.PickDelaySeconds(random) > period.Now
                || NeighbourHelpSettings.Current.PickHelper(participants.Where(neighbour => CanHelp(neighbour, request)), random) is not { } helper)
                continue;
            await HelpRequestConnector<T>.MarkAsHelped(request.UserID, request.Place, helper.ID);
        }
    }

    async Task SimulateRequests(SimulatedPeriod period, List<T> rows, List<Neighbour> participants, HelpRequestMemory memory)
    {
        var rule = NeighbourHelpSettings.Current.GetRequestRule(kind);
        // Requests that have been answered can be deleted. If a request has been open for too long, it is treated as if another neighbour had answered it.
        var answeredRequests = rows.Where(row => row.helped || memory.OpenSince[GetKey(row)] + rule.OpenSeconds <= period.Now).ToList();
        List<T> newRequests = [];
        var askingIDs = rows.Except(answeredRequests).Select(static row => row.UserID).ToHashSet();
        var random = SimulatedPeriod.CreateRandom(period.PlayerID, $"{period.Now}", $"asks {kind}");
        var playerLevel = (await PublicSaveConnector.LoadAsync(period.PlayerID))?.Level ?? 1;
        while (memory.TryStartNextRequest(askingIDs.Count, rule, period.Now))
        {
            // Neighbours whose request has just ended can't be the next to ask.
            if (NeighbourHelpSettings.FindPossibleAskers(participants.Where(neighbour => !askingIDs.Contains(neighbour.ID)
                && !answeredRequests.Exists(row => row.UserID == neighbour.ID)),
                playerLevel) is not { Count: > 0 } candidates)
                break;
            var neighbour = random.Pick(candidates);
            var places = (askingIDs.Count == 0 && rule.lastWants is { } medicineType ? GetPlacesNeedingMedicine(neighbour, medicineType)
                : GetHelpPlaces(neighbour))
                .ToList();
            random.Shuffle(places);
            foreach (var place in places.Take(random.Between(rule.units[0],
                rule.units[1] + 1))) newRequests.Add(HelpRequestConnector<T>.CreateRequest(neighbour.ID, place));
            if (!askingIDs.Add(neighbour.ID)) break;
        }
        memory.ScheduleNextRequest(askingIDs.Count, rule, period.Now, random);
        await CloudTables.SaveAll(newRequests,
            [.. answeredRequests.Where(row => !newRequests.Exists(request => GetKey(request) == GetKey(row))).Select(static row => (row.UserID, row.Place))]);
        foreach (var neighbour in participants) SetHelpRequested(neighbour.PublicSave, askingIDs.Contains(neighbour.ID));
    }
}
