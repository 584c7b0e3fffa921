namespace Wendmoor.Bubbles;

/// <summary>What a game costs, or one bubble of it.</summary>
/// <param name="entryLevel">Of a game: after how many it holds, until the next such record does. Of a bubble: which one it is.</param>
public sealed record BubbleOpenFee(int entryLevel, ResourceType currencyType, int amount)
{
    /// <summary>The bubble that a film can pay for.</summary>
    public bool TakesFilm => entryLevel == 2;
}

/// <summary>What the boy takes and gives: content/economy/bubble-boy.json.</summary>
public sealed class BubbleBoyDatabase
{
    const string File = "economy/bubble-boy.json";

    /// <summary>Lies on a board rarely, and never twice.</summary>
    public const int Jackpot = 500;

    static readonly PerRun<BubbleBoyDatabase> current = new(static () => Content.Read<BubbleBoyDatabase>(File).Checked());
    public static BubbleBoyDatabase Current => current.Value;

    /// <summary>Hours for which friends read of a prize.</summary>
    public required int bestWonItemLifeTime { get; init; }

    public required BubbleOpenFee[] bubbleBoyEntryFee { get; init; }
    public required BubbleOpenFee[] bubbleOpenFee { get; init; }

    /// <summary>The types that a bubble may hold.</summary>
    public required string[] decorationsReward { get; init; }
    public required int[] coinsReward { get; init; }

    /// <summary>Seconds for which the boy keeps at one thing.</summary>
    public required int minAnimDuration { get; init; }
    public required int maxAnimDuration { get; init; }

    /// <summary>Seconds for which one piece of news is shown, and how many there are.</summary>
    public required int timeToNextFeed { get; init; }
    public required int friendsFeedSize { get; init; }

    /// <param name="games">How many the player has had.</param>
    public BubbleOpenFee GetEntryFee(int games) => Array.FindLast(bubbleBoyEntryFee, fee => fee.entryLevel <= games) ?? bubbleBoyEntryFee[0];

    /// <param name="opened">How many bubbles of this game are open already.</param>
    public BubbleOpenFee GetBubbleFee(int opened) => bubbleOpenFee[Math.Min(opened, bubbleOpenFee.Length - 1)];

    public IEnumerable<ShopRoomInfo> Decorations => decorationsReward.Select(static tag => GameData.Current.Shop.Find(tag)!);

    BubbleBoyDatabase Checked()
    {
        if (decorationsReward.FirstOrDefault(static tag => GameData.Current.Shop.Find(tag) is null) is { } unknown)
            throw Wrong($"decorationsReward: there is no \"{unknown}\"");
        if (!Array.Exists(coinsReward, static coins => coins is > 0 and not Jackpot))
            throw Wrong($"coinsReward needs an amount besides {Jackpot}, with which boards are filled up");
        if (bubbleOpenFee.Length == 0 || bubbleBoyEntryFee.Length == 0
            || Array.Exists(bubbleBoyEntryFee, static fee => fee.amount < 1 || fee.currencyType != ResourceType.Coin))
            throw Wrong("a game costs at least one coin, and each bubble has a price, be it 0");
        return this;
    }

    static InvalidDataException Wrong(string rule) => new($"content/{File}: {rule}.");
}
