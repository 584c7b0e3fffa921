using System.Numerics;

namespace Wendmoor.Map;

// Lets the player carry the object over the map and put it down.
public sealed partial class RotatableSimpleController
{
    /// <param name="isFromShop">Whether the object was taken out of the drawer.</param>
    /// <param name="isCarried">Whether the object follows the pointer or the arrow keys until the next click or Enter.</param>
    public void StartDragging(bool isFromShop, bool isCarried = false)
    {
        if (IsDragging) return;
        IsDragging = true;
        this.isFromShop = isFromShop;
        this.isCarried = isCarried;
        waitsForPointer = isCarried;
        dropsAtRelease = false;
        wasTurnedByPlayer = false;
        lastPointer = Input.PointerPosition;
        // A double click or a press of Enter in the drawer must not also put the object down and pay for it.
        Input.IgnoreNextDoubleClick();
        rotatableObject.map.DraggedObject = this;
        // Remove the keyboard focus, because the arrow keys may be needed to move the object.
        Engine.Current.Ui.Focus.HideRing();
        pastPosition = rotatableObject.position;
        pastRotation = rotatableObject.actualRotation;
        startMousePos = Input.PointerPosition;
        startTile = rotatableObject.map.Ground.ScreenToTile(Input.PointerPosition);
        isFollowing = false;
        Engine.Current.BeforeDraw += Follow;
        SoundsController.Instance.PlayDecoSelect();
        UIController.Current?.CloseActiveHover();
        rotatableObject.SetAnchored(false);
        rotatableObject.map.SetBorders(rotatableObject.area, isVisible: true);
        rotatableObject.map.ShowFreeTiles(rotatableObject);
        rotatableObject.SetBorderActive(true, hardShow: true);
        CarriedObjectView.Lift(rotatableObject);
        rotatableObject.map.EnableMutalForStaticDoor();
        if (Camera is { } camera)
        {
            camera.Settings.MoveEnabled = false;
            camera.Settings.RotateEnabled = false;
        }
    }

    /// <summary>
    /// The position and rotation of the object before the drag. If the game is saved during the drag, these are the values that are saved. Null
    /// if the object isn't being dragged or comes straight from the drawer.
    /// </summary>
    public (Vector2i Position, Rotation Rotation)? DragOrigin => IsDragging && !shouldDisappear ? (pastPosition, pastRotation) : null;

    /// <summary>Turns the object at the player's request, whether it is being carried or standing on the map.</summary>
    public void Turn()
    {
        var previousRotation = rotatableObject.actualRotation;
        wasTurnedByPlayer = true;
        rotatableObject.ClearDisbledRotation();
        rotatableObject.RotateRight();
        if (rotatableObject is { info.infos: DecorationInfo } decoration && decoration.actualRotation != previousRotation && !shouldDisappear)
            DailyTask.ReportProgress(DailyTask.DailyTaskType.RotateDecorations);
    }

    /// <summary>
    /// Stops the lifted object from following the pointer until the pointer moves again. From then on, the object follows it even if no mouse
    /// button is held.
    /// </summary>
    internal void PauseFollowing()
    {
        isCarried = true;
        dropsAtRelease = false;
        waitsForPointer = true;
        isFollowing = false;
        lastPointer = Input.PointerPosition;
        startMousePos = Input.PointerPosition;
    }

    void UpdateCarrying()
    {
        // Remove the keyboard focus, because the arrow keys and Enter are now used to place the object.
        if (Engine.Current.Ui.Focus is { IsVisible: true, Scope: null } focus) focus.HideRing();
        if (Input.WasPressed(MouseButton.Left) && !BaseCameraController.IsPointerOverInterface())
        {
            if (Engine.Current.MayClickOnlyActivateWindow) Input.IgnoreNextDoubleClick(); else dropsAtRelease = true;
        }
        var isPutDown = dropsAtRelease && Input.WasReleased(MouseButton.Left);
        // The pointer may have moved since the last frame.
        if (isPutDown) Follow(seconds: 0);
        if (isPutDown || Input.WasPressed(Key.Enter))
        {
            ConfirmPlacement();
            return;
        }
        var step = new Vector2i((Input.WasPressed(Key.Right) ? 1 : 0) - (Input.WasPressed(Key.Left) ? 1 : 0),
            (Input.WasPressed(Key.Up) ? 1 : 0) - (Input.WasPressed(Key.Down) ? 1 : 0));
        if (step != Vector2i.zero)
        {
            rotatableObject.MoveBy(step.x, step.y);
            KeepInView();
            // The object stays where the arrow keys have put it until the pointer moves.
            waitsForPointer = true;
            isFollowing = false;
            startMousePos = Input.PointerPosition;
        }
        else if (Input.PointerPosition != lastPointer) waitsForPointer = false;
        if (Input.PointerPosition != lastPointer) pointerMovedAt = Now;
        lastPointer = Input.PointerPosition;
        Follow(seconds: 0);
        ShowButtons();
    }

    /// <summary>Brings the object back into view when the arrow keys have moved it too close to the edge of the screen.</summary>
    void KeepInView()
    {
        var worldCamera = Engine.Current.World.Camera;
        var pixel = worldCamera.WorldToPixel(boxCollider.TapPoint);
        var size = new Vector2(worldCamera.Width, worldCamera.Height);
        if (pixel != Vector2.Clamp(pixel, size * 0.25f, size * 0.75f)) BringIntoView();
    }

    internal void BringIntoView()
    {
        if (Camera is not { } camera) return;
        camera.Settings.MoveEnabled = true;
        rotatableObject.map.MoveCameraTo(boxCollider.TapPoint);
        var moveNumber = ++cameraMoveCount;
        Routines.RunAfter(AreaMapController.CameraMoveSeconds, () => { if (IsDragging && moveNumber == cameraMoveCount) camera.Settings.MoveEnabled = false; });
    }

    int cameraMoveCount;

    /// <summary>
    /// Puts the carried object down if it can stand here. If not, the player keeps carrying it. A tool such as a can of paint is always put down.
    /// </summary>
    public void ConfirmPlacement()
    {
        dropsAtRelease = false;
        if (rotatableObject.ProperlySet || rotatableObject.isTemporaryObject()) StopDragging();
        else
        {
            Object.Get<CarriedObjectView>()?.Shake();
            SoundsController.Instance.PlayButtonClickInactive();
            if (rotatableObject.map.LastRefusal is { } reason) BaseGameState.Display.ShowMessage(reason);
        }
    }

    /// <summary>Shows the buttons once the object has stopped moving, because nobody can click on buttons that keep moving away.</summary>
    void ShowButtons()
    {
        if (UIController.Current is not { } hub) return;
        var buttons = hub.Hover<PlacementHover>();
        if (rotatableObject.position != restingTile)
        {
            restingTile = rotatableObject.position;
            restingSince = Now;
            if (buttons.IsOpen) buttons.Close();
        }
        else if (!buttons.IsOpen && Now - restingSince > ButtonsDelay)
        {
            pointerAtOpening = Input.PointerPosition;
            buttons.Open(rotatableObject, this);
        }
    }

    /// <summary>
    /// Whether a carried object and the map must stay still, because the pointer is over the main screen's controls or the object's buttons, or
    /// moving towards these buttons. After a press on the map, only the pointer's position counts, so that the object can be put down there.
    /// </summary>
    bool IsReachingForButtons =>
        isCarried && (Engine.Current.Ui.FindElementAt(Engine.Current.Ui.ToCanvas(Input.PointerPosition))?.IsWithin(Engine.Current.Ui.Hud) == true
        || UIController.Current is { ActiveHover: PlacementHover buttons }
            && (buttons.IsUnder(Input.PointerPosition)
                || !dropsAtRelease && Now - pointerMovedAt < ButtonsDelay && buttons.IsPointerApproaching(pointerAtOpening, Input.PointerPosition)));

    /// <summary>
    /// Moves the object to the pointer. This happens in every drawn frame, so that the object keeps up with the pointer. If the pointer is at the
    /// edge of the screen, the map moves too.
    /// </summary>
    void Follow(float seconds)
    {
        // The object doesn't move before the pointer does, or while the pointer is on its way to a button.
        if (waitsForPointer || IsReachingForButtons) return;
        var isAtStart = Vector2.Distance(Input.PointerPosition, startMousePos) <= Engine.Current.World.Camera.Width / 120f;
        if (isAtStart && !isFollowing) return;
        isFollowing = true;
        // If the pointer is back where the drag began, the object usually returns to its old position, too. It doesn't if the map has moved since
        // then, because the pointer is now over another tile.
        if (isAtStart && !isCarried && !wasTurnedByPlayer && DragOrigin is { } start && rotatableObject.map.Ground.ScreenToTile(startMousePos) == startTile)
        {
            if (rotatableObject.position != start.Position) rotatableObject.ReturnTo(start.Position, start.Rotation);
            return;
        }
        if (seconds > 0 && Camera is { } camera)
        {
            camera.MoveOnMargins(seconds);
            camera.Settings.MoveEnabled = false;
        }
        var tile = rotatableObject.map.Ground.ScreenToTile(Input.PointerPosition);
        var pivot = rotatableObject.actualData.rotationPoint;
        var target = new Vector2i((int)(tile.x - pivot.X), (int)(tile.y - pivot.Y));
        if (tile != Vector2i.zero && target != rotatableObject.position) rotatableObject.MoveTo(target.x, target.y);
    }

    /// <summary>Ends the drag and returns the object to where it came from, even if it could stand where it is.</summary>
    public void CancelDrag()
    {
        if (!IsDragging) return;
        EndDrag();
        if (shouldDisappear) ReturnToDrawer(rotatableObject.IsoDestroy); else ReturnToOldPlace();
    }

    void ReturnToDrawer(Action remove)
    {
        if (!rotatableObject.ProperlySet) Object.Get<CarriedObjectView>()?.LeaveFadingCopy();
        remove();
        if (isFromShop && !rotatableObject.KeepsDrawerClosed) ReopenDrawer();
    }

    /// <summary>
    /// Reopens the drawer if the object went back there, or if the player may want to place more objects of this type. Also called after the
    /// player has been offered missing coins or diamonds.
    /// </summary>
    internal void ReopenDrawerIfUseful()
    {
        var mayWantMore = rotatableObject is Decoration { state: RotatableObject.State.working } || rotatableObject.GetRoomInfo().comesInRows;
        if (isFromShop && (mayWantMore || !rotatableObject.IsAlive())) ReopenDrawer();
    }

    /// <summary>
    /// Makes sure that <see cref="ReopenDrawerIfUseful"/> is called after the player has left the shop. Called when the shop is about to open,
    /// which closes the drawer.
    /// </summary>
    internal void ReopenDrawerAfterShop() => UIController.Current?.AfterStorefrontCloses = ReopenDrawerIfUseful;

    static void ReopenDrawer()
    {
        if (UIController.Current is not { IsModalOpen: false, drawer: { IsVisible: false } drawer }) return;
        drawer.SetOpenAtLast(open: true);
        drawer.ToggleVisible();
    }

    void ReturnToOldPlace()
    {
        if (!rotatableObject.ProperlySet) Object.Get<CarriedObjectView>()?.Shake();
        rotatableObject.ReturnTo(pastPosition, pastRotation);
        rotatableObject.SetAnchored(true);
    }

    void EndDrag()
    {
        IsDragging = false;
        Engine.Current.BeforeDraw -= Follow;
        var map = rotatableObject.map;
        map.DraggedObject = null;
        map.SetBorders(rotatableObject.area, isVisible: false);
        map.HideFreeTiles();
        Object.Get<CarriedObjectView>()?.StartLanding();
        if (UIController.Current is { ActiveHover: PlacementHover buttons }) buttons.Close();
        rotatableObject.SetBorderActive(false, hardShow: true);
        map.DisableMutalForStaticDoor();
        if (Camera is { } camera)
        {
            camera.Settings.MoveEnabled = true;
            camera.Settings.RotateEnabled = true;
        }
        UIController.Current?.drawer?.ResetDrawerDragableObject();
        // Ignore the second half of a double click, because the drawer may open under the pointer.
        Input.IgnoreNextDoubleClick();
        Listeners.Notify(stoppedDraggingEvent);
    }

    /// <summary>Puts the object down, or returns it to where it came from if it can't stand here.</summary>
    public void StopDragging() => SoundsController.Instance.RunWithSound(PutDown, SoundsController.Instance.PlayDecoSelect);

    void PutDown()
    {
        EndDrag();
        if (shouldDisappear)
        {
            if (!rotatableObject.ProperlySet || rotatableObject.isTemporaryObject())
            {
                ReturnToDrawer(rotatableObject.StopDragging);
                return;
            }
            shouldDisappear = false;
            TryToBuy(afterMissingResources: false);
            if (!rotatableObject.IsAlive()) return;
            ReopenDrawerIfUseful();
            Listeners.Notify(placedRoomEvent);
        }
        else if (rotatableObject.IsDummy)
        {
            ReturnToOldPlace();
            return;
        }
        ShowRotation();
    }

    void ShowRotation()
    {
        if (isFromShop || UIController.Current is null)
        {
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

    /// <summary>Buys a new object, or takes it out of storage, and begins its construction if it needs any.</summary>
    public void TryToBuy(bool afterMissingResources) => rotatableObject.Buy(wasStored =>
    {
        rotatableObject.map.AddRotatableObject(rotatableObject);
        rotatableObject.StartBuilding();
        NotificationCenter.Instance.ObjectAdded.Invoke(new ObjectBuiltEventArgs(rotatableObject, wasStored));
        ProgressEvents.Report(new ObjectBuilt(rotatableObject.Tag, ObjectiveRotatableEventArgs.EventType.StartBuilding));
        NotificationCenter.Instance.DrawerUpdate.Invoke(new DrawerUpdateEventArgs());
    }, afterMissingResources);

    public void StoreItem()
    {
        rotatableObject.IsoDestroy();
        rotatableObject.ToStored();
    }
}
