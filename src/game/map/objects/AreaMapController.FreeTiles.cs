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
    public void ShowFreeTiles(RotatableObject held)
    {
        HideFreeTiles();
        freeTiles = new SceneObject("free tiles", Object).Add(new GroundMark { Colour = Palette.ValidPlacement with { A = 110 }, Height = 0.02f });
        IEnumerable<GameArea> places = held.info.infos.dummyType == BuildDummyType.Decoration ? areas.Values : GetArea(held.area) is { } own ? [own] : [];
        var taken = new HashSet<Vector2i>();
        foreach (var thing in AllObjects)
        {
            if (thing == held) continue;
            var strip = Ground.GetMutalArea(thing.position.x, thing.position.y, thing.actualData.tilesX, thing.actualData.tilesY, thing.actualData.mutalTiles);
            taken.UnionWith(strip.Tiles);
        }
        // The tiles under the carried object count as free.
        var under = new Rectangle(held.position.x, held.position.y, held.actualData.tilesX, held.actualData.tilesY);
        foreach (var tile in places.SelectMany(static area => area.avaiableAreas).SelectMany(static land => land.rect.Tiles))
            if ((under.Contains(tile) || Ground.IsFree(tile.x, tile.y, 1, 1)) && taken.Add(tile)) freeTiles.Tiles.Add(new Vector2(tile.x, tile.y));
    }

    public void HideFreeTiles()
    {
        freeTiles?.Object.Destroy();
        freeTiles = null;
    }
}
