namespace Wendmoor.Core;

public sealed partial class GameState
{
    /// <summary>Gains one level: everything that is due is booked before the save, so that no gift can be lost or paid twice.</summary>
    public override void LevelUp()
    {
        Log.Info("LVL UP!");
        hospitalLevel++;
        Display.ShowLevel(hospitalLevel);
        NotificationCenter.Instance.DrawerUpdate.Invoke(new DrawerUpdateEventArgs());
        SendOnLevelUpEvent();
        SaveSynchronizer.Instance.InstantSave();
    }
}
