namespace Wendmoor.Friendship;

/// <summary>Sends presents to other players, and fetches presents from the player's own mailbox.</summary>
public sealed class GiftsAPI
{
    List<GiftModel> gifts = [];

    public static int MaxGifts => BundleManager.GetGiftsMax();
    public static int GiftsFeatureMinLevel => BundleManager.GetGiftsFeatureMinLevel();
    public static bool IsFeatureUnlocked() => Game.Instance.gameState().GetHospitalLevel() >= GiftsFeatureMinLevel;

    static string PlayerID => CognitoEntry.SaveID ?? throw new InvalidOperationException("There is no player yet.");

    public IReadOnlyList<GiftModel> GetGifts() => gifts;

    /// <summary>
    /// Sends a present. If the receiver's mailbox is full, the present is dropped without an error. It's safe to send a present again with the
    /// same id, because the receiver can open it only once.
    /// </summary>
    public static async Task SendGift(string targetID, string giftID)
    {
        var gift = new GiftModel { TargetSaveID = targetID, ID = giftID, SaveID = PlayerID };
        if ((await GiftConnector.GetOldestAsync(targetID, MaxGifts, static row => !row.IsInvalid)).Count < MaxGifts) await GiftConnector.SaveAsync(gift);
    }

    /// <summary>
    /// Fetches the presents from the player's mailbox. Also deletes invalid presents, and those that were opened earlier but are still in the
    /// table.
    /// </summary>
    public async Task FetchGifts()
    {
        var session = PlayerSession.ForCurrentScene;
        var playerID = PlayerID;
        List<GiftModel> rows, invalidGifts;
        do
        {
            rows = await GiftConnector.GetOldestAsync(playerID);
            // In the meantime, the player may have loaded another hospital, which has its own mailbox.
            if (session.IsOver) return;
            invalidGifts = rows.FindAll(static row => row.IsInvalid);
            await GiftConnector.DeleteAsync(invalidGifts);
        }
        // If the list was full and contained invalid presents, read it again, because there may be more valid ones in the mailbox.
        while (invalidGifts.Count > 0 && rows.Count == GiftConnector.MaxPerRequest);
        if (session.IsOver) return;
        var openedGifts = rows.FindAll(IsOpened);
        rows.RemoveAll(row => row.IsInvalid || IsOpened(row));
        if (rows.Count > gifts.Count) gifts = rows;
        if (openedGifts.Count > 0) await DeleteGifts(openedGifts);
    }

    static bool IsOpened(GiftModel row) => Receipts.Contains(ReceiptKind.Present, row.ID);

    public void Clear() => gifts = [];

    public void RemoveOpenedGifts() => gifts = gifts.FindAll(static row => !IsOpened(row));

    /// <summary>
    /// Deletes the opened presents from the table if the game can be saved first. If somebody has flooded the mailbox, this also deletes most of
    /// the other presents.
    /// </summary>
    public static async Task DeleteGifts(IReadOnlyList<GiftModel> openedGifts)
    {
        if (openedGifts.Count == 0 || !await SaveSynchronizer.Instance.SaveBeforeRequest()) return;
        var ownerID = openedGifts[0].TargetSaveID;
        var rows = openedGifts;
        await GiftConnector.DeleteAsync(rows);
        while (rows.Count >= GiftConnector.MaxPerRequest && (rows = await GiftConnector.GetOldestAsync(ownerID)).Count >= GiftConnector.MaxPerRequest)
            await GiftConnector.DeleteAsync(rows);
    }

    /// <summary>
    /// Returns the senders of these presents, with their public saves if they can be fetched. There is one entry for each present, even if two
    /// are from the same player.
    /// </summary>
    public static async Task<List<Giver>> GetGivers(IEnumerable<GiftModel> gifts)
    {
        List<Giver> givers = [.. gifts.Select(static gift => new Giver(gift))];
        if (givers.Count == 0) return givers;
        try { await FriendsController.LoadPublicSaves(givers); }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Warning($"Can't fetch the senders of presents: {exception.GetBaseException().Message}"); }
        return givers;
    }
}
