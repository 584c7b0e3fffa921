namespace Wendmoor.Goals;

/// <summary>A goal of a level, as it's written in the settings.</summary>
public sealed record ObjectiveData(string Type, int Level, string Reward, int Progress, string[] OtherParameters)
{
    // Example: "BuildRotatableObjective;3;Coin^250^False;1;ProbTab" is a goal of level 3.
    public static ObjectiveData Parse(string text) =>
        text.Split(';') is [var type, var level, var reward, var progress, .. var others]
            && SaveText.TryParse(level, out int forLevel) && SaveText.TryParse(progress, out int requiredAmount)
            ? new(type, forLevel, reward, requiredAmount, others) : throw new FormatException($"\"{text}\" isn't a goal.");
}

/// <summary>Reads and stores the goals that the remote settings define for some of the levels.</summary>
public sealed class ObjectiveParser
{
    Dictionary<int, List<ObjectiveData>> goalsByLevel = [];
    bool isDynamic;

    /// <summary>
    /// Reads a text such as "True!...?...!...". The first part says whether random lists are allowed, and each further part contains the goals of
    /// one level. Throws an exception and keeps the previous goals if the text isn't valid.
    /// </summary>
    public void Load(string text)
    {
        if (text.Split('!') is not [var flag, .. var levels] || !bool.TryParse(flag, out var allowsRandomLists))
            throw new FormatException("The level goals don't begin with True or False.");
        var newPackages = levels.Select(static level => level.Split('?').Select(ObjectiveData.Parse).ToList()).ToDictionary(static goals => goals[0].Level);
        goalsByLevel = newPackages;
        isDynamic = allowsRandomLists;
    }

    public IReadOnlyList<ObjectiveData> GetObjectives(int level) => goalsByLevel.GetValueOrDefault(level) ?? [];
    public bool IsObjectivesCanBeDynamicGenerates() => isDynamic;
    public IEnumerable<int> Levels => goalsByLevel.Keys;
}
