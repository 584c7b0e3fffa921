namespace Wendmoor.Core;

// The objects that the player owns but hasn't placed.
public abstract partial class BaseGameState
{
    public void AddToObjectStored(ShopRoomInfo info, int amount)
    {
        StoredObjects[info.Tag] = AddClamped(StoredObjects.GetValueOrDefault(info.Tag), amount);
        if (hospitalLevel < info.unlockLVL)
            Log.Warning($"Trying to get item of higher level than player: {info.Tag} lvl {info.unlockLVL}");
        NotificationCenter.Instance.DrawerUpdate.Invoke(new DrawerUpdateEventArgs());
    }
}
