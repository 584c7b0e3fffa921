using Xunit.Abstractions;

[assembly: TestCollectionOrderer("Wendmoor.Plays.Tests.LongestFirst", "Wendmoor.Plays.Tests")]

namespace Wendmoor.Plays.Tests;

/// <summary>Begins with what takes longest, so that at the end no core waits for a single play.</summary>
public sealed class LongestFirst : ITestCollectionOrderer
{
    // The first are the tests of a whole class, which wait for each other. A new play that takes over ten seconds belongs here.
    static readonly string[] longest = ["Test collection for", "lessons.play", "tutorial.play", "Whoever", "late-game.play", "No_hospital_is_lost"];

    public IEnumerable<ITestCollection> OrderTestCollections(IEnumerable<ITestCollection> collections) =>
        collections.OrderBy(static collection => Array.FindIndex(longest, collection.DisplayName.Contains) is >= 0 and var place ? place : longest.Length)
            .ThenBy(static collection => collection.DisplayName, StringComparer.Ordinal);
}
