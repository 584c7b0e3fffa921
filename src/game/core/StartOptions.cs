namespace Wendmoor.Core;

/// <summary>What the program tells the game when it starts.</summary>
public sealed record StartOptions
{
    static readonly PerRun<StartOptions> current = new(static () => new() { DataFolder = "" });

    public static StartOptions Current { get => current.Value; internal set => current.Set(value); }

    /// <summary>Where everything that belongs to the player is kept.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The name of the language; without one the player's last choice, or else the machine's.</summary>
    public string? Language { get; init; }

    /// <summary>Screens may open by themselves, as the greeting, and the calendar once a day; whoever only tries something out goes on at once.</summary>
    public bool Welcomes { get; init; }

    /// <summary>Players are shown around.</summary>
    public bool Teaches { get; init; }

    /// <summary>Somebody develops: the program begins at the shelf of test hospitals, and the workbench is at hand.</summary>
    public bool Develops { get; init; }

    /// <summary>What was taken off the shelf before the program began anew.</summary>
    public DevTools.Shelf.DevelopSaveHolder? TestHospital { get; init; }

    /// <summary>A save record as JSON that stands in for the stored one.</summary>
    public string? Record { get; init; }
}
