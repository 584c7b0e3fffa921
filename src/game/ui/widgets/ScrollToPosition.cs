using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>Scrolls a list to an item or a given position. The movement ends if the player scrolls.</summary>
public sealed class ScrollToPosition : Component
{
    ScrollView List => (ScrollView)Object;

    /// <summary>Where the item's top left corner should be after scrolling, as a fraction of the visible part's width and height.</summary>
    public Vector2 targetPosition { get; set; }

    public void ScrollTo(Element targetObject) => List.ScrollTo(GetScrollPosition(targetObject));
    public void ScrollInstant(Element targetObject) => List.ScrollPosition = GetScrollPosition(targetObject);

    /// <param name="targetNormalized">The position in the list, from 0 at the beginning to 1 at the end.</param>
    /// <param name="callback">Called when the list has reached the position, but not if the player has interrupted the movement.</param>
    public void ScrollTo(float targetNormalized, Action? callback = null, float speed = 1)
    {
        // Reading this property updates the layout. Otherwise, the size of a list that has just been opened would be unknown.
        _ = List.Area;
        List.ScrollTo(Math.Clamp(targetNormalized, 0, 1) * List.ScrollRange, Durations.Slide / speed).Finished = callback;
    }

    float GetScrollPosition(Element item)
    {
        var area = item.Area;
        var content = List.Content.Area;
        var view = List.Extent;
        var offset = List.IsHorizontal ? area.X - content.X - view.X * targetPosition.X : area.Y - content.Y - view.Y * targetPosition.Y;
        return Math.Clamp(offset, 0, List.ScrollRange);
    }
}
