using Wendmoor.Platform.Storage;

namespace Wendmoor.SimpleUI;

/// <summary>Shows hints on its label while the player waits.</summary>
public sealed class LoadingHintController : Component
{
    const int HintDuration = 5;

    const int UnusedHintID = 13;

    /// <summary>The key of the preference that stores how many of the hints in <see cref="BeginnerHints"/> the player has seen.</summary>
    const string SeenBeginnerHintsKey = "hasBeenGreeted";

    /// <summary>
    /// The first hints for a new player. The first one is a greeting, because the usual hints are about things that the player hasn't seen yet.
    /// The second one mentions Tab, which players without a mouse must know about.
    /// </summary>
    static readonly string[] BeginnerHints = ["HINT_GREETING", "HINT_KEYS"];

    readonly List<int> freeIDs = [], takenIDs = [];

    public LoadingHintController() : this(CountHints()) { }

    public LoadingHintController(int hintCount) => freeIDs.AddRange(Enumerable.Range(0, hintCount).Where(static id => id != UnusedHintID));

    public static string GetTextKey(int id) => $"HINT/{id}";

    static int CountHints()
    {
        var count = 0;
        while (Texts.Has(GetTextKey(count))) count++;
        return count;
    }

    Label Text => (Label)Object;

    protected override void OnEnabled() => StartRoutine(ShowHints(), realTime: true);

    IEnumerator<float> ShowHints()
    {
        while (true)
        {
            // The label is given the key instead of the text, so that the hint is translated as soon as the player's language has been loaded.
            Text.WithTextKey(TakeNextBeginnerHint() ?? GetRandomNoRepHint());
            Text.Animate(Durations.FadeIn, t => Text.Alpha = t, channel: nameof(Text.Alpha));
            yield return Routines.Seconds(HintDuration);
            Text.Animate(Durations.FadeOut, t => Text.Alpha = 1 - t, channel: nameof(Text.Alpha));
            yield return Routines.Seconds(0.5f);
        }
    }

    static string? TakeNextBeginnerHint()
    {
        var seen = Math.Max(Preferences.GetInt(SeenBeginnerHintsKey), 0);
        if (seen >= BeginnerHints.Length) return null;
        Preferences.SetInt(SeenBeginnerHintsKey, seen + 1);
        return BeginnerHints[seen];
    }

    /// <summary>Returns the key of a random hint, but never the same one twice in a row on one loading screen.</summary>
    public string GetRandomNoRepHint()
    {
        if (freeIDs.Count == 0) return "";
        var index = Engine.Current.VisualRandom.Below(freeIDs.Count);
        var id = freeIDs[index];
        freeIDs.RemoveAt(index);
        // When all hints have been shown, start again without the one that was just chosen, so that it doesn't appear twice in a row.
        if (freeIDs.Count == 0)
        {
            freeIDs.AddRange(takenIDs);
            takenIDs.Clear();
        }
        takenIDs.Add(id);
        return GetTextKey(id);
    }
}
