using Wendmoor.Platform.Ui;
using static Wendmoor.Platform.Ui.IconArt;

namespace Wendmoor.Art;

/// <summary>Icons for the hospital's name, sign and flag.</summary>
public static class CustomisationIcons
{
    public static readonly IconArt
        Name = new(Path("M 16 84 L 22 62 L 66 18 L 82 34 L 38 78 Z", Fill.Gradient(0xFFD25A, 0xF7A326), growth: 4), Path("M 16 84 L 22 62 L 38 78 Z", 0xFFE9C4, growth: 4), Path("M 60 24 L 70 14 L 86 30 L 76 40 Z", Fill.Gradient(0xFF9AA8, 0xEE5C72), growth: 4), Disc(18, 82, 4, 0x414A5C)),
        Sign = new(Rectangle(22, 30, 9, 62, 0xB7794A, growth: 2), Rectangle(69, 30, 9, 62, 0xB7794A, growth: 2), Rectangle(12, 22, 76, 38, Fill.Gradient(0x6FD9D6, 0x35AEB0), growth: 5), Rectangle(19, 29, 62, 24, 0xFFF6E6, growth: 2), Rectangle(27, 35, 46, 4, 0x56699B, growth: 1), Rectangle(33, 44, 34, 4, 0x56699B, growth: 1)),
        Flag = new(Rectangle(20, 10, 8, 82, 0x9DB4D8, growth: 2), Path("M 28 16 C 46 6 62 26 86 16 L 86 54 C 62 64 46 44 28 54 Z", Fill.Gradient(0xFF8F7E, 0xF0594F), growth: 3), Disc(24, 9, 7, 0xFFC83A));
}
