using Wendmoor.Platform;
using Wendmoor.Platform.Ui;
using static Wendmoor.Platform.Ui.IconArt;

namespace Wendmoor.Art;

public static class WardIcons
{
    public static readonly IconArt Ambulance = new(
        Rectangle(8, 24, 56, 46, Fill.Gradient(0xFFFFFF, 0xDFE9F7), growth: 5), Path("M 64 38 H 80 L 92 54 V 70 H 64 Z", Fill.Gradient(0xFFFFFF, 0xDFE9F7), growth: 4),
        Path("M 68 43 H 78 L 86 54 H 68 Z", Fill.Gradient(0x9EDCFF, 0x5DB4F2), growth: 1), Rectangle(8, 58, 84, 7, 0xF2514B, growth: 1),
        Path("M 31 30 H 39 V 37 H 46 V 45 H 39 V 52 H 31 V 45 H 24 V 37 H 31 Z", 0xF2514B, growth: 1), Rectangle(46, 15, 14, 8, Fill.Gradient(0x7FC9FF, 0x2F93F0), growth: 2),
        Disc(28, 74, 12, 0x3B4A6B), Disc(28, 74, 5, 0xC7D4E8), Disc(74, 74, 12, 0x3B4A6B), Disc(74, 74, 5, 0xC7D4E8));

    public static readonly IconArt Helipad = new(
        Disc(50, 54, 41, Fill.Gradient(0x8FA3C7, 0x6B80A8)), Disc(50, 54, 34, Fill.Gradient(0x5C6F98, 0x4A5B82)),
        Path("M 31 34 H 42 V 48 H 58 V 34 H 69 V 74 H 58 V 59 H 42 V 74 H 31 Z", Fill.Gradient(0xFFE48A, 0xFFC93C), growth: 2));

    /// <summary>A heart with a white cross.</summary>
    public static readonly IconArt Heart = new(
        Path("M 50 88 L 14 50 Q 4 30 20 19 Q 38 9 50 30 Q 62 9 80 19 Q 96 30 86 50 Z", Fill.Gradient(0xFF9C8F, 0xEF4550), growth: 3),
        Path("M 44 34 H 56 V 45 H 67 V 57 H 56 V 68 H 44 V 57 H 33 V 45 H 44 Z", Colour.White, growth: 2));

    public static readonly IconArt BrokenHeart = new(
        Path("M 44 84 L 14 50 Q 4 30 20 19 Q 34 11 45 24 L 52 38 L 42 50 L 54 62 Z", Fill.Gradient(0x9FB0CE, 0x7287AE), growth: 3),
        Path("M 56 85 L 86 50 Q 96 30 80 19 Q 66 11 56 22 L 62 38 L 52 50 L 64 62 Z", Fill.Gradient(0x9FB0CE, 0x7287AE), growth: 3));

    public static readonly IconArt Exclamation = Symbol("M 42 16 H 58 L 55 58 H 45 Z M 43 70 H 57 V 84 H 43 Z", growth: 3);
}
