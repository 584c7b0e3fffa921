using System.Numerics;
using static Wendmoor.TutorialSystem.TutorialPointerAnimationType;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// The hand that shows where to click or how to drag. It usually points at the first of the tutorial's targets that can be clicked. If this
/// target is out of view, the camera moves there once. If the player then looks elsewhere, a button with an arrow shows the direction, and moves
/// the camera back when it is clicked.
/// </summary>
sealed class PointingHand(TutorialUIController guide) : Component
{
    const float CheckInterval = 0.15f, Size = 92, CycleSeconds = 1.3f, DragDistance = 120, CameraSeconds = 0.8f;

    // The position of the fingertip relative to the centre of the hand's picture.
    static readonly Vector2 fingertip = new Vector2(-7, -43) / IconArt.Grid * Size;

    static readonly IconArt glove = new(
        IconArt.Path(
            "M 36 62 V 14 Q 36 6 43 6 Q 50 6 50 14 V 42 Q 52 36 59 37 Q 65 38 65 45 Q 68 39 74 41 Q 79 43 79 49 Q 82 45 87 47 Q 91 49 91 56 V 70 Q 91 88 72 88 H 56 Q 46 88 39 79 L 19 59 Q 14 52 19 48 Q 25 44 30 50 Z",
            Fill.Gradient(0xFFFFFF, 0xE6F0FE), growth: 2),
        IconArt.Path("M 63.5 46 H 65.5 V 58 H 63.5 Z", 0xB4C9E6, growth: 1), IconArt.Path("M 77.5 50 H 79.5 V 60 H 77.5 Z", 0xB4C9E6, growth: 1),
        IconArt.Path("M 50 85 H 80 V 96 H 50 Z", Fill.Gradient(0x63C6FF, 0x2F93F0), growth: 3));

    PaintedElement? hand;
    Button? directionButton;
    ClickTarget? shownTarget;
    double shownAt, cameraMovesUntil;

    // The last calculated position and angle of the hand. They are used again while the hand points at the same area.
    (Rect Area, Vector2 Tip, float Angle) cachedPose;
    (StepTag Step, Element? Element, Vector3 Position) lastCameraTarget;

    /// <summary>
    /// The position of the fingertip; null while no hand is shown. <see cref="DirectionButton"/> is the button that moves the camera to a target
    /// out of view.
    /// </summary>
    internal Vector2? Tip => hand is { IsDestroyed: false, Active: true } visibleHand ? visibleHand.Offset : null;
    internal Element? DirectionButton => directionButton is { IsDestroyed: false } button ? button : null;

    protected override void OnStarted() => StartRoutine(UpdateTargetRegularly());
    protected override void OnEnabled() => Engine.Current.Ui.PositionsUpdating += UpdateHand;

    protected override void OnDisabled()
    {
        Engine.Current.Ui.PositionsUpdating -= UpdateHand;
        PointAt(target: null);
    }

    IEnumerator<float> UpdateTargetRegularly()
    {
        var wasCovered = false;
        while (true)
        {
            // When a popup leads to another one, neither is open for a moment. The hand must not appear on the map in between.
            var isCovered = UIController.Current?.isAnyPopupActive() == true;
            PointAt(wasCovered && !isCovered ? null : FindTarget());
            wasCovered = isCovered;
            CloseCoveringPanel();
            yield return Routines.Seconds(CheckInterval);
        }
    }

    /// <summary>
    /// Whether a panel has already been closed to uncover the current target. If the player then opens another panel over the target, it stays
    /// open, because the player wants to see it.
    /// </summary>
    bool hasClosedPanel;

    /// <summary>Closes a panel if it covers the place on the map that the hand is pointing at.</summary>
    void CloseCoveringPanel()
    {
        if (hasClosedPanel || shownTarget is not { Element: null } target
            || FindPanelAt(Engine.Current.Ui.WorldToCanvas(target.Position)) is not { } panel) return;
        // A panel that belongs to the object at this place stays open.
        if (panel.Owner is { } owner && owner.Covers(target.Position)) return;
        hasClosedPanel = true;
        UIController.Current!.CloseActiveHover();
    }

    static BaseHover? FindPanelAt(Vector2 position) =>
        UIController.Current?.ActiveHover is { } panel and not PlacementHover && Engine.Current.Ui.FindElementAt(position)?.IsWithin(panel.Holder) == true
        ? panel : null;

    ClickTarget? FindTarget()
    {
        if (!TutorialStatus.ShowTutorials || UIController.Current is not { } hub) return null;
        var isSpeakerWaiting = false;
        foreach (var target in guide.AllTargets)
        {
            if (target.Element is null ? hub.isAnyPopupActive() || hub.IsDrawerOpen
                || TutorialUIController.IsMovingObject && !guide.AreaHighlight.ClickTargets.Any() : !target.CanBePointedAt) continue;
            // If the player can click anywhere to continue, the hand doesn't show a click. It only points at what the speaker is talking about.
            if (target.Element is TapOverlay && guide.InGameCloud.AsksToContinue)
            {
                if (guide.InGameCloud.MissedHint is { } hint) return new ClickTarget(hint);
                isSpeakerWaiting = true;
            }
            else return target.Motion == idle ? null : isSpeakerWaiting ? target with { Motion = point_down } : target;
        }
        return null;
    }

    void PointAt(ClickTarget? target)
    {
        var isSame = target is { Element: var element } && shownTarget is { } previousTarget && previousTarget.Element == element
            && (element is not null || Vector3.DistanceSquared(previousTarget.Position, target.Value.Position) < 1);
        shownTarget = target;
        if (isSame) return;
        hand?.Destroy();
        directionButton?.Destroy();
        hand = null;
        directionButton = null;
        hasClosedPanel = false;
        if (target is null) return;
        shownAt = Engine.Current.Clock.RealTime;
        // Deselect the element that was selected with the keyboard, so that Enter clicks where the hand points.
        if (guide.IsGuiding && Engine.Current.Ui.Focus is { IsVisible: true } focus) focus.HideRing();
        var newHand = hand = new PaintedElement("Pointing hand", Engine.Current.Ui.Toasts, Paint) { Size = new Vector2(Size), Pivot = Anchor.Middle };
        newHand.Animate(Durations.Appear, t => newHand.Alpha = t, channel: nameof(newHand.Alpha));
        UpdateHand();
    }

    void UpdateHand()
    {
        if (hand is not { IsDestroyed: false } visibleHand || shownTarget is not { } target) return;
        var ui = Engine.Current.Ui;
        var pose = target.Element is { } targetElement && target.Offset == default && GetDragDirection(target.Motion) == default ? GetPose(targetElement.Area)
            : ((Vector2 Tip, float Angle)?)null;
        var tip = target.Element is { } element ? element.Area.Centre + (pose?.Tip ?? target.Offset) : ui.WorldToCanvas(target.Position);
        var canvasSize = ui.CanvasSize;
        // The target may be off the screen. If it is a place on the map, it may also be behind a button.
        var isInView = tip == Vector2.Clamp(tip, new Vector2(10, target.Element is null ? 80 : 10), canvasSize - new Vector2(10))
            && (target.Element is not null || ui.FindElementAt(tip)?.IsWithin(ui.Hud) != true);
        visibleHand.Active = isInView;
        if (!isInView)
        {
            // Don't move the camera for a button of the interface, which is only out of view because it is still sliding in.
            if (target.Element?.IsWithin(ui.WorldLayer) != false && !MoveCameraOnce(target)) ShowDirection(tip, canvasSize);
        }
        else
        {
            // If a target on the map is near the edge of the screen, move the camera closer to it. Once the target has been well in view, leave
            // the camera to the player. A view that is still zooming doesn't count, because the target may not stay in it.
            if (IsOnMap(target) && tip != Vector2.Clamp(tip, new Vector2(170, 130), canvasSize - new Vector2(170, 150))) MoveCameraOnce(target);
            else if (!IsViewZooming) lastCameraTarget = ToCameraTarget(target);
            directionButton?.Destroy();
            directionButton = null;
            // Near the bottom or the right edge of the screen, the hand is turned inwards, so that it stays in view.
            visibleHand.Offset = tip;
            visibleHand.Angle = pose?.Angle ?? (tip.Y > canvasSize.Y - Size ? tip.X < canvasSize.X / 2 ? -150 : 150 : tip.X > canvasSize.X - Size ? 50 : 0);
            visibleHand.Active = target.Element is not null || FindPanelAt(tip) is null;
            visibleHand.Refresh();
        }
    }

    /// <summary>Whether the target moves with the map. A target in a panel doesn't count, because the panel stays within the screen.</summary>
    static bool IsOnMap(ClickTarget target) => target.Element is not { } element
        || element.IsWithin(Engine.Current.Ui.WorldLayer) && (UIController.Current?.ActiveHover is not { } panel || !element.IsWithin(panel.Holder));

    (Vector2 Tip, float Angle) GetPose(Rect area)
    {
        if (cachedPose.Area != area)
        {
            var (tip, angle) = OverlayPlacement.FindHandPose(area, Size);
            cachedPose = (area, tip, angle);
        }
        return (cachedPose.Tip, cachedPose.Angle);
    }

    static bool IsViewZooming => AreaMapController.Map?.engineController.MainCamera is { IsZooming: true };

    /// <summary>Moves the camera to the target, but only once. Returns whether the camera is moving or about to move.</summary>
    bool MoveCameraOnce(ClickTarget target)
    {
        const float MoveSeconds = 0.9f;
        var now = Engine.Current.Clock.RealTime;
        var cameraTarget = ToCameraTarget(target);
        if (lastCameraTarget == cameraTarget) return now < cameraMovesUntil;
        if (guide.Camera.IsMoving || IsViewZooming) return true;
        if (Engine.Current.Input.IsHeld(MouseButton.Left) || TutorialUIController.IsMovingObject) return false;
        lastCameraTarget = cameraTarget;
        cameraMovesUntil = now + MoveSeconds;
        AreaMapController.Map?.engineController.MainCamera?.GuideTo(GetGroundPosition(target), CameraSeconds);
        return true;
    }

    // The height doesn't count, because the hand points at a patient instead of the bed while a panel is open.
    (StepTag, Element?, Vector3) ToCameraTarget(ClickTarget target) =>
        (guide.currentStep?.StepTag ?? StepTag.None, target.Element, target.Element is null ? target.Position with { Y = 0 } : default);

    void ShowDirection(Vector2 target, Vector2 canvasSize)
    {
        const float ButtonSize = 76;
        // This leaves room for the goals, panels and buttons at the edges of the screen.
        var margin = new Vector2(400, 200);
        directionButton ??= new Button("Way there", Engine.Current.Ui.Hud, Theme.Orange) { IsRound = true, Icon = Symbols.Right, Clicked = MoveCameraToTarget }
            .Centre(Anchor.TopLeft, ButtonSize, ButtonSize);
        var middle = canvasSize / 2;
        var maxOffset = canvasSize / 2 - margin;
        var offset = target - middle;
        var scale = MathF.Min(maxOffset.X / MathF.Max(1, MathF.Abs(offset.X)), maxOffset.Y / MathF.Max(1, MathF.Abs(offset.Y)));
        var direction = Vector2.Normalize(offset);
        var position = middle + offset * scale;
        // An object that is being moved has its own buttons, which the arrow must not cover.
        if (UIController.Current?.ActiveHover is PlacementHover { Holder.Area: var buttons })
            while (buttons.Overlaps(Rect.CentredAt(position, ButtonSize + 16, ButtonSize + 16))
                && position == Vector2.Clamp(position, new Vector2(ButtonSize), canvasSize - new Vector2(ButtonSize)))
                position += direction * 4;
        // The arrow must not cover anything in another panel, so it is placed beside the panel, on the side with more room.
        else if (UIController.Current?.ActiveHover is { Holder.Area: var panel } && panel.Overlaps(Rect.CentredAt(position, ButtonSize + 16, ButtonSize + 16)))
            position.X = panel.Centre.X > middle.X ? panel.X - ButtonSize : panel.Right + ButtonSize;
        directionButton.Offset = position;
        directionButton.Angle = float.RadiansToDegrees(MathF.Atan2(direction.Y, direction.X));
        directionButton.VisualOffset = direction * 8 * MathF.Sin(Engine.Current.Clock.RealPhase * 5);
    }

    void MoveCameraToTarget()
    {
        if (shownTarget is { } target) MoveCameraTo(target);
    }

    internal static void MoveCameraTo(ClickTarget target) =>
        AreaMapController.Map?.engineController.MainCamera?.SmoothMoveToPoint(GetGroundPosition(target), CameraSeconds);

    static Vector3 GetGroundPosition(ClickTarget target) =>
        target.Element is { } element ? Engine.Current.World.Camera.PixelToGround(Engine.Current.Ui.ToPixels(element.Area.Centre))
        : target.Position with { Y = 0 };

    /// <summary>Returns the direction of a drag as a unit vector; zero if the hand doesn't show a drag.</summary>
    static Vector2 GetDragDirection(TutorialPointerAnimationType motion) => motion switch
    {
        swipe_down or swipe_blue or swipe_yellow => Vector2.UnitY,
        swipe_right or swipe_sideways1 or swipe_sideways2 or swipe_sideways3 or swipe_shop => Vector2.UnitX,
        swipe_diagonal => new(0.8f, 0.6f),
        _ => Vector2.Zero,
    };

    void Paint(Painter painter, Vector2 size)
    {
        var t = (float)((Engine.Current.Clock.RealTime - shownAt) % CycleSeconds / CycleSeconds);
        var drag = GetDragDirection(shownTarget?.Motion ?? tap) * DragDistance;
        var tip = size / 2;
        if (shownTarget?.Motion == point_down)
        {
            PaintGlove(painter, tip + new Vector2(6, 9) * (1 + MathF.Sin(t * MathF.Tau)), zoom: 1);
            return;
        }
        // The hand presses down and is lifted again. If it moves in between, this shows a drag, otherwise a click.
        var pressure = Math.Clamp(1 - MathF.Abs(t - 0.32f) / 0.14f, 0, 1);
        if (drag != Vector2.Zero)
        {
            pressure = t is > 0.2f and < 0.8f ? 1 : 0;
            var dragOffset = drag * Ease.InOut(Math.Clamp((t - 0.25f) / 0.5f, 0, 1));
            for (var i = 0; i < 5; i++) painter.Box(Rect.CentredAt(tip + dragOffset * i / 5, 10, 10),
                new BoxStyle(Colour.White.MultiplyOpacity(0.18f * i * pressure), Radius: 5));
            tip += dragOffset;
        }
        var ripple = (t - 0.34f) / 0.5f;
        if (drag == Vector2.Zero && ripple is > 0 and < 1)
            painter.Box(Rect.CentredAt(tip, 24 + 62 * ripple, 24 + 62 * ripple),
                new BoxStyle(Colour.Clear, Radius: 60, Border: 5 * (1 - ripple) + 1, Theme.Orange.Face.Top.MultiplyOpacity(1 - ripple)));
        var lift = new Vector2(10, 14) * (1 - pressure);
        PaintGlove(painter, tip + lift, zoom: 1 - 0.06f * pressure);
    }

    internal static void PaintGlove(Painter painter, Vector2 tip, float zoom) =>
        painter.Icon(glove, tip - fingertip, Size * zoom, outline: 3, Theme.TextColour, Theme.ShadowColour);
}
