using System.Numerics;

namespace Wendmoor.Map;

/// <summary>
/// Makes an object on the map grow or jump for a moment, for example when it is tapped. Static objects aren't redrawn in each frame, so a moving
/// copy takes the object's place during the movement.
/// </summary>
public static class Bounce
{
    const float ScaleAmount = 0.1f, JumpHeight = 0.55f;

    /// <param name="target">The object that moves, including the static models of its children.</param>
    /// <param name="isScale">Whether the object grows and shrinks again instead of jumping.</param>
    /// <param name="seconds">The duration of each half of the movement.</param>
    public static Routine Play(SceneObject target, bool isScale = true, float seconds = 0.15f, float delay = 0)
    {
        // Stop a movement that is still under way, because two copies of the object would be visible otherwise.
        Routines.StopTagged(target);
        return Routines.Run(Animate(target, isScale, seconds, delay), tag: target);
    }

    static IEnumerator<float> Animate(SceneObject target, bool isScale, float seconds, float delay)
    {
        if (delay > 0) yield return Routines.Seconds(delay);
        if (!target.IsAlive()) yield break;
        var copy = new MovableCopy(target, target);
        var copyRoot = copy.Root;
        try
        {
            for (var time = 0f; time < 2 * seconds && target.IsAlive(); time += Engine.Current.Clock.Delta)
            {
                var progress = 1 - MathF.Abs(time / seconds - 1);
                if (isScale) copyRoot.Scale = new Vector3(1 + ScaleAmount * progress); else copyRoot.Position = new Vector3(0, JumpHeight * progress, 0);
                yield return Routines.NextFrame;
            }
        }
        finally
        {
            copy.Remove();
        }
    }
}
