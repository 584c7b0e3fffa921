namespace Wendmoor.Friendship;

/// <summary>
/// Simulates presents from neighbours. The player's friends sometimes send one, and any neighbour may send one in return for a present from the
/// player.
/// </summary>
sealed class Presents : Habit
{
    const float LooksPerDay = 3, Thankful = 0.85f;

    public override async Task Live(Meanwhile meanwhile)
    {
        var thanks = await Thank(meanwhile);
        var sent = await Give(meanwhile);
        List<GiftModel> presents = [.. thanks.Thanks, .. sent];
        if (presents.Count == 0 && thanks.Opened.Count == 0) return;
        var room = presents.Count == 0 ? 0 : GiftsAPI.MaxGifts - (await GiftConnector.QueryAndGetRemainingAsync(meanwhile.PlayerID)).Count;
        await GiftConnector.SaveAsync([.. presents.OrderBy(static present => present.ID, StringComparer.Ordinal).Take(Math.Max(0, room))], thanks.Opened);
    }

    static async Task<List<GiftModel>> Give(Meanwhile meanwhile)
    {
        var wishes = meanwhile.Neighbours.SelectMany(who =>
            meanwhile.Moments(who, "gives", who.Temperament is Temperament.Generous ? 0.9f : 0.4f).Select(moment => (Who: who, Moment: moment))).ToList();
        if (wishes.Count == 0) return [];
        var friends = (await InGameFriendConnector.FromQueryAndGetNextSetAsync(meanwhile.PlayerID))
            .Where(static row => row.Accepted).ToDictionary(static row => row.SaveID);
        // If the clock was ahead for a while, the player may already have opened some of these presents. They are left out.
        return [.. wishes.Where(wish => friends.TryGetValue(wish.Who.ID, out var row) && row.InvitationTimestamp < wish.Moment.At)
            .Select(wish => GiftModel.Of(wish.Who.ID, meanwhile.PlayerID, wish.Moment.At + Fraction(wish.Moment), isThankYouGift: false))
            .Where(static present => !Receipts.IsPaid(ReceiptKind.Present, present.ID))];
    }

    /// <summary>
    /// Simulates neighbours who open the player's presents. Returns the opened presents, and those that the neighbours send to say thank you.
    /// </summary>
    static async Task<(List<GiftModel> Thanks, List<GiftModel> Opened)> Thank(Meanwhile meanwhile)
    {
        var looks = meanwhile.Neighbours.SelectMany(who => meanwhile.Moments(who, "looks for mail", LooksPerDay)
            .TakeLast(1).Select(moment => (Who: who, Moment: moment))).ToDictionary(static look => look.Who.ID);
        if (looks.Count == 0) return ([], []);
        var opened = (await CloudTables.QueryAll<GiftModel>([.. looks.Keys])).FindAll(present => present.SaveID == meanwhile.PlayerID);
        return ([.. opened.Where(present => !present.IsThankYouGift && looks[present.TargetSaveID].Moment.Dice.Happens(Thankful))
            .DistinctBy(static present => present.TargetSaveID)
            .Select(present => new GiftModel
            {
                // If the player's present arrives twice, both copies have the same id. The thank-you presents for them then share an id as well,
                // so the player gets only one.
                TargetSaveID = meanwhile.PlayerID, ID = $"{present.ID}-{present.TargetSaveID}", SaveID = present.TargetSaveID, IsThankYouGift = true,
            })], opened);
    }

    // Returns a fraction of a second, so that two presents from the same second have different ids.
    static double Fraction(Meanwhile.Moment moment) => moment.Seed % 1_000_000 / 1e6;
}
