using Wendmoor.Platform;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The colours of people's skin and hair, by race: 0 is white, 1 black and 2 Asian.</summary>
public static class PersonColours
{
    public static readonly Colour[] Skins = [Hex(0xFFE0C6), Hex(0x9A6545), Hex(0xF6CD9C)];

    static readonly Colour Night = Hex(0x57413D), Chestnut = Hex(0x7E5238), Copper = Hex(0xD9683A), Brown = Hex(0xA86B3C),
        Blond = Hex(0xF0BE58), Silver = Hex(0xC9CBD4), Plum = Hex(0x7A5571), Tar = Hex(0x4B4C63);

    static readonly Colour[][] hairs =
    [
        [Brown, Blond, Chestnut, Copper, Silver, Night, Blond, Chestnut, Copper],
        [Night, Chestnut, Tar, Plum, Silver, Night, Brown, Tar, Chestnut],
        [Tar, Chestnut, Plum, Night, Silver, Brown, Tar, Night, Plum],
    ];

    /// <param name="isYoung">Whether the person is too young for grey hair.</param>
    public static Colour GetHairColour(int race, int index, bool isYoung = false)
    {
        var colours = hairs[race];
        var own = colours[index % colours.Length];
        return isYoung && own == Silver ? colours[(index + 1) % colours.Length] : own;
    }
}
