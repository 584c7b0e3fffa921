namespace Wendmoor.Goals;

/// <summary>
/// The kinds of goals. For some of them, the game remembers recent random choices, so that the random lists vary. The names of the values are
/// saved.
/// </summary>
public enum ObjectiveGeneratorDataType
{
    Default = 0, BuildRotatable = 1, RenovateSpecial = 2, ExpandArea = 3, CurePatientSingleDoctorRoom = 4, CurePatientAnyDoctorRoom = 5, CureKid = 6,
    CurePatientHospitalRoomWithDisease = 7, CureAnyPatientHospitalRoom = 8, CurePatientHospitalRoomWithGender = 9, CurePatientHospitalRoomWithBloodType = 10,
    CurePatientHospitalRoomWithPlant = 11, CureVIP = 12, CurePatientHospitalRoomWithBacteria = 13, DiagnosePatientWithSingleMachine = 14,
    DiagnosePatientWithAnyMachine = 15, LevelUp = 16, TreatmentHelpRequest = 17,
}

/// <summary>Holds and saves the player's goals. Also remembers earlier random choices, so that the lists vary.</summary>
public sealed class ObjectivesSynchronizer
{
    /// <summary>The level from which random lists are used. The <see cref="ObjectivesCounter"/> of the first random list is this number plus 1.</summary>
    public const int FirstLevelWithRandomLists = 10;

    readonly List<Objective> objectives = [];
    readonly OrderedDictionary<ObjectiveGeneratorDataType, ObjectiveGeneratorData> generatorData = [];

    /// <summary>
    /// Whether the player's level is high enough for an endless series of random lists of goals. At lower levels, there is at most one list for
    /// each level.
    /// </summary>
    public static bool IsTODOsActive => Game.Instance.gameState().GetHospitalLevel() >= FirstLevelWithRandomLists;

    /// <summary>
    /// The stage at which a new room, machine or building counts towards a goal: at low levels when construction begins, and at higher levels
    /// when it is unwrapped.
    /// </summary>
    internal static ObjectiveRotatableEventArgs.EventType CountedBuildStage =>
        IsTODOsActive ? ObjectiveRotatableEventArgs.EventType.Unwrap : ObjectiveRotatableEventArgs.EventType.StartBuilding;

    public IReadOnlyList<Objective> Objectives => objectives;

    /// <summary>
    /// The number of the current list of goals. If the list belongs to a level, this is the level. The amounts and rewards of random goals depend
    /// on this number.
    /// </summary>
    public int ObjectivesCounter { get; set => field = Math.Max(value, 0); }

    /// <summary>Whether the current goals were drawn at random.</summary>
    public bool IsDynamicObjective { get; private set; }

    /// <summary>Whether the player has looked at the goals since one of them was reached or a new level replaced them.</summary>
    public bool RewardSeen
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Listeners.Notify(RewardSeenChanged);
        }
    } = true;

    public event Action? RewardSeenChanged;

    public bool ObjectivesSet => objectives.Count > 0;
    public bool ObjectivesCompleted => ObjectivesSet && objectives.TrueForAll(static goal => goal.IsCompleted);
    public bool ObjectivesCompletedAndClaimed => objectives.TrueForAll(static goal => goal.IsCompleted && goal.Reward.Claimed);

    /// <summary>Raised when the list has been replaced or loaded.</summary>
    public event Action? ListChanged;

    public event Action<Objective>? GoalProgressed, GoalReached;

    internal void NotifyProgress(Objective goal)
    {
        Listeners.Notify(GoalProgressed, goal);
        if (!goal.IsCompleted || !objectives.Contains(goal)) return;
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.DailyQuest);
        Listeners.Notify(GoalReached, goal);
    }

    /// <returns>False if the new list is empty. The old list is removed in either case.</returns>
    public bool SetObjectives(IReadOnlyCollection<Objective> goals, bool isDynamic)
    {
        RemoveGoals();
        if (goals.Count > 0)
        {
            IsDynamicObjective = isDynamic;
            ObjectivesCounter = isDynamic ? ObjectivesCounter + 1 : Game.Instance.gameState().GetHospitalLevel();
            AddGoals(goals);
        }
        Listeners.Notify(ListChanged);
        return ObjectivesSet;
    }

    void AddGoals(IEnumerable<Objective> goals)
    {
        objectives.AddRange(goals);
        foreach (var goal in objectives) goal.AddListener();
    }

    void RemoveGoals()
    {
        Deinitialize();
        objectives.Clear();
    }

    /// <summary>Stops counting the progress of the goals.</summary>
    public void Deinitialize()
    {
        foreach (var goal in objectives) goal.RemoveListener();
    }

    // Avoiding repetition -------------------------------------------------------------------------------------------------

    ObjectiveGeneratorData GetOrAddGeneratorData(ObjectiveGeneratorDataType kind)
    {
        if (!generatorData.TryGetValue(kind, out var data)) generatorData[kind] = data = new();
        return data;
    }

    /// <summary>
    /// Picks a candidate at random, or returns null if there are none. Recent picks are excluded if there are more than <paramref name="maxCountWithRepeats"/>
    /// candidates.
    /// </summary>
    internal string? PickAvoidingRepeats(ObjectiveGeneratorDataType kind, List<string> candidates, int maxCountWithRepeats)
    {
        if (candidates.Count > maxCountWithRepeats && generatorData.TryGetValue(kind, out var data)) candidates.RemoveAll(data.CheckParamExist);
        if (candidates.Count == 0) return null;
        var picked = candidates[BaseGameState.RandomNumber(candidates.Count)];
        GetOrAddGeneratorData(kind).UpdateParam(picked);
        return picked;
    }

    /// <summary>
    /// Returns whether the new list of goals may contain a rare kind of goal. This is true for about one in every <paramref name="interval"/>
    /// lists.
    /// </summary>
    internal bool CanAppearNow(ObjectiveGeneratorDataType kind, int interval)
    {
        var position = ObjectivesCounter % interval;
        var isTurn = generatorData.TryGetValue(kind, out var data) && data.Trigger == position;
        if (position == 0) GetOrAddGeneratorData(kind).Trigger = BaseGameState.RandomNumber(interval);
        return isTurn;
    }

    // Saving --------------------------------------------------------------------------------------------------------------

    // "12#True#LevelUpObjective!0!0!1!Coin^40^False?...#LevelUp@3!^^?CurePatientSingleDoctorRoom@0!BlueDoc^GreenDoc^#False" contains the number
    // of the list, whether it was drawn at random, its goals, what is remembered about each kind of goal, and whether the player has looked at
    // the goals.
    public string SaveToString() => !ObjectivesSet ? "" : SaveText.Join('#',
        Checkers.CheckedAmount(ObjectivesCounter, 0, int.MaxValue, "Objectives currentObjectivesLevel: "), IsDynamicObjective,
        string.Join('?', objectives.Select(static goal => goal.SaveToString())),
        string.Join('?', generatorData.Select(static kind => $"{kind.Key}@{kind.Value.SaveToString()}")), RewardSeen);

    public void LoadFromString(string? saveString)
    {
        RemoveGoals();
        generatorData.Clear();
        ObjectivesCounter = 0;
        IsDynamicObjective = false;
        RewardSeen = true;
        if (saveString?.Split('#') is [var counter, var isDynamic, var goals, .. var rest] && SaveText.TryParse(counter, out int number)
            && bool.TryParse(isDynamic, out var wasDrawn))
        {
            ObjectivesCounter = number;
            IsDynamicObjective = wasDrawn;
            foreach (var item in SplitItems(rest.ElementAtOrDefault(0)))
                if (item.Split('@') is [var kind, var text] && SaveText.TryParse(kind, out ObjectiveGeneratorDataType dataType)
                    && ObjectiveGeneratorData.Read(text) is { } data)
                    generatorData[dataType] = data;
                else Log.Warning($"Level goals: cannot read \"{item}\"; later lists may repeat themselves.");
            RewardSeen = !bool.TryParse(rest.ElementAtOrDefault(1), out var isSeen) || isSeen;
            AddGoals(SplitItems(goals).Select(goal => Objective.Read(goal, this)).OfType<Objective>());
        }
        else if (!string.IsNullOrEmpty(saveString)) Log.Warning($"Level goals: cannot read \"{saveString}\"; the player gets new ones.");
        Listeners.Notify(ListChanged);

        static string[] SplitItems(string? text) => string.IsNullOrEmpty(text) ? [] : text.Split('?');
    }
}

/// <summary>What the game remembers about one kind of goal, so that the random lists vary.</summary>
public sealed class ObjectiveGeneratorData
{
    const int MaxParams = 3;

    readonly string[] lastParams = ["", "", ""];

    /// <summary>
    /// For a rare kind of goal, a number that determines which lists may contain it. See <see cref="ObjectivesSynchronizer.CanAppearNow"/>.
    /// </summary>
    public int Trigger { get; set => field = Math.Max(value, 0); }

    public bool CheckParamExist(string param) => lastParams.Contains(param);

    /// <summary>Remembers a random pick, such as an illness, and forgets the oldest pick if there are too many.</summary>
    public void UpdateParam(string param)
    {
        if (CheckParamExist(param)) return;
        var index = Array.IndexOf(lastParams, "");
        if (index < 0)
        {
            index = MaxParams - 1;
            Array.Copy(lastParams, 1, lastParams, 0, index);
        }
        lastParams[index] = param;
    }

    // Example: "0!BlueDoc^GreenDoc^" contains the value of Trigger and the values that were drawn last.
    public string SaveToString() =>
        SaveText.Join('!', Checkers.CheckedAmount(Trigger, 0, int.MaxValue, "ObjectiveGeneratorData lastCounterId: "), string.Join('^', lastParams));

    public static ObjectiveGeneratorData? Read(string text)
    {
        if (text.Split('!') is not [var trigger, .. var rest] || !SaveText.TryParse(trigger, out int triggerValue)) return null;
        var data = new ObjectiveGeneratorData { Trigger = triggerValue };
        foreach (var param in (rest.FirstOrDefault() ?? "").Split('^', StringSplitOptions.RemoveEmptyEntries)) data.UpdateParam(param);
        return data;
    }
}
