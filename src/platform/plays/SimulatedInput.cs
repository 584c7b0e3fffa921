using System.Numerics;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Platform.Plays;

/// <summary>The hand movements of simulated players. Each method yields the number of game steps to wait before it continues.</summary>
public static class SimulatedInput
{
    static Input Input => Engine.Current.Input;

    public static IEnumerable<int> Tap(Vector2 pixel)
    {
        Input.MovePointer(pixel);
        yield return 1;
        Input.Press(MouseButton.Left);
        yield return 2;
        Input.Release(MouseButton.Left);
        yield return 1;
    }

    public static IEnumerable<int> Drag(Vector2 from, Vector2 to)
    {
        Input.MovePointer(from);
        yield return 1;
        Input.Press(MouseButton.Left);
        for (var step = 1; step <= 10; step++)
        {
            Input.MovePointer(Vector2.Lerp(from, to, step / 10f));
            yield return 1;
        }
        Input.Release(MouseButton.Left);
        yield return 1;
    }

    public static IEnumerable<int> PressKey(Key key)
    {
        Input.Press(key);
        yield return 1;
        Input.Release(key);
        yield return 1;
    }
}
