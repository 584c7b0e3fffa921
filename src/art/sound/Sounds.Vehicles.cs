namespace Wendmoor.Art.Sound;

public static partial class Sounds
{
    static void Horn(SoundBuffer buffer, float at, float length, float note = 64)
    {
        foreach (var tone in (ReadOnlySpan<float>)[note, note + 4])
            buffer.Tone(at, length, SoundBuffer.GetFrequency(tone), SoundBuffer.GetFrequency(tone), 0.3f, Wave.Triangle, 0.015f, 0.8f);
    }

    static Sound[] Vehicles =>
    [
        new(0, "Ambulance", 1.4f, t =>
        {
            t.Tone(0, 0.7f, SoundBuffer.GetFrequency(72), SoundBuffer.GetFrequency(72), 0.3f, Wave.Triangle, 0.04f, 0.8f);
            t.Tone(0.7f, 0.7f, SoundBuffer.GetFrequency(67), SoundBuffer.GetFrequency(67), 0.3f, Wave.Triangle, 0.04f, 0.8f);
        }, 0.4f, Loops: true),
        new(52, "HelicopterIn", 3, t => { t.PulsingNoise(0, 3, 210, 11, 0.6f, 2.4f, 0.9f); t.PulsingNoise(0, 3, 900, 11, 0.2f, 2.4f, 0.9f); }, 0.7f),
        new(53, "HelicopterOut", 3.2f, t =>
        {
            t.PulsingNoise(0, 3.2f, 210, 12, 0.6f, 0.2f, 0.1f);
            t.PulsingNoise(0, 3.2f, 900, 12, 0.2f, 0.2f, 0.1f);
        }, 0.7f),
        new(65, "HelicopterWaits", 2, t =>
        {
            t.PulsingNoise(0, 2, 200, 10, 0.6f, 0.005f, 0.995f);
            t.PulsingNoise(0, 2, 800, 10, 0.14f, 0.005f, 0.995f);
        }, 0.4f, Loops: true),
        new(54, "DeliveryCarIn", 2.2f, t =>
        {
            t.Motor(0, 1.9f, 62, 38, 0.7f, 0.7f, 0.4f);
            t.Tone(1.5f, 0.3f, 1500, 1250, 0.05f, attack: 0.1f);
            t.Thump(2, 120, 0.4f, 0.15f);
        }, 0.6f),
        new(55, "DeliveryCarOut", 2.4f, t => { t.Thump(0, 120, 0.4f, 0.1f); t.Motor(0.15f, 2.2f, 36, 72, 0.7f, 0.2f, 0.2f); }, 0.6f),
        new(63, "CarHorn", 0.6f, t => { Horn(t, 0, 0.16f); Horn(t, 0.24f, 0.28f); }, 0.6f),
        new(64, "CarEngine", 1.8f, t => { t.Rattle(0, 0.3f, 5, 500, 800, 0.3f); t.Motor(0.2f, 1.6f, 34, 48, 0.7f, 0.15f, 0.5f); }, 0.6f),
        new(106, "CarChirp", 0.3f, t =>
        {
            t.Tone(0, 0.07f, 1500, 1750, 0.4f, Wave.Triangle);
            t.Tone(0.12f, 0.07f, 1500, 1750, 0.4f, Wave.Triangle);
        }, 0.4f),
        new(107, "CarAlarm", 1.6f, t => { for (var i = 0; i < 4; i++) Horn(t, i * 0.4f, 0.22f, 67); }, 0.4f, Loops: true),
    ];
}
