namespace Wendmoor.Core;

/// <summary>Brings the player and the services of the hospital into its scene, before anything there asks for them.</summary>
public static class HospitalServices
{
    public static void AddTo(SceneObject scene)
    {
        scene.Add(new HospitalReferenceHolder { giftSystem = scene.Add<GiftSystem>() });
        scene.Add<ReferenceHolder>();
        scene.Add<GameState>();
        // A play that waits is not a player who has gone.
        if (!Engine.Current.RepeatsExactly) scene.Add<NoActivityController>();
    }
}
