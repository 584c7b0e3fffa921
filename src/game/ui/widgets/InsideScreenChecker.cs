namespace Wendmoor.SimpleUI;

public static class InsideScreenChecker
{
    /// <summary>
    /// Returns whether an element is within the viewport, or within the screen if the viewport is null. Unless fullInsideCheck is set, it is
    /// enough if a part of the element is inside.
    /// </summary>
    public static bool IsRectTransformsOverlap(Element itemToFit, Element? viewport, bool fullInsideCheck)
    {
        var ui = Engine.Current.Ui;
        // The area is one pixel smaller on each side, so that an element that only touches the edge isn't inside.
        var view = (viewport?.Area ?? new Rect(0, 0, ui.CanvasSize.X, ui.CanvasSize.Y)).Inset(1 / ui.Scale);
        var item = itemToFit.Area;
        if (item.X > view.Right || item.Y > view.Bottom || item.Right < view.X || item.Bottom < view.Y) return false;
        return !fullInsideCheck || item.X > view.X && item.Y > view.Y && item.Right < view.Right && item.Bottom < view.Bottom;
    }
}
