using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>The usual points at which to attach an element, as fractions of its parent's width and height.</summary>
public static class Anchor
{
    public static readonly Vector2 TopLeft = new(0, 0), Top = new(0.5f, 0), TopRight = new(1, 0), Left = new(0, 0.5f), Middle = new(0.5f, 0.5f),
        Right = new(1, 0.5f), BottomLeft = new(0, 1), Bottom = new(0.5f, 1), BottomRight = new(1, 1);
}

/// <summary>
/// Places elements with one call each, so that the code of a screen reads like its layout:
/// <code>
/// var sheet = new Panel("Sheet", frame, Theme.Sheet).Fill(12, 62, 12, 12);
/// new Label("Question", sheet, Theme.BodyText) { Text = Texts.Get("SURE") }.Pin(Anchor.Top, 400, 60, y: 20);
/// new Button("Yes", sheet, Theme.Green) { Text = Texts.Get("YES"), Clicked = Sell }.Pin(Anchor.Bottom, 200, 56, y: -16);
/// </code>
/// </summary>
public static class LayoutExtensions
{
    /// <summary>Fills the parent, leaving the given margins.</summary>
    public static T Fill<T>(this T element, float left, float top, float right, float bottom) where T : Element
    {
        element.AnchorMin = Vector2.Zero;
        element.AnchorMax = Vector2.One;
        element.Pivot = Anchor.Middle;
        element.Offset = new Vector2(left - right, top - bottom) / 2;
        element.Size = -new Vector2(left + right, top + bottom);
        return element;
    }

    public static T Fill<T>(this T element, float inset = 0) where T : Element => element.Fill(inset, inset, inset, inset);

    /// <summary>Aligns a point of the element with the same point of its parent, such as the lower right corner of both.</summary>
    public static T Pin<T>(this T element, Vector2 anchor, float width, float height, float x = 0, float y = 0) where T : Element
    {
        element.AnchorMin = anchor;
        element.AnchorMax = anchor;
        element.Pivot = anchor;
        element.Offset = new Vector2(x, y);
        element.Size = new Vector2(width, height);
        return element;
    }

    /// <summary>Puts the centre of the element at a point of its parent.</summary>
    public static T Centre<T>(this T element, Vector2 anchor, float width, float height, float x = 0, float y = 0) where T : Element
    {
        element.Pin(anchor, width, height, x, y);
        element.Pivot = Anchor.Middle;
        return element;
    }

    public static T FillWidthAtTop<T>(this T element, float height, float y = 0, float sideMargin = 0) where T : Element =>
        element.FillWidth(edge: 0, height, y, sideMargin);

    public static T FillWidthAtBottom<T>(this T element, float height, float y = 0, float sideMargin = 0) where T : Element =>
        element.FillWidth(edge: 1, height, y, sideMargin);

    /// <param name="edge">0 for the parent's upper edge, 1 for the lower one.</param>
    public static T FillWidth<T>(this T element, float edge, float height, float y = 0, float sideMargin = 0) where T : Element
    {
        element.AnchorMin = new Vector2(0, edge);
        element.AnchorMax = new Vector2(1, edge);
        element.Pivot = new Vector2(0.5f, edge);
        element.Offset = new Vector2(0, y);
        element.Size = new Vector2(-2 * sideMargin, height);
        return element;
    }

    /// <summary>Sets the size of an element and leaves its position to the layout of its parent.</summary>
    public static T Sized<T>(this T element, float width, float height, float growFactor = 0) where T : Element
    {
        element.Size = new Vector2(width, height);
        element.GrowFactor = growFactor;
        return element;
    }

    /// <summary>For elements in a column: makes the element as wide as the column and, if no height is given, as high as its content.</summary>
    public static T FillColumnWidth<T>(this T element, float height = 0) where T : Element
    {
        element.AnchorMin = new Vector2(0, 0);
        element.AnchorMax = new Vector2(1, 0);
        element.Size = new Vector2(0, height);
        if (height == 0) element.AutoSize = AutoSize.Height;
        return element;
    }

    /// <summary>Animates the element. If a channel is given, this stops any earlier animation of the element on that channel.</summary>
    public static Motion Animate(this Element element, float seconds, Action<float> apply, Func<float, float>? curve = null, float delay = 0,
        object? channel = null) =>
        Engine.Current.Ui.Motions.Start(seconds, apply, curve, delay, element, channel);
}
