using Wendmoor.Platform.Services;

namespace Wendmoor.Friendship;

/// <summary>Suggests friends and assigns friend codes if no web service is configured for this.</summary>
public static class FriendsDesk
{
    const int Proposed = 20, Sample = 60;

    /// <summary>The characters of a code, without those that are easily mistaken for each other.</summary>
    const string Letters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";

    /// <summary>
    /// Returns other players from the cloud tables, those with the most similar level first. It only reads a small sample, never the whole table.
    /// </summary>
    public static async Task<IReadOnlyList<string>> FromTheTown(int level, int count) =>
        [.. (await PublicSaveConnector.SomeAsync(LocalIdentity.NewGuid().ToString(), Sample))
            .Where(static card => card.SaveID != CognitoEntry.SaveID).DistinctBy(static card => card.SaveID)
            .OrderBy(card => Math.Abs(card.Level - level)).Take(count).Select(static card => card.SaveID)];

    public static async Task<List<string>> Proposals(int level) => [.. (await Strangers.Near(level, Proposed)).Select(static who => who.GetSaveID()!)];

    /// <summary>Calculates a player's friend code from their id.</summary>
    /// <param name="attempt">0 for the first choice, 1 if that code is already taken, and so on.</param>
    public static string Code(string saveID, int attempt = 0)
    {
        var dice = Meanwhile.DiceFor("", saveID, attempt == 0 ? "friend code" : $"friend code {attempt}");
        return string.Create(FriendCodesModel.Length, dice,
            static (code, dice) => { for (var i = 0; i < code.Length; i++) code[i] = Letters[dice.Below(Letters.Length)]; });
    }

    public static async Task<string> CodeOf(string saveID)
    {
        const int Attempts = 8;
        for (var attempt = 0; attempt < Attempts; attempt++)
        {
            var row = new FriendCodesModel { code = Code(saveID, attempt), SaveID = saveID };
            // If the code already belongs to another player, the next one is tried.
            if (await FriendCodesConnector.TakeAsync(row) || (await FriendCodesConnector.LoadAsync(row.code))?.SaveID == saveID) return row.code;
        }
        throw new ServiceException("All codes that could be this player's are taken.");
    }

    public static FriendCodesModel Row(string saveID) => new() { code = Code(saveID), SaveID = saveID };
}
