using System.Numerics;
using Wendmoor.Platform.Plays;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// A simulated player who clicks, drags and closes things at random and ignores the tutorial. Popups that could end the program or change the
/// settings are never clicked on purpose. For example, the line <c>rebel 60 7</c> of a play runs this player for 60 seconds, with the random seed
/// 7.
/// </summary>
sealed class Rebel(Chance chance)
{
    static readonly string[] leftAlone = ["ExitPopUp", "SettingsPopup", "Settings", "LanguageSettingsPopUp", "AdvancedSettingsPopup", "AlertPopupController"];

    static Engine Engine => Engine.Current;

    public static void Teach(PlayVocabulary plays) => plays.Add("rebel", static line =>
    {
        var seconds = line.Double("a number of seconds");
        return new Rebel(new(line.HasMore ? line.Whole("a seed") : 1)).Play(seconds).Concat(PutAllAway());
    });

    public IEnumerable<int> Play(double seconds)
    {
        var end = Engine.Clock.Time + seconds;
        while (Engine.Clock.Time < end)
        {
            // This player always stays when asked whether to leave the game.
            var way = UIController.get.ActivePopUps is [.., ExitPopUp] ? Hands.Strike(Key.Escape) : chance.Below(10) switch
            {
                < 4 => Touch(AnyButton() ?? Anywhere()),
                < 5 when chance.Below(2) == 0 => Hands.Strike(AnyKey()),
                < 7 => Touch(AnyThing() ?? Anywhere()),
                < 9 => Hands.Drag(Anywhere(), Anywhere()),
                _ => Hands.Strike(Key.Escape),
            };
            foreach (var pause in way) yield return pause;
            yield return 3 + chance.Below(20);
        }
    }

    /// <summary>Closes everything that is still open, and puts back the object that is still being moved.</summary>
    public static IEnumerable<int> PutAllAway()
    {
        for (var i = 0; i < 12 && (UIController.get.isAnyPopupActive() || AreaMapController.Map?.Dragged is not null
            || UIController.get.IsDrawerOpen || UIController.get.ActiveHover is not null); i++)
            foreach (var pause in Hands.Strike(UIController.get.TopPopUp is UnboxingPoUpController ? Key.Enter : Key.Escape)) yield return pause + 20;
    }

    Vector2 Anywhere() => new(chance.Below(Engine.Ui.PixelWidth), chance.Below(Engine.Ui.PixelHeight));

    Vector2? AnyButton()
    {
        var buttons = Buttons().ToList();
        return buttons.Count == 0 ? null : Engine.Ui.ToPixels(buttons[chance.Below(buttons.Count)].Area.Centre);
    }

    public static IEnumerable<Button> Buttons() => All<Button>()
        .Where(static button => button.Answers && Engine.Ui.IsInView(button.Area.Centre) && Engine.Ui.CoverOf(button) is null);

    /// <summary>Returns all active elements of a type, except those on screens that the simulated player leaves alone.</summary>
    public static IEnumerable<T> All<T>() where T : Element => All<T>(Engine.Scenes.Root);

    static IEnumerable<T> All<T>(SceneObject at) where T : Element
    {
        if (!at.IsActive || leftAlone.Contains(at.Name)) yield break;
        if (at is T wanted) yield return wanted;
        foreach (var child in at.Children)
            foreach (var found in All<T>(child)) yield return found;
    }

    /// <summary>Returns the screen position of a random object on the map; null if none is in view.</summary>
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
        // Sometimes the player clicks several times in quick succession.
        for (var clicks = chance.Below(5) == 0 ? 2 + chance.Below(3) : 1; clicks > 0; clicks--)
        {
            Engine.Input.Press(MouseButton.Left);
            // Sometimes the button is held long enough to pick up a room.
            yield return chance.Below(6) == 0 ? 30 : 2;
            Engine.Input.Release(MouseButton.Left);
            yield return clicks > 1 ? 3 : 1;
        }
    }

    /// <summary>Returns one of several keys that the game uses, at random. L picks up the object that is selected with the keyboard.</summary>
    Key AnyKey() => ((Key[])[Key.Enter, Key.Tab, Key.M, Key.L, Key.R, Key.Left, Key.Up])[chance.Below(7)];
}
