namespace Wendmoor.Maternity;

/// <summary>One step of a mother's stay as her card shows it: what happens, how long it takes, and what its one button does.</summary>
/// <param name="Stage">1 to 5; 0 as long as nobody lies in the bed.</param>
/// <param name="Title">The key of what happens, behind "MATERNITY_CARD/".</param>
public sealed record CareStep(int Stage, string Title)
{
    /// <summary>The whole key of a sentence that explains it; that of the stage without one.</summary>
    public string Story { get; init; } = "";

    /// <summary>Goes into the title's "{0}".</summary>
    public string Argument { get; init; } = "";

    /// <summary>What is shown beside the words; the stage's own sign without one.</summary>
    public IconArt? Picture { get; init; }

    /// <summary>The name of a room's picture, in place of a sign.</summary>
    public string? RoomPicture { get; init; }

    /// <summary>What is left, or how long it will take; 0 for what takes no time.</summary>
    public double Seconds { get; init; }

    /// <summary>How long it takes in all; 0 for what hasn't begun.</summary>
    public double All { get; init; }

    /// <summary>What she wants.</summary>
    public IReadOnlyDictionary<MedicineDatabaseEntry, int>? Vitamins { get; init; }

    /// <summary>The key of the button's word, behind "MATERNITY_CARD/"; none where it names a price, or isn't there.</summary>
    public string Button { get; init; } = "";

    /// <summary>What the button costs.</summary>
    public int Coins { get; init; }
    public int Diamonds { get; init; }

    /// <summary>Where the button leads is to be seen on the map: the card makes way for it.</summary>
    public bool LeadsAway { get; init; }

    /// <summary>Nobody comes, or gives birth, before another room stands; the button leads to it.</summary>
    public bool IsRoomMissing { get; init; }

    /// <summary>There is no place for her just now: the button is grey, and leads to where that is seen.</summary>
    public bool HasToWait { get; init; }

    /// <summary>The first mother's buttons cost nothing, and blink.</summary>
    public bool IsFree { get; init; }

    /// <summary>What the button does; hears the screen of the tap, if it was on one.</summary>
    public Action<IDiamondTransactionMaker?>? Do { get; init; }
}
