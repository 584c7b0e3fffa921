using static Wendmoor.Platform.Ui.IconArt;

namespace Wendmoor.Daily;

static class DailyIcons
{
    public static readonly IconArt Swap = Symbol("M 14 25 H 60 V 13 L 86 32 L 60 51 V 39 H 14 Z M 86 61 H 40 V 49 L 14 68 L 40 87 V 75 H 86 Z", growth: 2);

    /// <summary>An arrow that points down at the current day.</summary>
    public static readonly IconArt DayMarker = new(Path("M 14 22 H 86 L 50 82 Z", 0xD47F0C, growth: 9), Path("M 14 18 H 86 L 50 78 Z", Fill.Gradient(0xFFE773, 0xFFB21E), growth: 9));

    /// <summary>The face of a clock that shows how much of the day has passed. The icons below are its coloured sector and its hands.</summary>
    public static readonly IconArt ClockFace = new(
        Disc(50, 50, 48, Fill.Gradient(0xB48BFF, 0x7E52EA)), Disc(50, 50, 39, Colour.White),
        Rectangle(48, 14, 4, 7, 0x9A86CE, growth: 1), Rectangle(48, 79, 4, 7, 0x9A86CE, growth: 1), Rectangle(14, 48, 7, 4, 0x9A86CE, growth: 1),
        Rectangle(79, 48, 7, 4, 0x9A86CE, growth: 1));
    public static readonly IconArt ClockSector = new(Disc(50, 50, 37, Fill.Gradient(0xE3D4FF, 0xCDB6FB)));
    public static readonly IconArt DayHand = new(Rectangle(47, 26, 6, 26, Theme.TextColour, growth: 2)),
        SecondHand = new(Rectangle(49, 18, 2, 42, 0xF2603F, growth: 0.5f), Disc(50, 50, 6, 0xF2603F));
}
