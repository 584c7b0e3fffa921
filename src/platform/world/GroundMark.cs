using System.Numerics;

namespace Wendmoor.Platform.World;

/// <summary>
/// A mark on the ground that may change in every frame, such as the border around an object that the player is carrying. It can contain a line
/// and filled tiles. All positions are in world coordinates.
/// </summary>
public sealed class GroundMark : Component
{
    public List<Vector2> Line { get; } = [];
    public bool IsClosed { get; set; } = true;
    public float Width { get; set; } = 0.09f;
    public float Height { get; set; } = 0.03f;
    public Colour Colour { get; set; } = Colour.White;

    /// <summary>The centres of the tiles to fill. The fill is more transparent than the line.</summary>
    public List<Vector2> Tiles { get; } = [];

    /// <summary>Whether the mark is drawn over buildings and people. Otherwise, they hide it.</summary>
    public bool IsInFront { get; set; }

    protected internal override void OnEnabled() => Engine.Current.World.Add(this);
    protected internal override void OnDisabled() => Engine.Current.World.Remove(this);
}
