namespace Wendmoor.SimpleUI;

/// <summary>A row of dots, one for each page. The dot of the current page is highlighted.</summary>
public sealed class PaginationIndicatorController : Element
{
    const float DotSize = 12;
    static readonly PanelStyle CurrentStyle = new(Theme.Blue.Face, DotSize / 2), OtherStyle = new(Theme.TrackFill, DotSize / 2);

    public PaginationIndicatorController(string name, SceneObject? parent = null) : base(name, parent)
    {
        Layout = Platform.Ui.Layout.Row(8);
        AutoSize = AutoSize.Width;
        Size = new(0, DotSize);
    }

    public void SetPaginationIndicator(int currentPageId, int pagesCount)
    {
        while (Children.Count > pagesCount) Children[^1].Destroy();
        while (Children.Count < pagesCount) new Panel($"Page {Children.Count + 1}", this) { BlocksPointer = false }.Sized(DotSize, DotSize);
        currentPageId = Math.Clamp(currentPageId, 0, Math.Max(0, pagesCount - 1));
        for (var i = 0; i < Children.Count; i++) ((Panel)Children[i]).Style = i == currentPageId ? CurrentStyle : OtherStyle;
    }
}
