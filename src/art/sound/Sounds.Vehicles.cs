namespace Wendmoor.Art.Sound;

public static partial class Sounds
{
    static void Horn(SoundBuffer buffer, float at, float length, float note = 64)
    {
        foreach (var tone in (ReadOnlySpan<float>)[note, note + 4])
            buffer.Tone(at, length, SoundBuffer.GetFrequency(tone), SoundBuffer.GetFrequency(tone), volume: 0.3f, Wave.Triangle, attack: 0.015f, hold: 0.8f);
    }

    static Sound[] Vehicles =>
    [
        new(Number: 0, "Ambulance", Seconds: 1.4f, buffer =>
        {
            buffer.Tone(0, length: 0.7f, SoundBuffer.GetFrequency(72), SoundBuffer.GetFrequency(72), volume: 0.3f, Wave.Triangle, attack: 0.04f, hold: 0.8f);
            buffer.Tone(0.7f, length: 0.7f, SoundBuffer.GetFrequency(67), SoundBuffer.GetFrequency(67), volume: 0.3f, Wave.Triangle, attack: 0.04f, hold: 0.8f);
        }, Volume: 0.4f, Loops: true),
        new(Number: 52, "HelicopterIn", Seconds: 3, buffer => { buffer.PulsingNoise(0, length: 3, pitch: 210, rate: 11, volume: 0.6f, attack: 2.4f, hold: 0.9f); buffer.PulsingNoise(0, length: 3, pitch: 900, rate: 11, volume: 0.2f, attack: 2.4f, hold: 0.9f); }, Volume: 0.7f),
        new(Number: 53, "HelicopterOut", Seconds: 3.2f, buffer =>
        {
            buffer.PulsingNoise(0, length: 3.2f, pitch: 210, rate: 12, volume: 0.6f, attack: 0.2f, hold: 0.1f);
            buffer.PulsingNoise(0, length: 3.2f, pitch: 900, rate: 12, volume: 0.2f, attack: 0.2f, hold: 0.1f);
        }, Volume: 0.7f),
        new(Number: 65, "HelicopterWaits", Seconds: 2, buffer =>
        {
            buffer.PulsingNoise(0, length: 2, pitch: 200, rate: 10, volume: 0.6f, attack: 0.005f, hold: 0.995f);
            buffer.PulsingNoise(0, length: 2, pitch: 800, rate: 10, volume: 0.14f, attack: 0.005f, hold: 0.995f);
        }, Volume: 0.4f, Loops: true),
        new(Number: 54, "DeliveryCarIn", Seconds: 2.2f, buffer =>
        {
            buffer.Motor(0, length: 1.9f, startPitch: 62, endPitch: 38, volume: 0.7f, attack: 0.7f, hold: 0.4f);
            buffer.Tone(1.5f, length: 0.3f, startPitch: 1500, endPitch: 1250, volume: 0.05f, attack: 0.1f);
            buffer.Thump(2, pitch: 120, volume: 0.4f, length: 0.15f);
        }, Volume: 0.6f),
        new(Number: 55, "DeliveryCarOut", Seconds: 2.4f, buffer => { buffer.Thump(0, pitch: 120, volume: 0.4f, length: 0.1f); buffer.Motor(0.15f, length: 2.2f, startPitch: 36, endPitch: 72, volume: 0.7f, attack: 0.2f, hold: 0.2f); }, Volume: 0.6f),
        new(Number: 63, "CarHorn", Seconds: 0.6f, buffer => { Horn(buffer, 0, length: 0.16f); Horn(buffer, 0.24f, length: 0.28f); }, Volume: 0.6f),
        new(Number: 64, "CarEngine", Seconds: 1.8f, buffer => { buffer.Rattle(startTime: 0, endTime: 0.3f, count: 5, lowestPitch: 500, highestPitch: 800, volume: 0.3f); buffer.Motor(0.2f, length: 1.6f, startPitch: 34, endPitch: 48, volume: 0.7f, attack: 0.15f, hold: 0.5f); }, Volume: 0.6f),
        new(Number: 106, "CarChirp", Seconds: 0.3f, buffer =>
        {
            buffer.Tone(0, length: 0.07f, startPitch: 1500, endPitch: 1750, volume: 0.4f, Wave.Triangle);
            buffer.Tone(0.12f, length: 0.07f, startPitch: 1500, endPitch: 1750, volume: 0.4f, Wave.Triangle);
        }, Volume: 0.4f),
        new(Number: 107, "CarAlarm", Seconds: 1.6f, buffer => { for (var i = 0; i < 4; i++) Horn(buffer, i * 0.4f, length: 0.22f, note: 67); }, Volume: 0.4f, Loops: true),
    ];
}
