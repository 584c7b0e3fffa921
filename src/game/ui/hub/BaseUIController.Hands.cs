namespace Wendmoor.SimpleUI;

// What the player holds while something wants an answer. No popup sees to that itself.
public abstract partial class BaseUIController
{
    /// <summary>Drawn out of a panel, to be let go somewhere.</summary>
    internal DraggedPicture? InHand { get => field.IsAlive() ? field : null; set; }

    /// <summary>Something is open that has the pointer and the keys: what hangs over the map waits where it is.</summary>
    public bool WantsAnswer => isAnyPopupActive() || Get<BackButtonController>()!.Overlays.Exists(static overlay => overlay.IsActive);

    /// <summary>
    /// Nobody sees what a thing out of a panel would do under the popup: it goes back unused. What hangs over the map stays there, and no button that
    /// is let go drops it.
    /// </summary>
    void MakeHandsWait()
    {
        Engine.Current.Input.Spend();
        InHand?.PutAway();
        AreaMapController.Map?.Dragged?.Wait();
    }
}
