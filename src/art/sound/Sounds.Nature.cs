namespace Wendmoor.Art.Sound;

public static partial class Sounds
{
    static void Chirp(SoundBuffer buffer, float at, float pitch, int notes, float volume = 0.3f)
    {
        for (var i = 0; i < notes; i++)
            buffer.Tone(at + i * 0.09f, 0.07f, pitch * (1 + i % 2 * 0.18f), pitch * (1.25f - i % 2 * 0.2f), volume, attack: 0.015f, hold: 0.2f);
    }

    static void Crackle(SoundBuffer buffer, float length, float volume)
    {
        buffer.Noise(0, length, 260, 260, volume * 0.7f, 1.1f, 0.4f, 0.6f);
        buffer.Rattle(0, length, (int)(length * 22), 700, 2800, volume);
    }

    static Sound[] Nature =>
    [
        new(24, "PlantSelect", 0.45f, t => { t.Rustle(0, 0.25f, 2900); t.Pluck(0.08f, 76, 0.35f, 0.35f); }, 0.7f),
        new(32, "Birds", 2.6f, t =>
        {
            Chirp(t, 0, 2500, 3);
            Chirp(t, 0.7f, 3100, 2, 0.2f);
            Chirp(t, 1.2f, 2300, 5, 0.25f);
            Chirp(t, 2.1f, 2900, 3, 0.15f);
        }, 0.4f),
        new(94, "Bird", 0.5f, t => Chirp(t, 0, 2600, 4), 0.4f),
        new(33, "Bugs", 2.4f, t => { for (var i = 0; i < 4; i++) for (var j = 0; j < 7; j++) t.Tone(i * 0.6f + j * 0.045f, 0.035f, 3900, 3850, 0.2f, attack: 0.008f); }, 0.25f),
        new(40, "Rustle", 0.7f, t => t.Rustle(0, 0.6f, 2700), 0.55f),
        new(42, "Water", 2, t => { t.Noise(0, 2, 700, 900, 0.25f, 0.9f, 0.3f, 0.5f); t.Bubbles(0, 1.9f, 46, 450, 1500, 0.25f); }, 0.5f),
        new(43, "Wind", 3, t => { t.Noise(0, 2, 300, 620, 0.5f, 0.5f, 0.9f, 0.1f); t.Noise(1, 2, 560, 280, 0.5f, 0.5f, 0.8f, 0.1f); }, 0.45f),
        new(66, "FlyOutEpidemy", 1.6f, t =>
        {
            t.PulsingNoise(0, 1.6f, 240, 17, 0.7f, 0.2f, 0.2f);
            t.Tone(0, 1.5f, 150, 320, 0.16f, Wave.Triangle, 0.2f, 0.2f);
        }, 0.7f),
        new(67, "FlyTeaser", 2, t => t.PulsingNoise(0, 2, 300, 16, 0.6f, 0.01f, 0.99f), 0.4f, Loops: true),
        new(79, "Shoveling", 0.9f, t =>
        {
            t.Noise(0, 0.3f, 1300, 2600, 0.5f, 0.6f, 0.08f);
            t.Thump(0.42f, 100, 0.5f);
            t.Rattle(0.42f, 0.75f, 14, 500, 1400, 0.25f);
        }, 0.7f),
        new(90, "Deer", 0.9f, t => t.Voice(0, 0.7f, "ea", 290, 230, 1.1f, 0.4f, 0.3f), 0.5f),
        new(91, "EpidemyAmbient", 5, t =>
        {
            foreach (var note in (ReadOnlySpan<float>)[45, 52, 57, 60]) t.Tone(0, 5, SoundBuffer.GetFrequency(note), SoundBuffer.GetFrequency(note), 0.16f, Wave.Triangle, 1.5f, 0.3f, 0.004f, 0.7f);
            t.Bubbles(0.5f, 4, 9, 140, 260, 0.2f);
        }, 0.4f),
        new(92, "Fire", 2, t => Crackle(t, 2, 0.35f), 0.5f),
        new(96, "FireLoop", 4, t => { Crackle(t, 4, 0.35f); t.Noise(2.4f, 2.2f, 260, 260, 0.25f, 1.1f, 1.1f, 0.3f); }, 0.35f, Loops: true),
        new(99, "PumpkinSmash", 0.6f, t =>
        {
            t.Thump(0, 100, 0.9f);
            t.Noise(0.01f, 0.14f, 1300, 500, 0.6f);
            t.Bubbles(0.05f, 0.45f, 11, 200, 520);
            t.Rattle(0.05f, 0.4f, 8, 500, 1100);
        }, 0.9f),
        new(-1, "Meadow", 24, t =>
        {
            for (var i = 0; i < 4; i++) t.Noise(i * 6, 11, 330 + i % 2 * 90, 390 - i % 2 * 70, 0.05f, 0.5f, 5, 0.05f);
            for (var at = 1f; at < 23; at += t.Random.Between(1.3f, 4)) Chirp(t, at, t.Random.Between(2200, 3300), 2 + t.Random.Below(4), t.Random.Between(0.04f, 0.14f));
        }, 0.22f, Loops: true),
    ];
}
