namespace Wendmoor.SimpleUI;

public static class InsideScreenChecker
{
    /// <summary>Returns whether an element is visible, partly or completely, within another one or on the screen.</summary>
    public static bool IsRectTransformsOverlap(Element itemToFit, Element? viewport, bool fullInsideCheck)
    {
        var ui = Engine.Current.Ui;
        // An element that only touches the edge isn't visible.
        var view = (viewport?.Area ?? new Rect(0, 0, ui.CanvasSize.X, ui.CanvasSize.Y)).Inset(1 / ui.Scale);
        var item = itemToFit.Area;
        if (item.X > view.Right || item.Y > view.Bottom || item.Right < view.X || item.Bottom < view.Y) return false;
        return !fullInsideCheck || item.X > view.X && item.Y > view.Y && item.Right < view.Right && item.Bottom < view.Bottom;
    }
}
