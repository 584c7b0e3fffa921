using Wendmoor.Platform;

namespace Wendmoor.Art.Sound;

public enum Wave { Sine, Triangle, Saw, Square }

/// <summary>
/// A recording that is being made. Each sound is added to what has already been recorded. Times are in seconds and pitches in hertz. In a buffer
/// that loops, anything that reaches beyond the end continues at the beginning.
/// </summary>
public sealed class SoundBuffer(float seconds, bool loops = false, int seed = 1)
{
    public const int SampleRate = 44100;

    readonly float[] samples = new float[(int)(seconds * SampleRate)];
    int usedSampleCount;

    public float Seconds => seconds;

    /// <summary>The index of the variant that is being recorded, counted from 0.</summary>
    public int Variant { get; init; }

    /// <summary>Returns the value for the current <see cref="Variant"/>. If there are more variants than values, the values repeat.</summary>
    public float PickByVariant(params ReadOnlySpan<float> values) => values[Variant % values.Length];

    /// <summary>Random numbers for sounds that need some irregularity. Buffers with the same seed always get the same numbers.</summary>
    public RandomGenerator Random { get; } = new(seed);

    /// <summary>Returns the pitch of a piano key in hertz. Number 60 is middle C, and 72 is the C above it.</summary>
    public static float GetFrequency(float note) => 440 * MathF.Pow(2, (note - 69) / 12);

    /// <param name="attack">Seconds until the sound is at its loudest.</param>
    /// <param name="hold">The fraction of the remaining time for which the sound stays at its loudest before it fades.</param>
    public static float GetEnvelope(float time, float length, float attack, float hold)
    {
        if (time < attack) return time / attack;
        var fading = ((time - attack) / (length - attack) - hold) / (1 - hold);
        return fading <= 0 ? 1 : fading >= 1 ? 0 : (1 - fading) * (1 - fading);
    }

    /// <summary>
    /// Adds a sound with any waveform. The function takes the time since the sound began, in seconds, and returns the value of the wave at that
    /// time.
    /// </summary>
    public void AddWave(float at, float length, float volume, float attack, float hold, Func<float, float> getValue)
    {
        var start = (int)(at * SampleRate);
        var count = (int)(length * SampleRate);
        usedSampleCount = Math.Clamp(start + count, usedSampleCount, samples.Length);
        for (var i = 0; i < count; i++)
        {
            var index = start + i;
            if (index >= samples.Length)
            {
                if (!loops) break;
                index %= samples.Length;
            }
            var time = i / (float)SampleRate;
            samples[index] += getValue(time) * volume * GetEnvelope(time, length, attack, hold);
        }
    }

    /// <param name="vibrato">The strength of the vibrato, as a fraction of the pitch.</param>
    public void Tone(float at, float length, float startPitch, float endPitch, float volume = 0.5f, Wave wave = Wave.Sine, float attack = 0.004f,
        float hold = 0, float vibrato = 0, float vibratoRate = 6)
    {
        var phase = 0f;
        AddWave(at, length, volume, attack, hold, time =>
        {
            var pitch = startPitch * MathF.Pow(endPitch / startPitch, time / length) * (1 + vibrato * MathF.Sin(time * vibratoRate * MathF.Tau));
            var step = pitch / SampleRate;
            phase += step;
            phase -= MathF.Floor(phase);
            return GetWaveValue(wave, phase, step);
        });
    }

    static float GetWaveValue(Wave wave, float phase, float step) => wave switch
    {
        Wave.Sine => MathF.Sin(phase * MathF.Tau),
        Wave.Triangle => 4 * MathF.Abs(phase - 0.5f) - 1,
        Wave.Saw => 2 * phase - 1 - PolyBlep(phase, step),
        _ => (phase < 0.5f ? 1 : -1) + PolyBlep(phase, step) - PolyBlep((phase + 0.5f) % 1, step),
    };

    /// <summary>Returns a correction that smooths the sudden jumps in a waveform, which would otherwise cause audible distortion.</summary>
    static float PolyBlep(float phase, float step)
    {
        if (phase < step) return phase / step is var t ? t + t - t * t - 1 : 0;
        if (phase > 1 - step) return (phase - 1) / step is var t ? t * t + t + t + 1 : 0;
        return 0;
    }

    /// <summary>
    /// Adds noise around a pitch that glides from one value to another. A small width sounds like whistling, and a large one like rushing air.
    /// </summary>
    public void Noise(float at, float length, float startPitch, float endPitch, float volume = 0.5f, float width = 0.7f, float attack = 0.004f, float hold = 0)
    {
        var filter = new BandPassFilter();
        AddWave(at, length, volume, attack, hold, time => filter.Filter(Random.Between(-1f, 1f), startPitch * MathF.Pow(endPitch / startPitch, time / length), width) * 1.6f);
    }

    public void AddTo(SoundBuffer other, float volume)
    {
        var count = other.usedSampleCount = Math.Max(other.usedSampleCount, Math.Min(usedSampleCount, other.samples.Length));
        for (var i = 0; i < Math.Min(count, usedSampleCount); i++) other.samples[i] += samples[i] * volume;
    }

    /// <summary>
    /// Moves the first samples to one channel of a stereo buffer: the left one if <paramref name="channel"/> is 0, the right one if it is 1. The
    /// remaining samples move to the beginning of this buffer.
    /// </summary>
    public void MoveTo(float[] target, int channel, int count)
    {
        for (var i = 0; i < count; i++) target[channel + 2 * i] = samples[i];
        var remaining = Math.Max(0, usedSampleCount - count);
        Array.Copy(samples, count, samples, 0, remaining);
        Array.Clear(samples, remaining, usedSampleCount - remaining);
        usedSampleCount = remaining;
    }

    public void Clear()
    {
        Array.Clear(samples, 0, usedSampleCount);
        usedSampleCount = 0;
    }

    /// <summary>Returns the finished recording, adjusted so that all sounds are about equally loud. It ends softly, unless it loops.</summary>
    /// <param name="volume">The volume relative to other sounds. 1 is normal.</param>
    public float[] GetFinishedRecording(float volume = 1)
    {
        const int window = SampleRate / 20;
        float peak = 1e-6f, loudest = 1e-6f;
        for (var start = 0; start < samples.Length; start += window / 2)
        {
            var sum = 0f;
            var count = Math.Min(window, samples.Length - start);
            for (var i = start; i < start + count; i++)
            {
                sum += samples[i] * samples[i];
                peak = MathF.Max(peak, MathF.Abs(samples[i]));
            }
            loudest = MathF.Max(loudest, MathF.Sqrt(sum / window));
        }
        var gain = MathF.Min(0.16f / loudest, 0.85f / peak) * volume;
        var fadeLength = loops ? 0 : Math.Min(200, samples.Length / 4);
        for (var i = 0; i < samples.Length; i++)
            samples[i] *= gain * (fadeLength == 0 ? 1 : MathF.Min(1, (samples.Length - 1 - i) / (float)fadeLength));
        return samples;
    }
}

/// <summary>A filter that only lets through sounds near a certain pitch.</summary>
public struct BandPassFilter
{
    float low, band;

    public float Filter(float sample, float pitch, float width)
    {
        var step = 2 * MathF.Sin(MathF.PI * MathF.Min(pitch, SoundBuffer.SampleRate / 6f) / SoundBuffer.SampleRate);
        low += step * band;
        var high = sample - low - width * band;
        band += step * high;
        return band * width;
    }
}
