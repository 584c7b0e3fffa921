namespace Wendmoor.Goals;

/// <summary>
/// One goal on the player's list. Each kind listens to the reports of <see cref="ObjectiveNotificationCenter"/> that it counts. It is
/// read from the goals of a level or drawn by chance, in both cases with the same few words of its own, which are also saved.
/// </summary>
public abstract class Objective(ObjectivesSynchronizer list)
{
    static readonly Dictionary<string, Func<ObjectivesSynchronizer, Objective>> kinds = new()
    {
        // The names are saved.
        [nameof(BuildRotatableObjective)] = static list => new BuildRotatableObjective(list),
        [nameof(CurePatientDoctorRoomObjective)] = static list => new CurePatientDoctorRoomObjective(list),
        [nameof(CurePatientHospitalRoomObjective)] = static list => new CurePatientHospitalRoomObjective(list),
        [nameof(DiagnosePatientObjective)] = static list => new DiagnosePatientObjective(list),
        [nameof(ExpandAreaObjective)] = static list => new ExpandAreaObjective(list),
        [nameof(RenovateSpecialObjective)] = static list => new RenovateSpecialObjective(list),
        [nameof(LevelUpObjective)] = static list => new LevelUpObjective(list),
        [nameof(TreatmentHelpRequestObjective)] = static list => new TreatmentHelpRequestObjective(list),
    };

    /// <summary>The list that it is or will be on.</summary>
    protected ObjectivesSynchronizer List => list;

    protected static int Level => Game.Instance.gameState().GetHospitalLevel();

    public int Progress { get; private set; }

    /// <summary>The progress that the panel has last shown; it catches up when the player looks.</summary>
    public int ProgressUI { get; private set; }

    /// <summary>So much is to be done.</summary>
    public int ProgressObjective { get; private set; } = 1;

    public bool IsCompleted => Progress >= ProgressObjective;
    public DefaultObjectiveReward Reward { get; private set; } = null!;

    /// <summary>Reached, and its reward still waits.</summary>
    public bool IsRewardWaiting => IsCompleted && !Reward.Claimed;

    public void RefreshProgressUI() => ProgressUI = Progress;

    protected void UpdateObjective(int value)
    {
        if (IsCompleted || value <= 0) return;
        Progress = (int)Math.Min((long)Progress + value, ProgressObjective);
        list.Tell(this);
    }

    public void CompleteGoal()
    {
        if (IsCompleted) return;
        Progress = ProgressObjective;
        list.Tell(this);
    }

    // What it hears -------------------------------------------------------------------------------------------------------

    Action? deafen;

    public void AddListener()
    {
        RemoveListener();
        Listen();
    }

    public void RemoveListener()
    {
        Listeners.Tell(deafen);
        deafen = null;
    }

    protected void Hear<T>(ProgressNotifier<T> reports, Action<T> count) where T : BaseNotificationEventArgs
    {
        reports.Notification += count;
        deafen += () => reports.Notification -= count;
    }

    // What each kind says -------------------------------------------------------------------------------------------------

    /// <summary>Calls <see cref="Hear"/> for each report that may count.</summary>
    protected abstract void Listen();

    /// <summary>What to do and where, in a few words.</summary>
    public abstract string GetDescription();

    /// <summary>The same in a sentence that names the amount.</summary>
    public abstract string GetInfoDescription();

    public virtual string GetObjectiveNameForAnalitics() => GetType().Name;

    /// <summary>Its own words, as the tag of a room.</summary>
    protected virtual IEnumerable<object?> Own => [];

    /// <summary>Takes them in; false for words that name no such goal.</summary>
    protected virtual bool ReadOwn(string[] own) => true;

    /// <summary>Whoever gets the goal has done it already, as when the room stands.</summary>
    protected virtual bool IsDoneAlready => false;

    /// <summary>Looks, once the hospital stands, whether it can still be reached.</summary>
    public virtual void ValidateGoal() { }

    /// <summary>Thinks of one that the hospital offers now.</summary>
    /// <returns>So much is to be done; null when there is none.</returns>
    protected virtual int? Draw() => null;

    // Where it comes from -------------------------------------------------------------------------------------------------

    /// <summary>A goal that somebody has written down.</summary>
    public static Objective? Of(ObjectiveData entry, ObjectivesSynchronizer list)
    {
        if (DefaultObjectiveReward.Parse(entry.Reward) is { } reward
            && kinds.GetValueOrDefault(entry.Type)?.Invoke(list) is { } goal && goal.ReadOwn(entry.OtherParameters))
            return goal.With(entry.Progress, reward);
        Log.Warning($"The goals of level {entry.Level}: \"{entry.Type}\" cannot be made of what is written there; the others are.");
        return null;
    }

    /// <summary>Becomes a goal of chance, if there is one of its kind now.</summary>
    public bool InitWithRandom()
    {
        if (Draw() is not { } amount) return false;
        With(amount, new DefaultObjectiveReward(ResourceType.Coin, AlgorithmHolder.GetObjectiveRewardAmount(list.ObjectivesCounter)));
        return true;
    }

    Objective With(int amount, DefaultObjectiveReward reward)
    {
        (ProgressObjective, Reward, Progress, ProgressUI) = (Math.Max(amount, 1), reward, 0, 0);
        if (IsDoneAlready) Progress = ProgressObjective;
        return this;
    }

    // "CurePatientDoctorRoomObjective!3!2!12!Coin^40^False!SingleRoom!BlueDoc": three of twelve patients, of whom the panel has shown two.
    public string SaveToString() => SaveText.Join('!',
    [
        GetType().Name, Checked(Progress, "progressCounter"), Checked(ProgressUI, "uiProgressCounter"),
        Checked(ProgressObjective, "progressGoal"), Reward.SaveToString(), .. Own,
    ]);

    static int Checked(int value, string what) => Checkers.CheckedAmount(value, 0, int.MaxValue, $"Objective {what}: ");

    /// <summary>Null for a text that names no goal.</summary>
    public static Objective? Read(string text, ObjectivesSynchronizer list)
    {
        if (text.Split('!') is [var kind, var progress, var shown, var wanted, var reward, .. var own]
            && kinds.GetValueOrDefault(kind)?.Invoke(list) is { } goal
            && SaveText.Read(progress, out int done) && SaveText.Read(shown, out int seen) && SaveText.Read(wanted, out int all)
            && DefaultObjectiveReward.Parse(reward) is { } paid && goal.ReadOwn(own))
        {
            (goal.ProgressObjective, goal.Reward) = (Math.Max(all, 1), paid);
            goal.Progress = Math.Clamp(done, 0, goal.ProgressObjective);
            goal.ProgressUI = Math.Clamp(seen, 0, goal.Progress);
            return goal;
        }
        Log.Warning($"Level goals: cannot read \"{text}\"; the list goes on without it.");
        return null;
    }
}
