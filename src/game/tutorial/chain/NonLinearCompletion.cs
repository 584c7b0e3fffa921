using System.Text;

namespace Wendmoor.TutorialChain;

/// <summary>
/// Keeps track of the tutorial pages that can come at any time, and of all other pages with a reward, so that no reward is given twice. The pages
/// are saved as "NL_boosters*True*NL_gifts*False*", for example. "False" means that the page can still come, "True" that it is done, and "Unread"
/// that the player still has to read it.
/// </summary>
public sealed class NonLinearCompletion
{
    enum PageState { Pending, Unread, Done }

    readonly OrderedDictionary<StepTag, PageState> steps = [];

    /// <summary>Returns false if the page can still come, and true if it is done, waiting to be read or not listed here.</summary>
    public bool IsUnreadOrDone(StepTag tag) => !steps.TryGetValue(tag, out var page) || page != PageState.Pending;

    public bool IsUnread(StepTag tag) => steps.GetValueOrDefault(tag) == PageState.Unread;

    /// <summary>Whether the step's page is done, either because the player has read it or because it is no longer needed.</summary>
    public bool IsDone(StepTag tag) => steps.GetValueOrDefault(tag) == PageState.Done;

    public void MarkUnread(StepTag tag) => steps[tag] = PageState.Unread;

    /// <summary>Marks the page as done, unless it is waiting to be read.</summary>
    public void MarkDone(StepTag tag)
    {
        if (steps.GetValueOrDefault(tag) != PageState.Unread) steps[tag] = PageState.Done;
    }

    /// <summary>Marks the page as read. Returns false if it was already done or isn't listed here.</summary>
    public bool TryMarkRead(StepTag tag)
    {
        if (steps.GetValueOrDefault(tag, PageState.Done) == PageState.Done) return false;
        steps[tag] = PageState.Done;
        return true;
    }

    /// <summary>Resets the pages that are done and match the filter, so that they can come up again.</summary>
    public void ResetDone(Func<StepTag, bool> filter)
    {
        foreach (var tag in steps.Keys.Where(filter).ToArray())
            if (steps[tag] == PageState.Done) steps[tag] = PageState.Pending;
    }

    public void Load(string? text, IEnumerable<StepTag> knownSteps)
    {
        var saved = Parse(text);
        steps.Clear();
        foreach (var tag in knownSteps) steps[tag] = saved.GetValueOrDefault(tag);
    }

    static Dictionary<StepTag, PageState> Parse(string? text)
    {
        var states = new Dictionary<StepTag, PageState>();
        var parts = (text ?? "").Split('*');
        for (var i = 0; i + 1 < parts.Length; i += 2)
            if (!Enum.TryParse<StepTag>(parts[i], out var tag) || tag.ToString() != parts[i] || ParseState(parts[i + 1]) is not { } page
                || !states.TryAdd(tag, page))
                Log.Warning($"PARSED STEP TAG DOES NOT EXIST! {parts[i]}");
        return states;
    }

    static PageState? ParseState(string text) =>
        text == nameof(PageState.Unread) ? PageState.Unread : !bool.TryParse(text, out var isDone) ? null : isDone ? PageState.Done : PageState.Pending;

    public override string ToString()
    {
        var text = new StringBuilder();
        foreach (var (tag, page) in steps)
            text.Append(tag).Append('*').Append(page == PageState.Unread ? nameof(PageState.Unread) : (page == PageState.Done).ToString()).Append('*');
        return text.ToString();
    }
}
