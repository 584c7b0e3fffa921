using Wendmoor.Art.Sound;

namespace Wendmoor.Desktop.Sound;

/// <summary>Writes the game's sounds and a few minutes of its music to files, so that they can be heard outside the game.</summary>
static class SoundFiles
{
    public static int Write(string folder)
    {
        Directory.CreateDirectory(folder);
        foreach (var sound in Sounds.All.OrderBy(sound => sound.Number))
        {
            var samples = sound.Synthesise();
            Write(Path.Combine(folder, $"{sound.Number:000} {sound.Name}.wav"), samples, channels: 1);
            Console.WriteLine(Describe($"{sound.Number,3} {sound.Name}", samples, channels: 1));
        }
        var music = new Music();
        var musicSamples = new List<float>();
        var bar = new float[Music.MaxBarSamples];
        while (musicSamples.Count < SoundBuffer.SampleRate * 2 * 240) musicSamples.AddRange(bar.AsSpan(0, music.WriteNextBar(bar)));
        Write(Path.Combine(folder, "music.wav"), [.. musicSamples], channels: 2);
        Console.WriteLine(Describe("    Music", [.. musicSamples], channels: 2));
        return 0;
    }

    static string Describe(string name, float[] samples, int channels)
    {
        var peak = samples.Max(MathF.Abs);
        var loudness = MathF.Sqrt(samples.Sum(sample => sample * sample) / samples.Length);
        return FormattableString.Invariant(
            $"{name,-28} {samples.Length / (float)SoundBuffer.SampleRate / channels,6:0.00} s  peak {peak:0.00}  mean {20 * MathF.Log10(loudness + 1e-9f),6:0.0} dB");
    }

    static void Write(string file, float[] samples, short channels)
    {
        using var writer = new BinaryWriter(File.Create(file));
        writer.Write("RIFF"u8);
        writer.Write(36 + samples.Length * 2);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write(channels);
        writer.Write(SoundBuffer.SampleRate);
        writer.Write(SoundBuffer.SampleRate * channels * 2);
        writer.Write((short)(channels * 2));
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(samples.Length * 2);
        foreach (var sample in samples) writer.Write((short)(Math.Clamp(sample, -1, 1) * 32767));
    }
}
