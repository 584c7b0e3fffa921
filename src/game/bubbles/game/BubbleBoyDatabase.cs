namespace Wendmoor.Bubbles;

/// <summary>The price of a game or of a bubble.</summary>
/// <param name="entryLevel">For a game, the number of games after which this price applies. For a bubble, its place in the popping order, from 1.</param>
public sealed record BubbleOpenFee(int entryLevel, ResourceType currencyType, int amount)
{
    /// <summary>Whether the bubble can be paid for by watching a film, if one is available.</summary>
    public bool AcceptsFilm => entryLevel == 2;
}

/// <summary>The settings for the bubble boy's games, such as prices and prizes, from content/economy/bubble-boy.json.</summary>
public sealed class BubbleBoyDatabase
{
    const string File = "economy/bubble-boy.json";

    /// <summary>A special prize in coins. It is rarely among the prizes of a game, and never more than once.</summary>
    public const int Jackpot = 500;

    static readonly PerRun<BubbleBoyDatabase> current = new(static () => Content.Read<BubbleBoyDatabase>(File).Validate());
    public static BubbleBoyDatabase Current => current.Value;

    /// <summary>The number of hours for which friends can see the player's best prize.</summary>
    public required int bestWonItemLifeTime { get; init; }

    public required BubbleOpenFee[] bubbleBoyEntryFee { get; init; }
    public required BubbleOpenFee[] bubbleOpenFee { get; init; }

    public required string[] decorationsReward { get; init; }
    public required int[] coinsReward { get; init; }

    /// <summary>The shortest and the longest time, in seconds, before the bubble boy begins another activity.</summary>
    public required int minAnimDuration { get; init; }
    public required int maxAnimDuration { get; init; }

    /// <summary>The number of seconds for which the bubble boy's screen shows each prize that somebody else has won.</summary>
    public required int timeToNextFeed { get; init; }
    public required int friendsFeedSize { get; init; }

    public BubbleOpenFee GetEntryFee(int playedCount) => Array.FindLast(bubbleBoyEntryFee, fee => fee.entryLevel <= playedCount) ?? bubbleBoyEntryFee[0];

    public BubbleOpenFee GetBubbleFee(int poppedCount) => bubbleOpenFee[Math.Min(poppedCount, bubbleOpenFee.Length - 1)];

    public IEnumerable<ShopRoomInfo> Decorations => decorationsReward.Select(static tag => GameData.Current.ObjectInfos.Find(tag)!);

    BubbleBoyDatabase Validate()
    {
        if (decorationsReward.FirstOrDefault(static tag => GameData.Current.ObjectInfos.Find(tag) is null) is { } unknown)
            throw CreateException($"decorationsReward: there is no \"{unknown}\"");
        if (!Array.Exists(coinsReward, static coins => coins is > 0 and not Jackpot))
            throw CreateException($"coinsReward needs an amount other than {Jackpot}, because coins fill up the boards");
        if (bubbleOpenFee.Length == 0 || bubbleBoyEntryFee.Length == 0
            || Array.Exists(bubbleBoyEntryFee, static fee => fee.amount < 1 || fee.currencyType != ResourceType.Coin))
            throw CreateException("a game must cost at least one coin, and each bubble must have a price, which may be 0");
        return this;
    }

    static InvalidDataException CreateException(string rule) => new($"content/{File}: {rule}.");
}
