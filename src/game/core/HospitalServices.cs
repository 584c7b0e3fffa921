namespace Wendmoor.Core;

/// <summary>Adds the player and the services of the hospital to its scene, before anything there needs them.</summary>
public static class HospitalServices
{
    public static void AddTo(SceneObject scene)
    {
        scene.Add(new HospitalReferenceHolder { giftSystem = scene.Add<GiftSystem>() });
        scene.Add<ReferenceHolder>();
        scene.Add<GameState>();
        // Automated plays do without this check, because a play without input doesn't mean that a player has left.
        if (!Engine.Current.RepeatsExactly) scene.Add<NoActivityController>();
    }
}
