namespace Wendmoor.Saving;

/// <summary>Prevents damage in one part of a saved record from affecting the rest.</summary>
public static class SafeParsing
{
    /// <summary>
    /// Runs code that reads part of a record. If it fails because the text is damaged, the problem is logged, and everything that has already
    /// been read is kept.
    /// </summary>
    public static void ParseOrLog(string text, Action parse)
    {
        try { parse(); }
        catch (Exception exception) when (exception is FormatException or OverflowException or ArgumentException or IndexOutOfRangeException
            or KeyNotFoundException or InvalidOperationException or NullReferenceException)
        {
            Log.Warning($"\"{text}\" can't be read completely: {exception.Message}");
        }
    }
}
