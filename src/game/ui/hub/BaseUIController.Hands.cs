namespace Wendmoor.SimpleUI;

// What happens to the things that the player is dragging when a popup opens. Popups don't have to deal with this themselves.
public abstract partial class BaseUIController
{
    /// <summary>The thing that the player is dragging out of a panel; null if there is none.</summary>
    internal DraggedPicture? InHand { get => field.IsAlive() ? field : null; set; }

    /// <summary>
    /// Whether something is open that takes over the pointer and the keyboard. Meanwhile, an object that is being placed on the map stays where
    /// it is.
    /// </summary>
    public bool WantsAnswer => isAnyPopupActive() || Get<BackButtonController>()!.Overlays.Exists(static overlay => overlay.IsActive);

    /// <summary>
    /// Interrupts what the player is dragging. A thing from a panel goes back unused, because nobody would see what it does under the popup. An
    /// object over the map stays where it is, and isn't dropped when the button is released.
    /// </summary>
    void MakeHandsWait()
    {
        Engine.Current.Input.Spend();
        InHand?.PutAway();
        AreaMapController.Map?.Dragged?.Wait();
    }
}
