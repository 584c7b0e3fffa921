namespace Wendmoor.Friendship;

/// <summary>Neighbours who are friends send presents to the player. If they get one from the player, they may send another as thanks.</summary>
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
        // If a clock ran ahead, the player may already have opened some of these presents. They must not be given again.
        return [.. wishes.Where(wish => friends.TryGetValue(wish.Who.ID, out var row) && row.InvitationTimestamp < wish.Moment.At)
            .Select(wish => GiftModel.Of(wish.Who.ID, meanwhile.PlayerID, wish.Moment.At + Fraction(wish.Moment), isThankYouGift: false))
            .Where(static present => !Receipts.IsPaid(ReceiptKind.Present, present.ID))];
    }

    /// <summary>
    /// Lets neighbours who check their mailbox open the player's presents. Returns these and the presents that the neighbours send as thanks.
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
                // A present may be sent again if there was no answer. Its name makes sure that there is only one present as thanks.
                TargetSaveID = meanwhile.PlayerID, ID = $"{present.ID}-{present.TargetSaveID}", SaveID = present.TargetSaveID, IsThankYouGift = true,
            })], opened);
    }

    // Gives two presents within the same second different names.
    static double Fraction(Meanwhile.Moment moment) => moment.Seed % 1_000_000 / 1e6;
}
