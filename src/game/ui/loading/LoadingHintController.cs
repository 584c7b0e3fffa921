using Wendmoor.Platform.Storage;

namespace Wendmoor.SimpleUI;

/// <summary>Shows hints on its label while the player waits.</summary>
public sealed class LoadingHintController : Component
{
    const int HintDuration = 5;

    const int NeverShown = 13;

    /// <summary>The key of the preference that stores how many of the hints in <see cref="FirstHints"/> the player has seen.</summary>
    const string SeenFirstHints = "hasBeenGreeted";

    /// <summary>
    /// The first hints for a new player. The first one is a greeting, because the usual hints are about rooms that the player hasn't seen yet.
    /// The second one mentions Tab, which players without a mouse must know about.
    /// </summary>
    static readonly string[] FirstHints = ["HINT_GREETING", "HINT_KEYS"];

    readonly List<int> freeIDs = [], takenIDs = [];

    public LoadingHintController() : this(KnownHints()) { }

    public LoadingHintController(int hints) => freeIDs.AddRange(Enumerable.Range(0, hints).Where(static id => id != NeverShown));

    public static string KeyOf(int id) => $"HINT/{id}";

    static int KnownHints()
    {
        var count = 0;
        while (Texts.Has(KeyOf(count))) count++;
        return count;
    }

    Label Text => (Label)Object;

    protected override void OnEnabled() => StartRoutine(ShowHints(), realTime: true);

    IEnumerator<float> ShowHints()
    {
        while (true)
        {
            // The label is given the key instead of the text, so that the hint is translated as soon as the player's language has been loaded.
            Text.WithTextKey(NextFirstHint() ?? GetRandomNoRepHint());
            Text.Animate(Durations.FadeIn, t => Text.Alpha = t, channel: nameof(Text.Alpha));
            yield return Routines.RealSeconds(HintDuration);
            Text.Animate(Durations.FadeOut, t => Text.Alpha = 1 - t, channel: nameof(Text.Alpha));
            yield return Routines.RealSeconds(0.5f);
        }
    }

    static string? NextFirstHint()
    {
        var seen = Math.Max(Preferences.GetInt(SeenFirstHints), 0);
        if (seen >= FirstHints.Length) return null;
        Preferences.SetInt(SeenFirstHints, seen + 1);
        return FirstHints[seen];
    }

    /// <summary>Returns the key of the next hint.</summary>
    public string GetRandomNoRepHint()
    {
        if (freeIDs.Count == 0) return "";
        var place = Engine.Current.VisualRandom.Below(freeIDs.Count);
        var id = freeIDs[place];
        freeIDs.RemoveAt(place);
        // When all hints have been shown, start again without the one that was just chosen, so that it doesn't appear twice in a row.
        if (freeIDs.Count == 0)
        {
            freeIDs.AddRange(takenIDs);
            takenIDs.Clear();
        }
        takenIDs.Add(id);
        return KeyOf(id);
    }
}
