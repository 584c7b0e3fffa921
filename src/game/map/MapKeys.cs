using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>
/// Lets the keys reach the map: behind the buttons, Tab and the arrows also go through what stands in view, and Enter taps it. For that,
/// places without looks lie over the things, as long as the keys are used.
/// </summary>
public sealed class MapKeys : Component
{
    sealed class Spot : Element
    {
        readonly Collider thing;

        public Spot(Collider thing, Element parent) : base(thing.Object.Name, parent)
        {
            this.thing = thing;
            (Size, Pivot, Follows) = (new Vector2(76), At.Middle, () => thing.Middle);
        }

        public bool IsOn(Collider other) => thing == other;
        public override bool TakesFocus => true;
        protected override void OnClicked() => Engine.Current.Input.Click(PixelOf(thing));
    }

    readonly List<Spot> spots = [];

    protected override void OnEnabled() => Engine.Current.Ui.Focus.Reaching += Gather;

    protected override void OnDisabled()
    {
        Engine.Current.Ui.Focus.Reaching -= Gather;
        Clear(static _ => false);
    }

    protected override void OnFrame()
    {
        if (spots.Count > 0 && !Engine.Current.Ui.Focus.IsVisible) Clear(static _ => false);
    }

    static Vector2 PixelOf(Collider thing) => Engine.Current.World.Camera.PixelOf(thing.Middle);

    void Gather()
    {
        var (ui, world) = (Engine.Current.Ui, Engine.Current.World);
        var inView = AreaMapController.Map is { Dragged: null } ? world.Colliders.Where(IsInView).ToArray() : [];
        Clear(spot => Array.Exists(inView, spot.IsOn));
        foreach (var thing in inView)
            if (!spots.Exists(spot => spot.IsOn(thing))) spots.Add(new Spot(thing, ui.World));

        // People and animals walk on before one is there.
        bool IsInView(Collider thing) =>
            thing is not CapsuleCollider && thing.Object.Components.OfType<IPointerTarget>().Any() && world.Camera.Screen.Sees(thing.Middle, 0)
            && PixelOf(thing) is var pixel && !ui.IsOverInterface(pixel) && world.Pick(pixel)?.Object == thing.Object;
    }

    void Clear(Predicate<Spot> stays)
    {
        foreach (var old in spots.Where(spot => !stays(spot)).ToArray())
        {
            spots.Remove(old);
            if (old.IsAlive()) old.Destroy();
        }
    }
}
