namespace Wendmoor.Art.Sound;

/// <summary>
/// Voices that don't speak any words. A buzz like that of vocal cords passes through three filters, one for each of the frequencies that make up
/// a vowel.
/// </summary>
public static class Voices
{
    public const float Man = 1, Woman = 1.17f, Child = 1.4f;

    static (float First, float Second, float Third) GetFormants(char vowel) => vowel switch
    {
        'a' => (780, 1250, 2600),
        'e' => (480, 1900, 2550),
        'i' => (290, 2250, 3000),
        'o' => (470, 850, 2500),
        'u' => (320, 750, 2300),
        _ => (240, 1000, 2200), // a hum
    };

    extension(SoundBuffer buffer)
    {
        /// <param name="vowels">One or two vowels; "m" stands for a hum. If there are two letters, the voice glides from one to the other.</param>
        /// <param name="formantFactor">The factor by which the frequencies that make up a vowel are multiplied. It is higher for smaller
        /// speakers. Examples are <see cref="Man"/>, <see cref="Woman"/> and <see cref="Child"/>.</param>
        public void Voice(float at, float length, string vowels, float startPitch, float endPitch, float formantFactor, float volume = 0.5f, float breath = 0.06f, float hold = 0.4f)
        {
            var start = GetFormants(vowels[0]);
            var end = GetFormants(vowels[^1]);
            var first = new BandPassFilter();
            var second = new BandPassFilter();
            var third = new BandPassFilter();
            var phase = 0f;
            buffer.AddWave(at, length, volume, MathF.Min(0.05f, length * 0.25f), hold, time =>
            {
                var progress = MathF.Min(1, time / length * 2.5f);
                float Blend(float a, float b) => (a + (b - a) * progress) * formantFactor;
                var pitch = startPitch + (endPitch - startPitch) * time / length;
                pitch *= 1 + 0.012f * MathF.Sin(time * 34);
                phase = (phase + pitch / SoundBuffer.SampleRate) % 1;
                // Vocal cords close faster than they open, and this wave imitates them.
                var buzz = phase < 0.6f ? MathF.Sin(phase / 0.6f * MathF.PI) * phase * 1.6f - 0.3f : -0.3f;
                var air = buzz + buffer.Random.Between(-breath, breath);
                return first.Filter(air, Blend(start.First, end.First), width: 0.18f) * 7
                    + second.Filter(air, Blend(start.Second, end.Second), width: 0.12f) * 5
                    + third.Filter(air, Blend(start.Third, end.Third), width: 0.12f) * 2.5f;
            });
        }

        public void Cough(float at, float pitch, float formantFactor, float volume = 0.6f)
        {
            buffer.Noise(at, length: 0.05f, startPitch: 1500 * formantFactor, endPitch: 900 * formantFactor, volume * 0.8f, width: 0.9f);
            buffer.Voice(at + 0.02f, length: 0.2f, "oa", pitch, pitch * 0.7f, formantFactor, volume, breath: 0.7f, hold: 0.1f);
        }

        /// <summary>Adds the sound of many happy people.</summary>
        public void Crowd(float at, float length, int people, float volume = 0.3f)
        {
            for (var i = 0; i < people; i++)
            {
                var formantFactor = buffer.Random.Pick([Man, Woman, Woman, Child]);
                var pitch = 140 * formantFactor * formantFactor * buffer.Random.Between(0.9f, 1.25f);
                buffer.Voice(at + buffer.Random.Between(0, length * 0.25f), length * buffer.Random.Between(0.5f, 0.75f), buffer.Random.Pick(["ea", "ia", "u", "oa"]),
                    pitch, pitch * buffer.Random.Between(1.1f, 1.4f), formantFactor, volume, breath: 0.2f);
            }
            for (var time = 0.1f; time < length - 0.1f; time += buffer.Random.Between(0.015f, 0.05f))
                buffer.Noise(at + time, length: 0.03f, startPitch: buffer.Random.Between(900, 1900), endPitch: 900, volume * 0.7f * (1 - time / length), width: 0.5f, attack: 0.001f);
        }
    }
}
