using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>
/// Handles taps on an object, and moves it. A long press lifts the object, which then follows the pointer from tile to tile. When it is put down,
/// it is bought, moved, or returned to where it came from.
/// </summary>
public sealed partial class RotatableSimpleController : Component, IPointerTarget
{
    /// <summary>How long the player must press the object before the arrow appears, and before the object is lifted, in seconds.</summary>
    const float arrowShowTime = 0.25f, upTime = 0.5f;

    /// <summary>Seconds for which a carried object must stay still before its buttons appear.</summary>
    const float ButtonsDelay = 0.35f;

    /// <summary>How far the pointer may move during a tap, in pixels.</summary>
    const float margin = 20;

    RotatableObject rotatableObject = null!;
    BoxCollider boxCollider = null!;
    UnanchorArrow? arrow;
    double? touchStartTime;
    Vector2 startMousePos;
    Vector2i pastPosition;
    Rotation pastRotation;
    Vector2 lastPointer, pointerAtOpening;
    Vector2i restingTile;
    double restingSince, pointerMovedAt;
    bool isFromShop, isCarried, dropsAtRelease;

    /// <summary>Whether the carried object stays where it is until the pointer moves.</summary>
    bool waitsForPointer;

    /// <summary>Whether the pointer has moved away from <see cref="startMousePos"/>. Until then, the pointer doesn't move the object.</summary>
    bool isFollowing;

    /// <summary>The tile that was under the pointer when the drag began.</summary>
    Vector2i startTile;

    bool wasTurnedByPlayer;

    /// <summary>Whether the object comes from the drawer and hasn't been placed yet.</summary>
    public bool shouldDisappear { get; set; } = true;
    public bool IsDragging { get; private set; }

    public bool draggingEnabled { get; set; } = true;

    public event Action? placedRoomEvent, stoppedDraggingEvent;

    static Input Input => Engine.Current.Input;
    static double Now => Engine.Current.Clock.RealTime;
    BaseCameraController? Camera => rotatableObject.map.engineController.MainCamera;

    protected override void OnCreated()
    {
        rotatableObject = Get<RotatableObject>()!;
        boxCollider = Object.Add(new BoxCollider());
    }

    internal void FitCollider()
    {
        var (x, y) = (rotatableObject.actualData.tilesX, rotatableObject.actualData.tilesY);
        boxCollider.Size = new Vector3(x - 0.1f, 0.5f, y - 0.1f);
        boxCollider.Centre = new Vector3((x - 1) / 2f, 0.25f, (y - 1) / 2f);
    }

    void IPointerTarget.PointerPressed(Vector2 pixel)
    {
        if (Input.Touches.Count > 1 || rotatableObject.map.DraggedObject is not null) return;
        touchStartTime = Now;
        startMousePos = pixel;
    }

    void IPointerTarget.PointerReleased(Vector2 pixel)
    {
        HideArrow();
        var isTap = !Input.WasInterrupted && touchStartTime is { } start && Now - start < upTime && Vector2.Distance(pixel, startMousePos) < margin;
        touchStartTime = null;
        // Ignore the tap if the pointer is now over the interface, for example because a popup has opened since the press.
        if (isTap && !BaseCameraController.IsPointerOverInterface()) Tap();
    }

    bool RespondsToTaps => !rotatableObject.map.VisitingMode || rotatableObject.availableInVisitingMode;

    IEnumerable<Vector3> IPointerTarget.GetTapPoints(Collider boxCollider) => RespondsToTaps ? [boxCollider.TapPoint] : [];

    void Tap()
    {
        var isDrawerOpen = UIController.Current is { IsDrawerOpen: true };
        // If the drawer is open, a tap on an object closes the drawer. Only wrapped objects also respond to that tap.
        if (RespondsToTaps && (!isDrawerOpen || rotatableObject.state == RotatableObject.State.waitingForUser)) rotatableObject.OnClick(forceClick: false);
        if (isDrawerOpen) UIController.Current!.CloseDrawers();
    }

    protected override void OnFrame()
    {
        if (rotatableObject.map.VisitingMode) return;
        if (IsDragging)
        {
            // If a popup or another window interrupts the drag, the player keeps carrying the object.
            if (UIController.Current is { IsModalOpen: true } || Input.WasInterrupted) PauseFollowing();
            else if (Input.Touches.Count > 1) CancelDrag();
            else if (Input.WasPressed(Key.R) || Input.WasPressed(MouseButton.Right)) Turn();
            else if (isCarried) UpdateCarrying();
            else if (Input.IsHeld(MouseButton.Left) || Input.Touches.Count == 1) Follow(seconds: 0);
            else
            {
                // The pointer may have moved since the last frame.
                Follow(seconds: 0);
                StopDragging();
            }
            return;
        }
        if (touchStartTime is not { } start || !draggingEnabled) return;
        if (Vector2.Distance(Input.PointerPosition, startMousePos) > Engine.Current.World.Camera.Width / 30)
        {
            // The player is moving the map.
            HideArrow();
            touchStartTime = null;
            return;
        }
        var pressedSeconds = (float)(Now - start);
        if (pressedSeconds > upTime)
        {
            arrow?.UnanchorBounce();
            arrow = null;
            touchStartTime = null;
            Lift(isCarried: false);
        }
        else if (pressedSeconds > arrowShowTime) (arrow ??= UnanchorArrow.Create()).UpdateArrow((pressedSeconds - arrowShowTime) / (upTime - arrowShowTime));
    }

    /// <summary>Lifts the object without a long press. It then moves with the arrow keys or follows the pointer.</summary>
    public void Lift()
    {
        if (draggingEnabled && !rotatableObject.map.VisitingMode && rotatableObject.map.DraggedObject is null) Lift(isCarried: true);
        else SoundsController.Instance.PlayButtonClickInactive();
    }

    void Lift(bool isCarried)
    {
        // The drawers are closed because the whole map is needed to place the object.
        UIController.Current?.CloseDrawers();
        StartDragging(isFromShop: false, isCarried);
    }

    void HideArrow()
    {
        arrow?.Destroy();
        arrow = null;
    }

    protected override void OnDisabled()
    {
        HideArrow();
        Engine.Current.BeforeDraw -= Follow;
    }
}
