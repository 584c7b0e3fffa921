namespace Wendmoor.IsoEngine;

/// <summary>Finds the neighbours of a tile. Their order must not change, because it decides between paths of equal length.</summary>
public interface IWalkable
{
    TileWays Ways { get; }

    /// <summary>
    /// Stores the numbers of the tiles that can be reached in one step in <paramref name="found"/>, and returns how many there are, at most
    /// eight. The caller must leave out tiles that are closed in <see cref="Ways"/>.
    /// </summary>
    int Neighbours(int x, int y, PathType kind, Span<int> found);
}

/// <summary>
/// Finds a path between two tiles (A*). A straight step costs 10 and a diagonal one 14. An instance can be reused and allocates nothing but the
/// path, but it can only run one search at a time.
/// </summary>
public sealed class PathSearch(int width, int height)
{
    struct Node
    {
        /// <summary>
        /// The upper half of this value is the estimated cost of the whole path through this node, and the lower half is the estimated cost of
        /// the rest of the path. The search continues with the node that has the lowest value.
        /// </summary>
        public long Order;
        public int Parent;

        /// <summary>Twice the number of the latest search that reached this node, plus 1 if that search is finished with the node.</summary>
        public uint Seen;

        /// <summary>The cost from the start to this node.</summary>
        public readonly int Passed => (int)(Order >> 32) - (int)Order;
    }

    // Find recognises straight steps by the difference between the numbers of two tiles. This only works with at least three rows.
    readonly Node[] nodes = height > 2 ? new Node[width * height] : throw new ArgumentOutOfRangeException(nameof(height));
    readonly int[] heap = new int[width * height];
    int count;
    uint round;

    /// <summary>Returns the tiles from start to target, including both; null if there is no path.</summary>
    public List<Vector2i>? Find(IWalkable map, Vector2i from, Vector2i to, PathType kind, bool planned)
    {
        if (round >= int.MaxValue) { Array.Clear(nodes); round = 0; }
        var (open, closed) = (round += 2, round + 1);
        var ways = map.Ways;
        int start = ways.At(from.x, from.y), target = ways.At(to.x, to.y);
        Span<int> neighbours = stackalloc int[8];
        nodes[start] = new Node { Seen = open };
        heap[0] = start;
        count = 1;
        while (count > 0)
        {
            var current = RemoveFirst();
            nodes[current].Seen = closed;
            if (current == target) return Retrace(start, target);
            var passed = nodes[current].Passed;
            var (x, y) = (current / height, current % height);
            var found = map.Neighbours(x, y, kind, neighbours);
            for (var i = 0; i < found; i++)
            {
                var next = neighbours[i];
                ref var node = ref nodes[next];
                if (node.Seen == closed || ways.IsClosed(next, planned)) continue;
                // A straight step changes the tile's number by 1 or by the height of a column.
                var difference = Math.Abs(next - current);
                var cost = passed + (difference == 1 || difference == height ? 10 : 14);
                if (node.Seen == open)
                {
                    // The heap isn't sorted again when a node becomes cheaper, so the result isn't always the shortest path.
                    var less = node.Passed - cost;
                    if (less > 0) (node.Order, node.Parent) = (node.Order - ((long)less << 32), current);
                    continue;
                }
                var column = next / height;
                var estimate = Distance(column - to.x, next - column * height - to.y);
                node = new Node { Order = (long)(cost + estimate) << 32 | (uint)estimate, Parent = current, Seen = open };
                Add(next);
            }
        }
        return null;
    }

    static int Distance(int dx, int dy)
    {
        (dx, dy) = (Math.Abs(dx), Math.Abs(dy));
        return 14 * Math.Min(dx, dy) + 10 * Math.Abs(dx - dy);
    }

    List<Vector2i> Retrace(int start, int target)
    {
        var length = 1;
        for (var node = target; node != start; node = nodes[node].Parent) length++;
        var path = new List<Vector2i>(length);
        System.Runtime.InteropServices.CollectionsMarshal.SetCount(path, length);
        for (var node = target; ; node = nodes[node].Parent)
        {
            path[--length] = new Vector2i(node / height, node % height);
            if (length == 0) return path;
        }
    }

    // The heap is sorted by total cost, and then by the distance to the target.

    void Add(int node)
    {
        var (place, order) = (count++, nodes[node].Order);
        while (place > 0)
        {
            var above = (place - 1) / 2;
            if (order >= nodes[heap[above]].Order) break;
            heap[place] = heap[above];
            place = above;
        }
        heap[place] = node;
    }

    int RemoveFirst()
    {
        var first = heap[0];
        var sinking = heap[--count];
        var (place, order) = (0, nodes[sinking].Order);
        while (true)
        {
            var below = 2 * place + 1;
            if (below >= count) break;
            var least = nodes[heap[below]].Order;
            if (below + 1 < count && nodes[heap[below + 1]].Order is var other && other < least) (below, least) = (below + 1, other);
            if (least >= order) break;
            heap[place] = heap[below];
            place = below;
        }
        heap[place] = sinking;
        return first;
    }
}
