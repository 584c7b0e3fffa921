namespace Wendmoor.IsoEngine;

/// <summary>A rectangle of tiles, from (x, y) up to but not including (x + xSize, y + ySize).</summary>
public readonly record struct Rectangle(int x, int y, int xSize, int ySize)
{
    public Rectangle(Vector2i position, Vector2i size) : this(position.x, position.y, size.x, size.y) { }

    /// <summary>All tiles of the rectangle, row by row.</summary>
    public IEnumerable<Vector2i> Tiles
    {
        get
        {
            for (var j = y; j < y + ySize; j++)
                for (var i = x; i < x + xSize; i++) yield return new Vector2i(i, j);
        }
    }

    public bool Contains(Vector2i tile) => Contains(tile.x, tile.y);

    public bool Contains(int X, int Y) => X >= x && Y >= y && X < x + xSize && Y < y + ySize;

    /// <summary>Whether the two rectangles have a tile in common.</summary>
    public bool Contains(Rectangle rect) =>
        xSize > 0 && ySize > 0 && rect.xSize > 0 && rect.ySize > 0
        && rect.x < x + xSize && x < rect.x + rect.xSize && rect.y < y + ySize && y < rect.y + rect.ySize;
}
