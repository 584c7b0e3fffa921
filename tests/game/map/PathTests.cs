namespace Wendmoor.Tests;

public class PathTests
{
    /// <summary>A small map drawn as text: '#' is an obstacle, and only people on their way home may cross an 'h'.</summary>
    sealed class LetterMap : IWalkable
    {
        public LetterMap(params string[] rows)
        {
            Passability = new PassabilityGrid(rows[0].Length, rows.Length);
            for (var x = 0; x < Passability.Width; x++)
                for (var y = 0; y < Passability.Height; y++)
                {
                    if (rows[^(y + 1)][x] == '#') Passability.SetPassable(Passability.IndexOf(x, y), passable: false);
                    if (rows[^(y + 1)][x] == 'h') Passability.RestrictPathTypes(Passability.IndexOf(x, y), [PathType.GoHomePath]);
                }
        }

        public PassabilityGrid Passability { get; }

        public int FindNeighbours(int x, int y, PathType kind, Span<int> neighbours)
        {
            var count = 0;
            foreach (var (dx, dy) in ((int, int)[])[(1, 0), (-1, 0), (0, 1), (0, -1), (1, 1), (1, -1), (-1, 1), (-1, -1)])
                if ((uint)(x + dx) < Passability.Width && (uint)(y + dy) < Passability.Height && Passability.CanPass(Passability.IndexOf(x + dx, y + dy), kind))
                    neighbours[count++] = Passability.IndexOf(x + dx, y + dy);
            return count;
        }

        public string? FindPath(Vector2i from, Vector2i to, PathType kind = PathType.Default, bool isForPlacementCheck = false) =>
            new PathSearch(Passability.Width, Passability.Height).FindPath(this, from, to, kind, isForPlacementCheck) is { } path ? string.Concat(path) : null;
    }

    [Fact]
    public void The_cheapest_path_around_the_obstacles_is_found()
    {
        var map = new LetterMap(
            ".....",
            ".###.",
            ".....");
        Assert.Equal("(0,0)(0,1)(1,2)(2,2)", map.FindPath(new(0, 0), new(2, 2)));
        Assert.Equal("(2,0)", map.FindPath(new(2, 0), new(2, 0)));
        Assert.Null(map.FindPath(new(0, 0), new(2, 1)));
        Assert.Equal("(2,1)(3,2)", map.FindPath(new(2, 1), new(3, 2)));
    }

    [Fact]
    public void A_tile_allows_only_its_own_kinds_of_paths()
    {
        var map = new LetterMap(
            "..#..",
            "..h..",
            "..#..");
        Assert.NotNull(map.FindPath(new(0, 1), new(4, 1), PathType.GoHomePath));
        Assert.Null(map.FindPath(new(0, 1), new(4, 1), PathType.GoPatioPath));
        Assert.Null(map.FindPath(new(0, 1), new(4, 1)));
    }

    [Fact]
    public void Planned_rooms_block_only_the_paths_of_placement_checks()
    {
        var map = new LetterMap(".....", ".....", ".....");
        map.Passability.SetBlockedForCheck(new Rectangle(2, 0, 1, 3), blocked: true);
        Assert.Null(map.FindPath(new(0, 1), new(4, 1), isForPlacementCheck: true));
        Assert.NotNull(map.FindPath(new(0, 1), new(4, 1)));
        map.Passability.SetBlockedForCheck(new Rectangle(2, 0, 1, 3), blocked: false);
        Assert.NotNull(map.FindPath(new(0, 1), new(4, 1), isForPlacementCheck: true));
    }

    /// <summary>Finds a path without the optimisations of the game's search, which must find the same paths.</summary>
    static List<Vector2i>? FindReferencePath(IWalkable map, Vector2i from, Vector2i to, PathType kind)
    {
        var grid = map.Passability;
        var g = new int[grid.Width * grid.Height];
        var h = new int[grid.Width * grid.Height];
        var parent = new int[grid.Width * grid.Height];
        var closed = new HashSet<int>();
        int GetDistance(int a, int b)
        {
            var dx = Math.Abs(a / grid.Height - b / grid.Height);
            var dy = Math.Abs(a % grid.Height - b % grid.Height);
            return 14 * Math.Min(dx, dy) + 10 * Math.Abs(dx - dy);
        }
        bool ComesFirst(int a, int b) => g[a] + h[a] < g[b] + h[b] || g[a] + h[a] == g[b] + h[b] && h[a] < h[b];
        var start = grid.IndexOf(from.x, from.y);
        var target = grid.IndexOf(to.x, to.y);
        var heap = new List<int>();
        heap.Add(start);
        Span<int> found = stackalloc int[8];
        while (heap.Count > 0)
        {
            var current = heap[0];
            heap[0] = heap[^1];
            heap.RemoveAt(heap.Count - 1);
            for (int i = 0, left = 1; left < heap.Count; left = 2 * i + 1)
            {
                var child = left + 1 < heap.Count && ComesFirst(heap[left + 1], heap[left]) ? left + 1 : left;
                if (!ComesFirst(heap[child], heap[i])) break;
                (heap[child], heap[i]) = (heap[i], heap[child]);
                i = child;
            }
            closed.Add(current);
            if (current == target)
            {
                var path = new List<Vector2i>();
                for (; current != start; current = parent[current]) path.Add(new(current / grid.Height, current % grid.Height));
                path.Add(from);
                path.Reverse();
                return path;
            }
            for (int i = 0, count = map.FindNeighbours(current / grid.Height, current % grid.Height, kind, found); i < count; i++)
            {
                var next = found[i];
                if (closed.Contains(next) || grid.IsClosed(next, forPlacementCheck: false)) continue;
                var cost = g[current] + GetDistance(current, next);
                var isQueued = heap.Contains(next);
                if (cost >= g[next] && isQueued) continue;
                g[next] = cost;
                h[next] = GetDistance(next, target);
                parent[next] = current;
                if (isQueued) continue;
                heap.Add(next);
                for (var index = heap.Count - 1; index > 0 && ComesFirst(heap[index], heap[(index - 1) / 2]); index = (index - 1) / 2)
                    (heap[index], heap[(index - 1) / 2]) = (heap[(index - 1) / 2], heap[index]);
            }
        }
        return null;
    }

    [Fact]
    public void The_fast_search_finds_the_same_paths_as_the_simple_one()
    {
        using var hospital = new TestHospital();
        Wendmoor.Map.SampleHospital.ReadLateGame().BuildHospital(hospital.Map);
        var random = new RandomGenerator(5);
        var foundCount = 0;
        for (var i = 0; i < 300; i++)
        {
            Vector2i from = new(random.Below(80), random.Below(80)), to = new(random.Below(80), random.Below(80));
            var kind = (PathType)random.Below(9);
            var path = hospital.Ground.GetPath(from, to, kind, isPathForPatient: true)?.path;
            Assert.Equal(FindReferencePath(hospital.Ground, from, to, kind), path);
            if (path is not null) foundCount++;
        }
        Assert.InRange(foundCount, 50, 299);
    }

    sealed class PathReceiver(Action<InterLevelPathInfo?> receive) : IPathRequester
    {
        public void SetPath(InterLevelPathInfo? path) => receive(path);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_path_worker_survives_an_invalid_request_and_serves_only_the_newest_of_each_person(bool hasThread)
    {
        var answers = new List<string>();
        var lastPathReceived = new ManualResetEventSlim();
        using var startGate = new ManualResetEventSlim(!hasThread);
        using var worker = new PathWorker(request =>
        {
            startGate.Wait();
            if (request.To.x < 0) throw new InvalidOperationException("off the map");
            return new InterLevelPathInfo([new PathInfo(0, [request.From, request.To])]);
        }, hasThread);
        PathReceiver CreateReceiver(string name) => new(path =>
        {
            lock (answers) answers.Add(name + (path is null ? " stays" : string.Concat(path.paths[0].path)));
            if (name == "broken") throw new InvalidOperationException("can't take it");
            if (name == "last") lastPathReceived.Set();
        });
        var firstReceiver = CreateReceiver("first");
        var secondReceiver = CreateReceiver("second");
        void RequestPath(IPathRequester requester, int from, int to) =>
            worker.Enqueue(new PathRequest(requester, LvlFrom: 0, new(from, 0), LvlTo: 0, new(to, 0), PathType.Default, IsPathForPatient: true));
        RequestPath(CreateReceiver("lost"), 1, -1);
        RequestPath(CreateReceiver("broken"), 1, 2);
        RequestPath(firstReceiver, 1, 2);
        RequestPath(secondReceiver, 3, 4);
        RequestPath(firstReceiver, 9, 5);
        RequestPath(CreateReceiver("last"), 6, 7);
        startGate.Set();
        worker.ProcessAll();
        Assert.True(lastPathReceived.Wait(TimeSpan.FromSeconds(20)));
        Assert.Equal(["lost stays", "broken(1,0)(2,0)", "first(1,0)(5,0)", "second(3,0)(4,0)", "last(6,0)(7,0)"], answers);
    }
}
