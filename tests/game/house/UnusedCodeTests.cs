namespace Wendmoor.Tests;

/// <summary>Finds types, and members of IGameState, that nothing in src/game uses. The reasons for keeping some of them are in stock.txt.</summary>
public sealed class UnusedCodeTests
{
    /// <summary>New code is often added before the code that uses it, so a few unused types and members are allowed without a reason.</summary>
    const int MaxUnlistedCount = 10;

    [Fact]
    public void Unused_code_is_listed_with_the_reason_for_keeping_it()
    {
        var game = SourceDependencies.Load("Wendmoor.Game");
        string[] unusedNames =
        [
            .. game.FindUnusedTypes().Where(static type => !type.File.StartsWith("devtools/", StringComparison.Ordinal)).Select(static type => type.Type),
            .. game.FindUncalledMembers(nameof(IGameState)).Select(static member => $"{nameof(IGameState)}.{member}"),
        ];
        string[] listedNames = [.. File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "house", "stock.txt")).Where(static line => line.StartsWith("  "))
            .Select(static line => line.Trim())];
        // Listed names that are now in use don't make the test fail. Their lines can be removed the next time somebody edits the list.
        Assert.True(unusedNames.Except(listedNames).Count() <= MaxUnlistedCount, $"""
            Nothing in src/game uses these:
              {string.Join("\n  ", unusedNames.Except(listedNames))}
            Use them, delete them, or add them to tests/game/house/stock.txt with the reason for keeping them.
            {(listedNames.Except(unusedNames).Any() ? $"At the same time, remove these lines, because the code is used now: {string.Join(", ", listedNames.Except(unusedNames))}" : "")}
            """);
    }
}
