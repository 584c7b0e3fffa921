using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>
/// Something on the map that the player doesn't place and that responds to a tap, such as the reception, the pharmacy or the campfire. Each
/// subclass decides what the tap does.
/// </summary>
public abstract class SuperObject : Component
{
    protected static bool visitingMode => VisitingController.Visiting;

    public int actualLevel { get; protected set; }

    /// <summary>Whether the object has been opened, for example after its renovation. Always false unless a subclass overrides this.</summary>
    public virtual bool IsOpened => false;

    public virtual void Clicked() => OnClick();

    protected abstract void OnClick();

    /// <summary>
    /// Returns the points on the object that can be tapped with the keyboard. The default is its middle. Override this if different parts of the
    /// object react differently, and return no points while the object ignores taps.
    /// </summary>
    public virtual IEnumerable<Vector3> GetTapPoints(Vector3 middle) => [middle];

    /// <summary>
    /// Sets the object's level. This base version only raises an event if the level goes up; subclasses with levels also store and show the
    /// level.
    /// </summary>
    public virtual void SetLevel(int lvl, bool showParticles)
    {
        if (lvl > actualLevel) NotificationCenter.Instance.StaticObjectUpgraded.Invoke(new StaticObjectUpgradedEventArgs());
    }

    public virtual void IsoDestroy() { }

    /// <summary>
    /// Shows a round button with an icon above the object. Clicking the button has the same effect as tapping the object. Returns null if there
    /// is no main screen. The caller has to remove the button.
    /// </summary>
    /// <param name="offset">The position of the button, relative to the middle of the object's footprint.</param>
    protected Button? CreateSignButton(string name, ButtonColours colours, IconArt icon, Vector3 offset, float size)
    {
        if (UIController.Current is null) return null;
        var sign = new Button(name, Engine.Current.Ui.WorldLayer, colours)
        {
            IsRound = true, Icon = icon, IconSize = size * 0.66f, Size = new Vector2(size), Pivot = Anchor.Bottom, Clicked = Clicked,
            FollowedPoint = () => Object.WorldPosition + offset,
        };
        sign.SiblingIndex = 0;
        sign.Animate(Durations.Appear, t => sign.Zoom = t, Ease.OutBack, channel: nameof(sign.Zoom));
        return sign;
    }
}

/// <summary>An object that ignores taps while another player's hospital is shown.</summary>
public abstract class SuperObjectWithVisiting : SuperObject
{
    public override void Clicked()
    {
        if (!visitingMode) OnClick();
    }

    public override IEnumerable<Vector3> GetTapPoints(Vector3 middle) => visitingMode ? [] : base.GetTapPoints(middle);
}

/// <summary>
/// Handles presses on an object that the player doesn't place. It passes taps on to the object's <see cref="SuperObject"/> component, if there is
/// one, and usually makes the object bounce.
/// </summary>
public sealed class SpecialObjectController : Component, IPointerTarget
{
    const float MaxTapDistance = 10;

    Vector2 firstMousePos;
    Routine? bounce;

    static readonly ParticleStyle Splash = new()
    {
        Burst = 12, Shape = ParticleShape.Bubble, Lifetime = new(0.3f, 0.7f), Speed = new(0.8f, 1.8f), Spread = 0.7f, SpawnRadius = 0.25f, Gravity = 4,
        Size = new(0.08f, 0.18f),
        Colours = [Palette.White, Palette.Cream], IsInFront = true,
    };

    /// <summary>
    /// Whether the object is flat, such as the lake or a helipad. Flat objects don't bounce when they are tapped. Instead, particles fly up from
    /// the tapped point.
    /// </summary>
    public bool IsFlat { get; init; }

    void IPointerTarget.PointerPressed(Vector2 pixel)
    {
        firstMousePos = pixel;
        AreaMapController.Map?.HideTransformBorder();
    }

    void IPointerTarget.PointerReleased(Vector2 pixel)
    {
        if (Engine.Current.Input.WasInterrupted || Engine.Current.Ui.IsOverInterface(pixel)) return;
        // If the player is carrying an object, the click is meant for it.
        if (AreaMapController.Map is { DraggedObject: not null }) return;
        SoundsController.Instance.RunWithSound(() =>
        {
            if (Vector2.Distance(firstMousePos, pixel) < MaxTapDistance) Tap();
        }, SoundsController.Instance.PlayButtonClick2);
        if (bounce is { IsRunning: true } || !Object.IsAlive()) return;
        if (IsFlat)
            new SceneObject("splash", Object.Parent) { Position = Engine.Current.World.ScreenToGround(pixel) }.Add(new Particles(Splash) { DestroysObject = true });
        else bounce = Bounce.Play(Object);
    }

    IEnumerable<Vector3> IPointerTarget.GetTapPoints(Collider body) => Get<SuperObject>()?.GetTapPoints(body.TapPoint) ?? [];

    void Tap()
    {
        try { Get<SuperObject>()?.Clicked(); }
        catch (Exception exception) { Log.Error($"Something wrong with clicking in specialObjectController: \"{Object.Name}\"", exception); }
    }
}
