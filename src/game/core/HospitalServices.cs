namespace Wendmoor.Core;

/// <summary>Adds the player's state and the hospital's services to the scene. Call this before adding anything that needs them.</summary>
public static class HospitalServices
{
    public static void AddTo(SceneObject scene)
    {
        scene.Add(new HospitalReferenceHolder { giftSystem = scene.Add<GiftSystem>() });
        scene.Add<ReferenceHolder>();
        scene.Add<GameState>();
        // Automated plays may have no input for a long time, so they aren't stopped for inactivity.
        if (!Engine.Current.IsDeterministic) scene.Add<NoActivityController>();
    }
}
