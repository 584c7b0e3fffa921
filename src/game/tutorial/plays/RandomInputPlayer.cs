using System.Numerics;
using Wendmoor.DevTools.Pacing;
using Wendmoor.Platform.Plays;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// A simulated player who clicks, drags and closes things at random and ignores the tutorial. Popups that could end the program or change the
/// settings are never clicked on purpose. For example, the line <c>rebel 60 7</c> of a play runs this player for 60 seconds, with the random seed
/// 7.
/// </summary>
sealed class RandomInputPlayer(RandomGenerator random)
{
    static readonly string[] ignoredScreens = ["ExitPopUp", "SettingsPopup", "Settings", "LanguageSettingsPopUp", "AdvancedSettingsPopup", "AlertPopupController"];

    static Engine Engine => Engine.Current;

    public static void AddCommand(PlayVocabulary plays) => plays.AddCommand("rebel", static line =>
    {
        var seconds = line.ReadDouble("a number of seconds");
        return new RandomInputPlayer(new(line.HasMoreWords ? line.ReadInt("a seed") : 1)).Play(seconds).Concat(CloseEverything());
    });

    public IEnumerable<int> Play(double seconds)
    {
        var end = Engine.Clock.Time + seconds;
        while (true)
        {
            // A tap may have reloaded the game. Wait for the hospital even if the time is up, because the callers need its interface.
            if (UIController.Current is null) foreach (var pause in RandomActions.WaitForHospital()) yield return pause;
            if (Engine.Clock.Time >= end) yield break;
            // This player always stays when asked whether to leave the game.
            var input = UIController.get.ActivePopUps is [.., ExitPopUp] ? SimulatedInput.PressKey(Key.Escape) : random.Below(10) switch
            {
                < 4 => Touch(PickRandomButton() ?? PickRandomPixel()),
                < 5 when random.Below(2) == 0 => SimulatedInput.PressKey(PickRandomKey()),
                < 7 => Touch(PickRandomObject() ?? PickRandomPixel()),
                < 9 => SimulatedInput.Drag(PickRandomPixel(), PickRandomPixel()),
                _ => SimulatedInput.PressKey(Key.Escape),
            };
            foreach (var pause in input) yield return pause;
            yield return 3 + random.Below(20);
        }
    }

    /// <summary>Tries to close everything that is open, and puts back an object that is being moved.</summary>
    public static IEnumerable<int> CloseEverything()
    {
        for (var i = 0; i < 12 && (UIController.get.isAnyPopupActive() || AreaMapController.Map?.DraggedObject is not null
            || UIController.get.IsDrawerOpen || UIController.get.ActiveHover is not null); i++)
            foreach (var pause in SimulatedInput.PressKey(UIController.get.TopPopUp is UnboxingPoUpController ? Key.Enter
                : Key.Escape)) yield return pause + 20;
    }

    Vector2 PickRandomPixel() => new(random.Below(Engine.Ui.PixelWidth), random.Below(Engine.Ui.PixelHeight));

    Vector2? PickRandomButton()
    {
        var buttons = FindButtons().ToList();
        return buttons.Count == 0 ? null : Engine.Ui.ToPixels(buttons[random.Below(buttons.Count)].Area.Centre);
    }

    public static IEnumerable<Button> FindButtons() => FindElements<Button>()
        .Where(static button => button.CanInteract && Engine.Ui.IsInView(button.Area.Centre) && Engine.Ui.FindCoveringElement(button) is null);

    /// <summary>Returns all active elements of a type, except those on screens that the simulated player leaves alone.</summary>
    public static IEnumerable<T> FindElements<T>() where T : Element => FindElements<T>(Engine.Scenes.Root);

    static IEnumerable<T> FindElements<T>(SceneObject parent) where T : Element
    {
        if (!parent.IsActive || ignoredScreens.Contains(parent.Name)) yield break;
        if (parent is T element) yield return element;
        foreach (var child in parent.Children)
            foreach (var found in FindElements<T>(child)) yield return found;
    }

    /// <summary>Returns the screen position of a random object on the map; null if none is in view.</summary>
    Vector2? PickRandomObject()
    {
        var pixels = AreaMapController.Map!.AllObjects.Select(static placedObject =>
            Engine.World.Camera.WorldToPixel(TutorialUIController.GetMiddle(placedObject)))
            .Where(static pixel => pixel is { X: > 0, Y: > 0 } && pixel.X < Engine.Ui.PixelWidth && pixel.Y < Engine.Ui.PixelHeight).ToList();
        return pixels.Count == 0 ? null : pixels[random.Below(pixels.Count)];
    }

    IEnumerable<int> Touch(Vector2 pixel)
    {
        Engine.Input.MovePointer(pixel);
        yield return 1;
        // Sometimes the player clicks several times in quick succession.
        for (var clicks = random.Below(5) == 0 ? 2 + random.Below(3) : 1; clicks > 0; clicks--)
        {
            Engine.Input.Press(MouseButton.Left);
            // Sometimes the button is held long enough to pick up a room.
            yield return random.Below(6) == 0 ? 30 : 2;
            Engine.Input.Release(MouseButton.Left);
            yield return clicks > 1 ? 3 : 1;
        }
    }

    /// <summary>Returns a random key. L picks up the object that is selected with the keyboard.</summary>
    Key PickRandomKey() => ((Key[])[Key.Enter, Key.Tab, Key.M, Key.L, Key.R, Key.Left, Key.Up])[random.Below(7)];
}
