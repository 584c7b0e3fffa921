namespace Wendmoor.Desktop;

/// <summary>
/// The arguments that the program was started with: a command, the words that belong to it, and options, which can be anywhere among them.
/// </summary>
sealed class CommandLine
{
    static readonly string[] OptionsWithValue = ["--data", "--content", "--answers"];
    static readonly string[] Switches = ["--help", "--develop", "--window", "--quick", "--rebuild"];

    readonly Dictionary<string, string> options = [];
    readonly List<string> words = [];

    public CommandLine(string[] arguments)
    {
        for (var i = 0; i < arguments.Length; i++)
        {
            // macOS may add this word, with a number, when a program is opened from its icon.
            if (arguments[i].StartsWith("-psn_")) continue;
            if (!arguments[i].StartsWith("--"))
            {
                words.Add(arguments[i]);
                continue;
            }
            // A value can follow after "=" or as the next word.
            var parts = arguments[i].Split('=', 2);
            var option = parts[0];
            var value = parts.ElementAtOrDefault(1);
            if (OptionsWithValue.Contains(option))
            {
                if (value is null && i + 1 < arguments.Length) value = arguments[++i];
                if (string.IsNullOrEmpty(value)) Error ??= $"{option} needs a value.";
            }
            else if (value is not null || !Switches.Contains(option)) Error ??= $"There is no option \"{arguments[i]}\". \"--help\" lists them all.";
            options[option] = value ?? "";
        }
    }

    /// <summary>What is wrong with the options; null if nothing is. A misspelt option must not open the player's own hospital instead of another one.</summary>
    public string? Error { get; }

    public string? Command => words.Count > 0 ? words[0] : null;

    /// <summary>The words after the command, not including options.</summary>
    public IReadOnlyList<string> Arguments => words.Count > 1 ? words[1..] : [];

    public bool Has(string option) => options.ContainsKey(option);
    public string? GetValue(string option) => options.GetValueOrDefault(option);
}
