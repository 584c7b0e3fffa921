namespace Wendmoor.Hospital;

/// <summary>The data that one scene passes on to the next.</summary>
public sealed class GlobalDataHolder
{
    static readonly PerRun<GlobalDataHolder> Current = new(() => new());

    public static GlobalDataHolder instance => Current.Value;

    /// <summary>Whether the last hospital had to be abandoned. The loading screen then says so before it tries again.</summary>
    public bool IsCriticalErrorOccured { get; set; }
}
