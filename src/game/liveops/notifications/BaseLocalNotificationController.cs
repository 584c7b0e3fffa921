namespace Wendmoor.LiveOps;

/// <summary>Chooses the notifications that players get after leaving the game. The hospital and the maternity ward each have a subclass.</summary>
public abstract class BaseLocalNotificationController
{
    /// <summary>The local time, updated whenever notifications are chosen.</summary>
    public DateTimeOffset now { get; private set; }

    public virtual void SetCurrentTime() => now = Engine.Current.Clock.LocalNow;

    /// <summary>Passes possible notifications to <see cref="SetNotification"/>. Called a second time if too few were accepted.</summary>
    /// <returns>False if there are already enough notifications.</returns>
    public abstract bool SetUp();

    /// <summary>Adds further notifications, even if there are already enough.</summary>
    public virtual void SetUpSpecialNotifications() { }

    /// <inheritdoc cref="LocalNotificationController.SetNotification"/>
    protected static bool SetNotification(LocalNotification notification, bool breakProcess = true, bool checkTypeConstraints = true) =>
        LocalNotificationController.Instance.SetNotification(notification, breakProcess, checkTypeConstraints);
}
