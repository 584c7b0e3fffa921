using System.Numerics;

namespace Wendmoor.Platform.World;

/// <summary>
/// Night over the whole world until it ends. Moonlight takes the colours away, and lamps bring them back around them. Shadows stay where the sun
/// has cast them, because a moon could cast them in the same way.
/// </summary>
public sealed class Night
{
    /// <summary>How dark it is: 1 in the middle of the night and 0 by day, with a rosy morning in between.</summary>
    public float Depth { get; set; } = 1;

    public required IReadOnlyList<Light> Lights { get; init; }
}

/// <param name="Reach">How far the light reaches over the ground, in tiles.</param>
/// <param name="Colour">The light that is added to the moonlight.</param>
public readonly record struct Light(Vector3 Place, float Reach, Vector3 Colour);
