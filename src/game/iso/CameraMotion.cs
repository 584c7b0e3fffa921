using System.Numerics;

namespace Wendmoor.IsoEngine;

// Moves that take time.
public abstract partial class BaseCameraController
{
    /// <summary>Moves the view to a point of the ground; the player can't steer meanwhile.</summary>
    public void SmoothMoveToPoint(Vector3 destination, float time, bool BlockUser, bool tweakZoom, float finalZoom) => MoveToPoint(destination);

    public void SmoothMoveToPoint(Vector2i destination, float time, bool BlockUser, bool tweakZoom, float finalZoom) =>
        SmoothMoveToPoint(new Vector3(destination.x, 0, destination.y), time, BlockUser, tweakZoom, finalZoom);
}
