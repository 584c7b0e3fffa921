using System.Globalization;
using System.Text.Json;
using Wendmoor.Platform.Services;

namespace Wendmoor.Friendship;

/// <summary>The fields that all responses from the back end have in common. Also sends the requests; see <see cref="Fetch"/>.</summary>
public class GameApiResponse
{
    public const string OK = "OK";

    static readonly JsonSerializerOptions OptionsWithFields = new() { IncludeFields = true };

    /// <summary>The reason why the back end has refused the request.</summary>
    public string? message;
    public string? status;

    public bool IsOk() => status == OK;

    /// <exception cref="ServiceException">The back end doesn't answer in time, refuses the request or gives an answer that can't be read.</exception>
    public static async Task<T> Fetch<T>(string address) where T : GameApiResponse
    {
        var text = await OutsideServices.Current.Api.Send(api => api.Get(address));
        T? reply;
        try { reply = JsonSerializer.Deserialize<T>(text, OptionsWithFields); }
        catch (JsonException) { reply = null; }
        if (reply is null) throw new ServiceException("The back end's answer can't be read.");
        return reply.IsOk() ? reply : throw new ServiceException(reply.message ?? "The back end refuses without a reason.");
    }
}

/// <summary>Suggests other players whose level is similar to the player's.</summary>
public static class InGameFriendsRestConnector
{
    public sealed class RandomFriendsResponse : GameApiResponse { public string[]? ids; }

    /// <summary>
    /// Returns the ids of the suggested players. The list contains neither the player nor their friends, and no more ids than can be shown.
    /// </summary>
    public static async Task<List<string>> GetRandomFriendsIds()
    {
        var level = Game.Instance.gameState().GetHospitalLevel();
        var ids = BundleManager.RandomFriendsURL() is { Length: > 0 } address
            ? [.. (await GameApiResponse.Fetch<RandomFriendsResponse>(string.Create(CultureInfo.InvariantCulture, $"{address}{level}"))).ids ?? []]
            : await LocalFriendService.GetSuggestedPlayerIDs(level);
        ids.Remove(CognitoEntry.SaveID!);
        return FriendsDataZipper.RemoveFriendsAndFb(ids);
    }
}

public static class PersonalFriendCodeRestConnector
{
    public sealed class PersonalFriendCodeRespones : GameApiResponse { public string? code; }

    public static async Task<string> GetPersonalFriendCode()
    {
        var playerID = CognitoEntry.SaveID!;
        var code = BundleManager.PersonalFriendCodeURL() is { Length: > 0 } address
            ? (await GameApiResponse.Fetch<PersonalFriendCodeRespones>(address + playerID)).code : await LocalFriendService.AssignFriendCode(playerID);
        return string.IsNullOrEmpty(code) ? throw new ServiceException("The back end has no code for this player.") : code;
    }
}
