using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>
/// A thing in the player's hand, drawn out of a panel: it hangs at the pointer, over panels and map, until the press ends or a popup comes. Its
/// kind says what happens on the way and where it is let go.
/// </summary>
public abstract class DraggedPicture : Component
{
    Element source = null!;

    protected Element Picture => (Element)Object;

    /// <summary>From the pointer to the picture's middle.</summary>
    protected Vector2 Aside { get; init; }

    /// <summary>The hand is empty again, for whatever reason; comes before what the thing does where it was let go.</summary>
    public Action? Ended { get; set; }

    /// <param name="source">The pressed element out of which it comes.</param>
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
        // A panel that is built anew meanwhile will not tell of the end.
        if (source.IsAlive()) Moved(); else PutAway();
    }

    /// <summary>Every frame.</summary>
    protected virtual void Moved() { }

    /// <summary>The player has let go of it here.</summary>
    protected virtual void Dropped() { }

    void LetGo(Vector2 at)
    {
        if (!this.IsAlive()) return;
        Moved();
        if (!this.IsAlive()) return;
        PutAway();
        // Another window has taken it out of the hand.
        if (!Engine.Current.Input.WasInterrupted) Dropped();
    }

    /// <summary>Back where it came from.</summary>
    public void PutAway()
    {
        if (!this.IsAlive()) return;
        Object.Destroy();
        Ended?.Invoke();
    }
}

/// <summary>
/// Where a thing can be drawn out of a panel. Nobody has to: a click or Enter puts it where the panel belongs. A longer press only reads
/// what there is to know of it.
/// </summary>
public sealed class DragHandle : Button
{
    const float ReadSeconds = 0.5f;

    float pressed, released;

    /// <param name="put">What a click or Enter does.</param>
    public DragHandle(SceneObject parent, Action put) : base("Hand", parent)
    {
        (Look, Clicked, ComesFirst) = (null, put, true);
        this.Fill();
    }

    /// <summary>Opens a tooltip, which stays as long as the press.</summary>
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
        // Enter comes without a press.
        var wasRead = Explain is not null && released == Engine.Current.Clock.RealTime && released - pressed > ReadSeconds;
        if (!wasRead) base.OnClicked();
    }
}
