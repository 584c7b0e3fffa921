using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>
/// The player's hand on a placed object: a tap, or a long press that lifts it off the ground, after which it follows the pointer from
/// tile to tile. Where it is put down it is bought, moved, or goes back.
/// </summary>
public sealed class RotatableSimpleController : Component, IPointerTarget
{
    /// <summary>Seconds of a still press until the arrow shows, and until the object comes loose.</summary>
    const float arrowShowTime = 0.25f, upTime = 0.5f;

    /// <summary>Seconds of rest until what is carried shows its buttons.</summary>
    const float ButtonsAfter = 0.35f;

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
    float restsSince, pointerMoved;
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

    // A press -------------------------------------------------------------------------------------------------------------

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
        if (isTap) Tap();
    }

    void Tap()
    {
        var isDrawerOpen = UIController.Current is { IsDrawerOpen: true };
        // The first tap beside an open drawer closes it, and unwraps; everything else waits for the next one.
        var answers = !rotatableObject.map.VisitingMode || rotatableObject.availableInVisitingMode;
        if (answers && (!isDrawerOpen || rotatableObject.state == RotatableObject.State.waitingForUser)) rotatableObject.OnClick(false);
        if (isDrawerOpen) UIController.Current!.CloseDrawers();
    }

    protected override void OnFrame()
    {
        if (rotatableObject.map.VisitingMode) return;
        if (IsDragging)
        {
            if (Hands.Touches.Count > 1) RefuseDrop();
            // A popup has the keys and the pointer; what is carried waits.
            else if (isCarried && UIController.Current?.isAnyPopupActive() == true) (waitsForPointer, lastPointer, startMousePos) = (true, Hands.Pointer, Hands.Pointer);
            else if (Hands.WasPressed(Key.R) || Hands.WasPressed(MouseButton.Right)) Turn();
            else if (isCarried) Carry();
            else if (Hands.IsHeld(MouseButton.Left) || Hands.Touches.Count == 1) Follow(0);
            else StopDragging();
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
            // It needs the whole map.
            UIController.Current?.CloseDrawers();
            StartDragging(false);
        }
        else if (held > arrowShowTime) (arrow ??= UnanchorArrow.Make()).UpdateArrow((held - arrowShowTime) / (upTime - arrowShowTime));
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

    // A drag --------------------------------------------------------------------------------------------------------------

    /// <param name="isFromShop">It comes out of the drawer.</param>
    /// <param name="isCarried">It hangs at the pointer, or moves by the arrow keys, until the next click or Enter.</param>
    public void StartDragging(bool isFromShop, bool isCarried = false)
    {
        if (IsDragging) return;
        (IsDragging, this.isFromShop, this.isCarried, waitsForPointer, dropsAtRelease, lastPointer) = (true, isFromShop, isCarried, isCarried, false, Hands.Pointer);
        rotatableObject.map.Dragged = this;
        (pastPosition, pastRotation, startMousePos) = (rotatableObject.position, rotatableObject.actualRotation, Hands.Pointer);
        Engine.Current.PictureBegins += Follow;
        SoundsController.Instance.PlayDecoSelect();
        UIController.Current?.CloseActiveHover();
        rotatableObject.SetAnchored(false);
        rotatableObject.map.SetBorders(rotatableObject.area, true);
        rotatableObject.map.ShowFreeTiles(rotatableObject);
        rotatableObject.SetBorderActive(true, hardShow: true);
        InHand.Lift(rotatableObject);
        rotatableObject.map.EnableMutalForStaticDoor();
        if (Camera is { } camera) (camera.Settings.MoveEnabled, camera.Settings.RotateEnabled) = (false, false);
    }

    public void Turn()
    {
        rotatableObject.ClearDisbledRotation();
        rotatableObject.RotateRight();
    }

    void Carry()
    {
        if (Hands.WasPressed(MouseButton.Left) && !BaseCameraController.IsPointerOverInterface()) dropsAtRelease = true;
        if (Hands.WasPressed(Key.Enter) || dropsAtRelease && Hands.WasReleased(MouseButton.Left))
        {
            Confirm();
            return;
        }
        var step = new Vector2i((Hands.WasPressed(Key.Right) ? 1 : 0) - (Hands.WasPressed(Key.Left) ? 1 : 0), (Hands.WasPressed(Key.Up) ? 1 : 0) - (Hands.WasPressed(Key.Down) ? 1 : 0));
        if (step != Vector2i.zero)
        {
            rotatableObject.MoveBy(step.x, step.y);
            // The pointer takes over again when it moves.
            (waitsForPointer, startMousePos) = (true, Hands.Pointer);
        }
        else if (Hands.Pointer != lastPointer) waitsForPointer = false;
        if (Hands.Pointer != lastPointer) pointerMoved = Now;
        lastPointer = Hands.Pointer;
        Follow(0);
        ShowButtons();
    }

    /// <summary>Sets down what is carried, if it can stand here; if not, it stays in the hand.</summary>
    public void Confirm()
    {
        dropsAtRelease = false;
        if (rotatableObject.ProperlySet || rotatableObject.isTemporaryObject()) StopDragging();
        else
        {
            Object.Get<InHand>()?.Shake();
            SoundsController.Instance.PlayButtonClickInactive();
        }
    }

    /// <summary>The buttons come when the object rests, for nobody can reach what flees.</summary>
    void ShowButtons()
    {
        if (UIController.Current is not { } hub) return;
        var buttons = hub.Hover<HandHover>();
        if (rotatableObject.position != restsAt)
        {
            (restsAt, restsSince) = (rotatableObject.position, Now);
            if (buttons.IsOpen) buttons.Close();
        }
        else if (!buttons.IsOpen && Now - restsSince > ButtonsAfter)
        {
            buttonsCameAt = Hands.Pointer;
            buttons.Open(rotatableObject, this);
        }
    }

    /// <summary>The player is on the way to the buttons: the object must not run ahead of the pointer.</summary>
    bool IsReachingForButtons => isCarried && UIController.Current is { ActiveHover: HandHover buttons }
        && (buttons.IsUnder(Hands.Pointer) || Now - pointerMoved < ButtonsAfter && buttons.IsAhead(buttonsCameAt, Hands.Pointer));

    /// <summary>With every drawn picture, so that the object keeps up with the hand, and the map with both at the screen's edge.</summary>
    void Follow(float seconds)
    {
        // Something lifted near the edge stays there until the hand moves.
        if (waitsForPointer || IsReachingForButtons || Vector2.Distance(Hands.Pointer, startMousePos) <= Engine.Current.World.Camera.Width / 120f) return;
        if (seconds > 0 && Camera is { } camera)
        {
            camera.MoveOnMargins(seconds);
            camera.Settings.MoveEnabled = false;
        }
        var (tile, hold) = (rotatableObject.map.Ground.ScreenToTile(Hands.Pointer), rotatableObject.actualData.rotationPoint);
        var target = new Vector2i((int)(tile.x - hold.X), (int)(tile.y - hold.Y));
        if (tile != Vector2i.zero && target != rotatableObject.position) rotatableObject.MoveTo(target.x, target.y);
    }

    /// <summary>Ends the drag as if the object could not stand where it is: it goes back to where it came from.</summary>
    public void RefuseDrop()
    {
        if (!IsDragging) return;
        LetGo();
        if (shouldDisappear) BackToDrawer(rotatableObject.IsoDestroy); else GoBack();
    }

    void BackToDrawer(Action end)
    {
        if (!rotatableObject.ProperlySet) Object.Get<InHand>()?.Vanish();
        end();
        if (isFromShop && !rotatableObject.StaysWhereItIsUsed) OpenDrawerAgain();
    }

    /// <summary>The player goes on where the last object came from.</summary>
    static void OpenDrawerAgain()
    {
        if (UIController.Current?.drawer is not { IsVisible: false } drawer) return;
        drawer.SetOpenAtLast(true);
        drawer.ToggleVisible();
    }

    void GoBack()
    {
        if (!rotatableObject.ProperlySet) Object.Get<InHand>()?.Shake();
        rotatableObject.ReturnTo(pastPosition, pastRotation);
        rotatableObject.SetAnchored(true);
    }

    void LetGo()
    {
        IsDragging = false;
        Engine.Current.PictureBegins -= Follow;
        var map = rotatableObject.map;
        map.Dragged = null;
        map.SetBorders(rotatableObject.area, false);
        map.HideFreeTiles();
        Object.Get<InHand>()?.Land();
        if (UIController.Current is { ActiveHover: HandHover buttons }) buttons.Close();
        rotatableObject.SetBorderActive(false, hardShow: true);
        map.DisableMutalForStaticDoor();
        if (Camera is { } camera) (camera.Settings.MoveEnabled, camera.Settings.RotateEnabled) = (true, true);
        UIController.Current?.drawer?.ResetDrawerDragableObject();
        Listeners.Tell(stoppedDraggingEvent);
    }

    /// <summary>The object is put down: bought, moved, or back where it was.</summary>
    public void StopDragging() => SoundsController.Instance.PlaySoundFor(PutDown, SoundsController.Instance.PlayDecoSelect);

    void PutDown()
    {
        LetGo();
        if (shouldDisappear)
        {
            if (!rotatableObject.ProperlySet || rotatableObject.isTemporaryObject())
            {
                BackToDrawer(rotatableObject.StopDragging);
                return;
            }
            shouldDisappear = false;
            TryToBuy(false);
            if (!rotatableObject.IsAlive()) return;
            if (isFromShop && (rotatableObject is Decoration { state: RotatableObject.State.working } || rotatableObject.Tag == "ProbTab")) OpenDrawerAgain();
            Listeners.Tell(placedRoomEvent);
        }
        else if (rotatableObject.IsDummy)
        {
            GoBack();
            return;
        }
        ShowRotation();
    }

    void ShowRotation()
    {
        if (isFromShop || UIController.Current is null)
        {
            isFromShop = false;
            rotatableObject.SetAnchored(true);
            return;
        }
        rotatableObject.map.ChangeOnTouchType(_ =>
        {
            if (RotateHover.Active is { IsOpen: true } hover) hover.Close();
            SaveSynchronizer.Instance.MarkToSave(SavePriorities.BuildingMoved);
        });
        RotateHover.Open(rotatableObject, this);
        rotatableObject.SetBorderActive(true);
    }

    /// <summary>Pays for a new object and begins its construction.</summary>
    public void TryToBuy(bool afterMissingResources) => rotatableObject.Buy(wasStored =>
    {
        rotatableObject.map.AddRotatableObject(rotatableObject);
        rotatableObject.StartBuilding();
        NotificationCenter.Instance.ObjectAdded.Invoke(new ObjectBuiltEventArgs(rotatableObject, wasStored));
        ObjectiveNotificationCenter.Instance.RotatableBuildObjectiveUpdate.Invoke(
            new ObjectiveRotatableEventArgs(1, rotatableObject.Tag, ObjectiveRotatableEventArgs.EventType.StartBuilding));
        NotificationCenter.Instance.DrawerUpdate.Invoke(new DrawerUpdateEventArgs());
    }, afterMissingResources);

    /// <summary>Takes the object off the map and keeps it for later.</summary>
    public void StoreItem()
    {
        rotatableObject.IsoDestroy();
        rotatableObject.ToStored();
    }
}
