namespace Wendmoor.LiveOps;

/// <summary>Plans the notifications for players who leave a scene.</summary>
public abstract class BaseLocalNotificationController
{
    /// <summary>The local time at which the planning started.</summary>
    public DateTimeOffset now { get; private set; }

    public virtual void SetCurrentTime() => now = Engine.Current.Clock.LocalNow;

    /// <summary>Offers all notifications, the most important first. Called a second time if the first round didn't find enough.</summary>
    /// <returns>False if there were enough before all had been offered.</returns>
    public abstract bool SetUp();

    /// <summary>Offers additional notifications.</summary>
    public virtual void SetUpSpecialNotifications() { }

    /// <inheritdoc cref="LocalNotificationController.SetNotification"/>
    protected static bool SetNotification(LocalNotification offered, bool breakProcess = true, bool checkTypeConstraints = true) =>
        LocalNotificationController.Instance.SetNotification(offered, breakProcess, checkTypeConstraints);
}
