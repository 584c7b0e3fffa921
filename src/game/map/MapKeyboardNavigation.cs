using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>
/// Makes the map accessible by keyboard. Tab and the arrow keys also reach the objects in view, Enter taps the focused object, and L lifts it if
/// it can be moved. For this purpose, invisible elements are placed over the objects while the keyboard is in use.
/// </summary>
public sealed class MapKeyboardNavigation : Component
{
    sealed class FocusTarget : Element
    {
        readonly Collider collider;
        readonly Vector3 offset;
        Vector3 lastPosition;

        public FocusTarget(Collider collider, Vector3 position, Element parent) : base(collider.Object.Name, parent)
        {
            this.collider = collider;
            offset = position - collider.Object.WorldPosition;
            Size = new Vector2(76);
            Pivot = Anchor.Middle;
            FollowedPoint = () => GroundPosition;
        }

        public Vector3 GroundPosition => lastPosition = IsPresent ? collider.Object.WorldPosition + offset : lastPosition;

        public bool IsPresent => collider.IsAlive() && collider.IsActiveAndEnabled;
        public RotatableSimpleController? Controller => IsPresent ? collider.Object.Get<RotatableSimpleController>() : null;

        public bool Matches(Collider otherCollider, Vector3 position) => collider == otherCollider && Vector3.DistanceSquared(GroundPosition, position) < 0.01f;
        public override bool TakesFocus => true;
        protected override void OnClicked() => Engine.Current.Input.ClickAt(ToPixel(GroundPosition));
    }

    readonly List<FocusTarget> targets = [];

    static KeyboardNavigation Focus => Engine.Current.Ui.Focus;

    protected override void OnEnabled() => Focus.CollectingElements += CollectTargets;

    protected override void OnDisabled()
    {
        Focus.CollectingElements -= CollectTargets;
        RemoveTargetsUnless(static _ => false);
    }

    protected override void OnFrame()
    {
        if (targets.Count == 0) return;
        if (!Focus.IsVisible) RemoveTargetsUnless(static _ => false);
        else if (!targets.TrueForAll(static focusTarget => focusTarget.IsPresent)) RemoveTargetsUnless(static focusTarget => focusTarget.IsPresent);
        if (Engine.Current.Input.WasPressed(Key.L) && Focus is { TakesKeys: true, Element: FocusTarget { Controller: { } controller } }) controller.Lift();
    }

    static Vector2 ToPixel(Vector3 position) => Engine.Current.World.Camera.WorldToPixel(position);

    void CollectTargets()
    {
        var ui = Engine.Current.Ui;
        var world = Engine.Current.World;
        // Animals are left out, because they would have moved on by the time the focus reached them.
        (Collider Collider, Vector3 Position)[] candidates = AreaMapController.Map is not { DraggedObject: null } ? [] :
            [.. world.Colliders.Where(static collider => collider is not CapsuleCollider)
                .SelectMany(static collider => collider.Object.Components.OfType<IPointerTarget>().SelectMany(target => target.GetTapPoints(collider))
                    .Select(position => (collider, position)))
                .Where(IsInView)];
        // Keep the element that was focused before a panel opened, even if the panel covers it, so that the focus can return to it.
        RemoveTargetsUnless(focusTarget => focusTarget.IsPresent && focusTarget == Focus.LastMapElement || focusTarget.IsAlive()
            && Array.Exists(candidates, candidate => focusTarget.Matches(candidate.Collider, candidate.Position)));
        foreach (var (collider, position) in candidates)
            if (!targets.Exists(focusTarget => focusTarget.Matches(collider, position))) targets.Add(new FocusTarget(collider, position, ui.WorldLayer));

        bool IsInView((Collider Collider, Vector3 Position) candidate) =>
            world.Camera.View.Intersects(candidate.Position, radius: 0) && ToPixel(candidate.Position) is var pixel && !ui.IsOverInterface(pixel)
            && world.FindColliderAt(pixel)?.Object == candidate.Collider.Object;
    }

    void RemoveTargetsUnless(Predicate<FocusTarget> shouldKeep)
    {
        foreach (var target in targets.Where(focusTarget => !shouldKeep(focusTarget)).ToArray())
        {
            targets.Remove(target);
            if (target.IsAlive()) target.Destroy();
        }
    }
}
