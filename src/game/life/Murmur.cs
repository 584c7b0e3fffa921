using Wendmoor.Art;

namespace Wendmoor.Life;

/// <summary>
/// Plays the background sounds of a hospital: voices, which are louder if more people are in view, and now and then steps, a door or a telephone.
/// </summary>
sealed class Murmur : Component
{
    const float CheckInterval = 0.4f, Crowd = 30;

    static readonly string[] others = ["Steps", "Steps", "Steps", "Door", "Door", "Telephone"];

    readonly Chance chance = new(7);
    float untilCheck, untilOther = 8;

    protected override void OnFrame()
    {
        var passed = Engine.Current.Clock.Delta;
        (untilCheck, untilOther) = (untilCheck - passed, untilOther - passed);
        if (untilCheck > 0) return;
        untilCheck = CheckInterval;
        var (sounds, wanted) = (SoundsController.Instance, LifeOutside.HasBegun ? MathF.Min(1, People() / Crowd) : 0);
        // The volume changes gradually when people come into view or leave it.
        sounds.Voices += (wanted - sounds.Voices) * 0.3f;
        if (untilOther > 0 || wanted < 0.1f) return;
        untilOther = chance.Between(4f, 14f);
        sounds.PlaySound(others[chance.Below(others.Length)], 0.4f + 0.6f * wanted);
    }

    static int People()
    {
        var (world, count) = (Engine.Current.World, 0);
        for (var i = 0; i < world.Moving.Count; i++)
            if (world.Moving[i] is Person person && world.Camera.Screen.Sees(person.Object.WorldPosition, 0)) count++;
        return count;
    }

    protected override void OnDestroyed() => SoundsController.Instance.Voices = 0;
}
