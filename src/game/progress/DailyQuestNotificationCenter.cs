namespace Wendmoor.Progress;

/// <summary>Notifies the daily tasks of what players do. This also works during visits, because some tasks are done in other players' hospitals.</summary>
public sealed class DailyQuestNotificationCenter
{
    static readonly PerRun<DailyQuestNotificationCenter> current = new(() => new());

    public static DailyQuestNotificationCenter Instance => current.Value;

    public readonly Notifier<DailyQuestProgressEventArgs> dailyQuestTaskUpdate = new();

    public static void UnsuscribeAllNotification() => current.Set(new());

    public sealed class Notifier<T>() : ProgressNotifier<T>(countsWhileVisiting: true) where T : BaseNotificationEventArgs
    {
        /// <summary>
        /// Raised when there are new tasks. Actions that count only once for each task, such as reading about a doctor, can then count again.
        /// </summary>
        public event Action? DailyQuestUpdate;

        public void InvokeUpdate() => Listeners.Notify(DailyQuestUpdate);
    }
}

/// <param name="roomTag">The tag of the doctor's room, for <see cref="DailyTask.DailyTaskType.CurePatientsForGivenDoctor"/>.</param>
public sealed class DailyQuestProgressEventArgs(int amount, DailyTask.DailyTaskType taskType, string roomTag = "", string? message = null)
    : BaseNotificationEventArgs(message)
{
    public readonly int amount = amount;
    public readonly DailyTask.DailyTaskType taskType = taskType;
    public readonly string roomTag = roomTag;
}
