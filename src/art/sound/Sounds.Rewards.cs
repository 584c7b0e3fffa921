namespace Wendmoor.Art.Sound;

public static partial class Sounds
{
    static ReadOnlySpan<float> Scale => [72, 76, 79, 84, 88, 91];

    static Sound[] Rewards =>
    [
        new(6, "CoinIncrease", 0.45f, t =>
        {
            t.Clink(0, t.PickByVariant(91, 88, 91), 0.35f);
            t.Clink(0.06f, t.PickByVariant(96, 96, 100), 0.35f);
            t.Bell(0.06f, 84, 0.1f, 0.3f);
        }, 0.65f, Variants: 3),
        new(25, "PositiveEnergyIncrease", 0.8f, t =>
        {
            t.Sequence((at, note) => t.Bell(at, note, 0.3f, 0.6f), 0, 0.05f, 76, 79, 84, 88);
            t.Tone(0, 0.7f, SoundBuffer.GetFrequency(60), SoundBuffer.GetFrequency(64), 0.2f, attack: 0.15f);
        }, 0.7f),
        new(31, "XPIncrease", 0.7f, t => t.Sequence((at, note) => t.Bell(at, note, 0.35f, 0.5f), 0, 0.07f, t.PickByVariant(79, 76, 79), t.PickByVariant(84, 84, 88), 91), 0.7f, Variants: 3),
        new(28, "StorageIncrease", 0.5f, t => { t.Thump(0, 130, 0.6f, 0.14f); t.Marimba(0.08f, 67, 0.4f); t.Bell(0.14f, 79, 0.25f, 0.35f); }, 0.8f),
        new(21, "ObjectUpgrade", 1.2f, t =>
        {
            t.Sequence((at, note) => t.Marimba(at, note), 0, 0.09f, 60, 64, 67, 72, 76);
            t.Bell(0.45f, 84, 0.4f, 0.7f);
            t.Sparkle(0.45f, 0.9f);
        }, 1.25f),
        // A player who drags seeds over the garden pays for each patch separately. There is a minimum time between two plays of this sound, so
        // that it doesn't start again for each patch.
        new(34, "Cashing", 0.8f, t =>
        {
            t.Tick(0, 1200, 0.5f);
            t.Noise(0.02f, 0.14f, 700, 1500, 0.3f);
            t.Bell(0.14f, 88, 0.4f, 0.6f);
            for (var i = 0; i < 5; i++) t.Clink(0.2f + i * 0.06f, 92 + i % 3 * 2, 0.15f);
        }, 0.8f, MinInterval: 0.5f),
        // This sound draws attention to the list of goals. A different sound is played for the prize.
        new(-24, "GoalReached", 0.9f, t =>
        {
            t.Marimba(0, 72, 0.3f, 0.25f);
            t.Bell(0, 79, 0.2f, 0.6f);
            t.Bell(0.11f, 84, 0.28f, 0.8f);
        }, 0.6f, MinInterval: 2),
        new(37, "DiamondSpend", 0.7f, t =>
        {
            t.Sequence((at, note) => t.Clink(at, note, 0.3f), 0, 0.06f, 103, 100, 96, 91);
            t.Bell(0.2f, 79, 0.2f, 0.5f);
        }, 0.65f),
        new(48, "PrizeCollect", 1, t =>
        {
            t.Sequence((at, note) => t.Pluck(at, note), 0, 0.07f, 67, 72, 76, 79);
            t.Bell(0.28f, 84, 0.35f, 0.7f);
            t.Sparkle(0.3f, 0.7f, 5);
        }, 1.25f),
        new(49, "BoxOpen", 1.15f, t =>
        {
            t.Tone(0, 0.3f, 180, 330, 0.16f, Wave.Saw, 0.08f, 0.3f, 0.08f, 23);
            t.Thump(0.26f, 150, 0.4f, 0.1f);
            t.Sparkle(0.3f, 0.8f, 9);
        }, 1.1f),
        // A duck that hops faster and faster inside a box, and quacks.
        new(-1, "BoxHops", 1, t =>
        {
            foreach (var at in (ReadOnlySpan<float>)[0, 0.24f, 0.43f, 0.58f, 0.69f, 0.77f, 0.84f]) t.Thump(at, 118 + at * 60, 0.26f + at * 0.2f, 0.05f);
            t.Tone(0.47f, 0.62f, 420, 250, 0.10f, Wave.Saw, 0.02f, 0.3f, 0.05f, 31);
        }, 0.8f),
        .. Enumerable.Range(0, 6).Select(static i => new Sound(-1, $"PrizeCard{i}", 0.7f, t =>
        {
            t.Noise(0, 0.12f, 900, 2600, 0.16f);
            t.Bell(0.08f, Scale[i], 0.35f, 0.55f);
        }, 0.7f)),
        new(51, "Reward", 1.5f, t =>
        {
            t.Sequence((at, note) => t.Marimba(at, note, 0.5f, 0.4f), 0, 0.12f, 67, 72, 76);
            foreach (var note in (ReadOnlySpan<float>)[72, 76, 79, 84]) t.Bell(0.38f, note, 0.22f, 1);
            t.Sparkle(0.5f, 1.1f);
        }, 1.4f),
        new(62, "LvlUp", 2.6f, t =>
        {
            t.Sequence((at, note) => { t.Pluck(at, note, 0.4f, 0.7f); t.Marimba(at, note, 0.35f); }, 0, 0.13f, 60, 64, 67, 72, 67, 72, 76, 79);
            foreach (var note in (ReadOnlySpan<float>)[60, 67, 72, 76, 79, 84])
            {
                t.Bell(1.06f, note, 0.2f, 1.5f);
                t.Pluck(1.06f, note, 0.25f, 1.4f);
            }
            t.Thump(1.06f, 90, 0.4f, 0.3f);
            t.Sparkle(1.2f, 2.1f, 12);
        }, 1.55f),
        new(71, "DailyQuestStar1", 0.9f, t => { t.Bell(0, 79, 0.4f); t.Sparkle(0.08f, 0.4f, 4); }, 0.8f),
        new(72, "DailyQuestStar2", 0.9f, t => { t.Bell(0, 79, 0.3f); t.Bell(0.09f, 84, 0.4f); t.Sparkle(0.15f, 0.5f, 5); }, 0.8f),
        new(73, "DailyQuestStar3", 1.3f, t =>
        {
            t.Sequence((at, note) => t.Bell(at, note, 0.35f, 1), 0, 0.09f, 79, 84, 88, 91);
            t.Sparkle(0.3f, 0.9f, 8);
        }, 0.9f),
        new(77, "FlyingStar", 0.95f, t =>
        {
            t.Tone(0, 0.7f, SoundBuffer.GetFrequency(79), SoundBuffer.GetFrequency(96), 0.15f, attack: 0.1f, vibrato: 0.02f, vibratoRate: 14);
            t.Sparkle(0.05f, 0.6f, 9, 0.1f);
        }, 0.55f),
        new(82, "EventChest", 1.5f, t =>
        {
            t.Thump(0, 110, 0.5f);
            t.Tone(0.1f, 0.45f, 130, 240, 0.14f, Wave.Saw, 0.1f, 0.4f, 0.07f, 19);
            foreach (var note in (ReadOnlySpan<float>)[72, 76, 79, 84]) t.Bell(0.55f, note, 0.2f);
            t.Sparkle(0.6f, 1.2f, 10);
        }, 1.4f),
        new(83, "EventPopUp", 1, t =>
        {
            t.Noise(0, 0.25f, 400, 2400, 0.3f, 0.6f, 0.12f);
            foreach (var note in (ReadOnlySpan<float>)[67, 72, 76]) t.Pluck(0.16f, note, 0.4f);
            t.Bell(0.24f, 84, 0.25f, 0.7f);
        }, 0.8f),
        new(97, "Champagne", 1.2f, t =>
        {
            t.Thump(0, 320, 0.8f, 0.05f);
            t.Bubble(0, 300, 0.8f, 0.06f);
            t.Noise(0.05f, 1, 6000, 4500, 0.25f, 0.9f, 0.03f);
            t.Bubbles(0.1f, 1.1f, 40, 1200, 3000, 0.1f);
        }, 0.8f),
        new(98, "FriendsGift", 0.9f, t => { t.Rustle(0, 0.3f, 3300); t.Sequence((at, note) => t.Pluck(at, note), 0.22f, 0.08f, 72, 79, 84); }, 0.8f),
        new(101, "CollectVitamin", 0.4f, t => { t.Bubble(0, 420, 0.6f); t.Pluck(0.05f, 84, 0.5f, 0.35f); }, 0.7f),
        new(103, "GiftClaim", 1, t =>
        {
            t.Noise(0, 0.14f, 1200, 3800, 0.3f, 0.4f);
            t.Sequence((at, note) => t.Bell(at, note, 0.3f, 0.7f), 0.1f, 0.07f, 72, 76, 79, 84);
        }, 1.1f),
        new(58, "MagicPoof", 0.9f, t => { t.Noise(0, 0.3f, 1500, 350, 0.6f, 0.9f, 0.02f); t.Sparkle(0.06f, 0.6f, 9); }, 0.8f),
        new(76, "MagicPoof2", 0.9f, t =>
        {
            t.Noise(0, 0.35f, 500, 2300, 0.5f, 0.8f, 0.15f);
            t.Sequence((at, note) => t.Bell(at, note, 0.22f, 0.5f), 0.12f, 0.04f, 84, 88, 91, 96, 100);
        }, 0.8f),
        new(59, "Poof", 0.35f, t => { t.Noise(0, 0.3f, 1100, 260, 0.7f, 1, 0.015f); t.Thump(0, 120, 0.3f, 0.1f); }, 0.7f),
    ];
}
