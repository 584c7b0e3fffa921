using System.Numerics;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Something that the guidance wants the player to touch now: an element of the interface, or a place in the world. The
/// <see cref="PointingHand"/> is on the first mark that can be touched. A play can use the marks to follow the tutorial like a player, who knows
/// only what is on the screen.
/// </summary>
/// <param name="Motion">How the hand shows what to do. With <see cref="TutorialPointerAnimationType.idle"/> there is no hand.</param>
/// <param name="Aside">The position relative to the element's centre.</param>
public readonly record struct Mark(Element? Element, Vector3 Place = default, TutorialPointerAnimationType Motion = TutorialPointerAnimationType.tap,
    Vector2 Aside = default)
{
    /// <summary>Whether the element responds and isn't covered. It may be behind a sheet that takes taps anywhere, and is then only pointed at.</summary>
    public bool CanBeSeen => Element is null || Element.IsAlive() && Element.Answers && Engine.Current.Ui.CoverOf(Element) is null or TapSheet;
}

/// <summary>Something that marks what the player should touch.</summary>
public interface IMarks
{
    /// <summary>All marks that can be seen now, the most important first.</summary>
    IEnumerable<Mark> Marks { get; }
}
