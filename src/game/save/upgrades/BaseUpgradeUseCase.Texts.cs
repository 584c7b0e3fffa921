using System.Globalization;

namespace Wendmoor.Hospital;

// Methods that several upgrades use for saved strings. Some of them throw if a string has an unexpected format. Unless the exception is caught,
// the record then can't be upgraded.
public abstract partial class BaseUpgradeUseCase
{
    protected static int ParseInt(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>Returns the tag at the start of an object's line, such as "pond" for "pond$(47,40)/North/working".</summary>
    protected static string GetTag(string line) => line.Split('/')[0].Split('$')[0];

    /// <summary>Returns how much of each medicine the player has, by the medicine's key.</summary>
    protected static Dictionary<int, int> GetMedicineStock(Save save) =>
        save.Elixirs.Select(static entry => entry.Split('+')).ToDictionary(static entry => ParseInt(entry[0]), static entry => ParseInt(entry[1]));

    /// <summary>Moves objects from the map into storage. The stored objects are written in the form "pond/2;tulip_bed/1".</summary>
    protected static void MoveToStorage(Save save, List<string>? lines, Predicate<string> shouldMove)
    {
        var stored = new OrderedDictionary<string, int>();
        foreach (var item in (save.StoredItems ?? "").Split(';', StringSplitOptions.RemoveEmptyEntries))
            stored[item.Split('/')[0]] = ParseInt(item.Split('/')[1]) is >= 0 and var amount ? amount : throw new FormatException($"\"{item}\" isn't a stored object");
        foreach (var line in lines?.FindAll(shouldMove) ?? []) stored[GetTag(line)] = stored.GetValueOrDefault(GetTag(line)) + 1;
        lines?.RemoveAll(shouldMove);
        if (stored.Count > 0) save.StoredItems = string.Join(';', stored.Select(static item => SaveText.Join('/', item.Key, item.Value)));
    }

    /// <summary>
    /// Rewrites the saved town event. If it can't be read, it is removed, so that the hospital can still be loaded. The upgrade to version 255
    /// removes it anyway.
    /// </summary>
    protected static void RewriteTownEvent(Save save, Func<string, string> rewrite)
    {
        if (string.IsNullOrEmpty(save.GlobalEvent)) return;
        try { save.GlobalEvent = rewrite(save.GlobalEvent); }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Info($"An old town event can't be read and is removed: {exception.Message}");
            save.GlobalEvent = "";
        }
    }

    // Patients in the wards -----------------------------------------------------------------------------------------------

    /// <summary>
    /// Rewrites the "needs" field of each patient in the wards. In a room's saved line, the patients follow the third question mark, in the form
    /// "(36,32)!0!None!False!-1!needs!IB^identity".
    /// </summary>
    protected static void RewritePatientNeeds(Save save, Func<string, string> rewrite)
    {
        const int FirstPatientIndex = 3, NeedsIndex = 5;
        for (var i = 0; i < save.ClinicObjectsData?.Count; i++)
        {
            var line = save.ClinicObjectsData[i];
            if (GameData.Current.ObjectInfos.Find(GetTag(line))?.dummyType is not (BuildDummyType.Hospital2xRoom or BuildDummyType.Hospital3xRoom)) continue;
            var parts = line.Split('?');
            for (var part = FirstPatientIndex; part < parts.Length; part++)
            {
                var patient = parts[part].Split('^')[0];
                if (patient.Split('!') is not { Length: > NeedsIndex + 1 } fields) continue;
                fields[NeedsIndex] = rewrite(fields[NeedsIndex]);
                parts[part] = string.Join('!', fields) + parts[part][patient.Length..];
            }
            save.ClinicObjectsData[i] = string.Join('?', parts);
        }
    }

    /// <summary>
    /// Returns the index of the first medicine in a patient's needs, such as "False*0*31*17*True*False*False*False*Syrop(1)#1". In the oldest
    /// records, only six fields come before it.
    /// </summary>
    protected static int GetFirstMedicineIndex(IReadOnlyList<string> needs) => needs.Count > 6 && bool.TryParse(needs[6], out _) ? 8 : 6;

    // The tutorial --------------------------------------------------------------------------------------------------------

    protected static StepTag? GetTutorialStep(Save save) => string.IsNullOrEmpty(save.TutorialStepTag) ? null
        : SaveText.TryParse(save.TutorialStepTag, out StepTag step) ? step : throw new FormatException($"there is no tutorial step \"{save.TutorialStepTag}\"");

    protected static void ReplaceTutorialStep(Save save, IReadOnlyDictionary<StepTag, StepTag> replacements)
    {
        if (GetTutorialStep(save) is { } step && replacements.TryGetValue(step, out var replacement)) save.TutorialStepTag = replacement.ToString();
    }

    /// <summary>
    /// Returns the position of a step in the current tutorial. If the step no longer exists, this is the position of the step that replaced it,
    /// or -1 if there is none.
    /// </summary>
    protected static int GetStepIndex(StepTag step)
    {
        foreach (var replacements in (ReadOnlySpan<IReadOnlyDictionary<StepTag, StepTag>>)[UpgradeUseCase_210.ReplacedSteps, UpgradeUseCase_220.ReplacedSteps,
            UpgradeUseCase_260.ReplacedSteps])
            if (!TutorialStatus.StepOrder.Contains(step)) step = replacements.GetValueOrDefault(step, step);
        return Array.IndexOf(TutorialStatus.StepOrder, step);
    }
}
