using static Wendmoor.Balance.BaseGiftableResourceFactory;

namespace Wendmoor.TownEvents;

/// <summary>
/// The player's own share in the town's event of the week. Each subclass defines what counts, and this class gives the rewards: a little for each
/// unit, and a prize for each goal.
/// </summary>
public abstract class GlobalEvent
{
    /// <summary>The subclasses whose names may begin a saved entry.</summary>
    static readonly Dictionary<string, Func<GlobalEvent>> kinds = new()
    {
        [nameof(CollectOnMapActivityGlobalEvent)] = static () => new CollectOnMapActivityGlobalEvent(),
        [nameof(CurePatientActivityGlobalEvent)] = static () => new CurePatientActivityGlobalEvent(),
        [nameof(DecorationContributeGlobalEvent)] = static () => new DecorationContributeGlobalEvent(),
        [nameof(MedicineContributeGlobalEvent)] = static () => new MedicineContributeGlobalEvent(),
    };

    int[] goals = [];

    public string id { get; private set; } = "";
    public int minLevel { get; private set; }

    /// <summary>The number of units counted so far.</summary>
    public int personalProgress { get; private set; }

    /// <summary>The number of goals that have been reached and paid.</summary>
    public int personalGoal { get; private set; }

    public List<GlobalEventRewardModel> personalGoalsReward { get; private set; } = [];

    /// <summary>The rewards for each unit that the player contributes, indexed by the goal that is next at that time.</summary>
    public List<List<GlobalEventRewardModel>> contributionRewards { get; private set; } = [];

    /// <summary>The four prizes, from that for the best places in the ranking to that for the last places that win something.</summary>
    public GlobalEventRewardModel[] Prizes { get; private set; } = [];

    public abstract GlobalEventType eventType { get; }

    /// <summary>Seasonal extras, which are reported when the event begins and ends.</summary>
    public GlobalEventExtras eventExtras { get; init; }

    // Making one ----------------------------------------------------------------------------------------------------------

    /// <summary>Creates the player's share in an event from the calendar; returns null if something is missing in the event's entry there.</summary>
    public static GlobalEvent? Of(GlobalEventData? data)
    {
        if (data is null || kinds.GetValueOrDefault(data.Type.ToString())?.Invoke() is not { } made) return null;
        if (made.Init(data)) return made;
        Log.Error($"The town's event {data.Id} is left out: its entry in the calendar is incomplete or has a goal below 1.");
        return null;
    }

    protected virtual bool Init(GlobalEventData data)
    {
        (id, minLevel) = (data.Id, data.MinLevel);
        Match(data);
        var areRewards = true;
        GlobalEventRewardModel Read(string text)
        {
            areRewards &= GlobalEventRewardModel.TryParse(text, out var model);
            return model;
        }
        Prizes = [.. data.Prizes.Select(Read)];
        personalGoalsReward = [.. data.PersonalGoalsRewards.Select(Read)];
        contributionRewards = [.. data.ContributionRewards.Select(texts => texts.Select(Read).ToList())];
        return areRewards && goals.Length > 0 && goals.All(static size => size > 0);
    }

    /// <summary>Copies whatever isn't saved in the record from the calendar.</summary>
    public virtual void Match(GlobalEventData data) => goals = [.. data.PersonalGoals];

    // The record ----------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Saves the share, for example as
    /// "CurePatientActivityGlobalEvent;GE_1772409600_0_...;8;40;2;{prize^prize^prize^prize};[goal%goal];&lt;coins%exp^coins%exp&gt;;HealPatientInDoctorRoom;AnyDoc".
    /// The part after the angle brackets belongs to the subclass.
    /// </summary>
    public string SaveToString() => SaveText.Join(';', GetType().Name, id, minLevel,
        Checkers.CheckedAmount(personalProgress, 0, int.MaxValue, "ActivityGlobalEvent progress: "),
        Checkers.CheckedAmount(personalGoal, 0, int.MaxValue, "ActivityGlobalEvent goal: "),
        $"{{{Join('^', Prizes)}}}", $"[{Join('%', personalGoalsReward)}]",
        $"<{string.Join('^', contributionRewards.Select(static list => Join('%', list)))}>", Tail);

    static string Join(char separator, IEnumerable<GlobalEventRewardModel> rewards) =>
        string.Join(separator, rewards.Select(static reward => reward.SaveToString()));

    /// <summary>Restores a saved share and repairs any damage; returns null if the text can't be read.</summary>
    public static GlobalEvent? LoadFromString(string text)
    {
        var head = text.Split('{')[0].Split(';');
        if (head is not [var kind, { Length: > 0 } id, var level, var progress, var goal, ..] || kinds.GetValueOrDefault(kind)?.Invoke() is not { } made
            || !SaveText.Read(progress, out int units) || !SaveText.Read(goal, out int paid)) return null;
        _ = SaveText.Read(level, out int minLevel);
        (made.id, made.minLevel, made.personalProgress, made.personalGoal) = (id, minLevel, Math.Max(0, units), Math.Max(0, paid));
        made.Prizes = [.. Between('{', '}').Split('^').Select(GlobalEventRewardModel.Parse)];
        made.personalGoalsReward = Rewards(Between('[', ']'));
        made.contributionRewards = [.. Between('<', '>').Split('^').Select(Rewards)];
        return made.ReadTail(text[(text.IndexOf('>') + 1)..].TrimStart(';').Split(';')) ? made : null;

        string Between(char open, char close) =>
            text.IndexOf(open) is >= 0 and var from && text.IndexOf(close, from) is >= 0 and var to ? text[(from + 1)..to] : "";
        static List<GlobalEventRewardModel> Rewards(string list) =>
            [.. list.Split('%', StringSplitOptions.RemoveEmptyEntries).Select(GlobalEventRewardModel.Parse)];
    }

    /// <summary>The end of the saved entry, which belongs to the subclass.</summary>
    protected abstract string Tail { get; }
    protected abstract bool ReadTail(string[] parts);

    // Goals ---------------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Returns how many goals are reached with this progress, and how much of it counts towards the next one. The last goal can be reached any
    /// number of times.
    /// </summary>
    (int Passed, int Inside) At(int progress)
    {
        if (goals.Length == 0) return (0, 0);
        var (passed, left) = (0, progress);
        while (passed < goals.Length && left >= goals[passed]) left -= goals[passed++];
        return passed < goals.Length ? (passed, left) : (passed + left / goals[^1], left % goals[^1]);
    }

    public int GetCurrentGoalID() => At(personalProgress).Passed;
    public int GetCurrentGoalProgress() => At(personalProgress).Inside;
    public int GetCurrentGoalMax() => goals.Length == 0 ? int.MaxValue : Clamped(goals, GetCurrentGoalID());

    /// <summary>Returns the total number of units needed for a goal. Goals are counted from 0.</summary>
    public int ReachedWith(int goal) => (int)Math.Min(int.MaxValue, Enumerable.Range(0, goal + 1).Sum(one => (long)Clamped(goals, one)));

    public GlobalEventRewardModel? PrizeOfGoal(int goal) => personalGoalsReward.Count > 0 ? Clamped(personalGoalsReward, goal) : null;

    /// <summary>
    /// Returns what the player gets for this many more units. Each unit pays the last amount of coins and the last amount of experience in the
    /// list of the goal that is next at that time.
    /// </summary>
    public (int Coins, int Experience) PayFor(int units)
    {
        int coins = 0, experience = 0;
        for (var unit = 1; unit <= units && contributionRewards.Count > 0; unit++)
        {
            var rewards = Clamped(contributionRewards, At(personalProgress + unit).Passed);
            coins += Last(rewards, BaseResroucesType.coin);
            experience += Last(rewards, BaseResroucesType.exp);
        }
        return (coins, experience);

        static int Last(List<GlobalEventRewardModel> rewards, BaseResroucesType kind) =>
            rewards.FindLast(reward => reward.AmountOf(kind) > 0)?.AmountOf(kind) ?? 0;
    }

    static T Clamped<T>(IReadOnlyList<T> list, int place) => list[Math.Clamp(place, 0, list.Count - 1)];

    // Counting ------------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Counts units and pays for them. All changes are in the same save. The things are handed over and counted before the rewards are given.
    /// </summary>
    /// <returns>The rewards of the goals that were reached.</returns>
    internal IReadOnlyList<GlobalEventRewardModel> AddPersonalProgress(int amount)
    {
        var reached = new List<GlobalEventRewardModel>();
        if (goals.Length == 0 || amount < 1 || amount > int.MaxValue - personalProgress) return reached;
        if (!HandOver(amount)) return reached;
        var pay = PayFor(amount);
        for (var i = 0; i < amount; i++)
        {
            personalProgress++;
            if (CheckPersonalGoalReward() is { } reward) reached.Add(reward);
        }
        CacheManager.SetLastGlobalEventContribution(personalProgress);
        CacheManager.SetPrevGlobalEventId(id);
        foreach (var reward in reached) reward.CollectReward(updateCounterInstant: false, spawnParticle: true);
        var player = Game.Instance.gameState();
        player.Give(new Gift(ResourceType.Coin, pay.Coins), EconomySource.GlobalEventContribution);
        player.Give(new Gift(ResourceType.Exp, pay.Experience), EconomySource.GlobalEventContribution);
        return reached;
    }

    GlobalEventRewardModel? CheckPersonalGoalReward()
    {
        var current = GetCurrentGoalID();
        if (personalGoal >= current) return null;
        var reward = PrizeOfGoal(personalGoal);
        personalGoal = current;
        return reward;
    }

    /// <summary>Takes the counted things from the player; returns false if they aren't there.</summary>
    protected virtual bool HandOver(int amount) => true;
}
