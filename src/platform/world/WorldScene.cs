using System.Numerics;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Platform.World;

/// <summary>
/// What there is to see of the three-dimensional world, as data: the ground, what stands still, what moves, marks and
/// particles. Components list themselves here while they are enabled; the window draws what it finds.
/// </summary>
public sealed class WorldScene
{
    public IsoCamera Camera { get; } = new();
    public Ground Ground { get; } = new();

    /// <summary>Everything that stands still, in no order. Whoever remembers pictures of it follows the two events.</summary>
    public IReadOnlyCollection<StillModel> Still => still;
    public IReadOnlyList<MovingModel> Moving => moving;
    public IReadOnlyList<GroundMark> Marks => marks;
    public IReadOnlyList<Particles> Particles => particles;

    public event Action<StillPlace>? StillAdded, StillRemoved;

    readonly HashSet<StillModel> still = [];
    readonly List<MovingModel> moving = [];
    readonly List<GroundMark> marks = [];
    readonly List<Particles> particles = [];
    readonly List<Collider> colliders = [];

    internal void Add(StillModel model, in StillPlace place) { still.Add(model); Listeners.Tell(StillAdded, place); }
    internal void Remove(StillModel model, in StillPlace place) { still.Remove(model); Listeners.Tell(StillRemoved, place); }
    internal void Add(MovingModel model) => moving.Add(model);
    internal void Remove(MovingModel model) => moving.Remove(model);
    internal void Add(GroundMark mark) => marks.Add(mark);
    internal void Remove(GroundMark mark) => marks.Remove(mark);
    internal void Add(Particles some) => particles.Add(some);
    internal void Remove(Particles some) => particles.Remove(some);
    internal void Add(Collider collider) => colliders.Add(collider);
    internal void Remove(Collider collider) => colliders.Remove(collider);

    /// <summary>The front-most thing that can be touched under a pixel of the screen.</summary>
    public Collider? Pick(Vector2 pixel)
    {
        var (ray, nearest, found) = (Camera.RayAt(pixel), float.PositiveInfinity, (Collider?)null);
        foreach (var collider in colliders)
            if (collider.Hit(ray) is var distance && distance < nearest) (nearest, found) = (distance, collider);
        return found;
    }

    /// <summary>Everything that can be touched under a pixel, the front-most first.</summary>
    public List<Collider> PickAll(Vector2 pixel)
    {
        var ray = Camera.RayAt(pixel);
        return [.. colliders.Select(collider => (Collider: collider, Distance: collider.Hit(ray)))
            .Where(hit => hit.Distance < float.PositiveInfinity).OrderBy(hit => hit.Distance).Select(hit => hit.Collider)];
    }

    /// <summary>The point of the ground under a pixel.</summary>
    public Vector3 ScreenToGround(Vector2 pixel) => Camera.GroundAt(pixel);

    /// <summary>The pixel at which a point of the world shows.</summary>
    public Vector2 WorldToScreen(Vector3 point) => Camera.PixelOf(point);

    /// <summary>Called before each step: what moves remembers where it was, so that drawing can blend between two steps.</summary>
    internal void BeginStep()
    {
        foreach (var model in moving) model.Remember();
    }
}

/// <summary>Where and how a still shape stands.</summary>
public readonly record struct StillPlace(StillModel Model, StillShape Shape, Vector3 Position, int Turn, float Hue, bool IsOnlyShadow = false);

/// <summary>
/// Shows a shape that rarely moves: walls, rooms, furniture, trees. It follows its object, but each move costs a rebuild of
/// the pictures around it, so what moves every frame wears a <see cref="MovingModel"/>. Must be opaque.
/// </summary>
public sealed class StillModel : Component
{
    StillPlace? shown;

    /// <summary>Where it stands now; nothing while it is disabled or has no shape.</summary>
    public StillPlace? Place => shown;

    public StillModel() { }

    public StillModel(StillShape shape, int turn = 0, float hue = 0) => (Shape, Turn, Hue) = (shape, turn, hue);

    public StillShape? Shape { get; set { field = value; Show(); } }

    /// <summary>Quarter turns; 0 faces −z.</summary>
    public int Turn { get; set { field = value & 3; Show(); } }

    /// <summary>Turns the hue of colours marked 254, as a fraction of the colour circle.</summary>
    public float Hue { get; set { field = value; Show(); } }

    /// <summary>Casts its shadow without being seen, while something that moves stands in for it.</summary>
    public bool IsOnlyShadow { get; set { field = value; Show(); } }

    void Show()
    {
        var next = IsActiveAndEnabled && Shape is not null
            ? new StillPlace(this, Shape, Object.WorldPosition, Turn, Hue, IsOnlyShadow) : (StillPlace?)null;
        if (next == shown) return;
        var world = Engine.Current.World;
        var old = shown;
        shown = next;
        if (old is { } left) world.Remove(this, left);
        if (next is { } now) world.Add(this, now);
    }

    protected internal override void OnEnabled() => Show();
    protected internal override void OnMoved() => Show();
    protected internal override void OnDisabled() => Show();
}
