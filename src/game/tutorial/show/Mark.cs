using System.Numerics;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Something that the guidance shows the player to touch just now: an element of the interface, or a place in the world. Whoever marks a
/// thing says so here, so that a play can follow the tutorial as a player does, with nothing but his eyes.
/// </summary>
public readonly record struct Mark(Element? Element, Vector3 Place = default);

/// <summary>Whoever marks things.</summary>
public interface IMarks
{
    /// <summary>What can be seen marked now, the most important first.</summary>
    IEnumerable<Mark> Marks { get; }
}
