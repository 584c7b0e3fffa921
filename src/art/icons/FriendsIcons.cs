using Wendmoor.Platform;
using Wendmoor.Platform.Ui;
using static Wendmoor.Platform.Ui.IconArt;

namespace Wendmoor.Art;

public static class FriendsIcons
{
    /// <summary>A house, for the way back to the player's own hospital.</summary>
    public static readonly IconArt Home = new(
        Rectangle(66, 18, 12, 26, Fill.Gradient(0xD98A62, 0xB4623F), growth: 1), Path("M 10 52 L 50 16 L 90 52 Z", Fill.Gradient(0xFF8F7E, 0xF0594F), growth: 4),
        Rectangle(22, 50, 56, 40, Fill.Gradient(0xFFFFFF, 0xE3EDFA), growth: 2), Path("M 41 90 V 70 Q 41 60 50 60 Q 59 60 59 70 V 90 Z", Fill.Gradient(0xC9703F, 0x8F4524), growth: 1),
        Rectangle(28, 58, 9, 10, 0x8FD3FF, growth: 1), Rectangle(63, 58, 9, 10, 0x8FD3FF, growth: 1));

    /// <summary>A parcel for the epidemic centre.</summary>
    public static readonly IconArt Parcel = new(
        Rectangle(14, 30, 72, 54, Fill.Gradient(0xE8B27A, 0xC98B4E), growth: 4), Rectangle(14, 30, 72, 12, 0xF3C793, growth: 3), Rectangle(42, 28, 16, 58, Fill.Gradient(0xFFFFFF, 0xE3EDFA), growth: 1),
        Path("M 46 48 H 54 V 55 H 61 V 63 H 54 V 70 H 46 V 63 H 39 V 55 H 46 Z", 0xF0594F, growth: 1));

    /// <summary>A red heart, for a hospital that the player likes.</summary>
    public static readonly IconArt RedHeart = new(Path("M 50 88 L 14 50 Q 4 30 20 19 Q 38 9 50 30 Q 62 9 80 19 Q 96 30 86 50 Z", Fill.Gradient(0xFF9C8F, 0xEF4550), growth: 3));

    /// <summary>An empty heart, on the button with which the player can like a hospital.</summary>
    public static readonly IconArt EmptyHeart = new(
        Path("M 50 88 L 14 50 Q 4 30 20 19 Q 38 9 50 30 Q 62 9 80 19 Q 96 30 86 50 Z", Fill.Gradient(0x9FB0CE, 0x7287AE), growth: 3),
        Path("M 50 74 L 24 46 Q 18 34 27 29 Q 39 25 50 44 Q 61 25 73 29 Q 82 34 76 46 Z", Fill.Gradient(0xFFFFFF, 0xEAF2FF), growth: 3));

    static IconLayer[] Person(Colour hair, Fill shirt) =>
    [
        Path("M 8 90 Q 6 56 42 56 Q 78 56 76 90 Z", shirt, growth: 2), Disc(42, 36, 21, 0xFBD3AF), Path("M 20 35 Q 19 11 42 11 Q 65 11 64 35 Q 54 26 41 26 Q 28 26 20 35 Z", hair, growth: 1),
    ];

    static readonly Colour DarkHair = Colour.Hex(0x4A3226), FairHair = Colour.Hex(0xC98B3B);
    static readonly Fill WhiteShirt = Fill.Gradient(0xFFFFFF, 0xDCE9FA), PinkShirt = Fill.Gradient(0xFFB3C7, 0xF0718F);

    public static readonly IconArt AddFriend = new([.. Person(DarkHair, WhiteShirt), Disc(74, 70, 23, Colour.White), Disc(74, 70, 19, Fill.Gradient(0x93E452, 0x4DBA35)), Rectangle(63, 66, 22, 8, Colour.White, growth: 2), Rectangle(70, 59, 8, 22, Colour.White, growth: 2)]);

    public static readonly IconArt InvitationSent = new([.. Person(DarkHair, WhiteShirt), Disc(74, 70, 23, 0x5D7BB0), Disc(74, 70, 17, Colour.White), Rectangle(72, 57, 4, 14, 0x2C3E63, growth: 1), Rectangle(72, 68, 12, 4, 0x2C3E63, growth: 1)]);

    public static readonly IconArt InvitationReceived = new([.. Person(FairHair, PinkShirt), Disc(74, 70, 23, Colour.White), Disc(74, 70, 19, Fill.Gradient(0xFFCB45, 0xFF9F1F)), Rectangle(70, 57, 8, 16, Colour.White, growth: 2), Rectangle(70, 76, 8, 7, Colour.White, growth: 2)]);

    public static readonly IconArt AreFriends = new([.. Person(FairHair, PinkShirt), Disc(74, 70, 23, Colour.White), Path("M 74 88 L 58 72 Q 54 62 62 58 Q 70 55 74 63 Q 78 55 86 58 Q 94 62 90 72 Z", Fill.Gradient(0xFF9C8F, 0xEF4550), growth: 2)]);

    /// <summary>A person with a sticking plaster, for players who have helped.</summary>
    public static readonly IconArt Helper = new([.. Person(DarkHair, Fill.Gradient(0x9BE15C, 0x52B53A)), Disc(74, 70, 23, Colour.White),
        Path("M 58 76 L 78 54 Q 85 50 90 56 Q 95 62 90 67 L 70 88 Q 63 92 58 86 Q 54 81 58 76 Z", Fill.Gradient(0xFFD9A8, 0xF0B072), growth: 1),
        Path("M 66 67 L 78 80 L 86 71 L 74 58 Z", 0xFFF0DC, growth: 1), Disc(73, 70, 2, 0xD99A5B), Disc(79, 68, 2, 0xD99A5B), Disc(76, 75, 2, 0xD99A5B)]);

    public static readonly IconArt Letter = new(
        Rectangle(8, 24, 84, 56, Fill.Gradient(0xFFFFFF, 0xDCE9FA), growth: 4), Path("M 10 26 L 50 58 L 90 26 L 90 32 L 50 66 L 10 32 Z", 0x9DB4D8, growth: 2), Disc(50, 60, 11, Fill.Gradient(0xFF8A7A, 0xF2514B)));

    /// <summary>A paper plane, for what the player has sent.</summary>
    public static readonly IconArt PaperPlane = new(
        Path("M 6 48 L 94 10 L 74 88 L 48 64 Z", Fill.Gradient(0xFFFFFF, 0xC4D5EC), growth: 3), Path("M 48 64 L 94 10 L 36 56 L 38 84 Z", 0x8CA3C8, growth: 1));
}
