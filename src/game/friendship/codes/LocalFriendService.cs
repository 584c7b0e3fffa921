using Wendmoor.Platform.Services;

namespace Wendmoor.Friendship;

/// <summary>Suggests friends and assigns friend codes if no web service is configured for this.</summary>
public static class LocalFriendService
{
    const int SuggestionCount = 20, SampledPlayerCount = 60;

    /// <summary>The characters of a friend code, without I, O, 0 and 1, which are easily misread.</summary>
    const string CodeCharacters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";

    /// <summary>Returns the ids of other players from a sample of the cloud tables, those with the most similar level first.</summary>
    public static async Task<IReadOnlyList<string>> FindPlayersNearLevel(int level, int count) =>
        [.. (await PublicSaveConnector.GetSampleAsync(LocalIdentity.NewGuid().ToString(), SampledPlayerCount))
            .Where(static publicSave => publicSave.SaveID != CognitoEntry.SaveID).DistinctBy(static publicSave => publicSave.SaveID)
            .OrderBy(publicSave => Math.Abs(publicSave.Level - level)).Take(count).Select(static publicSave => publicSave.SaveID)];

    public static async Task<List<string>> GetSuggestedPlayerIDs(int level) =>
        [.. (await PlayerFinder.FindPlayersNearLevel(level, SuggestionCount)).Select(static player => player.GetSaveID()!)];

    /// <param name="attempt">0 for the first choice, 1 if that code is already taken, and so on.</param>
    public static string CalculateFriendCode(string saveID, int attempt = 0)
    {
        var random = SimulatedPeriod.CreateRandom(playerID: "", saveID, attempt == 0 ? "friend code" : $"friend code {attempt}");
        return string.Create(FriendCodesModel.Length, random,
            static (code, random) => { for (var i = 0; i < code.Length; i++) code[i] = CodeCharacters[random.Below(CodeCharacters.Length)]; });
    }

    public static async Task<string> AssignFriendCode(string saveID)
    {
        const int MaxAttempts = 8;
        for (var attempt = 0; attempt < MaxAttempts; attempt++)
        {
            var row = new FriendCodesModel { code = CalculateFriendCode(saveID, attempt), SaveID = saveID };
            // A code that is already taken can still be used if it belongs to this player.
            if (await FriendCodesConnector.TryReserveAsync(row) || (await FriendCodesConnector.LoadAsync(row.code))?.SaveID == saveID) return row.code;
        }
        throw new ServiceException("All codes that could be this player's are taken.");
    }

    public static FriendCodesModel CreateFriendCodeRow(string saveID) => new() { code = CalculateFriendCode(saveID), SaveID = saveID };
}
