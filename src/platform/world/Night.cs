using System.Numerics;

namespace Wendmoor.Platform.World;

/// <summary>
/// A night that darkens the whole world and tints it blue, except around lamps. The shadows stay the same as during the day, as if the moon cast
/// them.
/// </summary>
public sealed class Night
{
    /// <summary>How dark it is, from 0 by day to 1 in the middle of the night.</summary>
    public float Darkness { get; set; } = 1;

    public required IReadOnlyList<Light> Lights { get; init; }
}

/// <param name="Range">How far the light reaches over the ground, in tiles.</param>
/// <param name="Colour">The light that is added to the moonlight.</param>
public readonly record struct Light(Vector3 Position, float Range, Vector3 Colour);
