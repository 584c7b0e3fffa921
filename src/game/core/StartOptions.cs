namespace Wendmoor.Core;

/// <summary>A hospital that somebody only tries out. It is played as another player, so the player's own never hears of it.</summary>
public interface ITriedHospital
{
    /// <summary>What the player's identity ends in meanwhile.</summary>
    string ForcedCognito { get; }

    /// <summary>The record to begin with, for whoever comes there for the first time; null for that of a new player.</summary>
    Save? Open();
}

/// <summary>What the program tells the game when it starts.</summary>
public sealed record StartOptions
{
    static readonly PerRun<StartOptions> current = new(static () => new() { DataFolder = "" });

    public static StartOptions Current { get => current.Value; internal set => current.Set(value); }

    /// <summary>Where everything that belongs to the player is kept.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The name of the language; without one the player's last choice, or else the machine's.</summary>
    public string? Language { get; init; }

    /// <summary>New players are greeted; whoever only tries something out goes on at once.</summary>
    public bool Welcomes { get; init; }

    /// <summary>Whoever has never played sees the game's name first, and begins by a click or a key.</summary>
    public bool ShowsTitle { get; init; }

    /// <summary>Players are shown around.</summary>
    public bool Teaches { get; init; }

    /// <summary>Somebody develops: the program begins at the shelf of test hospitals, and the workbench is at hand.</summary>
    public bool Develops { get; init; }

    /// <summary>Null for everybody who plays their own.</summary>
    public ITriedHospital? TriedHospital { get; init; }

    /// <summary>A save record as JSON that stands in for the stored one.</summary>
    public string? Record { get; init; }
}
