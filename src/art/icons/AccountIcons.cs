using Wendmoor.Platform;
using Wendmoor.Platform.Ui;
using static Wendmoor.Platform.Ui.IconArt;

namespace Wendmoor.Art;

/// <summary>Icons for the places where a hospital can be stored, such as this device.</summary>
public static class AccountIcons
{
    public static readonly IconArt Cloud = new(
        Path("M 25 84 Q 3 84 3 64 Q 3 46 21 43 Q 25 16 50 16 Q 72 16 77 38 Q 97 41 97 62 Q 97 84 75 84 Z", 0x4E93DB, growth: 2),
        Path("M 26 78 Q 9 78 9 63 Q 9 49 26 48 Q 29 22 50 22 Q 69 22 72 43 Q 91 45 91 62 Q 91 78 74 78 Z", Fill.Gradient(0xFFFFFF, 0xC3E2FF), growth: 2),
        Path("M 36 44 Q 38 30 51 30 Q 42 34 41 45 Z", Colour.White, growth: 2));

    /// <summary>A computer screen with a little hospital on it.</summary>
    public static readonly IconArt Device = new(
        Rectangle(40, 70, 20, 14, 0x8CA3C8, growth: 1), Rectangle(28, 82, 44, 8, Fill.Gradient(0xC4D5EC, 0x8CA3C8), growth: 4),
        Rectangle(6, 12, 88, 62, Fill.Gradient(0x5A7096, 0x3B4C70), growth: 8), Rectangle(12, 18, 76, 50, Fill.Gradient(0xA5E4FF, 0x5FBDF8), growth: 4),
        Rectangle(32, 36, 36, 32, Fill.Gradient(0xFFFFFF, 0xE6F1FD), growth: 1), Path("M 28 38 L 50 24 L 72 38 Z", 0xF2514B, growth: 2),
        Path("M 47 42 H 53 V 47 H 58 V 53 H 53 V 58 H 47 V 53 H 42 V 47 H 47 Z", 0xF2514B, growth: 1));
}
