namespace Wendmoor.Art.Sound;

public static partial class Sounds
{
    static void Chirp(SoundBuffer buffer, float at, float pitch, int notes, float volume = 0.3f)
    {
        for (var i = 0; i < notes; i++)
            buffer.Tone(at + i * 0.09f, length: 0.07f, pitch * (1 + i % 2 * 0.18f), pitch * (1.25f - i % 2 * 0.2f), volume, attack: 0.015f, hold: 0.2f);
    }

    static void Crackle(SoundBuffer buffer, float length, float volume)
    {
        buffer.Noise(0, length, startPitch: 260, endPitch: 260, volume * 0.7f, width: 1.1f, attack: 0.4f, hold: 0.6f);
        buffer.Rattle(startTime: 0, length, count: (int)(length * 22), lowestPitch: 700, highestPitch: 2800, volume);
    }

    static Sound[] Nature =>
    [
        new(Number: 24, "PlantSelect", Seconds: 0.45f, buffer => { buffer.Rustle(0, length: 0.25f, pitch: 2900); buffer.Pluck(0.08f, note: 76, volume: 0.35f, length: 0.35f); }, Volume: 0.7f),
        new(Number: 32, "Birds", Seconds: 2.6f, buffer =>
        {
            Chirp(buffer, 0, pitch: 2500, notes: 3);
            Chirp(buffer, 0.7f, pitch: 3100, notes: 2, volume: 0.2f);
            Chirp(buffer, 1.2f, pitch: 2300, notes: 5, volume: 0.25f);
            Chirp(buffer, 2.1f, pitch: 2900, notes: 3, volume: 0.15f);
        }, Volume: 0.4f),
        new(Number: 94, "Bird", Seconds: 0.5f, buffer => Chirp(buffer, 0, pitch: 2600, notes: 4), Volume: 0.4f),
        new(Number: 33, "Bugs", Seconds: 2.4f, buffer => { for (var i = 0; i < 4; i++) for (var j = 0; j < 7; j++) buffer.Tone(i * 0.6f + j * 0.045f, length: 0.035f, startPitch: 3900, endPitch: 3850, volume: 0.2f, attack: 0.008f); }, Volume: 0.25f),
        new(Number: 40, "Rustle", Seconds: 0.7f, buffer => buffer.Rustle(0, length: 0.6f, pitch: 2700), Volume: 0.55f),
        new(Number: 42, "Water", Seconds: 2, buffer => { buffer.Noise(0, length: 2, startPitch: 700, endPitch: 900, volume: 0.25f, width: 0.9f, attack: 0.3f, hold: 0.5f); buffer.Bubbles(startTime: 0, endTime: 1.9f, count: 46, lowestPitch: 450, highestPitch: 1500, volume: 0.25f); }, Volume: 0.5f),
        new(Number: 43, "Wind", Seconds: 3, buffer => { buffer.Noise(0, length: 2, startPitch: 300, endPitch: 620, volume: 0.5f, width: 0.5f, attack: 0.9f, hold: 0.1f); buffer.Noise(1, length: 2, startPitch: 560, endPitch: 280, volume: 0.5f, width: 0.5f, attack: 0.8f, hold: 0.1f); }, Volume: 0.45f),
        new(Number: 66, "FlyOutEpidemy", Seconds: 1.6f, buffer =>
        {
            buffer.PulsingNoise(0, length: 1.6f, pitch: 240, rate: 17, volume: 0.7f, attack: 0.2f, hold: 0.2f);
            buffer.Tone(0, length: 1.5f, startPitch: 150, endPitch: 320, volume: 0.16f, Wave.Triangle, attack: 0.2f, hold: 0.2f);
        }, Volume: 0.7f),
        new(Number: 67, "FlyTeaser", Seconds: 2, buffer => buffer.PulsingNoise(0, length: 2, pitch: 300, rate: 16, volume: 0.6f, attack: 0.01f, hold: 0.99f), Volume: 0.4f, Loops: true),
        new(Number: 79, "Shoveling", Seconds: 0.9f, buffer =>
        {
            buffer.Noise(0, length: 0.3f, startPitch: 1300, endPitch: 2600, volume: 0.5f, width: 0.6f, attack: 0.08f);
            buffer.Thump(0.42f, pitch: 100, volume: 0.5f);
            buffer.Rattle(startTime: 0.42f, endTime: 0.75f, count: 14, lowestPitch: 500, highestPitch: 1400, volume: 0.25f);
        }, Volume: 0.7f),
        new(Number: 90, "Deer", Seconds: 0.9f, buffer => buffer.Voice(0, length: 0.7f, "ea", startPitch: 290, endPitch: 230, formantFactor: 1.1f, volume: 0.4f, breath: 0.3f), Volume: 0.5f),
        new(Number: 91, "EpidemyAmbient", Seconds: 5, buffer =>
        {
            foreach (var note in (ReadOnlySpan<float>)[45, 52, 57, 60]) buffer.Tone(0, length: 5, SoundBuffer.GetFrequency(note), SoundBuffer.GetFrequency(note), volume: 0.16f, Wave.Triangle, attack: 1.5f, hold: 0.3f, vibrato: 0.004f, vibratoRate: 0.7f);
            buffer.Bubbles(startTime: 0.5f, endTime: 4, count: 9, lowestPitch: 140, highestPitch: 260, volume: 0.2f);
        }, Volume: 0.4f),
        new(Number: 92, "Fire", Seconds: 2, buffer => Crackle(buffer, length: 2, volume: 0.35f), Volume: 0.5f),
        new(Number: 96, "FireLoop", Seconds: 4, buffer => { Crackle(buffer, length: 4, volume: 0.35f); buffer.Noise(2.4f, length: 2.2f, startPitch: 260, endPitch: 260, volume: 0.25f, width: 1.1f, attack: 1.1f, hold: 0.3f); }, Volume: 0.35f, Loops: true),
        new(Number: 99, "PumpkinSmash", Seconds: 0.6f, buffer =>
        {
            buffer.Thump(0, pitch: 100, volume: 0.9f);
            buffer.Noise(0.01f, length: 0.14f, startPitch: 1300, endPitch: 500, volume: 0.6f);
            buffer.Bubbles(startTime: 0.05f, endTime: 0.45f, count: 11, lowestPitch: 200, highestPitch: 520);
            buffer.Rattle(startTime: 0.05f, endTime: 0.4f, count: 8, lowestPitch: 500, highestPitch: 1100);
        }, Volume: 0.9f),
        new(Number: -1, "Meadow", Seconds: 24, buffer =>
        {
            for (var i = 0; i < 4; i++) buffer.Noise(i * 6, length: 11, startPitch: 330 + i % 2 * 90, endPitch: 390 - i % 2 * 70, volume: 0.05f, width: 0.5f, attack: 5, hold: 0.05f);
            for (var at = 1f; at < 23; at += buffer.Random.Between(1.3f, 4)) Chirp(buffer, at, buffer.Random.Between(2200, 3300), 2 + buffer.Random.Below(4), buffer.Random.Between(0.04f, 0.14f));
        }, Volume: 0.22f, Loops: true),
    ];
}
