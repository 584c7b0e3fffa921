namespace Wendmoor.Art.Sound;

public static partial class Sounds
{
    static Sound[] People =>
    [
        new(Number: 4, "ChildCured", Seconds: 0.7f, buffer => { buffer.Voice(0, length: 0.5f, "ie", startPitch: 330, endPitch: 480, Voices.Child); buffer.Bell(0.25f, note: 88, volume: 0.12f, length: 0.4f); }, Volume: 0.7f),
        new(Number: 5, "ChildCured2", Seconds: 0.8f, buffer => { for (var i = 0; i < 4; i++) buffer.Voice(i * 0.15f, length: 0.15f, "ea", startPitch: 400 - i * 18, endPitch: 350 - i * 18, Voices.Child, volume: 0.5f, breath: 0.25f, hold: 0.1f); }, Volume: 0.65f),
        new(Number: 13, "FemaleAdultCured", Seconds: 0.8f, buffer =>
        {
            buffer.Voice(0, length: 0.6f, "oa", startPitch: 235, endPitch: 300, Voices.Woman, breath: 0.12f);
            buffer.Bell(0.3f, note: 84, volume: 0.1f, length: 0.4f);
        }, Volume: 0.65f),
        new(Number: 18, "MaleAdultCured", Seconds: 0.8f, buffer => { buffer.Voice(0, length: 0.6f, "oa", startPitch: 125, endPitch: 160, Voices.Man, breath: 0.12f); buffer.Bell(0.3f, note: 79, volume: 0.1f, length: 0.4f); }, Volume: 0.65f),
        new(Number: 14, "FemaleDoctorRoomSelect", Seconds: 0.6f, buffer =>
        {
            buffer.Voice(0, length: 0.18f, "m", startPitch: 210, endPitch: 205, Voices.Woman);
            buffer.Voice(0.2f, length: 0.32f, "mu", startPitch: 225, endPitch: 275, Voices.Woman);
        }, Volume: 0.6f),
        new(Number: 19, "MaleDoctorRoomSelect", Seconds: 0.6f, buffer =>
        {
            buffer.Voice(0, length: 0.18f, "m", startPitch: 112, endPitch: 108, Voices.Man);
            buffer.Voice(0.2f, length: 0.32f, "mu", startPitch: 118, endPitch: 145, Voices.Man);
        }, Volume: 0.6f),
        new(Number: 57, "Cheering", Seconds: 1.9f, buffer => buffer.Crowd(0, length: 1.9f, people: 14), Volume: 0.8f),
        new(Number: 88, "PatientContaminated", Seconds: 0.9f, buffer =>
        {
            buffer.Tone(0, length: 0.8f, startPitch: 247, endPitch: 196, volume: 0.4f, Wave.Triangle, attack: 0.05f, hold: 0.3f, vibrato: 0.03f);
            buffer.Tone(0, length: 0.8f, startPitch: 294, endPitch: 233, volume: 0.3f, Wave.Triangle, attack: 0.05f, hold: 0.3f, vibrato: 0.03f);
            buffer.Bubbles(startTime: 0.1f, endTime: 0.7f, count: 6, lowestPitch: 180, highestPitch: 320);
        }, Volume: 0.7f),
        new(Number: 89, "PatientDecontaminated", Seconds: 1, buffer =>
        {
            buffer.Noise(0, length: 0.3f, startPitch: 2500, endPitch: 5000, volume: 0.25f, width: 0.7f, attack: 0.1f);
            buffer.Sequence((at, note) => buffer.Bell(at, note, volume: 0.3f, length: 0.7f), at: 0.15f, interval: 0.08f, 72, 76, 84);
        }, Volume: 0.75f),
        new(Number: 100, "PatientHelpRequest", Seconds: 0.8f, buffer =>
        {
            buffer.Bell(0, note: 84, volume: 0.3f, length: 0.5f);
            buffer.Bell(0.12f, note: 81, volume: 0.3f, length: 0.6f);
            buffer.Voice(0.2f, length: 0.3f, "mu", startPitch: 200, endPitch: 270, Voices.Woman, volume: 0.3f);
        }, Volume: 0.7f),
        new(Number: -2, "HelloMan", Seconds: 0.4f, buffer => { buffer.Voice(0, length: 0.13f, "ea", startPitch: 135, endPitch: 150, Voices.Man); buffer.Voice(0.14f, length: 0.24f, "o", startPitch: 165, endPitch: 130, Voices.Man); }, Volume: 0.6f),
        new(Number: -3, "HelloWoman", Seconds: 0.4f, buffer =>
        {
            buffer.Voice(0, length: 0.13f, "ea", startPitch: 240, endPitch: 270, Voices.Woman);
            buffer.Voice(0.14f, length: 0.24f, "o", startPitch: 300, endPitch: 240, Voices.Woman);
        }, Volume: 0.6f),
        new(Number: -4, "HelloChild", Seconds: 0.4f, buffer =>
        {
            buffer.Voice(0, length: 0.12f, "ie", startPitch: 380, endPitch: 460, Voices.Child);
            buffer.Voice(0.13f, length: 0.22f, "ia", startPitch: 500, endPitch: 400, Voices.Child);
        }, Volume: 0.55f),
        new(Number: -6, "Giggle", Seconds: 0.7f, buffer => { for (var i = 0; i < 5; i++) buffer.Voice(i * 0.11f, length: 0.10f, i % 2 == 0 ? "ie" : "ea", startPitch: 470 - i * 14, endPitch: 430 - i * 12, Voices.Child, volume: 0.45f, breath: 0.22f, hold: 0.1f); }, Volume: 0.5f),
        new(Number: -5, "Sneeze", Seconds: 0.6f, buffer =>
        {
            buffer.Voice(0, length: 0.24f, "a", startPitch: 230, endPitch: 330, Voices.Woman, volume: 0.35f, breath: 0.3f);
            buffer.Noise(0.27f, length: 0.2f, startPitch: 4200, endPitch: 1700, volume: 0.6f, width: 0.6f, attack: 0.01f);
            buffer.Voice(0.3f, length: 0.2f, "u", startPitch: 330, endPitch: 200, Voices.Woman, volume: 0.3f, breath: 0.4f);
        }, Volume: 0.5f),
        // The next five sounds are those of children at play.
        new(Number: -7, "Beanbag", Seconds: 0.9f, buffer =>
        {
            buffer.Thump(0, pitch: 130, volume: 0.6f, length: 0.22f);
            buffer.Rustle(0.02f, length: 0.3f, pitch: 1900, volume: 0.5f);
            for (var i = 0; i < 4; i++) buffer.Voice(0.3f + i * 0.12f, length: 0.11f, "ea", startPitch: 440 - i * 16, endPitch: 400 - i * 14, Voices.Child, volume: 0.35f, breath: 0.25f, hold: 0.1f);
        }, Volume: 0.4f),
        new(Number: -8, "Horse", Seconds: 1.3f, buffer =>
        {
            for (var i = 0; i < 8; i++) buffer.Marimba(i * 0.15f + i % 2 * 0.03f, note: 64 + i % 2 * 5, volume: 0.4f, length: 0.12f);
            buffer.Voice(0.35f, length: 0.5f, "ie", startPitch: 420, endPitch: 600, Voices.Child, volume: 0.4f);
        }, Volume: 0.38f),
        new(Number: -9, "Bricks", Seconds: 1.5f, buffer =>
        {
            for (var i = 0; i < 7; i++) buffer.Marimba(i * 0.07f + i * i * 0.004f, note: 76 - i * 2, volume: 0.5f, length: 0.16f);
            for (var i = 0; i < 5; i++) buffer.Voice(0.65f + i * 0.12f, length: 0.11f, "ea", startPitch: 480 - i * 18, endPitch: 430 - i * 15, Voices.Child, volume: 0.4f, breath: 0.25f, hold: 0.1f);
        }, Volume: 0.4f),
        new(Number: -10, "Train", Seconds: 1.3f, buffer => { foreach (var (at, length) in new[] { (0f, 0.22f), (0.3f, 0.6f) }) foreach (var note in (ReadOnlySpan<float>)[76, 79, 84]) buffer.Tone(at, length, SoundBuffer.GetFrequency(note), SoundBuffer.GetFrequency(note) * 0.985f, volume: 0.16f, Wave.Triangle, attack: 0.03f, hold: 0.6f); }, Volume: 0.35f),
        new(Number: -11, "Slide", Seconds: 1.1f, buffer =>
        {
            buffer.Noise(0, length: 0.75f, startPitch: 900, endPitch: 2300, volume: 0.16f, width: 0.6f, attack: 0.2f, hold: 0.2f);
            buffer.Voice(0.05f, length: 0.85f, "ui", startPitch: 430, endPitch: 680, Voices.Child, volume: 0.45f, breath: 0.12f, hold: 0.6f);
        }, Volume: 0.4f),
        // The next four sounds are the background noise of a busy hospital: the murmur of many people and, now and then, steps, a door or a telephone.
        new(Number: -20, "Murmur", Seconds: 22, buffer =>
        {
            for (var i = 0; i < 34; i++)
            {
                var formantFactor = buffer.Random.Pick([Voices.Man, Voices.Woman, Voices.Woman, Voices.Child]);
                var at = buffer.Random.Between(0, 22f);
                var pitch = 118 * formantFactor * formantFactor * buffer.Random.Between(0.9f, 1.2f);
                var volume = buffer.Random.Between(0.08f, 0.3f);
                for (var syllables = 4 + buffer.Random.Below(9); syllables > 0; syllables--)
                {
                    var length = buffer.Random.Between(0.09f, 0.22f);
                    buffer.Voice(at, length * 1.15f, buffer.Random.Pick(["mo", "ou", "ea", "mu", "oa", "eu"]), pitch * buffer.Random.Between(0.95f, 1.12f), pitch * buffer.Random.Between(0.88f, 1.05f), formantFactor * 0.92f, volume, breath: 0.1f, hold: 0.3f);
                    at += length;
                }
            }
            buffer.Noise(0, length: 22, startPitch: 420, endPitch: 420, volume: 0.02f, width: 0.9f, attack: 0.005f, hold: 0.999f);
        }, Volume: 0.28f, Loops: true),
        new(Number: -21, "Steps", Seconds: 1.9f, buffer => { for (var i = 0; i < 5; i++)
        {
            buffer.Thump(i * 0.36f, pitch: i % 2 == 0 ? 165 : 150, volume: 0.4f - i * 0.05f, length: 0.07f);
            buffer.Tick(i * 0.36f, pitch: 1000, volume: 0.12f - i * 0.015f);
        } }, Volume: 0.22f, Variants: 2),
        new(Number: -22, "Door", Seconds: 0.9f, buffer =>
        {
            buffer.Noise(0, length: 0.4f, startPitch: 500, endPitch: 900, volume: 0.25f, width: 0.4f, attack: 0.2f);
            buffer.Thump(0.5f, pitch: 130, volume: 0.5f, length: 0.12f);
            buffer.Tick(0.52f, pitch: 900, volume: 0.2f);
        }, Volume: 0.25f),
        new(Number: -23, "Telephone", Seconds: 2.2f, buffer => { foreach (var ring in (ReadOnlySpan<float>)[0, 1.05f]) for (var i = 0; i < 14; i++) buffer.Bell(ring + i * 0.045f, note: i % 2 == 0 ? 84 : 88, volume: 0.2f, length: 0.16f); }, Volume: 0.16f),
        new(Number: 102, "BabyBorn", Seconds: 2.75f, buffer =>
        {
            buffer.Voice(0, length: 0.35f, "ea", startPitch: 430, endPitch: 520, formantFactor: 1.65f, volume: 0.35f);
            buffer.Voice(0.45f, length: 0.5f, "ea", startPitch: 470, endPitch: 400, formantFactor: 1.65f, volume: 0.35f);
            buffer.Sequence((at, note) => buffer.Bell(at, note, volume: 0.25f, length: 1), at: 0.9f, interval: 0.2f, 79, 76, 84, 79, 88);
        }, Volume: 0.8f),
    ];
}
