namespace Wendmoor.Map;

/// <summary>
/// A tool from the drawer, such as a can of paint, which is used where the player drops it. It turns red where it can't be used, and it is never
/// placed on the map.
/// </summary>
public abstract class RotatableWithoutAddToMap : RotatableObject
{
    public override void Initialize(Rotations info, Vector2i position, Rotation rotation, State _state, bool shouldDisappear) =>
        base.Initialize(info, position, rotation, State.fresh, shouldDisappear: true);

    public override void AddToMap() => AddToMapTemporary();
    public override void MoveTo(int x, int y) => MoveToTemporaryObject(x, y);
    public override void MoveTo(int x, int y, Rotation beforeRotation) => MoveToTemporaryObject(x, y);
    public override bool isTemporaryObject() => true;
}
