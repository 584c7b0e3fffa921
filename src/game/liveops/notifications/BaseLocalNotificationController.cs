namespace Wendmoor.LiveOps;

/// <summary>Knows what a scene has to tell players who leave it.</summary>
public abstract class BaseLocalNotificationController
{
    /// <summary>The time of this planning, on the player's wall.</summary>
    public DateTimeOffset now { get; private set; }

    public virtual void SetCurrentTime() => now = Engine.Current.Clock.LocalNow;

    /// <summary>Offers everything, the most important first; asked in both rounds.</summary>
    /// <returns>False when there were enough before the end.</returns>
    public abstract bool SetUp();

    /// <summary>Offers what comes beside the others.</summary>
    public virtual void SetUpSpecialNotifications() { }

    /// <inheritdoc cref="LocalNotificationController.SetNotification"/>
    protected static bool SetNotification(LocalNotification offered, bool breakProcess = true, bool checkTypeConstraints = true) =>
        LocalNotificationController.Instance.SetNotification(offered, breakProcess, checkTypeConstraints);
}
