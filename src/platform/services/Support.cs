using System.Text;

namespace Wendmoor.Platform.Services;

/// <summary>Helps a player who has a question or a fault to report.</summary>
public interface ISupport
{
    /// <summary>Hands over the player's facts.</summary>
    /// <param name="folder">Where a file for the player may be left; none when nothing is to be kept.</param>
    /// <returns>Where the player reads on: a page's address or a file; none when there is nothing to open.</returns>
    Task<string?> Open(IReadOnlyDictionary<string, string> facts, string? folder);
}

/// <summary>Nobody answers here: the facts go to "support.txt" in the player's folder, to be sent along with a report.</summary>
public sealed class LocalSupport : ISupport
{
    public async Task<string?> Open(IReadOnlyDictionary<string, string> facts, string? folder)
    {
        if (folder is null) return null;
        var path = Path.Combine(folder, "support.txt");
        var text = new StringBuilder();
        foreach (var (name, value) in facts) text.Append(name).Append(": ").Append(value).Append('\n');
        await File.WriteAllTextAsync(path, text.ToString()).ConfigureAwait(false);
        return path;
    }
}
