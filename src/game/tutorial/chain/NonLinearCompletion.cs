using System.Text;

namespace Wendmoor.TutorialChain;

/// <summary>
/// Keeps track of the tutorial pages that can come at any time, and of other pages with a reward. They are saved as
/// "NL_boosters*True*NL_gifts*False*", for example. "False" means that the page hasn't come yet, "True" that it is done, and "Unread" that the
/// player still has to read it.
/// </summary>
public sealed class NonLinearCompletion
{
    enum Page { Open, Unread, Done }

    readonly OrderedDictionary<StepTag, Page> steps = [];

    /// <summary>
    /// Whether the page has already come or is no longer needed. The player may still have to read it. Also true for pages that aren't listed
    /// here.
    /// </summary>
    public bool IsDone(StepTag tag) => !steps.TryGetValue(tag, out var page) || page != Page.Open;

    /// <summary>Whether the page is waiting to be read.</summary>
    public bool IsUnread(StepTag tag) => steps.GetValueOrDefault(tag) == Page.Unread;

    /// <summary>Whether the page is done, either because the player has read it or because it is no longer needed.</summary>
    public bool IsRead(StepTag tag) => steps.GetValueOrDefault(tag) == Page.Done;

    /// <summary>Marks the page as waiting to be read.</summary>
    public void Expect(StepTag tag) => steps[tag] = Page.Unread;

    /// <summary>Marks the page as done, unless it is waiting to be read.</summary>
    public void Mark(StepTag tag)
    {
        if (steps.GetValueOrDefault(tag) != Page.Unread) steps[tag] = Page.Done;
    }

    /// <summary>Marks the page as read. Returns false if it was already done or isn't listed here.</summary>
    public bool Read(StepTag tag)
    {
        if (steps.GetValueOrDefault(tag, Page.Done) == Page.Done) return false;
        steps[tag] = Page.Done;
        return true;
    }

    /// <summary>Resets the selected pages if they are done, so that they can come again.</summary>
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
