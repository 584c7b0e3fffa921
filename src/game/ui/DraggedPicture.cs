using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>
/// The picture of something that the player drags out of a panel. It follows the pointer during the drag. Subclasses define what else happens
/// during the drag, and what happens when the picture is dropped.
/// </summary>
public abstract class DraggedPicture : Component
{
    Element source = null!;

    protected Element Picture => (Element)Object;

    /// <summary>The offset from the pointer to the middle of the picture.</summary>
    protected Vector2 Aside { get; init; }

    /// <summary>Called when the drag has ended, before <see cref="Dropped"/>.</summary>
    public Action? Ended { get; set; }

    /// <param name="source">The pressed element from which the picture is dragged.</param>
    public static T Take<T>(Element source, Element picture, T thing) where T : DraggedPicture
    {
        thing.source = source;
        source.PointerUp += thing.LetGo;
        picture.Add(thing);
        UIController.Current?.InHand = thing;
        thing.Follow();
        picture.Animate(Pace.Appear, t => picture.Zoom = 0.6f + 0.4f * t, Ease.Pop, channel: nameof(picture.Zoom));
        return thing;
    }

    protected override void OnEnabled() => Engine.Current.Ui.Placing += Follow;
    protected override void OnDisabled() => Engine.Current.Ui.Placing -= Follow;

    protected override void OnDestroyed() => source.PointerUp -= LetGo;

    protected virtual void Follow() => Picture.Offset = Engine.Current.Ui.Pointer.Position + Aside;

    protected override void OnFrame()
    {
        // If the panel has been rebuilt, the pressed element no longer exists and can't report that the mouse button has been released.
        if (source.IsAlive()) Moved(); else PutAway();
    }

    /// <summary>Called in every frame, and once more when the player lets go.</summary>
    protected virtual void Moved() { }

    /// <summary>Called when the player has dropped the picture.</summary>
    protected virtual void Dropped() { }

    void LetGo(Vector2 at)
    {
        if (!this.IsAlive()) return;
        Moved();
        if (!this.IsAlive()) return;
        PutAway();
        // If another window interrupted the drag, the picture isn't dropped.
        if (!Engine.Current.Input.WasInterrupted) Dropped();
    }

    /// <summary>Ends the drag without dropping the picture.</summary>
    public void PutAway()
    {
        if (!this.IsAlive()) return;
        Object.Destroy();
        Ended?.Invoke();
    }
}

/// <summary>
/// A button for an item that can be dragged out of a panel. A click or Enter uses the item without dragging it. If the button has a tooltip, a
/// longer press only shows the tooltip.
/// </summary>
public sealed class DragHandle : Button
{
    const float ReadSeconds = 0.5f;

    double pressed, released;

    /// <param name="put">Called on a click or Enter.</param>
    public DragHandle(SceneObject parent, Action put) : base("Hand", parent)
    {
        (Look, Clicked, ComesFirst) = (null, put, true);
        this.Fill();
    }

    /// <summary>Opens a tooltip that stays until the press ends.</summary>
    public Action? Explain { get; init; }

    protected override void OnPointerDown(Vector2 at)
    {
        pressed = Engine.Current.Clock.RealTime;
        base.OnPointerDown(at);
        Explain?.Invoke();
    }

    protected override void OnPointerUp(Vector2 at, bool isOver)
    {
        released = Engine.Current.Clock.RealTime;
        base.OnPointerUp(at, isOver);
    }

    protected override void OnClicked()
    {
        // Enter clicks the handle without a mouse press, so the timestamps of an earlier press are ignored.
        var wasRead = Explain is not null && released == Engine.Current.Clock.RealTime && released - pressed > ReadSeconds;
        if (!wasRead) base.OnClicked();
    }
}
