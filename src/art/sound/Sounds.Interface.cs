namespace Wendmoor.Art.Sound;

public static partial class Sounds
{
    static Sound[] Interface =>
    [
        new(2, "ButtonClick", 0.12f, t =>
        {
            t.Marimba(0, t.PickByVariant(79, 81, 76), 0.5f, 0.1f);
            t.Tick(0, t.PickByVariant(1500, 1650, 1400), 0.15f);
        }, 0.6f, Variants: 3),
        new(44, "ButtonClick2", 0.12f, t => { t.Marimba(0, t.PickByVariant(74, 72, 76), 0.5f, 0.11f); t.Tick(0, 1100, 0.1f); }, 0.55f, Variants: 3),
        new(45, "ButtonClickInactive", 0.22f, t => { t.Marimba(0, 55, 0.5f, 0.09f); t.Marimba(0.085f, 52, 0.4f, 0.1f); }, 0.5f),
        new(22, "PatientCardOpen", 0.4f, t => { t.Rustle(0, 0.2f, 3000); t.Tick(0.2f, 1300, 0.5f); t.Marimba(0.2f, 72, 0.3f, 0.15f); }, 0.6f),
        new(47, "PopUp", 0.35f, t =>
        {
            t.Noise(0, 0.18f, 500, t.PickByVariant(2200, 1900, 2500), 0.25f, 0.6f, 0.08f);
            t.Bubble(0.08f, t.PickByVariant(380, 340, 415), 0.5f, 0.14f);
            t.Marimba(0.13f, t.PickByVariant(76, 72, 79), 0.25f, 0.2f);
        }, 0.55f, Variants: 3, MinInterval: 1),
        new(60, "Alert", 0.8f, t => { t.Marimba(0, 76, 0.5f, 0.4f); t.Marimba(0.16f, 72, 0.5f, 0.6f); t.Bell(0.16f, 84, 0.12f); }, 0.9f),
        new(61, "InfoButton", 0.35f, t => { t.Marimba(0, 79, 0.4f, 0.15f); t.Bell(0.06f, 88, 0.2f, 0.3f); }, 0.6f),
        new(39, "EmmaHint", 0.7f, t => { t.Marimba(0, 72); t.Marimba(0.12f, 79); t.Voice(0.1f, 0.35f, "m", 230, 290, Voices.Woman, 0.4f); }, 0.8f),
        new(74, "ClockTicking", 2, t => { for (var i = 0; i < 4; i++) t.Tick(i * 0.5f, i % 2 == 0 ? 1900 : 1500, 0.5f); }, 0.6f),
        new(75, "Zip", 0.35f, t =>
        {
            for (var i = 0; i < 26; i++) t.Tick(i * 0.011f, 1400 + i * 90, 0.35f);
            t.Noise(0, 0.3f, 1500, 4200, 0.25f, 0.4f);
        }, 0.6f),
        new(80, "FaxMachine", 1.6f, t =>
        {
            for (var i = 0; i < 9; i++) t.Tone(i * 0.15f, 0.1f, 620 + i % 3 * 90, 640, 0.15f, Wave.Triangle, 0.01f, 0.7f);
            t.Rustle(0.2f, 1.3f, 2400, 0.3f);
        }, 0.6f),
        new(93, "Keyboard", 0.9f, t => { for (var at = 0f; at < 0.8f; at += t.Random.Between(0.06f, 0.14f)) t.Tick(at, t.Random.Between(1100, 1900), t.Random.Between(0.3f, 0.6f)); }, 0.5f),
        new(8, "DecoSelect", 0.3f, t =>
        {
            t.Thump(0, 190, 0.4f, 0.1f);
            t.Rustle(0.02f, 0.12f, 2600, 0.25f);
            t.Marimba(0.03f, 76, 0.3f, 0.2f);
        }, 0.7f),
        new(35, "Construction", 1.5f, t =>
        {
            for (var i = 0; i < 3; i++) { t.Thump(i * 0.22f, 240, 0.5f, 0.07f); t.Marimba(i * 0.22f, 62 + i % 2 * 2, 0.5f, 0.12f); }
            for (var i = 0; i < 3; i++) t.Noise(0.75f + i * 0.23f, 0.19f, i % 2 == 0 ? 1100 : 1700, i % 2 == 0 ? 1700 : 1100, 0.4f, 0.5f, 0.05f);
        }, 0.8f),
        new(50, "Hit", 0.25f, t => { t.Thump(0, 140); t.Tick(0, 900, 0.4f); }, 0.9f),
        new(104, "LaborCover", 0.7f, t => { t.Noise(0, 0.55f, 900, 2600, 0.5f, 0.8f, 0.15f, 0.3f); t.Rattle(0, 0.5f, 9, 2400, 3600, 0.12f); }, 0.6f),
    ];
}
