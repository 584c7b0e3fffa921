namespace Wendmoor.ReputationSystem;

/// <summary>The rankings by reputation, one for each category. Each contains the best players from the cloud table, the player and their friends.</summary>
public sealed class ReputationLeaderboard
{
    const int maxItemsInLeaderBoard = 151;

    readonly ReputationController controller;
    readonly Dictionary<ReputationCategory, (double LoadedAt, List<ReputationContestant> List)> contestantData = [];

    public ReputationLeaderboard(ReputationController controller)
    {
        this.controller = controller;
        controller.reputationIncreasedEvent.AddListener((_, args) =>
        {
            // The list is now out of date and will be loaded again. It is kept until then, because the host's rank is looked up in it during a visit.
            if (args is ReputationIncreasedEventArgs gain && contestantData.TryGetValue(gain.ReputationCategory, out var ranking))
                contestantData[gain.ReputationCategory] = (LoadedAt: 0, ranking.List);
        });
    }

    /// <summary>
    /// Returns a player's position in the ranking, counted from 0. Returns null if the ranking hasn't been loaded or doesn't contain the player.
    /// </summary>
    public int? GetPlayerPositionInLeaderboard(ReputationCategory category, string saveID) =>
        contestantData.TryGetValue(category, out var ranking) && ranking.List.FindIndex(one => one.GetSaveID() == saveID) is >= 0 and var index ? index : null;

    internal void SetSampleRanking(ReputationCategory category, IEnumerable<ReputationContestant> contestants) =>
        contestantData[category] = (ServerTime.getTime(), CreateRanking(contestants));

    /// <summary>
    /// Returns the ranking, with the best player first. Once it has been loaded, the same ranking is returned for a few minutes, unless the
    /// player gains points.
    /// </summary>
    public async Task<IReadOnlyList<ReputationContestant>> GetRanking(ReputationCategory category)
    {
        var now = ServerTime.getTime();
        var isCached = contestantData.TryGetValue(category, out var ranking);
        if (isCached && now >= ranking.LoadedAt && now < ranking.LoadedAt + ReputationSettings.Current.timeBetweenUpdatesInSeconds) return ranking.List;
        try
        {
            var sorted = CreateRanking(await RequestUpdatedData(category));
            contestantData[category] = (now, sorted);
            return sorted;
        }
        catch (Exception exception) when (isCached && !Content.MustEndProgram(exception))
        {
            Log.Warning($"Failed to fetch updated data! {exception.GetBaseException().Message}");
            return ranking.List;
        }
    }

    async Task<List<ReputationContestant>> RequestUpdatedData(ReputationCategory category)
    {
        var friends = FriendsDataZipper.GetFbAndIGFWithoutWise();
        var rows = await CloudTables.GetHighest<ReputationModel>(category.Name, ReputationModel.AmountIndexName, maxItemsInLeaderBoard - friends.Count - 1);
        var list = rows.ConvertAll(static row => new ReputationContestant(row.SaveID, row.Amount));
        var publicSaves = await CacheManager.LoadPublicSaves([.. list, .. friends]);
        var index = Array.IndexOf(controller.Categories, category);
        foreach (var friend in friends.Where(friend => !list.Exists(one => one.GetSaveID() == friend.GetSaveID())))
            list.Add(new(friend.GetSaveID()!,
                controller.ParseRepValues(publicSaves.Find(publicSave => publicSave.SaveID == friend.GetSaveID())?.ReputationScores)[index]));
        FriendsController.BindSavesToFollowers(list, publicSaves);
        // Replace the player's row, because it may not include their latest points yet.
        list.RemoveAll(static one => one.IsPlayer || one is { ReputationAmount: < 1, IsFriend: false });
        list.Add(new(CognitoEntry.SaveID ?? "", category.CurrentReputationAmount));
        return list;
    }

    /// <summary>
    /// Sorts the ranking. If it is too long, only the best players are kept. The player's own entry always stays, in the last place if necessary.
    /// </summary>
    internal static List<ReputationContestant> CreateRanking(IEnumerable<ReputationContestant> contestants)
    {
        List<ReputationContestant> sorted = [.. contestants.OrderByDescending(static one => one.ReputationAmount)];
        if (sorted.Count <= maxItemsInLeaderBoard) return sorted;
        var playerIndex = sorted.FindIndex(static one => one.IsPlayer);
        if (playerIndex >= maxItemsInLeaderBoard) (sorted[maxItemsInLeaderBoard - 1], sorted[playerIndex]) =
            (sorted[playerIndex], sorted[maxItemsInLeaderBoard - 1]);
        return sorted[..maxItemsInLeaderBoard];
    }
}
