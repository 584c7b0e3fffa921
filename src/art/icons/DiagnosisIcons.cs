using Wendmoor.Platform;
using Wendmoor.Platform.Ui;
using static Wendmoor.Platform.Ui.IconArt;

namespace Wendmoor.Art;

/// <summary>Icons of the parts of the body that a machine has to examine.</summary>
public static class DiagnosisIcons
{
    static readonly Fill bone = Fill.Gradient(0xFFFFFF, 0xE6E0D0), pink = Fill.Gradient(0xFFB3C4, 0xF07A96), skin = Fill.Gradient(0xFFD9B5, 0xF2B183), red = Fill.Gradient(0xF0857A, 0xC24A4A);

    static readonly Dictionary<string, IconArt> parts = new()
    {
        ["Bone"] = new(
            Disc(22, 64, 13, bone), Disc(36, 78, 13, bone), Disc(64, 22, 13, bone), Disc(78, 36, 13, bone),
            Path("M 24 58 L 58 24 L 76 42 L 42 76 Z", bone, growth: 3)),
        ["Brain"] = new(
            Disc(34, 36, 20, pink), Disc(62, 32, 20, pink), Disc(24, 56, 16, pink), Disc(76, 52, 17, pink), Disc(50, 56, 24, pink), Rectangle(50, 66, 14, 22, pink, growth: 6),
            Path("M 48 18 H 52 V 62 H 48 Z", 0xD9577A, growth: 2), Path("M 28 40 Q 38 34 40 46 L 36 47 Q 35 40 29 44 Z M 72 38 Q 62 32 60 44 L 64 45 Q 65 38 71 42 Z", 0xD9577A, growth: 1)),
        ["Ear"] = new(
            Path("M 30 52 Q 22 14 52 12 Q 82 12 78 44 Q 76 58 64 66 Q 60 90 42 88 Q 28 86 30 70 Z", skin, growth: 3),
            Path("M 40 42 Q 40 24 54 24 Q 68 26 64 44 L 57 44 Q 60 32 53 32 Q 47 32 48 44 Q 56 50 50 62 L 43 60 Q 47 52 40 42 Z", 0xC9774A, growth: 2)),
        ["Lungs"] = new(
            Rectangle(46, 10, 8, 34, Fill.Gradient(0xFFFFFF, 0xD5E2F2), growth: 3),
            Path("M 42 30 Q 16 40 12 78 Q 14 90 28 84 Q 42 78 44 66 Z", pink, growth: 4), Path("M 58 30 Q 84 40 88 78 Q 86 90 72 84 Q 58 78 56 66 Z", pink, growth: 4),
            Path("M 46 40 L 30 56 L 33 59 L 49 45 Z M 54 40 L 70 56 L 67 59 L 51 45 Z", Colour.White, growth: 1)),
        ["Kidneys"] = new(
            Path("M 42 24 Q 14 16 12 48 Q 12 80 36 82 Q 46 78 40 64 Q 32 52 42 40 Q 48 30 42 24 Z", red, growth: 4),
            Path("M 58 24 Q 86 16 88 48 Q 88 80 64 82 Q 54 78 60 64 Q 68 52 58 40 Q 52 30 58 24 Z", red, growth: 4),
            Path("M 22 34 Q 17 44 19 54 L 24 53 Q 23 44 27 37 Z M 78 34 Q 83 44 81 54 L 76 53 Q 77 44 73 37 Z", new Colour(255, 255, 255, 130), growth: 1)),
    };

    public static IconArt Get(string part) => parts[part];
}
