namespace Wendmoor.Drawer;

/// <summary>The drawer at the left edge of the screen, from which the player takes things to build.</summary>
public sealed class BuildDrawer : Feature
{
    RefactoredDrawerController? drawer;

    public override Scenes Scenes => Scenes.All;

    public override void SetUpMainScreen(BaseUIController hub)
    {
        drawer = RefactoredDrawerController.Make(hub);
        hub.drawer = drawer;
        hub.Drawers.Add(drawer);
        NotificationCenter.Instance.DrawerUpdate.Notification += HandleDrawerUpdate;
        BaseGameState.OnLevelUp += MarkNewPaint;
    }

    public override void LeaveScene()
    {
        NotificationCenter.Instance.DrawerUpdate.Notification -= HandleDrawerUpdate;
        BaseGameState.OnLevelUp -= MarkNewPaint;
    }

    // The drawer is updated even while it's closed, because its button has a badge.
    void HandleDrawerUpdate(DrawerUpdateEventArgs _)
    {
        if (drawer.IsAlive()) drawer.UpdatePrices(UpdateType.Default);
    }

    // Paint ---------------------------------------------------------------------------------------------------------------

    void MarkNewPaint() => drawer?.MarkPaintUnlockedAt(Game.Instance.gameState().GetLevelSceneDependent());

    public override void Read(LoadContext context)
    {
        if (drawer is not null && UIController.getMaternity is not null) drawer.NewPaintFlags = [context.Save.ShowPaintBadgeMaternityClinic];
    }

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters => [(RecordPart.PaintBadges, save =>
    {
        if (drawer?.NewPaintFlags is [var hasNewPaint]) save.ShowPaintBadgeMaternityClinic = hasNewPaint;
        else save.ShowPaintBadgeClinic = save.ShowPaintBadgeLab = true;
    })];
}
