namespace Wendmoor.SimpleUI;

/// <summary>Protects actions that must not happen by accident. The first tap only shows a toast that asks the player to tap again.</summary>
public static class DoubleClicker
{
    sealed class Slot { public SceneObject? Previous; }
    static readonly PerRun<Slot> slot = new(() => new());

    /// <returns>Whether this was the second tap on the same element while a toast was still visible.</returns>
    public static bool DoubleClick(SceneObject source, string notificationOneClick, string notificatioDoubleClick)
    {
        var toasts = MessageController.instance;
        var isSecond = source == slot.Value.Previous && toasts?.lastMessage is { } last && !last.isEnded();
        slot.Value.Previous = isSecond ? null : source;
        toasts?.ShowMessage(isSecond ? notificatioDoubleClick : notificationOneClick);
        return isSecond;
    }
}
