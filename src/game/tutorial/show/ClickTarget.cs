using System.Numerics;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// An element of the interface, or a place in the world, that the tutorial wants the player to click. The <see cref="PointingHand"/> points at
/// the first of these targets that can be clicked. Automated plays can use them to follow the tutorial, with no more information than a player
/// sees on the screen.
/// </summary>
/// <param name="Motion">How the hand moves to show what to do. With <see cref="TutorialPointerAnimationType.idle"/>, no hand is shown.</param>
/// <param name="Offset">The position to click, relative to the element's centre.</param>
public readonly record struct ClickTarget(Element? Element, Vector3 Position = default, TutorialPointerAnimationType Motion = TutorialPointerAnimationType.tap,
    Vector2 Offset = default)
{
    /// <summary>
    /// Whether the element can be clicked and isn't covered, except perhaps by an overlay that the player clicks to continue. Always true for a
    /// place in the world.
    /// </summary>
    public bool CanBePointedAt =>
        Element is null || Element.IsAlive() && Element.CanInteract && Engine.Current.Ui.FindCoveringElement(Element) is null or TapOverlay;
}

/// <summary>A part of the tutorial that asks the player to click something.</summary>
public interface IClickTargetProvider
{
    /// <summary>What the player should click now, beginning with the most important target.</summary>
    IEnumerable<ClickTarget> ClickTargets { get; }
}
