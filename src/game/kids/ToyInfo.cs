namespace Wendmoor.Kids;

/// <summary>A toy of the playground, and who plays with it.</summary>
/// <param name="id">Its type, 1 to 5, which says what one does with it.</param>
/// <param name="position">Where it stands, from the playground's first tile.</param>
/// <param name="spot">Where the child is.</param>
/// <param name="rotation">Where the child looks.</param>
/// <param name="hue">Turns its colours, as a share of the colour circle.</param>
public sealed record ToyInfo(int id, Vector2i position, Vector2i spot, Rotation rotation = Rotation.East, float hue = 0)
{
    internal ChildPatientAI? takenBy { get; set; }

    public bool IsTaken() => takenBy.IsAlive();

    /// <summary>What stands on the map; nothing until the playground is open.</summary>
    internal Art.Toy? Shown { get; set; }
}

/// <summary>What the playground's ground offers: <c>playground</c> in content/map/places.json.</summary>
/// <param name="position">Its first tile.</param>
/// <param name="lawn">Tiles where children romp about who wait for a seat before a doctor's room.</param>
public sealed record PlaygroundPlaces(Vector2i position, ToyInfo[] toys, Vector2i[] lawn)
{
    public static PlaygroundPlaces Read() => SitePlaces.Of<PlaygroundPlaces>("playground");
}
