namespace Wendmoor.SimpleUI;

// What happens when a popup opens while the player is dragging something. Popups don't have to deal with this themselves.
public abstract partial class BaseUIController
{
    /// <summary>The picture that the player is dragging out of a panel; null if there is none.</summary>
    internal DraggedPicture? InHand { get => field.IsAlive() ? field : null; set; }

    /// <summary>
    /// Whether something is open that takes over the pointer and the keyboard. Meanwhile, an object that is being placed on the map stays where
    /// it is.
    /// </summary>
    public bool WantsAnswer => isAnyPopupActive() || Get<BackButtonController>()!.Overlays.Exists(static overlay => overlay.IsActive);

    /// <summary>
    /// Interrupts what the player is dragging. Something from a panel isn't used, because nobody would see the effect under the popup. An object
    /// over the map stays where it is, and isn't dropped when the mouse button is released.
    /// </summary>
    void MakeHandsWait()
    {
        Engine.Current.Input.Spend();
        InHand?.PutAway();
        AreaMapController.Map?.Dragged?.Wait();
    }
}
