namespace Wendmoor.Market;

/// <summary>
/// Prices and periods of the pharmacy, read from <c>content/economy/market.json</c>. Prices are in diamonds, and times are in seconds unless the
/// name says otherwise.
/// </summary>
public sealed record MarketSettings
{
    static readonly PerRun<MarketSettings> current = new(static () => Content.Read<MarketSettings>("economy/market.json"));

    public static MarketSettings Current => current.Value;

    public required float AdTime { get; init; }

    /// <summary>The price for skipping the wait for a free advert, or for new offers on the noticeboard.</summary>
    public required int SpeedUpCost { get; init; }

    public required int DeleteOfferCost { get; init; }

    /// <summary>The time after which the noticeboard can be refreshed for free again.</summary>
    public required int GlobalOffersBoardIntervalDurationInSeconds { get; init => field = Math.Max(value, 1); }

    public required int PromotionDurationInHours { get; init; }

    /// <summary>The interval at which the offers are read again while the player is looking at the stalls.</summary>
    public required float offersRefreshDurationInSeconds { get; init; }

    /// <summary>
    /// How long to wait after the player has changed an offer before the offers are read again. Reading them earlier might still return the old
    /// state.
    /// </summary>
    public required float noRefreshDelayAfterAction { get; init; }
}
