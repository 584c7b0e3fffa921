using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>Small stars that burst out of an element, for example when something has been added to a counter.</summary>
static class Sparks
{
    const int StarCount = 7;
    const float Seconds = 0.55f, MaxSize = 15;

    public static void FlyFrom(Element element)
    {
        var progress = 0f;
        var startAngle = Engine.Current.VisualRandom.Between(0, MathF.Tau);
        var burst = new PaintedElement("Sparks", element, (painter, size) =>
        {
            for (var i = 0; i < StarCount; i++)
            {
                var (sin, cos) = MathF.SinCos(startAngle + i * MathF.Tau / StarCount);
                // Every other star doesn't fly quite as far.
                var distance = size.X * (0.42f + (i % 2 == 0 ? 0.5f : 0.32f) * progress);
                painter.Icon(Icons.GoldStar, size / 2 + new Vector2(cos, sin) * distance, MaxSize * (1 - progress * progress));
            }
        }).Fill();
        burst.Animate(Seconds, t =>
        {
            progress = t;
            burst.Refresh();
        }, Ease.Out, channel: nameof(progress)).Finished = burst.Destroy;
    }
}
