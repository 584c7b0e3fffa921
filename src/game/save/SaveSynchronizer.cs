namespace Wendmoor.Hospital;

/// <summary>Decides when the player's record is saved: at once, or when what has happened weighs enough.</summary>
public sealed class SaveSynchronizer
{
    static readonly PerRun<SaveSynchronizer> Current = new(() => new());

    int savePriority;

    public static SaveSynchronizer Instance => Current.Value;

    /// <summary>Adds one of the <see cref="SavePriorities"/>; possible at any time, also before a hospital is loaded.</summary>
    public void MarkToSave(int priority) => savePriority += priority;

    /// <summary>For what must not be lost: purchases, level-ups, scene changes.</summary>
    public void InstantSave() => SaveGameState();

    public void SaveGameState() => savePriority = 0;
}
