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

    /// <summary>Called after the player has released the button, if this object is still front-most under the pointer and the press wasn't
    /// interrupted.</summary>
    void PointerClicked(Vector2 pixel) { }

    /// <summary>
    /// Returns the points of the object that can be tapped with the keyboard. There are several if they have different effects, and none if the
    /// object doesn't respond to the keyboard.
    /// </summary>
    IEnumerable<Vector3> GetTapPoints(Collider collider) => [collider.TapPoint];
}

/// <summary>
/// Passes presses of the left button to the objects in the world, and also the drags and releases that follow. Presses on the interface are
/// ignored.
/// </summary>
sealed class WorldPointer(WorldScene world, Input input)
{
    enum PointerEvent { Pressed, Dragged, Released, Clicked }

    SceneObject? pressedObject;

    public void Step()
    {
        var pixel = input.PointerPosition;
        if (input.WasPressed(MouseButton.Left))
        {
            pressedObject = input.IsOverInterface(pixel) ? null : world.FindColliderAt(pixel)?.Object;
            NotifyTargets(PointerEvent.Pressed, pixel);
        }
        if (pressedObject is null) return;
        if (!input.WasReleased(MouseButton.Left))
        {
            if (input.IsHeld(MouseButton.Left)) NotifyTargets(PointerEvent.Dragged, pixel);
            else pressedObject = null;
            return;
        }
        NotifyTargets(PointerEvent.Released, pixel);
        if (pressedObject.IsAlive() && !input.WasInterrupted && !input.IsOverInterface(pixel)
            && world.FindColliderAt(pixel)?.Object == pressedObject) NotifyTargets(PointerEvent.Clicked, pixel);
        pressedObject = null;
    }

    void NotifyTargets(PointerEvent pointerEvent, Vector2 pixel)
    {
        if (!pressedObject.IsAlive()) return;
        var components = pressedObject.Components;
        // The list may change during this loop, because a component that responds may destroy itself, other components or the whole object.
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not IPointerTarget target || !components[i].IsActiveAndEnabled) continue;
            try
            {
                switch (pointerEvent)
                {
                    case PointerEvent.Pressed: target.PointerPressed(pixel); break;
                    case PointerEvent.Dragged: target.PointerDragged(pixel); break;
                    case PointerEvent.Released: target.PointerReleased(pixel); break;
                    case PointerEvent.Clicked: target.PointerClicked(pixel); break;
                }
            }
            catch (Exception exception)
            {
                Log.Error($"{target.GetType().Name} of \"{pressedObject.Name}\" failed when it was {pointerEvent.ToString().ToLowerInvariant()}", exception);
            }
        }
    }
}
