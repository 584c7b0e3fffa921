namespace Wendmoor.Friendship;

/// <summary>
/// Lets neighbours make friends with the player. Now and then, one of them invites the player. If the player invites them, most accept sooner or
/// later, and a few never answer. An invitation without an answer expires after some days.
/// </summary>
sealed class Company : Habit
{
    /// <summary>The maximum number of neighbours' invitations that are waiting for the player's answer.</summary>
    const int MostOpen = 2;

    const float InvitationsPerDay = 0.05f;
    const int Minute = 60, Hour = 3600;

    bool hasCodes;

    public override async Task Live(Meanwhile meanwhile)
    {
        await HandOutCodes(meanwhile);
        var neighbours = meanwhile.Neighbours.ToDictionary(static who => who.ID);
        var rows = (await InGameFriendConnector.FromQueryAndGetNextSetAsync(meanwhile.PlayerID)).FindAll(row => neighbours.ContainsKey(row.SaveID));
        List<InGameFriendModel> written = [], lapsed = [];
        // Corrects the times of invitations that were written while the clock was ahead. A difference of up to a minute is normal, because the
        // player may invite somebody while the rows are being read.
        foreach (var row in rows.Where(row => row.InvitationTimestamp > meanwhile.Now + Minute))
        {
            row.RemovingTime -= row.InvitationTimestamp;
            row.InvitationTimestamp = (int)new StoredTime(row.InvitationTimestamp).Since(meanwhile.Now);
            row.RemovingTime += row.InvitationTimestamp;
            written.Add(row);
        }
        foreach (var row in rows.Except(written).Where(static row => !row.Accepted).ToArray())
            if (row.AmIInviting() && row.InvitationTimestamp + AnswersAfter(meanwhile, neighbours[row.SaveID]) <= meanwhile.Now) written.Add(row.AsAccepted());
            else if (row.RemovingTime < meanwhile.Now) lapsed.Add(row);
        written.AddRange(await Invitations(meanwhile, [.. rows.Except(lapsed)]));
        await InGameFriendConnector.SaveAsync(written, lapsed.Where(row => !written.Exists(invitation => invitation.SaveID == row.SaveID)));
    }

    /// <summary>Stores the neighbours' friend codes in the table. They are all stored together, so if the first one is there, the others are, too.</summary>
    async Task HandOutCodes(Meanwhile meanwhile)
    {
        if (hasCodes || meanwhile.Neighbours.Count == 0) return;
        if (await FriendCodesConnector.LoadAsync(FriendsDesk.Code(meanwhile.Neighbours[0].ID)) is null)
            await FriendCodesConnector.SaveAsync([.. meanwhile.Neighbours.Select(static who => FriendsDesk.Row(who.ID))]);
        hasCodes = true;
    }

    static double AnswersAfter(Meanwhile meanwhile, Neighbour who)
    {
        var dice = meanwhile.DiceFor(who, "answers invitations");
        return dice.Share() switch { < 0.55f => dice.Between(5f, 40f), < 0.9f => dice.Between(8f, 30f) * Hour, _ => double.PositiveInfinity };
    }

    /// <summary>Returns the neighbours' new invitations to the player. Players who already have many friends are invited less often.</summary>
    static async Task<IEnumerable<InGameFriendModel>> Invitations(Meanwhile meanwhile, List<InGameFriendModel> rows)
    {
        var (room, friends) = (MostOpen - rows.Count(static row => row.CanIAccept()), rows.Count(static row => row.Accepted));
        if (room <= 0) return [];
        var known = rows.ConvertAll(static row => row.SaveID);
        var wishes = meanwhile.Neighbours.Where(who => !known.Contains(who.ID))
            .SelectMany(who => meanwhile.Moments(who, "invites", InvitationsPerDay).Where(moment => moment.Dice.Happens(2f / (2 + friends)))
            .TakeLast(1).Select(moment => (Who: who, moment.At))).ToList();
        if (wishes.Count == 0) return [];
        var level = (await PublicSaveConnector.LoadAsync(meanwhile.PlayerID))?.Level ?? 1;
        // Prefer neighbours of about the player's level, who have the most in common with the player.
        return wishes.Select(wish => (wish.Who, wish.At, Row: InGameFriendModel.CreateInvite(wish.Who.ID, meanwhile.PlayerID, wish.At)))
            .Where(wish => wish.Row.RemovingTime > meanwhile.Now)
            .OrderBy(wish => Math.Abs(wish.Who.Level - level) / 5).ThenByDescending(static wish => wish.At)
            .Take(room).Select(static wish => InGameFriendModel.CreateRevesedModel(wish.Row));
    }
}
