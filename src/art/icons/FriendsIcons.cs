using Wendmoor.Platform.Ui;
using static Wendmoor.Platform.Ui.IconArt;

namespace Wendmoor.Art;

/// <summary>Icons of friends and visits.</summary>
public static class FriendsIcons
{
    /// <summary>The way back to the own hospital.</summary>
    public static readonly IconArt Home = new(
        Block(66, 18, 12, 26, Fill.Of(0xD98A62, 0xB4623F), 1), Path("M 10 52 L 50 16 L 90 52 Z", Fill.Of(0xFF8F7E, 0xF0594F), 4),
        Block(22, 50, 56, 40, Fill.Of(0xFFFFFF, 0xE3EDFA), 2), Path("M 41 90 V 70 Q 41 60 50 60 Q 59 60 59 70 V 90 Z", Fill.Of(0xC9703F, 0x8F4524), 1),
        Block(28, 58, 9, 10, 0x8FD3FF, 1), Block(63, 58, 9, 10, 0x8FD3FF, 1));

    /// <summary>What an epidemic centre sends out.</summary>
    public static readonly IconArt Parcel = new(
        Block(14, 30, 72, 54, Fill.Of(0xE8B27A, 0xC98B4E), 4), Block(14, 30, 72, 12, 0xF3C793, 3), Block(42, 28, 16, 58, Fill.Of(0xFFFFFF, 0xE3EDFA), 1),
        Path("M 46 48 H 54 V 55 H 61 V 63 H 54 V 70 H 46 V 63 H 39 V 55 H 46 Z", 0xF0594F, 1));

    /// <summary>The player likes it.</summary>
    public static readonly IconArt Like = new(Path("M 50 88 L 14 50 Q 4 30 20 19 Q 38 9 50 30 Q 62 9 80 19 Q 96 30 86 50 Z", Fill.Of(0xFF9C8F, 0xEF4550), 3));

    /// <summary>The player doesn't say so yet.</summary>
    public static readonly IconArt MayLike = new(
        Path("M 50 88 L 14 50 Q 4 30 20 19 Q 38 9 50 30 Q 62 9 80 19 Q 96 30 86 50 Z", Fill.Of(0x9FB0CE, 0x7287AE), 3),
        Path("M 50 74 L 24 46 Q 18 34 27 29 Q 39 25 50 44 Q 61 25 73 29 Q 82 34 76 46 Z", Fill.Of(0xFFFFFF, 0xEAF2FF), 3));
}
