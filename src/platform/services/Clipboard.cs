namespace Wendmoor.Platform.Services;

/// <summary>What the player has copied, here or elsewhere. The window passes it to the system and back; a run without one just keeps it.</summary>
public sealed class Clipboard
{
    static readonly PerRun<Clipboard> Run = new(static () => new());

    public static Clipboard Current => Run.Value;

    public string Text { get => Pasted?.Invoke() ?? field; private set; } = "";

    /// <summary>Set by the window.</summary>
    public Action<string>? Copied { get; set; }
    public Func<string>? Pasted { get; set; }

    public void Copy(string text)
    {
        Text = text;
        Copied?.Invoke(text);
        Log.Info("Copied to Clipboad --> " + text);
    }
}
