namespace Wendmoor.Core;

/// <summary>
/// The hospital in which somebody asks the tables. Taken before the question, it tells whether the answer still concerns anybody:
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

    /// <summary>For what belongs to the player: goes on during visits, and ends with a move into another hospital of the player's.</summary>
    public static Stay AtHome => new() { Player = CognitoEntry.SaveID, Scene = counts.Value.Scenes };

    /// <summary>For what belongs to the hospital that is shown: ends also with a visit, and with the way home.</summary>
    public static Stay Here => AtHome with { Hospital = counts.Value.Hospitals };

    /// <summary>So is one of a scene that has ended.</summary>
    public bool IsOver => this != (Hospital is null ? AtHome : Here);

    internal static void EndScene() => counts.Value.Scenes++;
    internal static void EndHospital() => counts.Value.Hospitals++;
}
