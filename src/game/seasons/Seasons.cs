using Wendmoor.Events;

namespace Wendmoor.Festive;

/// <summary>Some days are different: the economy is another one for a while.</summary>
public sealed class Seasons : Feature
{
    public override IEnumerable<(DecisionPoint, DecisionHandler)> RemoteSettings => [(DecisionPoint.standardEventConfig, static answer => _ = StandardEventsDeltaConfig.Fetch(answer))];

    public override void Enter(SceneObject scene) => Run(WatchDays());

    /// <summary>Tells once when a special day begins to count: with its first second, with the hospital, or with a level that it asks for.</summary>
    static IEnumerator<float> WatchDays()
    {
        (StandardEventGeneralData? Day, int Level) told = default;
        while (true)
        {
            yield return Routines.Seconds(1);
            var now = AreaMapController.HomeMapLoaded && StandardEventConfig.CanPlayerParticipateInAnyEvent() ? (StandardEventConfig.GetGeneralEventData(), Game.Instance.gameState().GetHospitalLevel()) : default;
            if (now == told) continue;
            told = now;
            if (now.Item1 is not null) StandardEventConfig.OnActivate();
        }
    }
}
