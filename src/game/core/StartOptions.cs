namespace Wendmoor.Core;

/// <summary>A hospital that is only being tried out. It is played under another identity, so the player's own hospital isn't affected.</summary>
public interface ITriedHospital
{
    /// <summary>The suffix of the player's identity while this hospital is being played.</summary>
    string ForcedCognito { get; }

    /// <summary>Returns the record for the first start of this hospital; null to begin like a new player.</summary>
    Save? Open();
}

/// <summary>The options with which the program starts the game.</summary>
public sealed record StartOptions
{
    static readonly PerRun<StartOptions> current = new(static () => new() { DataFolder = "" });

    public static StartOptions Current { get => current.Value; internal set => current.Set(value); }

    /// <summary>The folder for everything that belongs to the player.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The name of the language. If null, this is the player's last choice, or else the language of the device.</summary>
    public string? Language { get; init; }

    /// <summary>Whether new players are greeted. This is off if somebody is only trying something out, so that the game begins immediately.</summary>
    public bool Welcomes { get; init; }

    /// <summary>Whether people who have never played see the game's name first, and begin with a click or a key.</summary>
    public bool ShowsTitle { get; init; }

    /// <summary>Whether there is a tutorial.</summary>
    public bool Teaches { get; init; }

    /// <summary>
    /// Whether the program is started for development. The player can then choose from a shelf of test hospitals and use the developers'
    /// workbench.
    /// </summary>
    public bool Develops { get; init; }

    /// <summary>The hospital that is being tried out; null if players play their own.</summary>
    public ITriedHospital? TriedHospital { get; init; }

    /// <summary>A save record, as JSON, that replaces the stored one.</summary>
    public string? Record { get; init; }
}
