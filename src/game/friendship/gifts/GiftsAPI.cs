namespace Wendmoor.Friendship;

/// <summary>The way to everybody's mailbox. A request that fails throws.</summary>
public sealed class GiftsAPI
{
    List<GiftModel> gifts = [];

    public static int MaxGifts => BundleManager.GetGiftsMax();
    public static int GiftsFeatureMinLevel => BundleManager.GetGiftsFeatureMinLevel();
    public static bool IsFeatureUnlocked() => Game.Instance.gameState().GetHospitalLevel() >= GiftsFeatureMinLevel;

    static string Me => CognitoEntry.SaveID ?? throw new InvalidOperationException("Nobody plays yet.");

    /// <summary>What waits for the player.</summary>
    public IReadOnlyList<GiftModel> GetGifts() => gifts;

    /// <summary>Into a mailbox that is full it doesn't fit any more, and nobody is told. One that is sent again under the same name is there once.</summary>
    /// <param name="name">As <see cref="GiftModel.ID"/>.</param>
    public static async Task SendGift(string targetID, string name)
    {
        var gift = new GiftModel { TargetSaveID = targetID, ID = name, SaveID = Me };
        if ((await GiftConnector.FirstAsync(targetID, MaxGifts, static row => !row.IsVoid)).Count < MaxGifts) await GiftConnector.SaveAsync(gift);
    }

    /// <summary>Looks for more. What was opened already is thrown away again: its row has outlived a failure, or a kill.</summary>
    public async Task FetchGifts()
    {
        var (stay, me) = (Stay.AtHome, Me);
        List<GiftModel> rows, none;
        do
        {
            rows = await GiftConnector.FirstAsync(me);
            // Another hospital of the player's has a mailbox of its own.
            if (stay.IsOver) return;
            none = rows.FindAll(static row => row.IsVoid);
            await GiftConnector.DeleteAsync(none);
        }
        // They may have hidden others.
        while (none.Count > 0 && rows.Count == GiftConnector.Most);
        if (stay.IsOver) return;
        var opened = rows.FindAll(IsOpened);
        rows.RemoveAll(row => row.IsVoid || IsOpened(row));
        if (rows.Count > gifts.Count) gifts = rows;
        if (opened.Count > 0) await DeleteGifts(opened);
    }

    static bool IsOpened(GiftModel row) => Receipts.IsPaid(ReceiptKind.Present, row.ID);

    public void Clear() => gifts = [];

    /// <summary>Offers opened ones no more. A look into the mailbox may have brought the same presents anew while they were opened.</summary>
    public void ForgetOpened() => gifts = gifts.FindAll(static row => !IsOpened(row));

    /// <summary>Takes opened ones out of the table, when this device is sure to remember them. What never had room in the mailbox goes with them.</summary>
    public static async Task DeleteGifts(IReadOnlyList<GiftModel> opened)
    {
        if (opened.Count == 0 || !await SaveSynchronizer.Instance.SaveFirst()) return;
        var (whose, rows) = (opened[0].TargetSaveID, opened);
        await GiftConnector.DeleteAsync(rows);
        while (rows.Count >= GiftConnector.Most && (rows = await GiftConnector.FirstAsync(whose)).Count >= GiftConnector.Most)
            await GiftConnector.DeleteAsync(rows);
    }

    /// <summary>Who has sent them, as far as it is known. Two presents come from two givers.</summary>
    public static async Task<List<Giver>> GetGivers(IEnumerable<GiftModel> gifts)
    {
        List<Giver> givers = [.. gifts.Select(static gift => new Giver(gift))];
        if (givers.Count == 0) return givers;
        try { await FriendsController.BindCards(givers); }
        catch (Exception problem) when (!Content.Stops(problem)) { Log.Warning($"Presents come from nobody knows whom: {problem.GetBaseException().Message}"); }
        return givers;
    }
}
