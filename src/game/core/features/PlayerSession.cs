namespace Wendmoor.Core;

/// <summary>
/// Lets code that waits for an answer from the cloud tables check whether the player has left the hospital or the scene in the meantime:
/// <code>
/// var session = PlayerSession.ForCurrentHospital;
/// var requests = await CloudTables.Query&lt;HelpRequest&gt;(owner);
/// if (session.IsOver) return;
/// </code>
/// </summary>
public readonly record struct PlayerSession
{
    sealed class Counts { public int EndedScenes, EndedHospitals; }

    static readonly PerRun<Counts> counts = new(static () => new());

    string? SaveID { get; init; }
    int Scene { get; init; }
    int? Hospital { get; init; }

    /// <summary>A session for requests about the player's own data. It continues while the player visits somebody else's hospital.</summary>
    public static PlayerSession ForCurrentScene => new() { SaveID = CognitoEntry.SaveID, Scene = counts.Value.EndedScenes };

    /// <summary>
    /// A session for requests about the hospital on the screen. It ends when that hospital is removed from the scene, for example for a visit.
    /// </summary>
    public static PlayerSession ForCurrentHospital => ForCurrentScene with { Hospital = counts.Value.EndedHospitals };

    /// <summary>Whether the session has ended. Every session ends when the scene ends.</summary>
    public bool IsOver => this != (Hospital is null ? ForCurrentScene : ForCurrentHospital);

    internal static void EndSceneSessions() => counts.Value.EndedScenes++;
    internal static void EndHospitalSessions() => counts.Value.EndedHospitals++;
}
