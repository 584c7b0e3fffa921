namespace Wendmoor.Maternity;

/// <summary>One step of a mother's stay, as shown on her card: what is happening, how long it takes, and what the card's one button does.</summary>
/// <param name="Stage">The stage of the mother's stay, from 1 to 5; 0 if the card shows a room instead of a mother.</param>
/// <param name="TitleKey">The key of the title, without "MATERNITY_CARD/".</param>
public sealed record CareStep(int Stage, string TitleKey)
{
    /// <summary>The full key of the text that explains the step. If empty, the card usually shows a text about the whole stage instead.</summary>
    public string StoryKey { get; init; } = "";

    /// <summary>The text that replaces "{0}" in the title.</summary>
    public string TitleArgument { get; init; } = "";

    /// <summary>The picture beside the text; if null, the icon of the stage is used.</summary>
    public IconArt? Picture { get; init; }

    /// <summary>The name of the picture to show if the card shows a room; if null, the picture of the bed's own room is used.</summary>
    public string? RoomPicture { get; init; }

    /// <summary>The number of seconds that are left, or that the step will take; 0 if no time is shown.</summary>
    public double SecondsLeft { get; init; }

    /// <summary>The total duration in seconds. If it is 0, the card has no progress bar.</summary>
    public double TotalSeconds { get; init; }

    public IReadOnlyDictionary<MedicineDatabaseEntry, int>? Vitamins { get; init; }

    /// <summary>The key of the text on the button, without "MATERNITY_CARD/". Not used if the button shows a price or "FREE".</summary>
    public string ButtonKey { get; init; } = "";

    public int CoinPrice { get; init; }
    public int DiamondPrice { get; init; }

    /// <summary>Whether the button closes the card because it leads to something else, usually on the map.</summary>
    public bool ClosesCard { get; init; }

    /// <summary>
    /// Whether a missing or unfinished room prevents a mother from coming or giving birth. The button leads to that room, or to the drawer where
    /// it can be bought.
    /// </summary>
    public bool IsRoomUnavailable { get; init; }

    /// <summary>Whether the mother has to wait because the queue for the blood test is full. A tap on the button then tells the player so.</summary>
    public bool IsTestQueueFull { get; init; }

    /// <summary>Whether an action that normally costs something is free.</summary>
    public bool IsFree { get; init; }

    /// <summary>What the button does. The parameter is the screen on which it was tapped, if any.</summary>
    public Action<IDiamondTransactionMaker?>? ButtonAction { get; init; }
}
