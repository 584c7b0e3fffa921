namespace Wendmoor.Drawer;

/// <summary>The drawer at the left edge of the screen, with everything that can be built.</summary>
public sealed class BuildDrawer : Feature
{
    RefactoredDrawerController? drawer;

    public override Scenes Scenes => Scenes.All;

    public override void Show(BaseUIController hub)
    {
        drawer = RefactoredDrawerController.Make(hub);
        hub.drawer = drawer;
        hub.Drawers.Add(drawer);
        NotificationCenter.Instance.DrawerUpdate.Notification += Changed;
        BaseGameState.OnLevelUp += LookForPaint;
    }

    public override void Leave()
    {
        NotificationCenter.Instance.DrawerUpdate.Notification -= Changed;
        BaseGameState.OnLevelUp -= LookForPaint;
    }

    // The drawer is updated even while it's closed, because its button has a badge.
    void Changed(DrawerUpdateEventArgs _)
    {
        if (drawer.IsAlive()) drawer.UpdatePrices(UpdateType.Default);
    }

    // Paint ---------------------------------------------------------------------------------------------------------------

    void LookForPaint() => drawer?.MarkPaint(Game.Instance.gameState().GetLevelSceneDependent());

    public override void Read(Arrival arrival)
    {
        if (drawer is not null && UIController.getMaternity is not null) drawer.NewPaint = [arrival.Save.ShowPaintBadgeMaternityClinic];
    }

    public override IEnumerable<(RecordPart, Action<Save>)> Writes => [(RecordPart.PaintBadges, save =>
    {
        if (drawer?.NewPaint is [var ward]) save.ShowPaintBadgeMaternityClinic = ward;
        else save.ShowPaintBadgeClinic = save.ShowPaintBadgeLab = true;
    })];
}
