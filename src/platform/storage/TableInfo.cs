using System.Text;

namespace Wendmoor.Platform.Storage;

/// <summary>
/// Describes a cloud table by its keys. Some tables also have an index, which sorts the items with the same hash key in a different order. A key
/// is either a string ('S') or a whole number ('N').
/// </summary>
public sealed record TableInfo(string Name, string HashKey, string? RangeKey = null, char RangeKeyType = 'S',
    string? IndexName = null, string? IndexRangeKey = null, char IndexRangeKeyType = 'N')
{
    public const int MaxHashKeyBytes = 2048, MaxRangeKeyBytes = 1024;

    /// <summary>
    /// Whether the values can be used as keys. Check keys that come from other players' data before you use them, because the database rejects a
    /// whole request if one of its keys is invalid.
    /// </summary>
    /// <param name="range">The range key; null if the table doesn't have one, or if only the hash key needs to be checked.</param>
    public static bool CanBeKey(string? hash, string? range = null) =>
        FitsKeyLimit(hash, MaxHashKeyBytes) && (range is null || FitsKeyLimit(range, MaxRangeKeyBytes));

    static bool FitsKeyLimit(string? key, int maxBytes) =>
        !string.IsNullOrEmpty(key) && (key.Length <= maxBytes / 3 || Encoding.UTF8.GetByteCount(key) <= maxBytes);
}
