using System.Globalization;

namespace Wendmoor.TownEvents;

/// <summary>What players have to do in an event. The names are used in saves and in the configuration.</summary>
public enum GlobalEventTypes
{
    NoActive = 0, CollectOnMapActivityGlobalEvent = 1, CurePatientActivityGlobalEvent = 2, DecorationContributeGlobalEvent = 3,
    MedicineContributeGlobalEvent = 4,
}

/// <summary>An event in the town's calendar, with its start and its end.</summary>
public sealed class GlobalEventData
{
    public GlobalEventData(SingleGlobalEventModel model, DateTime start)
    {
        if (Enum.TryParse(model.Type, out GlobalEventTypes type) && Enum.GetName(type) == model.Type) Type = type;
        else Log.Error($"Invalid GE type! \"{model.Type}\"");
        Start = start;
        End = start.AddSeconds(model.EventDuration);
        Id = string.Create(CultureInfo.InvariantCulture, $"GE_{GlobalEventStartTime}_{model.WeekNumber}_{model.Type}");
        MinLevel = model.MinLevel;
        OtherParameters = model.OtherParams;
        EventTitle = model.TitleTerm ?? "";
        EventDescription = model.DescriptionTerm ?? "";
        PrizesForRanking = [model.FirstPlaceReward ?? "", model.SecondPlaceReward ?? "", model.ThirdPlaceReward ?? "", model.LastReward ?? ""];
        var goals = model.Goals ?? [];
        PersonalGoals = [.. goals.Select(static goal => goal.Goal)];
        PersonalGoalsRewards = [.. goals.Select(static goal => goal.Reward ?? "")];
        ContributionRewards = [.. goals.Select(static goal => goal.ContributionRewards ?? [])];
    }

    /// <summary>The id, which consists of the start, the week and the type, such as "GE_1700000000_2_CurePatientActivityGlobalEvent".</summary>
    public string Id { get; }

    public GlobalEventTypes Type { get; }

    /// <summary>The start and the end, in UTC. The end itself is no longer part of the event.</summary>
    public DateTime Start { get; }
    public DateTime End { get; }

    public int GlobalEventStartTime => (int)ServerTime.UnixTime(Start, addOffset: 0);
    public int GlobalEventEndTime => (int)ServerTime.UnixTime(End, addOffset: 0);

    /// <summary>
    /// How many more units each goal requires than the previous one. For example, 5, 10 and 15 mean that the goals are reached with 5, 15 and 30
    /// units.
    /// </summary>
    public IReadOnlyList<int> PersonalGoals { get; }
    public IReadOnlyList<string> PersonalGoalsRewards { get; }

    /// <summary>The rewards for each unit that the player contributes. Which entry applies depends on how many goals the player has reached.</summary>
    public IReadOnlyList<string[]> ContributionRewards { get; }

    /// <summary>The four prizes, beginning with the one for the highest ranks.</summary>
    public IReadOnlyList<string> PrizesForRanking { get; }

    public int MinLevel { get; }
    public GlobalEventOtherParams? OtherParameters { get; }

    /// <summary>The text keys of the title and the description.</summary>
    public string EventTitle { get; }
    public string EventDescription { get; }

    public bool IsRunningAt(DateTime time) => Start <= time && time < End;

    /// <summary>Returns when the event with this id began, or null if the id isn't valid.</summary>
    public static DateTime? ReadStart(string id) =>
        id.Split('_') is ["GE", var seconds, ..] && SaveText.TryParse(seconds, out long start) && start is >= 0 and <= int.MaxValue
            ? DateTime.UnixEpoch.AddSeconds(start) : null;
}
