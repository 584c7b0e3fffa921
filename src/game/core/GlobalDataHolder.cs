namespace Wendmoor.Hospital;

/// <summary>Data that one scene passes on to the next.</summary>
public sealed class GlobalDataHolder
{
    static readonly PerRun<GlobalDataHolder> Current = new(() => new());

    public static GlobalDataHolder instance => Current.Value;

    /// <summary>Whether a critical error has stopped the game. The loading screen then tells the player about the error before it continues.</summary>
    public bool IsCriticalErrorOccured { get; set; }
}
