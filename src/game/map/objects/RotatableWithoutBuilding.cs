namespace Wendmoor.Map;

/// <summary>Something without a construction site: it works as soon as it stands.</summary>
public abstract class RotatableWithoutBuilding : RotatableObject
{
    public override void Initialize(Rotations info, Vector2i position, Rotation rotation, State _state, bool shouldDisappear) =>
        base.Initialize(info, position, rotation, State.working, shouldDisappear);

    public override void StartBuilding() { }
}
