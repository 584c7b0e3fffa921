using System.Numerics;
using Wendmoor.Platform.Plays;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Taps, drags and closes whatever it comes upon, and minds nobody. What ends the program or changes the machine's settings is left alone:
/// <c>rebel 60 7</c> plays a minute with the seed 7.
/// </summary>
sealed class Rebel(PlayLine line)
{
    static readonly string[] leftAlone = ["ExitPopUp", "SettingsPopup", "Settings", "LanguageSettingsPopUp", "AdvancedSettingsPopup", "AlertPopupController"];

    readonly double seconds = line.Double("a number of seconds");
    readonly Chance chance = new(line.HasMore ? line.Whole("a seed") : 1);

    static Engine Engine => Engine.Current;

    public IEnumerable<int> Play()
    {
        var end = Engine.Clock.Time + seconds;
        while (Engine.Clock.Time < end)
        {
            // He stays, however often he is asked whether he wants to leave.
            var way = UIController.get.ActivePopUps is [.., ExitPopUp] ? Strike(Key.Escape) : chance.Below(10) switch
            {
                < 4 => Touch(AnyButton() ?? Anywhere()),
                < 5 when chance.Below(2) == 0 => Strike(AnyKey()),
                < 7 => Touch(AnyThing() ?? Anywhere()),
                < 9 => Drag(Anywhere(), Anywhere()),
                _ => Strike(Key.Escape),
            };
            foreach (var pause in way) yield return pause;
            yield return 3 + chance.Below(20);
        }
        // He leaves, and somebody else puts down what he had in his hand.
        for (var i = 0; i < 12 && (UIController.get.isAnyPopupActive() || AreaMapController.Map?.Dragged is not null
            || UIController.get.IsDrawerOpen || UIController.get.ActiveHover is not null); i++)
            foreach (var pause in Strike(Key.Escape)) yield return pause + 20;
    }

    Vector2 Anywhere() => new(chance.Below(Engine.Ui.PixelWidth), chance.Below(Engine.Ui.PixelHeight));

    Vector2? AnyButton()
    {
        var buttons = Buttons(Engine.Scenes.Root).Where(button => Engine.Ui.CoverOf(button) is null).ToList();
        return buttons.Count == 0 ? null : Engine.Ui.ToPixels(buttons[chance.Below(buttons.Count)].Area.Centre);
    }

    static IEnumerable<Button> Buttons(SceneObject at)
    {
        if (!at.IsActive || leftAlone.Contains(at.Name)) yield break;
        if (at is Button { Answers: true } button) yield return button;
        foreach (var child in at.Children)
            foreach (var found in Buttons(child)) yield return found;
    }

    /// <summary>Something of the player's that can be seen.</summary>
    Vector2? AnyThing()
    {
        var things = AreaMapController.Map!.Placed.Select(static thing => Engine.World.Camera.PixelOf(TutorialUIController.MiddleOf(thing)))
            .Where(static pixel => pixel is { X: > 0, Y: > 0 } && pixel.X < Engine.Ui.PixelWidth && pixel.Y < Engine.Ui.PixelHeight).ToList();
        return things.Count == 0 ? null : things[chance.Below(things.Count)];
    }

    IEnumerable<int> Touch(Vector2 at)
    {
        Engine.Input.MovePointer(at);
        yield return 1;
        // Now and then a double click, and more.
        for (var clicks = chance.Below(5) == 0 ? 2 + chance.Below(3) : 1; clicks > 0; clicks--)
        {
            Engine.Input.Press(MouseButton.Left);
            // Or long enough to lift a room.
            yield return chance.Below(6) == 0 ? 30 : 2;
            Engine.Input.Release(MouseButton.Left);
            yield return clicks > 1 ? 3 : 1;
        }
    }

    static IEnumerable<int> Drag(Vector2 from, Vector2 to)
    {
        Engine.Input.MovePointer(from);
        yield return 1;
        Engine.Input.Press(MouseButton.Left);
        for (var step = 1; step <= 10; step++)
        {
            Engine.Input.MovePointer(Vector2.Lerp(from, to, step / 10f));
            yield return 1;
        }
        Engine.Input.Release(MouseButton.Left);
        yield return 1;
    }

    /// <summary>L lifts what the ring is on.</summary>
    Key AnyKey() => ((Key[])[Key.Enter, Key.Tab, Key.M, Key.L, Key.R, Key.Left, Key.Up])[chance.Below(7)];

    static IEnumerable<int> Strike(Key key)
    {
        Engine.Input.Press(key);
        yield return 1;
        Engine.Input.Release(key);
        yield return 1;
    }
}
