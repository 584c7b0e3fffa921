using Wendmoor.Platform.Storage;

namespace Wendmoor.TownEvents;

/// <summary>
/// Reads rankings and scores from the tables, and stores the player's own score there. The methods throw an exception if a request fails, unless
/// their comments say otherwise.
/// </summary>
public sealed class GlobalEventAPI
{
    const string ScoreIndex = "EventID-amount-index";

    /// <summary>How long a ranking of the current event can be used before it is fetched again.</summary>
    const double RefreshIntervalInSeconds = 60;

    (string EventID, double Time, IReadOnlyList<Contributor> List)? cachedRanking;

    static int LeaderboardLength => GlobalEventParser.Instance.globalEventsModel?.LeaderboardLength ?? 0;
    static string PlayerID => CognitoEntry.SaveID ?? throw new InvalidOperationException("There is no player yet.");

    /// <summary>Stores the player's score, replacing the previous one.</summary>
    public static Task SynchronizeContribution(string eventID, int score) =>
        CloudTables.Save(new ContributorModel { EventID = eventID, SaveID = PlayerID, amount = score });

    public static Task<ContributorModel?> GetSingleContribution(string eventID, string saveID) => CloudTables.Load<ContributorModel>(eventID, saveID);

    /// <summary>Returns the ranking of the current event, best first.</summary>
    public async Task<IReadOnlyList<Contributor>> GetTopContributorsForActiveEvent(string eventID)
    {
        var now = ServerTime.getTime();
        if (cachedRanking is { List.Count: > 0 } cached && cached.EventID == eventID && now >= cached.Time && now <= cached.Time + RefreshIntervalInSeconds)
            return cached.List;
        var list = await CreateContributors(await CloudTables.GetHighest<ContributorModel>(eventID, ScoreIndex, LeaderboardLength));
        cachedRanking = (eventID, now, list);
        return list;
    }

    /// <summary>
    /// Returns the final ranking of an event. Unless it is empty, it is stored on this device and isn't fetched again, so only call this after
    /// the last scores have arrived.
    /// </summary>
    /// <param name="ownScore">The player's score, which may not be in the table's ranking yet; 0 if there is none.</param>
    public static async Task<IReadOnlyList<Contributor>> GetTopContributorsForPreviousEvent(string eventID, int ownScore = 0)
    {
        var key = GetRankingKey(eventID);
        var savedRanking = Preferences.GetString(key);
        if (savedRanking.Length > 0) return await CreateContributors([.. savedRanking.Split('#').Select(ContributorModel.GetInstance)
            .OfType<ContributorModel>()]);
        IEnumerable<ContributorModel> rows = await CloudTables.GetHighest<ContributorModel>(eventID, ScoreIndex, LeaderboardLength);
        if (ownScore > 0) rows = rows.Where(static row => row.SaveID != PlayerID).Append(new() { EventID = eventID, SaveID = PlayerID, amount = ownScore })
            .OrderByDescending(static row => row.amount).Take(LeaderboardLength);
        ContributorModel[] finalRows = [.. rows];
        if (finalRows.Length > 0)
        {
            Preferences.SetString(key, string.Join('#', finalRows.AsEnumerable()));
            Preferences.Flush();
        }
        return await CreateContributors(finalRows);
    }

    static string GetRankingKey(string eventID) => $"GE_{eventID}";

    /// <summary>
    /// Deletes the stored final ranking of an event that is still running. If the clock was wrong, the ranking may have been stored too early.
    /// </summary>
    public static void DeleteStoredRanking(string eventID) => Preferences.Delete(GetRankingKey(eventID));

    /// <summary>
    /// Returns the scores of the player's friends in an event, limited to the friends who have played most recently. If a friend's score can't be
    /// read, it counts as 0.
    /// </summary>
    public static async Task<IReadOnlyList<Contributor>> GetFriendsScores(string eventID)
    {
        const int MaxFriends = 100;
        var friendIDs = FriendsDataZipper.GetFbAndIGFWithoutWise().Select(static friendID => friendID.GetSaveID()).OfType<string>().Take(MaxFriends).ToArray();
        var scores = await Task.WhenAll(friendIDs.Select(async friendID =>
        {
            try { return await GetSingleContribution(eventID, friendID); }
            catch (Exception exception) when (!Content.MustEndProgram(exception))
            {
                Log.Warning($"A friend's score can't be read: {exception.GetBaseException().Message}");
                return null;
            }
        }));
        return await CreateContributors([.. friendIDs.Zip(scores, (friendID, score) => score
            ?? new ContributorModel { EventID = eventID, SaveID = friendID })]);
    }

    static async Task<IReadOnlyList<Contributor>> CreateContributors(IReadOnlyList<ContributorModel> rows)
    {
        List<Contributor> list = [.. rows.Select(static row => new Contributor(row.SaveID, row.amount))];
        if (list.Count > 0) await FriendsController.LoadPublicSaves(list);
        return list;
    }
}
