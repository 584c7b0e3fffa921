using System.Numerics;

namespace Wendmoor.Platform.World;

/// <summary>
/// A see-through mark on the ground that may change every frame: the border around an object in the player's hand, the
/// chosen tile, a path. A polyline with an optional fill of tiles; coordinates are the world's.
/// </summary>
public sealed class GroundMark : Component
{
    public List<Vector2> Line { get; } = [];
    public bool IsClosed { get; set; } = true;
    public float Width { get; set; } = 0.09f;
    public float Height { get; set; } = 0.03f;
    public Colour Colour { get; set; } = Colour.White;

    /// <summary>Tiles filled with a paler shade of the colour, by their centres.</summary>
    public List<Vector2> Tiles { get; } = [];

    /// <summary>Lies before everything else, so that nothing hides it.</summary>
    public bool InFront { get; set; }

    protected internal override void OnEnabled() => Engine.Current.World.Add(this);
    protected internal override void OnDisabled() => Engine.Current.World.Remove(this);
}
