namespace Wendmoor.Goals;

/// <summary>
/// A goal on the player's list, either defined for a level in the settings or drawn at random. Subclasses subscribe to the notifications of
/// <see cref="ObjectiveNotificationCenter"/> that count towards the goal.
/// </summary>
public abstract class Objective(ObjectivesSynchronizer list)
{
    static readonly Dictionary<string, Func<ObjectivesSynchronizer, Objective>> factories = new()
    {
        // Saves contain the names of these classes, so saved goals would be lost if a class were renamed.
        [nameof(BuildRotatableObjective)] = static list => new BuildRotatableObjective(list),
        [nameof(CurePatientDoctorRoomObjective)] = static list => new CurePatientDoctorRoomObjective(list),
        [nameof(CurePatientHospitalRoomObjective)] = static list => new CurePatientHospitalRoomObjective(list),
        [nameof(DiagnosePatientObjective)] = static list => new DiagnosePatientObjective(list),
        [nameof(ExpandAreaObjective)] = static list => new ExpandAreaObjective(list),
        [nameof(RenovateSpecialObjective)] = static list => new RenovateSpecialObjective(list),
        [nameof(LevelUpObjective)] = static list => new LevelUpObjective(list),
        [nameof(TreatmentHelpRequestObjective)] = static list => new TreatmentHelpRequestObjective(list),
    };

    protected ObjectivesSynchronizer GoalList => list;

    protected static int Level => Game.Instance.gameState().GetHospitalLevel();

    public int Progress { get; private set; }

    /// <summary>The progress that was last shown in the panel.</summary>
    public int ProgressUI { get; private set; }

    /// <summary>The amount that has to be reached.</summary>
    public int ProgressObjective { get; private set; } = 1;

    public bool IsCompleted => Progress >= ProgressObjective;
    public DefaultObjectiveReward Reward { get; private set; } = null!;

    public bool IsRewardWaiting => IsCompleted && !Reward.Claimed;

    public void RefreshProgressUI() => ProgressUI = Progress;

    protected void UpdateObjective(int value)
    {
        if (IsCompleted || value <= 0) return;
        Progress = (int)Math.Min((long)Progress + value, ProgressObjective);
        list.NotifyProgress(this);
    }

    public void CompleteGoal()
    {
        if (IsCompleted) return;
        Progress = ProgressObjective;
        list.NotifyProgress(this);
    }

    // Reports -------------------------------------------------------------------------------------------------------------

    Action? unsubscribe;

    public void AddListener()
    {
        RemoveListener();
        SubscribeToReports();
    }

    public void RemoveListener()
    {
        Listeners.Notify(unsubscribe);
        unsubscribe = null;
    }

    protected void Subscribe<T>(ProgressNotifier<T> notifier, Action<T> handler) where T : BaseNotificationEventArgs
    {
        notifier.Notification += handler;
        unsubscribe += () => notifier.Notification -= handler;
    }

    // Defined by each kind of goal ----------------------------------------------------------------------------------------

    /// <summary>Calls <see cref="Subscribe"/> for each kind of notification that may count towards the goal.</summary>
    protected abstract void SubscribeToReports();

    /// <summary>Returns a short text that says what has to be done.</summary>
    public abstract string GetDescription();

    /// <summary>Returns the text that explains the goal in <see cref="ObjectivesInfoPopup"/>.</summary>
    public abstract string GetInfoDescription();

    public virtual string GetObjectiveNameForAnalitics() => GetType().Name;

    /// <summary>Parameters that not every kind of goal has, such as the tag of a room.</summary>
    protected virtual IEnumerable<object?> Parameters => [];

    /// <summary>
    /// Reads the parameters that only this kind of goal has. Returns false if they aren't valid, for example because there is no such room.
    /// </summary>
    protected virtual bool TryReadParameters(string[] parameters) => true;

    /// <summary>Whether there is nothing left to do for the goal, for example because the room already exists.</summary>
    protected virtual bool IsAlreadyReached => false;

    /// <summary>
    /// Called when the hospital has been loaded. Completes goals that can't make any more progress, for example because there is no land left to
    /// buy.
    /// </summary>
    public virtual void ValidateGoal() { }

    /// <summary>Chooses the parameters for a random goal of this kind.</summary>
    /// <returns>The amount that has to be reached, or null if no goal of this kind is possible at the moment.</returns>
    protected virtual int? PickParametersAndAmount() => null;

    // Creating goals ------------------------------------------------------------------------------------------------------

    /// <summary>Creates a goal from its definition in the settings. Returns null if the definition isn't valid.</summary>
    public static Objective? Create(ObjectiveData definition, ObjectivesSynchronizer list)
    {
        if (DefaultObjectiveReward.Parse(definition.Reward) is { } reward
            && factories.GetValueOrDefault(definition.Type)?.Invoke(list) is { } goal && goal.TryReadParameters(definition.OtherParameters))
            return goal.SetUp(definition.Progress, reward);
        Log.Warning($"The goals of level {definition.Level}: \"{definition.Type}\" can't be created from its definition and is left out.");
        return null;
    }

    /// <summary>Turns this object into a random goal. Returns false if no goal of its kind is possible at the moment.</summary>
    public bool InitWithRandom()
    {
        if (PickParametersAndAmount() is not { } amount) return false;
        SetUp(amount, new DefaultObjectiveReward(ResourceType.Coin, AlgorithmHolder.GetObjectiveRewardAmount(list.ObjectivesCounter)));
        return true;
    }

    Objective SetUp(int amount, DefaultObjectiveReward reward)
    {
        ProgressObjective = Math.Max(amount, 1);
        Reward = reward;
        Progress = 0;
        ProgressUI = 0;
        if (IsAlreadyReached) Progress = ProgressObjective;
        return this;
    }

    // "CurePatientDoctorRoomObjective!3!2!12!Coin^40^False!SingleRoom!BlueDoc" means that three of twelve patients have been cured, and that the
    // panel has shown two of them.
    public string SaveToString() => SaveText.Join('!',
    [
        GetType().Name, CheckAmount(Progress, "progressCounter"), CheckAmount(ProgressUI, "uiProgressCounter"),
        CheckAmount(ProgressObjective, "progressGoal"), Reward.SaveToString(), .. Parameters,
    ]);

    static int CheckAmount(int value, string counterName) => Checkers.CheckedAmount(value, 0, int.MaxValue, $"Objective {counterName}: ");

    public static Objective? Read(string text, ObjectivesSynchronizer list)
    {
        if (text.Split('!') is [var kind, var progressText, var shownText, var requiredText, var rewardText, .. var parameters]
            && factories.GetValueOrDefault(kind)?.Invoke(list) is { } goal
            && SaveText.TryParse(progressText, out int progress) && SaveText.TryParse(shownText, out int shownProgress)
            && SaveText.TryParse(requiredText, out int requiredAmount)
            && DefaultObjectiveReward.Parse(rewardText) is { } reward && goal.TryReadParameters(parameters))
        {
            goal.ProgressObjective = Math.Max(requiredAmount, 1);
            goal.Reward = reward;
            goal.Progress = Math.Clamp(progress, 0, goal.ProgressObjective);
            goal.ProgressUI = Math.Clamp(shownProgress, 0, goal.Progress);
            return goal;
        }
        Log.Warning($"Level goals: cannot read \"{text}\"; it is left out of the list.");
        return null;
    }
}
