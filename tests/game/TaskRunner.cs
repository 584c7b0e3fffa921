namespace Wendmoor.Tests;

/// <summary>Runs the game's steps until a request has been answered.</summary>
static class TaskRunner
{
    public static void WaitFor(Task task)
    {
        while (!task.IsCompleted) Engine.Current.Step();
        task.GetAwaiter().GetResult();
    }

    public static T WaitFor<T>(Task<T> task)
    {
        WaitFor((Task)task);
        return task.Result;
    }
}
