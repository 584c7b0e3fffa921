namespace Wendmoor.Saving;

/// <summary>Keeps damage in one part of a record from affecting the rest.</summary>
public static class Damage
{
    /// <summary>
    /// Runs code that reads part of a record. If it fails because the text is damaged, this is logged, and everything that was read before is
    /// kept.
    /// </summary>
    public static void Contain(string text, Action read)
    {
        try { read(); }
        catch (Exception problem) when (problem is FormatException or OverflowException or ArgumentException or IndexOutOfRangeException
            or KeyNotFoundException or InvalidOperationException or NullReferenceException)
        {
            Log.Warning($"\"{text}\" can't be read completely: {problem.Message}");
        }
    }
}
