namespace Wendmoor.Art.Sound;

public static partial class Sounds
{
    static ReadOnlySpan<float> Scale => [72, 76, 79, 84, 88, 91];

    static Sound[] Rewards =>
    [
        new(Number: 6, "CoinIncrease", Seconds: 0.45f, buffer =>
        {
            buffer.Clink(0, note: buffer.PickByVariant(91, 88, 91), volume: 0.35f);
            buffer.Clink(0.06f, note: buffer.PickByVariant(96, 96, 100), volume: 0.35f);
            buffer.Bell(0.06f, note: 84, volume: 0.1f, length: 0.3f);
        }, Volume: 0.65f, Variants: 3),
        new(Number: 25, "PositiveEnergyIncrease", Seconds: 0.8f, buffer =>
        {
            buffer.Sequence((at, note) => buffer.Bell(at, note, volume: 0.3f, length: 0.6f), at: 0, interval: 0.05f, 76, 79, 84, 88);
            buffer.Tone(0, length: 0.7f, SoundBuffer.GetFrequency(60), SoundBuffer.GetFrequency(64), volume: 0.2f, attack: 0.15f);
        }, Volume: 0.7f),
        new(Number: 31, "XPIncrease", Seconds: 0.7f, buffer => buffer.Sequence((at, note) => buffer.Bell(at, note, volume: 0.35f, length: 0.5f), at: 0, interval: 0.07f, buffer.PickByVariant(79, 76, 79), buffer.PickByVariant(84, 84, 88), 91), Volume: 0.7f, Variants: 3),
        new(Number: 28, "StorageIncrease", Seconds: 0.5f, buffer => { buffer.Thump(0, pitch: 130, volume: 0.6f, length: 0.14f); buffer.Marimba(0.08f, note: 67, volume: 0.4f); buffer.Bell(0.14f, note: 79, volume: 0.25f, length: 0.35f); }, Volume: 0.8f),
        new(Number: 21, "ObjectUpgrade", Seconds: 1.2f, buffer =>
        {
            buffer.Sequence((at, note) => buffer.Marimba(at, note), at: 0, interval: 0.09f, 60, 64, 67, 72, 76);
            buffer.Bell(0.45f, note: 84, volume: 0.4f, length: 0.7f);
            buffer.Sparkle(startTime: 0.45f, endTime: 0.9f);
        }, Volume: 1.25f),
        // A player who drags seeds over the garden pays for each patch separately. There is a minimum time between two plays of this sound, so
        // that it doesn't start again for each patch.
        new(Number: 34, "Cashing", Seconds: 0.8f, buffer =>
        {
            buffer.Tick(0, pitch: 1200, volume: 0.5f);
            buffer.Noise(0.02f, length: 0.14f, startPitch: 700, endPitch: 1500, volume: 0.3f);
            buffer.Bell(0.14f, note: 88, volume: 0.4f, length: 0.6f);
            for (var i = 0; i < 5; i++) buffer.Clink(0.2f + i * 0.06f, note: 92 + i % 3 * 2, volume: 0.15f);
        }, Volume: 0.8f, MinInterval: 0.5f),
        // This sound draws attention to the list of goals. A different sound is played for the prize.
        new(Number: -24, "GoalReached", Seconds: 0.9f, buffer =>
        {
            buffer.Marimba(0, note: 72, volume: 0.3f, length: 0.25f);
            buffer.Bell(0, note: 79, volume: 0.2f, length: 0.6f);
            buffer.Bell(0.11f, note: 84, volume: 0.28f, length: 0.8f);
        }, Volume: 0.6f, MinInterval: 2),
        new(Number: 37, "DiamondSpend", Seconds: 0.7f, buffer =>
        {
            buffer.Sequence((at, note) => buffer.Clink(at, note, volume: 0.3f), at: 0, interval: 0.06f, 103, 100, 96, 91);
            buffer.Bell(0.2f, note: 79, volume: 0.2f, length: 0.5f);
        }, Volume: 0.65f),
        new(Number: 48, "PrizeCollect", Seconds: 1, buffer =>
        {
            buffer.Sequence((at, note) => buffer.Pluck(at, note), at: 0, interval: 0.07f, 67, 72, 76, 79);
            buffer.Bell(0.28f, note: 84, volume: 0.35f, length: 0.7f);
            buffer.Sparkle(startTime: 0.3f, endTime: 0.7f, count: 5);
        }, Volume: 1.25f),
        new(Number: 49, "BoxOpen", Seconds: 1.15f, buffer =>
        {
            buffer.Tone(0, length: 0.3f, startPitch: 180, endPitch: 330, volume: 0.16f, Wave.Saw, attack: 0.08f, hold: 0.3f, vibrato: 0.08f, vibratoRate: 23);
            buffer.Thump(0.26f, pitch: 150, volume: 0.4f, length: 0.1f);
            buffer.Sparkle(startTime: 0.3f, endTime: 0.8f, count: 9);
        }, Volume: 1.1f),
        // A duck that hops faster and faster inside a box, and quacks.
        new(Number: -1, "BoxHops", Seconds: 1, buffer =>
        {
            foreach (var at in (ReadOnlySpan<float>)[0, 0.24f, 0.43f, 0.58f, 0.69f, 0.77f, 0.84f]) buffer.Thump(at, pitch: 118 + at * 60, 0.26f + at * 0.2f, length: 0.05f);
            buffer.Tone(0.47f, length: 0.62f, startPitch: 420, endPitch: 250, volume: 0.10f, Wave.Saw, attack: 0.02f, hold: 0.3f, vibrato: 0.05f, vibratoRate: 31);
        }, Volume: 0.8f),
        .. Enumerable.Range(0, 6).Select(static i => new Sound(Number: -1, $"PrizeCard{i}", Seconds: 0.7f, buffer =>
        {
            buffer.Noise(0, length: 0.12f, startPitch: 900, endPitch: 2600, volume: 0.16f);
            buffer.Bell(0.08f, note: Scale[i], volume: 0.35f, length: 0.55f);
        }, Volume: 0.7f)),
        new(Number: 51, "Reward", Seconds: 1.5f, buffer =>
        {
            buffer.Sequence((at, note) => buffer.Marimba(at, note, volume: 0.5f, length: 0.4f), at: 0, interval: 0.12f, 67, 72, 76);
            foreach (var note in (ReadOnlySpan<float>)[72, 76, 79, 84]) buffer.Bell(0.38f, note, volume: 0.22f, length: 1);
            buffer.Sparkle(startTime: 0.5f, endTime: 1.1f);
        }, Volume: 1.4f),
        new(Number: 62, "LvlUp", Seconds: 2.6f, buffer =>
        {
            buffer.Sequence((at, note) => { buffer.Pluck(at, note, volume: 0.4f, length: 0.7f); buffer.Marimba(at, note, volume: 0.35f); }, at: 0, interval: 0.13f, 60, 64, 67, 72, 67, 72, 76, 79);
            foreach (var note in (ReadOnlySpan<float>)[60, 67, 72, 76, 79, 84])
            {
                buffer.Bell(1.06f, note, volume: 0.2f, length: 1.5f);
                buffer.Pluck(1.06f, note, volume: 0.25f, length: 1.4f);
            }
            buffer.Thump(1.06f, pitch: 90, volume: 0.4f, length: 0.3f);
            buffer.Sparkle(startTime: 1.2f, endTime: 2.1f, count: 12);
        }, Volume: 1.55f),
        new(Number: 71, "DailyQuestStar1", Seconds: 0.9f, buffer => { buffer.Bell(0, note: 79, volume: 0.4f); buffer.Sparkle(startTime: 0.08f, endTime: 0.4f, count: 4); }, Volume: 0.8f),
        new(Number: 72, "DailyQuestStar2", Seconds: 0.9f, buffer => { buffer.Bell(0, note: 79, volume: 0.3f); buffer.Bell(0.09f, note: 84, volume: 0.4f); buffer.Sparkle(startTime: 0.15f, endTime: 0.5f, count: 5); }, Volume: 0.8f),
        new(Number: 73, "DailyQuestStar3", Seconds: 1.3f, buffer =>
        {
            buffer.Sequence((at, note) => buffer.Bell(at, note, volume: 0.35f, length: 1), at: 0, interval: 0.09f, 79, 84, 88, 91);
            buffer.Sparkle(startTime: 0.3f, endTime: 0.9f, count: 8);
        }, Volume: 0.9f),
        new(Number: 77, "FlyingStar", Seconds: 0.95f, buffer =>
        {
            buffer.Tone(0, length: 0.7f, SoundBuffer.GetFrequency(79), SoundBuffer.GetFrequency(96), volume: 0.15f, attack: 0.1f, vibrato: 0.02f, vibratoRate: 14);
            buffer.Sparkle(startTime: 0.05f, endTime: 0.6f, count: 9, volume: 0.1f);
        }, Volume: 0.55f),
        new(Number: 82, "EventChest", Seconds: 1.5f, buffer =>
        {
            buffer.Thump(0, pitch: 110, volume: 0.5f);
            buffer.Tone(0.1f, length: 0.45f, startPitch: 130, endPitch: 240, volume: 0.14f, Wave.Saw, attack: 0.1f, hold: 0.4f, vibrato: 0.07f, vibratoRate: 19);
            foreach (var note in (ReadOnlySpan<float>)[72, 76, 79, 84]) buffer.Bell(0.55f, note, volume: 0.2f);
            buffer.Sparkle(startTime: 0.6f, endTime: 1.2f, count: 10);
        }, Volume: 1.4f),
        new(Number: 83, "EventPopUp", Seconds: 1, buffer =>
        {
            buffer.Noise(0, length: 0.25f, startPitch: 400, endPitch: 2400, volume: 0.3f, width: 0.6f, attack: 0.12f);
            foreach (var note in (ReadOnlySpan<float>)[67, 72, 76]) buffer.Pluck(0.16f, note, volume: 0.4f);
            buffer.Bell(0.24f, note: 84, volume: 0.25f, length: 0.7f);
        }, Volume: 0.8f),
        new(Number: 97, "Champagne", Seconds: 1.2f, buffer =>
        {
            buffer.Thump(0, pitch: 320, volume: 0.8f, length: 0.05f);
            buffer.Bubble(0, pitch: 300, volume: 0.8f, length: 0.06f);
            buffer.Noise(0.05f, length: 1, startPitch: 6000, endPitch: 4500, volume: 0.25f, width: 0.9f, attack: 0.03f);
            buffer.Bubbles(startTime: 0.1f, endTime: 1.1f, count: 40, lowestPitch: 1200, highestPitch: 3000, volume: 0.1f);
        }, Volume: 0.8f),
        new(Number: 98, "FriendsGift", Seconds: 0.9f, buffer => { buffer.Rustle(0, length: 0.3f, pitch: 3300); buffer.Sequence((at, note) => buffer.Pluck(at, note), at: 0.22f, interval: 0.08f, 72, 79, 84); }, Volume: 0.8f),
        new(Number: 101, "CollectVitamin", Seconds: 0.4f, buffer => { buffer.Bubble(0, pitch: 420, volume: 0.6f); buffer.Pluck(0.05f, note: 84, volume: 0.5f, length: 0.35f); }, Volume: 0.7f),
        new(Number: 103, "GiftClaim", Seconds: 1, buffer =>
        {
            buffer.Noise(0, length: 0.14f, startPitch: 1200, endPitch: 3800, volume: 0.3f, width: 0.4f);
            buffer.Sequence((at, note) => buffer.Bell(at, note, volume: 0.3f, length: 0.7f), at: 0.1f, interval: 0.07f, 72, 76, 79, 84);
        }, Volume: 1.1f),
        new(Number: 58, "MagicPoof", Seconds: 0.9f, buffer => { buffer.Noise(0, length: 0.3f, startPitch: 1500, endPitch: 350, volume: 0.6f, width: 0.9f, attack: 0.02f); buffer.Sparkle(startTime: 0.06f, endTime: 0.6f, count: 9); }, Volume: 0.8f),
        new(Number: 76, "MagicPoof2", Seconds: 0.9f, buffer =>
        {
            buffer.Noise(0, length: 0.35f, startPitch: 500, endPitch: 2300, volume: 0.5f, width: 0.8f, attack: 0.15f);
            buffer.Sequence((at, note) => buffer.Bell(at, note, volume: 0.22f, length: 0.5f), at: 0.12f, interval: 0.04f, 84, 88, 91, 96, 100);
        }, Volume: 0.8f),
        new(Number: 59, "Poof", Seconds: 0.35f, buffer => { buffer.Noise(0, length: 0.3f, startPitch: 1100, endPitch: 260, volume: 0.7f, width: 1, attack: 0.015f); buffer.Thump(0, pitch: 120, volume: 0.3f, length: 0.1f); }, Volume: 0.7f),
    ];
}
