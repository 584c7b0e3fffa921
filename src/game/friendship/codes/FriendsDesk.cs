using Wendmoor.Platform.Services;

namespace Wendmoor.Friendship;

/// <summary>Does what the back end does elsewhere, where it has no address of its own: proposes friends and hands out codes.</summary>
public static class FriendsDesk
{
    const int Proposed = 20, Sample = 60;

    /// <summary>Without those that are taken for one another.</summary>
    const string Letters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";

    /// <summary>Other players of distant tables, those of about this level first: a few from anywhere, never all.</summary>
    public static async Task<IReadOnlyList<string>> FromTheTown(int level, int count) =>
        [.. (await PublicSaveConnector.SomeAsync(LocalIdentity.NewGuid().ToString(), Sample))
            .Where(static card => card.SaveID != CognitoEntry.SaveID).DistinctBy(static card => card.SaveID)
            .OrderBy(card => Math.Abs(card.Level - level)).Take(count).Select(static card => card.SaveID)];

    public static async Task<List<string>> Proposals(int level) => [.. (await Strangers.Near(level, Proposed)).Select(static who => who.GetSaveID()!)];

    /// <summary>Everybody's code follows from their save id, so it is always the same.</summary>
    /// <param name="attempt">Where somebody else has the first one already.</param>
    public static string Code(string saveID, int attempt = 0)
    {
        var dice = Meanwhile.Nature("", saveID, attempt == 0 ? "friend code" : $"friend code {attempt}");
        return string.Create(FriendCodesModel.Length, dice,
            static (code, dice) => { for (var i = 0; i < code.Length; i++) code[i] = Letters[dice.Below(Letters.Length)]; });
    }

    public static async Task<string> CodeOf(string saveID)
    {
        const int Attempts = 8;
        for (var attempt = 0; attempt < Attempts; attempt++)
        {
            var row = new FriendCodesModel { code = Code(saveID, attempt), SaveID = saveID };
            // A code that somebody has stays theirs.
            if (await FriendCodesConnector.TakeAsync(row) || (await FriendCodesConnector.LoadAsync(row.code))?.SaveID == saveID) return row.code;
        }
        throw new ServiceException("All codes that could be this player's are taken.");
    }

    public static FriendCodesModel Row(string saveID) => new() { code = Code(saveID), SaveID = saveID };
}
