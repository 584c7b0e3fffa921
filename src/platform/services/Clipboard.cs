namespace Wendmoor.Platform.Services;

/// <summary>
/// The text that the player has copied, either in the game or in another program. The window exchanges it with the system. Without a window, the
/// text is only available in the game.
/// </summary>
public sealed class Clipboard
{
    static readonly PerRun<Clipboard> Run = new(static () => new());

    public static Clipboard Current => Run.Value;

    public string Text { get => Pasted?.Invoke() ?? field; private set; } = "";

    /// <summary>Passes a copied text to the system. <see cref="Pasted"/> returns the text on the system's clipboard. Both are set by the window.</summary>
    public Action<string>? Copied { get; set; }
    public Func<string>? Pasted { get; set; }

    public void Copy(string text)
    {
        Text = text;
        Copied?.Invoke(text);
        Log.Info("Copied to Clipboad --> " + text);
    }
}
