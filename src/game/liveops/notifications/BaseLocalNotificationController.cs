namespace Wendmoor.LiveOps;

/// <summary>Plans the notifications for players who leave the game. Each scene has a planner of its own.</summary>
public abstract class BaseLocalNotificationController
{
    /// <summary>The local time at which the planning started.</summary>
    public DateTimeOffset now { get; private set; }

    public virtual void SetCurrentTime() => now = Engine.Current.Clock.LocalNow;

    /// <summary>Proposes all notifications, the most important first. Called a second time if the first round didn't find enough.</summary>
    /// <returns>False if there were enough before all had been proposed.</returns>
    public abstract bool SetUp();

    /// <summary>Proposes additional notifications, even if there are already enough.</summary>
    public virtual void SetUpSpecialNotifications() { }

    /// <inheritdoc cref="LocalNotificationController.SetNotification"/>
    protected static bool SetNotification(LocalNotification offered, bool breakProcess = true, bool checkTypeConstraints = true) =>
        LocalNotificationController.Instance.SetNotification(offered, breakProcess, checkTypeConstraints);
}
