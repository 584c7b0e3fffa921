using Wendmoor.Platform.Storage;

namespace Wendmoor.SimpleUI;

/// <summary>Shows hints on the label that carries it while the player waits, none again before all others were shown.</summary>
public sealed class LoadingHintController : Component
{
    const int HintDuration = 5;

    /// <summary>Kept out of the draw.</summary>
    const int NeverShown = 13;

    /// <summary>Preference: how many of <see cref="First"/> this player has seen.</summary>
    const string Greeted = "hasBeenGreeted";

    /// <summary>Whoever has never seen a room is greeted before being told what to do with one, and whoever has no mouse must know of Tab.</summary>
    static readonly string[] First = ["HINT_GREETING", "HINT_KEYS"];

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

    protected override void OnEnabled() => Run(ShowHints(), realTime: true);

    IEnumerator<float> ShowHints()
    {
        while (true)
        {
            // The player's language is known only after the first picture.
            Text.Says(NextOfFirst() ?? GetRandomNoRepHint());
            Text.Animate(Pace.FadeIn, t => Text.Alpha = t, channel: nameof(Text.Alpha));
            yield return Routines.RealSeconds(HintDuration);
            Text.Animate(Pace.FadeOut, t => Text.Alpha = 1 - t, channel: nameof(Text.Alpha));
            yield return Routines.RealSeconds(0.5f);
        }
    }

    static string? NextOfFirst()
    {
        var seen = Math.Max(Preferences.GetInt(Greeted), 0);
        if (seen >= First.Length) return null;
        Preferences.SetInt(Greeted, seen + 1);
        return First[seen];
    }

    /// <summary>The key of the next hint.</summary>
    public string GetRandomNoRepHint()
    {
        if (freeIDs.Count == 0) return "";
        var place = Engine.Current.LooksChance.Below(freeIDs.Count);
        var id = freeIDs[place];
        freeIDs.RemoveAt(place);
        // The one just shown waits for the next round, so it never comes twice in a row.
        if (freeIDs.Count == 0)
        {
            freeIDs.AddRange(takenIDs);
            takenIDs.Clear();
        }
        takenIDs.Add(id);
        return KeyOf(id);
    }
}
