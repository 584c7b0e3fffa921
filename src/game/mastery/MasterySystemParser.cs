namespace Wendmoor.Mastership;

/// <summary>
/// Finds out which mastery levels a type of room or machine has. The remote table takes precedence. If it has no valid entry for a tag, the
/// built-in table is used instead, so that nobody loses mastery levels because of a mistake in the remote table.
/// </summary>
public sealed class MasterySystemParser
{
    static readonly PerRun<MasterySystemParser> current = new(static () => new());

    readonly Dictionary<string, MasterableConfigData?> masterySystemConfigData = [];

    /// <summary>
    /// The current parser. It keeps every result, so a change to the remote table only takes effect when the hospital's scene begins again.
    /// </summary>
    public static MasterySystemParser Instance => current.Value;

    internal static void Reset() => current.Set(new());

    /// <param name="key">The tag of the room or machine.</param>
    /// <returns>Null if the type has no mastery.</returns>
    public MasterableConfigData? GetMasterableConfigData(string key)
    {
        if (!masterySystemConfigData.TryGetValue(key, out var data)) masterySystemConfigData[key] = data = FindConfigData(key);
        return data;
    }

    static MasterableConfigData? FindConfigData(string key)
    {
        if (GameData.Current.Mastery.FindKindAndText(key) is not var (kind, builtIn))
        {
            Log.Warning($"masterySystemConfigData does not contain key: {key}");
            return null;
        }
        return (BundleManager.GetMasterySettings(key) is { } remote ? Parse(kind, remote, "Config", key) : null) ?? Parse(kind, builtIn, "DefaultConfig", key);
    }

    // Example: "80;280;490;940?600;1640;2800;5300?1.1;1.1;1.1;0.9" has the goals, prices and factors. Doctors' rooms have four levels, and all
    // other types have three.
    internal static MasterableConfigData? Parse(MasteryKind kind, string text, string source, string key)
    {
        var levelCount = kind == MasteryKind.DoctorRoom ? 4 : 3;
        if (text.Split('?') is not [var goalsText, var pricesText, var factorsText]) return LogInvalid("value");
        // A level with a goal of 0 would be completed at once.
        if (ReadIntegers(goalsText) is not { } goals || !Array.TrueForAll(goals, static goal => goal >= 1)) return LogInvalid("masteryGoalsData");
        if (ReadIntegers(pricesText) is not { } prices || !Array.TrueForAll(prices, static price => price >= 0)) return LogInvalid("masteryPricesData");
        if (ReadFactors(factorsText) is not { } factors || !Array.TrueForAll(factors, static factor => factor > 0)) return LogInvalid("multipliersData");
        if (kind != MasteryKind.DoctorRoom) prices = [.. prices, 0];
        return kind switch
        {
            MasteryKind.DoctorRoom => new MasterableDoctorRoomConfigData(goals, prices, factors[0], factors[1], factors[2], factors[3]),
            MasteryKind.DiagnosticRoom => new MasterableDiagnosticMachineConfigData(goals, prices, factors),
            MasteryKind.Mixer => new MasterableElixirLabConfigData(goals, prices, factors),
            _ => new MasterableProductionMachineConfigData(goals, prices, factors[0], factors[1], factors[2]),
        };

        MasterableConfigData? LogInvalid(string part)
        {
            Log.Warning($"{source} broken {part} at key: {key}");
            return null;
        }

        int[]? ReadIntegers(string part)
        {
            var pieces = part.Split(';');
            var numbers = new int[pieces.Length];
            for (var i = 0; i < pieces.Length; i++)
                if (!SaveText.TryParse(pieces[i], out numbers[i])) return null;
            return numbers.Length == levelCount ? numbers : null;
        }

        float[]? ReadFactors(string part)
        {
            var pieces = part.Split(';');
            var numbers = new float[pieces.Length];
            for (var i = 0; i < pieces.Length; i++)
                if (!SaveText.TryParse(pieces[i], out numbers[i])) return null;
            return numbers.Length == levelCount ? numbers : null;
        }
    }
}
