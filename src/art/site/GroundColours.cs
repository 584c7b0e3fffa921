using Wendmoor.Platform;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>What lies under the open sky of a place. One sees by it where one is before one has looked at anything.</summary>
/// <param name="Slabs">Two that take turns.</param>
/// <param name="ForSale">Of two neighbouring plots, so that one sees where each ends.</param>
public sealed record GroundColours(Colour Street, (Colour One, Colour Other) Slabs, Colour[] ForSale, Func<int, int, Colour> Meadow)
{
    public static readonly GroundColours
        Hospital = new(Asphalt, (Paving, Paving), [Hex(0xC3E68F), Hex(0xB3DD83)], Art.Meadow.At),

        // Lilac streets and peach paths through the same green.
        Ward = Hospital with { Street = Hex(0xCFCBDC), Slabs = (Hex(0xFBEBDD), Hex(0xF7E3D3)) };
}
