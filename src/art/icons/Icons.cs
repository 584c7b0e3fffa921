using Wendmoor.Platform;
using Wendmoor.Platform.Ui;
using static Wendmoor.Platform.Ui.IconArt;

namespace Wendmoor.Art;

/// <summary>Icons made of coloured shapes, which are sharp at any size and need no picture files.</summary>
public static class Icons
{
    /// <summary>The colour of the rim that makes white glass stand out from a white panel.</summary>
    const int GlassRim = 0x9FBCE2;

    public static readonly IconArt Star = new(
        new IconLayer(new Outline().Star(50, 55, 39, 21), 0x5A35BD, growth: 9),
        new IconLayer(new Outline().Star(50, 51, 39, 21), Fill.Gradient(0xC09BFF, 0x7C4FE8), growth: 9),
        new IconLayer(new Outline().Star(50, 51, 33, 18), Fill.Gradient(0xA87BFF, 0x8E62F2), growth: 6));

    public static readonly IconArt GoldStar = new(
        new IconLayer(new Outline().Star(50, 54, 38, 20), 0xD47F0C, growth: 8),
        new IconLayer(new Outline().Star(50, 50, 38, 20), Fill.Gradient(0xFFE773, 0xFFB21E), growth: 8));

    public static readonly IconArt Coin = new(
        Disc(50, 53, 45, 0xC9780A), Disc(50, 48, 45, Fill.Gradient(0xFFEB82, 0xFFB41F)), Disc(50, 48, 34, 0xF09E14),
        Disc(50, 50, 33, Fill.Gradient(0xFFC533, 0xFFD659)),
        Path("M 44 33 H 56 V 43 H 66 V 55 H 56 V 65 H 44 V 55 H 34 V 43 H 44 Z", 0xFFF6C9, growth: 1.5f));

    public static readonly IconArt Diamond = new(
        Path("M 28 18 H 72 L 93 42 L 50 91 L 7 42 Z", Fill.Gradient(0x7BE6FF, 0x1E8FE8), growth: 5),
        Path("M 29 20 H 71 L 66 41 H 34 Z", Fill.Gradient(0xE4FCFF, 0xA5EEFF)),
        Path("M 34 43 H 66 L 50 86 Z", Fill.Gradient(0x7FE3FF, 0x42B8F8)),
        Path("M 8 43 H 32 L 46 82 Z", Fill.Gradient(0x4CC4FA, 0x2B9DEC)),
        Path("M 26 21 L 31 41 H 9 Z", 0xB4F1FF), Path("M 74 21 L 69 41 H 91 Z", 0x5CD0FB));

    public static readonly IconArt Energy = new(
        Path("M 60 11 L 20 57 H 44 L 37 93 L 80 43 H 55 Z", 0x2C8F2B, growth: 6),
        Path("M 60 7 L 20 53 H 44 L 37 89 L 80 39 H 55 Z", Fill.Gradient(0xD2FA62, 0x47C23C), growth: 6));

    /// <summary>A stopwatch with a lightning bolt on its face.</summary>
    public static readonly IconArt Booster = CreateStopwatch(Fill.Gradient(0xFFE27A, 0xFFB41F), rim: 0xC9780A, bolt: Fill.Gradient(0xB48BFF, 0x7E52EA));

    public static readonly IconArt PremiumBooster = CreateStopwatch(Fill.Gradient(0xB48BFF, 0x7E52EA), rim: 0x5A35B8, bolt: Fill.Gradient(0xFFD04A, 0xFF9F1F));

    static IconArt CreateStopwatch(Fill body, int rim, Fill bolt) => new(
        Rectangle(43, 5, 14, 14, 0x8C6A3A, growth: 3), Rectangle(36, 3, 28, 9, Fill.Gradient(0xFFE27A, 0xF7A326), growth: 4),
        Disc(50, 57, 38, rim), Disc(50, 54, 38, body), Disc(50, 54, 28, Fill.Gradient(0xFFFFFF, 0xE6F1FD)),
        Path("M 55 32 L 36 57 H 48 L 44 77 L 65 49 H 53 Z", bolt, growth: 3));

    public static readonly IconArt Hammer = new(
        Path("M 17 80 L 54 36 L 66 46 L 29 90 Z", Fill.Gradient(0xC9703F, 0x8F4524), growth: 3),
        Path("M 31 27 L 47 8 L 93 46 L 77 65 Z", Fill.Gradient(0xFFFFFF, 0xC4D5EC), growth: 4),
        Path("M 75 62 L 91 43 L 95 47 L 79 66 Z", 0x8CA3C8, growth: 3));

    public static readonly IconArt Friends = new(
        Path("M 52 82 Q 50 50 72 50 Q 96 50 95 82 Z", Fill.Gradient(0xFFB3C7, 0xF0718F), growth: 2), Disc(72, 32, 16, 0xF3BF95),
        Path("M 55 30 Q 56 12 72 12 Q 88 12 89 30 Q 80 24 72 24 Q 62 24 55 30 Z", 0x8A4A2B, growth: 1),
        Path("M 6 90 Q 4 56 37 56 Q 70 56 68 90 Z", Fill.Gradient(0xFFFFFF, 0xDCE9FA), growth: 2), Disc(37, 38, 20, 0xFBD3AF),
        Path("M 16 36 Q 16 14 37 14 Q 58 14 58 36 Q 48 28 36 28 Q 24 28 16 36 Z", 0x4A3226, growth: 1));

    public static readonly IconArt Quests = new(
        Rectangle(20, 18, 60, 72, Fill.Gradient(0xFFB44F, 0xEC8A2B), growth: 5), Rectangle(26, 26, 48, 58, Fill.Gradient(0xFFFFFF, 0xEAF2FF), growth: 2),
        Rectangle(38, 12, 24, 12, Fill.Gradient(0x9DB4D8, 0x7890BA), growth: 4),
        Path("M 30 40 L 35 45 L 43 35 L 43 39 L 35 50 L 30 45 Z", 0x44B03A, growth: 1), Rectangle(49, 40, 22, 4, 0xA9BCDB, growth: 1),
        Path("M 30 58 L 35 63 L 43 53 L 43 57 L 35 68 L 30 63 Z", 0x44B03A, growth: 1), Rectangle(49, 58, 22, 4, 0xA9BCDB, growth: 1),
        Rectangle(32, 75, 8, 3, 0xCBD8EC, growth: 1), Rectangle(49, 75, 16, 3, 0xCBD8EC, growth: 1));

    public static readonly IconArt Target = new(
        Disc(46, 57, 39, 0xA82A2F), Disc(46, 54, 39, Fill.Gradient(0xFF8A7A, 0xF2514B)), Disc(46, 54, 29, Colour.White), Disc(46, 54, 19, Fill.Gradient(0xFF8A7A, 0xF2514B)), Disc(46, 54, 9, Colour.White),
        Path("M 42 52 L 74 20 L 80 26 L 48 58 Z", Fill.Gradient(0xC98B57, 0x8F4524), growth: 1), Path("M 70 24 L 72 10 L 84 2 L 86 14 L 98 16 L 90 28 L 76 30 Z", Fill.Gradient(0xFFE27A, 0xFFB41F), growth: 2));

    public static readonly IconArt Trophy = new(
        new IconLayer(new Outline().Circle(26, 32, 18).Circle(26, 32, 9, isHole: true), 0xF09E14, growth: 1), new IconLayer(new Outline().Circle(74, 32, 18).Circle(74, 32, 9, isHole: true), 0xF09E14, growth: 1),
        Rectangle(44, 58, 12, 20, 0xD47F0C, growth: 2), Rectangle(28, 76, 44, 14, Fill.Gradient(0x8FA6CC, 0x5D7BB0), growth: 4),
        Path("M 24 10 H 76 V 32 Q 76 64 50 64 Q 24 64 24 32 Z", Fill.Gradient(0xFFEB82, 0xFFB41F), growth: 4), new IconLayer(new Outline().Star(50, 34, 13, 6), Colour.White, growth: 2));

    public static IconArt Medal(Fill metal) => new(
        Path("M 26 6 H 46 L 58 44 H 40 Z", 0x2F93F0, growth: 1), Path("M 74 6 H 54 L 42 44 H 60 Z", 0x63C6FF, growth: 1),
        Disc(50, 64, 30, 0x8C6A3A), Disc(50, 61, 30, metal), new IconLayer(new Outline().Star(50, 62, 18, 9), Colour.White.MultiplyOpacity(0.85f), growth: 2));

    public static readonly IconArt Gift = CreateGift(Fill.Gradient(0xFF8FA8, 0xEE5C80), Fill.Gradient(0xFFA5BA, 0xF7708F));

    internal static IconArt CreateGift(Fill box, Fill lid) => new(
        Rectangle(16, 46, 68, 42, box, growth: 4), Rectangle(12, 32, 76, 16, lid, growth: 4),
        Rectangle(43, 30, 14, 61, Fill.Gradient(0xFFE680, 0xFFC02E), growth: 1),
        new IconLayer(new Outline().Circle(34, 20, 13).Circle(34, 20, 6, isHole: true), 0xFFC83A, growth: 1),
        new IconLayer(new Outline().Circle(66, 20, 13).Circle(66, 20, 6, isHole: true), 0xFFC83A, growth: 1), Disc(50, 27, 8, 0xFFB01E));

    public static IconArt Bottle(Fill liquid) => new(
        Path("M 38 18 H 62 V 36 Q 84 44 84 66 Q 84 92 50 92 Q 16 92 16 66 Q 16 44 38 36 Z", GlassRim, growth: 6),
        Path("M 38 18 H 62 V 36 Q 84 44 84 66 Q 84 92 50 92 Q 16 92 16 66 Q 16 44 38 36 Z", Fill.Gradient(0xFFFFFF, 0xCFE6F8), growth: 3),
        Path("M 21 58 H 79 Q 82 88 50 88 Q 18 88 21 58 Z", liquid), Rectangle(36, 8, 28, 12, Fill.Gradient(0xC98B57, 0xA5683A), growth: 3),
        Path("M 28 52 Q 30 46 36 44 Q 30 56 30 66 Q 26 62 28 52 Z", Colour.White, growth: 2));

    public static readonly IconArt Clinic = new(
        Path("M 12 46 L 50 12 L 88 46 Z", Fill.Gradient(0xFF8F7E, 0xF0594F), growth: 4), Rectangle(22, 44, 56, 44, Fill.Gradient(0xFFFFFF, 0xE3EDFA), growth: 2),
        Path("M 45 50 H 55 V 59 H 64 V 69 H 55 V 78 H 45 V 69 H 36 V 59 H 45 Z", 0xF0594F, growth: 1));

    public static readonly IconArt Flask = new(
        Path("M 40 14 H 60 V 40 L 84 80 Q 88 90 76 90 H 24 Q 12 90 16 80 L 40 40 Z", GlassRim, growth: 5),
        Path("M 40 14 H 60 V 40 L 84 80 Q 88 90 76 90 H 24 Q 12 90 16 80 L 40 40 Z", Fill.Gradient(0xFFFFFF, 0xD8E8FA), growth: 2),
        Path("M 30 62 H 70 L 80 80 Q 82 86 76 86 H 24 Q 18 86 20 80 Z", Fill.Gradient(0xC99BFF, 0x8A5BEE)),
        Rectangle(36, 8, 28, 7, 0x9DB4D8, growth: 2), Disc(44, 73, 5, 0xE6D2FF), Disc(58, 78, 3.5f, 0xE6D2FF));

    public static readonly IconArt Tree = new(
        Rectangle(45, 60, 10, 30, 0xA66A3F, growth: 2), Disc(50, 40, 31, Fill.Gradient(0x7FD25F, 0x4FA945)), Disc(36, 52, 18, 0x58B34C), Disc(60, 32, 17, 0x98E272));

    public static readonly IconArt PaintRoller = new(
        Rectangle(14, 14, 58, 22, Fill.Gradient(0xFFC04D, 0xF7922E), growth: 5), Path("M 78 22 H 90 V 52 H 54 V 62 H 46 V 44 H 82 V 30 H 78 Z", 0x8CA3C8, growth: 1),
        Rectangle(43, 62, 14, 28, Fill.Gradient(0x63C6FF, 0x2F93F0), growth: 4));

    public static readonly IconArt Lock = new(
        Path("M 28 50 V 36 Q 28 12 50 12 Q 72 12 72 36 V 50 H 60 V 36 Q 60 25 50 25 Q 40 25 40 36 V 50 Z", Fill.Gradient(0xC5D2E8, 0x93A6C8), growth: 1),
        Rectangle(22, 48, 56, 38, Fill.Gradient(0xFFD25A, 0xF7A326), growth: 6), Disc(50, 63, 7, 0x9A5A0C), Rectangle(47, 64, 6, 14, 0x9A5A0C, growth: 1));

    public static readonly IconArt Clock = new(
        Disc(50, 50, 44, 0x5D7BB0), Disc(50, 50, 34, Colour.White), Rectangle(47, 26, 6, 25, Theme.TextColour, growth: 1), Path("M 48 47 L 68 58 L 65 63 L 46 53 Z", Theme.TextColour, growth: 1));

    public static readonly IconArt Cog = new(
        new IconLayer(new Outline().Star(50, 50, 42, 29, 8), Fill.Gradient(0x8FA6CC, 0x6B84B0), growth: 4),
        Disc(50, 50, 15, Colour.White));
}
