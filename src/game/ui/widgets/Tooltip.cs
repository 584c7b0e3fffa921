using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>
/// A small panel that is shown beside the pointer while the player presses an element. After a quick tap, it stays for a few seconds or until the
/// next tap, so that there is time to read it. If the tap has pressed a button or opened something, the tooltip disappears at once.
/// </summary>
public class Tooltip : Component
{
    const float Distance = 16, Margin = 8, TapSeconds = 0.4f, ReadingSeconds = 5;

    Vector2 tapPosition;
    float shownSeconds;
    (UIElement? Popup, BaseHover? Panel) initialScreens;
    bool isPinned, isOnButton;

    protected Element Panel => (Element)Object;

    protected override void OnEnabled() => Engine.Current.Ui.PositionsUpdating += FollowPointer;
    protected override void OnDisabled() => Engine.Current.Ui.PositionsUpdating -= FollowPointer;

    static (UIElement?, BaseHover?) CurrentScreens => (UIController.Current?.TopPopUp, UIController.Current?.ActiveHover);

    protected override void OnFrame()
    {
        var input = Engine.Current.Input;
        var isHeld = input.IsHeld(MouseButton.Left) || input.Touches.Count > 0;
        shownSeconds += Engine.Current.Clock.RealDelta;
        if (isPinned ? isHeld || shownSeconds > ReadingSeconds || initialScreens != CurrentScreens : !isHeld && !IsTap) Close();
        else isPinned = !isHeld;
    }

    bool IsTap =>
        !isOnButton && shownSeconds < TapSeconds && Vector2.Distance(Engine.Current.Ui.Pointer.Position, tapPosition) < Distance
        && initialScreens == CurrentScreens;

    void FollowPointer()
    {
        if (!isPinned) SetPosition();
    }

    /// <summary>An element that the tooltip shouldn't cover, if there is room beside it; null if the tooltip may cover everything.</summary>
    protected Element? AvoidedElement { get; set; }

    protected void ShowAtPointer()
    {
        tapPosition = Engine.Current.Ui.Pointer.Position;
        shownSeconds = 0;
        initialScreens = CurrentScreens;
        isPinned = false;
        isOnButton = Engine.Current.Ui.Pointer.PressedElement is Button { Clicked: not null };
        Panel.Active = true;
        Panel.MoveAfterSiblings();
        SetPosition();
        Panel.Animate(Durations.Press * 2, t => Panel.Alpha = t, channel: nameof(Element.Alpha));
        ClickSound.Play();
    }

    public void SetPosition()
    {
        var ui = Engine.Current.Ui;
        var pointer = ui.Pointer.Position;
        var size = Panel.Area.Size;
        Panel.Offset = new Vector2(
            pointer.X - size.X - Distance < Margin ? pointer.X + Distance : pointer.X - size.X - Distance,
            pointer.Y - size.Y - Distance < Margin ? pointer.Y + Distance : pointer.Y - size.Y - Distance);
        if (AvoidedElement is not { } panel || !panel.IsAlive()) return;
        var left = panel.Area.X - size.X - Margin;
        var right = panel.Area.Right + Margin;
        if (left >= Margin) Panel.Offset = Panel.Offset with { X = MathF.Min(Panel.Offset.X, left) };
        else if (right + size.X <= ui.Tooltips.Area.Right - Margin) Panel.Offset = Panel.Offset with { X = MathF.Max(Panel.Offset.X, right) };
        // If the tooltip now covers the bar with the player's level or is too close to it, it moves below the bar.
        if (UIController.Current?.MainScreen.LevelBar is { Active: true, Area: var level } && Panel.Offset.X < level.Right
            && Panel.Offset.Y < level.Bottom + Margin)
            Panel.Offset = Panel.Offset with { Y = level.Bottom + Margin };
    }

    public void Close() => Panel.FadeOut(Durations.Press * 2);
    public void HideTooltip() => Close();
}
