using System.Numerics;
using Wendmoor.Platform.Plays;
using Wendmoor.Platform.Ui;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Plays;

/// <summary>Selects elements and objects on the map with keys alone, like a player without a mouse. If this isn't possible, the play fails.</summary>
sealed class KeyCommands(Engine engine)
{
    const int MaxTabPresses = 150, MaxArrowPresses = 400;

    KeyboardNavigation Focus => engine.Ui.Focus;
    Element? Chosen => Focus.TakesKeys ? Focus.Element : null;

    public void AddTo(PlayVocabulary plays) => plays.Add("reach", line => line.Peek == "ui" ? ReachElement(line) : ReachPlace(line));

    /// <param name="steps">The number of steps for which an arrow key is held down while it moves the map. Other keys are released after one step.</param>
    IEnumerable<int> PressKey(Key key, int steps = 1)
    {
        engine.Input.Press(key);
        yield return 1;
        for (var held = 1; held < steps && Focus.AreArrowKeysFree; held++) yield return 1;
        engine.Input.Release(key);
        yield return 1;
    }

    IEnumerable<int> ReachElement(PlayLine line)
    {
        line.ReadWord("a target");
        var path = line.ReadWord("an element");
        if (engine.Ui.FindAll(path).Count == 0) throw new PlayFailure($"there is no visible \"{path}\"");
        for (var stops = 0; Chosen is not { } chosen || !engine.Ui.FindAll(path).Exists(wanted => chosen.IsWithin(wanted)); stops++)
        {
            if (stops == MaxTabPresses) throw new PlayFailure($"no key leads to \"{path}\"{PlayVocabulary.Current.ObstacleHint}");
            foreach (var pause in PressKey(Key.Tab)) yield return pause;
        }
    }

    IEnumerable<int> ReachPlace(PlayLine line)
    {
        var isThing = line.Peek == "object";
        var place = PlayVocabulary.Current.FindTarget(line);
        var camera = engine.World.Camera;
        // The position on the screen is calculated again each time, because the view may still be moving.
        for (int moves = 0, stops = 0; !IsThere();)
        {
            var away = (camera.WorldToPixel(place) - new Vector2(camera.Width, camera.Height) / 2) / new Vector2(camera.Width, camera.Height);
            var isInView = MathF.Abs(away.X) < 0.3f && MathF.Abs(away.Y) < 0.3f;
            if (isInView ? ++stops > MaxTabPresses : ++moves > MaxArrowPresses) throw new PlayFailure($"no key leads to {place}{PlayVocabulary.Current.ObstacleHint}");
            var key = isInView ? Chosen is null ? Key.M : Key.Tab
                : MathF.Abs(away.X) > MathF.Abs(away.Y) ? away.X > 0 ? Key.Right : Key.Left : away.Y > 0 ? Key.Down : Key.Up;
            // While an arrow key is held, the view moves by roughly its own width in two seconds.
            foreach (var pause in PressKey(key, isInView ? 1 : Math.Clamp((int)(MathF.Max(MathF.Abs(away.X), MathF.Abs(away.Y)) * 45), 4, 45)))
                yield return pause;
        }

        bool IsThere()
        {
            const float Near = 40;
            if (Chosen is not { } chosen || !chosen.IsWithin(engine.Ui.World)) return false;
            var ring = chosen.Area.Centre;
            var goal = camera.WorldToPixel(place);
            return Vector2.Distance(ring, engine.Ui.ToCanvas(goal)) < Near
                || engine.World.Pick(engine.Ui.ToPixels(ring)) is { } body && body.Object == engine.World.Pick(goal)?.Object && (isThing || HasOnePlace(body));
        }

        static bool HasOnePlace(Collider body) =>
            body.Object.Components.OfType<IPointerTarget>().SelectMany(target => target.PlacesToTap(body)).Take(2).Count() == 1;
    }
}
