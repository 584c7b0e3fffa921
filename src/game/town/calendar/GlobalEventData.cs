using System.Globalization;

namespace Wendmoor.TownEvents;

/// <summary>What players do in a cause. The numbers are those of its kinds' names in saves and configuration.</summary>
public enum GlobalEventTypes
{
    NoActive = 0, CollectOnMapActivityGlobalEvent = 1, CurePatientActivityGlobalEvent = 2, DecorationContributeGlobalEvent = 3,
    MedicineContributeGlobalEvent = 4,
}

/// <summary>A cause with its dates: one week of the calendar.</summary>
public sealed class GlobalEventData
{
    public GlobalEventData(SingleGlobalEventModel model, DateTime start)
    {
        if (Enum.TryParse(model.Type, out GlobalEventTypes type) && Enum.GetName(type) == model.Type) Type = type;
        else Log.Error($"Invalid GE type! \"{model.Type}\"");
        (Start, End) = (start, start.AddSeconds(model.EventDuration));
        Id = string.Create(CultureInfo.InvariantCulture, $"GE_{GlobalEventStartTime}_{model.WeekNumber}_{model.Type}");
        (MinLevel, OtherParameters, EventTitle, EventDescription) = (model.MinLevel, model.OtherParams, model.TitleTerm ?? "", model.DescriptionTerm ?? "");
        Prizes = [model.FirstPlaceReward ?? "", model.SecondPlaceReward ?? "", model.ThirdPlaceReward ?? "", model.LastReward ?? ""];
        var goals = model.Goals ?? [];
        PersonalGoals = [.. goals.Select(static goal => goal.Goal)];
        PersonalGoalsRewards = [.. goals.Select(static goal => goal.Reward ?? "")];
        ContributionRewards = [.. goals.Select(static goal => goal.ContributionRewards ?? [])];
    }

    /// <summary>"GE_1700000000_2_CurePatientActivityGlobalEvent": when it began, its week and its kind.</summary>
    public string Id { get; }

    public GlobalEventTypes Type { get; }

    /// <summary>UTC. The end itself no longer belongs to it.</summary>
    public DateTime Start { get; }
    public DateTime End { get; }

    public int GlobalEventStartTime => (int)ServerTime.UnixTime(Start, 0);
    public int GlobalEventEndTime => (int)ServerTime.UnixTime(End, 0);

    /// <summary>Sizes that add up: 5, 10 and 15 are reached with 5, 15 and 30.</summary>
    public IReadOnlyList<int> PersonalGoals { get; }
    public IReadOnlyList<string> PersonalGoalsRewards { get; }

    /// <summary>What each unit pays while that goal is the next.</summary>
    public IReadOnlyList<string[]> ContributionRewards { get; }

    /// <summary>For the first places, the next ones, those behind and the last that win.</summary>
    public IReadOnlyList<string> Prizes { get; }

    public int MinLevel { get; }
    public GlobalEventOtherParams? OtherParameters { get; }

    /// <summary>Keys of texts.</summary>
    public string EventTitle { get; }
    public string EventDescription { get; }

    public bool IsOn(DateTime time) => Start <= time && time < End;

    /// <summary>When the event with this id began; null for a text that is none.</summary>
    public static DateTime? BeginOf(string id) =>
        id.Split('_') is ["GE", var seconds, ..] && SaveText.Read(seconds, out long start) && start is >= 0 and <= int.MaxValue
            ? DateTime.UnixEpoch.AddSeconds(start) : null;
}
