namespace Wendmoor.Platform;

/// <summary>Keeps the list of sounds that are playing, even if there is no window to make them audible.</summary>
public sealed class SoundPlayer(Clock clock)
{
    readonly List<PlayingSound> playing = [];
    int startedCount;

    /// <summary>Everything that is playing now, including music.</summary>
    public IReadOnlyList<PlayingSound> Playing => playing;

    /// <summary>Returns the length of the sound with the given name, in seconds.</summary>
    public Func<string, float> GetLength { get; set; } = static _ => 1;

    public bool IsSoundMuted { get; set; }
    public bool IsMusicMuted { get; set; }

    public PlayingSound Play(string name, float volume = 1, bool loops = false, bool isMusic = false)
    {
        var sound = new PlayingSound(this, name, volume, loops, isMusic, clock.RealTime + GetLength(name), startedCount++);
        playing.Add(sound);
        return sound;
    }

    internal void BeginStep()
    {
        for (var i = playing.Count - 1; i >= 0; i--)
            if (!playing[i].Loops && playing[i].EndTime <= clock.RealTime) playing.RemoveAt(i);
    }

    internal void Stop(PlayingSound sound) => playing.Remove(sound);
    internal bool IsPlaying(PlayingSound sound) => playing.Contains(sound);
}

/// <summary>A sound that was started. References to it can safely be kept after it has ended.</summary>
public sealed class PlayingSound(SoundPlayer player, string name, float volume, bool loops, bool isMusic, double endTime, int startNumber)
{
    public string Name => name;
    public float Volume { get; set; } = volume;
    public bool Loops => loops;
    public bool IsMusic => isMusic;

    /// <summary>When the sound ends by itself, as a value of <see cref="Clock.RealTime"/>. A loop continues beyond this.</summary>
    public double EndTime => endTime;

    /// <summary>How many sounds were started before this one. If there are several recordings of a sound, this decides which one is played.</summary>
    public int StartNumber => startNumber;

    public bool IsPlaying => player.IsPlaying(this);
    public void Stop() => player.Stop(this);
}
