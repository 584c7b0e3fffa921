namespace Wendmoor.SimpleUI;

/// <summary>The interface of a scene, with its popups, panels and main screen. It creates each popup on first use, and knows which ones are open.</summary>
public abstract partial class BaseUIController : Component
{
    /// <summary>The scene's build menu.</summary>
    public IDrawer? drawer { get; internal set; }

    readonly Dictionary<Type, UIElement> popups = [];

    /// <summary>Open popups, the newest last.</summary>
    public List<UIElement> ActivePopUps { get; } = [];

    /// <summary>The open popups that need the dark background. The background is shown behind the last of them.</summary>
    public List<UIElement> ActivePopUpsWithFade { get; } = [];

    /// <summary>Returns the scene's popup of this type, which is created on first use.</summary>
    public T Popup<T>() where T : UIElement, new()
    {
        if (popups.GetValueOrDefault(typeof(T)) is not T { IsDestroyed: false } popup)
            popups[typeof(T)] = popup = UIElement.Make<T>(Engine.Current.Ui.Popups);
        return popup;
    }

    /// <summary>Returns the popup of this type if it has been created in this scene; otherwise null.</summary>
    public T? FindPopup<T>() where T : UIElement => popups.GetValueOrDefault(typeof(T)) as T;

    public LoadingPopUpController LoadingPopup { get; private set; } = null!;

    /// <summary>Covers the scene while the game fetches something that the player has asked for.</summary>
    public PreloaderView Preloader { get; private set; } = null!;

    /// <summary>Creates the parts of the interface that are always there.</summary>
    internal virtual void Build(Element holder)
    {
        Fade.Make(Engine.Current.Ui.Popups);
        holder.Add(new MessageController());
        LoadingPopup = holder.Add(new LoadingPopUpController());
        Preloader = holder.Add(new PreloaderView());
        holder.Add(new BackButtonController()).Overlays.Add(Preloader);
        BaseGameState.CelebrationBlockers.Add(IsCelebrationBlocked);
    }

    // An alert closes all other popups shortly before it opens. Celebrations must not begin in between.
    bool IsCelebrationBlocked() =>
        ActivePopUps.Exists(static popup => popup.BlocksCelebration) || FindPopup<AlertPopupController>() is { IsOpening: true };

    public bool isAnyPopupActive() => ActivePopUps.Count > 0;

    /// <summary>The popup that receives swipes and keys; null if no popup is open.</summary>
    public UIElement? TopPopUp => ActivePopUps.LastOrDefault();

    public void AddActivePopUp(UIElement popup, bool hasFade, bool preservesHovers)
    {
        if (ActivePopUps.Contains(popup)) return;
        ActivePopUps.Add(popup);
        InterruptDrags();
        if (hasFade) AddPopupFade(popup);
        if (!preservesHovers) CloseActiveHover();
        else if (ActivePopUps.Count == 1) HideActiveHover();
        Engine.Current.Ui.Focus.AddScope(popup.Screen);
    }

    public void AddPopupFade(UIElement popup)
    {
        ActivePopUpsWithFade.Remove(popup);
        ActivePopUpsWithFade.Add(popup);
        Fade.FadeIn(popup.Object.SiblingIndex);
        Fade.isClickable = popup.isFadeClickable;
    }

    public void RemoveActivePopUp(UIElement popup)
    {
        if (ActivePopUps.Remove(popup)) Engine.Current.Input.IgnoreNextDoubleClick();
        var index = ActivePopUpsWithFade.IndexOf(popup);
        if (index >= 0)
        {
            ActivePopUpsWithFade.RemoveAt(index);
            if (ActivePopUpsWithFade.Count == 0) Fade.FadeOut();
            if (index == ActivePopUpsWithFade.Count) MoveFadeBehind(index - 1);
        }
        if (IsHidingActiveHover && !isAnyPopupActive()) ShowActiveHover();
        Engine.Current.Ui.Focus.RemoveScope(popup.Screen);
    }

    void MoveFadeBehind(int index)
    {
        if (index < 0) { Fade.SetAsFirstSibling(); return; }
        var owner = ActivePopUpsWithFade[index];
        Fade.UpdateFadePosition(owner.Object.SiblingIndex);
        Fade.isClickable = owner.isFadeClickable;
    }

    /// <summary>Whether all popups are being closed. A popup that usually returns to an earlier one mustn't do so then.</summary>
    public bool IsClosingAllPopUps { get; private set; }

    /// <param name="ignoreUpdateRewardPopup">Whether popups that the player must see, such as alerts, stay open.</param>
    public void ExitAllPopUps(bool ignoreUpdateRewardPopup = false, UIElement? except = null)
    {
        Preloader.Exit();
        IsClosingAllPopUps = true;
        for (var i = ActivePopUps.Count - 1; i >= 0; i = Math.Min(i, ActivePopUps.Count) - 1)
            if (ActivePopUps[i] != except && ActivePopUps[i].ClosesOnExitAll(ignoreUpdateRewardPopup))
                Listeners.Notify(ActivePopUps[i].Exit, true, "the closing of all popups");
        IsClosingAllPopUps = false;
    }

    /// <summary>Called when the player taps the dark background. Closes the newest popup, unless one of the open popups prevents this.</summary>
    public virtual void FadeClicked()
    {
        if (ActivePopUps.Count == 0 || ActivePopUps.Exists(static popup => popup.BlocksFadeClicks)) return;
        ActivePopUps[^1].Exit();
    }
}
