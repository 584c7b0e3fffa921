using Wendmoor.Platform;
using Wendmoor.Platform.Ui;
using static Wendmoor.Platform.Ui.IconArt;

namespace Wendmoor.Art;

public static class BubbleIcons
{
    public static readonly IconArt
        Bubble = new(Disc(50, 50, 46, Colour.White), Disc(50, 50, 40, Fill.Gradient(0xBFE9FF, 0xFFC6E6)), Disc(34, 32, 11, Colour.White), Disc(68, 70, 5, Colour.White)),
        Drop = new(Path("M 50 4 Q 84 52 80 68 Q 74 94 50 94 Q 26 94 20 68 Q 16 52 50 4 Z", Fill.Gradient(0xD9F6FF, 0x63C4FA), growth: 2), Disc(40, 70, 8, Colour.White));
}
