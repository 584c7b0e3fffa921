namespace Wendmoor.Hospital;

/// <summary>What one scene leaves for the next.</summary>
public sealed class GlobalDataHolder
{
    static readonly PerRun<GlobalDataHolder> Current = new(() => new());

    public static GlobalDataHolder instance => Current.Value;

    /// <summary>The last hospital had to be given up: the loading screen says so before it tries again.</summary>
    public bool IsCriticalErrorOccured { get; set; }
}
