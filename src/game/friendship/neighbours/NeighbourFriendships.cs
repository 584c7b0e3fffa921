namespace Wendmoor.Friendship;

/// <summary>
/// Lets neighbours make friends with the player. Now and then, one of them invites the player. If the player invites them, most accept sooner or
/// later, and a few never answer. An invitation without an answer expires after a few days.
/// </summary>
sealed class NeighbourFriendships : NeighbourActivity
{
    const int MaxOpenInvitations = 2;

    const float InvitationsPerDay = 0.05f;
    const int SecondsPerMinute = 60, SecondsPerHour = 3600;

    bool areCodesStored;

    public override async Task Simulate(SimulatedPeriod period)
    {
        await StoreFriendCodes(period);
        var neighbours = period.Neighbours.ToDictionary(static neighbour => neighbour.ID);
        var rows = (await InGameFriendConnector.FromQueryAndGetNextSetAsync(period.PlayerID)).FindAll(row => neighbours.ContainsKey(row.SaveID));
        List<InGameFriendModel> changedRows = [], expiredRows = [];
        // Corrects the times of invitations that were written while the clock was ahead. A difference of up to a minute is normal, because the
        // player may invite somebody while the rows are being read.
        foreach (var row in rows.Where(row => row.InvitationTimestamp > period.Now + SecondsPerMinute))
        {
            row.RemovingTime -= row.InvitationTimestamp;
            row.InvitationTimestamp = (int)new StoredTime(row.InvitationTimestamp).GetValidPastTime(period.Now);
            row.RemovingTime += row.InvitationTimestamp;
            changedRows.Add(row);
        }
        foreach (var row in rows.Except(changedRows).Where(static row => !row.Accepted).ToArray())
            if (row.AmIInviting() && row.InvitationTimestamp + GetAnswerDelay(period, neighbours[row.SaveID]) <= period.Now) changedRows.Add(row.AsAccepted());
            else if (row.RemovingTime < period.Now) expiredRows.Add(row);
        changedRows.AddRange(await CreateInvitations(period, [.. rows.Except(expiredRows)]));
        await InGameFriendConnector.SaveAsync(changedRows, expiredRows.Where(row => !changedRows.Exists(invitation => invitation.SaveID == row.SaveID)));
    }

    /// <summary>
    /// Stores the neighbours' friend codes if the table doesn't contain them yet. All codes are stored together, so only the first one is
    /// checked.
    /// </summary>
    async Task StoreFriendCodes(SimulatedPeriod period)
    {
        if (areCodesStored || period.Neighbours.Count == 0) return;
        if (await FriendCodesConnector.LoadAsync(LocalFriendService.CalculateFriendCode(period.Neighbours[0].ID)) is null)
            await FriendCodesConnector.SaveAsync([.. period.Neighbours.Select(static neighbour => LocalFriendService.CreateFriendCodeRow(neighbour.ID))]);
        areCodesStored = true;
    }

    static double GetAnswerDelay(SimulatedPeriod period, Neighbour neighbour)
    {
        var random = period.CreateRandom(neighbour, "answers invitations");
        return random.NextFloat() switch
        {
            < 0.55f => random.Between(5f, 40f),
            < 0.9f => random.Between(8f, 30f) * SecondsPerHour,
            _ => double.PositiveInfinity
        };
    }

    /// <summary>Returns new invitations from neighbours to the player. Players who already have many friends are invited less often.</summary>
    static async Task<IEnumerable<InGameFriendModel>> CreateInvitations(SimulatedPeriod period, List<InGameFriendModel> rows)
    {
        var freeSlots = MaxOpenInvitations - rows.Count(static row => row.CanIAccept());
        var friendCount = rows.Count(static row => row.Accepted);
        if (freeSlots <= 0) return [];
        var knownIds = rows.ConvertAll(static row => row.SaveID);
        var invitations = period.Neighbours.Where(neighbour => !knownIds.Contains(neighbour.ID))
            .SelectMany(neighbour => period.GetActivityMoments(neighbour, "invites", InvitationsPerDay).Where(moment => moment.Random.NextBool(2f / (2 + friendCount)))
            .TakeLast(1).Select(moment => (Neighbour: neighbour, moment.At))).ToList();
        if (invitations.Count == 0) return [];
        var level = (await PublicSaveConnector.LoadAsync(period.PlayerID))?.Level ?? 1;
        // Prefer neighbours of about the player's level, who have the most in common with the player.
        return invitations.Select(invitation =>
            (invitation.Neighbour, invitation.At, Row: InGameFriendModel.CreateInvite(invitation.Neighbour.ID, period.PlayerID, invitation.At)))
            .Where(invitation => invitation.Row.RemovingTime > period.Now)
            .OrderBy(invitation => Math.Abs(invitation.Neighbour.Level - level) / 5).ThenByDescending(static invitation => invitation.At)
            .Take(freeSlots).Select(static invitation => InGameFriendModel.CreateRevesedModel(invitation.Row));
    }
}
