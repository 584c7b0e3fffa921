using Wendmoor.Platform.Plays;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Saves screenshots of everything that the tutorial shows to a simulated player. The player's record is usually saved with them, so that an
/// automated play can continue from there.
/// </summary>
sealed class TutorialScreenshots(string folder)
{
    readonly HashSet<string> savedViews = [];

    /// <summary>
    /// Saves a screenshot and, unless the player is moving an object, the record. Does nothing if this has already been done for the same
    /// <paramref name="view"/>. The screenshot is taken a little later, when the speaker and the hand have appeared.
    /// </summary>
    public IEnumerable<int> SaveViewOnce(string view)
    {
        const int AppearanceFrames = 54;
        if (!savedViews.Add(view)) yield break;
        Directory.CreateDirectory(PlayVocabulary.Current.ResolvePath(folder));
        var name = $"{folder}/{savedViews.Count:000}-{view}";
        // While the player is moving an object, the record isn't saved, because it wouldn't match the screenshot.
        if (AreaMapController.Map is { DraggedObject: null }) foreach (var pause in RunPlayLine($"save {name}.json")) yield return pause;
        yield return AppearanceFrames;
        foreach (var pause in RunPlayLine($"shot {name}.png")) yield return pause;
    }

    static IEnumerable<int> RunPlayLine(string line) => PlayVocabulary.Current.Execute(new PlayLine(line));
}
