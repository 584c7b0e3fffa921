namespace Wendmoor.Map;

/// <summary>A tool out of the drawer: the player holds it over the hospital, where it is used or, in red, can't be. It never stands there.</summary>
public abstract class RotatableWithoutAddToMap : RotatableObject
{
    public override void Initialize(Rotations info, Vector2i position, Rotation rotation, State _state, bool shouldDisappear) =>
        base.Initialize(info, position, rotation, State.fresh, shouldDisappear: true);

    public override void AddToMap() => AddToMapTemporary();
    public override void MoveTo(int x, int y) => MoveToTemporaryObject(x, y);
    public override void MoveTo(int x, int y, Rotation beforeRotation) => MoveToTemporaryObject(x, y);
    public override bool isTemporaryObject() => true;
}
