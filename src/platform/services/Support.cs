using System.Text;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Platform.Services;

/// <summary>Helps a player who has a question or a fault to report.</summary>
public interface ISupport
{
    /// <summary>Hands over the player's facts.</summary>
    /// <returns>Where the player reads on: a page's address or a file; none when there is nothing to open.</returns>
    Task<string?> Open(IReadOnlyDictionary<string, string> facts);
}

/// <summary>Nobody answers here: the facts go to "support.txt" in the player's folder, to be sent along with a report.</summary>
public sealed class LocalSupport : ISupport
{
    public async Task<string?> Open(IReadOnlyDictionary<string, string> facts)
    {
        if (PlayerData.Folder is not { } folder) return null;
        var path = Path.Combine(folder, "support.txt");
        var text = new StringBuilder();
        foreach (var (name, value) in facts) text.Append(name).Append(": ").Append(value).Append('\n');
        await File.WriteAllTextAsync(path, text.ToString()).ConfigureAwait(false);
        return path;
    }
}
