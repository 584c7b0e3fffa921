using System.Numerics;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Art;

/// <summary>The four sides, numbered like the rotations of placed objects: +x, −y, −x and +y on the map.</summary>
public enum Side { North, East, South, West }

/// <summary>
/// The floor plan of an object that is being modelled. All positions are in tiles, relative to the object's first tile, which has the lowest x
/// and y. Callers give them for the first rotation, and the plan converts them to the current one.
/// </summary>
/// <param name="alwaysFacesViewer">See <see cref="BuildableModel.AlwaysFacesViewer"/>.</param>
public readonly struct FloorPlan(ShapeBuilder builder, int rotation, int tilesX, int tilesY, bool alwaysFacesViewer = false)
{
    public Vector2 Middle => new((tilesX - 1) / 2f, (tilesY - 1) / 2f);

    /// <param name="frontSide">The side that the model's front (its −z side) faces in the first rotation.</param>
    /// <param name="facesViewer">Whether the model turns round in rotations in which its back would be visible. Use this for models whose back
    /// has no details.</param>
    public void Place(float x, float y, Side frontSide, Action<ShapeBuilder> model, bool facesViewer = false)
    {
        var at = RotatePosition(x, alwaysFacesViewer && rotation > 1 ? tilesY - 1 - y : y, rotation, tilesX, tilesY);
        builder.PlaceGroup(at.X, 0, at.Y, degrees: GetQuarterTurns(frontSide, rotation, facesViewer || alwaysFacesViewer) * 90, model);
    }

    public void Place(Side frontSide, Action<ShapeBuilder> model) => Place(Middle.X, Middle.Y, frontSide, model);

    internal static int GetQuarterTurns(Side frontSide, int rotation, bool facesViewer) =>
        ((int)frontSide + rotation + 3) % 4 is var quarterTurns && facesViewer ? quarterTurns % 2 : quarterTurns;

    /// <summary>Converts a position on an unrotated object to the same place on the rotated one.</summary>
    public static Vector2 RotatePosition(float x, float y, int rotation, int tilesX, int tilesY)
    {
        for (var i = 0; i < (rotation & 3); i++)
        {
            (x, y) = (y, tilesX - 1 - x);
            (tilesX, tilesY) = (tilesY, tilesX);
        }
        return new Vector2(x, y);
    }
}
