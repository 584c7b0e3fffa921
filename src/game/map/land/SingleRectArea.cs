using System.Numerics;

namespace Wendmoor.Map;

/// <summary>A piece of land for sale.</summary>
public interface IMapArea
{
    IReadOnlyList<RectWallInfo> GetRectangles();

    /// <summary>Returns the corner with the largest x and the smallest y, moved by half a tile along both axes.</summary>
    Vector3 GetRectPos();
    Vector3 GetRectSize();
    Vector3 GetRectStartPoint();
    void SetParent(SceneObject parent);

    /// <summary>Whether at least one whole side of this piece borders on owned land of the same kind.</summary>
    bool CanBuy();
    bool ContainsPoint(int x, int y);
    bool ContainsPoint(Vector2i point);
    string GetAreaName();
    ExpansionType GetExpansionType();
    void IsoDestroy();
    int GetID();
}

/// <summary>A rectangle of land for sale, with its trees.</summary>
public sealed class SingleRectArea : IMapArea
{
    // The smallest x and y at which a tree can stand on its land. Closer to the edge, its crown would reach into the hospital's walls.
    const float TreeMargin = 0.15f;

    readonly RectWallInfo wall;
    readonly GameArea gameArea;
    readonly int areaID;
    readonly string name;
    readonly ExpansionType expansionType;
    readonly SceneObject? background;

    public SingleRectArea(RectWallInfo wallInfo, int areaId, string name, GameArea gameArea, ExpansionType expansionType,
        Func<int, SceneObject?, SceneObject>? createTree)
    {
        wall = wallInfo;
        areaID = areaId;
        this.name = name;
        this.gameArea = gameArea;
        this.expansionType = expansionType;
        if (createTree is null) return;
        background = new SceneObject($"Area grass {areaId}") { Position = wall.GetPosition() };
        // The trees are moved a little at random. The land's id is the seed, so that they are in the same places each time.
        var random = new RandomGenerator(areaId);
        foreach (var tree in wall.treePositions)
            createTree(tree.z, background).Position = new Vector3(Math.Max(tree.x + random.Between(-0.2f, 0), TreeMargin), 0,
                Math.Max(tree.y + random.Between(-0.1f, 0), TreeMargin));
    }

    public IReadOnlyList<RectWallInfo> GetRectangles() => [wall];
    public Vector3 GetRectPos() => new(wall.rect.x + wall.rect.xSize, 0, wall.rect.y);
    public Vector3 GetRectSize() => new(wall.rect.xSize, 0, wall.rect.ySize);
    public Vector3 GetRectStartPoint() => wall.GetPosition();
    public void SetParent(SceneObject parent) => background?.SetParent(parent);
    public bool ContainsPoint(int x, int y) => wall.rect.Contains(x, y);
    public bool ContainsPoint(Vector2i point) => wall.rect.Contains(point);
    public string GetAreaName() => name;
    public ExpansionType GetExpansionType() => expansionType;
    public int GetID() => areaID;
    public void IsoDestroy() => background?.Destroy();

    public bool CanBuy()
    {
        var (x, y, width, depth) = wall.rect;
        bool Owns(Rectangle side)
        {
            for (var i = side.x; i < side.x + side.xSize; i++)
                for (var j = side.y; j < side.y + side.ySize; j++)
                    if (!gameArea.ContainsPoint(i, j)) return false;
            return true;
        }
        return Owns(new(x, y - 1, width, 1)) || Owns(new(x, y + depth, width, 1)) || Owns(new(x - 1, y, 1, depth)) || Owns(new(x + width, y, 1, depth));
    }
}
