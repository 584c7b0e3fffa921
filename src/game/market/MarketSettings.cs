namespace Wendmoor.Market;

/// <summary>Prices and periods of the pharmacy: <c>content/economy/market.json</c>. Times are in seconds, prices in diamonds.</summary>
public sealed record MarketSettings
{
    static readonly PerRun<MarketSettings> read = new(static () => Content.Read<MarketSettings>("economy/market.json"));

    public static MarketSettings Current => read.Value;

    /// <summary>Between two free adverts; no timer of the pharmacy is ever longer.</summary>
    public required float AdTime { get; init; }

    /// <summary>Ends the wait for a free advert, or for new offers on the board.</summary>
    public required int SpeedUpCost { get; init; }

    /// <summary>Takes an offer off its stall.</summary>
    public required int DeleteOfferCost { get; init; }

    /// <summary>So long the board keeps its offers.</summary>
    public required int GlobalOffersBoardIntervalDurationInSeconds { get; init => field = Math.Max(value, 1); }

    /// <summary>So long a new offer is advertised.</summary>
    public required int PromotionDurationInHours { get; init; }

    /// <summary>How often an open pharmacy looks what has been sold.</summary>
    public required float offersRefreshDurationInSeconds { get; init; }

    /// <summary>It doesn't look for so long after the player has done something, so that it never shows what was before.</summary>
    public required float noRefreshDelayAfterAction { get; init; }
}
