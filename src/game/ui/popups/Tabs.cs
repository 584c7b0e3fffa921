namespace Wendmoor.SimpleUI;

/// <summary>The bookmark of a page. When it is selected, its icon bounces, and it looks as if it were joined to the page.</summary>
public sealed class PopupBookmark : Button
{
    const float Height = 70, UnselectedTopMargin = 8;
    static readonly PanelStyle SelectedStyle = new(Fill.White, 16) { Corners = new(16, 16, 0, 0) },
        UnselectedStyle = new(Fill.Gradient(0xBFE3FF, 0x8FC8F8), 16) { Corners = new(16, 16, 0, 0) };

    readonly Panel background;
    readonly Label label;
    readonly Icon icon;

    public PopupBookmark(string name, SceneObject parent, IconArt art, string textKey, float width = 131) : base(name, parent)
    {
        Colours = null;
        Size = new(width, Height);
        background = new Panel("Background", this) { BlocksPointer = false }.Fill();
        icon = new Icon("Icon", background, art).Centre(Anchor.Top, 38, 38, 0, 25);
        label = new Label("Text", background, Theme.TabText).WithTextKey(textKey).Pin(Anchor.Bottom, width - 8, 20, 0, -5);
        Badge = new Badge("Badge", this) { Offset = new(-16, 10) };
        SetBookmarkSelected(false);
    }

    public Badge Badge { get; }

    public bool IsSelected { get; private set; }

    public void SetBookmarkSelected(bool selected)
    {
        if (selected && !IsSelected) icon.Animate(Durations.Appear, t => icon.Zoom = 0.7f + 0.3f * t, Ease.OutBack, channel: nameof(icon.Zoom));
        IsSelected = selected;
        // An unselected bookmark is shorter, so its icon is smaller to leave room for the name.
        icon.Size = new(selected ? 38 : 30, selected ? 38 : 30);
        icon.Offset = new(0, selected ? 25 : 20);
        background.Fill(0, selected ? 0 : UnselectedTopMargin, 0, 0).Style = selected ? SelectedStyle : UnselectedStyle;
        label.Style = selected ? Theme.TabText : Theme.Bold(Theme.MinTextSize, Theme.Blue.Outline);
    }

    /// <summary>Greys out the bookmark if its page isn't available. It can still be tapped, for example to find out why.</summary>
    public void SetBookmarkInteractable(bool interactable) => IsGrey = !interactable;
}

/// <summary>The component that fills the page of a <see cref="CustomInfoTab"/>.</summary>
public abstract class PopupTab : Component
{
    public void PopupOpen() => OnPopupOpen();
    public void PopupClose() => OnPopupClose();
    public void CloseTab() => OnTabSwitchFromCurrent();

    public void SetTabSelected(bool selected)
    {
        Object.Active = selected;
        if (selected) PrepareContent();
    }

    protected abstract void PrepareContent();
    protected virtual void OnPopupOpen() { }
    protected virtual void OnPopupClose() { }
    protected virtual void OnTabSwitchFromCurrent() { }
}

/// <summary>The content of a page in a <see cref="UIElementTabController"/>, which calls these methods when the page is opened or closed.</summary>
public interface ITabControllerClient
{
    /// <summary>Prepares the page, and calls exactly one of the two callbacks, depending on whether the page can be opened.</summary>
    void SetTabContentActive(Action onOpen, Action onFailOpen);
    void DeactiveTabContent();
}

/// <summary>A popup with bookmarked pages.</summary>
public abstract class UIElementTabController : UIElement
{
    readonly List<(PopupBookmark Bookmark, Element Wrapper, ITabControllerClient Content)> tabs = [];

    /// <summary>The index of the page that is shown; -1 if there is none.</summary>
    public int currentIndex { get; private set; } = -1;

    protected void AddTab(PopupBookmark bookmark, Element wrapper, ITabControllerClient content)
    {
        var index = tabs.Count;
        tabs.Add((bookmark, wrapper, content));
        wrapper.Active = false;
        bookmark.Clicked = () => SwitchTo(index);
    }

    /// <summary>Opens the popup at a page.</summary>
    public void OpenTabContent(int newIndex) => Show(whenDone: () => SwitchTo(newIndex));

    void SwitchTo(int newIndex)
    {
        if (currentIndex == newIndex) return;
        tabs[newIndex].Content.SetTabContentActive(() =>
        {
            // Now that the new page can be opened, close the current one.
            if (currentIndex >= 0) tabs[currentIndex].Content.DeactiveTabContent();
            currentIndex = newIndex;
            for (var i = 0; i < tabs.Count; i++)
            {
                tabs[i].Bookmark.SetBookmarkSelected(i == newIndex);
                tabs[i].Wrapper.Active = i == newIndex;
            }
        }, static () => { });
    }

    public PopupBookmark? GetBookmark(int index) => index > 0 && index < tabs.Count ? tabs[index].Bookmark : null;

    public void ButtonExit() => Exit();

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        // Close the page now rather than after the closing animation. Otherwise, the page wouldn't be filled again if the popup was reopened
        // during the animation.
        if (currentIndex >= 0) tabs[currentIndex].Content.DeactiveTabContent();
        currentIndex = -1;
        base.Exit(hidePopupWithShowMainUI);
    }

    protected override void OnDisabled() => currentIndex = -1;
}
