using System.Numerics;

namespace Wendmoor.IsoEngine;

// Moves the zoom away from its limits, and keeps the view within its bounds.
public abstract partial class BaseCameraController
{
    bool startedMinZoomOut, startedMaxZoomOut;

    /// <summary>Zooms back a little if the zoom has nearly reached either of its limits.</summary>
    void SpringBackFromLimits()
    {
        if (Camera.HalfVisibleHeight < MinZoom + 0.5f - 0.001f && !startedMinZoomOut)
        {
            ZoomBack(MinZoom + 0.5f);
            startedMinZoomOut = true;
        }
        else if (Camera.HalfVisibleHeight > MaxZoom - 1 + 0.001f && !startedMaxZoomOut)
        {
            ZoomBack(MaxZoom - 1);
            startedMaxZoomOut = true;
        }
    }

    /// <summary>Whether the view is kept between <see cref="MoveRestrictionFrom"/> and <see cref="MoveRestrictionTo"/>.</summary>
    public bool MoveRestrictionEnabled { get; set; }
    public Vector2 MoveRestrictionFrom { get; set; }
    public Vector2 MoveRestrictionTo { get; set; } = new(100, 100);

    /// <summary>
    /// Whether the view had to be moved along the map's x axis when its position was last checked against the bounds. The next property is the
    /// same for the y axis.
    /// </summary>
    public bool IsMoveRestrictedHorizontally { get; private set; }
    public bool IsMoveRestrictedVertically { get; private set; }

    /// <summary>Moves the view back within its bounds. If the view is too large for them, this only zooms in.</summary>
    public void ForceCheckConstraints()
    {
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        for (var corner = 0; corner < 4; corner++)
        {
            var ground = RayCast(new Vector2((corner & 1) * Camera.Width, (corner >> 1) * Camera.Height));
            (min, max) = (Vector2.Min(min, new(ground.X, ground.Z)), Vector2.Max(max, new(ground.X, ground.Z)));
        }
        var ratio = (MoveRestrictionTo - MoveRestrictionFrom) / (max - min);
        if (Math.Min(ratio.X, ratio.Y) is var smaller and < 1)
        {
            SetSize(smaller * Camera.HalfVisibleHeight);
            return;
        }
        var correction = Vector2.Max(MoveRestrictionFrom - min, default) - Vector2.Max(max - MoveRestrictionTo, default);
        IsMoveRestrictedHorizontally = correction.X != 0;
        IsMoveRestrictedVertically = correction.Y != 0;
        if (correction != default) Move(new Vector3(correction.X, 0, correction.Y));
    }
}
