using System.Globalization;
using System.Text.RegularExpressions;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// A call in the tutorial's script, which does something or checks a condition. <see cref="ScriptOperations"/> lists everything that can be
/// called. For example, <c>GameState.GiveMedicineWithAnimationUpToAmount(BaseElixir, 1, 3) in 0.5</c> is run after half a second.
/// </summary>
public sealed class ScriptedCall
{
    readonly ScriptOperations.Operation operation;
    readonly object[] arguments;
    readonly string text;

    static readonly Regex pattern = new(@"^(?<name>[\w.]+)(\((?<arguments>[^)]*)\))?( in (?<delay>[\d.]+))?$");

    ScriptedCall(string text)
    {
        var parts = pattern.Match(text);
        if (!parts.Success || !ScriptOperations.All.TryGetValue(parts.Groups["name"].Value, out operation!))
            throw new InvalidDataException($"content/{TutorialScript.File}: there is no operation \"{text}\".");
        this.text = text;
        IsReward = ScriptOperations.RewardOperations.Contains(parts.Groups["name"].Value);
        var values = parts.Groups["arguments"].Value.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        var parameters = operation.Method.GetParameters();
        if (values.Length != parameters.Length)
            throw new InvalidDataException($"content/{TutorialScript.File}, \"{text}\": it takes {parameters.Length} values, not {values.Length}.");
        arguments = [.. parameters.Zip(values, (parameter, value) => Parse(value, parameter.ParameterType))];
        if (parts.Groups["delay"] is { Success: true } delay) Delay = float.Parse(delay.Value, CultureInfo.InvariantCulture);
    }

    /// <summary>How long to wait before running the call, in seconds.</summary>
    public float Delay { get; }

    /// <summary>Whether the call is one of the rewards that players must get only once.</summary>
    public bool IsReward { get; }

    /// <exception cref="InvalidDataException">Thrown if there is no such operation, or if the arguments don't match its parameters.</exception>
    public static ScriptedCall Parse(string text) => new(text);

    object Parse(string value, Type type)
    {
        try { return type.IsEnum ? Enum.Parse(type, value) : Convert.ChangeType(value, type, CultureInfo.InvariantCulture); }
        catch (Exception exception) when (exception is ArgumentException or FormatException or OverflowException)
        {
            throw new InvalidDataException($"content/{TutorialScript.File}, \"{text}\": {value} isn't a {type.Name}.", exception);
        }
    }

    public void Run() => operation.Invoke(arguments);

    public bool IsTrue() => operation.Invoke(arguments) is true;
}
