using Wendmoor.Platform;
using static Wendmoor.Platform.Ui.IconArt;

namespace Wendmoor.Daily;

static class DailyIcons
{
    /// <summary>One for another.</summary>
    public static readonly IconArt Swap = Sign("M 14 25 H 60 V 13 L 86 32 L 60 51 V 39 H 14 Z M 86 61 H 40 V 49 L 14 68 L 40 87 V 75 H 86 Z", 2);

    /// <summary>Fills like the face of a clock.</summary>
    public static readonly IconArt Pie = new(Disc(50, 50, 42, Fill.Of(0xB48BFF, 0x7E52EA)));
}
