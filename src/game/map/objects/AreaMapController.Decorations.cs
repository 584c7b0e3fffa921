namespace Wendmoor.Map;

// Keeps track of the decorations in the hospital and the maternity ward.
public abstract partial class AreaMapController
{
    readonly List<RotatableObject> allDecorations = [];
    readonly Dictionary<string, int> otherSceneDecorations = [];

    public IReadOnlyList<RotatableObject> allDecorationsOnMap => allDecorations;

    /// <summary>The decorations outside the laboratory. Patients don't stroll to those inside it.</summary>
    public IEnumerable<RotatableObject> allDecorationsExceptLab =>
        allDecorations.Where(rotatable => GetAreaTypeFromPosition(rotatable.position) != HospitalArea.Laboratory);

    /// <summary>Returns how many copies of a decoration there are in the hospital and the maternity ward together.</summary>
    public int CountDecorations(string tag) => otherSceneDecorations.GetValueOrDefault(tag) + allDecorations.Count(rotatable => rotatable.Tag == tag);

    /// <returns>False if the decoration had already been added.</returns>
    public bool AddDecorationToMap(RotatableObject currentDecoration)
    {
        if (allDecorations.Contains(currentDecoration)) return false;
        allDecorations.Add(currentDecoration);
        return true;
    }

    public void RemoveDecorationFromMap(RotatableObject currentDecoration) => allDecorations.Remove(currentDecoration);

    /// <summary>
    /// Counts the objects in the other scene, so that <see cref="CountDecorations"/> can include them. Each line describes one object, as in a
    /// save.
    /// </summary>
    public void CountDecorationsFromSecondMap(IEnumerable<string>? lines)
    {
        foreach (var line in lines ?? [])
            if (line.IndexOf(PARSING_SPLIT) is > 0 and var end && line[..end] is var tag) otherSceneDecorations[tag] =
                otherSceneDecorations.GetValueOrDefault(tag) + 1;
    }
}
