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
    protected Vector2 PointerOffset { get; init; }

    /// <summary>Called when the drag has ended, before <see cref="OnDropped"/>.</summary>
    public Action? DragEnded { get; set; }

    /// <param name="source">The pressed element from which the picture is dragged.</param>
    public static T StartDrag<T>(Element source, Element picture, T component) where T : DraggedPicture
    {
        component.source = source;
        source.PointerUp += component.HandlePointerUp;
        picture.Add(component);
        UIController.Current?.ActiveDrag = component;
        component.FollowPointer();
        picture.Animate(Durations.Appear, t => picture.Zoom = 0.6f + 0.4f * t, Ease.OutBack, channel: nameof(picture.Zoom));
        return component;
    }

    protected override void OnEnabled() => Engine.Current.Ui.PositionsUpdating += FollowPointer;
    protected override void OnDisabled() => Engine.Current.Ui.PositionsUpdating -= FollowPointer;

    protected override void OnDestroyed() => source.PointerUp -= HandlePointerUp;

    protected virtual void FollowPointer() => Picture.Offset = Engine.Current.Ui.Pointer.Position + PointerOffset;

    protected override void OnFrame()
    {
        // If the panel has been rebuilt, the pressed element no longer exists and can't report that the mouse button has been released.
        if (source.IsAlive()) UpdateDrag(); else EndDrag();
    }

    /// <summary>Called in every game step, and once more when the player lets go.</summary>
    protected virtual void UpdateDrag() { }

    protected virtual void OnDropped() { }

    void HandlePointerUp(Vector2 position)
    {
        if (!this.IsAlive()) return;
        UpdateDrag();
        if (!this.IsAlive()) return;
        EndDrag();
        if (!Engine.Current.Input.WasInterrupted) OnDropped();
    }

    /// <summary>Ends the drag without dropping the picture.</summary>
    public void EndDrag()
    {
        if (!this.IsAlive()) return;
        Object.Destroy();
        DragEnded?.Invoke();
    }
}

/// <summary>
/// A button for an item that can be dragged out of a panel. A click or Enter uses the item without dragging it. If the button has a tooltip, a
/// longer press only shows the tooltip.
/// </summary>
public sealed class DragHandle : Button
{
    const float TooltipPressSeconds = 0.5f;

    double pressTime, releaseTime;

    public DragHandle(SceneObject parent, Action onUse) : base("Hand", parent)
    {
        Colours = null;
        Clicked = onUse;
        IsDefaultFocus = true;
        this.Fill();
    }

    /// <summary>Opens a tooltip that stays until the press ends.</summary>
    public Action? ShowTooltip { get; init; }

    protected override void OnPointerDown(Vector2 at)
    {
        pressTime = Engine.Current.Clock.RealTime;
        base.OnPointerDown(at);
        ShowTooltip?.Invoke();
    }

    protected override void OnPointerUp(Vector2 at)
    {
        releaseTime = Engine.Current.Clock.RealTime;
        base.OnPointerUp(at);
    }

    protected override void OnClicked()
    {
        // Enter clicks the handle without a mouse press, so the timestamps of an earlier press are ignored.
        var wasLongPress = ShowTooltip is not null && releaseTime == Engine.Current.Clock.RealTime && releaseTime - pressTime > TooltipPressSeconds;
        if (!wasLongPress) base.OnClicked();
    }
}
