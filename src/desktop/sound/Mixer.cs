using Wendmoor.Art.Sound;

namespace Wendmoor.Desktop.Sound;

/// <summary>
/// Mixes all the sounds that the game is playing into one stereo stream. The main thread maintains the list of sounds, and the sound card's own
/// thread requests the samples. Sounds are synthesised in the background when they are first needed.
/// </summary>
sealed class Mixer
{
    // How much a sound's level can change per sample. This is fast enough for a stopped sound to seem to end immediately, but too slow to cause a click.
    const float FadeStep = 1 / (0.02f * SoundBuffer.SampleRate);

    /// <summary>If the sound card doesn't request any samples for this many seconds, the connection to it is considered lost.</summary>
    const float ConnectionTimeout = 1;

    const int ClickSoundNumber = 2;

    sealed class Voice(PlayingSound sound, float[]? samples)
    {
        public readonly PlayingSound Sound = sound;
        public volatile float[]? Samples = samples;
        public float TargetLevel, Level = 1;
        public int Position;
        public bool IsStopping, IsOver;
    }

    readonly Lock voicesLock = new();
    readonly List<Voice> voices = [];
    readonly Dictionary<(string Name, int Variant), float[]> recordings = [];
    readonly HashSet<string> reportedNames = [];
    readonly Queue<(float[] Samples, int Count)> bars = new();
    readonly Stack<float[]> freeBars = new(); // reused, because allocating such large arrays again and again would trigger garbage collections
    readonly Music music = new(Environment.TickCount);
    int barPosition;
    float targetMusicLevel, musicLevel;
    double lastRequestTime;
    volatile bool wereSamplesRequested;
    Task composingTask = Task.CompletedTask;

    /// <summary>Whether all sounds are paused. They later continue from the same place.</summary>
    public bool IsPaused { get; set; }

    /// <summary>Whether all the sounds that should be playing have been synthesised.</summary>
    public bool IsReady { get { lock (voicesLock) return voices.TrueForAll(static voice => voice.Samples is not null) && composingTask.IsCompleted; } }

    /// <summary>Updates the mixer to match the sounds that the game is playing now, including their volumes.</summary>
    public void Update(SoundPlayer sounds, double now)
    {
        var musicVolume = 0f;
        if (wereSamplesRequested)
        {
            wereSamplesRequested = false;
            lastRequestTime = now;
        }
        // While the sound card doesn't respond, no sound can finish. Sounds that the game has already ended are removed here, so that they aren't
        // all heard at once later.
        var isConnected = now - lastRequestTime < ConnectionTimeout;
        lock (voicesLock)
        {
            for (var i = voices.Count - 1; i >= 0; i--)
            {
                var voice = voices[i];
                // A sound that has reached its end according to the game's clock isn't stopped, because the sound card may still be playing the
                // last part of it.
                if (voice.Sound.Loops || now < voice.Sound.EndTime) voice.IsStopping |= !Contains(sounds, voice.Sound);
                voice.TargetLevel = sounds.IsSoundMuted ? 0 : voice.Sound.Volume;
                if ((voice.IsOver || !isConnected) && !Contains(sounds, voice.Sound)) voices.RemoveAt(i);
            }
            for (var i = 0; i < sounds.Playing.Count; i++)
            {
                var sound = sounds.Playing[i];
                if (sound.IsMusic) musicVolume = MathF.Max(musicVolume, sounds.IsMusicMuted ? 0 : sound.Volume);
                else if (!HasVoiceFor(sound)) StartVoice(sound, sounds.IsSoundMuted);
            }
            targetMusicLevel = musicVolume;
        }
        if (musicVolume > 0 && composingTask.IsCompleted && bars.Count < 3) composingTask = Task.Run(ComposeNextBar);
    }

    static bool Contains(SoundPlayer sounds, PlayingSound sound)
    {
        for (var i = 0; i < sounds.Playing.Count; i++)
            if (sounds.Playing[i] == sound) return true;
        return false;
    }

    // A finished sound stays in the list of voices until the game has removed it from its own list. Otherwise, it would start again.
    bool HasVoiceFor(PlayingSound sound)
    {
        foreach (var voice in voices)
            if (voice.Sound == sound) return true;
        return false;
    }

    void StartVoice(PlayingSound sound, bool isMuted)
    {
        var recipe = Sounds.FindByName(sound.Name);
        var recording = (sound.Name, Variant: sound.StartNumber % (recipe?.Variants ?? 1));
        var voice = new Voice(sound, recordings.GetValueOrDefault(recording)) { TargetLevel = isMuted ? 0 : sound.Volume };
        voice.Level = voice.TargetLevel;
        voices.Add(voice);
        if (voice.Samples is not null) return;
        if (recipe is not null)
            Task.Run(() =>
            {
                var samples = recipe.Synthesise(recording.Variant);
                lock (voicesLock) recordings[recording] = samples;
                voice.Samples = samples;
            });
        else
        {
            if (reportedNames.Add(sound.Name)) Log.Warning($"There is no sound \"{sound.Name}\"; a click is played instead.");
            voice.Samples = recordings[recording] = Sounds.GetByNumber(ClickSoundNumber).Synthesise();
        }
    }

    void ComposeNextBar()
    {
        float[]? bar;
        lock (voicesLock) freeBars.TryPop(out bar);
        bar ??= new float[Music.MaxBarSamples];
        var count = music.WriteNextBar(bar);
        lock (voicesLock) bars.Enqueue((bar, count));
    }

    /// <summary>Fills the next part of the stream with samples, alternating between left and right. Called by the sound card's thread.</summary>
    public void FillWithSamples(Span<float> stream)
    {
        stream.Clear();
        wereSamplesRequested = true;
        if (IsPaused) return;
        lock (voicesLock)
        {
            foreach (var voice in voices)
                if (!voice.IsOver && voice.Samples is { } samples) MixVoice(voice, samples, stream);
            MixMusic(stream);
        }
        // Loud parts are compressed, because many sounds together might otherwise be clipped.
        foreach (ref var sample in stream)
            if (MathF.Abs(sample) > 0.6f) sample = MathF.CopySign(0.6f + 0.4f * MathF.Tanh((MathF.Abs(sample) - 0.6f) / 0.4f), sample);
    }

    static void MixVoice(Voice voice, float[] samples, Span<float> stream)
    {
        for (var i = 0; i < stream.Length; i += 2)
        {
            if (voice.Position == samples.Length)
            {
                if (!voice.Sound.Loops) { voice.IsOver = true; return; }
                voice.Position = 0;
            }
            voice.Level = MoveTowards(voice.Level, voice.IsStopping ? 0 : voice.TargetLevel, FadeStep);
            if (voice.IsStopping && voice.Level == 0) { voice.IsOver = true; return; }
            var sample = samples[voice.Position++] * voice.Level;
            stream[i] += sample;
            stream[i + 1] += sample;
        }
    }

    void MixMusic(Span<float> stream)
    {
        for (var i = 0; i < stream.Length; i += 2)
        {
            // Music fades in and out within a second. Once it has faded out, it is paused, and later continues from the same place.
            musicLevel = MoveTowards(musicLevel, targetMusicLevel, 1f / SoundBuffer.SampleRate);
            if (musicLevel == 0 || !bars.TryPeek(out var bar)) return;
            stream[i] += bar.Samples[barPosition] * musicLevel;
            stream[i + 1] += bar.Samples[barPosition + 1] * musicLevel;
            if ((barPosition += 2) < bar.Count) continue;
            barPosition = 0;
            freeBars.Push(bars.Dequeue().Samples);
        }
    }

    static float MoveTowards(float from, float to, float step) => from < to ? MathF.Min(to, from + step) : MathF.Max(to, from - step);
}
