using System.Numerics;

namespace Wendmoor.Map;

/// <summary>
/// The little jump with which things on the map answer a tap. What stands still is drawn once and remembered, so for the time of
/// the jump a moving copy takes its place and leaves it the shadow.
/// </summary>
public static class Bounce
{
    const float Swell = 0.1f, Jump = 0.55f;

    /// <param name="node">Its own still models and those of its children jump together.</param>
    /// <param name="isScale">Swells instead of jumping up.</param>
    /// <param name="seconds">Each way.</param>
    public static Routine Play(SceneObject node, bool isScale = true, float seconds = 0.15f, float delay = 0)
    {
        // A second jump begins anew: two copies would show.
        Routines.StopTagged(node);
        return Routines.Run(Steps(node, isScale, seconds, delay), tag: node);
    }

    static IEnumerator<float> Steps(SceneObject node, bool isScale, float seconds, float delay)
    {
        if (delay > 0) yield return Routines.Seconds(delay);
        if (!node.IsAlive()) yield break;
        var copy = new StandIn(node, node);
        var stage = copy.Stage;
        try
        {
            for (var time = 0f; time < 2 * seconds && node.IsAlive(); time += Engine.Current.Clock.Delta)
            {
                var share = 1 - MathF.Abs(time / seconds - 1);
                if (isScale) stage.Scale = new Vector3(1 + Swell * share); else stage.Position = new Vector3(0, Jump * share, 0);
                yield return Routines.NextFrame;
            }
        }
        finally
        {
            copy.End();
        }
    }
}
