using Wendmoor.Platform;
using Wendmoor.Platform.Ui;
using static Wendmoor.Platform.Ui.IconArt;

namespace Wendmoor.Art;

public static class TreatmentIcons
{
    public static readonly IconArt Bed = new(
        Rectangle(8, 20, 9, 66, Fill.Gradient(0xC98B57, 0xA5683A), growth: 3), Rectangle(83, 44, 9, 42, Fill.Gradient(0xC98B57, 0xA5683A), growth: 3), Rectangle(12, 62, 76, 12, 0xA5683A, growth: 2),
        Rectangle(18, 34, 24, 18, Fill.Gradient(0xFFFFFF, 0xDCE9FA), growth: 5), Rectangle(16, 48, 68, 16, Fill.Gradient(0x8ADBFF, 0x2F93F0), growth: 4));

    public static readonly IconArt Stethoscope = new(
        Path("M 20 12 V 34 Q 20 56 42 56 Q 64 56 64 34 V 12 H 55 V 34 Q 55 47 42 47 Q 29 47 29 34 V 12 Z", Fill.Gradient(0x8FA6CC, 0x5D7BB0), growth: 1),
        Path("M 38 54 V 66 Q 38 90 58 90 Q 81 90 81 62 H 72 Q 72 81 58 81 Q 47 81 47 66 V 54 Z", 0x5D7BB0, growth: 1),
        Disc(76, 50, 15, Fill.Gradient(0xFF8F7E, 0xF0594F)), Disc(76, 50, 7, Colour.White));
}
