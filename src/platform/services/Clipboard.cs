namespace Wendmoor.Platform.Services;

/// <summary>
/// The text that the player has copied, either in the game or in another program. The window exchanges it with the system. Without a window, the
/// text is only available in the game.
/// </summary>
public sealed class Clipboard
{
    static readonly PerRun<Clipboard> current = new(static () => new());

    public static Clipboard Current => current.Value;

    public string Text { get => ReadFromSystem?.Invoke() ?? field; private set; } = "";

    /// <summary>Passes a copied text to the system. Set by the window.</summary>
    public Action<string>? WriteToSystem { get; set; }
    /// <summary>Returns the text on the system's clipboard. Set by the window.</summary>
    public Func<string>? ReadFromSystem { get; set; }

    public void Copy(string text)
    {
        Text = text;
        WriteToSystem?.Invoke(text);
        Log.Info("Copied to Clipboad --> " + text);
    }
}
