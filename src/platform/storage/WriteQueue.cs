namespace Wendmoor.Platform.Storage;

/// <summary>
/// Runs tasks that write to the disk. They run in the background, strictly one after another. In a reproducible run, such as an automated play,
/// they run on the main thread instead. If a task fails, the others aren't affected.
/// </summary>
public sealed class WriteQueue
{
    readonly Queue<Task> pendingTasks = [];
    Task lastTask = Task.CompletedTask;

    public bool IsBusy => !lastTask.IsCompleted;

    public Task Add(Action work)
    {
        if (Engine.Current.IsDeterministic)
        {
            pendingTasks.Enqueue(lastTask = new Task(work, TaskCreationOptions.RunContinuationsAsynchronously));
            Engine.Current.DelaySimulator.RunNowOrLater(RunNext);
        }
        else lastTask = lastTask.ContinueWith(_ => work(), CancellationToken.None, TaskContinuationOptions.None, TaskScheduler.Default);
        Engine.Current.DelayExitUntilDone(lastTask);
        return lastTask;
    }

    public void FinishAll()
    {
        while (pendingTasks.Count > 0) RunNext();
        // A failure is ignored here, because the code that added the task learns of it from the task itself.
        try { lastTask.Wait(); }
        catch (AggregateException) { }
    }

    void RunNext()
    {
        if (pendingTasks.TryDequeue(out var work)) work.RunSynchronously();
    }
}
