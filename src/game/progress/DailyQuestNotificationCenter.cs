namespace Wendmoor.Progress;

/// <summary>Feeds the daily tasks. Some of them are done in other players' hospitals, so it counts there too.</summary>
public sealed class DailyQuestNotificationCenter
{
    static readonly PerRun<DailyQuestNotificationCenter> current = new(() => new());

    public static DailyQuestNotificationCenter Instance => current.Value;

    public readonly Notifier<DailyQuestProgressEventArgs> dailyQuestTaskUpdate = new();

    /// <summary>Drops every subscription at once.</summary>
    public static void UnsuscribeAllNotification() => current.Set(new());

    public sealed class Notifier<T>() : ProgressNotifier<T>(countsWhileVisiting: true) where T : BaseNotificationEventArgs
    {
        /// <summary>There are new tasks: what counts once for a task counts again.</summary>
        public event Action? DailyQuestUpdate;

        public void InvokeUpdate() => Listeners.Tell(DailyQuestUpdate);
    }
}

/// <param name="roomTag">Only for <see cref="DailyTask.DailyTaskType.CurePatientsForGivenDoctor"/>.</param>
public sealed class DailyQuestProgressEventArgs(int amount, DailyTask.DailyTaskType taskType, string roomTag = "", string? message = null)
    : BaseNotificationEventArgs(message)
{
    public readonly int amount = amount;
    public readonly DailyTask.DailyTaskType taskType = taskType;
    public readonly string roomTag = roomTag;
}
