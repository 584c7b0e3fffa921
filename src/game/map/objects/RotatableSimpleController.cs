using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>
/// The player's hand on a placed object: a tap, or a long press that lifts it off the ground, after which it follows the pointer from
/// tile to tile. Where it is put down it is bought, moved, or goes back.
/// </summary>
public sealed partial class RotatableSimpleController : Component, IPointerTarget
{
    /// <summary>Seconds of a still press until the arrow shows, and until the object comes loose.</summary>
    const float arrowShowTime = 0.25f, upTime = 0.5f;

    /// <summary>Seconds of rest until what is carried shows its buttons.</summary>
    const float ButtonsAfter = 0.35f;

    /// <summary>Seconds from the window's return to the last click that may have called it.</summary>
    const float ComingBackSeconds = 0.3f;

    /// <summary>The farthest that the pointer of a tap moves, in pixels.</summary>
    const float margin = 20;

    RotatableObject rotatableObject = null!;
    BoxCollider body = null!;
    UnanchorArrow? arrow;
    float? touchStartTime;
    Vector2 startMousePos;
    Vector2i pastPosition;
    Rotation pastRotation;
    Vector2 lastPointer, buttonsCameAt;
    Vector2i restsAt;
    float restsSince, pointerMoved, comesBackUntil;
    bool isFromShop, isCarried, dropsAtRelease;

    /// <summary>What is carried was last moved by the keys, or not at all yet.</summary>
    bool waitsForPointer;

    /// <summary>Not yet bought: where it is put down it is paid for.</summary>
    public bool shouldDisappear { get; set; } = true;
    public bool IsDragging { get; private set; }

    /// <summary>False for what can't be lifted.</summary>
    public bool draggingEnabled { get; set; } = true;

    /// <summary>A new object was put down where it can stand, or the drag is over.</summary>
    public event Action? placedRoomEvent, stoppedDraggingEvent;

    static Input Hands => Engine.Current.Input;
    static float Now => Engine.Current.Clock.RealTime;
    BaseCameraController? Camera => rotatableObject.map.engineController.MainCamera;

    protected override void OnCreated()
    {
        rotatableObject = Get<RotatableObject>()!;
        body = Object.Add(new BoxCollider());
    }

    /// <summary>The footprint has changed.</summary>
    internal void Fit()
    {
        var (x, y) = (rotatableObject.actualData.tilesX, rotatableObject.actualData.tilesY);
        (body.Size, body.Centre) = (new Vector3(x - 0.1f, 0.5f, y - 0.1f), new Vector3((x - 1) / 2f, 0.25f, (y - 1) / 2f));
    }

    void IPointerTarget.PointerPressed(Vector2 pixel)
    {
        if (Hands.Touches.Count > 1 || rotatableObject.map.Dragged is not null) return;
        (touchStartTime, startMousePos) = (Now, pixel);
    }

    void IPointerTarget.PointerReleased(Vector2 pixel)
    {
        HideArrow();
        var isTap = touchStartTime is { } start && Now - start < upTime && Vector2.Distance(pixel, startMousePos) < margin;
        touchStartTime = null;
        // A popup may have come over it meanwhile.
        if (isTap && !BaseCameraController.IsPointerOverInterface()) Tap();
    }

    /// <summary>Whether a tap does anything, in the player's own hospital or in another one.</summary>
    bool Answers => !rotatableObject.map.VisitingMode || rotatableObject.availableInVisitingMode;

    IEnumerable<Vector3> IPointerTarget.PlacesToTap(Collider body) => Answers ? [body.Middle] : [];

    void Tap()
    {
        var isDrawerOpen = UIController.Current is { IsDrawerOpen: true };
        // The first tap beside an open drawer closes it, and unwraps; everything else waits for the next one.
        if (Answers && (!isDrawerOpen || rotatableObject.state == RotatableObject.State.waitingForUser)) rotatableObject.OnClick(false);
        if (isDrawerOpen) UIController.Current!.CloseDrawers();
    }

    protected override void OnFrame()
    {
        if (rotatableObject.map.VisitingMode) return;
        if (IsDragging)
        {
            if (UIController.Current is { WantsAnswer: true }) Wait();
            else if (Hands.Touches.Count > 1) RefuseDrop();
            else if (Hands.WasPressed(Key.R) || Hands.WasPressed(MouseButton.Right)) Turn();
            else if (isCarried) Carry();
            else if (Hands.IsHeld(MouseButton.Left) || Hands.Touches.Count == 1) Follow(0);
            // Another window came between: the player has set nothing down.
            else if (Hands.WasInterrupted) Wait();
            else
            {
                // A quick hand has moved on since the last picture.
                Follow(0);
                StopDragging();
            }
            return;
        }
        if (touchStartTime is not { } start || !draggingEnabled) return;
        if (Vector2.Distance(Hands.Pointer, startMousePos) > Engine.Current.World.Camera.Width / 30)
        {
            // The player moves the map.
            HideArrow();
            touchStartTime = null;
            return;
        }
        var held = Now - start;
        if (held > upTime)
        {
            arrow?.UnanchorBounce();
            (arrow, touchStartTime) = (null, null);
            Lift(isCarried: false);
        }
        else if (held > arrowShowTime) (arrow ??= UnanchorArrow.Make()).UpdateArrow((held - arrowShowTime) / (upTime - arrowShowTime));
    }

    /// <summary>Takes it up by a key; it moves by the arrow keys or hangs at the pointer.</summary>
    public void Lift()
    {
        if (draggingEnabled && !rotatableObject.map.VisitingMode && rotatableObject.map.Dragged is null) Lift(isCarried: true);
        else SoundsController.Instance.PlayButtonClickInactive();
    }

    void Lift(bool isCarried)
    {
        // It needs the whole map.
        UIController.Current?.CloseDrawers();
        StartDragging(false, isCarried);
    }

    void HideArrow()
    {
        arrow?.Destroy();
        arrow = null;
    }

    protected override void OnDisabled()
    {
        HideArrow();
        Engine.Current.PictureBegins -= Follow;
    }
}
