namespace Wendmoor.Art.Sound;

public static partial class Sounds
{
    static Sound[] People =>
    [
        new(4, "ChildCured", 0.7f, t => { t.Voice(0, 0.5f, "ie", 330, 480, Voices.Child); t.Bell(0.25f, 88, 0.12f, 0.4f); }, 0.7f),
        new(5, "ChildCured2", 0.8f, t => { for (var i = 0; i < 4; i++) t.Voice(i * 0.15f, 0.15f, "ea", 400 - i * 18, 350 - i * 18, Voices.Child, 0.5f, 0.25f, 0.1f); }, 0.65f),
        new(13, "FemaleAdultCured", 0.8f, t =>
        {
            t.Voice(0, 0.6f, "oa", 235, 300, Voices.Woman, breath: 0.12f);
            t.Bell(0.3f, 84, 0.1f, 0.4f);
        }, 0.65f),
        new(18, "MaleAdultCured", 0.8f, t => { t.Voice(0, 0.6f, "oa", 125, 160, Voices.Man, breath: 0.12f); t.Bell(0.3f, 79, 0.1f, 0.4f); }, 0.65f),
        new(14, "FemaleDoctorRoomSelect", 0.6f, t =>
        {
            t.Voice(0, 0.18f, "m", 210, 205, Voices.Woman);
            t.Voice(0.2f, 0.32f, "mu", 225, 275, Voices.Woman);
        }, 0.6f),
        new(19, "MaleDoctorRoomSelect", 0.6f, t =>
        {
            t.Voice(0, 0.18f, "m", 112, 108, Voices.Man);
            t.Voice(0.2f, 0.32f, "mu", 118, 145, Voices.Man);
        }, 0.6f),
        new(57, "Cheering", 1.9f, t => t.Crowd(0, 1.9f, 14), 0.8f),
        new(88, "PatientContaminated", 0.9f, t =>
        {
            t.Tone(0, 0.8f, 247, 196, 0.4f, Wave.Triangle, 0.05f, 0.3f, 0.03f);
            t.Tone(0, 0.8f, 294, 233, 0.3f, Wave.Triangle, 0.05f, 0.3f, 0.03f);
            t.Bubbles(0.1f, 0.7f, 6, 180, 320);
        }, 0.7f),
        new(89, "PatientDecontaminated", 1, t =>
        {
            t.Noise(0, 0.3f, 2500, 5000, 0.25f, 0.7f, 0.1f);
            t.Sequence((at, note) => t.Bell(at, note, 0.3f, 0.7f), 0.15f, 0.08f, 72, 76, 84);
        }, 0.75f),
        new(100, "PatientHelpRequest", 0.8f, t =>
        {
            t.Bell(0, 84, 0.3f, 0.5f);
            t.Bell(0.12f, 81, 0.3f, 0.6f);
            t.Voice(0.2f, 0.3f, "mu", 200, 270, Voices.Woman, 0.3f);
        }, 0.7f),
        new(-2, "HelloMan", 0.4f, t => { t.Voice(0, 0.13f, "ea", 135, 150, Voices.Man); t.Voice(0.14f, 0.24f, "o", 165, 130, Voices.Man); }, 0.6f),
        new(-3, "HelloWoman", 0.4f, t =>
        {
            t.Voice(0, 0.13f, "ea", 240, 270, Voices.Woman);
            t.Voice(0.14f, 0.24f, "o", 300, 240, Voices.Woman);
        }, 0.6f),
        new(-4, "HelloChild", 0.4f, t =>
        {
            t.Voice(0, 0.12f, "ie", 380, 460, Voices.Child);
            t.Voice(0.13f, 0.22f, "ia", 500, 400, Voices.Child);
        }, 0.55f),
        new(-6, "Giggle", 0.7f, t => { for (var i = 0; i < 5; i++) t.Voice(i * 0.11f, 0.10f, i % 2 == 0 ? "ie" : "ea", 470 - i * 14, 430 - i * 12, Voices.Child, 0.45f, 0.22f, 0.1f); }, 0.5f),
        new(-5, "Sneeze", 0.6f, t =>
        {
            t.Voice(0, 0.24f, "a", 230, 330, Voices.Woman, 0.35f, 0.3f);
            t.Noise(0.27f, 0.2f, 4200, 1700, 0.6f, 0.6f, 0.01f);
            t.Voice(0.3f, 0.2f, "u", 330, 200, Voices.Woman, 0.3f, 0.4f);
        }, 0.5f),
        // Sounds of children who are playing.
        new(-7, "Beanbag", 0.9f, t =>
        {
            t.Thump(0, 130, 0.6f, 0.22f);
            t.Rustle(0.02f, 0.3f, 1900, 0.5f);
            for (var i = 0; i < 4; i++) t.Voice(0.3f + i * 0.12f, 0.11f, "ea", 440 - i * 16, 400 - i * 14, Voices.Child, 0.35f, 0.25f, 0.1f);
        }, 0.4f),
        new(-8, "Horse", 1.3f, t =>
        {
            for (var i = 0; i < 8; i++) t.Marimba(i * 0.15f + i % 2 * 0.03f, 64 + i % 2 * 5, 0.4f, 0.12f);
            t.Voice(0.35f, 0.5f, "ie", 420, 600, Voices.Child, 0.4f);
        }, 0.38f),
        new(-9, "Bricks", 1.5f, t =>
        {
            for (var i = 0; i < 7; i++) t.Marimba(i * 0.07f + i * i * 0.004f, 76 - i * 2, 0.5f, 0.16f);
            for (var i = 0; i < 5; i++) t.Voice(0.65f + i * 0.12f, 0.11f, "ea", 480 - i * 18, 430 - i * 15, Voices.Child, 0.4f, 0.25f, 0.1f);
        }, 0.4f),
        new(-10, "Train", 1.3f, t => { foreach (var (at, length) in new[] { (0f, 0.22f), (0.3f, 0.6f) }) foreach (var note in (ReadOnlySpan<float>)[76, 79, 84]) t.Tone(at, length, SoundBuffer.GetFrequency(note), SoundBuffer.GetFrequency(note) * 0.985f, 0.16f, Wave.Triangle, 0.03f, 0.6f); }, 0.35f),
        new(-11, "Slide", 1.1f, t =>
        {
            t.Noise(0, 0.75f, 900, 2300, 0.16f, 0.6f, 0.2f, 0.2f);
            t.Voice(0.05f, 0.85f, "ui", 430, 680, Voices.Child, 0.45f, 0.12f, 0.6f);
        }, 0.4f),
        // The background noise of a busy hospital: the murmur of many people and, now and then, steps, a door or a telephone.
        new(-20, "Murmur", 22, t =>
        {
            for (var i = 0; i < 34; i++)
            {
                var size = t.Random.Pick([Voices.Man, Voices.Woman, Voices.Woman, Voices.Child]);
                var at = t.Random.Between(0, 22f);
                var pitch = 118 * size * size * t.Random.Between(0.9f, 1.2f);
                var volume = t.Random.Between(0.08f, 0.3f);
                for (var syllables = 4 + t.Random.Below(9); syllables > 0; syllables--)
                {
                    var length = t.Random.Between(0.09f, 0.22f);
                    t.Voice(at, length * 1.15f, t.Random.Pick(["mo", "ou", "ea", "mu", "oa", "eu"]), pitch * t.Random.Between(0.95f, 1.12f), pitch * t.Random.Between(0.88f, 1.05f), size * 0.92f, volume, 0.1f, 0.3f);
                    at += length;
                }
            }
            t.Noise(0, 22, 420, 420, 0.02f, 0.9f, 0.005f, 0.999f);
        }, 0.28f, Loops: true),
        new(-21, "Steps", 1.9f, t => { for (var i = 0; i < 5; i++)
        {
            t.Thump(i * 0.36f, i % 2 == 0 ? 165 : 150, 0.4f - i * 0.05f, 0.07f);
            t.Tick(i * 0.36f, 1000, 0.12f - i * 0.015f);
        } }, 0.22f, Variants: 2),
        new(-22, "Door", 0.9f, t =>
        {
            t.Noise(0, 0.4f, 500, 900, 0.25f, 0.4f, 0.2f);
            t.Thump(0.5f, 130, 0.5f, 0.12f);
            t.Tick(0.52f, 900, 0.2f);
        }, 0.25f),
        new(-23, "Telephone", 2.2f, t => { foreach (var ring in (ReadOnlySpan<float>)[0, 1.05f]) for (var i = 0; i < 14; i++) t.Bell(ring + i * 0.045f, i % 2 == 0 ? 84 : 88, 0.2f, 0.16f); }, 0.16f),
        new(102, "BabyBorn", 2.75f, t =>
        {
            t.Voice(0, 0.35f, "ea", 430, 520, 1.65f, 0.35f);
            t.Voice(0.45f, 0.5f, "ea", 470, 400, 1.65f, 0.35f);
            t.Sequence((at, note) => t.Bell(at, note, 0.25f, 1), 0.9f, 0.2f, 79, 76, 84, 79, 88);
        }, 0.8f),
    ];
}
