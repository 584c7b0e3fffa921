namespace Wendmoor.Drawer;

/// <summary>Everything that can be built, at the left edge of the screen.</summary>
sealed class BuildDrawer : Feature
{
    RefactoredDrawerController? drawer;

    public override Scenes Scenes => Scenes.All;

    public override void Show(BaseUIController hub)
    {
        drawer = RefactoredDrawerController.Make(hub);
        hub.drawer = drawer;
        hub.Drawers.Add(drawer);
        hub.Get<BackButtonController>()!.Overlays.Add(new HandOnTheMap());
        if (hub is HospitalUIController hospital) hospital.ShowNewTypes = _ => drawer.UpdatePrices(UpdateType.Default);
        NotificationCenter.Instance.DrawerUpdate.Notification += Changed;
    }

    public override void Leave() => NotificationCenter.Instance.DrawerUpdate.Notification -= Changed;

    // Its button has a badge before anybody has opened it.
    void Changed(DrawerUpdateEventArgs _)
    {
        if (drawer.IsAlive()) drawer.UpdatePrices(UpdateType.Default);
    }

    /// <summary>Escape takes what the player holds over the map out of the hand, and does nothing else.</summary>
    sealed class HandOnTheMap : IBackKeyOverlay
    {
        public bool IsActive => AreaMapController.Map?.Dragged is not null;
        public void BackButtonClicked() => AreaMapController.Map?.Dragged?.RefuseDrop();
    }
}
