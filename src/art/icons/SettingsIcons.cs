using Wendmoor.Platform;
using Wendmoor.Platform.Ui;
using static Wendmoor.Platform.Ui.IconArt;

namespace Wendmoor.Art;

public static class SettingsIcons
{
    public static readonly IconArt Speaker = new(
        Path("M 14 38 H 32 L 54 18 V 82 L 32 62 H 14 Z", Fill.Gradient(0x63C6FF, 0x2F93F0), growth: 4),
        Path("M 66 36 Q 76 50 66 64 L 70 67 Q 84 50 70 33 Z", 0x2F93F0, growth: 2), Path("M 78 24 Q 96 50 78 76 L 82 80 Q 104 50 82 20 Z", 0x63C6FF, growth: 2));

    public static readonly IconArt MusicNote = new(
        Path("M 36 20 L 82 12 V 64 H 74 V 30 L 44 35 V 74 H 36 Z", Fill.Gradient(0xC09BFF, 0x7C4FE8), growth: 3), Disc(30, 75, 14, Fill.Gradient(0xB48BFF, 0x7E52EA)), Disc(68, 66, 14, Fill.Gradient(0xB48BFF, 0x7E52EA)));

    public static readonly IconArt Globe = new(
        Disc(50, 50, 42, Fill.Gradient(0x8ADBFF, 0x2F93F0)), Path("M 24 26 Q 40 16 50 24 Q 56 34 44 40 Q 46 52 34 54 Q 20 46 20 36 Z", Fill.Gradient(0xA6EC62, 0x4FBF3B), growth: 2),
        Path("M 58 50 Q 74 42 84 54 Q 80 72 64 82 Q 56 74 60 64 Z", Fill.Gradient(0x93E452, 0x4DBA35), growth: 2));

    public static readonly IconArt Bell = new(
        Disc(50, 82, 10, 0xD27410), Path("M 50 14 Q 76 18 76 48 Q 76 64 86 74 H 14 Q 24 64 24 48 Q 24 18 50 14 Z", Fill.Gradient(0xFFDF6B, 0xFFAA2B), growth: 4), Disc(50, 13, 7, 0xFFB41F));

    public static readonly IconArt Camera = new(
        Rectangle(10, 28, 80, 54, Fill.Gradient(0xFF9FB5, 0xEE5C80), growth: 6), Rectangle(34, 18, 32, 12, 0xEE5C80, growth: 3), Disc(50, 54, 21, Colour.White), Disc(50, 54, 14, Fill.Gradient(0x7BE6FF, 0x1E8FE8)));

    public static readonly IconArt SpeechBubble = new(
        Path("M 12 18 H 88 V 66 H 48 L 26 86 V 66 H 12 Z", Fill.Gradient(0xA6EC62, 0x4DBA35), growth: 6), Disc(30, 42, 6, Colour.White), Disc(50, 42, 6, Colour.White), Disc(70, 42, 6, Colour.White));

    public static readonly IconArt Film = new(
        Rectangle(10, 20, 80, 60, Fill.Gradient(0xFF8A7A, 0xF2514B), growth: 7), Path("M 41 34 L 68 50 L 41 66 Z", Colour.White, growth: 3));
}
