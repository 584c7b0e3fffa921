using System.Numerics;

namespace Wendmoor.Platform.World;

/// <summary>
/// A component that responds to the pointer, on the same object as a <see cref="Collider"/>. After a press, it is also told when the button is
/// released, even if the pointer is somewhere else by then. Positions are in pixels from the top left.
/// </summary>
public interface IPointerTarget
{
    void PointerPressed(Vector2 pixel) { }

    /// <summary>Called in each step in which the button is held after a press on this object.</summary>
    void PointerDragged(Vector2 pixel) { }

    void PointerReleased(Vector2 pixel) { }

    /// <summary>Called after the release if the same object is still front-most under the pointer.</summary>
    void PointerClicked(Vector2 pixel) { }

    /// <summary>
    /// Returns the points of the object that can be tapped with the keyboard. There are several if they have different effects, and none if the
    /// object doesn't respond to the keyboard.
    /// </summary>
    /// <param name="body">The collider to tap on.</param>
    IEnumerable<Vector3> PlacesToTap(Collider body) => [body.TapPoint];
}

/// <summary>Passes presses of the left button to the objects in the world, except where the interface covers them.</summary>
sealed class WorldPointer(WorldScene world, Input input)
{
    enum Moment { Pressed, Dragged, Released, Clicked }

    SceneObject? pressed;

    public void Step()
    {
        var pixel = input.Pointer;
        if (input.WasPressed(MouseButton.Left))
        {
            pressed = input.IsOverInterface(pixel) ? null : world.Pick(pixel)?.Object;
            NotifyTargets(Moment.Pressed, pixel);
        }
        if (pressed is null) return;
        if (!input.WasReleased(MouseButton.Left))
        {
            if (input.IsHeld(MouseButton.Left)) NotifyTargets(Moment.Dragged, pixel);
            else pressed = null;
            return;
        }
        NotifyTargets(Moment.Released, pixel);
        if (pressed.IsAlive() && !input.WasInterrupted && !input.IsOverInterface(pixel)
            && world.Pick(pixel)?.Object == pressed) NotifyTargets(Moment.Clicked, pixel);
        pressed = null;
    }

    void NotifyTargets(Moment moment, Vector2 pixel)
    {
        if (!pressed.IsAlive()) return;
        var components = pressed.Components;
        // The list may change during this loop, because a component that responds may destroy itself, other components or the whole object.
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not IPointerTarget target || !components[i].IsActiveAndEnabled) continue;
            try
            {
                switch (moment)
                {
                    case Moment.Pressed: target.PointerPressed(pixel); break;
                    case Moment.Dragged: target.PointerDragged(pixel); break;
                    case Moment.Released: target.PointerReleased(pixel); break;
                    case Moment.Clicked: target.PointerClicked(pixel); break;
                }
            }
            catch (Exception exception)
            {
                Log.Error($"{target.GetType().Name} of \"{pressed.Name}\" failed when it was {moment.ToString().ToLowerInvariant()}", exception);
            }
        }
    }
}
