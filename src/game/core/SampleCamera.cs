using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.Core;

/// <summary>Pans with the held pointer and zooms with the wheel.</summary>
sealed class SampleCamera : Component
{
    Vector2? grip;
    float wantedSize = 7;

    static IsoCamera Camera => Engine.Current.World.Camera;

    protected override void OnEnabled() => Engine.Current.PictureBegins += Follow;
    protected override void OnDisabled() => Engine.Current.PictureBegins -= Follow;

    protected override void OnFrame()
    {
        var input = Engine.Current.Input;
        wantedSize = Math.Clamp(wantedSize * (1 - input.Wheel), 4, 14);
        if (input.WasPressed(MouseButton.Left)) grip = input.EdgePointer;
        if (input.WasReleased(MouseButton.Left)) grip = null;
    }

    void Follow(float seconds)
    {
        var change = wantedSize - Camera.Size;
        Camera.Size = MathF.Abs(change) < 0.02f ? wantedSize : Camera.Size + change * MathF.Min(1, seconds * 12);
        if (grip is not { } from) return;
        var pointer = Engine.Current.Input.Pointer;
        Camera.Target += Camera.GroundAt(from) - Camera.GroundAt(pointer);
        grip = pointer;
    }
}
