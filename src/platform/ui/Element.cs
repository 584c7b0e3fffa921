using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>Which of its sides an element takes from its content instead of <see cref="Element.Size"/>.</summary>
[Flags]
public enum Fit { None = 0, Width = 1, Height = 2, Both = 3 }

/// <summary>
/// A node of the interface: a rectangle that hangs in its parent's. Anchors are shares of the parent, from (0, 0) at the top left
/// to (1, 1) at the bottom right; all lengths are units of the canvas, at least 1280 x 720 of which are visible.
/// <para>
/// Where the anchors coincide on an axis, <see cref="Size"/> is the length there; where they lie apart the element stretches
/// between them and Size is added, so -24 leaves 12 free on either side. The pivot, a share of the element itself, comes to lie
/// <see cref="Offset"/> away from the anchor; zoom and turn go about it.
/// </para>
/// </summary>
public partial class Element : SceneObject
{
    /// <param name="name">Stays the same whatever the language and layout: plays and tests find the element by it.</param>
    /// <param name="parent">Without one it hangs in the layer of the main screen.</param>
    public Element(string name, SceneObject? parent = null) : base(name, parent ?? Engine.Current.Ui.Hud) { }

    // Where it lies ---------------------------------------------------------------------------------------------------

    public Vector2 AnchorMin { get; set => Lay(ref field, value); }
    public Vector2 AnchorMax { get; set => Lay(ref field, value); }
    public Vector2 Pivot { get; set => Lay(ref field, value); }
    public Vector2 Offset { get; set => Lay(ref field, value); }
    public Vector2 Size { get; set => Lay(ref field, value); }
    public Fit Fits { get; set => Lay(ref field, value); }

    /// <summary>Moves what is seen, not what is laid out: for motion, also within rows and columns.</summary>
    public Vector2 Shift { get; set => Lay(ref field, value); }

    public float Zoom { get; set => Lay(ref field, value); } = 1;

    /// <summary>Degrees, clockwise.</summary>
    public float Turn { get; set => Lay(ref field, value); }

    /// <summary>Arranges the children; without one each lies where its own anchors say.</summary>
    public Layout? Layout { get; set => Lay(ref field, value); }

    /// <summary>In a row or column: takes this share of the room that is left.</summary>
    public float Grows { get; set => Lay(ref field, value); }

    /// <summary>Lies by its own anchors though its parent arranges its children.</summary>
    public bool IgnoresLayout { get; set => Lay(ref field, value); }

    /// <summary>What a flow leaves free below it besides the gap, for something that hangs there.</summary>
    public float RoomBelow { get; set => Lay(ref field, value); }

    /// <summary>Keeps the element's pivot over a point of the world, <see cref="Offset"/> away; for children of a layer.</summary>
    public Func<Vector3>? Follows { get; set { field = value; Engine.Current.Ui.Follow(this, value is not null); LayoutChanged(); } }

    // How it is seen --------------------------------------------------------------------------------------------------

    /// <summary>From 0 to 1, for the element and all in it.</summary>
    public float Alpha { get; set => See(ref field, value); } = 1;

    /// <summary>Fades as one picture: nothing in it shines through what lies before it. For people, who are made of several.</summary>
    public bool FadesWhole { get; init; }

    /// <summary>Drained of colour, with all in it.</summary>
    public bool Grey { get; set => See(ref field, value); }

    /// <summary>Shows its children only within its own rectangle.</summary>
    public bool Clips { get; set => See(ref field, value); }

    /// <summary>How it answers the pointer, with all in it: its size about its middle, and a way aside. Where it can be pressed stays the same.</summary>
    public float Give { get; internal set => See(ref field, value); } = 1;
    internal float Aside { get; set => See(ref field, value); }

    /// <summary>How much is still seen of it though it is switched off.</summary>
    internal float Lingers { get; set => See(ref field, value); }

    /// <summary>Switches it off at once, and lets it fade for the eye only: nothing can be pressed on it any more.</summary>
    public void FadeAway(float seconds = Pace.PopupOut)
    {
        if (IsActive) this.Animate(seconds, t => Lingers = 1 - t, channel: nameof(Lingers));
        Active = false;
    }

    // What came of it -------------------------------------------------------------------------------------------------

    /// <summary>The upright rectangle that the element takes up on the canvas now.</summary>
    public Rect Area { get { Engine.Current.Ui.LayOut(); return new Rect(0, 0, Extent.X, Extent.Y).Under(Place); } }

    /// <summary>Width and height in the element's own units.</summary>
    public Vector2 Extent { get; private set; }

    /// <summary>From the element's own units, counted from its upper left corner, to the canvas's.</summary>
    public Matrix3x2 Place { get; private set; }

    /// <summary>The rectangle in the parent that the parent's layout has given; null where the anchors decide.</summary>
    internal Rect? Slot;

    /// <summary>The size that the content asks for.</summary>
    public virtual Vector2 Measure(float maxWidth) => Layout?.Measure(this, maxWidth) ?? Size;

    /// <summary>The size that a layout should give: measured where the element fits its content.</summary>
    public Vector2 WantedSize(float maxWidth)
    {
        if (Fits == Fit.None) return Size;
        var measured = Measure((Fits & Fit.Width) != 0 || AnchorMin.X != AnchorMax.X ? maxWidth : Size.X);
        return new Vector2((Fits & Fit.Width) != 0 ? measured.X : Size.X, (Fits & Fit.Height) != 0 ? measured.Y : Size.Y);
    }

    internal void Arrange(in Matrix3x2 parentPlace, Vector2 parentExtent)
    {
        var box = Slot ?? ByAnchors(parentExtent);
        if (Extent != box.Size)
        {
            (Extent, isPainted) = (box.Size, false);
            Resized();
        }
        var local = Matrix3x2.CreateTranslation(box.Corner + Shift);
        if (Zoom != 1 || Turn != 0)
        {
            var pivot = Pivot * Extent;
            local = Matrix3x2.CreateScale(Zoom, pivot) * Matrix3x2.CreateRotation(float.DegreesToRadians(Turn), pivot) * local;
        }
        Place = local * parentPlace;
        if (Children.Count == 0) return;
        BeforeChildren();
        Layout?.Arrange(this);
        for (var i = 0; i < Children.Count; i++)
        {
            if (Children[i] is not Element { Active: true } child) continue;
            if (Layout is null || child.IgnoresLayout) child.Slot = null;
            child.Arrange(Place, Extent);
        }
    }

    /// <summary>The element has another size than before.</summary>
    protected virtual void Resized() { }

    /// <summary>The element knows its size, its children don't yet know theirs.</summary>
    protected virtual void BeforeChildren() { }

    Rect ByAnchors(Vector2 parent)
    {
        var span = (AnchorMax - AnchorMin) * parent;
        var size = Vector2.Max(Vector2.Zero, span + (Fits == Fit.None ? Size : WantedSize(span.X > 0 ? span.X + Size.X : float.PositiveInfinity)));
        var corner = AnchorMin * parent + span * Pivot + Offset - Pivot * size;
        if (Follows is not null) corner += Engine.Current.Ui.CanvasAt(Follows()) - AnchorMin * parent;
        return new Rect(corner.X, corner.Y, size.X, size.Y);
    }

    // Changes ---------------------------------------------------------------------------------------------------------

    protected void Lay<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        LayoutChanged();
    }

    protected void See<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Engine.Current.Ui.LooksChanged();
    }

    /// <summary>For what changes the element's own drawing.</summary>
    protected void Draw<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Repaint();
    }

    /// <summary>To be called when sizes or places may have changed.</summary>
    protected static void LayoutChanged() => Engine.Current.Ui.LayoutChanged();

    protected override void ChildrenChanged() => LayoutChanged();
    protected override void ActiveChanged() => LayoutChanged();
}
