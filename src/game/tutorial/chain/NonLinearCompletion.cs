using System.Text;

namespace Wendmoor.TutorialChain;

/// <summary>
/// Which of the pages that come at any time have come. Saved as "NL_boosters*True*NL_gifts*False*"; behind one that has come and still waits
/// to be read stands "Unread", so neither the page nor what it pays gets lost.
/// </summary>
public sealed class NonLinearCompletion
{
    enum Page { Open, Unread, Done }

    readonly OrderedDictionary<StepTag, Page> steps = [];

    /// <summary>It has come, read or not; also one that there is not.</summary>
    public bool IsDone(StepTag tag) => !steps.TryGetValue(tag, out var page) || page != Page.Open;

    /// <summary>It has come, and waits for the player.</summary>
    public bool IsUnread(StepTag tag) => steps.GetValueOrDefault(tag) == Page.Unread;

    /// <summary>The player has read it.</summary>
    public bool IsRead(StepTag tag) => steps.GetValueOrDefault(tag) == Page.Done;

    /// <summary>It has come, and is to be read.</summary>
    public void Expect(StepTag tag) => steps[tag] = Page.Unread;

    /// <summary>It has come, unless it still waits to be read.</summary>
    public void Mark(StepTag tag)
    {
        if (steps.GetValueOrDefault(tag) != Page.Unread) steps[tag] = Page.Done;
    }

    /// <summary>Whether it is the first time; false for pages of which nothing is remembered.</summary>
    public bool Read(StepTag tag)
    {
        if (steps.GetValueOrDefault(tag, Page.Done) == Page.Done) return false;
        steps[tag] = Page.Done;
        return true;
    }

    /// <summary>They may come once more.</summary>
    public void Reopen(Func<StepTag, bool> isMeant)
    {
        foreach (var tag in steps.Keys.Where(isMeant).ToArray())
            if (steps[tag] == Page.Done) steps[tag] = Page.Open;
    }

    public void Load(string? text, IEnumerable<StepTag> known)
    {
        var saved = Parse(text);
        steps.Clear();
        foreach (var tag in known) steps[tag] = saved.GetValueOrDefault(tag);
    }

    static Dictionary<StepTag, Page> Parse(string? text)
    {
        var (read, parts) = (new Dictionary<StepTag, Page>(), (text ?? "").Split('*'));
        for (var i = 0; i + 1 < parts.Length; i += 2)
            if (!Enum.TryParse<StepTag>(parts[i], out var tag) || tag.ToString() != parts[i] || PageOf(parts[i + 1]) is not { } page || !read.TryAdd(tag, page))
                Log.Warning($"PARSED STEP TAG DOES NOT EXIST! {parts[i]}");
        return read;
    }

    static Page? PageOf(string text) =>
        text == nameof(Page.Unread) ? Page.Unread : !bool.TryParse(text, out var isDone) ? null : isDone ? Page.Done : Page.Open;

    public override string ToString()
    {
        var text = new StringBuilder();
        foreach (var (tag, page) in steps)
            text.Append(tag).Append('*').Append(page == Page.Unread ? nameof(Page.Unread) : (page == Page.Done).ToString()).Append('*');
        return text.ToString();
    }
}
