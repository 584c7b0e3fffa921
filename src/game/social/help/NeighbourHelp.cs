namespace Wendmoor.Social;

/// <summary>
/// Simulates how neighbours give the player one kind of help, and how they ask for it themselves. Each feature defines which neighbours take part,
/// and where in their hospitals help can be needed.
/// </summary>
public abstract class NeighbourHelp<T>(HelpKind kind) : NeighbourActivity where T : BaseHelpRequest, new()
{
    /// <summary>The level from which neighbours can give this kind of help and ask for it.</summary>
    protected abstract int MinLevel { get; }

    /// <summary>Returns the places in a neighbour's hospital where help can be needed. All are equally likely.</summary>
    protected abstract IReadOnlyList<string> GetPlaces(Neighbour who);

    /// <summary>
    /// Returns the places that need this type of medicine. Called if no other neighbour is asking for help; see
    /// <see cref="NeighbourHelpSettings.RequestRule.lastWants"/>.
    /// </summary>
    protected virtual IReadOnlyList<string> GetPlacesNeeding(Neighbour who, string medicineType) => GetPlaces(who);

    /// <summary>Whether a neighbour can help with this request. For example, they can't if they haven't unlocked the medicine that is needed.</summary>
    protected virtual bool CanHelp(Neighbour who, T request) => true;

    protected abstract void ShowOnCard(PublicSaveModel card, bool asks);

    /// <summary>Returns a random generator for details of a neighbour's hospital that should look the same on every visit during the same day.</summary>
    protected static RandomGenerator GetDailyDice(string neighbourID, Save hospital) =>
        new(neighbourID.Sum(static letter => letter * 31) + (int)(hospital.saveDateTime / 86400));

    public override async Task Simulate(SimulatedPeriod period)
    {
        if (period.Now < period.From) return;
        var able = period.Neighbours.Where(who => who.Level >= MinLevel).ToList();
        var memory = HelpRequestMemory.Load(kind, period.PlayerID);
        var rows = await CloudTables.QueryAll<T>([period.PlayerID, .. able.Select(static who => who.ID)]);
        var open = rows.FindAll(static row => !row.helped);
        memory.UpdateOpenRequests([.. open.Select(GetKey)], period);
        await HelpPlayer(period, open.Where(row => row.UserID == period.PlayerID), able, memory);
        await SimulateRequests(period, [.. rows.Where(row => row.UserID != period.PlayerID)], able, memory);
        memory.Save();
    }

    static string GetKey(T request) => $"{request.UserID}/{request.Place}";

    async Task HelpPlayer(SimulatedPeriod period, IEnumerable<T> requests, List<Neighbour> able, HelpRequestMemory memory)
    {
        foreach (var request in requests)
        {
            var since = memory.Since[GetKey(request)];
            var dice = SimulatedPeriod.DiceFor(period.PlayerID, request.Place, $"{kind} {since}");
            var answer = NeighbourHelpSettings.Current.PickResponse(kind, dice);
            if (answer.share <= 0 || since + answer.PickSeconds(dice) > period.Now
                || NeighbourHelpSettings.Current.PickHelper(able.Where(who => CanHelp(who, request)), dice) is not { } helper)
                continue;
            await HelpRequestConnector<T>.Help(request.UserID, request.Place, helper.ID);
        }
    }

    async Task SimulateRequests(SimulatedPeriod period, List<T> rows, List<Neighbour> able, HelpRequestMemory memory)
    {
        var rule = NeighbourHelpSettings.Current.GetRequestRule(kind);
        // Requests that have been answered can be deleted. If a request has been open for too long, it is treated as if another neighbour had answered it.
        var answered = rows.Where(row => row.helped || memory.Since[GetKey(row)] + rule.OpenSeconds <= period.Now).ToList();
        List<T> asked = [];
        var asking = rows.Except(answered).Select(static row => row.UserID).ToHashSet();
        var dice = SimulatedPeriod.DiceFor(period.PlayerID, $"{period.Now}", $"asks {kind}");
        var playerLevel = (await PublicSaveConnector.LoadAsync(period.PlayerID))?.Level ?? 1;
        while (memory.TryTakeTurn(asking.Count, rule, period.Now))
        {
            // Neighbours whose request has just ended don't ask again in this round.
            if (NeighbourHelpSettings.FindPossibleAskers(able.Where(who => !asking.Contains(who.ID) && !answered.Exists(row => row.UserID == who.ID)),
                playerLevel) is not { Count: > 0 } near)
                break;
            var who = dice.Pick(near);
            var places = (asking.Count == 0 && rule.lastWants is { } what ? GetPlacesNeeding(who, what) : GetPlaces(who)).ToList();
            dice.Shuffle(places);
            foreach (var place in places.Take(dice.Between(rule.units[0], rule.units[1] + 1))) asked.Add(HelpRequestConnector<T>.CreateRequest(who.ID, place));
            if (!asking.Add(who.ID)) break;
        }
        memory.ScheduleNext(asking.Count, rule, period.Now, dice);
        await CloudTables.SaveAll(asked,
            [.. answered.Where(row => !asked.Exists(request => GetKey(request) == GetKey(row))).Select(static row => (row.UserID, row.Place))]);
        foreach (var who in able) ShowOnCard(who.Card, asking.Contains(who.ID));
    }
}
