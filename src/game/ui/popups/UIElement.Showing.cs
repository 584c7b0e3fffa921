namespace Wendmoor.SimpleUI;

public abstract partial class UIElement
{
    /// <summary>
    /// Both values are in seconds. A popup that opens within <c>MaxResponseDelay</c> after a press counts as the response to that press. Any
    /// other popup ignores presses for <c>UnexpectedPopupDelay</c>, because the player may have been about to click something else. So does every
    /// popup for which <see cref="MayInterruptPlayer"/> is true.
    /// </summary>
    const float MaxResponseDelay = 1, UnexpectedPopupDelay = 0.7f;

    /// <summary>Opens the popup, by default over a dark background.</summary>
    public void Show(bool isFadeIn = true, bool preservesHovers = false, Action? whenDone = null) =>
        Routines.Run(Open(isFadeIn, preservesHovers, whenDone), realTime: true);

    /// <summary>Returns the routine that opens the popup in the next frame.</summary>
    /// <param name="preservesHovers">Whether to hide an open panel over the map until all popups have closed, instead of closing the panel.</param>
    public virtual IEnumerator<float> Open(bool isFadeIn, bool preservesHovers, Action? whenDone = null)
    {
        yield return Routines.NextFrame;
        if (IsDestroyed) yield break;
        InitializeID();
        var hub = UIController.Current;
        hub?.HideDrawersAndObjectives();
        Object.MoveAfterSiblings();
        try { SetVisible(true); }
        catch (Exception exception) { Log.Warning($"UI element - something went wrong when setinng it visible: {exception}"); }
        hub?.AddActivePopUp(this, isFadeIn, preservesHovers);
        AreaMapController.Map?.HideTransformBorder();
        try { whenDone?.Invoke(); }
        catch (Exception exception) when (frame?.Find("Close") is null && !Content.MustEndProgram(exception))
        {
            // The popup's own buttons may not work now, and without a close button the player may be unable to close it.
            Log.Error($"{GetType().Name} could not be filled and is closed again", exception);
            Exit();
        }
    }

    /// <summary>Whether more than one popup is open. The others stay open when this one closes, so the main screen must stay hidden.</summary>
    protected static bool IsOverOtherPopups => UIController.Current is { ActivePopUps.Count: > 1 };

    /// <param name="hidePopupWithShowMainUI">Whether the main screen is shown again, as is usual when the player closes a popup.</param>
    public virtual void Exit(bool hidePopupWithShowMainUI = true)
    {
        EraseID();
        if (isBlockedGame) return;
        if (hidePopupWithShowMainUI) HospitalUIPrefabController.Instance?.ShowMainUI();
        SetVisible(false);
        var hub = UIController.Current;
        hub?.RemoveActivePopUp(this);
        hub?.RestoreObjectives();
    }

    public virtual void SetVisible(bool visible)
    {
        if (!visible) ClickSound.Play();
        if (IsVisible == visible) return;
        if (visible)
        {
            Object.Active = true;
            Initialize(setVisible: true);
        }
        IsVisible = visible;
        // The popup ignores presses while it opens or closes.
        var isResponse = !MayInterruptPlayer && Engine.Current.Input.IdleSeconds < MaxResponseDelay;
        Screen.Animate(isResponse ? Durations.PopupIn : UnexpectedPopupDelay, t => Screen.IsInteractive = visible && t >= 1,
            channel: nameof(Screen.IsInteractive));
        Get<Animator>()?.SetBool(PopupAnimator.IsVisibleParameter, visible);
        CheckForAnimation();
        if (visible)
        {
            InvokeOnUIElementOpen(uiElementType);
            UIElementOpenedInvoke(this, EventArgs.Empty);
        }
        else
        {
            InvokeOnUIElementExit(uiElementType);
            UIElementClosedInvoke(this, EventArgs.Empty);
        }
    }

    public virtual void ToggleVisible()
    {
        ClickSound.Play();
        SetVisible(!IsVisible);
    }

    public virtual void DisableOnEnd()
    {
        if (IsVisible || IsAnimating) return;
        Object.Active = false;
        if (!keepHeirarchyPosition) Object.SiblingIndex = 0;
    }

    // Events for all popups -----------------------------------------------------------------------------------------------

    sealed class Handlers { public Action<UIElementType>? Open, Exit; }
    static readonly PerRun<Handlers> handlers = new(() => new());

    /// <summary>Raised when a popup or drawer has been shown, unless its type is "ignore". Subscribers must remove their handlers.</summary>
    public static event Action<UIElementType> onUIElementOpen { add => handlers.Value.Open += value; remove => handlers.Value.Open -= value; }
    public static event Action<UIElementType> onUIElementExit { add => handlers.Value.Exit += value; remove => handlers.Value.Exit -= value; }

    public void UIElementOpenedInvoke(object sender, EventArgs e) => Raise(uiElementOpened, sender, e);
    public void UIElementClosedInvoke(object sender, EventArgs e) => Raise(uiElementClosed, sender, e);

    public static void InvokeOnUIElementOpen(UIElementType type) => Raise(handlers.Value.Open, type);
    public static void InvokeOnUIElementExit(UIElementType type) => Raise(handlers.Value.Exit, type);

    static void Raise(Action<UIElementType>? listeners, UIElementType type)
    {
        if (type == UIElementType.ignore || !Enum.IsDefined(type)) return;
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            try { listener(type); }
            catch (Exception exception) { Log.Warning($"Invalid uiElementType: {(int)type}: {exception}"); }
    }

    static void Raise(EventHandler? listeners, object sender, EventArgs e)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            try { listener(sender, e); }
            catch (Exception exception) { Log.Warning($"UIElement invoke is doing weird stuff: {exception}"); }
    }
}
