using System.Numerics;

namespace Wendmoor.Map;

/// <summary>
/// Plays the little jump that an object on the map makes, for example when it is tapped. Static objects aren't redrawn in each frame, so a moving
/// copy takes the object's place during the jump.
/// </summary>
public static class Bounce
{
    const float ScaleAmount = 0.1f, JumpHeight = 0.55f;

    /// <param name="node">The object that jumps, including the static models of its children.</param>
    /// <param name="isScale">Whether the object grows and shrinks again instead of jumping.</param>
    /// <param name="seconds">The duration of each half of the movement.</param>
    public static Routine Play(SceneObject node, bool isScale = true, float seconds = 0.15f, float delay = 0)
    {
        // Stop a jump that is still under way, because two copies would be visible otherwise.
        Routines.StopTagged(node);
        return Routines.Run(Steps(node, isScale, seconds, delay), tag: node);
    }

    static IEnumerator<float> Steps(SceneObject node, bool isScale, float seconds, float delay)
    {
        if (delay > 0) yield return Routines.Seconds(delay);
        if (!node.IsAlive()) yield break;
        var copy = new MovableCopy(node, node);
        var stage = copy.Root;
        try
        {
            for (var time = 0f; time < 2 * seconds && node.IsAlive(); time += Engine.Current.Clock.Delta)
            {
                var share = 1 - MathF.Abs(time / seconds - 1);
                if (isScale) stage.Scale = new Vector3(1 + ScaleAmount * share); else stage.Position = new Vector3(0, JumpHeight * share, 0);
                yield return Routines.NextFrame;
            }
        }
        finally
        {
            copy.Remove();
        }
    }
}
