using Wendmoor.Art.Sound;

namespace Wendmoor.Desktop.Sound;

/// <summary>
/// Mixes what the game's sound stage plays into one stereo stream. The main thread maintains the list of voices, and the sound card's own thread
/// asks for samples. A sound is recorded in the background when it is first needed.
/// </summary>
sealed class Mixer
{
    // Sounds fade fast enough to seem to stop at once, but slowly enough not to click.
    const float FadeStep = 1 / (0.02f * Tape.Rate);

    /// <summary>The number of seconds after which a loudspeaker that doesn't request any samples is considered lost.</summary>
    const float LongestSilence = 1;

    sealed class Voice(PlayingSound sound, float[]? samples)
    {
        public readonly PlayingSound Sound = sound;
        public volatile float[]? Samples = samples;
        public float Wanted, Level = 1;
        public int Place;
        public bool Stops, IsOver;
    }

    readonly Lock gate = new();
    readonly List<Voice> voices = [];
    readonly Dictionary<(string Name, int Variant), float[]> recorded = [];
    readonly HashSet<string> unknown = [];
    readonly Queue<(float[] Samples, int Count)> bars = new();
    readonly Stack<float[]> played = new(); // reused, because arrays of this size would wake the garbage collector
    readonly Music music = new(Environment.TickCount);
    int barPlace;
    float musicWanted, musicLevel;
    double heardAt;
    volatile bool wasHeard;
    Task composing = Task.CompletedTask;

    /// <summary>Whether the window is hidden. All sounds then pause, and continue from the same place afterwards.</summary>
    public bool IsPaused { get; set; }

    /// <summary>Whether all the sounds that should be heard have been recorded.</summary>
    public bool IsReady { get { lock (gate) return voices.TrueForAll(static voice => voice.Samples is not null) && composing.IsCompleted; } }

    /// <summary>Starts and stops voices for the sounds that the game has started and stopped since the last call.</summary>
    public void Follow(SoundStage stage, double now)
    {
        var playsMusic = 0f;
        if (wasHeard) (wasHeard, heardAt) = (false, now);
        // While the loudspeaker is lost, no voice finishes, so all of them would be heard at once when it is back.
        var isHeard = now - heardAt < LongestSilence;
        lock (gate)
        {
            for (var i = voices.Count - 1; i >= 0; i--)
            {
                var voice = voices[i];
                // A sound that has ended by the game's clock may continue here for a moment.
                if (voice.Sound.Loops || now < voice.Sound.EndsAt) voice.Stops |= !Contains(stage, voice.Sound);
                voice.Wanted = stage.SoundIsMuted ? 0 : voice.Sound.Volume;
                if ((voice.IsOver || !isHeard) && !Contains(stage, voice.Sound)) voices.RemoveAt(i);
            }
            for (var i = 0; i < stage.Playing.Count; i++)
            {
                var sound = stage.Playing[i];
                if (sound.IsMusic) playsMusic = MathF.Max(playsMusic, stage.MusicIsMuted ? 0 : sound.Volume);
                else if (!Knows(sound)) Begin(sound, stage.SoundIsMuted);
            }
            musicWanted = playsMusic;
        }
        if (playsMusic > 0 && composing.IsCompleted && bars.Count < 3) composing = Task.Run(Compose);
    }

    static bool Contains(SoundStage stage, PlayingSound sound)
    {
        for (var i = 0; i < stage.Playing.Count; i++)
            if (stage.Playing[i] == sound) return true;
        return false;
    }

    // A voice that is over stays in the list until the game's clock has removed its sound, because otherwise it would start again.
    bool Knows(PlayingSound sound)
    {
        foreach (var voice in voices)
            if (voice.Sound == sound) return true;
        return false;
    }

    void Begin(PlayingSound sound, bool isMuted)
    {
        var recipe = Sounds.Named(sound.Name);
        var recording = (sound.Name, sound.Turn % (recipe?.Variants ?? 1));
        var voice = new Voice(sound, recorded.GetValueOrDefault(recording)) { Wanted = isMuted ? 0 : sound.Volume };
        voice.Level = voice.Wanted;
        voices.Add(voice);
        if (voice.Samples is not null) return;
        if (recipe is not null)
            Task.Run(() =>
            {
                var samples = recipe.Record(recording.Item2);
                lock (gate) recorded[recording] = samples;
                voice.Samples = samples;
            });
        else
        {
            if (unknown.Add(sound.Name)) Log.Warning($"There is no sound \"{sound.Name}\"; a click is played instead.");
            voice.Samples = recorded[recording] = Sounds.Numbered(2).Record();
        }
    }

    void Compose()
    {
        float[]? room;
        lock (gate) played.TryPop(out room);
        room ??= new float[Music.BarSamples];
        var count = music.NextBar(room);
        lock (gate) bars.Enqueue((room, count));
    }

    /// <summary>Fills the next part of the stream, alternating between left and right. Called by the sound card's thread.</summary>
    public void Fill(Span<float> stream)
    {
        stream.Clear();
        wasHeard = true;
        if (IsPaused) return;
        lock (gate)
        {
            foreach (var voice in voices)
                if (!voice.IsOver && voice.Samples is { } samples) Add(voice, samples, stream);
            AddMusic(stream);
        }
        // Many sounds at once are compressed instead of being clipped.
        foreach (ref var sample in stream)
            if (MathF.Abs(sample) > 0.6f) sample = MathF.CopySign(0.6f + 0.4f * MathF.Tanh((MathF.Abs(sample) - 0.6f) / 0.4f), sample);
    }

    static void Add(Voice voice, float[] samples, Span<float> stream)
    {
        for (var i = 0; i < stream.Length; i += 2)
        {
            if (voice.Place == samples.Length)
            {
                if (!voice.Sound.Loops) { voice.IsOver = true; return; }
                voice.Place = 0;
            }
            voice.Level = Towards(voice.Level, voice.Stops ? 0 : voice.Wanted, FadeStep);
            if (voice.Stops && voice.Level == 0) { voice.IsOver = true; return; }
            var sample = samples[voice.Place++] * voice.Level;
            stream[i] += sample;
            stream[i + 1] += sample;
        }
    }

    void AddMusic(Span<float> stream)
    {
        for (var i = 0; i < stream.Length; i += 2)
        {
            // Music fades in and out within a second. While it can't be heard, it pauses.
            musicLevel = Towards(musicLevel, musicWanted, 1f / Tape.Rate);
            if (musicLevel == 0 || !bars.TryPeek(out var bar)) return;
            stream[i] += bar.Samples[barPlace] * musicLevel;
            stream[i + 1] += bar.Samples[barPlace + 1] * musicLevel;
            if ((barPlace += 2) < bar.Count) continue;
            barPlace = 0;
            played.Push(bars.Dequeue().Samples);
        }
    }

    static float Towards(float from, float to, float step) => from < to ? MathF.Min(to, from + step) : MathF.Max(to, from - step);
}
