using Wendmoor.Platform.Plays;

namespace Wendmoor.TutorialSystem;

/// <summary>Keeps a picture of all that the tutorial shows to whoever follows it, and the player's record with each, to go on from there.</summary>
sealed class Album(string folder)
{
    readonly HashSet<string> seen = [];

    /// <summary>Lets it be seen first: whoever speaks is there by then, and the hand too.</summary>
    public IEnumerable<int> Keep(string sight)
    {
        const int Appears = 54;
        if (!seen.Add(sight)) yield break;
        Directory.CreateDirectory(PlayVocabulary.Current.Near(folder));
        var name = $"{folder}/{seen.Count:000}-{sight}";
        // What is in the hand can't be saved.
        if (AreaMapController.Map is { Dragged: null }) foreach (var pause in Write($"save {name}.json")) yield return pause;
        yield return Appears;
        foreach (var pause in Write($"shot {name}.png")) yield return pause;
    }

    static IEnumerable<int> Write(string line) => PlayVocabulary.Current.Do(new PlayLine(line));
}
