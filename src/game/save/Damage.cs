namespace Wendmoor.Saving;

/// <summary>Keeps damage in one part of a record from affecting the rest.</summary>
public static class Damage
{
    /// <summary>Runs a reader. If it fails, the failure is logged and whatever it has read so far is kept.</summary>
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
