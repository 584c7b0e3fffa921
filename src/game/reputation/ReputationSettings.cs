using Wendmoor.Art;

namespace Wendmoor.ReputationSystem;

public sealed record ReputationSettings(int requiredLevel, float diamondToCoinsConversionRate, float fadeTime, float fadeOutDelay,
    float timeBetweenUpdatesInSeconds, ReputationSettings.Category[] categories)
{
    static readonly Lazy<ReputationSettings> current = new(static () => Content.Read<ReputationSettings>("economy/reputation.json"));

    public static ReputationSettings Current => current.Value;

    public sealed record Category(string name, string icon, int[] levelThresholds, EventAlgorithmPair[] events)
    {
        public IconArt GetIcon() => icons.TryGetValue(icon, out var art) ? art
            : throw new InvalidDataException($"economy/reputation.json, \"{name}\": there is no icon {icon}, only {string.Join(", ", icons.Keys)}.");
    }

    static readonly Dictionary<string, IconArt> icons = new()
    {
        ["WardIcons.Heart"] = WardIcons.Heart, ["Icons.Roller"] = Icons.PaintRoller, ["FriendsIcons.AreFriends"] = FriendsIcons.AreFriends,
    };

    /// <param name="gameEvent">The name of the event that earns points: "expAdded", "sendHelpEvent" or an event of
    /// <see cref="NotificationCenter"/>.</param>
    /// <param name="calculation">The name of the class that calculates the points. Each class uses only some of the other parameters.</param>
    public sealed record EventAlgorithmPair(string gameEvent, string calculation, EconomySource[]? targetEconomySources = null,
        BuildDummyType selectedType = BuildDummyType.Decoration,
        EconomySource economySource = default, int reputationReward = 0, int reputationRewardAmount = 0)
    {
        public CategoryReputationCalculation CreateCalculation(float diamondToCoinsConversionRate) => calculation switch
        {
            nameof(MedicineBasedReputationCalculation) => new MedicineBasedReputationCalculation(diamondToCoinsConversionRate, targetEconomySources ?? []),
            nameof(BuyingDecosReputationCalculation) => new BuyingDecosReputationCalculation(diamondToCoinsConversionRate, selectedType),
            nameof(TreatmentHelpReputationCalculation) => new TreatmentHelpReputationCalculation(diamondToCoinsConversionRate),
            nameof(PlantationHelpReputationCalculation) => new PlantationHelpReputationCalculation(economySource, reputationReward),
            nameof(GiftReputationCalculation) => new GiftReputationCalculation(reputationRewardAmount),
            _ => throw new InvalidDataException($"economy/reputation.json: there is no calculation {calculation}."),
        };
    }
}
