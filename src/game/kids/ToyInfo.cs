namespace Wendmoor.Kids;

/// <summary>A toy in the playground, and the child for whom it is reserved.</summary>
/// <param name="id">The type of toy, from 1 to 5, which determines how children play with it.</param>
/// <param name="position">The toy's tile, relative to the playground's first tile.</param>
/// <param name="spot">The tile where the child stands, relative to the playground's first tile.</param>
/// <param name="rotation">The direction in which the child looks. The toy is turned to match.</param>
/// <param name="hue">How far the toy's changeable colours are shifted around the colour wheel, from 0 to 1 for a full turn.</param>
public sealed record ToyInfo(int id, Vector2i position, Vector2i spot, Rotation rotation = Rotation.East, float hue = 0)
{
    internal ChildPatientAI? takenBy { get; set; }

    public bool IsTaken() => takenBy.IsAlive();

    /// <summary>The toy on the map, or null until the playground is open.</summary>
    internal Art.Toy? Model { get; set; }
}

/// <summary>The places in and around the playground, from <c>playground</c> in content/map/places.json.</summary>
/// <param name="position">The playground's first tile, which has the lowest coordinates.</param>
/// <param name="lawn">The tiles where children run about while they wait for a seat at a doctor's room.</param>
public sealed record PlaygroundLayout(Vector2i position, ToyInfo[] toys, Vector2i[] lawn)
{
    public static PlaygroundLayout Read() => SitePlaces.Read<PlaygroundLayout>("playground");
}
