using Wendmoor.Platform.Plays;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Saves screenshots of everything that the tutorial shows to a simulated player. The player's record is saved with them, so that a play can
/// continue from there.
/// </summary>
sealed class Album(string folder)
{
    readonly HashSet<string> seen = [];

    /// <summary>
    /// Saves the record and a screenshot, unless this has already been done for the same <paramref name="sight"/>. The screenshot is taken a
    /// little later, when the speaker and the hand have appeared.
    /// </summary>
    public IEnumerable<int> Keep(string sight)
    {
        const int Appears = 54;
        if (!seen.Add(sight)) yield break;
        Directory.CreateDirectory(PlayVocabulary.Current.Near(folder));
        var name = $"{folder}/{seen.Count:000}-{sight}";
        // While the player is moving an object, only the screenshot is saved.
        if (AreaMapController.Map is { Dragged: null }) foreach (var pause in Write($"save {name}.json")) yield return pause;
        yield return Appears;
        foreach (var pause in Write($"shot {name}.png")) yield return pause;
    }

    static IEnumerable<int> Write(string line) => PlayVocabulary.Current.Do(new PlayLine(line));
}
