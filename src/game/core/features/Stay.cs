namespace Wendmoor.Core;

/// <summary>
/// Remembers in which hospital a request to the cloud tables was made. Get a stay before the request. Afterwards, it tells you whether the answer
/// still matters:
/// <code>
/// var stay = Stay.Here;
/// var requests = await CloudTables.Query&lt;HelpRequest&gt;(owner);
/// if (stay.IsOver) return;
/// </code>
/// </summary>
public readonly record struct Stay
{
    sealed class Counts { public int Scenes, Hospitals; }

    static readonly PerRun<Counts> counts = new(static () => new());

    string? Player { get; init; }
    int Scene { get; init; }
    int? Hospital { get; init; }

    /// <summary>
    /// The player's stay in their own hospital, for requests about data that belongs to the player. It continues during visits, and ends when the
    /// player moves to another of their hospitals.
    /// </summary>
    public static Stay AtHome => new() { Player = CognitoEntry.SaveID, Scene = counts.Value.Scenes };

    /// <summary>
    /// The player's stay in the hospital on the screen, for requests about that hospital. It also ends when that hospital is removed from the
    /// scene, for example for a visit.
    /// </summary>
    public static Stay Here => AtHome with { Hospital = counts.Value.Hospitals };

    /// <summary>Whether the stay has ended. Every stay ends when the scene ends.</summary>
    public bool IsOver => this != (Hospital is null ? AtHome : Here);

    internal static void EndScene() => counts.Value.Scenes++;
    internal static void EndHospital() => counts.Value.Hospitals++;
}
