using Wendmoor.Platform.Ui;
using static Wendmoor.Platform.Ui.IconArt;

namespace Wendmoor.Art;

public static class MarketIcons
{
    /// <summary>A shopping basket, for offers and for empty stalls.</summary>
    public static readonly IconArt Basket = new(
        Path("M 22 46 Q 26 14 50 14 Q 74 14 78 46 H 69 Q 66 23 50 23 Q 34 23 31 46 Z", Fill.Gradient(0xC98B4E, 0x9C6230), growth: 2),
        Path("M 10 44 H 90 L 80 86 Q 79 90 74 90 H 26 Q 21 90 20 86 Z", Fill.Gradient(0xF3C793, 0xD9985A), growth: 4),
        Rectangle(10, 40, 80, 12, Fill.Gradient(0xFFDDAF, 0xE8B27A), growth: 3), Rectangle(30, 58, 5, 24, 0xC98B4E, growth: 2), Rectangle(48, 58, 5, 24, 0xC98B4E, growth: 2), Rectangle(66, 58, 5, 24, 0xC98B4E, growth: 2));

    /// <summary>A megaphone for offers that are advertised to everybody.</summary>
    public static readonly IconArt Megaphone = new(
        Path("M 30 58 L 38 86 Q 40 91 46 89 L 50 87 Q 53 85 52 81 L 45 56 Z", Fill.Gradient(0x9FB0CE, 0x7287AE), growth: 2),
        Path("M 12 44 Q 12 34 22 34 H 44 L 82 12 Q 88 10 88 17 V 77 Q 88 84 82 82 L 44 62 H 22 Q 12 62 12 52 Z", Fill.Gradient(0xFFCB45, 0xFF9F1F), growth: 4),
        Path("M 80 13 Q 88 10 88 17 V 77 Q 88 84 80 81 Z", Fill.Gradient(0xFF8A7A, 0xF2514B), growth: 1), Rectangle(22, 34, 8, 28, Fill.White, growth: 1));

    /// <summary>A badge for offers that are cheaper than usual.</summary>
    public static readonly IconArt Bargain = new(
        Path("M 50 4 L 60 15 L 75 11 L 78 26 L 93 30 L 88 45 L 97 57 L 85 66 L 87 82 L 72 83 L 66 97 L 52 90 L 39 98 L 31 85 L 15 85 L 16 69 L 3 60 L 12 47 L 6 33 L 21 28 L 24 13 L 39 16 Z", Fill.Gradient(0xFF8A7A, 0xF2514B), growth: 3),
        Path("M 66 26 L 74 32 L 34 74 L 26 68 Z", Fill.White), Disc(34, 38, 9, Fill.White), Disc(66, 63, 9, Fill.White));

    /// <summary>A notice board, where players can see each other's offers.</summary>
    public static readonly IconArt NoticeBoard = new(
        Rectangle(20, 78, 8, 18, 0x9C6230, growth: 1), Rectangle(72, 78, 8, 18, 0x9C6230, growth: 1), Rectangle(8, 14, 84, 68, Fill.Gradient(0xC98B4E, 0x9C6230), growth: 4),
        Rectangle(15, 21, 70, 54, Fill.Gradient(0xF3D9AE, 0xE3BF86), growth: 2), Rectangle(21, 27, 24, 20, Fill.White, growth: 2), Rectangle(52, 30, 27, 17, 0xFFE38A, growth: 2), Rectangle(23, 53, 26, 16, 0xBDEB9C, growth: 2), Rectangle(56, 53, 22, 18, Fill.White, growth: 2));
}
