using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>Which prices, limits and badges may have changed. The drawer ignores this.</summary>
public enum UpdateType { Default = 0, Can = 1, HospitalRoom = 2, Decorations = 3 }

/// <summary>The build menu of the current scene. Other features get it from <c>UIController.Current?.drawer</c>.</summary>
public interface IDrawer : ISlidingDrawer
{
    SceneObject SceneObject { get; }

    /// <summary>Called when the player has taken a new object out of the drawer.</summary>
    Action<RotatableObject>? StartedDraggingEvent { get; set; }

    /// <summary>
    /// Slides the drawer in or out. Unlike <see cref="ISlidingDrawer.ToggleVisible"/>, this neither chooses a tab nor closes anything else.
    /// </summary>
    void SetVisible(bool visible);

    /// <summary>Sets whether the drawer opens next time with the list of objects that it showed last. The tutorial may override this.</summary>
    void SetOpenAtLast(bool open);

    void SwitchToTab(int index);

    /// <summary>
    /// Opens the drawer and scrolls to a type of object. Returns false if that isn't possible, for example because the player's level is too low.
    /// </summary>
    bool ShowItem(string tag) => false;

    /// <summary>Marks types of objects as new.</summary>
    void AddBadgeForItems(IEnumerable<Rotations> list);

    /// <summary>Called when something has been rotated, by the player or by the game. The next decoration starts with the same rotation.</summary>
    void SetLastRotation(Rotation rotation);

    /// <summary>Called when prices, limits or badges may have changed.</summary>
    void UpdatePrices(UpdateType updateType);

    // The object on its way from the drawer to the map -----------------------------------------------------------------------

    /// <summary>Creates an object of the given type under the pointer, for the player to drag.</summary>
    void GenerateSimpleRotatableItem(Rotations rotations);

    /// <summary>Called when the drag has ended, for whatever reason.</summary>
    void ResetDrawerDragableObject();

    bool IsDraggingAnything();
    bool IsDragingObjectDummy();

    /// <summary>Returns the tile of the dragged object as (x, 0, y); zero if there is no such object.</summary>
    Vector3 DragingObjectPosition();
    HospitalArea DragingObjectArea();
}

/// <summary>Event data about an object that was taken from the drawer and placed.</summary>
public sealed class ObjectBuiltArgs(string tag = "") : EventArgs
{
    public string Tag { get; } = tag;

    public override bool Equals(object? other) => other is ObjectBuiltArgs built && built.Tag == Tag;
    public override int GetHashCode() => Tag.GetHashCode(StringComparison.Ordinal);
}
