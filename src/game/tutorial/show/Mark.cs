using System.Numerics;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Something that the guidance shows the player to touch just now: an element of the interface, or a place in the world. Whoever marks a
/// thing says so here; the <see cref="PointingHand"/> is on the first that can be touched, and a play can follow the tutorial as a player
/// does, with nothing but his eyes.
/// </summary>
/// <param name="Motion">How the hand shows what to do; with <see cref="TutorialPointerAnimationType.idle"/> there is
/// none, since the mark speaks for itself.</param>
/// <param name="Aside">From the element's middle.</param>
public readonly record struct Mark(Element? Element, Vector3 Place = default, TutorialPointerAnimationType Motion = TutorialPointerAnimationType.tap,
    Vector2 Aside = default)
{
    /// <summary>Nothing lies over it, and it answers. What asks for a tap anywhere may lie before it: then it is only shown.</summary>
    public bool CanBeSeen => Element is null || Element.IsAlive() && Element.Answers && Engine.Current.Ui.CoverOf(Element) is null or TapSheet;
}

/// <summary>Whoever marks things.</summary>
public interface IMarks
{
    /// <summary>What can be seen marked now, the most important first.</summary>
    IEnumerable<Mark> Marks { get; }
}
