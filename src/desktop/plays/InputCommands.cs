using System.Numerics;
using Wendmoor.Platform.Plays;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Desktop.Plays;

/// <summary>
/// Commands for the pointer, the wheel and the keys. They work as they would for a player, so anything that is covered or switched off can't be
/// tapped.
/// </summary>
sealed class InputCommands(Engine engine)
{
    // The longest wait, in steps, for a list to scroll, a popup to open or the view to move.
    const int MaxMotionSteps = 45;

    public void AddTo(PlayVocabulary vocabulary)
    {
        vocabulary.AddTarget("tile", static line => new Vector3(line.ReadInt("a tile's x"), 0, line.ReadInt("a tile's y")));
        vocabulary.AddCommand("tap", Tap);
        vocabulary.AddCommand("press", Press);
        vocabulary.AddCommand("again", ClickAgain);
        vocabulary.AddCommand("hold", static line => [(int)MathF.Round((float)line.ReadDouble("a number of seconds") * 30)]);
        vocabulary.AddCommand("release", Release);
        vocabulary.AddCommand("point", MovePointer);
        vocabulary.AddCommand("drag", Drag);
        vocabulary.AddCommand("wheel", TurnWheel);
        vocabulary.AddCommand("key", PressKey);
        vocabulary.AddCommand("type", Type);
    }

    // Concat only starts the release when the press has finished. A collection expression would run both immediately.
    IEnumerable<int> Tap(PlayLine line) => Press(line).Concat(Release(line));

    IEnumerable<int> Press(PlayLine line)
    {
        foreach (var wait in MovePointerToTarget(line)) yield return wait;
        // Wait until the press would no longer be ignored as the second half of a double click.
        while (engine.Input.WouldIgnoreAsDoubleClick(engine.Input.PointerPosition)) yield return 1;
        // If a press would cost something valuable, the button also ignores it until a player could have noticed the last change on the screen.
        // Wait for that too.
        while (engine.Ui.FindElementAt(engine.Ui.ToCanvas(engine.Input.PointerPosition)) is Button { IsTooSoonToPay: true }) yield return 1;
        engine.Input.Press(MouseButton.Left);
        yield return 1;
    }

    /// <summary>Clicks the given number of times without moving the pointer. After a tap, the first of these clicks makes it a double click.</summary>
    IEnumerable<int> ClickAgain(PlayLine line)
    {
        for (var remainingClicks = line.ReadInt("a number of clicks"); remainingClicks > 0; remainingClicks--)
        {
            yield return 3;
            engine.Input.Press(MouseButton.Left);
            yield return 1;
            engine.Input.Release(MouseButton.Left);
            yield return 1;
        }
    }

    IEnumerable<int> Release(PlayLine line)
    {
        engine.Input.Release(MouseButton.Left);
        yield return 1;
    }

    /// <summary>Moves the pointer to a target. Anything that is being dragged moves with it.</summary>
    IEnumerable<int> MovePointer(PlayLine line)
    {
        var (from, to) = (engine.Input.PointerPosition, GetTargetPixel(line));
        for (var step = 1; step <= 12; step++)
        {
            engine.Input.MovePointer(Vector2.Lerp(from, to, step / 12f));
            yield return 1;
        }
    }

    IEnumerable<int> Drag(PlayLine line)
    {
        foreach (var wait in Press(line)) yield return wait;
        if (line.ReadWord("\"to\"") != "to") throw new PlayFailure("\"to\" must be between the two targets");
        foreach (var wait in MovePointer(line)) yield return wait;
        engine.Input.Release(MouseButton.Left);
        yield return 1;
    }

    IEnumerable<int> TurnWheel(PlayLine line)
    {
        engine.Input.TurnWheel((float)line.ReadDouble("a number of notches"));
        yield return 1;
    }

    IEnumerable<int> PressKey(PlayLine line)
    {
        var name = line.ReadWord("a key");
        if (!Enum.TryParse<Key>(name, ignoreCase: true, out var key) || char.IsDigit(name[0]) || !Enum.IsDefined(key))
            throw new PlayFailure($"there is no key \"{name}\"");
        while (engine.Input.WouldIgnoreAsDoubleClick(key) || engine.Ui.Focus.Element is Button { IsTooSoonToPay: true }) yield return 1;
        engine.Input.Press(key);
        yield return 1;
        engine.Input.Release(key);
        yield return 1;
    }

    IEnumerable<int> Type(PlayLine line)
    {
        engine.Input.Type(line.ReadRestOfLine());
        yield return 1;
    }

    /// <summary>Moves the pointer over a target, after bringing it into view.</summary>
    IEnumerable<int> MovePointerToTarget(PlayLine line)
    {
        if (line.NextWord == "ui")
        {
            line.ReadWord("a target");
            var path = line.ReadWord("an element");
            var element = FindElement(path);
            if (ScrollTo(element))
                for (var steps = 0; steps < MaxMotionSteps; steps++) yield return 1;
            // A popup only responds once it has fully appeared.
            for (var steps = 0; steps < MaxMotionSteps && element.IsAlive() && !element.CanInteract; steps++) yield return 1;
            foreach (var wait in PlayVocabulary.Retry(() => EnsureCanTap(element = element.IsAlive() ? element : FindElement(path), path))) yield return wait;
            engine.Input.MovePointer(GetCentrePixel(element));
        }
        else
        {
            var point = PlayVocabulary.Current.FindTarget(line);
            if (!IsVisibleAndUncovered(point))
            {
                PlayVocabulary.Current.CentreViewOn(point);
                // If the camera has moved beyond its limits, it moves back a moment later, so wait until it stands still.
                var lastPixel = Vector2.Zero;
                var isMoving = true;
                for (var steps = 0; steps < MaxMotionSteps && (isMoving || !IsVisibleAndUncovered(point)); steps++)
                {
                    yield return 1;
                    var pixel = engine.World.Camera.WorldToPixel(point);
                    isMoving = pixel != lastPixel;
                    lastPixel = pixel;
                }
            }
            foreach (var wait in PlayVocabulary.Retry(() =>
                engine.Input.MovePointer(FindFreePixel(engine.World.Camera.WorldToPixel(point))))) yield return wait;
        }
    }

    // If something such as a speech bubble covers the target, players tap a free spot nearby.
    Vector2 FindFreePixel(Vector2 pixel)
    {
        if (engine.Ui.FindElementAt(engine.Ui.ToCanvas(pixel)) is not { } cover) return pixel;
        for (var distance = 12; distance <= 36; distance += 12)
            for (var turn = 0; turn < 8; turn++)
            {
                var (y, x) = MathF.SinCos(turn * MathF.PI / 4);
                var near = pixel + new Vector2(x, y) * distance;
                if (engine.Ui.FindElementAt(engine.Ui.ToCanvas(near)) is null) return near;
            }
        throw new PlayFailure($"{GetShortPath(cover)} covers it");
    }

    /// <summary>
    /// Returns the point to which the pointer moves. It has to be in view already, because the view must not move while an object is being
    /// dragged.
    /// </summary>
    Vector2 GetTargetPixel(PlayLine line)
    {
        if (line.NextWord != "ui") return engine.World.Camera.WorldToPixel(PlayVocabulary.Current.FindTarget(line));
        line.ReadWord("a target");
        return GetCentrePixel(FindElement(line.ReadWord("an element")));
    }

    Vector2 GetCentrePixel(Element element) => engine.Ui.ToPixels(element.Area.Centre);

    Element FindElement(string path) => engine.Ui.FindAll(path) switch
    {
        [var element] => element,
        [] when FindByScrolling(engine.Scenes.Root, path) => FindElement(path),
        [] => throw new PlayFailure($"there is no visible \"{path}\""),
        var several => throw new PlayFailure($"\"{path}\" names {several.Count} elements: {string.Join(", ", several.Take(5).Select(GetShortPath))}"),
    };

    /// <summary>Scrolls through lists until one of them shows the element. Long lists only create elements for the rows in view.</summary>
    bool FindByScrolling(SceneObject at, string path) => at.IsActive
        && (at is ScrollView list && list.ScrollUntil(() => engine.Ui.FindAll(path).Count > 0)
            || at.Children.ToArray().Any(child => FindByScrolling(child, path)));

    void EnsureCanTap(Element element, string path)
    {
        if (!element.CanInteract) throw new PlayFailure($"\"{path}\" is switched off");
        if (engine.Ui.FindCoveringElement(element) is { } cover) throw new PlayFailure($"{GetShortPath(cover)} covers \"{path}\"");
    }

    static bool ScrollTo(Element element)
    {
        var hasScrolled = false;
        for (var at = element.Parent; at is not null; at = at.Parent)
        {
            if (at is not ScrollView list || Contains(list.Area, element.Area)) continue;
            list.ScrollIntoView(element);
            hasScrolled = true;
        }
        return hasScrolled;
    }

    static bool Contains(Rect outer, Rect inner) =>
        inner.X >= outer.X && inner.Y >= outer.Y && inner.Right <= outer.Right && inner.Bottom <= outer.Bottom;

    bool IsVisibleAndUncovered(Vector3 point)
    {
        var pixel = engine.World.Camera.WorldToPixel(point);
        var camera = engine.World.Camera;
        return pixel.X > 8 && pixel.Y > 8 && pixel.X < camera.Width - 8 && pixel.Y < camera.Height - 8
            && engine.Ui.FindElementAt(engine.Ui.ToCanvas(pixel)) is null;
    }

    /// <summary>Returns the names of the element, its parent and its grandparent.</summary>
    static string GetShortPath(Element element)
    {
        var names = new List<string>();
        for (SceneObject? at = element; at is Element && names.Count < 3; at = at.Parent) names.Insert(0, at.Name);
        return $"\"{string.Join('/', names)}\"";
    }
}
