using Wendmoor.Platform;

namespace Wendmoor.Art.Sound;

/// <summary>
/// Endless music that never repeats itself. It consists of short pieces for instruments such as plucked strings, bells and a marimba, with
/// silence between them. The key, tempo, chords and tune of each piece are chosen at random. The tune is played more than once, with small
/// changes. All keys contain C, E and G, because the melodies of the game's other sounds mostly use these notes.
/// </summary>
public sealed class Music(int seed = 1)
{
    // Chord progressions that last four bars. Each number is the step of the scale on which a chord is built, counted from 0.
    static readonly int[][] progressions =
        [[0, 5, 3, 4], [0, 3, 5, 4], [5, 3, 0, 4], [0, 4, 5, 3], [3, 4, 0, 5], [0, 2, 3, 4], [0, 3, 1, 4],
        // These progressions have more minor chords, so they sound more serious.
        [5, 3, 1, 2], [5, 1, 3, 4], [5, 2, 3, 0], [1, 4, 5, 5]];

    // The positions of a tune's notes in a bar of eight quavers.
    static readonly int[][] rhythms = [[0, 3, 4, 6], [0, 2, 4], [0, 4], [0, 2, 3, 6], [2, 4, 6], [0, 6], [0, 3, 6]];

    static readonly int[] major = [0, 2, 4, 5, 7, 9, 11];

    readonly RandomGenerator random = new(seed);
    readonly List<(int At, int Step)>[] melody = new List<(int, int)>[8];
    int[] chords = progressions[0], otherChords = progressions[1];
    float keyNote = 60, quaverSeconds = 0.3f;
    int bar, barCount, silentBars, leadInstrument;

    // Each buffer is long enough for one bar at the slowest tempo and for the notes that are still ringing after it.
    readonly SoundBuffer left = new(seconds: 8), right = new(seconds: 8), noteBuffer = new(seconds: 8);

    /// <summary>The size that a buffer needs to hold any bar, in samples.</summary>
    public const int MaxBarSamples = 4 * SoundBuffer.SampleRate * 2;

    /// <summary>
    /// Writes the next bar. Left and right samples alternate, with <see cref="SoundBuffer.SampleRate"/> pairs per second. Call this method in the
    /// background, because it takes tens of milliseconds.
    /// </summary>
    /// <returns>The number of samples in the bar.</returns>
    public int WriteNextBar(float[] samples)
    {
        if (bar == barCount) StartPiece();
        if (bar < barCount - silentBars) WriteBar(bar);
        bar++;
        var count = (int)(quaverSeconds * 8 * SoundBuffer.SampleRate);
        left.MoveTo(samples, channel: 0, count);
        right.MoveTo(samples, channel: 1, count);
        return count * 2;
    }

    void StartPiece()
    {
        keyNote = random.Pick([55f, 60, 65]);
        quaverSeconds = 60 / random.Between(76f, 100f) / 2;
        chords = random.Pick(progressions);
        otherChords = random.Pick(progressions);
        leadInstrument = random.Below(4);
        // After each piece, the music pauses for a while, and only the sounds of the hospital are heard.
        silentBars = (int)(random.Between(40, 90) / (quaverSeconds * 8));
        bar = 0;
        barCount = random.Pick([32, 40, 48]) + silentBars;
        var step = random.Between(4, 9);
        for (var i = 0; i < melody.Length; i++)
        {
            melody[i] = [];
            // The tune is eight bars long. The fifth and sixth bars repeat the first and second.
            if (i is 4 or 5) { melody[i].AddRange(melody[i - 4]); continue; }
            foreach (var at in random.Pick(rhythms))
            {
                step = Math.Clamp(step + random.Pick([-2, -1, -1, 0, 1, 1, 2]), 2, 11);
                melody[i].Add((at, step));
            }
        }
    }

    /// <summary>Returns the note for a step of the scale, as a number for <see cref="SoundBuffer.GetFrequency"/>. Seven steps make an octave.</summary>
    float GetNote(int step) => keyNote + 12 * MathF.Floor(step / 7f) + major[(step % 7 + 7) % 7];

    void WriteBar(int barIndex)
    {
        // A piece consists of parts that are eight bars long. The first and fourth parts have no tune, and the third and sixth have different chords.
        var part = barIndex / 8;
        var chord = (barIndex / 8 % 3 == 2 ? otherChords : chords)[barIndex % 4];
        var isLast = barIndex >= barCount - silentBars - 4;
        PlayPad(chord);
        if (barIndex > 1) PlayStrings(chord, isLast);
        if (part > 0 && !isLast) PlayBass(chord);
        if (part % 3 != 0 && !isLast) PlayMelody(barIndex % 8, chord, isVaried: part > 2);
        if (random.NextBool(0.12f)) PlayPanned(buffer => buffer.Bell(quaverSeconds * random.Below(8), GetNote(chord + 14 + 2 * random.Below(3)), volume: 0.05f, length: 1.4f), random.Between(-0.7f, 0.7f));
    }

    /// <param name="pan">From −1 (all on the left) to 1 (all on the right).</param>
    void PlayPanned(Action<SoundBuffer> play, float pan)
    {
        noteBuffer.Clear();
        play(noteBuffer);
        noteBuffer.AddTo(left, MathF.Sqrt((1 - pan) / 2));
        noteBuffer.AddTo(right, MathF.Sqrt((1 + pan) / 2));
    }

    void PlayPad(int chord)
    {
        var length = quaverSeconds * 9.5f;
        foreach (var (voice, step) in ((int, int)[])[(0, 0), (1, 2), (2, 4), (3, 7)])
        {
            // Each voice stays within one octave, which limits its leaps from one chord to the next.
            var pitch = SoundBuffer.GetFrequency(GetNote((chord + step) % 7) - (voice == 0 ? 12 : 0));
            PlayPanned(buffer =>
            {
                buffer.Tone(0, length, pitch, pitch, volume: 0.05f, Wave.Sine, quaverSeconds * 2, hold: 0.3f, vibrato: 0.003f, vibratoRate: 4);
                buffer.Tone(0, length, pitch * 1.003f, pitch * 1.003f, volume: 0.035f, Wave.Triangle, quaverSeconds * 3, hold: 0.3f);
            }, voice * 0.5f - 0.75f);
        }
    }

    void PlayStrings(int chord, bool isEnding)
    {
        ReadOnlySpan<int> figure = isEnding ? [0, 4] : random.Below(3) switch { 0 => [0, 2, 4, 7, 4, 2], 1 => [0, 4, 7, 9, 7, 4], _ => [0, 4, 2, 7] };
        for (var i = 0; i < figure.Length; i++)
        {
            var at = i * (figure.Length > 4 ? 1 : 2) * quaverSeconds;
            var pitch = GetNote(chord + figure[i]);
            var volume = random.Between(0.07f, 0.11f);
            PlayPanned(buffer => buffer.Pluck(at, pitch, volume, length: 1.6f), -0.35f);
        }
    }

    void PlayBass(int chord)
    {
        var pitch = GetNote(chord - 7) - 12;
        if (pitch < 40) pitch += 12;
        foreach (var at in (ReadOnlySpan<int>)(random.NextBool(0.5f) ? [0, 4] : [0]))
            PlayPanned(buffer =>
            {
                buffer.Tone(at * quaverSeconds, length: quaverSeconds * 4, SoundBuffer.GetFrequency(pitch), SoundBuffer.GetFrequency(pitch), volume: 0.16f, Wave.Sine, attack: 0.015f, hold: 0.2f);
                buffer.Tone(at * quaverSeconds, length: quaverSeconds * 2, SoundBuffer.GetFrequency(pitch + 12), SoundBuffer.GetFrequency(pitch + 12), volume: 0.03f, Wave.Triangle, attack: 0.01f);
            }, 0);
    }

    void PlayMelody(int phrase, int chord, bool isVaried)
    {
        foreach (var (at, plannedStep) in melody[phrase])
        {
            var step = plannedStep;
            // Notes on the strong beats are lowered until they belong to the chord.
            if (at % 4 == 0)
                while (((step - chord) % 7 + 7) % 7 is not (0 or 2 or 4)) step--;
            if (isVaried && random.NextBool(0.2f)) step += 2;
            if (random.NextBool(0.06f)) continue;
            var time = at * quaverSeconds + random.Between(0, 0.012f);
            var pitch = GetNote(step + 7);
            var volume = random.Between(0.1f, 0.14f);
            PlayPanned(buffer =>
            {
                if (leadInstrument == 0) buffer.Marimba(time, pitch, volume, length: 0.7f);
                else if (leadInstrument == 1) buffer.Pluck(time, pitch, volume * 1.5f, length: 1.8f);
                else if (leadInstrument == 2) buffer.Bell(time, pitch, volume * 0.55f, length: 1.3f);
                else buffer.Tone(time, length: quaverSeconds * 3.5f, SoundBuffer.GetFrequency(pitch), SoundBuffer.GetFrequency(pitch), volume * 0.7f, Wave.Triangle, attack: 0.04f, hold: 0.25f, vibrato: 0.006f, vibratoRate: 5);
            }, 0.3f);
        }
    }
}
