using Wendmoor.Platform;
using Wendmoor.Platform.Ui;
using static Wendmoor.Platform.Ui.IconArt;

namespace Wendmoor.Art;

/// <summary>Where a hospital is kept.</summary>
public static class AccountIcons
{
    public static readonly IconArt Cloud = new(
        Disc(30, 60, 22, 0x4E93DB), Disc(52, 44, 27, 0x4E93DB), Disc(74, 60, 20, 0x4E93DB), Block(28, 58, 48, 24, 0x4E93DB, 4),
        Disc(30, 58, 19, Fill.Of(0xF4FAFF, 0xBFE0FF)), Disc(52, 43, 24, Fill.Of(0xFFFFFF, 0xD5EBFF)), Disc(74, 58, 17, Fill.Of(0xF4FAFF, 0xBFE0FF)), Block(28, 54, 48, 23, 0xCFE7FF, 4));

    /// <summary>The screen of this device, with a little hospital on it.</summary>
    public static readonly IconArt Device = new(
        Block(40, 70, 20, 14, 0x8CA3C8, 1), Block(28, 82, 44, 8, Fill.Of(0xC4D5EC, 0x8CA3C8), 4),
        Block(6, 12, 88, 62, Fill.Of(0x5A7096, 0x3B4C70), 8), Block(12, 18, 76, 50, Fill.Of(0xA5E4FF, 0x5FBDF8), 4),
        Block(32, 36, 36, 32, Fill.Of(0xFFFFFF, 0xE6F1FD), 1), Path("M 28 38 L 50 24 L 72 38 Z", 0xF2514B, 2),
        Path("M 47 42 H 53 V 47 H 58 V 53 H 53 V 58 H 47 V 53 H 42 V 47 H 47 Z", 0xF2514B, 1));
}
