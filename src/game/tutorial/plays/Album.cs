using Wendmoor.Platform.Plays;

namespace Wendmoor.TutorialSystem;

/// <summary>Keeps a picture of all that the tutorial shows to who follows it, and the player's record at each level, to go on from there.</summary>
sealed class Album(string folder)
{
    readonly HashSet<string> seen = [];
    int level = GameState.Get().hospitalLevel;

    /// <summary>Lets it be seen first: whoever speaks is there by then, and the hand too.</summary>
    public IEnumerable<int> Keep(string sight)
    {
        const int Appears = 54;
        if (GameState.Get().hospitalLevel != level) foreach (var pause in Write($"save {folder}/level-{level = GameState.Get().hospitalLevel}.json")) yield return pause;
        if (!seen.Add(sight)) yield break;
        yield return Appears;
        foreach (var pause in Write($"shot {folder}/{seen.Count:000}-{sight}.png")) yield return pause;
    }

    static IEnumerable<int> Write(string line) => PlayVocabulary.Current.Do(new PlayLine(line));
}
