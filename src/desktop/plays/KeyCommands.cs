using System.Numerics;
using Wendmoor.Platform.Plays;
using Wendmoor.Platform.Ui;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Plays;

/// <summary>Selects elements and targets on the map with keys alone, like a player without a mouse. If this isn't possible, the play fails.</summary>
sealed class KeyCommands(Engine engine)
{
    const int MaxTabPresses = 150, MaxArrowPresses = 400;

    KeyboardNavigation Focus => engine.Ui.Focus;
    Element? ChosenElement => Focus.TakesKeys ? Focus.Element : null;

    public void AddTo(PlayVocabulary vocabulary) => vocabulary.AddCommand("reach", line => line.NextWord == "ui" ? ReachElement(line) : ReachMapTarget(line));

    /// <param name="steps">The number of steps for which an arrow key is held down while it moves the map. Other keys are released after one step.</param>
    IEnumerable<int> PressKey(Key key, int steps = 1)
    {
        engine.Input.Press(key);
        yield return 1;
        for (var held = 1; held < steps && Focus.CanArrowKeysMoveMap; held++) yield return 1;
        engine.Input.Release(key);
        yield return 1;
    }

    IEnumerable<int> ReachElement(PlayLine line)
    {
        line.ReadWord("a target");
        var path = line.ReadWord("an element");
        if (engine.Ui.FindAll(path).Count == 0) throw new PlayFailure($"there is no visible \"{path}\"");
        for (var tabPresses = 0; ChosenElement is not { } chosen || !engine.Ui.FindAll(path).Exists(wanted => chosen.IsWithin(wanted)); tabPresses++)
        {
            if (tabPresses == MaxTabPresses) throw new PlayFailure($"no key leads to \"{path}\"{PlayVocabulary.Current.ObstacleHint}");
            foreach (var pause in PressKey(Key.Tab)) yield return pause;
        }
    }

    IEnumerable<int> ReachMapTarget(PlayLine line)
    {
        var isObject = line.NextWord == "object";
        var targetPoint = PlayVocabulary.Current.FindTarget(line);
        var camera = engine.World.Camera;
        // The position on the screen is calculated again each time, because the view may still be moving.
        for (int arrowPresses = 0, tabPresses = 0; !HasArrived();)
        {
            var distance = (camera.WorldToPixel(targetPoint) - new Vector2(camera.Width, camera.Height) / 2) / new Vector2(camera.Width, camera.Height);
            var isInView = MathF.Abs(distance.X) < 0.3f && MathF.Abs(distance.Y) < 0.3f;
            if (isInView ? ++tabPresses > MaxTabPresses : ++arrowPresses > MaxArrowPresses) throw new PlayFailure($"no key leads to {targetPoint}{PlayVocabulary.Current.ObstacleHint}");
            var key = isInView ? ChosenElement is null ? Key.M : Key.Tab
                : MathF.Abs(distance.X) > MathF.Abs(distance.Y) ? distance.X > 0 ? Key.Right : Key.Left : distance.Y > 0 ? Key.Down : Key.Up;
            // While an arrow key is held, the view moves by roughly its own width in two seconds.
            foreach (var pause in PressKey(key, isInView ? 1 : Math.Clamp((int)(MathF.Max(MathF.Abs(distance.X), MathF.Abs(distance.Y)) * 45), 4, 45)))
                yield return pause;
        }

        bool HasArrived()
        {
            const float MaxDistance = 40;
            if (ChosenElement is not { } chosen || !chosen.IsWithin(engine.Ui.WorldLayer)) return false;
            var ringPosition = chosen.Area.Centre;
            var targetPixel = camera.WorldToPixel(targetPoint);
            return Vector2.Distance(ringPosition, engine.Ui.ToCanvas(targetPixel)) < MaxDistance
                || engine.World.FindColliderAt(engine.Ui.ToPixels(ringPosition)) is { } collider
                && collider.Object == engine.World.FindColliderAt(targetPixel)?.Object
                && (isObject || HasOneTapPoint(collider));
        }

        static bool HasOneTapPoint(Collider collider) =>
            collider.Object.Components.OfType<IPointerTarget>().SelectMany(target => target.GetTapPoints(collider)).Take(2).Count() == 1;
    }
}
