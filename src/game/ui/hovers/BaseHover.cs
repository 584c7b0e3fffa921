using System.Numerics;

namespace Wendmoor.SimpleUI;

public enum HoverMode
{
    FollowGameObject = 0,
    /// <summary>At a point on the screen.</summary>
    StayAtPoint = 1,
    StayAtWorldPoint = 2,
}

/// <summary>
/// The base class of the panels that open next to an object on the map, one at a time. Subclasses override <see cref="Build"/> and
/// <see cref="ShowState"/> to define what they show. A room or machine opens its own panel with <c>OpenPanel&lt;TeaHover&gt;()</c>. Anything else
/// opens a panel like this:
/// <code>
/// var hover = UIController.get.Hover&lt;TeaHover&gt;();
/// hover.Initialize();
/// hover.Refresh();
/// hover.SetWorldPointHovering(trolley.Position);
/// </code>
/// </summary>
public abstract partial class BaseHover : Component, IDiamondTransactionMaker
{
    /// <summary>
    /// Shows a message that says why nothing more can be added, for example because the queue is full. If the player uses the keyboard, the panel
    /// also closes, because pressing Enter again would only repeat the message.
    /// </summary>
    public static void ShowLimitMessage(Toast message)
    {
        BaseGameState.Display.ShowMessage(message);
        if (Engine.Current.Ui.Focus.IsVisible) UIController.Current?.CloseActiveHover();
    }

    HoverMode mode = HoverMode.StayAtPoint;
    SceneObject? followedObject;
    Vector3 position;

    public Guid ID { get; private set; }

    /// <summary>
    /// The ID that the panel had when the player last tried to buy another place in the queue. <see cref="SpeedUpDiamondTransactionMakerID"/> is
    /// the ID from the last attempt to finish the work earlier.
    /// </summary>
    public Guid EnlargeDiamondTransactionMakerID { get; set; }
    public Guid SpeedUpDiamondTransactionMakerID { get; set; }

    /// <summary>
    /// This panel, as the seller of another slot in the queue. Its ID changes whenever the player switches between buying a slot and speeding
    /// something up, so that a second click can't confirm the wrong purchase.
    /// </summary>
    protected IDiamondTransactionMaker EnlargeTransaction => WithTransactionID(EnlargeDiamondTransactionMakerID, id => EnlargeDiamondTransactionMakerID = id);
    protected IDiamondTransactionMaker SpeedUpTransaction => WithTransactionID(SpeedUpDiamondTransactionMakerID, id => SpeedUpDiamondTransactionMakerID = id);

    BaseHover WithTransactionID(Guid lastID, Action<Guid> setLastID)
    {
        if (GetID() != lastID)
        {
            InitializeID();
            BaseGameState.isHoverOn = true;
            setLastID(GetID());
        }
        return this;
    }

    /// <summary>The object to which the panel belongs, such as a room or a machine. It is outlined while the panel is open.</summary>
    public RotatableObject? Owner { get; private set; }

    /// <summary>The element that contains the whole panel.</summary>
    public Element Holder => (Element)Object;

    public Element hoverFrame { get; protected set; } = null!;

    public bool IsOpen => UIController.Current?.ActiveHover == this;

    /// <summary>Creates a panel, which is closed at first.</summary>
    public static T Make<T>(Element layer) where T : BaseHover, new()
    {
        var hover = new T();
        var holder = new Element(typeof(T).Name, layer) { Active = false };
        holder.Add(hover);
        holder.Add(new Refresher(hover.Refresh));
        hover.hoverFrame = holder;
        hover.Build();
        return hover;
    }

    /// <summary>Called once to build the contents of the panel.</summary>
    protected virtual void Build() { }

    /// <inheritdoc cref="UIElement.ShowState"/>
    protected virtual void ShowState() { }

    /// <summary>
    /// Shows a change at once, although the panel would notice it a moment later anyway. This is only needed if the player has just caused the change,
    /// or if a button now sells something else, such as finishing the next item in a queue.
    /// </summary>
    public void Refresh()
    {
        if (IsOpen && !IsOwnerGone) ShowState();
    }

    /// <summary>Whether the object to which the panel belongs no longer exists. The panel then closes.</summary>
    protected virtual bool IsOwnerGone => Owner is { IsDestroyed: true };

    protected override void OnFrame()
    {
        if (IsOwnerGone) Close();
    }

    public virtual void InitializeID() => ID = IDiamondTransactionMaker.NewID();
    public virtual Guid GetID() => ID;
    public virtual void EraseID() => ID = Guid.Empty;

    /// <summary>Opens the panel for an object on the map.</summary>
    protected virtual void Initialize(RotatableObject owner)
    {
        if (Owner != owner) ReleaseOwner();
        Initialize();
        Owner = owner;
        owner.SetBorderActive(true);
    }

    internal void OpenOver(RotatableObject owner)
    {
        Initialize(owner);
        Refresh();
        owner.PlaceHover(this);
    }

    void ReleaseOwner()
    {
        var previousOwner = Owner;
        Owner = null;
        if (previousOwner.IsAlive()) previousOwner.SetBorderActive(false);
    }

    /// <summary>Opens the panel. The caller must place it afterwards.</summary>
    public virtual void Initialize()
    {
        InitializeID();
        // The elements may refer to the object to which the panel belonged before.
        ElementContents.ForgetAllWithin(Holder);
        Engine.Current.Ui.Focus.MapPanel = Holder;
        if (Object.Active) return;
        Engine.Current.Input.IgnoreNextDoubleClick();
        var hub = UIController.Current;
        if (hub is not null && hub.ActiveHover is { } other && other != this) hub.CloseActiveHover();
        Object.Active = hub is not { IsHidingActiveHover: true };
        hub?.AddActiveHover(this);
        Object.MoveAfterSiblings();
        hub?.SlideObjectivesOut();
        AreaMapController.Map?.HideTransformBorder();
        Holder.Animate(Durations.Appear, t => Holder.Zoom = 0.8f + 0.2f * t, Ease.OutBack, channel: nameof(Holder.Zoom));
        // Don't start at zero, because the tutorial can't point at anything that is invisible.
        Holder.Animate(Durations.Press * 2, t => Holder.Alpha = MathF.Max(t, 0.1f), channel: nameof(Holder.Alpha));
    }

    /// <summary>Nothing calls this method at the moment. It is meant for panels that adapt their frame to the length of a queue.</summary>
    public virtual void SetHoverFrame(int queueSize) { }

    public virtual void Close()
    {
        EraseID();
        Holder.FadeOut();
        var hub = UIController.Current;
        if (hub?.ActiveHover == this)
        {
            hub.RemoveActiveHover(this);
            // The second half of a double click must not reach whatever was under the panel. A drag, for example of the map, is never the first half, and
            // a double click beside the panel is meant for the map.
            var input = Engine.Current.Input;
            var wasPanelClicked = input.UsesKeyboard || Engine.Current.Ui.Pointer.PressBeganOnInterface;
            if (wasPanelClicked && !input.IsHeld(MouseButton.Left)) input.IgnoreNextDoubleClick();
        }
        hub?.RestoreObjectives();
        BaseGameState.isHoverOn = false;
        ReleaseOwner();
    }
}
