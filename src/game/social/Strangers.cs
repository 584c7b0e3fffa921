namespace Wendmoor.Social;

/// <summary>Players whom nobody here knows yet, and who might be worth a visit.</summary>
public static class Strangers
{
    sealed class Known { public Func<int, int, Task<IReadOnlyList<string>>> Source = static (_, _) => Task.FromResult<IReadOnlyList<string>>([]); }
    static readonly PerRun<Known> known = new(static () => new());

    /// <summary>Answers a level and a number with so many save ids of players about there; entered by whoever knows them.</summary>
    public static Func<int, int, Task<IReadOnlyList<string>>> Source { set => known.Value.Source = value; }

    /// <summary>Up to so many players of about a level, with their cards as they are now. None when nobody is known.</summary>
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
