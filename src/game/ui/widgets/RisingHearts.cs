using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>Hearts that rise from one point of the screen for a moment, to celebrate something.</summary>
static class RisingHearts
{
    const int HeartCount = 9;
    const float Seconds = 1.3f;

    /// <param name="position">The position on the canvas from which the hearts rise.</param>
    public static void Show(Element screen, Vector2 position)
    {
        var random = Engine.Current.VisualRandom;
        for (var i = 0; i < HeartCount; i++)
        {
            var driftDistance = random.Between(-90f, 90f);
            var riseHeight = random.Between(90f, 210f);
            var size = random.Between(18f, 34f);
            var heart = new Icon("Heart", screen, WardIcons.Heart).Centre(Anchor.TopLeft, size, size);
            heart.Offset = position - screen.Area.TopLeft;
            heart.Animate(Seconds, t => (heart.VisualOffset, heart.Alpha) = (new Vector2(driftDistance * t, -riseHeight * t), MathF.Min(1, 3 * (1 - t))),
                Ease.Out, channel: nameof(RisingHearts));
            heart.DestroyAfter(Seconds, realTime: true);
        }
    }
}
