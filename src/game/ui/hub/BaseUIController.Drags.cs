namespace Wendmoor.SimpleUI;

// Interrupts drags when a popup opens, so that the popups don't have to do this themselves.
public abstract partial class BaseUIController
{
    /// <summary>The picture that the player is dragging out of a panel; null if there is none.</summary>
    internal DraggedPicture? ActiveDrag { get => field.IsAlive() ? field : null; set; }

    /// <summary>
    /// Whether something is open that takes over the pointer and the keyboard. Meanwhile, an object that is being placed on the map stays where
    /// it is.
    /// </summary>
    public bool IsModalOpen => isAnyPopupActive() || Get<BackButtonController>()!.Overlays.Exists(static overlay => overlay.IsActive);

    /// <summary>
    /// Interrupts what the player is dragging. A picture from a panel disappears without being used. An object over the map stays where it is,
    /// and isn't dropped when the mouse button is released.
    /// </summary>
    void InterruptDrags()
    {
        Engine.Current.Input.IgnoreNextDoubleClick();
        ActiveDrag?.EndDrag();
        AreaMapController.Map?.DraggedObject?.PauseFollowing();
    }
}
