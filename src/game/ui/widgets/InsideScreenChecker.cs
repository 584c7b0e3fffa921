namespace Wendmoor.SimpleUI;

public static class InsideScreenChecker
{
    /// <summary>Whether an element can be seen, in part or whole, in another or on the screen.</summary>
    public static bool IsRectTransformsOverlap(Element itemToFit, Element? viewport, bool fullInsideCheck)
    {
        var ui = Engine.Current.Ui;
        // What only touches the edge can't be seen.
        var view = (viewport?.Area ?? new Rect(0, 0, ui.CanvasSize.X, ui.CanvasSize.Y)).Inset(1 / ui.Scale);
        var item = itemToFit.Area;
        if (item.X > view.Right || item.Y > view.Bottom || item.Right < view.X || item.Bottom < view.Y) return false;
        return !fullInsideCheck || item.X > view.X && item.Y > view.Y && item.Right < view.Right && item.Bottom < view.Bottom;
    }
}
