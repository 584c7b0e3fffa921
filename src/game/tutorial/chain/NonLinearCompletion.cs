using System.Text;

namespace Wendmoor.TutorialChain;

/// <summary>
/// Keeps track of the pages that can come at any time: which have come, and which have been read. Saved as "NL_boosters*True*NL_gifts*False*".
/// For a page that has come but hasn't been read, the value is "Unread", so that neither the page nor its reward is lost.
/// </summary>
public sealed class NonLinearCompletion
{
    enum Page { Open, Unread, Done }

    readonly OrderedDictionary<StepTag, Page> steps = [];

    /// <summary>Whether the page has come, read or not. Also true for a page that doesn't exist.</summary>
    public bool IsDone(StepTag tag) => !steps.TryGetValue(tag, out var page) || page != Page.Open;

    /// <summary>Whether the page has come and is waiting for the player.</summary>
    public bool IsUnread(StepTag tag) => steps.GetValueOrDefault(tag) == Page.Unread;

    /// <summary>Whether the player has read the page.</summary>
    public bool IsRead(StepTag tag) => steps.GetValueOrDefault(tag) == Page.Done;

    /// <summary>Notes that the page has come and should be read.</summary>
    public void Expect(StepTag tag) => steps[tag] = Page.Unread;

    /// <summary>Notes that the page is done, unless it is still waiting to be read.</summary>
    public void Mark(StepTag tag)
    {
        if (steps.GetValueOrDefault(tag) != Page.Unread) steps[tag] = Page.Done;
    }

    /// <summary>Notes that the player has read the page. Returns whether this was the first time; false for pages that aren't kept here.</summary>
    public bool Read(StepTag tag)
    {
        if (steps.GetValueOrDefault(tag, Page.Done) == Page.Done) return false;
        steps[tag] = Page.Done;
        return true;
    }

    /// <summary>Lets pages that are done come again.</summary>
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
