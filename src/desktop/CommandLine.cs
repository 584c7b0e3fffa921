namespace Wendmoor.Desktop;

/// <summary>
/// The arguments that the program was started with: a command, the words that belong to it, and options, which can be anywhere among them.
/// </summary>
sealed class CommandLine
{
    // These options use the next word as their value. All others are switches.
    static readonly string[] OptionsWithValue = ["--data", "--content", "--answers"];

    readonly Dictionary<string, string> options = [];
    readonly List<string> words = [];

    public CommandLine(string[] arguments)
    {
        for (var i = 0; i < arguments.Length; i++)
        {
            if (!arguments[i].StartsWith("--")) words.Add(arguments[i]);
            else if (OptionsWithValue.Contains(arguments[i]) && i + 1 < arguments.Length) options[arguments[i]] = arguments[++i];
            else options[arguments[i]] = "";
        }
    }

    public string? Command => words.Count > 0 ? words[0] : null;

    /// <summary>The words after the command, not including options.</summary>
    public IReadOnlyList<string> Arguments => words.Count > 1 ? words[1..] : [];

    public bool Has(string option) => options.ContainsKey(option);
    public string? GetValue(string option) => options.GetValueOrDefault(option);
}
