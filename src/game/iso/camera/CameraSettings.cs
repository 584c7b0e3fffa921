namespace Wendmoor.IsoEngine;

/// <summary>How the camera of a scene responds to the player.</summary>
public sealed class CameraSettings
{
    public bool useAxesToMove { get; set; }
    public bool ZoomEnabled { get; set; } = true;

    /// <summary>How much the zoom changes for each unit that the mouse wheel turns. Only used if <see cref="ZoomToPoint"/> is false.</summary>
    public float ZoomSpeed { get; set; } = 1;
    public bool InverseZoom { get; set; }

    /// <summary>Whether the wheel zooms about the pointer instead of the middle of the view.</summary>
    public bool ZoomToPoint { get; set; }

    /// <summary>Whether the view can be moved. Usually false while the player drags an object.</summary>
    public bool MoveEnabled { get; set; } = true;
    public bool MoveOnEdgeEnabled { get; set; }

    /// <summary>
    /// How close to the edge of the screen the pointer must be to move the view, in pixels. Only used if <see cref="MoveOnEdgeEnabled"/> is true.
    /// </summary>
    public int EdgeMargin { get; set; } = 5;
    public bool SmoothSwypeEnabled { get; set; } = true;
    public bool RotateEnabled { get; set; } = true;
    public float RotateSpeed { get; set; } = 1;
    public bool RotateAroundMousePoint { get; set; }

    /// <summary>Whether the view can't be turned more than <see cref="MaximumDeviation"/> degrees away from <see cref="Angle"/>.</summary>
    public bool RestrictedRotating { get; set; }
    public float Angle { get; set; } = 45;
    public float MaximumDeviation { get; set; } = 15;
    public float ReturnTime { get; set; } = 1;
    public bool PCRotateScreenSplit { get; set; }
    public bool DraggingEnabled { get; set; } = true;

    /// <summary>The number of seconds until the map comes to rest after a pan.</summary>
    public float smoothSwypeDumpTime { get; set; } = 1;

    /// <summary>Limits how far the map glides after a pan.</summary>
    public float MaxDistance { get; set; } = 40;

    /// <summary>
    /// How close to the edge of the screen the pointer must be to scroll the map while an object is dragged, as a fraction of the screen's width.
    /// </summary>
    public float margin { get; set; } = 0.1f;

    /// <summary>How fast the map scrolls while an object is dragged near the edge of the screen, in tiles per second.</summary>
    public float marginSpeed { get; set; } = 20;
}
