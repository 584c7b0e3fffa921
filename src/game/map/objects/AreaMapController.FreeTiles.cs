using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

// Shows where there is room for the object that the player is carrying.
public abstract partial class AreaMapController
{
    GroundMark? freeTiles;

    /// <summary>
    /// Highlights the free tiles in the areas where this object can be placed. Tiles that must stay free beside other objects aren't highlighted.
    /// </summary>
    public void ShowFreeTiles(RotatableObject carried)
    {
        HideFreeTiles();
        freeTiles = new SceneObject("free tiles", Object).Add(new GroundMark { Colour = Palette.ValidPlacement with { A = 110 }, Height = 0.02f });
        IEnumerable<GameArea> allowedAreas = carried.info.infos.dummyType == BuildDummyType.Decoration ? areas.Values : GetArea(carried.area) is { } ownArea
            ? [ownArea] : [];
        var excludedTiles = new HashSet<Vector2i>();
        foreach (var rotatable in AllObjects)
        {
            if (rotatable == carried) continue;
            var reservedRow = Ground.GetMutalArea(rotatable.position.x, rotatable.position.y, rotatable.actualData.tilesX, rotatable.actualData.tilesY,
                rotatable.actualData.mutalTiles);
            excludedTiles.UnionWith(reservedRow.Tiles);
        }
        // The tiles under the carried object count as free.
        var ownFootprint = new Rectangle(carried.position.x, carried.position.y, carried.actualData.tilesX, carried.actualData.tilesY);
        foreach (var tile in allowedAreas.SelectMany(static area => area.avaiableAreas).SelectMany(static land => land.rect.Tiles))
            if ((ownFootprint.Contains(tile) || Ground.IsFree(tile.x, tile.y, 1, 1))
                && excludedTiles.Add(tile)) freeTiles.Tiles.Add(new Vector2(tile.x, tile.y));
    }

    public void HideFreeTiles()
    {
        freeTiles?.Object.Destroy();
        freeTiles = null;
    }
}
