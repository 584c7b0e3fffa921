using Wendmoor.Platform.Services;

namespace Wendmoor.Friendship;

/// <summary>Does what the back end does elsewhere, where all players live on this machine: proposes friends and hands out codes.</summary>
public static class FriendsDesk
{
    const int Proposed = 20;

    /// <summary>Without those that are taken for one another.</summary>
    const string Letters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";

    public static async Task<List<string>> Proposals(int level) => [.. (await Strangers.Near(level, Proposed)).Select(static who => who.GetSaveID()!)];

    /// <summary>Everybody's code follows from their save id, so it is always the same.</summary>
    public static string Code(string saveID)
    {
        var dice = Meanwhile.Nature("", saveID, "friend code");
        return string.Create(FriendCodesModel.Length, dice,
            static (code, dice) => { for (var i = 0; i < code.Length; i++) code[i] = Letters[dice.Below(Letters.Length)]; });
    }

    public static async Task<string> CodeOf(string saveID)
    {
        if (BackendSettings.Current.TablesAddress.Length > 0) throw new ServiceException("Nobody hands out friend codes here.");
        var row = Row(saveID);
        await FriendCodesConnector.SaveAsync([row]);
        return row.code;
    }

    public static FriendCodesModel Row(string saveID) => new() { code = Code(saveID), SaveID = saveID };
}
