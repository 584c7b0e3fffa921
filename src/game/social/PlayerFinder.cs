namespace Wendmoor.Social;

/// <summary>Finds other players at a similar level, whom the player can visit or befriend.</summary>
public static class PlayerFinder
{
    sealed class State { public Func<int, int, Task<IReadOnlyList<string>>> FindPlayerIDs = static (_, _) => Task.FromResult<IReadOnlyList<string>>([]); }
    static readonly PerRun<State> state = new(static () => new());

    /// <summary>Takes a level and a maximum number, and returns the save ids of players near that level.</summary>
    public static Func<int, int, Task<IReadOnlyList<string>>> FindPlayerIDs { set => state.Value.FindPlayerIDs = value; }

    /// <summary>Returns up to <paramref name="count"/> players near a level, with their current public saves.</summary>
    public static async Task<List<IFollower>> FindPlayersNearLevel(int level, int count)
    {
        var ids = await state.Value.FindPlayerIDs(level, count);
        var publicSaves = await CacheManager.LoadPublicSaves([.. ids.Select(static id => new BaseUserModel(id))], forceRequestServer: true);
        return [.. publicSaves.Where(static publicSave => publicSave.SaveID != CognitoEntry.SaveID).Select(static publicSave =>
        {
            var stranger = new BaseUserModel(publicSave.SaveID);
            stranger.SetSave(publicSave);
            return stranger;
        })];
    }
}
