using static Wendmoor.Balance.BaseGiftableResourceFactory;

namespace Wendmoor.TownEvents;

/// <summary>
/// The player's progress in one of the town's weekly events. The subclasses define what counts, such as curing a patient. Each contribution earns
/// a small reward, and each goal that is reached earns a larger one.
/// </summary>
public abstract class GlobalEvent
{
    /// <summary>Functions that create an event of each kind. The keys are the class names with which saved events begin.</summary>
    static readonly Dictionary<string, Func<GlobalEvent>> factories = new()
    {
        [nameof(CollectOnMapActivityGlobalEvent)] = static () => new CollectOnMapActivityGlobalEvent(),
        [nameof(CurePatientActivityGlobalEvent)] = static () => new CurePatientActivityGlobalEvent(),
        [nameof(DecorationContributeGlobalEvent)] = static () => new DecorationContributeGlobalEvent(),
        [nameof(MedicineContributeGlobalEvent)] = static () => new MedicineContributeGlobalEvent(),
    };

    int[] goalSizes = [];

    public string id { get; private set; } = "";
    public int minLevel { get; private set; }

    /// <summary>The number of units that the player has contributed so far.</summary>
    public int personalProgress { get; private set; }

    /// <summary>The number of goals for which the player has already been rewarded.</summary>
    public int personalGoal { get; private set; }

    public List<GlobalEventRewardModel> personalGoalsReward { get; private set; } = [];

    /// <summary>The rewards for each contributed unit, with one list for each goal.</summary>
    public List<List<GlobalEventRewardModel>> contributionRewards { get; private set; } = [];

    /// <summary>The four prizes for the ranking, beginning with the best.</summary>
    public GlobalEventRewardModel[] PrizesForRanking { get; private set; } = [];

    public abstract GlobalEventType eventType { get; }

    public GlobalEventExtras eventExtras { get; init; }

    // Creation ------------------------------------------------------------------------------------------------------------

    /// <summary>Creates an event from its entry in the calendar. Returns null if there is no entry or if it is invalid.</summary>
    public static GlobalEvent? Create(GlobalEventData? data)
    {
        if (data is null || factories.GetValueOrDefault(data.Type.ToString())?.Invoke() is not { } globalEvent) return null;
        if (globalEvent.Init(data)) return globalEvent;
        Log.Error($"The town's event {data.Id} is left out: its entry in the calendar is incomplete or has a goal below 1.");
        return null;
    }

    protected virtual bool Init(GlobalEventData data)
    {
        id = data.Id;
        minLevel = data.MinLevel;
        UpdateGoals(data);
        var areRewardsValid = true;
        GlobalEventRewardModel Read(string text)
        {
            areRewardsValid &= GlobalEventRewardModel.TryParse(text, out var model);
            return model;
        }
        PrizesForRanking = [.. data.PrizesForRanking.Select(Read)];
        personalGoalsReward = [.. data.PersonalGoalsRewards.Select(Read)];
        contributionRewards = [.. data.ContributionRewards.Select(texts => texts.Select(Read).ToList())];
        return areRewardsValid && goalSizes.Length > 0 && goalSizes.All(static size => size > 0);
    }

    /// <summary>Copies the sizes of the goals from the calendar, because they aren't saved.</summary>
    public virtual void UpdateGoals(GlobalEventData data) => goalSizes = [.. data.PersonalGoals];

    // The record ----------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Returns the text to save, such as
    /// "CurePatientActivityGlobalEvent;GE_...;8;40;2;{prize^prize^prize^prize};[goal%goal];&lt;coins%exp^coins%exp&gt;;HealPatientInDoctorRoom;AnyDoc".
    /// The part after the angle brackets depends on the subclass.
    /// </summary>
    public string SaveToString() => SaveText.Join(';', GetType().Name, id, minLevel,
        Checkers.CheckedAmount(personalProgress, 0, int.MaxValue, "ActivityGlobalEvent progress: "),
        Checkers.CheckedAmount(personalGoal, 0, int.MaxValue, "ActivityGlobalEvent goal: "),
        $"{{{Join('^', PrizesForRanking)}}}", $"[{Join('%', personalGoalsReward)}]",
        $"<{string.Join('^', contributionRewards.Select(static list => Join('%', list)))}>", SavedDetails);

    static string Join(char separator, IEnumerable<GlobalEventRewardModel> rewards) =>
        string.Join(separator, rewards.Select(static reward => reward.SaveToString()));

    /// <summary>Restores an event from its saved text; returns null if the text can't be read.</summary>
    public static GlobalEvent? LoadFromString(string text)
    {
        var head = text.Split('{')[0].Split(';');
        if (head is not [var kind, { Length: > 0 } id, var level, var progress, var goal, ..]
            || factories.GetValueOrDefault(kind)?.Invoke() is not { } globalEvent
            || !SaveText.TryParse(progress, out int units) || !SaveText.TryParse(goal, out int rewardedGoals)) return null;
        _ = SaveText.TryParse(level, out int minLevel);
        globalEvent.id = id;
        globalEvent.minLevel = minLevel;
        globalEvent.personalProgress = Math.Max(0, units);
        globalEvent.personalGoal = Math.Max(0, rewardedGoals);
        globalEvent.PrizesForRanking = [.. GetTextBetween('{', '}').Split('^').Select(GlobalEventRewardModel.Parse)];
        globalEvent.personalGoalsReward = ReadRewards(GetTextBetween('[', ']'));
        globalEvent.contributionRewards = [.. GetTextBetween('<', '>').Split('^').Select(ReadRewards)];
        return globalEvent.ReadDetails(text[(text.IndexOf('>') + 1)..].TrimStart(';').Split(';')) ? globalEvent : null;

        string GetTextBetween(char open, char close) =>
            text.IndexOf(open) is >= 0 and var from && text.IndexOf(close, from) is >= 0 and var to ? text[(from + 1)..to] : "";
        static List<GlobalEventRewardModel> ReadRewards(string list) =>
            [.. list.Split('%', StringSplitOptions.RemoveEmptyEntries).Select(GlobalEventRewardModel.Parse)];
    }

    /// <summary>The last part of the saved text.</summary>
    protected abstract string SavedDetails { get; }
    protected abstract bool ReadDetails(string[] parts);

    // Goals ---------------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Returns how many goals are reached with this progress, and how much of it counts towards the next one. The last goal can be reached any
    /// number of times.
    /// </summary>
    (int ReachedGoals, int GoalProgress) SplitProgress(int progress)
    {
        if (goalSizes.Length == 0) return (0, 0);
        var reachedGoals = 0;
        var remaining = progress;
        while (reachedGoals < goalSizes.Length && remaining >= goalSizes[reachedGoals]) remaining -= goalSizes[reachedGoals++];
        return reachedGoals < goalSizes.Length ? (reachedGoals, remaining) : (reachedGoals + remaining / goalSizes[^1], remaining % goalSizes[^1]);
    }

    public int GetCurrentGoalID() => SplitProgress(personalProgress).ReachedGoals;
    public int GetCurrentGoalProgress() => SplitProgress(personalProgress).GoalProgress;
    public int GetCurrentGoalMax() => goalSizes.Length == 0 ? int.MaxValue : GetClamped(goalSizes, GetCurrentGoalID());

    /// <summary>Returns the total number of units needed to reach the goal with this index.</summary>
    public int GetRequiredTotal(int goalIndex) =>
        (int)Math.Min(int.MaxValue, Enumerable.Range(0, goalIndex + 1).Sum(index => (long)GetClamped(goalSizes, index)));

    public GlobalEventRewardModel? GetGoalReward(int goalIndex) => personalGoalsReward.Count > 0 ? GetClamped(personalGoalsReward, goalIndex) : null;

    /// <summary>Returns how many coins and how much experience the player would get for contributing this many more units.</summary>
    public (int Coins, int Experience) GetContributionReward(int units)
    {
        int coins = 0, experience = 0;
        for (var unit = 1; unit <= units && contributionRewards.Count > 0; unit++)
        {
            var rewards = GetClamped(contributionRewards, SplitProgress(personalProgress + unit).ReachedGoals);
            coins += GetLastAmount(rewards, BaseResroucesType.coin);
            experience += GetLastAmount(rewards, BaseResroucesType.exp);
        }
        return (coins, experience);

        static int GetLastAmount(List<GlobalEventRewardModel> rewards, BaseResroucesType kind) =>
            rewards.FindLast(reward => reward.GetAmountOf(kind) > 0)?.GetAmountOf(kind) ?? 0;
    }

    static T GetClamped<T>(IReadOnlyList<T> list, int index) => list[Math.Clamp(index, 0, list.Count - 1)];

    // Counting ------------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Adds contributions to the player's progress and gives the rewards for them. If the event collects medicines or decorations, these are
    /// taken from the player first. Everything happens in one step of the game, so that it is saved together.
    /// </summary>
    /// <returns>The rewards of the goals that were reached.</returns>
    internal IReadOnlyList<GlobalEventRewardModel> AddPersonalProgress(int amount)
    {
        var goalRewards = new List<GlobalEventRewardModel>();
        if (goalSizes.Length == 0 || amount < 1 || amount > int.MaxValue - personalProgress) return goalRewards;
        if (!TryTakeItems(amount)) return goalRewards;
        var contributionReward = GetContributionReward(amount);
        for (var i = 0; i < amount; i++)
        {
            personalProgress++;
            if (CheckPersonalGoalReward() is { } reward) goalRewards.Add(reward);
        }
        CacheManager.SetLastGlobalEventContribution(personalProgress);
        CacheManager.SetPrevGlobalEventId(id);
        foreach (var reward in goalRewards) reward.CollectReward(updateCounterInstant: false, spawnParticle: true);
        var player = Game.Instance.gameState();
        player.Give(new Gift(ResourceType.Coin, contributionReward.Coins), EconomySource.GlobalEventContribution);
        player.Give(new Gift(ResourceType.Exp, contributionReward.Experience), EconomySource.GlobalEventContribution);
        return goalRewards;
    }

    GlobalEventRewardModel? CheckPersonalGoalReward()
    {
        var current = GetCurrentGoalID();
        if (personalGoal >= current) return null;
        var reward = GetGoalReward(personalGoal);
        personalGoal = current;
        return reward;
    }

    /// <summary>
    /// If the event collects medicines or decorations, takes them from the player. Returns false if the player doesn't have enough of them.
    /// </summary>
    protected virtual bool TryTakeItems(int amount) => true;
}
