namespace Wendmoor.Art.Sound;

/// <summary>One sound of the game and how it is made.</summary>
/// <param name="Number">By which the game's scenes call it; below 0 for what they call by name.</param>
/// <param name="Volume">Beside the other sounds, 1 being ordinary.</param>
/// <param name="Variants">How many recordings take turns, for what is heard all the time.</param>
/// <param name="Gap">Seconds in which it isn't begun again: many things at once are one event.</param>
public sealed record Sound(int Number, string Name, float Seconds, Action<Tape> Make, float Volume = 1, bool Loops = false, int Variants = 1, float Gap = 0)
{
    /// <summary>The samples, <see cref="Tape.Rate"/> a second, one channel. Takes some milliseconds; any thread may call.</summary>
    public float[] Record(int variant = 0)
    {
        var tape = new Tape(Seconds, Loops, Number + 1000) { Variant = variant };
        Make(tape);
        return tape.Finish(Volume);
    }
}

/// <summary>Every sound of the game. Each is a few lines on the <see cref="Instruments"/>, on the notes C, E and G or near them, so that they get on
/// with one another and with the music.</summary>
public static partial class Sounds
{
    /// <summary>The numbers of the game's scenes go from 0 to one below this.</summary>
    public const int Numbers = 108;

    static readonly Dictionary<string, Sound> byName =
        new[] { Interface, Rewards, Laboratory, People, Nature, Vehicles }.SelectMany(sounds => sounds).ToDictionary(sound => sound.Name);

    static readonly Sound[] byNumber = [.. byName.Values.Where(sound => sound.Number >= 0).OrderBy(sound => sound.Number)];

    public static IReadOnlyCollection<Sound> All => byName.Values;

    public static Sound Numbered(int number) => byNumber[number];

    public static Sound? Named(string name) => byName.GetValueOrDefault(name);

    /// <summary>In seconds; a name that nobody knows lasts a moment.</summary>
    public static float Length(string name) => Named(name)?.Seconds ?? 0.1f;
}
