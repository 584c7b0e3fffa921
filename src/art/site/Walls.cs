using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// Wall pieces that run along x through the origin, their painted side facing −z. A wall of height h hides whatever lies
/// lower than h − 1.4 d at d tiles behind it, so only walls with nothing but open ground behind them are tall.
/// </summary>
public static class Walls
{
    /// <summary>With open ground behind: room for windows.</summary>
    public const float Tall = 1.55f;

    /// <summary>Between a room and whatever lies behind it.</summary>
    public const float Half = 0.64f;

    /// <summary>In front of a room: a kerb to look over.</summary>
    public const float Low = 0.13f;

    const float Thick = 0.14f;

    /// <param name="hanging">Which picture hangs on a tall wall without windows, as <see cref="WallHangings"/> counts them; 0 for none.</param>
    public static StillShape Straight(RoomStyle style, int length, float height, bool windows = false, int hanging = 0) => StillShape.Of(m =>
    {
        if (height <= Low)
        {
            // Sharp: a soft far edge would be a dotted line until the picture is refined.
            m.Box(0, 0, 0, length, Low, Thick, Pale(style.Wall, 0.25f), 0);
            return;
        }
        m.Box(0, 0, 0, length, height, Thick, style.Wall, 0);
        WallPatterns.Paint(m, style, length, height, Thick / 2, windows && height >= Tall);
        m.Box(0, height - 0.01f, 0, length, 0.07f, Thick + 0.04f, Trim, 0.025f);
        m.Box(0, 0, -Thick / 2, length, 0.30f, 0.035f, Mix(style.Accent, style.Wall, 0.45f), 0);
        m.Box(0, 0.29f, -Thick / 2, length, 0.045f, 0.06f, Trim, 0);
        if (height < Tall) return;
        var count = Math.Max(1, length / 2);
        if (windows) for (var i = 0; i < count; i++) Window(m, (i - (count - 1) / 2f) * 2f, style.Accent);
        else if (length > 2) m.Placed(0, 0, -Thick / 2, 0, wall => WallHangings.Hang(wall, hanging));
    });

    internal static void Window(ShapeBuilder m, float x, Colour curtains, float width = 0.98f)
    {
        m.Box(x, 0.56f, -Thick / 2, width, 0.78f, 0.06f, Trim, 0.02f);
        m.Box(x - width * 0.215f, 0.64f, -Thick / 2 - 0.03f, width * 0.38f, 0.62f, 0.02f, Glass, 0);
        m.Box(x + width * 0.215f, 0.64f, -Thick / 2 - 0.03f, width * 0.38f, 0.62f, 0.02f, Pale(Glass, 0.35f), 0);
        m.Box(x, 0.53f, -Thick / 2 - 0.06f, width + 0.12f, 0.05f, 0.16f, Trim, 0.02f);
        foreach (var side in Pieces.Sides)
            for (var fold = 0; fold < 2; fold++)
                m.Box(x + side * (width * 0.5f - fold * 0.10f), 0.60f + fold * 0.05f, -Thick / 2 - 0.07f, 0.11f, 0.76f - fold * 0.05f, 0.04f, fold == 0 ? Pale(curtains, 0.30f) : Pale(curtains, 0.48f), 0);
        m.Box(x, 1.35f, -Thick / 2 - 0.07f, width + 0.24f, 0.04f, 0.04f, Trim, 0);
    }

    /// <summary>A wing of a door, along x through the origin: of glass where it slides.</summary>
    public static void DoorLeaf(ShapeBuilder m, float length, float height, Colour accent, bool slides)
    {
        const float thick = 0.06f, front = -thick / 2 - 0.004f;
        m.Box(0, 0, 0, length, height, thick, slides ? accent : Pale(accent, 0.35f), 0);
        if (slides)
        {
            m.Plate(0, 0.10f, front, length - 0.14f, height - 0.17f, Mix(Glass, accent, 0.12f));
            m.Plate(-length * 0.14f, 0.10f, front - 0.004f, length * 0.24f, height - 0.17f, Pale(Glass, 0.45f));
            m.Plate(0, height * 0.40f, front - 0.008f, length - 0.14f, 0.07f, White);
        }
        else
        {
            m.Plate(0, height * 0.55f, front, length * 0.44f, height * 0.28f, Pale(Glass, 0.2f));
            m.Plate(length * 0.34f, height * 0.40f, front, 0.07f, 0.07f, Gold);
        }
    }

    /// <summary>An open doorway with its mat.</summary>
    public static StillShape Doorway(RoomStyle style, int length, float height) => StillShape.Of(m =>
    {
        m.Box(0, -0.02f, -0.42f, length - 0.28f, 0.035f, 0.44f, style.Accent, 0);
        m.Box(0, -0.02f, 0, length, 0.032f, Thick + 0.04f, Trim, 0);
        if (height < Tall) return;
        m.Box(0, height - 0.22f, 0, length, 0.30f, Thick + 0.04f, style.Accent, 0.03f);
        Furniture.Cross(m, 0, height - 0.07f, -Thick / 2 - 0.03f, 0.10f, White);
    });

    /// <summary>Stands where walls meet.</summary>
    public static StillShape Post(float height) => StillShape.Of(m => m.Box(0, 0, 0, 0.19f, height + 0.075f, 0.19f, Trim, 0.03f));
}
