namespace Wendmoor.Tests;

/// <summary>Runs the game's steps until a request has been answered.</summary>
static class Answers
{
    public static void Answer(Task task)
    {
        while (!task.IsCompleted) Engine.Current.Step();
        task.GetAwaiter().GetResult();
    }

    public static T Answer<T>(Task<T> task)
    {
        Answer((Task)task);
        return task.Result;
    }
}
