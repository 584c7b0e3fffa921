using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>
/// Makes the map accessible by keyboard. After the buttons, Tab and the arrow keys also go through the objects in view; Enter taps the focused
/// object, and L lifts it. For this purpose, invisible elements are placed over the objects while the keyboard is in use.
/// </summary>
public sealed class MapKeyboardNavigation : Component
{
    sealed class FocusTarget : Element
    {
        readonly Collider thing;
        readonly Vector3 offset;
        Vector3 lastPosition;

        public FocusTarget(Collider thing, Vector3 place, Element parent) : base(thing.Object.Name, parent)
        {
            this.thing = thing;
            offset = place - thing.Object.WorldPosition;
            Size = new Vector2(76);
            Pivot = Anchor.Middle;
            Follows = () => GroundPosition;
        }

        public Vector3 GroundPosition => lastPosition = IsPresent ? thing.Object.WorldPosition + offset : lastPosition;

        public bool IsPresent => thing.IsAlive() && thing.IsActiveAndEnabled;
        public RotatableSimpleController? Controller => IsPresent ? thing.Object.Get<RotatableSimpleController>() : null;

        public bool Matches(Collider other, Vector3 place) => thing == other && Vector3.DistanceSquared(GroundPosition, place) < 0.01f;
        public override bool TakesFocus => true;
        protected override void OnClicked() => Engine.Current.Input.Click(PixelOf(GroundPosition));
    }

    readonly List<FocusTarget> targets = [];

    static KeyboardNavigation Focus => Engine.Current.Ui.Focus;

    protected override void OnEnabled() => Focus.CollectingElements += CollectTargets;

    protected override void OnDisabled()
    {
        Focus.CollectingElements -= CollectTargets;
        KeepOnly(static _ => false);
    }

    protected override void OnFrame()
    {
        if (targets.Count == 0) return;
        if (!Focus.IsVisible) KeepOnly(static _ => false);
        else if (!targets.TrueForAll(static spot => spot.IsPresent)) KeepOnly(static spot => spot.IsPresent);
        if (Engine.Current.Input.WasPressed(Key.L) && Focus is { TakesKeys: true, Element: FocusTarget { Controller: { } controller } }) controller.Lift();
    }

    static Vector2 PixelOf(Vector3 place) => Engine.Current.World.Camera.WorldToPixel(place);

    void CollectTargets()
    {
        var ui = Engine.Current.Ui;
        var world = Engine.Current.World;
        // Animals are left out, because they would have moved on by the time the focus reached them.
        (Collider Thing, Vector3 Place)[] inView = AreaMapController.Map is not { Dragged: null } ? [] :
            [.. world.Colliders.Where(static thing => thing is not CapsuleCollider)
                .SelectMany(static thing => thing.Object.Components.OfType<IPointerTarget>().SelectMany(target => target.PlacesToTap(thing))
                    .Select(place => (thing, place)))
                .Where(IsInView)];
        // Keep the element that was focused before a panel opened, even if the panel covers it, so that the focus can return to it.
        KeepOnly(spot => spot.IsPresent && spot == Focus.LastOnMap || spot.IsAlive() && Array.Exists(inView, seen => spot.Matches(seen.Thing, seen.Place)));
        foreach (var (thing, place) in inView)
            if (!targets.Exists(spot => spot.Matches(thing, place))) targets.Add(new FocusTarget(thing, place, ui.World));

        bool IsInView((Collider Thing, Vector3 Place) seen) =>
            world.Camera.Screen.Sees(seen.Place, 0) && PixelOf(seen.Place) is var pixel && !ui.IsOverInterface(pixel)
            && world.Pick(pixel)?.Object == seen.Thing.Object;
    }

    void KeepOnly(Predicate<FocusTarget> stays)
    {
        foreach (var old in targets.Where(spot => !stays(spot)).ToArray())
        {
            targets.Remove(old);
            if (old.IsAlive()) old.Destroy();
        }
    }
}
