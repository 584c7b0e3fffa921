using System.Numerics;

namespace Wendmoor.Platform.World;

/// <summary>
/// Lies over the whole world until it lifts: moonlight takes the colours away, and lamps give them back around themselves. Shadows stay
/// where the sun has put them, which a moon would do as well.
/// </summary>
public sealed class Night
{
    /// <summary>1 in the middle of the night, 0 by day; a rosy morning lies between.</summary>
    public float Depth { get; set; } = 1;

    public required IReadOnlyList<Light> Lights { get; init; }
}

/// <param name="Reach">How far over the ground it can be seen, in tiles.</param>
/// <param name="Colour">What it adds to the moonlight.</param>
public readonly record struct Light(Vector3 Place, float Reach, Vector3 Colour);
