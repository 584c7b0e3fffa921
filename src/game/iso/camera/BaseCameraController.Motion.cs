using System.Numerics;

namespace Wendmoor.IsoEngine;

// Camera movements that take time. They advance with each drawn frame, so they are as smooth as the display allows.
public abstract partial class BaseCameraController
{
    /// <param name="FixedPoint">The point on the ground to zoom towards or away from. If null, this is the middle of the view.</param>
    sealed record Zoom(float From, float To, float Time, bool BlocksInput, Vector3? FixedPoint = null) { public float Elapsed; }

    /// <param name="IsStoppable">Whether the player can interrupt the movement.</param>
    sealed record Movement(Vector3 From, Vector3 To, float Time, bool TweaksZoom, float FinalZoom, float MiddleZoom, float StartZoom, bool IsStoppable = false)
    {
        public float Elapsed;
    }

    sealed record Turn(float Angle, float Time, Vector3? Pivot, bool BlocksInput) { public float Elapsed; }

    Zoom? zoom;
    Movement? movement;
    Func<Movement>? nextMovement;
    Turn? turn;
    Vector3 cameraVelocity;
    float swipeTimeLeft;

    /// <summary>Whether the last movement of the view to a point has ended or been stopped. Initially false.</summary>
    public bool CameraMovementStoped { get; private set; }

    /// <summary>Whether the view is zooming by itself, as it does when the game starts.</summary>
    public bool IsZooming => zoom is not null;

    /// <summary>Returns which fraction of a movement or zoom is complete after this fraction of its time.</summary>
    protected virtual float MoveCurve(float t) => t <= 0 ? 0 : t >= 1 ? 1 : t * t * (3 - 2 * t);

    /// <summary>Returns whether tutorials are switched on. If not, the view doesn't follow anybody, and some automatic movements don't happen.</summary>
    public Func<bool> ShowTutorials { get; set; } = static () => true;

    // Blocking the player's input -----------------------------------------------------------------------------------------

    int blockCount;
    bool blockUserInput, blockUserInputAfterwards;

    /// <summary>
    /// Whether the player is prevented from controlling the camera. While an automatic camera movement is blocking the player, a new value only
    /// takes effect when the movement ends.
    /// </summary>
    public bool BlockUserInput
    {
        get => blockUserInput;
        set
        {
            if (blockCount > 0) blockUserInputAfterwards = value;
            else SetBlocked(value);
        }
    }

    void BlockInput()
    {
        if (blockCount++ == 0)
        {
            blockUserInputAfterwards = blockUserInput;
            blockUserInput = true;
        }
    }

    void UnblockInput()
    {
        if (blockCount > 0) blockCount--;
        if (blockCount == 0) SetBlocked(blockUserInputAfterwards);
    }

    void SetBlocked(bool value)
    {
        blockUserInput = value;
        dragging = false;
        StopRotating();
    }

    // Starting and stopping -----------------------------------------------------------------------------------------------

    public void SmoothZoom(float destination, float time, bool BlockUser)
    {
        lastZoomPoint = null;
        if (!Settings.ZoomEnabled) return;
        StopZoom();
        zoom = new Zoom(Camera.HalfVisibleHeight, destination, time, BlockUser);
        if (BlockUser) BlockInput();
    }

    /// <summary>
    /// Zooms back from the end of the zoom range. The point about which the player zoomed last stays in place, so that the view doesn't drift.
    /// </summary>
    void ZoomBack(float targetZoom)
    {
        var fixedPoint = lastZoomPoint;
        SmoothZoom(targetZoom, time: 1.5f, BlockUser: false);
        if (zoom is not null) zoom = zoom with { FixedPoint = fixedPoint };
    }

    void StopZoom()
    {
        if (zoom is { BlocksInput: true }) UnblockInput();
        zoom = null;
    }

    /// <summary>
    /// Moves the view to a point on the ground, after any zoom that is still running. The player can't control the camera during the movement.
    /// </summary>
    /// <param name="BlockUser">Whether to skip the movement while tutorials are switched off.</param>
    /// <param name="tweakZoom">Whether to zoom to <paramref name="finalZoom"/> as well. If so, the view zooms out on the way over long distances.</param>
    public void SmoothMoveToPoint(Vector3 destination, float time, bool BlockUser = false, bool tweakZoom = false, float finalZoom = 7)
    {
        if (IsLookingAt(destination) || !CanMoveView()) return;
        if (BlockUser && !ShowTutorials())
        {
            StopCameraMoveAnywayAndUnblockPlayerInteraction();
            return;
        }
        StopFollowing();
        returnView = null;
        StopMovement();
        CameraMovementStoped = false;
        swipeTimeLeft = 0;
        nextMovement = () =>
        {
            var distance = Vector3.Distance(LookingAt, destination);
            var size = Camera.HalfVisibleHeight;
            return new Movement(LookingAt, destination, time > 0 ? time : 1, tweakZoom && !(distance < 5 && size == finalZoom),
                finalZoom, distance / 20 + finalZoom, size);
        };
    }

    bool IsLookingAt(Vector3 position) => Vector3.Distance(LookingAt, position) < 0.5f;

    /// <summary>
    /// Raised when SmoothMoveToPoint can't move the view because the player is holding an object. If a listener puts the object back, the view
    /// moves after all.
    /// </summary>
    public event Action? MoveBlocked;

    bool CanMoveView()
    {
        if (!Settings.MoveEnabled) Listeners.Notify(MoveBlocked);
        return Settings.MoveEnabled;
    }

    public void SmoothMoveToPoint(Vector2i destination, float time, bool BlockUser = false, bool tweakZoom = false, float finalZoom = 7) =>
        SmoothMoveToPoint(new Vector3(destination.x, 0, destination.y), time, BlockUser, tweakZoom, finalZoom);

    void StopMovement()
    {
        if (movement is { IsStoppable: false }) UnblockInput();
        movement = null;
        nextMovement = null;
        CameraMovementStoped = true;
    }

    public void StopCameraMoveAnywayAndUnblockPlayerInteraction()
    {
        movement = null;
        nextMovement = null;
        blockUserInputAfterwards = false;
        UnblockInput();
        CameraMovementStoped = true;
    }

    public void SmoothRotation(float angle, float time, bool BlockUser) => StartTurn(new Turn(angle, time, null, BlockUser));

    public void SmoothRotationAroundPoint(float angle, float time, Vector3 point, bool BlockUser) => StartTurn(new Turn(angle, time, point, BlockUser));

    void StartTurn(Turn next)
    {
        if (!Settings.RotateEnabled) return;
        StopTurn();
        turn = next;
        if (next.BlocksInput) BlockInput();
    }

    void StopTurn()
    {
        if (turn is { BlocksInput: true }) UnblockInput();
        turn = null;
    }

    /// <summary>Lets the map glide on after a pan, more and more slowly.</summary>
    void StartSwipe()
    {
        var glideDistance = cameraVelocity.Length() * Settings.smoothSwypeDumpTime;
        if (glideDistance > Settings.MaxDistance) cameraVelocity *= Settings.MaxDistance / glideDistance;
        swipeTimeLeft = Settings.smoothSwypeDumpTime;
    }

    // Advancing -----------------------------------------------------------------------------------------------------------

    void AdvanceAnimations(float seconds)
    {
        if (zoom is not null) AdvanceZoom(zoom, seconds);
        if (nextMovement is not null && zoom is null)
        {
            movement = nextMovement();
            nextMovement = null;
            if (!movement.IsStoppable) BlockInput();
        }
        if (movement is not null) AdvanceMovement(movement, seconds);
        if (turn is not null && Settings.RotateEnabled) AdvanceTurn(turn, seconds);
        if (swipeTimeLeft > 0)
        {
            Move(cameraVelocity * (swipeTimeLeft / Settings.smoothSwypeDumpTime * Math.Min(seconds, swipeTimeLeft)));
            swipeTimeLeft -= seconds;
        }
    }

    void AdvanceZoom(Zoom current, float seconds)
    {
        current.Elapsed += seconds;
        if (current.Elapsed < current.Time)
        {
            ZoomTo(float.Lerp(current.From, current.To, MoveCurve(current.Elapsed / current.Time)));
            return;
        }
        ZoomTo(Math.Clamp(current.To, MinZoom, Math.Max(MinZoom, MaxZoom)));
        startedMinZoomOut = startedMaxZoomOut = false;
        StopZoom();

        void ZoomTo(float size)
        {
            var ratio = size / Camera.HalfVisibleHeight;
            SetSize(size);
            if (current.FixedPoint is { } point) Move((ratio - 1) * (LookingAt - point));
        }
    }

    void AdvanceMovement(Movement current, float seconds)
    {
        current.Elapsed += seconds;
        var t = Math.Min(current.Elapsed / current.Time, 1);
        MoveToPoint(Vector3.Lerp(current.From, current.To, MoveCurve(t)) with { Y = 0 });
        if (current.TweaksZoom)
            SetZoom(t >= 1 ? current.FinalZoom
                : current.MiddleZoom < current.StartZoom ? float.Lerp(current.StartZoom, current.FinalZoom, MoveCurve(t))
                : t < 0.5f ? float.Lerp(current.StartZoom, current.MiddleZoom, MoveCurve(t * 2))
                : float.Lerp(current.MiddleZoom, current.FinalZoom, MoveCurve(t * 2 - 1)));
        if (t >= 1) StopMovement();
    }

    void AdvanceTurn(Turn current, float seconds)
    {
        var step = Math.Min(seconds, current.Time - current.Elapsed);
        current.Elapsed += seconds;
        var angle = current.Time > 0 ? current.Angle * step / current.Time : current.Angle;
        if (current.Pivot is { } point) RotateAroundPoint(angle, point); else Rotate(angle);
        if (current.Elapsed >= current.Time) StopTurn();
    }

    // Showing the player something elsewhere, and coming back -------------------------------------------------------------

    /// <summary>The view to which <see cref="ReturnToPreviousView"/> returns; null if there is none.</summary>
    (Vector3 Position, float Size)? returnView;

    bool isGuided;

    /// <summary>
    /// Moves the view to another place for a while; <see cref="ReturnToPreviousView"/> brings it back. Does nothing if the view can't be moved,
    /// for example because the player is holding an object.
    /// </summary>
    public void ShowTemporarily(Vector3 position, float time, bool blockUser, float finalZoom)
    {
        // If the place is already shown, there is nothing to come back from.
        if (!Settings.MoveEnabled || IsLookingAt(position)) return;
        var from = returnView ?? (LookingAt, Camera.HalfVisibleHeight);
        SmoothMoveToPoint(position, time, blockUser, tweakZoom: true, finalZoom);
        returnView = from;
        isGuided = true;
    }

    /// <summary>Moves the view to something that the player should touch.</summary>
    public void GuideTo(Vector3 position, float time)
    {
        SmoothMoveToPoint(position, time);
        isGuided = true;
    }

    /// <summary>Lets the view stay here, so that <see cref="ReturnToPreviousView"/> no longer moves it back.</summary>
    public void ForgetReturnView()
    {
        returnView = null;
        isGuided = false;
    }

    /// <summary>
    /// Returns to the view that was shown before <see cref="ShowTemporarily"/> or <see cref="FollowGameObject"/>, if it is still remembered. The player
    /// can interrupt the movement.
    /// </summary>
    /// <param name="next">Returns the place to show if there is no earlier view to return to.</param>
    public void ReturnToPreviousView(float time, Func<Vector3?>? next = null)
    {
        if (IsFollowing || returnView is null && !isGuided) return;
        if (!Settings.MoveEnabled)
        {
            // The player is holding an object, so the view must not move.
            ForgetReturnView();
            return;
        }
        if (returnView is var (position, size)) SmoothMoveToPoint(position, time, tweakZoom: true, finalZoom: size);
        else if (next?.Invoke() is { } nextPosition && !IsWellInView(nextPosition)) SmoothMoveToPoint(nextPosition with { Y = 0 }, time);
        if (nextMovement is { } begin) nextMovement = () => begin() with { IsStoppable = true };
        ForgetReturnView();
    }

    static bool IsWellInView(Vector3 position)
    {
        var pixel = Camera.WorldToPixel(position);
        var screen = new Vector2(Camera.Width, Camera.Height);
        return pixel == Vector2.Clamp(pixel, screen * 0.25f, screen * 0.75f);
    }

    // Following -----------------------------------------------------------------------------------------------------------

    SceneObject? followedObject;
    float followingTime;

    public bool IsFollowing => followedObject.IsAlive();

    /// <summary>Keeps an object in view. Does nothing while tutorials are switched off.</summary>
    public void FollowGameObject(SceneObject target)
    {
        if (!ShowTutorials())
        {
            Log.Info("Do not follow, tutorials disabled.");
            return;
        }
        Log.Info($"Camera will follow go: {target.Name}");
        StopFollowing();
        returnView ??= (LookingAt, Camera.HalfVisibleHeight);
        followedObject = target;
        followingTime = 0;
        dragging = false;
        StopRotating();
    }

    public void StopFollowing()
    {
        if (followedObject is null) return;
        Log.Info($"Camera will stop following: {followedObject.Name}");
        followedObject = null;
    }

    /// <summary>
    /// Called when the player moves or zooms the view. The camera then stops following anybody, and <see cref="ReturnToPreviousView"/> no longer moves it.
    /// </summary>
    void StopAutomaticMovement()
    {
        if (movement is { IsStoppable: true }) StopMovement();
        StopFollowing();
        ForgetReturnView();
    }

    public bool CompareFollowingObjects(SceneObject target) => followedObject == target;

    void Follow(float seconds)
    {
        if (!followedObject.IsAlive()) return;
        followingTime += seconds;
        // The camera follows at the same speed whatever the frame rate is.
        var fraction = 1 - MathF.Pow(1 - Math.Clamp(followingTime / 25, 0, 0.15f), seconds / Engine.StepSeconds);
        MoveToPoint(Vector3.Lerp(LookingAt, followedObject.WorldPosition, fraction) with { Y = 0 });
    }
}
