using Amazon.DynamoDBv2.DataModel;
using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Friendship;

[DynamoDBTable("FriendCodes")]
public sealed class FriendCodesModel
{
    /// <summary>The length of a code, which consists of capital letters and digits.</summary>
    public const int Length = 6;

    [DynamoDBHashKey] public string code = null!;
    public string SaveID = null!;

    public static bool IsCode(string text) => text.Length == Length && text.All(static letter => letter is >= 'A' and <= 'Z' or >= '0' and <= '9');

    /// <summary>Finds the code in a friend's message, such as "My friend code is K7M2QX".</summary>
    /// <returns>The code, or all letters and digits of the text if it contains no code.</returns>
    public static string ExtractCode(string text) =>
        string.Concat(text.Select(static letter => char.IsAsciiLetterOrDigit(letter) ? letter : ' ')).Split(' ').LastOrDefault(IsCode)
        ?? string.Concat(text.Where(char.IsLetterOrDigit));
}

public static class FriendCodesConnector
{
    public static Task<FriendCodesModel?> LoadAsync(string code) => CloudTables.Load<FriendCodesModel>(code);

    /// <summary>Stores a code and returns true, or returns false if the code is already taken.</summary>
    internal static Task<bool> TryReserveAsync(FriendCodesModel row) =>
        CloudTables.SaveIfUnchanged(row, new Dictionary<string, DynamoDBEntry?> { [nameof(row.code)] = null });

    /// <summary>Stores codes without checking whether they are taken. Only used for simulated neighbours.</summary>
    internal static Task SaveAsync(IReadOnlyCollection<FriendCodesModel> rows) => CloudTables.SaveAll(rows);
}

/// <summary>Provides the player's own friend code, and makes the player friends with the owners of other codes.</summary>
public sealed class PersonalFriendCodeProvider(InGameFriendsProvider friends)
{
    /// <summary>Returns the player's code. If the player's record doesn't contain it yet, it is requested and then stored there.</summary>
    public static async Task<string> GetPersonalFriendCode()
    {
        var player = Game.Instance.gameState();
        if (string.IsNullOrEmpty(player.PersonalFriendCode)) player.PersonalFriendCode = await PersonalFriendCodeRestConnector.GetPersonalFriendCode();
        return player.PersonalFriendCode;
    }

    /// <summary>Makes the player and the owner of this code friends.</summary>
    /// <returns>The code's owner, or null if the code is unknown or the player's own, or if the request fails.</returns>
    public async Task<InGameFriend?> GetFollowerByFriendCode(string code)
    {
        try
        {
            if (await FriendCodesConnector.LoadAsync(code) is not { SaveID: { Length: > 0 } saveID } || saveID == CognitoEntry.SaveID) return null;
            if (friends.GetFriendById(saveID) is not { InGameFriendData.Accepted: true }) await friends.SendFriendshipAcceptance(saveID);
            return friends.GetFriendById(saveID);
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Can't find the player with a friend code: {exception.GetBaseException().Message}");
            return null;
        }
    }
}
