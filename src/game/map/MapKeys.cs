using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>
/// Makes the map accessible by keyboard. After the buttons, Tab and the arrow keys also go through the objects in view; Enter taps the focused
/// object, and L lifts it. For this purpose, invisible elements are placed over the objects while the keyboard is in use.
/// </summary>
public sealed class MapKeys : Component
{
    sealed class Spot : Element
    {
        readonly Collider thing;
        readonly Vector3 aside;
        Vector3 last;

        public Spot(Collider thing, Vector3 place, Element parent) : base(thing.Object.Name, parent)
        {
            (this.thing, aside) = (thing, place - thing.Object.WorldPosition);
            (Size, Pivot, Follows) = (new Vector2(76), At.Middle, () => Ground);
        }

        public Vector3 Ground => last = Stands ? thing.Object.WorldPosition + aside : last;

        public bool Stands => thing.IsAlive() && thing.IsActiveAndEnabled;
        public RotatableSimpleController? Hand => Stands ? thing.Object.Get<RotatableSimpleController>() : null;

        public bool IsOn(Collider other, Vector3 place) => thing == other && Vector3.DistanceSquared(Ground, place) < 0.01f;
        public override bool TakesFocus => true;
        protected override void OnClicked() => Engine.Current.Input.Click(PixelOf(Ground));
    }

    readonly List<Spot> spots = [];

    static UiFocus Focus => Engine.Current.Ui.Focus;

    protected override void OnEnabled() => Focus.Reaching += Gather;

    protected override void OnDisabled()
    {
        Focus.Reaching -= Gather;
        Clear(static _ => false);
    }

    protected override void OnFrame()
    {
        if (spots.Count == 0) return;
        if (!Focus.IsVisible) Clear(static _ => false);
        else if (!spots.TrueForAll(static spot => spot.Stands)) Clear(static spot => spot.Stands);
        if (Engine.Current.Input.WasPressed(Key.L) && Focus is { TakesKeys: true, Element: Spot { Hand: { } hand } }) hand.Lift();
    }

    static Vector2 PixelOf(Vector3 place) => Engine.Current.World.Camera.PixelOf(place);

    void Gather()
    {
        var (ui, world) = (Engine.Current.Ui, Engine.Current.World);
        // Animals are left out, because they would have moved on by the time the focus reached them.
        (Collider Thing, Vector3 Place)[] inView = AreaMapController.Map is not { Dragged: null } ? [] :
            [.. world.Colliders.Where(static thing => thing is not CapsuleCollider)
                .SelectMany(static thing => thing.Object.Components.OfType<IPointerTarget>().SelectMany(target => target.PlacesToTap(thing))
                    .Select(place => (thing, place)))
                .Where(IsInView)];
        // Keep the element that was focused before a panel opened, even if the panel covers it, so that the focus can return to it.
        Clear(spot => spot.Stands && spot == Focus.LastOnMap || spot.IsAlive() && Array.Exists(inView, seen => spot.IsOn(seen.Thing, seen.Place)));
        foreach (var (thing, place) in inView)
            if (!spots.Exists(spot => spot.IsOn(thing, place))) spots.Add(new Spot(thing, place, ui.World));

        bool IsInView((Collider Thing, Vector3 Place) seen) =>
            world.Camera.Screen.Sees(seen.Place, 0) && PixelOf(seen.Place) is var pixel && !ui.IsOverInterface(pixel)
            && world.Pick(pixel)?.Object == seen.Thing.Object;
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
