using Amazon.DynamoDBv2.DataModel;
using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Friendship;

/// <summary>Whose friend code it is.</summary>
[DynamoDBTable("FriendCodes")]
public sealed class FriendCodesModel
{
    /// <summary>Capitals and digits.</summary>
    public const int Length = 6;

    [DynamoDBHashKey] public string code = null!;
    public string SaveID = null!;

    public static bool IsCode(string text) => text.Length == Length && text.All(static letter => letter is >= 'A' and <= 'Z' or >= '0' and <= '9');

    /// <summary>The code in what a friend has written, as "My friend code is K7M2QX"; the whole text when there is none.</summary>
    public static string In(string text) =>
        string.Concat(text.Select(static letter => char.IsAsciiLetterOrDigit(letter) ? letter : ' ')).Split(' ').LastOrDefault(IsCode) ?? text;
}

public static class FriendCodesConnector
{
    public static Task<FriendCodesModel?> LoadAsync(string code) => CloudTables.Load<FriendCodesModel>(code);

    /// <summary>Enters a code that nobody has.</summary>
    /// <returns>False when somebody has it.</returns>
    internal static Task<bool> TakeAsync(FriendCodesModel row) => CloudTables.SaveIf(row, new Dictionary<string, DynamoDBEntry?> { [nameof(row.code)] = null });

    /// <summary>Only where the game is its own back end.</summary>
    internal static Task SaveAsync(IReadOnlyCollection<FriendCodesModel> rows) => CloudTables.SaveAll(rows);
}

/// <summary>The player's own friend code, and friends by theirs.</summary>
public sealed class PersonalFriendCodeProvider(InGameFriendsProvider friends)
{
    /// <summary>Asks for it once; then it stands in the record.</summary>
    public static async Task<string> GetPersonalFriendCode()
    {
        var player = Game.Instance.gameState();
        if (string.IsNullOrEmpty(player.PersonalFriendCode)) player.PersonalFriendCode = await PersonalFriendCodeRestConnector.GetPersonalFriendCode();
        return player.PersonalFriendCode;
    }

    /// <summary>Makes friends with whoever has this code.</summary>
    /// <returns>Null when nobody has it, or nobody can be asked.</returns>
    public async Task<InGameFriend?> GetFollowerByFriendCode(string code)
    {
        try
        {
            if (await FriendCodesConnector.LoadAsync(code) is not { SaveID: { Length: > 0 } saveID } || saveID == CognitoEntry.SaveID) return null;
            if (friends.GetFriendById(saveID) is not { InGameFriendData.Accepted: true }) await friends.SendFriendshipAcceptance(saveID);
            return friends.GetFriendById(saveID);
        }
        catch (Exception problem) when (!Content.Stops(problem))
        {
            Log.Warning($"A friend code leads nowhere: {problem.GetBaseException().Message}");
            return null;
        }
    }
}
