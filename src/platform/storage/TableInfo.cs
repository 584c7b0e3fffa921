using System.Text;

namespace Wendmoor.Platform.Storage;

/// <summary>
/// A cloud table: its keys and, where it has one, its index, which orders the items of one hash key in another way.
/// A key is text ('S') or a whole number ('N').
/// </summary>
public sealed record TableInfo(string Name, string Hash, string? Range = null, char RangeType = 'S',
    string? Index = null, string? IndexRange = null, char IndexRangeType = 'N')
{
    /// <summary>Bytes.</summary>
    public const int LongestHash = 2048, LongestRange = 1024;

    /// <summary>The database refuses a whole request in which one key is none, so whoever takes keys from what others have written asks here first.</summary>
    /// <param name="range">Null where the table has no such key, or isn't asked for it.</param>
    public static bool CanBeKey(string? hash, string? range = null) => IsWithin(hash, LongestHash) && (range is null || IsWithin(range, LongestRange));

    static bool IsWithin(string? key, int bytes) => !string.IsNullOrEmpty(key) && (key.Length <= bytes / 3 || Encoding.UTF8.GetByteCount(key) <= bytes);
}
