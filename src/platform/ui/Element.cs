using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>Which dimensions an element takes from its content instead of from <see cref="Element.Size"/>.</summary>
[Flags]
public enum AutoSize { None = 0, Width = 1, Height = 2, Both = 3 }

/// <summary>
/// A node of the interface: a rectangle placed relative to its parent's. Anchors are fractions of the parent, from (0, 0) at the top left to (1, 1)
/// at the bottom right. All lengths are in canvas units, of which at least 1280 x 720 are visible.
/// <para>
/// If the two anchors are equal on an axis, <see cref="Size"/> is the element's length on that axis. Otherwise, the element stretches from one
/// anchor to the other, and Size is added to that length. The pivot is a point of the element, given as a fraction of its size.
/// <see cref="Zoom"/> and <see cref="Angle"/> scale and rotate the element around it. <see cref="Offset"/> leads from the anchor to the pivot.
/// </para>
/// </summary>
public partial class Element : SceneObject
{
    /// <param name="name">Must not depend on the language or the layout, because plays and tests use it to find the element.</param>
    /// <param name="parent">If null, the element is added to the layer of the main screen.</param>
    public Element(string name, SceneObject? parent = null) : base(name, parent ?? Engine.Current.Ui.Hud) { }

    // Position and size -----------------------------------------------------------------------------------------------

    public Vector2 AnchorMin { get; set => SetAndLayOut(ref field, value); }
    public Vector2 AnchorMax { get; set => SetAndLayOut(ref field, value); }
    public Vector2 Pivot { get; set => SetAndLayOut(ref field, value); }
    public Vector2 Offset { get; set => SetAndLayOut(ref field, value); }
    public Vector2 Size { get; set => SetAndLayOut(ref field, value); }
    public AutoSize AutoSize { get; set => SetAndLayOut(ref field, value); }

    /// <summary>Moves the element without affecting the layout. Use this for animations, which then also work within rows and columns.</summary>
    public Vector2 VisualOffset { get; set => SetAndLayOut(ref field, value); }

    public float Zoom { get; set => SetAndLayOut(ref field, value); } = 1;

    /// <summary>The rotation in degrees, clockwise.</summary>
    public float Angle { get; set => SetAndLayOut(ref field, value); }

    /// <summary>Arranges the children. If null, each child is positioned by its own anchors.</summary>
    public Layout? Layout { get; set => SetAndLayOut(ref field, value); }

    /// <summary>In a row or column, the element's share of the remaining space, relative to the other elements that grow.</summary>
    public float GrowFactor { get; set => SetAndLayOut(ref field, value); }

    /// <summary>Whether the element is positioned by its own anchors even if its parent arranges its children.</summary>
    public bool IgnoresLayout { get; set => SetAndLayOut(ref field, value); }

    /// <summary>Extra space that a flow layout leaves below the element, for something attached there.</summary>
    public float MarginBelow { get; set => SetAndLayOut(ref field, value); }

    /// <summary>
    /// If set, the element stays over this point of the world when the view moves. Its pivot is placed there, shifted by <see cref="Offset"/>.
    /// The parent must fill the canvas.
    /// </summary>
    public Func<Vector3>? FollowedPoint { get; set { field = value; Engine.Current.Ui.UpdateFollower(this, value is not null); InvalidateLayout(); } }

    // Appearance ------------------------------------------------------------------------------------------------------

    /// <summary>The opacity, from 0 to 1. It applies to the element and everything in it.</summary>
    public float Alpha { get; set => SetAndRedraw(ref field, value); } = 1;

    /// <summary>
    /// Whether the element fades as a single picture, so that overlapping parts don't show through one another, for example in the picture of a
    /// person.
    /// </summary>
    public bool FadesAsOne { get; init; }

    public bool IsGrey { get; set => SetAndRedraw(ref field, value); }

    public bool ClipsChildren { get; set => SetAndRedraw(ref field, value); }

    /// <summary>
    /// The scale at which the element and its children are drawn, to show that it responds to the pointer. This doesn't change the area that can
    /// be pressed.
    /// </summary>
    public float PointerScale { get; internal set => SetAndRedraw(ref field, value); } = 1;
    internal float PointerShift { get; set => SetAndRedraw(ref field, value); }

    /// <summary>The opacity of an element that has been deactivated but is still fading out.</summary>
    internal float FadeOutAlpha { get; set => SetAndRedraw(ref field, value); }

    /// <summary>Deactivates the element immediately, so that it can't be pressed any more, while its picture fades out.</summary>
    public void FadeOut(float seconds = Durations.PopupOut)
    {
        if (IsActive) this.Animate(seconds, t => FadeOutAlpha = 1 - t, channel: nameof(FadeOutAlpha));
        Active = false;
    }

    // The resulting layout --------------------------------------------------------------------------------------------

    /// <summary>The smallest axis-aligned rectangle around the element, on the canvas.</summary>
    public Rect Area { get { Engine.Current.Ui.LayOut(); return new Rect(0, 0, Extent.X, Extent.Y).TransformedBy(CanvasTransform); } }

    /// <summary>The width and height of the element before it is scaled or rotated.</summary>
    public Vector2 Extent { get; private set; }

    /// <summary>Converts positions within the element, measured from its upper left corner, to positions on the canvas.</summary>
    public Matrix3x2 CanvasTransform { get; private set; }

    /// <summary>
    /// The rectangle that the parent's layout has assigned to the element, in the parent's units. If null, the element's own anchors determine
    /// it.
    /// </summary>
    internal Rect? AssignedRect;

    /// <summary>Returns the size that the content needs; <see cref="Size"/> if that is unknown.</summary>
    public virtual Vector2 Measure(float maxWidth) => Layout?.Measure(this, maxWidth) ?? Size;

    /// <summary>
    /// Returns the size that a layout should give the element. The dimensions listed in <see cref="AutoSize"/> are as large as the content needs; the
    /// others come from <see cref="Size"/>.
    /// </summary>
    public Vector2 GetPreferredSize(float maxWidth)
    {
        if (AutoSize == AutoSize.None) return Size;
        var measured = Measure((AutoSize & AutoSize.Width) != 0 || AnchorMin.X != AnchorMax.X ? maxWidth : Size.X);
        return new Vector2((AutoSize & AutoSize.Width) != 0 ? measured.X : Size.X, (AutoSize & AutoSize.Height) != 0 ? measured.Y : Size.Y);
    }

    internal void Arrange(in Matrix3x2 parentTransform, Vector2 parentExtent)
    {
        var box = AssignedRect ?? GetAnchoredRect(parentExtent);
        if (Extent != box.Size)
        {
            Extent = box.Size;
            isPainted = false;
            OnResized();
        }
        var local = Matrix3x2.CreateTranslation(box.TopLeft + VisualOffset);
        if (Zoom != 1 || Angle != 0)
        {
            var pivot = Pivot * Extent;
            local = Matrix3x2.CreateScale(Zoom, pivot) * Matrix3x2.CreateRotation(float.DegreesToRadians(Angle), pivot) * local;
        }
        CanvasTransform = local * parentTransform;
        if (Children.Count == 0) return;
        BeforeArrangeChildren();
        Layout?.Arrange(this);
        for (var i = 0; i < Children.Count; i++)
        {
            if (Children[i] is not Element { Active: true } child) continue;
            if (Layout is null || child.IgnoresLayout) child.AssignedRect = null;
            child.Arrange(CanvasTransform, Extent);
        }
    }

    protected virtual void OnResized() { }

    /// <summary>Called when the element's size is known, but its children's sizes aren't yet.</summary>
    protected virtual void BeforeArrangeChildren() { }

    Rect GetAnchoredRect(Vector2 parent)
    {
        var span = (AnchorMax - AnchorMin) * parent;
        var size = Vector2.Max(Vector2.Zero,
            span + (AutoSize == AutoSize.None ? Size : GetPreferredSize(span.X > 0 ? span.X + Size.X : float.PositiveInfinity)));
        var corner = AnchorMin * parent + span * Pivot + Offset - Pivot * size;
        if (FollowedPoint is not null) corner += Engine.Current.Ui.WorldToCanvas(FollowedPoint()) - AnchorMin * parent;
        return new Rect(corner.X, corner.Y, size.X, size.Y);
    }

    // Changes ---------------------------------------------------------------------------------------------------------

    protected void SetAndLayOut<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        InvalidateLayout();
    }

    protected void SetAndRedraw<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Engine.Current.Ui.InvalidateDrawing();
    }

    /// <summary>Sets a property that affects how the element itself is drawn.</summary>
    protected void SetAndRepaint<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Repaint();
    }

    protected static void InvalidateLayout() => Engine.Current.Ui.InvalidateLayout();

    protected override void OnChildrenChanged() => InvalidateLayout();
    protected override void OnActiveChanged() => InvalidateLayout();
}
