namespace Wendmoor.SimpleUI;

/// <summary>
/// The base class of popups. Subclasses create their contents in <see cref="Build"/>, and usually fill them in an opening method of their
/// own. Other code gets the popup from the scene's <see cref="BaseUIController"/>, which creates it on first use:
/// <code>
/// public sealed class TeaPopUp : UIElement
/// {
///     Label question = null!;
///
///     protected override void Build()
///     {
///         var sheet = MakeFrame(460, 300, "TEA_TITLE");
///         question = new Label("Question", sheet) { Wraps = true }.Fill(30, 20, 30, 90);
///         new Button("Yes", sheet, Theme.Green) { Clicked = Drink }.WithTextKey("YES").Pin(Anchor.Bottom, 200, 56, y: -16);
///     }
///
///     public void Open(TeaTrolley trolley)
///     {
///         question.Text = Texts.Get("TEA_QUESTION", trolley.Cups);
///         Show();
///     }
/// }
/// // UIController.get.Popup&lt;TeaPopUp&gt;().Open(trolley);
/// </code>
/// </summary>
public abstract partial class UIElement : AnimatorMonitor, IDiamondTransactionMaker
{
    bool isInitialized;

    /// <summary>An ID that changes each time the popup opens, so that purchases from different openings can be told apart.</summary>
    public Guid PopupOpenID { get; private set; }

    public virtual UIElementType uiElementType => UIElementType.defaultType;

    public event EventHandler? uiElementOpened, uiElementClosed;

    /// <summary>Whether the popup is open. It is false after the popup has been destroyed, so that a response that arrives later has no effect.</summary>
    public virtual bool IsVisible { get => field && !IsDestroyed; protected set; }

    /// <summary>Whether the popup keeps its position among its siblings while it is hidden, instead of moving behind them.</summary>
    public bool keepHeirarchyPosition { get; set; }

    /// <summary>Whether the popup's object is switched off automatically when the popup has disappeared.</summary>
    public bool disableOnEnd { get; init; } = true;

    /// <summary>Whether the popup can't be closed.</summary>
    public bool isBlockedGame { get; set; }

    /// <summary>Whether a tap beside the popup can close it.</summary>
    public bool isFadeClickable { get; set; } = true;

    /// <summary>The element that covers the whole screen and contains the popup.</summary>
    public Element Screen => (Element)Object;

    /// <summary>Makes a popup in a layer, hidden until it is opened.</summary>
    public static T Make<T>(Element layer) where T : UIElement, new()
    {
        var screen = new Element(typeof(T).Name, layer) { Active = false }.Fill();
        var popup = screen.Add(new T());
        popup.Build();
        screen.Add(new Refresher(() => { if (popup.IsVisible) popup.ShowState(); }));
        screen.Add(PopupAnimator.Make(screen, () => popup.frame ?? screen));
        return popup;
    }

    /// <summary>Called once to build the contents of the popup.</summary>
    protected virtual void Build() { }

    // The popup's object may become active before the popup opens, for example when its data is set. This doesn't count as opening the popup.
    protected override void OnStarted() => Initialize(setVisible: false);

    public void Initialize(bool setVisible)
    {
        if (isInitialized) return;
        isInitialized = true;
        IsVisible = setVisible;
        if (disableOnEnd) OnFinishedAnimating += DisableOnEnd;
    }

    public bool IsOpen() => IsVisible;
    public bool IsClosed() => !IsVisible;

    /// <summary>Returns whether the popup is fully open and no longer moving.</summary>
    public bool isStopVisibleAnim() => IsVisible && !IsAnimating;

    public virtual void InitializeID() => PopupOpenID = IDiamondTransactionMaker.NewID();
    public virtual Guid GetID() => PopupOpenID;
    public virtual void EraseID() => PopupOpenID = Guid.Empty;

    /// <summary>Whether this popup closes when all popups are closed at once.</summary>
    /// <param name="keepsImportantPopups">Whether popups that the player must see stay open.</param>
    public virtual bool ClosesOnExitAll(bool keepsImportantPopups) => true;

    /// <summary>Reopens the popup as it was, if the celebration of a new level has closed it. Null if the popup doesn't have to be reopened.</summary>
    public virtual Action? ReopenAction => null;

    /// <summary>Whether the celebration of a new level waits until this popup has closed.</summary>
    public virtual bool BlocksCelebration => false;

    /// <summary>Whether the popup covers the map until the player answers. Automated plays don't wait for such a popup to close.</summary>
    public virtual bool AwaitsAnswer => false;

    /// <summary>Whether taps beside popups are ignored while this popup is open.</summary>
    public virtual bool BlocksFadeClicks => false;

    /// <summary>
    /// Whether the popup may open while the player is busy with something else, for example because an answer has arrived. Such a popup always
    /// gives the player time to notice it.
    /// </summary>
    protected virtual bool MayInterruptPlayer => false;

    /// <summary>
    /// Shows everything that can change while this popup or panel is open. This is called when it opens and several times a second after that, so
    /// nobody has to report changes. Change the existing elements, because the player may be pressing or dragging one of them. To replace elements,
    /// use <see cref="ElementContents.ShowContents"/>.
    /// </summary>
    protected virtual void ShowState() { }

    /// <summary>Called when the player presses Escape to close this popup.</summary>
    public virtual void OnBackKey() => Exit();

    /// <summary>The popup's main button, which Enter and Space press. If it is null, pressing one of these keys shows the focus ring instead.</summary>
    public virtual Button? MainButton => null;
}
