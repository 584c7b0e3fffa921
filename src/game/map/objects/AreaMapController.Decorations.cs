namespace Wendmoor.Map;

// Which decorations stand, and how many of each the player has in both scenes: every copy makes the next one dearer.
public abstract partial class AreaMapController
{
    readonly List<RotatableObject> allDecorations = [];
    readonly Dictionary<string, int> elsewhere = [];

    public IReadOnlyList<RotatableObject> allDecorationsOnMap => allDecorations;

    /// <summary>Where patients may stroll to.</summary>
    public IEnumerable<RotatableObject> allDecorationsExceptLab =>
        allDecorations.Where(thing => GetAreaTypeFromPosition(thing.position) != HospitalArea.Laboratory);

    /// <summary>Copies that stand in this scene and in the other one.</summary>
    public int CountOfDecoration(string tag) => elsewhere.GetValueOrDefault(tag) + allDecorations.Count(thing => thing.Tag == tag);

    /// <returns>False when it is known already.</returns>
    public bool AddDecorationToMap(RotatableObject currentDecoration)
    {
        if (allDecorations.Contains(currentDecoration)) return false;
        allDecorations.Add(currentDecoration);
        return true;
    }

    public void RemoveDecorationFromMap(RotatableObject currentDecoration) => allDecorations.Remove(currentDecoration);

    /// <summary>Counts what stands in the other scene, by the lines of its save.</summary>
    public void CountDecorationsFromSecondMap(IEnumerable<string>? lines)
    {
        foreach (var line in lines ?? [])
            if (line.IndexOf(PARSING_SPLIT) is > 0 and var end && line[..end] is var tag) elsewhere[tag] = elsewhere.GetValueOrDefault(tag) + 1;
    }
}
