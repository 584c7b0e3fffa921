namespace Wendmoor.IsoEngine;

/// <summary>Finds the neighbours of a tile. Their order must not change, because it decides between paths of equal length.</summary>
public interface IWalkable
{
    PassabilityGrid Passability { get; }

    /// <summary>
    /// Fills <paramref name="neighbours"/> with the indices of the tiles that can be reached in one step, and returns how many there are, at most
    /// eight. These may include tiles that are closed in <see cref="Passability"/>.
    /// </summary>
    int FindNeighbours(int x, int y, PathType kind, Span<int> neighbours);
}

/// <summary>
/// Finds a path between two tiles (A*). A straight step costs 10 and a diagonal one 14. An instance can be reused, but it can only run one search
/// at a time. A search allocates nothing but the path.
/// </summary>
public sealed class PathSearch(int width, int height)
{
    struct Node
    {
        /// <summary>
        /// The upper half of this value is the estimated cost of the whole path through this node, and the lower half is the estimated cost of
        /// the rest of the path. The search prefers nodes with lower values.
        /// </summary>
        public long Priority;
        public int Parent;

        /// <summary>
        /// The value of <c>searchNumber</c> in the latest search that reached this node, plus 1 if that search is finished with the node.
        /// </summary>
        public uint SearchMark;

        public readonly int CostSoFar => (int)(Priority >> 32) - (int)Priority;
    }

    // FindPath recognises straight steps by the difference between the indices of two tiles. This only works with at least three rows.
    readonly Node[] nodes = height > 2 ? new Node[width * height] : throw new ArgumentOutOfRangeException(nameof(height));
    readonly int[] heap = new int[width * height];
    int heapSize;

    /// <summary>Increases by 2 with each search, because this number plus 1 marks the nodes that the search has finished with.</summary>
    uint searchNumber;

    /// <summary>Returns the tiles from start to target, including both; null if there is no path.</summary>
    public List<Vector2i>? FindPath(IWalkable map, Vector2i from, Vector2i to, PathType kind, bool forPlacementCheck)
    {
        if (searchNumber >= int.MaxValue) { Array.Clear(nodes); searchNumber = 0; }
        var openMark = searchNumber += 2;
        var closedMark = searchNumber + 1;
        var passability = map.Passability;
        int start = passability.IndexOf(from.x, from.y), target = passability.IndexOf(to.x, to.y);
        Span<int> neighbours = stackalloc int[8];
        nodes[start] = new Node { SearchMark = openMark };
        heap[0] = start;
        heapSize = 1;
        while (heapSize > 0)
        {
            var current = RemoveCheapest();
            nodes[current].SearchMark = closedMark;
            if (current == target) return ReconstructPath(start, target);
            var costSoFar = nodes[current].CostSoFar;
            var (x, y) = (current / height, current % height);
            var neighbourCount = map.FindNeighbours(x, y, kind, neighbours);
            for (var i = 0; i < neighbourCount; i++)
            {
                var next = neighbours[i];
                ref var node = ref nodes[next];
                if (node.SearchMark == closedMark || passability.IsClosed(next, forPlacementCheck)) continue;
                // A straight step changes the tile's index by 1 or by the height of a column.
                var difference = Math.Abs(next - current);
                var cost = costSoFar + (difference == 1 || difference == height ? 10 : 14);
                if (node.SearchMark == openMark)
                {
                    // The heap isn't reordered when a node becomes cheaper, so the result isn't always the shortest path.
                    var savedCost = node.CostSoFar - cost;
                    if (savedCost > 0)
                    {
                        node.Priority = node.Priority - ((long)savedCost << 32);
                        node.Parent = current;
                    }
                    continue;
                }
                var column = next / height;
                var estimate = EstimateCost(column - to.x, next - column * height - to.y);
                node = new Node { Priority = (long)(cost + estimate) << 32 | (uint)estimate, Parent = current, SearchMark = openMark };
                AddToHeap(next);
            }
        }
        return null;
    }

    static int EstimateCost(int dx, int dy)
    {
        (dx, dy) = (Math.Abs(dx), Math.Abs(dy));
        return 14 * Math.Min(dx, dy) + 10 * Math.Abs(dx - dy);
    }

    List<Vector2i> ReconstructPath(int start, int target)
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

    void AddToHeap(int node)
    {
        var index = heapSize++;
        var priority = nodes[node].Priority;
        while (index > 0)
        {
            var parent = (index - 1) / 2;
            if (priority >= nodes[heap[parent]].Priority) break;
            heap[index] = heap[parent];
            index = parent;
        }
        heap[index] = node;
    }

    int RemoveCheapest()
    {
        var first = heap[0];
        var lastNode = heap[--heapSize];
        var index = 0;
        var priority = nodes[lastNode].Priority;
        while (true)
        {
            var child = 2 * index + 1;
            if (child >= heapSize) break;
            var childPriority = nodes[heap[child]].Priority;
            if (child + 1 < heapSize && nodes[heap[child + 1]].Priority is var siblingPriority && siblingPriority < childPriority)
            {
                child = child + 1;
                childPriority = siblingPriority;
            }
            if (childPriority >= priority) break;
            heap[index] = heap[child];
            index = child;
        }
        heap[index] = lastNode;
        return first;
    }
}
