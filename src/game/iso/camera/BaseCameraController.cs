using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.IsoEngine;

/// <summary>
/// Moves the camera of a scene over its map. The camera looks at a point on the ground. Its zoom is half the visible height in world units, so
/// the map looks larger if the value is smaller.
/// </summary>
public abstract partial class BaseCameraController : ComponentController
{
    public CameraSettings Settings { get; set; } = new();

    public float MinZoom { get; set; } = 5.5f;
    public float MaxZoom { get; set; } = 9;
    public float DefaultZoom { get; set; } = 7;

    /// <summary>Raised whenever the camera has turned, with the new yaw in degrees.</summary>
    public event Action<float>? OnRotation;

    protected static IsoCamera Camera => Engine.Current.World.Camera;

    public override void Initialize()
    {
        base.Initialize();
        Camera.Pitch = 45;
        Camera.Yaw = Settings.Angle;
        Camera.HalfVisibleHeight = DefaultZoom;
        Camera.Update();
    }

    public IsoCamera GetCamera() => Camera;
    public float GetZoom() => Camera.HalfVisibleHeight;

    /// <summary>Returns 0 at the nearest zoom and 1 at the farthest.</summary>
    public float GetZoomScale() => Math.Clamp((Camera.HalfVisibleHeight - MinZoom) / (MaxZoom - MinZoom), 0, 1);

    public float GetMaxZoom() => Settings.MaxDistance;

    /// <summary>The point on the ground in the middle of the view.</summary>
    public Vector3 LookingAt { get => Camera.Target; set => MoveToPoint(value); }

    public void MoveToPoint(Vector3 destination)
    {
        if (!Settings.MoveEnabled) return;
        Camera.Target = destination;
        Camera.Update();
    }

    public void Move(Vector3 offset) => MoveToPoint(Camera.Target + offset);

    /// <summary>Returns the point on the ground under a pixel of the screen.</summary>
    public Vector3 RayCast(Vector2 position) => Camera.PixelToGround(position);

    // Zoom ----------------------------------------------------------------------------------------------------------------

    public void SetZoom(float size)
    {
        if (Settings.ZoomEnabled) SetSize(Math.Clamp(size, MinZoom, Math.Max(MinZoom, MaxZoom)));
    }

    public void ChangeZoom(float wheelDelta) => SetZoom(Camera.HalfVisibleHeight + Settings.ZoomSpeed * wheelDelta * (Settings.InverseZoom ? 1 : -1));

    /// <summary>
    /// Multiplies the visible height by a factor, within the limits of the zoom. The given point on the ground stays in the same place on the
    /// screen.
    /// </summary>
    public void SetZoomArountPoint(float ratio, Vector3 point)
    {
        if (!Settings.ZoomEnabled || ratio > 1 && Camera.HalfVisibleHeight == MaxZoom || ratio < 1 && Camera.HalfVisibleHeight == MinZoom) return;
        ratio = Math.Clamp(ratio, MinZoom / Camera.HalfVisibleHeight, Math.Max(MinZoom, MaxZoom) / Camera.HalfVisibleHeight);
        SetZoom(ratio * Camera.HalfVisibleHeight);
        Move((ratio - 1) * (LookingAt - point));
    }

    protected static void SetSize(float size)
    {
        Camera.HalfVisibleHeight = size;
        Camera.Update();
    }

    // Turns ---------------------------------------------------------------------------------------------------------------

    /// <summary>How far the view is turned away from its base angle, in degrees.</summary>
    protected float Deviation => Camera.Yaw - Settings.Angle;

    public void Rotate(float angle)
    {
        if (!Settings.RotateEnabled || angle == 0) return;
        Camera.Yaw = (Camera.Yaw + angle + 360) % 360;
        Camera.Update();
        Listeners.Notify(OnRotation, Camera.Yaw);
    }

    /// <summary>Turns the view, with growing resistance as it approaches its maximum angle.</summary>
    public void RestrictedRotate(float angle) =>
        Rotate(Deviation * angle > 0 ? (Settings.MaximumDeviation - Math.Abs(Deviation)) * angle / Settings.MaximumDeviation : angle);

    public void RotateAroundPoint(float angle, Vector3 point)
    {
        if (!Settings.RotateEnabled) return;
        MoveToPoint(RotatePointAroundPivot(LookingAt, point, new Vector3(0, angle, 0)));
        Rotate(angle);
    }

    public void RestrictedRotateAroundPoint(float angle, Vector3 point) =>
        RotateAroundPoint((Deviation * angle > 0 ? Settings.MaximumDeviation - Math.Abs(Deviation) : 1) * angle / Settings.MaximumDeviation, point);

    /// <param name="angles">The angles about the three axes, in degrees.</param>
    public static Vector3 RotatePointAroundPivot(Vector3 point, Vector3 pivot, Vector3 angles)
    {
        var turn = Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(angles.Y), float.DegreesToRadians(angles.X), float.DegreesToRadians(angles.Z));
        return pivot + Vector3.Transform(point - pivot, turn);
    }

    // Initial views -------------------------------------------------------------------------------------------------------

    /// <summary>Shows the hospital from afar. The view then zooms in to the ordinary range.</summary>
    public void ResetCamera() => SetView(new Vector3(29.8f, 0, 40.5f), size: 14);

    public void ResetMaternityCamera() => SetView(new Vector3(55, 0, 50.5f), size: 7.5f);

    void SetView(Vector3 point, float size)
    {
        lastZoomPoint = null;
        MoveToPoint(point);
        SetSize(size);
    }
}

/// <summary>The camera of the hospital and of the maternity ward.</summary>
public sealed class DefaultCameraController : BaseCameraController;
