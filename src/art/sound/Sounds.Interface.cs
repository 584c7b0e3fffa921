namespace Wendmoor.Art.Sound;

public static partial class Sounds
{
    static Sound[] Interface =>
    [
        new(Number: 2, "ButtonClick", Seconds: 0.12f, buffer =>
        {
            buffer.Marimba(0, note: buffer.PickByVariant(79, 81, 76), volume: 0.5f, length: 0.1f);
            buffer.Tick(0, pitch: buffer.PickByVariant(1500, 1650, 1400), volume: 0.15f);
        }, Volume: 0.6f, Variants: 3),
        new(Number: 44, "ButtonClick2", Seconds: 0.12f, buffer => { buffer.Marimba(0, note: buffer.PickByVariant(74, 72, 76), volume: 0.5f, length: 0.11f); buffer.Tick(0, pitch: 1100, volume: 0.1f); }, Volume: 0.55f, Variants: 3),
        new(Number: 45, "ButtonClickInactive", Seconds: 0.22f, buffer => { buffer.Marimba(0, note: 55, volume: 0.5f, length: 0.09f); buffer.Marimba(0.085f, note: 52, volume: 0.4f, length: 0.1f); }, Volume: 0.5f),
        new(Number: 22, "PatientCardOpen", Seconds: 0.4f, buffer => { buffer.Rustle(0, length: 0.2f, pitch: 3000); buffer.Tick(0.2f, pitch: 1300, volume: 0.5f); buffer.Marimba(0.2f, note: 72, volume: 0.3f, length: 0.15f); }, Volume: 0.6f),
        new(Number: 47, "PopUp", Seconds: 0.35f, buffer =>
        {
            buffer.Noise(0, length: 0.18f, startPitch: 500, endPitch: buffer.PickByVariant(2200, 1900, 2500), volume: 0.25f, width: 0.6f, attack: 0.08f);
            buffer.Bubble(0.08f, pitch: buffer.PickByVariant(380, 340, 415), volume: 0.5f, length: 0.14f);
            buffer.Marimba(0.13f, note: buffer.PickByVariant(76, 72, 79), volume: 0.25f, length: 0.2f);
        }, Volume: 0.55f, Variants: 3, MinInterval: 1),
        new(Number: 60, "Alert", Seconds: 0.8f, buffer => { buffer.Marimba(0, note: 76, volume: 0.5f, length: 0.4f); buffer.Marimba(0.16f, note: 72, volume: 0.5f, length: 0.6f); buffer.Bell(0.16f, note: 84, volume: 0.12f); }, Volume: 0.9f),
        new(Number: 61, "InfoButton", Seconds: 0.35f, buffer => { buffer.Marimba(0, note: 79, volume: 0.4f, length: 0.15f); buffer.Bell(0.06f, note: 88, volume: 0.2f, length: 0.3f); }, Volume: 0.6f),
        new(Number: 39, "EmmaHint", Seconds: 0.7f, buffer => { buffer.Marimba(0, note: 72); buffer.Marimba(0.12f, note: 79); buffer.Voice(0.1f, length: 0.35f, "m", startPitch: 230, endPitch: 290, Voices.Woman, volume: 0.4f); }, Volume: 0.8f),
        new(Number: 74, "ClockTicking", Seconds: 2, buffer => { for (var i = 0; i < 4; i++) buffer.Tick(i * 0.5f, pitch: i % 2 == 0 ? 1900 : 1500, volume: 0.5f); }, Volume: 0.6f),
        new(Number: 75, "Zip", Seconds: 0.35f, buffer =>
        {
            for (var i = 0; i < 26; i++) buffer.Tick(i * 0.011f, pitch: 1400 + i * 90, volume: 0.35f);
            buffer.Noise(0, length: 0.3f, startPitch: 1500, endPitch: 4200, volume: 0.25f, width: 0.4f);
        }, Volume: 0.6f),
        new(Number: 80, "FaxMachine", Seconds: 1.6f, buffer =>
        {
            for (var i = 0; i < 9; i++) buffer.Tone(i * 0.15f, length: 0.1f, startPitch: 620 + i % 3 * 90, endPitch: 640, volume: 0.15f, Wave.Triangle, attack: 0.01f, hold: 0.7f);
            buffer.Rustle(0.2f, length: 1.3f, pitch: 2400, volume: 0.3f);
        }, Volume: 0.6f),
        new(Number: 93, "Keyboard", Seconds: 0.9f, buffer => { for (var at = 0f; at < 0.8f; at += buffer.Random.Between(0.06f, 0.14f)) buffer.Tick(at, pitch: buffer.Random.Between(1100, 1900), volume: buffer.Random.Between(0.3f, 0.6f)); }, Volume: 0.5f),
        new(Number: 8, "DecoSelect", Seconds: 0.3f, buffer =>
        {
            buffer.Thump(0, pitch: 190, volume: 0.4f, length: 0.1f);
            buffer.Rustle(0.02f, length: 0.12f, pitch: 2600, volume: 0.25f);
            buffer.Marimba(0.03f, note: 76, volume: 0.3f, length: 0.2f);
        }, Volume: 0.7f),
        new(Number: 35, "Construction", Seconds: 1.5f, buffer =>
        {
            for (var i = 0; i < 3; i++) { buffer.Thump(i * 0.22f, pitch: 240, volume: 0.5f, length: 0.07f); buffer.Marimba(i * 0.22f, note: 62 + i % 2 * 2, volume: 0.5f, length: 0.12f); }
            for (var i = 0; i < 3; i++) buffer.Noise(0.75f + i * 0.23f, length: 0.19f, startPitch: i % 2 == 0 ? 1100 : 1700, endPitch: i % 2 == 0 ? 1700 : 1100, volume: 0.4f, width: 0.5f, attack: 0.05f);
        }, Volume: 0.8f),
        new(Number: 50, "Hit", Seconds: 0.25f, buffer => { buffer.Thump(0, pitch: 140); buffer.Tick(0, pitch: 900, volume: 0.4f); }, Volume: 0.9f),
        new(Number: 104, "LaborCover", Seconds: 0.7f, buffer => { buffer.Noise(0, length: 0.55f, startPitch: 900, endPitch: 2600, volume: 0.5f, width: 0.8f, attack: 0.15f, hold: 0.3f); buffer.Rattle(startTime: 0, endTime: 0.5f, count: 9, lowestPitch: 2400, highestPitch: 3600, volume: 0.12f); }, Volume: 0.6f),
    ];
}
