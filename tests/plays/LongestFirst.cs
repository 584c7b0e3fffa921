using Xunit.Abstractions;

namespace Wendmoor.Tests;

/// <summary>
/// Begins with what takes longest, so that at the end no core waits for a single test. Each program of tests has a list of its own.
/// </summary>
public sealed partial class LongestFirst : ITestCollectionOrderer
{
    public IEnumerable<ITestCollection> OrderTestCollections(IEnumerable<ITestCollection> collections) =>
        collections.OrderBy(static collection => Array.FindIndex(longest, collection.DisplayName.Contains) is >= 0 and var place ? place : longest.Length)
            .ThenBy(static collection => collection.DisplayName, StringComparer.Ordinal);
}
