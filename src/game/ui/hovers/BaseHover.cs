using System.Numerics;

namespace Wendmoor.SimpleUI;

public enum HoverMode
{
    /// <summary>Over a thing, wherever it goes.</summary>
    FollowGameObject = 0,
    /// <summary>At a place of the screen.</summary>
    StayAtPoint = 1,
    /// <summary>Over a place of the map.</summary>
    StayAtWorldPoint = 2,
}

/// <summary>
/// The base of the panels over a tapped thing on the map, one of which is open at a time. A kind says what it shows in
/// <see cref="Build"/> and <see cref="ShowOwner"/>. A room or machine opens its own with <c>OpenPanel&lt;TeaHover&gt;()</c>; for anything else:
/// <code>
/// var hover = UIController.get.Hover&lt;TeaHover&gt;();
/// hover.Initialize();
/// hover.SetWorldPointHovering(trolley.Position);
/// </code>
/// </summary>
public abstract partial class BaseHover : Component, IDiamondTransactionMaker
{
    /// <summary>Nothing more can be done in the open panel. Whoever plays by keys goes back to the map: each further Enter would only say it again.</summary>
    public static void SayFull(Toast why)
    {
        BaseGameState.Display.Say(why);
        if (Engine.Current.Ui.Focus.IsVisible) UIController.Current?.CloseActiveHover();
    }

    HoverMode mode = HoverMode.StayAtPoint;
    SceneObject? tr;
    Vector3 position;

    public Guid ID { get; private set; }

    /// <summary>Tell apart what its buttons spend diamonds on.</summary>
    public Guid EnlargeDiamondTransactionMakerID { get; set; }
    public Guid SpeedUpDiamondTransactionMakerID { get; set; }

    /// <summary>Who asks when the player wants a further place or less time. Taps for one of them confirm one another, taps for both never.</summary>
    protected IDiamondTransactionMaker Enlarging => Ask(EnlargeDiamondTransactionMakerID, id => EnlargeDiamondTransactionMakerID = id);
    protected IDiamondTransactionMaker SpeedingUp => Ask(SpeedUpDiamondTransactionMakerID, id => SpeedUpDiamondTransactionMakerID = id);

    BaseHover Ask(Guid last, Action<Guid> remember)
    {
        if (GetID() != last)
        {
            InitializeID();
            BaseGameState.isHoverOn = true;
            remember(GetID());
        }
        return this;
    }

    /// <summary>The room or machine that it belongs to, outlined as long as it is open.</summary>
    public RotatableObject? Owner { get; private set; }

    /// <summary>The whole panel, which hangs over its target.</summary>
    public Element Holder => (Element)Object;

    /// <summary>The visible frame, kept within the screen.</summary>
    public Element hoverFrame { get; protected set; } = null!;

    public bool IsOpen => UIController.Current?.ActiveHover == this;

    /// <summary>Makes a hover, closed.</summary>
    public static T Make<T>(Element layer) where T : BaseHover, new()
    {
        var hover = new T();
        var holder = new Element(typeof(T).Name, layer) { Active = false };
        holder.Add(hover);
        hover.hoverFrame = holder;
        hover.Build();
        return hover;
    }

    /// <summary>Puts together what the hover shows; called once.</summary>
    protected virtual void Build() { }

    /// <summary>Shows what its <see cref="Owner"/> has now; called whenever that opens it.</summary>
    protected virtual void ShowOwner() { }

    public virtual void InitializeID() => ID = IDiamondTransactionMaker.NewID();
    public virtual Guid GetID() => ID;
    public virtual void EraseID() => ID = Guid.Empty;

    /// <summary>Opens the hover for something on the map.</summary>
    protected virtual void Initialize(RotatableObject owner)
    {
        if (Owner != owner) LeaveOwner();
        Initialize();
        Owner = owner;
        owner.SetBorderActive(true);
    }

    internal void OpenOver(RotatableObject owner)
    {
        Initialize(owner);
        ShowOwner();
        owner.Place(this);
    }

    void LeaveOwner()
    {
        var left = Owner;
        Owner = null;
        if (left.IsAlive()) left.SetBorderActive(false);
    }

    /// <summary>Opens the hover; a placing call follows.</summary>
    public virtual void Initialize()
    {
        InitializeID();
        Engine.Current.Ui.Focus.Start = Holder;
        if (Object.Active) return;
        Engine.Current.Input.Spend();
        var hub = UIController.Current;
        if (hub is not null && hub.ActiveHover is { } other && other != this) hub.CloseActiveHover();
        Object.Active = hub is not { IsHidingActiveHover: true };
        hub?.AddActiveHover(this);
        Object.SetAsLast();
        hub?.SlideObjectivesOut();
        AreaMapController.Map?.HideTransformBorder();
        Holder.Animate(Pace.Appear, t => Holder.Zoom = 0.8f + 0.2f * t, Ease.Pop, channel: nameof(Holder.Zoom));
        // There from the first step: whoever leads the player to what is in it would otherwise point beside it for a moment.
        Holder.Animate(Pace.Press * 2, t => Holder.Alpha = MathF.Max(t, 0.1f), channel: nameof(Holder.Alpha));
    }

    /// <summary>For hovers with queues, whose frame is as long as the queue.</summary>
    public virtual void SetHoverFrame(int queueSize) { }

    public virtual void Close()
    {
        EraseID();
        Holder.FadeAway();
        var hub = UIController.Current;
        if (hub?.ActiveHover == this) hub.RemoveActiveHover(this);
        hub?.ReturnObjectives();
        BaseGameState.isHoverOn = false;
        LeaveOwner();
    }
}
