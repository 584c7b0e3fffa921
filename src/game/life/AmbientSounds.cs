using Wendmoor.Art;

namespace Wendmoor.Life;

/// <summary>
/// Plays the background sounds of a hospital: voices, which are louder if more people are in view, and now and then steps, a door or a telephone.
/// </summary>
sealed class AmbientSounds : Component
{
    const float CheckInterval = 0.4f, LoudestCrowdSize = 30;

    static readonly string[] occasionalSounds = ["Steps", "Steps", "Steps", "Door", "Door", "Telephone"];

    readonly RandomGenerator random = new(seed: 7);
    float secondsUntilCheck, secondsUntilSound = 8;

    protected override void OnFrame()
    {
        var elapsed = Engine.Current.Clock.Delta;
        secondsUntilCheck = secondsUntilCheck - elapsed;
        secondsUntilSound = secondsUntilSound - elapsed;
        if (secondsUntilCheck > 0) return;
        secondsUntilCheck = CheckInterval;
        var sounds = SoundsController.Instance;
        var targetVolume = AmbientLife.IsMapLoaded ? MathF.Min(1, CountVisiblePeople() / LoudestCrowdSize) : 0;
        // The volume changes gradually when people come into view or leave it.
        sounds.CrowdVolume += (targetVolume - sounds.CrowdVolume) * 0.3f;
        if (secondsUntilSound > 0 || targetVolume < 0.1f) return;
        secondsUntilSound = random.Between(4f, 14f);
        sounds.PlaySound(occasionalSounds[random.Below(occasionalSounds.Length)], 0.4f + 0.6f * targetVolume);
    }

    static int CountVisiblePeople()
    {
        var world = Engine.Current.World;
        var count = 0;
        for (var i = 0; i < world.MovingModels.Count; i++)
            if (world.MovingModels[i] is Person person && world.Camera.View.Intersects(person.Object.WorldPosition, radius: 0)) count++;
        return count;
    }

    protected override void OnDestroyed() => SoundsController.Instance.CrowdVolume = 0;
}
