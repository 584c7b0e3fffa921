using System.Numerics;

namespace Wendmoor.Garden;

/// <summary>Lets a cut herb jump into the basket, which the player may still be moving, and then removes the herb.</summary>
/// <param name="delay">The number of seconds before the jump. The herbs of one patch have different delays, so that they don't all jump at once.</param>
sealed class HarvestedHerbAnimation(Func<Vector3> getBasketPosition, float delay) : Component
{
    const float JumpSeconds = 0.55f, JumpHeight = 1.1f;

    Vector3 start;
    float elapsed = -delay;

    protected override void OnStarted() => start = Object.WorldPosition;

    protected override void OnFrame()
    {
        elapsed += Engine.Current.Clock.Delta;
        var progress = Math.Clamp(elapsed / JumpSeconds, 0, 1);
        // The herb approaches the basket slowly at first, and then faster.
        Object.WorldPosition = Vector3.Lerp(start, getBasketPosition(), progress * progress) + new Vector3(0, 4 * JumpHeight * progress * (1 - progress), 0);
        Object.Scale = new Vector3(1 - 0.3f * progress);
        if (progress == 1) Object.Destroy();
    }
}
