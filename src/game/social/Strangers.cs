namespace Wendmoor.Social;

/// <summary>Finds players at a similar level whom the player might want to visit.</summary>
public static class Strangers
{
    sealed class Known { public Func<int, int, Task<IReadOnlyList<string>>> Source = static (_, _) => Task.FromResult<IReadOnlyList<string>>([]); }
    static readonly PerRun<Known> known = new(static () => new());

    /// <summary>A function that takes a level and a maximum number, and returns the save ids of players near that level.</summary>
    public static Func<int, int, Task<IReadOnlyList<string>>> Source { set => known.Value.Source = value; }

    /// <summary>Returns up to <paramref name="count"/> players near a level, with their current cards.</summary>
    public static async Task<List<IFollower>> Near(int level, int count)
    {
        var ids = await known.Value.Source(level, count);
        var cards = await CacheManager.CardsOf([.. ids.Select(static id => new BaseUserModel(id))], forceRequestServer: true);
        return [.. cards.Where(static card => card.SaveID != CognitoEntry.SaveID).Select(static card =>
        {
            var stranger = new BaseUserModel(card.SaveID);
            stranger.SetSave(card);
            return stranger;
        })];
    }
}
