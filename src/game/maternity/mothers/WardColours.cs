using Wendmoor.Art;

namespace Wendmoor.Maternity;

static class WardColours
{
    /// <summary>Returns the background that cards use for the rooms of this colour.</summary>
    public static Fill GetBackground(ShopRoomInfo.RoomColor colour) => colour switch
    {
        ShopRoomInfo.RoomColor.Rose => Fill.Gradient(0xFFEAF0, 0xFFC6D6),
        ShopRoomInfo.RoomColor.Sunflower => Fill.Gradient(0xFFF8DC, 0xFFE49A),
        ShopRoomInfo.RoomColor.Lavneder => Fill.Gradient(0xF1EAFF, 0xD3C1F7),
        ShopRoomInfo.RoomColor.Tulip => Fill.Gradient(0xFFEEE2, 0xFFCDAE),
        _ => Fill.Gradient(0xE8F4FF, 0xBBDCFA),
    };

    /// <summary>
    /// Returns the colour of the baby's blanket. It is neutral until the player has greeted the baby and knows whether it is a girl or a boy.
    /// </summary>
    public static Platform.Colour GetBlanketColour(BabyCharacterInfo? baby) =>
        baby is null ? Palette.Lighten(Palette.Sun) : MaternityEffects.GetBlanketColour(baby.Sex == (int)GenderTypes.Woman);
}
