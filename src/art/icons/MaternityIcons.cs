using Wendmoor.Platform;
using Wendmoor.Platform.Ui;
using static Wendmoor.Platform.Ui.IconArt;

namespace Wendmoor.Art;

public static class MaternityIcons
{
    const string Heart = "M 50 90 L 13 51 Q 3 30 19 18 Q 38 8 50 29 Q 62 8 81 18 Q 97 30 87 51 Z";

    /// <summary>A heart that is half full of a bubbling liquid.</summary>
    public static readonly IconArt BloodTest = new(
        Path(Heart, Fill.Gradient(0xFFFFFF, 0xFFE3EA), growth: 4), Path("M 50 86 L 17 51 Q 13 46 14 42 Q 32 34 50 42 Q 68 50 86 42 Q 87 46 83 51 Z", Fill.Gradient(0xFF9DB4, 0xF25C7F), growth: 2),
        Disc(38, 58, 6, 0xFFD3DD), Disc(58, 63, 8, 0xFFC1CF), Disc(49, 48, 4, 0xFFE6EC), Disc(62, 33, 5, 0xFFB3C7), Disc(33, 29, 4, 0xFFC9D6));

    /// <summary>The result of the blood test, on a slip of paper.</summary>
    public static readonly IconArt TestResult = new(
        Rectangle(18, 8, 64, 84, Fill.Gradient(0xFFFFFF, 0xEAF1FF), growth: 9), Path("M 50 58 L 33 40 Q 28 28 37 23 Q 46 19 50 28 Q 54 19 63 23 Q 72 28 67 40 Z", Fill.Gradient(0xFF9DB4, 0xF0527A), growth: 3),
        Rectangle(30, 66, 40, 6, 0xB9C9E3, growth: 3), Rectangle(30, 77, 28, 6, 0xB9C9E3, growth: 3));

    /// <summary>A bouncing ball, for the exercises before the birth.</summary>
    public static readonly IconArt ExerciseBall = new(
        Disc(50, 88, 20, 0xB9C9E3), Disc(50, 45, 35, Fill.Gradient(0xC3A2FF, 0x8A63EC)), Path("M 17 38 Q 50 56 83 38 L 85 47 Q 50 66 15 47 Z", Colour.White, growth: 1),
        Disc(38, 27, 7, 0xE9DCFF), Path("M 8 74 Q 14 82 22 86 L 18 91 Q 9 86 3 78 Z", 0x8A63EC, growth: 1), Path("M 92 74 Q 86 82 78 86 L 82 91 Q 91 86 97 78 Z", 0x8A63EC, growth: 1));

    /// <summary>A moon and a star, for the birth.</summary>
    public static readonly IconArt Moon = new(
        Path("M 60 10 Q 26 18 26 52 Q 28 84 62 90 Q 20 98 8 62 Q 2 20 44 8 Q 54 6 60 10 Z", Fill.Gradient(0xFFE48A, 0xFFBC33), growth: 3),
        new IconLayer(new Outline().Star(68, 46, 24, 11), Fill.Gradient(0xFFF3B8, 0xFFD24F), growth: 4));

    /// <summary>A large heart and a small one, for the time that a mother spends with her baby.</summary>
    public static readonly IconArt Cuddles = new(
        Path("M 42 84 L 9 48 Q 1 29 15 19 Q 32 11 42 29 Q 52 11 69 19 Q 83 29 75 48 Z", Fill.Gradient(0xFF9DB4, 0xF0527A), growth: 3),
        Path("M 72 92 L 52 70 Q 47 58 56 52 Q 66 47 72 58 Q 78 47 88 52 Q 97 58 92 70 Z", Fill.Gradient(0xFFE18A, 0xFFB02E), growth: 3));

    public static readonly IconArt Baby = new(
        Disc(50, 58, 34, Fill.Gradient(0xFFDCC0, 0xF6BF97)), Path("M 14 50 Q 14 14 50 14 Q 86 14 86 50 Q 68 38 50 38 Q 32 38 14 50 Z", Fill.Gradient(0x9EDCFF, 0x55AEF0), growth: 3),
        Disc(50, 12, 10, Colour.White), Path("M 31 58 Q 37 64 43 58 L 43 61 Q 37 68 31 61 Z", 0x5A3A2C, growth: 1), Path("M 57 58 Q 63 64 69 58 L 69 61 Q 63 68 57 61 Z", 0x5A3A2C, growth: 1),
        Disc(50, 74, 8, Fill.Gradient(0xFFD24F, 0xF5A623)), Disc(50, 74, 3, Colour.White), Disc(27, 68, 5, 0xFFA38F), Disc(73, 68, 5, 0xFFA38F));

    public static readonly IconArt Bed = new(
        Rectangle(8, 26, 9, 60, Fill.Gradient(0xC98A55, 0x9A6237), growth: 3), Rectangle(84, 48, 8, 38, Fill.Gradient(0xC98A55, 0x9A6237), growth: 3), Rectangle(12, 60, 76, 16, Fill.Gradient(0xFFFFFF, 0xDFE9F7), growth: 3),
        Rectangle(18, 44, 28, 20, Fill.Gradient(0xFFFFFF, 0xEAF2FF), growth: 8), Path("M 44 48 H 80 Q 88 48 88 58 V 70 H 40 V 56 Q 40 48 44 48 Z", Fill.Gradient(0xFFB3C7, 0xF0718F), growth: 3));

    /// <summary>A suitcase, for mothers who are on their way or have just arrived.</summary>
    public static readonly IconArt Suitcase = new(
        Path("M 36 30 V 20 Q 36 12 44 12 H 56 Q 64 12 64 20 V 30 H 57 V 20 H 43 V 30 Z", 0x9A6237, growth: 1), Rectangle(12, 28, 76, 56, Fill.Gradient(0xFFC04D, 0xF7922E), growth: 9),
        Rectangle(24, 28, 8, 56, 0xD27410, growth: 1), Rectangle(68, 28, 8, 56, 0xD27410, growth: 1), Path("M 50 72 L 37 58 Q 34 49 41 46 Q 47 43 50 50 Q 53 43 59 46 Q 66 49 63 58 Z", Colour.White, growth: 2));

    static readonly IconArt girlBalloon = CreateBalloon(0xFFB3C7, 0xF0527A), boyBalloon = CreateBalloon(0x9EDCFF, 0x3D96E8);

    public static IconArt GetBalloon(bool isGirl) => isGirl ? girlBalloon : boyBalloon;

    static readonly IconArt boysPresent = Icons.CreateGift(Fill.Gradient(0x8FD0FF, 0x3D8FE4), Fill.Gradient(0xA5DCFF, 0x55A6EF));

    /// <summary>Returns a mother's present, whose colour shows whether her baby is a girl or a boy.</summary>
    public static IconArt GetPresent(bool isGirl) => isGirl ? Icons.Gift : boysPresent;

    static IconArt CreateBalloon(int light, int dark) => new(
        Path("M 49 66 Q 42 78 50 86 Q 56 92 50 100 L 53 100 Q 59 92 53 85 Q 45 78 52 66 Z", 0x9FB0CE, growth: 0), Path("M 50 72 L 22 42 Q 13 24 27 15 Q 42 7 50 24 Q 58 7 73 15 Q 87 24 78 42 Z", Fill.Gradient(light, dark), growth: 4),
        Disc(33, 28, 6, Colour.White));

    /// <summary>Returns the icon of one of the five stages of a mother's stay, which are numbered from 1.</summary>
    public static IconArt GetStage(int stage) => stage switch { 1 => BloodTest, 2 => MedicineIcons.Get("Vitamins", id: 0), 3 => ExerciseBall, 4 => Moon, _ => Cuddles };
}
