namespace Wendmoor.Platform.Storage;

/// <summary>
/// A cloud table: its keys and, where it has one, its index, which orders the items of one hash key in another way.
/// A key is text ('S') or a whole number ('N').
/// </summary>
public sealed record TableInfo(string Name, string Hash, string? Range = null, char RangeType = 'S',
    string? Index = null, string? IndexRange = null, char IndexRangeType = 'N');
