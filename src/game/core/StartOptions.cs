using Wendmoor.Platform.Storage;

namespace Wendmoor.Core;

/// <summary>A test hospital. It is played under another identity, so the player's own hospital isn't affected.</summary>
public interface ITestHospital
{
    /// <summary>A suffix that is added to the player's identity while this hospital is being played.</summary>
    string ForcedCognito { get; }

    /// <summary>Returns the save with which this hospital starts when it is played for the first time. If null, it starts as a new game.</summary>
    Save? LoadInitialSave();
}

public sealed record StartOptions
{
    /// <summary>The key of the preference that is 1 once the player has answered the welcome popup.</summary>
    public const string WelcomeAnsweredKey = "welcome_answered";

    static readonly PerRun<StartOptions> current = new(static () => new() { DataFolder = "" });

    public static StartOptions Current { get => current.Value; internal set => current.Set(value); }

    public required string DataFolder { get; init; }

    /// <summary>The name of the requested language; null if none was requested.</summary>
    public string? Language { get; init; }

    /// <summary>Whether new players see the intro and the welcome popup. Off by default, so that tests and automated plays begin immediately.</summary>
    public bool ShowsWelcome { get; init; }

    /// <summary>Whether the player still has to answer the welcome popup. Always false if <see cref="ShowsWelcome"/> is false.</summary>
    public bool IsWelcomePending => ShowsWelcome && Preferences.GetInt(WelcomeAnsweredKey) == 0;

    /// <summary>Whether new players see a title screen before the game begins. They only see it if <see cref="ShowsWelcome"/> is also true.</summary>
    public bool ShowsTitle { get; init; }

    public bool HasTutorial { get; init; }

    /// <summary>
    /// Whether the program was started for development. The player can then choose from a shelf of test hospitals and use the developers'
    /// workbench.
    /// </summary>
    public bool IsForDevelopment { get; init; }

    /// <summary>The test hospital to play; null for the player's own hospital.</summary>
    public ITestHospital? TestHospital { get; init; }

    /// <summary>A save record, as JSON, that is loaded instead of the stored one.</summary>
    public string? Record { get; init; }
}
