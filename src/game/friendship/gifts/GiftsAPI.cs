namespace Wendmoor.Friendship;

/// <summary>Gives access to all players' mailboxes. A request that fails throws an exception.</summary>
public sealed class GiftsAPI
{
    List<GiftModel> gifts = [];

    public static int MaxGifts => BundleManager.GetGiftsMax();
    public static int GiftsFeatureMinLevel => BundleManager.GetGiftsFeatureMinLevel();
    public static bool IsFeatureUnlocked() => Game.Instance.gameState().GetHospitalLevel() >= GiftsFeatureMinLevel;

    static string Me => CognitoEntry.SaveID ?? throw new InvalidOperationException("There is no player yet.");

    /// <summary>Returns the presents that are waiting for the player.</summary>
    public IReadOnlyList<GiftModel> GetGifts() => gifts;

    /// <summary>
    /// Sends a present. If the mailbox is full, the present is dropped and nobody is told. A present that is sent again under the same name
    /// exists only once.
    /// </summary>
    /// <param name="name">The present's <see cref="GiftModel.ID"/>.</param>
    public static async Task SendGift(string targetID, string name)
    {
        var gift = new GiftModel { TargetSaveID = targetID, ID = name, SaveID = Me };
        if ((await GiftConnector.FirstAsync(targetID, MaxGifts, static row => !row.IsVoid)).Count < MaxGifts) await GiftConnector.SaveAsync(gift);
    }

    /// <summary>
    /// Checks for more presents. Rows of presents that were already opened are deleted, because a failure or the end of the program has left them
    /// behind.
    /// </summary>
    public async Task FetchGifts()
    {
        var (stay, me) = (Stay.AtHome, Me);
        List<GiftModel> rows, none;
        do
        {
            rows = await GiftConnector.FirstAsync(me);
            // If the player has moved into another hospital, that one has its own mailbox.
            if (stay.IsOver) return;
            none = rows.FindAll(static row => row.IsVoid);
            await GiftConnector.DeleteAsync(none);
        }
        // There may be more rows behind the deleted ones.
        while (none.Count > 0 && rows.Count == GiftConnector.Most);
        if (stay.IsOver) return;
        var opened = rows.FindAll(IsOpened);
        rows.RemoveAll(row => row.IsVoid || IsOpened(row));
        if (rows.Count > gifts.Count) gifts = rows;
        if (opened.Count > 0) await DeleteGifts(opened);
    }

    static bool IsOpened(GiftModel row) => Receipts.IsPaid(ReceiptKind.Present, row.ID);

    public void Clear() => gifts = [];

    /// <summary>
    /// Stops offering presents that were opened. A check of the mailbox may have fetched the same presents again while they were being opened.
    /// </summary>
    public void ForgetOpened() => gifts = gifts.FindAll(static row => !IsOpened(row));

    /// <summary>
    /// Deletes opened presents from the table once the record that mentions them has been stored. Also deletes presents for which the mailbox
    /// never had room.
    /// </summary>
    public static async Task DeleteGifts(IReadOnlyList<GiftModel> opened)
    {
        if (opened.Count == 0 || !await SaveSynchronizer.Instance.SaveFirst()) return;
        var (whose, rows) = (opened[0].TargetSaveID, opened);
        await GiftConnector.DeleteAsync(rows);
        while (rows.Count >= GiftConnector.Most && (rows = await GiftConnector.FirstAsync(whose)).Count >= GiftConnector.Most)
            await GiftConnector.DeleteAsync(rows);
    }

    /// <summary>
    /// Returns the senders, with their cards if these can be fetched. There is one entry for each present, even if two are from the same player.
    /// </summary>
    public static async Task<List<Giver>> GetGivers(IEnumerable<GiftModel> gifts)
    {
        List<Giver> givers = [.. gifts.Select(static gift => new Giver(gift))];
        if (givers.Count == 0) return givers;
        try { await FriendsController.BindCards(givers); }
        catch (Exception problem) when (!Content.Stops(problem)) { Log.Warning($"Can't fetch the senders of presents: {problem.GetBaseException().Message}"); }
        return givers;
    }
}
