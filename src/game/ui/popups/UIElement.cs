namespace Wendmoor.SimpleUI;

/// <summary>
/// The base of every popup. One that is new to you says what it shows in <see cref="Build"/>, fills it in an opening method of
/// its own, and is reached through the hub, which makes it at first use:
/// <code>
/// public sealed class TeaPopUp : UIElement
/// {
///     Label question = null!;
///
///     protected override void Build()
///     {
///         var sheet = MakeFrame(460, 300, "TEA_TITLE");
///         question = new Label("Question", sheet) { Wraps = true }.Fill(30, 20, 30, 90);
///         new Button("Yes", sheet, Theme.Green) { Clicked = Drink }.Says("YES").Pin(At.Bottom, 200, 56, y: -16);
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

    /// <summary>A new one for each opening, so that a purchase is known to come from the same opening as the one before.</summary>
    public Guid PopupOpenID { get; private set; }

    public virtual UIElementType uiElementType => UIElementType.defaultType;

    /// <summary>This popup came or went.</summary>
    public event EventHandler? uiElementOpened, uiElementClosed;

    public virtual bool IsVisible { get; protected set; }

    /// <summary>A hidden popup keeps its place among the others instead of going behind them.</summary>
    public bool keepHeirarchyPosition { get; set; }

    /// <summary>Switches its object off when it has gone.</summary>
    public bool disableOnEnd { get; init; } = true;

    /// <summary>While set nothing closes the popup.</summary>
    public bool isBlockedGame { get; set; }

    /// <summary>A tap beside the popup closes it.</summary>
    public bool isFadeClickable { get; set; } = true;

    /// <summary>The whole screen over which the popup lies.</summary>
    public Element Screen => (Element)Object;

    /// <summary>Makes a popup in a layer, hidden until it is opened.</summary>
    public static T Make<T>(Element layer) where T : UIElement, new()
    {
        var screen = new Element(typeof(T).Name, layer) { Active = false }.Fill();
        var popup = screen.Add(new T());
        popup.Build();
        screen.Add(PopupAnimator.Make(screen, () => popup.frame ?? screen));
        return popup;
    }

    /// <summary>Puts together what the popup shows; called once.</summary>
    protected virtual void Build() { }

    // Whoever fills a popup may switch its object on first; only opening shows it.
    protected override void OnStarted() => Initialize(false);

    public void Initialize(bool setVisible)
    {
        if (isInitialized) return;
        isInitialized = true;
        IsVisible = setVisible;
        if (disableOnEnd) OnFinishedAnimating += DisableOnEnd;
    }

    public bool IsOpen() => IsVisible;
    public bool IsClosed() => !IsVisible;

    /// <summary>Stands still, fully opened.</summary>
    public bool isStopVisibleAnim() => IsVisible && !IsAnimating;

    public virtual void InitializeID() => PopupOpenID = IDiamondTransactionMaker.NewID();
    public virtual Guid GetID() => PopupOpenID;
    public virtual void EraseID() => PopupOpenID = Guid.Empty;

    /// <summary>Whether it goes when all popups are closed at once.</summary>
    /// <param name="leavesNotices">What the player must see stays.</param>
    public virtual bool ClosesWithAll(bool leavesNotices) => true;

    /// <summary>Opens it again as it stood, for whoever was busy in it when a new level was celebrated. Null for what can wait until it is asked for.</summary>
    public virtual Action? ComesBack => null;

    /// <summary>A level that is reached while it is open is celebrated afterwards; that would otherwise close it.</summary>
    public virtual bool HoldsCelebration => false;

    /// <summary>Covers the map by itself until the player answers; a play goes on with that answer.</summary>
    public virtual bool AwaitsAnswer => false;

    /// <summary>While it is open, a tap on the fade closes nothing.</summary>
    public virtual bool KeepsFadeFromClosing => false;

    /// <summary>What the back key does to the popup while it is the topmost.</summary>
    public virtual void OnBackKey() => Exit(true);

    /// <summary>The one way on, which Enter and Space press as well; null where there is a choice, or something to pay.</summary>
    public virtual Button? OnlyWay => null;
}
