namespace Wendmoor.Tests;

/// <summary>What stands ready and is used by nobody yet: each piece says in stock.txt why it stays, or goes.</summary>
public sealed class StockTests
{
    /// <summary>A part is built before its first user, often in a commit of its own, so a few may wait without a word.</summary>
    const int MostUntold = 10;

    [Fact]
    public void What_nobody_uses_says_why_it_stays()
    {
        var game = SourceMap.Of("Wendmoor.Game");
        string[] unused =
        [
            .. game.UnusedTypes().Where(static type => !type.File.StartsWith("devtools/", StringComparison.Ordinal)).Select(static type => type.Type),
            .. game.UncalledMembersOf(nameof(IGameState)).Select(static member => $"{nameof(IGameState)}.{member}"),
        ];
        string[] known = [.. File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "house", "stock.txt")).Where(static line => line.StartsWith("  "))
            .Select(static line => line.Trim())];
        // Whoever gives a piece its first user has better things to do than to keep this list; whoever opens it anyway cleans it up.
        Assert.True(unused.Except(known).Count() <= MostUntold, $"""
            Nobody in src/game uses these:
              {string.Join("\n  ", unused.Except(known))}
            Use them, delete them, or write them into tests/game/house/stock.txt, with the reason why they stay.
            {(known.Except(unused).Any() ? $"While you are there, take these lines out, for they have found their users: {string.Join(", ", known.Except(unused))}" : "")}
            """);
    }
}
