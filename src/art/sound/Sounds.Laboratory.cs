namespace Wendmoor.Art.Sound;

public static partial class Sounds
{
    static Sound[] Laboratory =>
    [
        new(1, "BalmLabSelect", 0.5f, t =>
        {
            t.Noise(0, 0.3f, 350, 900, 0.5f, 0.4f, 0.08f);
            t.Bubble(0.2f, 210, 0.7f, 0.16f);
            t.Marimba(0.28f, 67, 0.3f, 0.2f);
        }, 0.8f),
        new(3, "CapsuleLabSelect", 0.45f, t => { t.Tick(0, 1600, 0.6f); t.Tick(0.09f, 2100, 0.6f); t.Rattle(0.13f, 0.35f, 7, 1800, 2600); }, 0.7f),
        new(9, "DripsLabSelect", 0.7f, t =>
        {
            t.Bubble(0, 900, 0.5f, 0.07f);
            t.Bubble(0.22f, 1050, 0.5f, 0.07f);
            t.Bubble(0.44f, 900, 0.5f, 0.07f);
            t.Bell(0.44f, 88, 0.12f, 0.25f);
        }, 0.7f),
        new(11, "ExtractLabSelect", 0.7f, t => { t.Noise(0, 0.5f, 4500, 2500, 0.3f, 0.7f, 0.06f); t.Bubbles(0.1f, 0.6f, 7, 350, 700); }, 0.7f),
        new(12, "EyeDropsLabSelect", 0.45f, t => { t.Bubble(0, 1200, 0.5f, 0.06f); t.Clink(0.07f, 98, 0.3f); }, 0.7f),
        new(15, "FizzyTabLabSelect", 0.9f, t =>
        {
            t.Bubble(0, 260, 0.7f, 0.12f);
            t.Noise(0.08f, 0.75f, 5200, 6500, 0.22f, 0.9f, 0.06f);
            t.Bubbles(0.08f, 0.8f, 45, 1300, 3200, 0.14f);
        }, 0.75f),
        new(16, "InhaleMistsLabSelect", 0.8f, t =>
        {
            t.Noise(0, 0.4f, 700, 2400, 0.4f, 0.6f, 0.2f);
            t.Noise(0.38f, 0.4f, 2200, 600, 0.4f, 0.7f, 0.08f);
        }, 0.7f),
        new(17, "JellyLabSelect", 0.6f, t =>
        {
            t.Tone(0, 0.55f, 240, 190, 0.5f, Wave.Triangle, 0.01f, 0.1f, 0.16f, 11);
            t.Bubble(0, 240, 0.4f, 0.1f);
        }, 0.8f),
        new(20, "NoseDropsLabSelect", 0.6f, t =>
        {
            t.Bubble(0, 800, 0.5f, 0.08f);
            t.Noise(0.16f, 0.16f, 1200, 2600, 0.4f, 0.5f, 0.1f);
            t.Noise(0.36f, 0.18f, 1300, 3000, 0.45f, 0.5f, 0.12f);
        }, 0.7f),
        new(23, "PillLabSelect", 0.5f, t => t.Rattle(0, 0.42f, 18, 1300, 2500, 0.4f), 0.7f),
        new(27, "ShotLabSelect", 0.45f, t =>
        {
            t.Tone(0, 0.2f, 400, 900, 0.2f, Wave.Triangle, 0.05f, 0.4f);
            t.Noise(0.18f, 0.2f, 3000, 5500, 0.5f, 0.6f);
            t.Tick(0.17f, 1800, 0.4f);
        }, 0.7f),
        new(29, "SyrupLabSelect", 0.8f, t => { for (var i = 0; i < 4; i++) t.Bubble(i * 0.16f, 190 + i * 32, 0.6f, 0.17f); }, 0.85f),
        new(81, "MicroscopeLab", 0.6f, t =>
        {
            t.Clink(0, 93, 0.3f);
            for (var i = 0; i < 6; i++) t.Tick(0.12f + i * 0.05f, 1500 + i * 110, 0.3f);
        }, 0.7f),
        new(95, "ElixirLab", 0.9f, t => { t.Bubbles(0, 0.75f, 15, 280, 800); t.Bell(0.3f, 79, 0.2f, 0.5f); }, 0.8f),
        new(105, "BloodLab", 0.8f, t =>
        {
            t.Bubble(0, 620, 0.5f, 0.09f);
            t.Tone(0.1f, 0.65f, 220, 262, 0.3f, Wave.Triangle, 0.12f, 0.4f);
            t.Tick(0.62f, 1700, 0.4f);
        }, 0.7f),
        new(26, "ProbeTableSelect", 0.5f, t => { t.Clink(0, 95); t.Clink(0.08f, 100); }, 0.6f),
        new(30, "TubeHolderSelect", 0.5f, t =>
        {
            t.Clink(0, 91, 0.25f);
            t.Clink(0.05f, 95, 0.25f);
            t.Clink(0.11f, 98, 0.25f);
            t.Marimba(0, 62, 0.3f, 0.1f);
        }, 0.6f),
        new(10, "ElixirSelect", 0.6f, t => { t.Clink(0, 88, 0.2f); t.Bubbles(0.03f, 0.45f, 8, 300, 620, 0.5f); }, 0.75f),
        new(7, "CollectElixir", 0.6f, t =>
        {
            t.Bubble(0, 400, 0.6f);
            t.Sequence((at, note) => t.Bell(at, note, 0.3f, 0.4f), 0.06f, 0.05f, 79, 84, 88);
        }, 0.7f),
        // The next two sounds confirm that the player has put something where it is needed, such as an elixir into a doctor's room.
        new(-16, "CureInSlot", 0.5f, t =>
        {
            t.Bubble(0, t.PickByVariant(420, 380, 460), 0.35f);
            t.Marimba(0.02f, 72, 0.35f, 0.2f);
            t.Marimba(0.09f, t.PickByVariant(79, 76, 79), 0.4f, 0.25f);
            t.Bell(0.09f, t.PickByVariant(84, 84, 88), 0.16f, 0.38f);
        }, 0.7f, Variants: 3),
        new(-17, "SowElixir", 0.55f, t =>
        {
            t.Clink(0, 88, 0.12f);
            t.Rattle(0.03f, 0.25f, 9, 1500, 2600, 0.18f);
            t.Bubbles(0.1f, 0.42f, 6, 240, 480, 0.4f);
            t.Marimba(0.02f, 67, 0.3f, 0.2f);
        }, 0.65f, Variants: 2),
        // The next two sounds tell the player that a medicine or an elixir is ready.
        new(-18, "MedicineReady", 1.1f, t =>
        {
            t.Marimba(0, 79, 0.25f, 0.25f);
            t.Bell(0, 79, 0.25f, 0.7f);
            t.Bell(0.14f, 88, 0.3f, 0.9f);
        }, 0.6f, MinInterval: 2),
        new(-19, "ElixirReady", 0.9f, t =>
        {
            t.Bubble(0, 460, 0.35f, 0.12f);
            t.Clink(0.08f, 96, 0.14f);
            t.Bell(0.1f, 84, 0.28f, 0.75f);
        }, 0.55f, MinInterval: 2),
        new(78, "Seeding", 0.7f, t => { t.Rattle(0, 0.5f, 26, 1700, 3400, 0.25f); t.Rustle(0.1f, 0.4f, 1500, 0.25f); }, 0.6f, MinInterval: 0.3f),
        new(46, "BubblePop", 0.12f, t => { t.Bubble(0, 620, 0.7f, 0.06f); t.Tick(0.03f, 1500, 0.3f); }, 0.65f),
        new(56, "PanaceaBubble", 0.7f, t => { for (var i = 0; i < 5; i++) t.Bubble(i * 0.1f, t.Random.Between(150, 330), 0.6f, 0.17f); }, 0.75f),
        new(68, "BubbleLottery", 1.1f, t =>
        {
            for (var i = 0; i < 9; i++) t.Bubble(i * 0.1f, SoundBuffer.GetFrequency(60 + i * 2.4f), 0.5f, 0.11f);
            t.Bell(0.92f, 84, 0.2f, 0.2f);
        }, 0.8f),
        new(69, "ShortBubble", 0.12f, t => t.Bubble(0, 500, 0.7f, 0.1f), 0.6f),
        new(70, "BubbleDie", 0.3f, t => { t.Tone(0, 0.2f, 700, 220, 0.5f, attack: 0.01f); t.Noise(0.02f, 0.08f, 2600, 900, 0.3f); }, 0.65f),
        // Soap bubbles that the player pops in a game. Each one sounds higher than the one before.
        .. Enumerable.Range(0, 7).Select(static i => new Sound(-1, $"SoapPops{i}", 0.5f, t =>
        {
            t.Tick(0, 2300 + i * 180, 0.5f);
            t.Bubble(0.012f, 520 + i * 85, 0.8f, 0.07f);
            t.Noise(0.02f, 0.12f, 5200, 2400, 0.22f, 0.8f, 0.01f);
            t.Bubbles(0.07f, 0.32f, 5, 900 + i * 90, 1900 + i * 120, 0.22f);
        }, 0.8f)),
        new(84, "MicroscopeTutorial1", 0.9f, t =>
        {
            t.Tick(0, 1300, 0.5f);
            t.Tone(0.05f, 0.7f, 300, 440, 0.25f, Wave.Triangle, 0.15f, 0.4f);
            t.Clink(0.6f, 96, 0.2f);
        }, 0.7f),
        new(85, "MicroscopeTutorial2", 0.9f, t =>
        {
            for (var i = 0; i < 8; i++) t.Tick(i * 0.06f, 1700 - i * 60, 0.35f);
            t.Bell(0.5f, 84, 0.25f, 0.4f);
        }, 0.7f),
        new(86, "Bacteria", 0.7f, t => { for (var i = 0; i < 4; i++) t.Voice(i * 0.14f, 0.15f, i % 2 == 0 ? "ui" : "iu", 420 + i % 3 * 70, 560, 1.9f, 0.5f); }, 0.6f),
        new(87, "Decontamination", 1.2f, t => { t.Noise(0, 0.7f, 3600, 5200, 0.4f, 0.8f, 0.04f, 0.5f); t.Sparkle(0.6f, 1, 7); }, 0.75f),
        // The sounds of the diagnostic machines at work.
        new(-11, "XRayWorks", 1.5f, t =>
        {
            t.Tone(0, 1.1f, 130, 210, 0.3f, Wave.Triangle, 0.25f, 0.3f);
            t.Tick(1.1f, 900, 0.7f);
            t.Bell(1.14f, 88, 0.2f, 0.3f);
        }, 0.7f),
        new(-12, "LungTestingWorks", 2.2f, t =>
        {
            t.Noise(0, 0.95f, 500, 2100, 0.4f, 0.6f, 0.3f);
            t.Noise(1.1f, 1, 2000, 450, 0.4f, 0.6f, 0.2f);
        }, 0.7f),
        new(-13, "MRIWorks", 2, t =>
        {
            for (var i = 0; i < 8; i++) t.Thump(i * 0.22f, i % 4 == 3 ? 130 : 95, 0.5f, 0.14f);
            t.Tone(0, 1.9f, 98, 98, 0.16f, Wave.Triangle, 0.3f, 0.4f);
        }, 0.7f),
        new(-14, "UltraSoundWorks", 1.9f, t => { for (var i = 0; i < 3; i++)
        {
            t.Bell(i * 0.5f, 91, 0.35f, 0.3f);
            t.Bell(i * 0.5f + 0.18f, 91, 0.12f, 0.3f);
        } }, 0.6f),
        new(-15, "LaserWorks", 1.4f, t =>
        {
            t.Tone(0, 0.35f, 1500, 520, 0.22f, Wave.Triangle, 0.01f, 0.2f);
            t.Tone(0.4f, 0.35f, 1700, 600, 0.2f, Wave.Triangle, 0.01f, 0.2f);
            t.Sparkle(0.7f, 0.6f, 6);
        }, 0.6f),
        new(36, "Cough", 0.8f, t => { t.Cough(0, 190, Voices.Man); t.Cough(0.32f, 170, Voices.Man, 0.5f); }, 0.55f),
        new(38, "DoctorsRoomCure", 1.1f, t =>
        {
            t.Sequence((at, note) => t.Bell(at, note, 0.3f, 0.8f), 0, 0.06f, 72, 79, 84);
            t.Sparkle(0.2f, 0.7f, 7);
        }, 0.85f),
        new(41, "TreatmentRoomCure", 1.4f, t =>
        {
            t.Sequence((at, note) => t.Pluck(at, note, 0.45f, 1), 0, 0.07f, 60, 64, 67, 72, 76, 79);
            t.Bell(0.42f, 84, 0.25f);
        }, 0.9f),
    ];
}
