namespace Wendmoor.Friendship;

/// <summary>
/// Simulates presents from neighbours. The player's friends sometimes send one, and any neighbour may send one in return for a present from the
/// player.
/// </summary>
sealed class NeighbourPresents : NeighbourActivity
{
    const float MailChecksPerDay = 3, ThankYouChance = 0.85f;

    public override async Task Simulate(SimulatedPeriod period)
    {
        var openingResult = await OpenPlayersPresents(period);
        var newPresents = await CreatePresents(period);
        List<GiftModel> presents = [.. openingResult.ThankYouPresents, .. newPresents];
        if (presents.Count == 0 && openingResult.OpenedPresents.Count == 0) return;
        var freeSlots = presents.Count == 0 ? 0 : GiftsAPI.MaxGifts - (await GiftConnector.QueryAndGetRemainingAsync(period.PlayerID)).Count;
        await GiftConnector.SaveAsync([.. presents.OrderBy(static present => present.ID, StringComparer.Ordinal).Take(Math.Max(0, freeSlots))],
            openingResult.OpenedPresents);
    }

    static async Task<List<GiftModel>> CreatePresents(SimulatedPeriod period)
    {
        var attempts = period.Neighbours.SelectMany(neighbour =>
            period.GetActivityMoments(neighbour, "gives", perDay: neighbour.Temperament is Temperament.Generous ? 0.9f : 0.4f)
                .Select(moment => (Neighbour: neighbour, Moment: moment))).ToList();
        if (attempts.Count == 0) return [];
        var friends = (await InGameFriendConnector.FromQueryAndGetNextSetAsync(period.PlayerID))
            .Where(static row => row.Accepted).ToDictionary(static row => row.SaveID);
        // If the clock was ahead for a while, the player may already have opened some of these presents. They are left out.
        return [.. attempts.Where(attempt => friends.TryGetValue(attempt.Neighbour.ID, out var row) && row.InvitationTimestamp < attempt.Moment.At)
            .Select(attempt =>
            GiftModel.Create(attempt.Neighbour.ID, period.PlayerID, attempt.Moment.At + GetFractionOfSecond(attempt.Moment), isThankYouGift: false))
            .Where(static present => !Receipts.Contains(ReceiptKind.Present, present.ID))];
    }

    /// <summary>
    /// Simulates neighbours who open the player's presents. Returns the opened presents, and those that the neighbours send to say thank you.
    /// </summary>
    static async Task<(List<GiftModel> ThankYouPresents, List<GiftModel> OpenedPresents)> OpenPlayersPresents(SimulatedPeriod period)
    {
        var mailChecks = period.Neighbours.SelectMany(neighbour => period.GetActivityMoments(neighbour, "looks for mail", MailChecksPerDay)
            .TakeLast(1).Select(moment => (Neighbour: neighbour, Moment: moment))).ToDictionary(static check => check.Neighbour.ID);
        if (mailChecks.Count == 0) return ([], []);
        var opened = (await CloudTables.QueryAll<GiftModel>([.. mailChecks.Keys])).FindAll(present => present.SaveID == period.PlayerID);
        return ([.. opened.Where(present => !present.IsThankYouGift && mailChecks[present.TargetSaveID].Moment.Random.NextBool(ThankYouChance))
            .DistinctBy(static present => present.TargetSaveID)
            .Select(present => new GiftModel
            {
                // If the player's present arrives twice, both copies have the same id. The thank-you presents for them then share an id as well,
                // so the player gets only one.
                TargetSaveID = period.PlayerID, ID = $"{present.ID}-{present.TargetSaveID}", SaveID = present.TargetSaveID, IsThankYouGift = true,
            })], opened);
    }

    // Returns a fraction to add to the time of a present, so that presents from the same second have different ids.
    static double GetFractionOfSecond(SimulatedPeriod.Moment moment) => moment.Seed % 1_000_000 / 1e6;
}
