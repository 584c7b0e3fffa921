using static Wendmoor.Platform.Ui.IconArt;

namespace Wendmoor.Core;

static class LoadingIcons
{
    public static readonly IconArt Ambulance = new(
        Path("M 6 30 H 62 V 74 H 6 Z", 0x9DB5D3, growth: 6), Path("M 58 40 H 80 L 94 58 V 74 H 58 Z", 0x9DB5D3, growth: 6),
        Path("M 6 27 H 62 V 71 H 6 Z", Fill.Gradient(0xFFFFFF, 0xE4EEF9), growth: 5), Path("M 58 38 H 79 L 93 56 V 71 H 58 Z", Fill.Gradient(0xFFFFFF, 0xE4EEF9), growth: 5),
        Path("M 64 43 H 77 L 87 56 H 64 Z", Fill.Gradient(0xBFEBFF, 0x6FC0EE), growth: 2),
        Rectangle(2, 58, 94, 7, 0xF2514B), Rectangle(38, 17, 14, 7, 0x3A9BF2, growth: 2),
        Rectangle(29, 32, 8, 22, 0xF2514B, growth: 1), Rectangle(22, 39, 22, 8, 0xF2514B, growth: 1),
        Disc(25, 77, 13, 0x3B4662), Disc(25, 77, 6, 0xC9D6E8), Disc(75, 77, 13, 0x3B4662), Disc(75, 77, 6, 0xC9D6E8));

    const string Speaker = "M 14 40 H 30 L 50 22 V 78 L 30 60 H 14 Z", Note = "M 40 20 L 78 12 V 62 H 70 V 30 L 48 34 V 74 H 40 Z";

    public static readonly IconArt SoundOn =
        new(Path(Speaker + " M 62 36 Q 74 50 62 64 L 58 60 Q 66 50 58 40 Z M 74 26 Q 92 50 74 74 L 70 70 Q 84 50 70 30 Z", Colour.White, growth: 3));
    public static readonly IconArt SoundOff = new(Path(Speaker + " M 62 38 L 67 34 L 88 62 L 83 66 Z M 83 34 L 88 38 L 67 66 L 62 62 Z", Colour.White, growth: 3));
    public static readonly IconArt MusicOn = new(Path(Note, Colour.White, growth: 2), Disc(36, 74, 12, Colour.White), Disc(68, 64, 12, Colour.White));
    public static readonly IconArt MusicOff =
        new(Path(Note, Colour.White.MultiplyOpacity(0.45f), growth: 2), Disc(36, 74, 12, Colour.White.MultiplyOpacity(0.45f)),
        Disc(68, 64, 12, Colour.White.MultiplyOpacity(0.45f)),
        Path("M 14 22 L 20 16 L 86 82 L 80 88 Z", Colour.White, growth: 3));
}
