namespace Wendmoor.Market;

/// <summary>Prices and periods of the pharmacy, read from <c>content/economy/market.json</c>. Times are in seconds, prices in diamonds.</summary>
public sealed record MarketSettings
{
    static readonly PerRun<MarketSettings> read = new(static () => Content.Read<MarketSettings>("economy/market.json"));

    public static MarketSettings Current => read.Value;

    /// <summary>The time between two free adverts. This is also the maximum for every timer of the pharmacy.</summary>
    public required float AdTime { get; init; }

    /// <summary>The price for skipping the wait for a free advert, or for new offers on the noticeboard.</summary>
    public required int SpeedUpCost { get; init; }

    /// <summary>The price for taking an offer off its stall.</summary>
    public required int DeleteOfferCost { get; init; }

    /// <summary>How long the board keeps its offers.</summary>
    public required int GlobalOffersBoardIntervalDurationInSeconds { get; init => field = Math.Max(value, 1); }

    /// <summary>How long a new offer is advertised.</summary>
    public required int PromotionDurationInHours { get; init; }

    /// <summary>How often an open pharmacy checks what has been sold.</summary>
    public required float offersRefreshDurationInSeconds { get; init; }

    /// <summary>
    /// How long an open pharmacy waits after an action of the player before it checks again. An earlier check might still return the old state.
    /// </summary>
    public required float noRefreshDelayAfterAction { get; init; }
}
