using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>The dark background of popups. There is only one, and it is directly behind the newest open popup that needs it.</summary>
public sealed class Fade : Component
{
    sealed class Slot { public Fade? Fade; public bool IsClickable = true; }
    static readonly PerRun<Slot> slot = new(() => new());

    sealed class Background(Element layer) : Panel("Fade", layer, Theme.Darkness)
    {
        // The pointer must not become a hand over the whole screen, because some popups don't close when their background is tapped.
        protected override bool RespondsToPointer => false;
    }

    /// <summary>How far the pointer may move during a tap, in canvas units. Anything longer is a swipe.</summary>
    const float MaxTapMovement = 60;

    readonly Panel background;
    Vector2 pressPosition;

    /// <summary>The newest popup when the player pressed on the background; null if it didn't accept presses yet.</summary>
    UIElement? pressedPopUp;

    Fade(Panel background) => this.background = background;

    public static Fade? instance => slot.Value.Fade is { IsDestroyed: false } fade ? fade : null;

    /// <summary>If false, taps on the background are ignored.</summary>
    public static bool isClickable { get => slot.Value.IsClickable; set => slot.Value.IsClickable = value; }

    public static Fade Make(Element layer)
    {
        var background = new Background(layer) { Alpha = 0, BlocksPointer = false }.Fill(-2);
        var fade = slot.Value.Fade = background.Add(new Fade(background));
        fade.SetAsFirst();
        return fade;
    }

    /// <param name="index">The index of the popup among its siblings.</param>
    public static void FadeIn(int index)
    {
        instance?.FadingIn();
        UpdateFadePosition(index);
    }

    public static void FadeOut() => instance?.FadingOut();

    /// <summary>Puts the background directly behind the popup that has this index among its siblings.</summary>
    public static void UpdateFadePosition(int index)
    {
        if (instance is not { } fade) return;
        // Removing the background from its old position lowers the index of every sibling after it by one.
        var ownIndex = fade.background.SiblingIndex;
        fade.background.SiblingIndex = ownIndex < index ? index - 1 : index;
    }

    public static void SetAsFirstSibling() => instance?.SetAsFirst();
    public static void SetClickable(bool value) => isClickable = value;

    void SetAsFirst() => background.SiblingIndex = 0;

    void FadingIn()
    {
        background.BlocksPointer = true;
        background.PointerDown = HandlePress;
        background.PointerUp = HandleRelease;
        AnimateAlpha(1, Durations.FadeIn);
    }

    void FadingOut()
    {
        background.BlocksPointer = false;
        background.PointerDown = null;
        background.PointerUp = null;
        AnimateAlpha(0, Durations.FadeOut);
    }

    void AnimateAlpha(float alpha, float seconds)
    {
        var from = background.Alpha;
        background.Animate(seconds, t => background.Alpha = from + (alpha - from) * t, channel: nameof(background.Alpha));
    }

    void HandlePress(Vector2 at)
    {
        pressPosition = at;
        // Ignore the press if the popup doesn't accept presses yet. It may belong to a double click that opened the popup, or the player may have
        // meant something that the popup has just covered.
        pressedPopUp = !Engine.Current.Input.IsSecondPressHeld && UIController.Current?.TopPopUp is { Screen.IsInteractive: true } popup ? popup : null;
    }

    // Not every press is a tap. The player may have swiped across the popup, for example, or switched to another window.
    void HandleRelease(Vector2 at)
    {
        if (Vector2.Distance(at, pressPosition) < MaxTapMovement && !Engine.Current.Input.WasInterrupted) ButtonClick();
    }

    void ButtonClick()
    {
        if (isClickable && pressedPopUp is not null && UIController.Current is { } hub && hub.TopPopUp == pressedPopUp) hub.FadeClicked();
    }
}
