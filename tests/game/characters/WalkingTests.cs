using Wendmoor.Art;

namespace Wendmoor.Tests;

public class WalkingTests
{
    sealed class Walker : BasePatientAI
    {
        public int Arrivals;
        public override void ReachedDestination() => Arrivals++;
    }

    static (Engine, Walker) CreateWalker(Vector2i tile)
    {
        var engine = new Engine();
        var root = new SceneObject("engine");
        root.Add<EngineController>();
        var person = new SceneObject("person", root);
        person.Add<Person>();
        var walker = person.Add<Walker>();
        walker.Initialize(tile);
        return (engine, walker);
    }

    /// <summary>Sets a path as if the person had requested it and the map had answered.</summary>
    static void SetPath(Walker walker, params Vector2i[] path)
    {
        walker.GoTo(path.Length > 0 ? path[^1] : walker.position, PathType.Default);
        walker.SetPath(path.Length > 0 ? new InterLevelPathInfo([new PathInfo(0, [.. path])]) : null);
    }

    static int CountStepsUntilArrival(Engine engine, Walker walker)
    {
        var steps = 0;
        for (var arrivals = walker.Arrivals; walker.Arrivals == arrivals && steps < 1000; steps++) engine.Step();
        return steps;
    }

    [Theory]
    [InlineData(1, 0, 1 / 1.3)]
    [InlineData(1, 1, 1 / (1.3 * 0.75))]
    public void A_step_takes_as_long_as_the_walking_speed_says(int dx, int dy, double seconds)
    {
        var (engine, walker) = CreateWalker(new Vector2i(5, 5));
        using var _ = engine;
        SetPath(walker, new(5, 5), new(5 + dx, 5 + dy));
        Assert.InRange(CountStepsUntilArrival(engine, walker) / 30.0, seconds - 0.01, seconds + 0.12);
        Assert.Equal(new Vector2i(5 + dx, 5 + dy), walker.position);
        Assert.Equal((5f + dx, 5f + dy), (walker.Object.Position.X, walker.Object.Position.Z));
    }

    [Fact]
    public void A_walker_without_a_path_arrives_where_it_stands()
    {
        var (engine, walker) = CreateWalker(new Vector2i(5, 5));
        using var _ = engine;
        SetPath(walker);
        CountStepsUntilArrival(engine, walker);
        Assert.Equal((1, new Vector2i(5, 5), true), (walker.Arrivals, walker.position, walker.isMovementStopped()));
    }

    [Fact]
    public void A_path_that_arrives_before_the_request_returns_is_followed()
    {
        var (engine, walker) = CreateWalker(new Vector2i(5, 5));
        using var _ = engine;
        walker.SetPath(new InterLevelPathInfo([new PathInfo(0, [new(5, 5), new(5, 6)])]));
        walker.GoTo(new(5, 6), PathType.Default);
        CountStepsUntilArrival(engine, walker);
        Assert.Equal((1, new Vector2i(5, 6)), (walker.Arrivals, walker.position));
    }

    [Fact]
    public void A_walker_switches_to_a_newer_path_at_the_next_tile()
    {
        var (engine, walker) = CreateWalker(new Vector2i(5, 5));
        using var _ = engine;
        SetPath(walker, new(5, 5), new(4, 5), new(3, 5), new(2, 5));
        for (var i = 0; i < 12; i++) engine.Step();
        Assert.Equal(AnimHash.Walk, walker.anim!.Animation);
        SetPath(walker, new(5, 5), new(5, 6), new(5, 7));
        CountStepsUntilArrival(engine, walker);
        Assert.Equal((1, new Vector2i(5, 7)), (walker.Arrivals, walker.position));
    }

    [Fact]
    public void A_stopped_walker_forgets_the_path_that_was_waiting()
    {
        var (engine, walker) = CreateWalker(new Vector2i(5, 5));
        using var _ = engine;
        SetPath(walker, new(5, 5), new(4, 5), new(3, 5));
        for (var i = 0; i < 5; i++) engine.Step();
        SetPath(walker, new(5, 5), new(5, 6), new(5, 7));
        engine.Step();
        walker.StopMovement();
        walker.TeleportTo(new Vector2i(9, 9));
        SetPath(walker, new(9, 9), new(9, 8), new(9, 7));
        CountStepsUntilArrival(engine, walker);
        Assert.Equal((1, new Vector2i(9, 7)), (walker.Arrivals, walker.position));
    }

    [Theory]
    [InlineData(8, 5)]
    [InlineData(20, 6)]
    public void A_walker_stopped_between_two_tiles_belongs_to_the_nearer_one(int steps, int x)
    {
        var (engine, walker) = CreateWalker(new Vector2i(5, 5));
        using var _ = engine;
        SetPath(walker, new(5, 5), new(6, 5), new(7, 5));
        for (var i = 0; i < steps; i++) engine.Step();
        walker.StopMovement();
        Assert.Equal(new Vector2i(x, 5), walker.position);
    }

    [Fact]
    public void A_walker_is_on_the_right_tile_all_along_its_path()
    {
        var (engine, walker) = CreateWalker(new Vector2i(9, 9));
        using var _ = engine;
        Vector2i[] path = [new(9, 9), new(9, 8), new(8, 8), new(8, 7), new(7, 7)];
        SetPath(walker, path);
        var visitedTiles = new List<Vector2i> { walker.position };
        while (walker.Arrivals == 0 && engine.Clock.Time < 60)
        {
            engine.Step();
            if (walker.position != visitedTiles[^1]) visitedTiles.Add(walker.position);
        }
        Assert.Equal(path, visitedTiles);
    }
}
