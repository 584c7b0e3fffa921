namespace Wendmoor.SimpleUI;

/// <summary>Shows one of several pages, each of which has a bookmark. It is for popups that aren't a <see cref="UIElementTabController"/>.</summary>
public sealed class TabChangerView(string name, SceneObject parent) : Element(name, parent)
{
    readonly List<(PopupBookmark Tab, Element Content)> tabs = [];

    /// <summary>The index of the page that is shown; -1 if there is none.</summary>
    public int previousActive { get; private set; } = -1;

    public void AddTab(PopupBookmark tab, Element content)
    {
        tabs.Add((tab, content));
        content.Active = false;
    }

    /// <summary>Sets what happens when each tab is tapped. The actions are in the order of the tabs.</summary>
    public void Initialize(IReadOnlyList<Action> actions)
    {
        for (var i = 0; i < tabs.Count; i++) tabs[i].Tab.Clicked = actions[i];
    }

    /// <summary>Shows a page and marks its tab as selected.</summary>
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
