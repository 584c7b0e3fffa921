using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>
/// Something that has always stood on the map and answers a tap: the reception, the pharmacy, the campfire. Its own feature decides
/// what the tap does.
/// </summary>
public abstract class SuperObject : Component
{
    /// <summary>Another player's hospital is shown.</summary>
    protected static bool visitingMode => VisitingController.Visiting;

    public int actualLevel { get; protected set; }

    /// <summary>Whether it is in use already.</summary>
    public virtual bool IsOpened => false;

    public virtual void Clicked() => OnClick();

    protected abstract void OnClick();

    /// <summary>Tells of a rise; kinds with levels keep the level and show it.</summary>
    public virtual void SetLevel(int lvl, bool showParticles)
    {
        if (lvl > actualLevel) NotificationCenter.Instance.StaticObjectUpgraded.Invoke(new StaticObjectUpgradedEventArgs());
    }

    public virtual void IsoDestroy() { }
}

/// <summary>A fixed object that does nothing for visitors.</summary>
public abstract class SuperObjectWithVisiting : SuperObject
{
    public override void Clicked()
    {
        if (!visitingMode) OnClick();
    }
}

/// <summary>Makes the fixed object beside it touchable: tells a tap from a pan, and lets it bounce.</summary>
public sealed class SpecialObjectController : Component, IPointerTarget
{
    const float TapReach = 10;
    const int Click = 44;

    Vector2 firstMousePos;
    Routine? bounce;

    public bool Bounces { get; init; } = true;

    void IPointerTarget.PointerPressed(Vector2 pixel)
    {
        firstMousePos = pixel;
        AreaMapController.Map?.HideTransformBorder();
    }

    void IPointerTarget.PointerReleased(Vector2 pixel)
    {
        if (Engine.Current.Ui.IsOverInterface(pixel)) return;
        if (Vector2.Distance(firstMousePos, pixel) < TapReach)
        {
            try { Get<SuperObject>()?.Clicked(); }
            catch (Exception exception) { Log.Error($"Something wrong with clicking in specialObjectController: \"{Object.Name}\"", exception); }
        }
        if (bounce is { IsRunning: true } || !Object.IsAlive()) return;
        if (Bounces) bounce = Bounce.Play(Object);
        SoundsController.Instance.PlaySound(Click);
    }
}
