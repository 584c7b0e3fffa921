using System.Numerics;
using Wendmoor.Platform.Plays;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Desktop.Plays;

/// <summary>Goes by keys alone to what a player sees, as somebody without a mouse: what they don't reach fails the play.</summary>
sealed class KeyCommands(Engine engine)
{
    const int MostStops = 150, MostMoves = 400;

    UiFocus Focus => engine.Ui.Focus;
    Element? Chosen => Focus.TakesKeys ? Focus.Element : null;

    public void AddTo(PlayVocabulary plays) => plays.Add("reach", line => line.Peek == "ui" ? ReachElement(line) : ReachPlace(line));

    IEnumerable<int> Strike(Key key, int steps = 1)
    {
        engine.Input.Press(key);
        yield return steps;
        engine.Input.Release(key);
        yield return 1;
    }

    IEnumerable<int> ReachElement(PlayLine line)
    {
        line.Word("a target");
        var path = line.Word("an element");
        return TabTo(() => Chosen is { } chosen && engine.Ui.FindAll(path).Exists(wanted => chosen.IsWithin(wanted)), $"\"{path}\"");
    }

    IEnumerable<int> ReachPlace(PlayLine line)
    {
        var (isThing, place) = (line.Peek == "object", PlayVocabulary.Current.Find(line));
        var camera = engine.World.Camera;
        for (var moves = 0; !IsThere(); moves++)
        {
            var away = (camera.PixelOf(place) - new Vector2(camera.Width, camera.Height) / 2) / new Vector2(camera.Width, camera.Height);
            if (MathF.Abs(away.X) < 0.3f && MathF.Abs(away.Y) < 0.3f) break;
            if (moves == MostMoves) throw new PlayFailure($"the arrow keys don't lead to {place}");
            var key = MathF.Abs(away.X) > MathF.Abs(away.Y) ? away.X > 0 ? Key.Right : Key.Left : away.Y > 0 ? Key.Down : Key.Up;
            foreach (var pause in Strike(key, steps: 4)) yield return pause;
        }
        if (!IsThere() && Chosen?.IsWithin(engine.Ui.World) != true)
            foreach (var pause in Strike(Key.M)) yield return pause;
        foreach (var pause in TabTo(IsThere, $"{place}")) yield return pause;

        bool IsThere()
        {
            const float Near = 40;
            if (Chosen is not { } chosen || !chosen.IsWithin(engine.Ui.World)) return false;
            var (ring, goal) = (engine.Ui.ToPixels(chosen.Area.Centre), camera.PixelOf(place));
            return Vector2.Distance(ring, goal) < Near || isThing && engine.World.Pick(ring) is { } body && body.Object == engine.World.Pick(goal)?.Object;
        }
    }

    IEnumerable<int> TabTo(Func<bool> isThere, string what)
    {
        for (var stops = 0; !isThere(); stops++)
        {
            if (stops == MostStops) throw new PlayFailure($"no key leads to {what}{PlayVocabulary.Current.Obstacle}");
            foreach (var pause in Strike(Key.Tab)) yield return pause;
        }
    }
}
