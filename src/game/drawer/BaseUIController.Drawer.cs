using Wendmoor.Drawer;

namespace Wendmoor.SimpleUI;

// The way to the scene's build menu.
public abstract partial class BaseUIController
{
    public IDrawer? drawer { get; private protected set; }
}

public sealed partial class HospitalUIController
{
    void BuildDrawer()
    {
        var made = RefactoredDrawerController.Make(this);
        drawer = made;
        Drawers.Add(made);
        Get<BackButtonController>()!.Overlays.Add(new HandOnTheMap());
        ShowNewTypes = _ => made.UpdatePrices(UpdateType.Default);
    }

    /// <summary>Escape takes what the player holds over the map out of the hand, and does nothing else.</summary>
    sealed class HandOnTheMap : IBackKeyOverlay
    {
        public bool IsActive => AreaMapController.Map?.Dragged is not null;
        public void BackButtonClicked() => AreaMapController.Map?.Dragged?.RefuseDrop();
    }
}
