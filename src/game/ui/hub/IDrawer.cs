using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>Which prices have changed.</summary>
public enum UpdateType { Default = 0, Can = 1, HospitalRoom = 2, Decorations = 3 }

/// <summary>The build menu of a scene, as the rest of the game sees it: <c>UIController.Current?.drawer</c>.</summary>
public interface IDrawer : ISlidingDrawer
{
    SceneObject SceneObject { get; }

    /// <summary>A new object has left the drawer and is in the player's hand.</summary>
    Action<RotatableObject>? StartedDraggingEvent { get; set; }

    /// <summary>Opens or closes it without telling anybody.</summary>
    void SetVisible(bool visible);

    /// <summary>The next opening returns to where the player was.</summary>
    void SetOpenAtLast(bool open);

    void SwitchToTab(int index);

    /// <summary>Opens it where a type lies that the player may build; else nothing happens, and it says so.</summary>
    bool ShowItem(string tag) => false;

    /// <summary>Marks types as new.</summary>
    void AddBadgeForItems(IEnumerable<Rotations> list);

    /// <summary>The player has turned something; the next decoration begins that way.</summary>
    void SetLastRotation(Rotation rotation);

    /// <summary>Prices, limits or badges may have changed.</summary>
    void UpdatePrices(UpdateType updateType);

    // The object on its way from the drawer to the map -----------------------------------------------------------------------

    /// <summary>Makes an object of a type under the pointer and gives it to the player's hand.</summary>
    void GenerateSimpleRotatableItem(Rotations rotations);

    /// <summary>The drag has ended, however it did.</summary>
    void ResetDrawerDragableObject();

    bool IsDraggingAnything();
    bool IsDragingObjectDummy();

    /// <summary>Its tile as (x, 0, y); zero when there is none.</summary>
    Vector3 DragingObjectPosition();
    HospitalArea DragingObjectArea();
}

/// <summary>Something was taken from the drawer and placed. Two are equal when their tags are.</summary>
public sealed class ObjectBuiltArgs(string tag = "") : EventArgs
{
    public string Tag { get; } = tag;

    public override bool Equals(object? other) => other is ObjectBuiltArgs built && built.Tag == Tag;
    public override int GetHashCode() => Tag.GetHashCode(StringComparison.Ordinal);
}
