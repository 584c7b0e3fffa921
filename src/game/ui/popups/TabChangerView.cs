namespace Wendmoor.SimpleUI;

/// <summary>Bookmarks over pages of a screen that is no tabbed popup of its own.</summary>
public sealed class TabChangerView(string name, SceneObject parent) : Element(name, parent)
{
    readonly List<(PopupBookmark Tab, Element Content)> tabs = [];

    /// <summary>-1 while none is shown.</summary>
    public int previousActive { get; private set; } = -1;

    public void AddTab(PopupBookmark tab, Element content)
    {
        tabs.Add((tab, content));
        content.Active = false;
    }

    /// <summary>What a tap on each tab does, in their order.</summary>
    public void Initialize(IReadOnlyList<Action> actions)
    {
        for (var i = 0; i < tabs.Count; i++) tabs[i].Tab.Clicked = actions[i];
    }

    /// <summary>Shows a page and its tab as chosen.</summary>
    public void SetNambackActive(int active)
    {
        if (active == previousActive) return;
        previousActive = active;
        for (var i = 0; i < tabs.Count; i++)
        {
            tabs[i].Content.Active = i == active;
            tabs[i].Tab.SetBookmarkSelected(i == active);
        }
    }
}
