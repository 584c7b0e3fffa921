namespace Wendmoor.Platform.Services;

/// <summary>What the player can paste elsewhere. The window passes it to the system; a run without one just keeps it.</summary>
public sealed class Clipboard
{
    static readonly PerRun<Clipboard> Run = new(static () => new());

    public static Clipboard Current => Run.Value;

    public string Text { get; private set; } = "";

    /// <summary>Set by the window.</summary>
    public Action<string>? Copied { get; set; }

    public void Copy(string text)
    {
        Text = text;
        Copied?.Invoke(text);
        Log.Info("Copied to Clipboad --> " + text);
    }
}
