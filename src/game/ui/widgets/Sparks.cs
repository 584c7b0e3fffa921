using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>Small stars that burst out of an element, for example when something has been added to a counter.</summary>
static class Sparks
{
    const int Stars = 7;
    const float Seconds = 0.55f, MaxSize = 15;

    public static void FlyFrom(Element place)
    {
        var shown = 0f;
        var turn = Engine.Current.VisualRandom.Between(0, MathF.Tau);
        var burst = new PaintedElement("Sparks", place, (painter, size) =>
        {
            for (var i = 0; i < Stars; i++)
            {
                var (sin, cos) = MathF.SinCos(turn + i * MathF.Tau / Stars);
                // Every other star doesn't fly quite as far.
                var reach = size.X * (0.42f + (i % 2 == 0 ? 0.5f : 0.32f) * shown);
                painter.Icon(Icons.GoldStar, size / 2 + new Vector2(cos, sin) * reach, MaxSize * (1 - shown * shown));
            }
        }).Fill();
        burst.Animate(Seconds, t =>
        {
            shown = t;
            burst.Refresh();
        }, Ease.Out, channel: nameof(shown)).Finished = burst.Destroy;
    }
}
