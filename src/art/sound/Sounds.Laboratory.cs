namespace Wendmoor.Art.Sound;

public static partial class Sounds
{
    static Sound[] Laboratory =>
    [
        new(Number: 1, "BalmLabSelect", Seconds: 0.5f, buffer =>
        {
            buffer.Noise(0, length: 0.3f, startPitch: 350, endPitch: 900, volume: 0.5f, width: 0.4f, attack: 0.08f);
            buffer.Bubble(0.2f, pitch: 210, volume: 0.7f, length: 0.16f);
            buffer.Marimba(0.28f, note: 67, volume: 0.3f, length: 0.2f);
        }, Volume: 0.8f),
        new(Number: 3, "CapsuleLabSelect", Seconds: 0.45f, buffer => { buffer.Tick(0, pitch: 1600, volume: 0.6f); buffer.Tick(0.09f, pitch: 2100, volume: 0.6f); buffer.Rattle(startTime: 0.13f, endTime: 0.35f, count: 7, lowestPitch: 1800, highestPitch: 2600); }, Volume: 0.7f),
        new(Number: 9, "DripsLabSelect", Seconds: 0.7f, buffer =>
        {
            buffer.Bubble(0, pitch: 900, volume: 0.5f, length: 0.07f);
            buffer.Bubble(0.22f, pitch: 1050, volume: 0.5f, length: 0.07f);
            buffer.Bubble(0.44f, pitch: 900, volume: 0.5f, length: 0.07f);
            buffer.Bell(0.44f, note: 88, volume: 0.12f, length: 0.25f);
        }, Volume: 0.7f),
        new(Number: 11, "ExtractLabSelect", Seconds: 0.7f, buffer => { buffer.Noise(0, length: 0.5f, startPitch: 4500, endPitch: 2500, volume: 0.3f, width: 0.7f, attack: 0.06f); buffer.Bubbles(startTime: 0.1f, endTime: 0.6f, count: 7, lowestPitch: 350, highestPitch: 700); }, Volume: 0.7f),
        new(Number: 12, "EyeDropsLabSelect", Seconds: 0.45f, buffer => { buffer.Bubble(0, pitch: 1200, volume: 0.5f, length: 0.06f); buffer.Clink(0.07f, note: 98, volume: 0.3f); }, Volume: 0.7f),
        new(Number: 15, "FizzyTabLabSelect", Seconds: 0.9f, buffer =>
        {
            buffer.Bubble(0, pitch: 260, volume: 0.7f, length: 0.12f);
            buffer.Noise(0.08f, length: 0.75f, startPitch: 5200, endPitch: 6500, volume: 0.22f, width: 0.9f, attack: 0.06f);
            buffer.Bubbles(startTime: 0.08f, endTime: 0.8f, count: 45, lowestPitch: 1300, highestPitch: 3200, volume: 0.14f);
        }, Volume: 0.75f),
        new(Number: 16, "InhaleMistsLabSelect", Seconds: 0.8f, buffer =>
        {
            buffer.Noise(0, length: 0.4f, startPitch: 700, endPitch: 2400, volume: 0.4f, width: 0.6f, attack: 0.2f);
            buffer.Noise(0.38f, length: 0.4f, startPitch: 2200, endPitch: 600, volume: 0.4f, width: 0.7f, attack: 0.08f);
        }, Volume: 0.7f),
        new(Number: 17, "JellyLabSelect", Seconds: 0.6f, buffer =>
        {
            buffer.Tone(0, length: 0.55f, startPitch: 240, endPitch: 190, volume: 0.5f, Wave.Triangle, attack: 0.01f, hold: 0.1f, vibrato: 0.16f, vibratoRate: 11);
            buffer.Bubble(0, pitch: 240, volume: 0.4f, length: 0.1f);
        }, Volume: 0.8f),
        new(Number: 20, "NoseDropsLabSelect", Seconds: 0.6f, buffer =>
        {
            buffer.Bubble(0, pitch: 800, volume: 0.5f, length: 0.08f);
            buffer.Noise(0.16f, length: 0.16f, startPitch: 1200, endPitch: 2600, volume: 0.4f, width: 0.5f, attack: 0.1f);
            buffer.Noise(0.36f, length: 0.18f, startPitch: 1300, endPitch: 3000, volume: 0.45f, width: 0.5f, attack: 0.12f);
        }, Volume: 0.7f),
        new(Number: 23, "PillLabSelect", Seconds: 0.5f, buffer => buffer.Rattle(startTime: 0, endTime: 0.42f, count: 18, lowestPitch: 1300, highestPitch: 2500, volume: 0.4f), Volume: 0.7f),
        new(Number: 27, "ShotLabSelect", Seconds: 0.45f, buffer =>
        {
            buffer.Tone(0, length: 0.2f, startPitch: 400, endPitch: 900, volume: 0.2f, Wave.Triangle, attack: 0.05f, hold: 0.4f);
            buffer.Noise(0.18f, length: 0.2f, startPitch: 3000, endPitch: 5500, volume: 0.5f, width: 0.6f);
            buffer.Tick(0.17f, pitch: 1800, volume: 0.4f);
        }, Volume: 0.7f),
        new(Number: 29, "SyrupLabSelect", Seconds: 0.8f, buffer => { for (var i = 0; i < 4; i++) buffer.Bubble(i * 0.16f, pitch: 190 + i * 32, volume: 0.6f, length: 0.17f); }, Volume: 0.85f),
        new(Number: 81, "MicroscopeLab", Seconds: 0.6f, buffer =>
        {
            buffer.Clink(0, note: 93, volume: 0.3f);
            for (var i = 0; i < 6; i++) buffer.Tick(0.12f + i * 0.05f, pitch: 1500 + i * 110, volume: 0.3f);
        }, Volume: 0.7f),
        new(Number: 95, "ElixirLab", Seconds: 0.9f, buffer => { buffer.Bubbles(startTime: 0, endTime: 0.75f, count: 15, lowestPitch: 280, highestPitch: 800); buffer.Bell(0.3f, note: 79, volume: 0.2f, length: 0.5f); }, Volume: 0.8f),
        new(Number: 105, "BloodLab", Seconds: 0.8f, buffer =>
        {
            buffer.Bubble(0, pitch: 620, volume: 0.5f, length: 0.09f);
            buffer.Tone(0.1f, length: 0.65f, startPitch: 220, endPitch: 262, volume: 0.3f, Wave.Triangle, attack: 0.12f, hold: 0.4f);
            buffer.Tick(0.62f, pitch: 1700, volume: 0.4f);
        }, Volume: 0.7f),
        new(Number: 26, "ProbeTableSelect", Seconds: 0.5f, buffer => { buffer.Clink(0, note: 95); buffer.Clink(0.08f, note: 100); }, Volume: 0.6f),
        new(Number: 30, "TubeHolderSelect", Seconds: 0.5f, buffer =>
        {
            buffer.Clink(0, note: 91, volume: 0.25f);
            buffer.Clink(0.05f, note: 95, volume: 0.25f);
            buffer.Clink(0.11f, note: 98, volume: 0.25f);
            buffer.Marimba(0, note: 62, volume: 0.3f, length: 0.1f);
        }, Volume: 0.6f),
        new(Number: 10, "ElixirSelect", Seconds: 0.6f, buffer => { buffer.Clink(0, note: 88, volume: 0.2f); buffer.Bubbles(startTime: 0.03f, endTime: 0.45f, count: 8, lowestPitch: 300, highestPitch: 620, volume: 0.5f); }, Volume: 0.75f),
        new(Number: 7, "CollectElixir", Seconds: 0.6f, buffer =>
        {
            buffer.Bubble(0, pitch: 400, volume: 0.6f);
            buffer.Sequence((at, note) => buffer.Bell(at, note, volume: 0.3f, length: 0.4f), at: 0.06f, interval: 0.05f, 79, 84, 88);
        }, Volume: 0.7f),
        // The next two sounds confirm that the player has put something to use, such as an elixir in a doctor's room.
        new(Number: -16, "CureInSlot", Seconds: 0.5f, buffer =>
        {
            buffer.Bubble(0, pitch: buffer.PickByVariant(420, 380, 460), volume: 0.35f);
            buffer.Marimba(0.02f, note: 72, volume: 0.35f, length: 0.2f);
            buffer.Marimba(0.09f, note: buffer.PickByVariant(79, 76, 79), volume: 0.4f, length: 0.25f);
            buffer.Bell(0.09f, note: buffer.PickByVariant(84, 84, 88), volume: 0.16f, length: 0.38f);
        }, Volume: 0.7f, Variants: 3),
        new(Number: -17, "SowElixir", Seconds: 0.55f, buffer =>
        {
            buffer.Clink(0, note: 88, volume: 0.12f);
            buffer.Rattle(startTime: 0.03f, endTime: 0.25f, count: 9, lowestPitch: 1500, highestPitch: 2600, volume: 0.18f);
            buffer.Bubbles(startTime: 0.1f, endTime: 0.42f, count: 6, lowestPitch: 240, highestPitch: 480, volume: 0.4f);
            buffer.Marimba(0.02f, note: 67, volume: 0.3f, length: 0.2f);
        }, Volume: 0.65f, Variants: 2),
        new(Number: -18, "MedicineReady", Seconds: 1.1f, buffer =>
        {
            buffer.Marimba(0, note: 79, volume: 0.25f, length: 0.25f);
            buffer.Bell(0, note: 79, volume: 0.25f, length: 0.7f);
            buffer.Bell(0.14f, note: 88, volume: 0.3f, length: 0.9f);
        }, Volume: 0.6f, MinInterval: 2),
        new(Number: -19, "ElixirReady", Seconds: 0.9f, buffer =>
        {
            buffer.Bubble(0, pitch: 460, volume: 0.35f, length: 0.12f);
            buffer.Clink(0.08f, note: 96, volume: 0.14f);
            buffer.Bell(0.1f, note: 84, volume: 0.28f, length: 0.75f);
        }, Volume: 0.55f, MinInterval: 2),
        new(Number: 78, "Seeding", Seconds: 0.7f, buffer => { buffer.Rattle(startTime: 0, endTime: 0.5f, count: 26, lowestPitch: 1700, highestPitch: 3400, volume: 0.25f); buffer.Rustle(0.1f, length: 0.4f, pitch: 1500, volume: 0.25f); }, Volume: 0.6f, MinInterval: 0.3f),
        new(Number: 46, "BubblePop", Seconds: 0.12f, buffer => { buffer.Bubble(0, pitch: 620, volume: 0.7f, length: 0.06f); buffer.Tick(0.03f, pitch: 1500, volume: 0.3f); }, Volume: 0.65f),
        new(Number: 56, "PanaceaBubble", Seconds: 0.7f, buffer => { for (var i = 0; i < 5; i++) buffer.Bubble(i * 0.1f, pitch: buffer.Random.Between(150, 330), volume: 0.6f, length: 0.17f); }, Volume: 0.75f),
        new(Number: 68, "BubbleLottery", Seconds: 1.1f, buffer =>
        {
            for (var i = 0; i < 9; i++) buffer.Bubble(i * 0.1f, pitch: SoundBuffer.GetFrequency(60 + i * 2.4f), volume: 0.5f, length: 0.11f);
            buffer.Bell(0.92f, note: 84, volume: 0.2f, length: 0.2f);
        }, Volume: 0.8f),
        new(Number: 69, "ShortBubble", Seconds: 0.12f, buffer => buffer.Bubble(0, pitch: 500, volume: 0.7f, length: 0.1f), Volume: 0.6f),
        new(Number: 70, "BubbleDie", Seconds: 0.3f, buffer => { buffer.Tone(0, length: 0.2f, startPitch: 700, endPitch: 220, volume: 0.5f, attack: 0.01f); buffer.Noise(0.02f, length: 0.08f, startPitch: 2600, endPitch: 900, volume: 0.3f); }, Volume: 0.65f),
        // Soap bubbles that the player pops in a game. Each one sounds higher than the one before.
        .. Enumerable.Range(0, 7).Select(static i => new Sound(Number: -1, $"SoapPops{i}", Seconds: 0.5f, buffer =>
        {
            buffer.Tick(0, pitch: 2300 + i * 180, volume: 0.5f);
            buffer.Bubble(0.012f, pitch: 520 + i * 85, volume: 0.8f, length: 0.07f);
            buffer.Noise(0.02f, length: 0.12f, startPitch: 5200, endPitch: 2400, volume: 0.22f, width: 0.8f, attack: 0.01f);
            buffer.Bubbles(startTime: 0.07f, endTime: 0.32f, count: 5, lowestPitch: 900 + i * 90, highestPitch: 1900 + i * 120, volume: 0.22f);
        }, Volume: 0.8f)),
        new(Number: 84, "MicroscopeTutorial1", Seconds: 0.9f, buffer =>
        {
            buffer.Tick(0, pitch: 1300, volume: 0.5f);
            buffer.Tone(0.05f, length: 0.7f, startPitch: 300, endPitch: 440, volume: 0.25f, Wave.Triangle, attack: 0.15f, hold: 0.4f);
            buffer.Clink(0.6f, note: 96, volume: 0.2f);
        }, Volume: 0.7f),
        new(Number: 85, "MicroscopeTutorial2", Seconds: 0.9f, buffer =>
        {
            for (var i = 0; i < 8; i++) buffer.Tick(i * 0.06f, pitch: 1700 - i * 60, volume: 0.35f);
            buffer.Bell(0.5f, note: 84, volume: 0.25f, length: 0.4f);
        }, Volume: 0.7f),
        new(Number: 86, "Bacteria", Seconds: 0.7f, buffer => { for (var i = 0; i < 4; i++) buffer.Voice(i * 0.14f, length: 0.15f, i % 2 == 0 ? "ui" : "iu", startPitch: 420 + i % 3 * 70, endPitch: 560, formantFactor: 1.9f, volume: 0.5f); }, Volume: 0.6f),
        new(Number: 87, "Decontamination", Seconds: 1.2f, buffer => { buffer.Noise(0, length: 0.7f, startPitch: 3600, endPitch: 5200, volume: 0.4f, width: 0.8f, attack: 0.04f, hold: 0.5f); buffer.Sparkle(startTime: 0.6f, endTime: 1, count: 7); }, Volume: 0.75f),
        // The next five sounds are those of the diagnostic machines at work.
        new(Number: -11, "XRayWorks", Seconds: 1.5f, buffer =>
        {
            buffer.Tone(0, length: 1.1f, startPitch: 130, endPitch: 210, volume: 0.3f, Wave.Triangle, attack: 0.25f, hold: 0.3f);
            buffer.Tick(1.1f, pitch: 900, volume: 0.7f);
            buffer.Bell(1.14f, note: 88, volume: 0.2f, length: 0.3f);
        }, Volume: 0.7f),
        new(Number: -12, "LungTestingWorks", Seconds: 2.2f, buffer =>
        {
            buffer.Noise(0, length: 0.95f, startPitch: 500, endPitch: 2100, volume: 0.4f, width: 0.6f, attack: 0.3f);
            buffer.Noise(1.1f, length: 1, startPitch: 2000, endPitch: 450, volume: 0.4f, width: 0.6f, attack: 0.2f);
        }, Volume: 0.7f),
        new(Number: -13, "MRIWorks", Seconds: 2, buffer =>
        {
            for (var i = 0; i < 8; i++) buffer.Thump(i * 0.22f, pitch: i % 4 == 3 ? 130 : 95, volume: 0.5f, length: 0.14f);
            buffer.Tone(0, length: 1.9f, startPitch: 98, endPitch: 98, volume: 0.16f, Wave.Triangle, attack: 0.3f, hold: 0.4f);
        }, Volume: 0.7f),
        new(Number: -14, "UltraSoundWorks", Seconds: 1.9f, buffer => { for (var i = 0; i < 3; i++)
        {
            buffer.Bell(i * 0.5f, note: 91, volume: 0.35f, length: 0.3f);
            buffer.Bell(i * 0.5f + 0.18f, note: 91, volume: 0.12f, length: 0.3f);
        } }, Volume: 0.6f),
        new(Number: -15, "LaserWorks", Seconds: 1.4f, buffer =>
        {
            buffer.Tone(0, length: 0.35f, startPitch: 1500, endPitch: 520, volume: 0.22f, Wave.Triangle, attack: 0.01f, hold: 0.2f);
            buffer.Tone(0.4f, length: 0.35f, startPitch: 1700, endPitch: 600, volume: 0.2f, Wave.Triangle, attack: 0.01f, hold: 0.2f);
            buffer.Sparkle(startTime: 0.7f, endTime: 0.6f, count: 6);
        }, Volume: 0.6f),
        new(Number: 36, "Cough", Seconds: 0.8f, buffer => { buffer.Cough(0, pitch: 190, Voices.Man); buffer.Cough(0.32f, pitch: 170, Voices.Man, volume: 0.5f); }, Volume: 0.55f),
        new(Number: 38, "DoctorsRoomCure", Seconds: 1.1f, buffer =>
        {
            buffer.Sequence((at, note) => buffer.Bell(at, note, volume: 0.3f, length: 0.8f), at: 0, interval: 0.06f, 72, 79, 84);
            buffer.Sparkle(startTime: 0.2f, endTime: 0.7f, count: 7);
        }, Volume: 0.85f),
        new(Number: 41, "TreatmentRoomCure", Seconds: 1.4f, buffer =>
        {
            buffer.Sequence((at, note) => buffer.Pluck(at, note, volume: 0.45f, length: 1), at: 0, interval: 0.07f, 60, 64, 67, 72, 76, 79);
            buffer.Bell(0.42f, note: 84, volume: 0.25f);
        }, Volume: 0.9f),
    ];
}
