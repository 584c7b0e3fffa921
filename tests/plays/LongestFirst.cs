using Xunit.Abstractions;

namespace Wendmoor.Tests;

/// <summary>Starts with the longest tests, so that the other cores don't have to wait for one of them at the end.</summary>
public sealed partial class LongestFirst : ITestCollectionOrderer
{
    public IEnumerable<ITestCollection> OrderTestCollections(IEnumerable<ITestCollection> collections) =>
        collections.OrderBy(static collection => Array.FindIndex(slowTests, collection.DisplayName.Contains) is >= 0 and var index ? index : slowTests.Length)
            .ThenBy(static collection => collection.DisplayName, StringComparer.Ordinal);
}
