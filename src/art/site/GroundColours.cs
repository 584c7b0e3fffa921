using Wendmoor.Platform;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// The colours of the ground outdoors. Streets and paths look different in the maternity ward, so that players can see at once where they are.
/// </summary>
/// <param name="Slabs">The two colours of the paving slabs, which alternate. They can be the same.</param>
/// <param name="PlotsForSale">The colours of plots that are for sale. Most neighbouring plots differ, so that they can be told apart.</param>
public sealed record GroundColours(Colour Street, (Colour One, Colour Other) Slabs, Colour[] PlotsForSale, Func<int, int, Colour> Meadow)
{
    public static readonly GroundColours
        Hospital = new(Street: Asphalt, Slabs: (Paving, Paving), PlotsForSale: [Hex(0xC3E68F), Hex(0xB3DD83)], Meadow: Art.Meadow.GetColour),

        // The maternity ward has the same meadows as the hospital, but lilac streets and peach-coloured paths.
        MaternityWard = Hospital with { Street = Hex(0xCFCBDC), Slabs = (Hex(0xFBEBDD), Hex(0xF7E3D3)) };
}
