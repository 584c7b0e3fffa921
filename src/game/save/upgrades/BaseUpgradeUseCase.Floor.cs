using System.Numerics;

namespace Wendmoor.Hospital;

public abstract partial class BaseUpgradeUseCase
{
    /// <summary>The laboratory as it is described in a record: the land that the player owns, and the objects on it.</summary>
    public sealed class ExpandlableAreaAdapter(Save save) : BaseAdapter(save)
    {
        const int TankSize = 3;

        static readonly Rectangle TankSearchArea = new(53, 49, 18, 14);

        static AreaMapController Map => AreaMapController.Map ?? throw new IsoException("Records can only be upgraded while there is a map.");

        // The maternity ward's own map has no laboratory, so the hospital's map is used there.
        readonly Section laboratory = (Map.mapConfig.Laboratory ?? Content.Read<MapConfiguration>("map/hospital.json").Laboratory)!;

        /// <summary>Returns the position of a free place for the elixir tank on land that the player owns, or (0, 0) if none is found.</summary>
        public Vector2 GetFreePositionInLaboratory()
        {
            var occupiedAreas = (save.LaboratoryObjectsData ?? []).Select(GetFootprint).ToList();
            for (var x = TankSearchArea.x; x < TankSearchArea.x + TankSearchArea.xSize; x++)
                for (var y = TankSearchArea.y; y < TankSearchArea.y + TankSearchArea.ySize; y++)
                    if (!ContainsRectangle(occupiedAreas, new Rectangle(x, y, TankSize, TankSize)) && IsFloor(x, y)) return new Vector2(x, y);
            return default;

            bool IsFloor(int x, int y) =>
                Enumerable.Range(0, TankSize * TankSize).All(tile => LabContainsPosition(new(x + tile % TankSize, y + tile / TankSize)));
        }

        /// <summary>Gives the player one more piece of land next to the laboratory.</summary>
        /// <returns>A place for the elixir tank on the new land, or (0, 0) if there is no more land to give.</returns>
        public Vector2 ExpandSingleExpandableToBuy()
        {
            var next = Array.Find(laboratory.areas,
                area => !save.UnlockedLaboratoryAreas.Contains(area.areaID) && GetAdjacentTiles(area.position, area.size).Any(LabContainsPosition));
            if (next is null) return default;
            save.UnlockedLaboratoryAreas.Add(next.areaID);
            return new Vector2(next.position.x + 1, next.position.y + 1);

            static Vector2i[] GetAdjacentTiles(Vector2i corner, Vector2i size) =>
                [new(corner.x - 1, corner.y), new(corner.x, corner.y - 1), new(corner.x + size.x, corner.y), new(corner.x, corner.y + size.y)];
        }

        static Rectangle GetFootprint(string line)
        {
            var parts = line.Split('/');
            if (parts[0].Split('$') is not [var tag, var positionText, ..] || Map.GetPrefabInfo(tag) is not { infos.Prefabs.Length: 4 } type) return default;
            var prefabData = type.infos.Prefabs[(int)Enum.Parse<Rotation>(parts[1])].prefabData;
            return new Rectangle(Vector2i.Parse(positionText), new Vector2i(prefabData.tilesX, prefabData.tilesY));
        }

        /// <summary>Whether any of the rectangles overlaps the given one.</summary>
        public static bool ContainsRectangle(IEnumerable<Rectangle>? rects, Rectangle rect) => rects?.Any(other =>
            other.x < rect.x + rect.xSize && rect.x < other.x + other.xSize && other.y < rect.y + rect.ySize && rect.y < other.y + other.ySize) ?? false;

        public bool LabContainsPosition(Vector2i tile) =>
            laboratory.defaultAreas.Concat(laboratory.areas.Where(area => save.UnlockedLaboratoryAreas.Contains(area.areaID)))
            .Any(area => new Rectangle(area.position, area.size).Contains(tile));
    }
}
