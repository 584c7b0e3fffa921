using System.Numerics;

namespace Wendmoor.IsoEngine;

// Lets the player control the view with the mouse, the keyboard or touch. Presses and two-finger gestures are handled in the game's steps, but
// panning and most other movements are updated with every drawn frame.
public abstract partial class BaseCameraController
{
    /// <summary>
    /// How far the pointer must move before a press becomes a pan. The value is the square of the distance in pixels, so 25 would mean 5 pixels.
    /// </summary>
    // The operator ^ is XOR, so the result can be close to 0 in a nearly square window. Without the minimum, the slightest movement would then
    // count as a pan.
    static int MinSquaredPanDistance => Math.Max(((Camera.Width ^ (Camera.Height + 2)) ^ 2) / 40, 23);

    /// <summary>How fast the arrow keys and the edges of the screen move the view, in tiles per second at a zoom of 5.</summary>
    const float MoveSpeed = 10;

    /// <summary>The maximum number of seconds between the two presses of a double tap; 0 switches double taps off.</summary>
    public float doubleTapDelay { get; set; }

    bool dragging, rotating, shouldDrag;
    double lastTouchTime = double.MinValue;
    float pendingZoomRatio = 1;
    Vector2 pressPosition, previousPointer;
    Vector3 grabbedPoint;

    /// <summary>The point on the ground about which the player zoomed last. Null stands for the middle of the view.</summary>
    Vector3? lastZoomPoint;

    int previousTouchCount;

    /// <summary>Whether the player is panning the map or pressing on it for another reason, such as moving an object.</summary>
    public bool Dragging => dragging;

    public bool IsPanning => dragging && shouldDrag;

    static Input Input => Engine.Current.Input;

    public static bool IsPointerOverInterface() => Engine.Current.Ui.IsOverInterface(Input.Touches is [var first, ..] ? first.Position : Input.PointerPosition);

    /// <summary>
    /// Whether the player can zoom and turn the view. While the camera follows somebody, the player has to move the view first, which makes the
    /// camera stop following.
    /// </summary>
    bool CanControlView => !blockUserInput && !IsFollowing;

    protected override void OnEnabled() => Engine.Current.BeforeDraw += OnDrawnFrame;
    protected override void OnDisabled() => Engine.Current.BeforeDraw -= OnDrawnFrame;

    // With each step ------------------------------------------------------------------------------------------------------

    protected override void OnFrame()
    {
        var touches = Input.Touches.Count;
        if (touches != previousTouchCount)
        {
            if (startedMinZoomOut || startedMaxZoomOut || touches > previousTouchCount) StopZoom();
            startedMinZoomOut = startedMaxZoomOut = false;
            // If the player lifts one of two fingers while panning, the map must not jump.
            if (touches == 1 && previousTouchCount > 1) GrabGround(Input.Touches[0].Position);
            previousTouchCount = touches;
        }
        if (touches >= 2)
        {
            if (CanControlView && !IsPointerOverInterface()) HandleTwoFingers(Input.Touches[0], Input.Touches[1]);
            return;
        }
        if (CanControlView) ZoomByKeys();
        if (blockUserInput)
        {
            dragging = false;
            StopRotating();
        }
        else HandlePointer();
    }

    void HandlePointer()
    {
        var (isPressed, pointerPosition) = ReadPrimaryPress();
        if (isPressed)
        {
            var now = Engine.Current.Clock.RealTime;
            var isDouble = CanControlView && now - lastTouchTime < doubleTapDelay && Vector2.Distance(pointerPosition, pressPosition) < 20;
            if (Engine.Current.Ui.IsOverInterface(pointerPosition))
            {
                dragging = false;
                cameraVelocity = default;
                lastTouchTime = now;
            }
            else if (isDouble && Settings.MoveEnabled)
            {
                var point = RayCast(pointerPosition);
                StopAutomaticMovement();
                SmoothZoom(MinZoom + 1, time: 0.5f, BlockUser: false);
                SmoothMoveToPoint(point, time: 0.5f);
            }
            else
            {
                StartDrag(pointerPosition);
                lastTouchTime = now;
            }
        }
        if (CanControlView && Input.WasPressed(MouseButton.Right) && !IsPointerOverInterface() && Settings.RotateEnabled)
        {
            StopTurn();
            rotating = true;
            previousPointer = Input.PointerPosition;
        }
        if (CanControlView && Input.Wheel != 0 && !IsPointerOverInterface()) HandleWheel(Input.Wheel);
        if (WasPrimaryReleased()) EndDrag();
        if (!Input.IsHeld(MouseButton.Right)) StopRotating();
    }

    /// <summary>
    /// Ends a turn by the player and lets the view swing back. This also has to happen if something takes the control from the player during the
    /// turn. Otherwise, the map would stay crooked.
    /// </summary>
    void StopRotating()
    {
        // While the player is carrying an object, the view can't be turned, so it swings back afterwards.
        if (!rotating || !Settings.RotateEnabled) return;
        rotating = false;
        SmoothRotation(-Deviation, Settings.ReturnTime, BlockUser: false);
    }

    static (bool, Vector2) ReadPrimaryPress() => Input.Touches is [{ Phase: TouchPhase.Began } touch, ..]
        ? (true, touch.Position) : (Input.WasPressed(MouseButton.Left), Input.PointerPosition);

    static bool WasPrimaryReleased() => Input.Touches is [{ Phase: TouchPhase.Ended or TouchPhase.Canceled }, ..] || Input.WasReleased(MouseButton.Left);

    static Vector2 PointerPosition => Input.Touches is [var touch, ..] ? touch.Position : Input.PointerPosition;

    void StartDrag(Vector2 pointerPosition)
    {
        swipeTimeLeft = 0;
        if (movement is not null) StopMovement();
        if (!Settings.DraggingEnabled) return;
        dragging = true;
        shouldDrag = false;
        cameraVelocity = default;
        pressPosition = pointerPosition;
    }

    void GrabGround(Vector2 pointerPosition)
    {
        grabbedPoint = RayCast(pointerPosition);
        cameraVelocity = default;
    }

    void EndDrag()
    {
        if (!dragging) return;
        dragging = false;
        if (shouldDrag && Settings.SmoothSwypeEnabled) StartSwipe();
    }

    void HandleWheel(float wheelDelta)
    {
        startedMinZoomOut = startedMaxZoomOut = false;
        StopAutomaticMovement();
        StopZoom();
        if (Settings.ZoomToPoint) pendingZoomRatio *= Math.Clamp(1 - wheelDelta, 0.5f, 1.5f);
        else ChangeZoom(wheelDelta);
    }

    // With each drawn frame -----------------------------------------------------------------------------------------------

    void OnDrawnFrame(float seconds)
    {
        if (seconds <= 0) return;
        AdvanceAnimations(seconds);
        if (!blockUserInput)
        {
            if (dragging && previousTouchCount < 2) Pan(seconds);
            if (rotating) RotateByMouse();
            if (pendingZoomRatio != 1) ApplyWheelZoom(seconds);
            if (Settings.useAxesToMove) MoveByKeys(seconds);
            if (Settings.MoveOnEdgeEnabled && !dragging && !IsFollowing) MoveAtEdge(seconds);
        }
        Follow(seconds);
        if (Settings.RestrictedRotating && Math.Abs(Deviation) > Settings.MaximumDeviation)
            Rotate(Math.Sign(Deviation) * Settings.MaximumDeviation - Deviation);
        if (previousTouchCount == 0 && !Input.IsHeld(MouseButton.Right) && pendingZoomRatio == 1) SpringBackFromLimits();
        if (MoveRestrictionEnabled) ForceCheckConstraints();
    }

    void Pan(float seconds)
    {
        if (!Settings.MoveEnabled)
        {
            // The player is holding an object over the map. When it is released, the map must not glide away.
            shouldDrag = false;
            cameraVelocity = default;
            return;
        }
        var pointer = PointerPosition;
        if (!shouldDrag)
        {
            if (Vector2.DistanceSquared(pointer, pressPosition) <= MinSquaredPanDistance) return;
            shouldDrag = true;
            StopAutomaticMovement();
            GrabGround(pointer);
            Listeners.Notify(PanStarted);
            return;
        }
        // Move the map so that the grabbed point stays under the pointer.
        var dragOffset = (grabbedPoint - RayCast(pointer)) with { Y = 0 };
        Move(dragOffset);
        cameraVelocity = Vector3.Lerp(cameraVelocity, dragOffset / seconds, Math.Min(1, seconds * 16));
    }

    public event Action? PanStarted;

    void RotateByMouse()
    {
        var pointer = Input.PointerPosition;
        var angle = (pointer.X - previousPointer.X) * Settings.RotateSpeed / 5;
        previousPointer = pointer;
        if (Settings.PCRotateScreenSplit && pointer.Y < Camera.Height / 2) angle = -angle;
        if (Settings.RestrictedRotating) RestrictedRotate(angle); else Rotate(angle);
    }

    // Spreads the effect of each notch of the wheel over a few frames, so that the zoom looks smooth.
    void ApplyWheelZoom(float seconds)
    {
        var ratio = MathF.Pow(pendingZoomRatio, Math.Min(1, seconds * 14));
        pendingZoomRatio /= ratio;
        if (Math.Abs(pendingZoomRatio - 1) < 0.002f)
        {
            ratio = ratio * pendingZoomRatio;
            pendingZoomRatio = 1;
        }
        var size = Camera.HalfVisibleHeight;
        var point = RayCast(Input.PointerPosition);
        SetZoomArountPoint(ratio, point);
        // If the zoom was already at its limit, nothing has changed, so keep the point of the previous zoom.
        if (Camera.HalfVisibleHeight != size) lastZoomPoint = point;
        if (Camera.HalfVisibleHeight == MinZoom || Camera.HalfVisibleHeight == MaxZoom) pendingZoomRatio = 1;
    }

    void ZoomByKeys()
    {
        var zoomSteps = (Input.WasPressed(Key.Plus) ? 1 : 0) - (Input.WasPressed(Key.Minus) ? 1 : 0);
        if (zoomSteps == 0 || Engine.Current.Ui.Focus is not { Element: not TextField, Scope: null }) return;
        StopAutomaticMovement();
        SmoothZoom(Math.Clamp(Camera.HalfVisibleHeight * MathF.Pow(0.8f, zoomSteps), MinZoom, Math.Max(MinZoom, MaxZoom)), time: 0.2f, BlockUser: false);
    }

    // While a popup is open, the arrow keys don't move the view. An element that was selected with Tab receives them before the map does.
    void MoveByKeys(float seconds)
    {
        var right = Input.GetAxis("Horizontal");
        var up = Input.GetAxis("Vertical");
        if ((right != 0 || up != 0) && Engine.Current.Ui.Focus.CanArrowKeysMoveMap) Scroll(new Vector2(right, up), seconds);
    }

    void MoveAtEdge(float seconds)
    {
        int GetEdgeDirection(float position, float size) => position < Settings.EdgeMargin ? -1 : position > size - Settings.EdgeMargin ? 1 : 0;
        var direction = new Vector2(GetEdgeDirection(Input.PointerPosition.X, Camera.Width), -GetEdgeDirection(Input.PointerPosition.Y, Camera.Height));
        if (direction != default) Scroll(direction, seconds);
    }

    void Scroll(Vector2 direction, float seconds)
    {
        StopAutomaticMovement();
        direction = Vector2.Normalize(direction);
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Camera.Yaw));
        Move(new Vector3(direction.X * cos + direction.Y * sin, 0,
            direction.Y * cos - direction.X * sin) * (MoveSpeed * seconds * Camera.HalfVisibleHeight / 5));
    }

    /// <summary>Scrolls the map while an object is dragged near the screen's edge.</summary>
    public void MoveOnMargins(float seconds)
    {
        var margin = Settings.margin * Camera.Width;
        var pointerPosition = Input.PointerPosition;
        var direction = pointerPosition.Y > Camera.Height - margin ? new Vector3(-1, 0, -1) : pointerPosition.Y < margin ? new Vector3(1, 0, 1)
            : pointerPosition.X < margin ? new Vector3(-1, 0, 1) : pointerPosition.X > Camera.Width - margin ? new Vector3(1, 0, -1) : default;
        if (direction == default) return;
        Settings.MoveEnabled = true;
        Move(Vector3.Normalize(direction) * (Settings.marginSpeed * seconds));
        if (MoveRestrictionEnabled) ForceCheckConstraints();
    }

    void HandleTwoFingers(Touch one, Touch two)
    {
        dragging = false;
        StopAutomaticMovement();
        var first = RayCast(one.Position);
        var second = RayCast(two.Position);
        var previousFirst = RayCast(one.Position - one.Movement);
        var previousSecond = RayCast(two.Position - two.Movement);
        float Angle(Vector3 from, Vector3 to) => MathF.Atan2(from.Z - to.Z, from.X - to.X);
        var previousDistance = Vector3.Distance(previousFirst, previousSecond);
        var distance = Vector3.Distance(first, second);
        if (previousDistance < 0.01f || distance < 0.01f || one.Movement == default && two.Movement == default) return;
        var middle = (first + second) / 2;
        Move((previousFirst + previousSecond) / 2 - middle);
        if (Settings.RotateEnabled)
        {
            var angle = float.RadiansToDegrees(Angle(first, second) - Angle(previousFirst, previousSecond));
            while (angle > 45) angle -= 180;
            while (angle < -45) angle += 180;
            if (!Settings.RestrictedRotating)
            {
                if (Settings.RotateAroundMousePoint) RotateAroundPoint(angle, middle); else Rotate(angle);
            }
            else if (Settings.RotateAroundMousePoint)
            {
                RestrictedRotateAroundPoint(angle, middle);
                SmoothRotationAroundPoint(-Deviation, Settings.ReturnTime, middle, BlockUser: false);
            }
            else
            {
                RestrictedRotate(angle);
                SmoothRotation(-Deviation, Settings.ReturnTime, BlockUser: false);
            }
        }
        lastZoomPoint = Settings.RotateAroundMousePoint ? middle : null;
        if (Settings.RotateAroundMousePoint) SetZoomArountPoint(previousDistance / distance,
            middle);
        else SetZoom(previousDistance / distance * Camera.HalfVisibleHeight);
    }
}
