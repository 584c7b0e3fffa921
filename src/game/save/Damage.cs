namespace Wendmoor.Saving;

/// <summary>Keeps what is wrong with one piece of a record from costing the rest.</summary>
public static class Damage
{
    /// <summary>Runs a reader. What it can't read is told to the log; what it has read until then counts.</summary>
    public static void Contain(string text, Action read)
    {
        try { read(); }
        catch (Exception problem) when (problem is FormatException or OverflowException or ArgumentException or IndexOutOfRangeException
            or KeyNotFoundException or InvalidOperationException or NullReferenceException)
        {
            Log.Warning($"\"{text}\" cannot be read whole: {problem.Message}");
        }
    }
}
