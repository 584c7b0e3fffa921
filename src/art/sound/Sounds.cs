namespace Wendmoor.Art.Sound;

/// <summary>One sound of the game and how it is made.</summary>
/// <param name="Number">The number that identifies the sound. If it is negative, the sound can only be found by its name.</param>
/// <param name="Volume">The volume relative to other sounds. 1 is normal.</param>
/// <param name="Variants">The number of different recordings of the sound. Use several for a sound that is heard often.</param>
/// <param name="MinInterval">The number of seconds before the sound can start again, so that many things that happen at once sound like one event.</param>
public sealed record Sound(int Number, string Name, float Seconds, Action<SoundBuffer> PlayInto, float Volume = 1, bool Loops = false, int Variants = 1, float MinInterval = 0)
{
    /// <summary>Returns the sound as mono samples, <see cref="SoundBuffer.SampleRate"/> per second. Can be called on any thread.</summary>
    public float[] Synthesise(int variant = 0)
    {
        var buffer = new SoundBuffer(Seconds, Loops, Number + 1000) { Variant = variant };
        PlayInto(buffer);
        return buffer.GetFinishedRecording(Volume);
    }
}

/// <summary>
/// All sounds of the game except the music. Each is made by a few lines of code. Melodies mostly use the notes C, E and G, so that they go well
/// with one another and with the music.
/// </summary>
public static partial class Sounds
{
    /// <summary>The number of sounds that <see cref="GetByNumber"/> can return. They are numbered from 0.</summary>
    public const int NumberedCount = 108;

    static readonly Dictionary<string, Sound> byName =
        new[] { Interface, Rewards, Laboratory, People, Nature, Vehicles }.SelectMany(sounds => sounds).ToDictionary(sound => sound.Name);

    static readonly Sound[] byNumber = [.. byName.Values.Where(sound => sound.Number >= 0).OrderBy(sound => sound.Number)];

    public static IReadOnlyCollection<Sound> All => byName.Values;

    public static Sound GetByNumber(int number) => byNumber[number];

    public static Sound? FindByName(string name) => byName.GetValueOrDefault(name);

    /// <summary>Returns the length of a sound in seconds, or a default length if there is no sound with this name.</summary>
    public static float GetLength(string name) => FindByName(name)?.Seconds ?? 0.1f;
}
