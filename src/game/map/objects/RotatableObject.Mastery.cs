namespace Wendmoor.Map;

// Its craft. Kinds say what they can master, report each piece of work, and write what the mastery tells of itself behind their own text.
public partial class RotatableObject
{
    /// <summary>What it has mastered so far; null for what has no craft.</summary>
    public MasterableProperties? masterableProperties { get; private set; }

    /// <summary>Called once, as soon as its type is known.</summary>
    protected virtual MasterableProperties? SetupMasterableProperties() => null;

    /// <summary>Seconds until so many more pieces of work are done; <see cref="int.MaxValue"/> when there isn't work enough to tell.</summary>
    public virtual int CalcTimeToMastershipUpgrade(int work) => int.MaxValue;

    /// <summary>Seconds until its next level, with what it has to do now.</summary>
    public int CalcTimeToMastershipUpgrade() => masterableProperties is { Levels: > 0 } own && MasterableProperties.HasBegun && !own.IsMaxed()
        ? CalcTimeToMastershipUpgrade(own.MasteryGoal - own.MasteryProgress) : int.MaxValue;
}
