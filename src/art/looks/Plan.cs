using System.Numerics;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Art;

/// <summary>The four sides, as rotations of placed objects are numbered: +x, −y, −x and +y on the map.</summary>
public enum Side { North, East, South, West }

/// <summary>
/// The ground plan on which a look is put together. Places are tiles counted from the object's first tile in its first
/// rotation, where its front looks North; the plan turns them to the rotation that is being built.
/// </summary>
public readonly struct Plan(ShapeBuilder builder, int rotation, int tilesX, int tilesY)
{
    public Vector2 Middle => new((tilesX - 1) / 2f, (tilesY - 1) / 2f);

    /// <param name="faces">Where the model's front (its −z side) looks in the first rotation.</param>
    /// <param name="towardsViewer">For things whose back is nothing to look at: they turn round where it would show.</param>
    public void Put(float x, float y, Side faces, Action<ShapeBuilder> model, bool towardsViewer = false)
    {
        var at = Turned(x, y, rotation, tilesX, tilesY);
        builder.Placed(at.X, 0, at.Y, TurnOf(faces, rotation, towardsViewer) * 90, model);
    }

    /// <summary>One model in the middle of the ground.</summary>
    public void Put(Side faces, Action<ShapeBuilder> model) => Put(Middle.X, Middle.Y, faces, model);

    internal static int TurnOf(Side faces, int rotation, bool towardsViewer) =>
        ((int)faces + rotation + 3) % 4 is var turn && towardsViewer ? turn % 2 : turn;

    /// <summary>Where a place of the first rotation lies in another one.</summary>
    public static Vector2 Turned(float x, float y, int rotation, int tilesX, int tilesY)
    {
        for (var i = 0; i < (rotation & 3); i++)
        {
            (x, y) = (y, tilesX - 1 - x);
            (tilesX, tilesY) = (tilesY, tilesX);
        }
        return new Vector2(x, y);
    }
}
