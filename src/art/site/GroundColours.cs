using Wendmoor.Platform;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The colours of the ground under the open sky. From them, the player can tell at a glance which place is on the screen.</summary>
/// <param name="Slabs">The two colours of the paving slabs, which alternate.</param>
/// <param name="ForSale">The colours of two neighbouring plots, which show where each of them ends.</param>
public sealed record GroundColours(Colour Street, (Colour One, Colour Other) Slabs, Colour[] ForSale, Func<int, int, Colour> Meadow)
{
    public static readonly GroundColours
        Hospital = new(Asphalt, (Paving, Paving), [Hex(0xC3E68F), Hex(0xB3DD83)], Art.Meadow.At),

        // The ward has lilac streets and peach-coloured paths through the same green.
        Ward = Hospital with { Street = Hex(0xCFCBDC), Slabs = (Hex(0xFBEBDD), Hex(0xF7E3D3)) };
}
