namespace Wendmoor.Map;

/// <summary>An object without a construction site, which is in use as soon as it has been placed.</summary>
public abstract class RotatableWithoutBuilding : RotatableObject
{
    public override void Initialize(Rotations info, Vector2i position, Rotation rotation, State _state, bool shouldDisappear) =>
        base.Initialize(info, position, rotation, State.working, shouldDisappear);

    public override void StartBuilding() { }
}
