namespace Wendmoor.TownEvents;

/// <summary>Adds invented hospitals to a ranking in which hardly anybody takes part. The game doesn't use this class at the moment.</summary>
public static class ContributorGenerator
{
    static readonly (string Name, int Level, int Score)[] contributorInfos =
    [
        ("Rose Valley", 44, 17), ("Harmony Grove", 12, 15), ("Jenny's Place", 31, 14), ("El Grande", 10, 12), ("Orange Cats", 24, 9),
        ("Doctor Why", 13, 7), ("Caduceus USA", 15, 4), ("LikeASurgeon", 17, 3), ("Ghost Town", 15, 2), ("Pizza Parlor", 27, 1),
    ];

    /// <summary>Adds invented hospitals if the ranking is shorter than the limit and the total of its scores is below the target.</summary>
    public static IReadOnlyList<Contributor> Fake(IReadOnlyList<Contributor> contributors, int limit, int targetSum)
    {
        if (contributors.Count >= limit || contributors.Sum(static one => (long)one.score) >= targetSum) return contributors;
        return [.. contributors.Concat(contributorInfos.Take(limit - contributors.Count).Select(static info =>
        {
            var contributor = new Contributor(saveID: "", info.Score);
            contributor.SetSave(new PublicSaveModel { SaveID = "", Name = info.Name, Level = info.Level });
            return contributor;
        })).OrderByDescending(static one => one.score)];
    }
}
