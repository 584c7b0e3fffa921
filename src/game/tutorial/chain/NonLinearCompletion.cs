using System.Text;

namespace Wendmoor.TutorialChain;

/// <summary>Which of the steps that come at any time are done. Saved as "NL_boosters*True*NL_gifts*False*".</summary>
public sealed class NonLinearCompletion
{
    readonly OrderedDictionary<StepTag, bool> steps = [];

    /// <summary>Also of a step that there is not.</summary>
    public bool IsDone(StepTag tag) => !steps.TryGetValue(tag, out var isDone) || isDone;

    public void Mark(StepTag tag) => steps[tag] = true;

    public void Load(string? text, IEnumerable<StepTag> known)
    {
        var saved = Parse(text);
        steps.Clear();
        foreach (var tag in known) steps[tag] = saved.GetValueOrDefault(tag);
    }

    static Dictionary<StepTag, bool> Parse(string? text)
    {
        var (read, parts) = (new Dictionary<StepTag, bool>(), (text ?? "").Split('*'));
        for (var i = 0; i + 1 < parts.Length; i += 2)
            if (!Enum.TryParse<StepTag>(parts[i], out var tag) || tag.ToString() != parts[i] || !bool.TryParse(parts[i + 1], out var isDone) || !read.TryAdd(tag, isDone))
                Log.Warning($"PARSED STEP TAG DOES NOT EXIST! {parts[i]}");
        return read;
    }

    public override string ToString() => steps.Aggregate(new StringBuilder(), static (text, step) => text.Append(step.Key).Append('*').Append(step.Value).Append('*')).ToString();
}
