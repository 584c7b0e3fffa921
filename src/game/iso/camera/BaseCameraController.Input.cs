using System.Numerics;

namespace Wendmoor.IsoEngine;

// Handles the player's input on the map by mouse, wheel, keyboard and touch. Presses are handled in the game's steps, but movements that follow
// the pointer are updated with every drawn frame.
public abstract partial class BaseCameraController
{
    /// <summary>
    /// How far the pointer must move before a press becomes a pan. The value is the square of the distance in pixels, so 25 would mean 5 pixels.
    /// </summary>
    // The operator ^ is XOR, so the result can be close to 0 in a nearly square window. Without the minimum, the slightest movement would then
    // count as a pan.
    static int PanThreshold => Math.Max(((Camera.Width ^ (Camera.Height + 2)) ^ 2) / 40, 23);

    /// <summary>How fast the arrow keys and the edges of the screen move the view, in tiles per second at a zoom of 5.</summary>
    const float MoveSpeed = 10;

    /// <summary>The maximum number of seconds between the two presses of a double tap; 0 switches double taps off.</summary>
    public float doubleTapDelay { get; set; }

    bool dragging, rotating, shouldDrag;
    double lastTouchTime = double.MinValue;
    float wheelLeft = 1;
    Vector2 firstMouse, lastMouse;
    Vector3 grabbed;

    /// <summary>The point on the ground about which the player zoomed last.</summary>
    Vector3? zoomedAround;

    int previousTouchCount;

    /// <summary>Whether a press that began on the map is still being held, even if it doesn't pan the map.</summary>
    public bool Dragging => dragging;

    /// <summary>Whether the press that is being held is panning the map.</summary>
    public bool IsPanning => dragging && shouldDrag;

    static Input Hands => Engine.Current.Input;

    /// <summary>Whether the pointer is over the interface instead of the map.</summary>
    public static bool IsPointerOverInterface() => Engine.Current.Ui.IsOverInterface(Hands.Touches is [var first, ..] ? first.Position : Hands.Pointer);

    /// <summary>
    /// Whether the player can zoom and turn the view. While the camera follows somebody, the player has to move the view first, which makes the
    /// camera stop following.
    /// </summary>
    bool IsFree => !blockUserInput && !IsFollowing;

    protected override void OnEnabled() => Engine.Current.PictureBegins += OnPicture;
    protected override void OnDisabled() => Engine.Current.PictureBegins -= OnPicture;

    // With each step ------------------------------------------------------------------------------------------------------

    protected override void OnFrame()
    {
        var touches = Hands.Touches.Count;
        if (touches != previousTouchCount)
        {
            if (startedMinZoomOut || startedMaxZoomOut || touches > previousTouchCount) StopZoom();
            startedMinZoomOut = startedMaxZoomOut = false;
            // If the player lifts one of two fingers while panning, the map must not jump.
            if (touches == 1 && previousTouchCount > 1) Grab(Hands.Touches[0].Position);
            previousTouchCount = touches;
        }
        if (touches >= 2)
        {
            if (IsFree && !IsPointerOverInterface()) TwoFingers(Hands.Touches[0], Hands.Touches[1]);
            return;
        }
        if (IsFree) ZoomByKeys();
        if (blockUserInput) (dragging, rotating) = (false, false);
        else OnePointer();
    }

    void OnePointer()
    {
        var (pressed, at) = PrimaryPress();
        if (pressed)
        {
            var now = Engine.Current.Clock.RealTime;
            var isDouble = IsFree && now - lastTouchTime < doubleTapDelay && Vector2.Distance(at, firstMouse) < 20;
            if (Engine.Current.Ui.IsOverInterface(at)) (dragging, cameraVelocity, lastTouchTime) = (false, default, now);
            else if (isDouble && Settings.MoveEnabled)
            {
                var point = RayCast(at);
                TakeOver();
                SmoothZoom(MinZoom + 1, 0.5f, false);
                SmoothMoveToPoint(point, 0.5f, false, false, 7);
            }
            else
            {
                Press(at);
                lastTouchTime = now;
            }
        }
        if (IsFree && Hands.WasPressed(MouseButton.Right) && !IsPointerOverInterface() && Settings.RotateEnabled)
        {
            StopTurn();
            (rotating, lastMouse) = (true, Hands.Pointer);
        }
        if (IsFree && Hands.Wheel != 0 && !IsPointerOverInterface()) TurnWheel(Hands.Wheel);
        if (PrimaryRelease()) LetGo();
        if (Hands.WasReleased(MouseButton.Right) && rotating)
        {
            rotating = false;
            SmoothRotation(-Deviation, Settings.ReturnTime, false);
        }
    }

    static (bool, Vector2) PrimaryPress() => Hands.Touches is [{ Phase: TouchPhase.Began } touch, ..]
        ? (true, touch.Position) : (Hands.WasPressed(MouseButton.Left), Hands.Pointer);

    static bool PrimaryRelease() => Hands.Touches is [{ Phase: TouchPhase.Ended or TouchPhase.Canceled }, ..] || Hands.WasReleased(MouseButton.Left);

    static Vector2 PointerNow => Hands.Touches is [var touch, ..] ? touch.Position : Hands.Pointer;

    void Press(Vector2 at)
    {
        swipeLeft = 0;
        if (journey is not null) StopJourney();
        if (!Settings.DraggingEnabled) return;
        (dragging, shouldDrag, cameraVelocity, firstMouse) = (true, false, default, at);
    }

    void Grab(Vector2 at) => (grabbed, cameraVelocity) = (RayCast(at), default);

    void LetGo()
    {
        if (!dragging) return;
        dragging = false;
        if (shouldDrag && Settings.SmoothSwypeEnabled) StartSwipe();
    }

    void TurnWheel(float turned)
    {
        startedMinZoomOut = startedMaxZoomOut = false;
        TakeOver();
        StopZoom();
        if (Settings.ZoomToPoint) wheelLeft *= Math.Clamp(1 - turned, 0.5f, 1.5f);
        else ChangeZoom(turned);
    }

    // With each drawn frame -----------------------------------------------------------------------------------------------

    void OnPicture(float seconds)
    {
        if (seconds <= 0) return;
        AdvanceMoves(seconds);
        if (!blockUserInput)
        {
            if (dragging && previousTouchCount < 2) Pan(seconds);
            if (rotating) RotateByMouse();
            if (wheelLeft != 1) GlideWheel(seconds);
            if (Settings.useAxesToMove) MoveByKeys(seconds);
            if (Settings.MoveOnEdgeEnabled && !dragging && !IsFollowing) MoveAtEdge(seconds);
        }
        Follow(seconds);
        if (Settings.RestrictedRotating && Math.Abs(Deviation) > Settings.MaximumDeviation)
            Rotate(Math.Sign(Deviation) * Settings.MaximumDeviation - Deviation);
        if (previousTouchCount == 0 && !Hands.IsHeld(MouseButton.Right) && wheelLeft == 1) ReturnFromLimits();
        if (MoveRestrictionEnabled) ForceCheckConstraints();
    }

    void Pan(float seconds)
    {
        if (!Settings.MoveEnabled)
        {
            // The player is holding an object over the map. When it is released, the map must not glide away.
            (shouldDrag, cameraVelocity) = (false, default);
            return;
        }
        var pointer = PointerNow;
        if (!shouldDrag)
        {
            if (Vector2.DistanceSquared(pointer, firstMouse) <= PanThreshold) return;
            shouldDrag = true;
            TakeOver();
            Grab(pointer);
            Listeners.Tell(TouchStarted);
            return;
        }
        // Moves the map so that the grabbed point stays under the pointer.
        var moved = (grabbed - RayCast(pointer)) with { Y = 0 };
        Move(moved);
        cameraVelocity = Vector3.Lerp(cameraVelocity, moved / seconds, Math.Min(1, seconds * 16));
    }

    /// <summary>Raised when a press on the map has become a pan.</summary>
    public event Action? TouchStarted;

    void RotateByMouse()
    {
        var pointer = Hands.Pointer;
        var angle = (pointer.X - lastMouse.X) * Settings.RotateSpeed / 5;
        lastMouse = pointer;
        if (Settings.PCRotateScreenSplit && pointer.Y < Camera.Height / 2) angle = -angle;
        if (Settings.RestrictedRotating) RestrictedRotate(angle); else Rotate(angle);
    }

    // Spreads the effect of each notch of the wheel over a few frames, so that the zoom looks smooth.
    void GlideWheel(float seconds)
    {
        var ratio = MathF.Pow(wheelLeft, Math.Min(1, seconds * 14));
        wheelLeft /= ratio;
        if (Math.Abs(wheelLeft - 1) < 0.002f) (ratio, wheelLeft) = (ratio * wheelLeft, 1);
        var (size, point) = (Camera.Size, RayCast(Hands.Pointer));
        SetZoomArountPoint(ratio, point);
        // If the zoom was already at its limit, nothing has changed, so keep the point of the previous zoom.
        if (Camera.Size != size) zoomedAround = point;
        if (Camera.Size == MinZoom || Camera.Size == MaxZoom) wheelLeft = 1;
    }

    void ZoomByKeys()
    {
        var nearer = (Hands.WasPressed(Key.Plus) ? 1 : 0) - (Hands.WasPressed(Key.Minus) ? 1 : 0);
        if (nearer == 0 || Engine.Current.Ui.Focus is not { Element: not Field, Scope: null }) return;
        TakeOver();
        SmoothZoom(Math.Clamp(Camera.Size * MathF.Pow(0.8f, nearer), MinZoom, Math.Max(MinZoom, MaxZoom)), 0.2f, false);
    }

    // While a popup is open, the arrow keys don't move the view. An element that was selected with Tab receives them before the map does.
    void MoveByKeys(float seconds)
    {
        var (right, up) = (Hands.Axis("Horizontal"), Hands.Axis("Vertical"));
        if ((right != 0 || up != 0) && Engine.Current.Ui.Focus.LeavesArrows) Steer(new Vector2(right, up), seconds);
    }

    void MoveAtEdge(float seconds)
    {
        int At(float place, float size) => place < Settings.EdgeMargin ? -1 : place > size - Settings.EdgeMargin ? 1 : 0;
        var towards = new Vector2(At(Hands.Pointer.X, Camera.Width), -At(Hands.Pointer.Y, Camera.Height));
        if (towards != default) Steer(towards, seconds);
    }

    void Steer(Vector2 towards, float seconds)
    {
        TakeOver();
        towards = Vector2.Normalize(towards);
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Camera.Yaw));
        Move(new Vector3(towards.X * cos + towards.Y * sin, 0, towards.Y * cos - towards.X * sin) * (MoveSpeed * seconds * Camera.Size / 5));
    }

    /// <summary>Scrolls the map while an object is dragged near the screen's edge.</summary>
    public void MoveOnMargins(float seconds)
    {
        var (margin, at) = (Settings.margin * Camera.Width, Hands.Pointer);
        var towards = at.Y > Camera.Height - margin ? new Vector3(-1, 0, -1) : at.Y < margin ? new Vector3(1, 0, 1)
            : at.X < margin ? new Vector3(-1, 0, 1) : at.X > Camera.Width - margin ? new Vector3(1, 0, -1) : default;
        if (towards == default) return;
        Settings.MoveEnabled = true;
        Move(Vector3.Normalize(towards) * (Settings.marginSpeed * seconds));
        if (MoveRestrictionEnabled) ForceCheckConstraints();
    }

    void TwoFingers(Touch one, Touch two)
    {
        dragging = false;
        TakeOver();
        var (actFirst, actSecond) = (RayCast(one.Position), RayCast(two.Position));
        var (prevFirst, prevSecond) = (RayCast(one.Position - one.Moved), RayCast(two.Position - two.Moved));
        float Angle(Vector3 from, Vector3 to) => MathF.Atan2(from.Z - to.Z, from.X - to.X);
        var (before, now) = (Vector3.Distance(prevFirst, prevSecond), Vector3.Distance(actFirst, actSecond));
        if (before < 0.01f || now < 0.01f || one.Moved == default && two.Moved == default) return;
        var midNow = (actFirst + actSecond) / 2;
        Move((prevFirst + prevSecond) / 2 - midNow);
        if (Settings.RotateEnabled)
        {
            var delta = float.RadiansToDegrees(Angle(actFirst, actSecond) - Angle(prevFirst, prevSecond));
            while (delta > 45) delta -= 180;
            while (delta < -45) delta += 180;
            if (!Settings.RestrictedRotating) { if (Settings.RotateAroundMousePoint) RotateAroundPoint(delta, midNow); else Rotate(delta); }
            else if (Settings.RotateAroundMousePoint)
            {
                RestrictedRotateAroundPoint(delta, midNow);
                SmoothRotationAroundPoint(-Deviation, Settings.ReturnTime, midNow, false);
            }
            else
            {
                RestrictedRotate(delta);
                SmoothRotation(-Deviation, Settings.ReturnTime, false);
            }
        }
        zoomedAround = Settings.RotateAroundMousePoint ? midNow : null;
        if (Settings.RotateAroundMousePoint) SetZoomArountPoint(before / now, midNow); else SetZoom(before / now * Camera.Size);
    }
}
