using System.Numerics;
using Wendmoor.Platform.Plays;

namespace Wendmoor.TutorialSystem;

// Mishaps with the mouse and the keyboard, such as browsing drawers, moving the map and pressing random keys.
sealed partial class Mishaps
{
    IEnumerable<int> BrowseDrawers()
    {
        if (!UIController.get.IsDrawerOpen) foreach (var pause in RunAnyOf("tap ui BottomLeft/Build", "tap ui BottomRight/Friends")) yield return pause;
        yield return 30;
        for (var i = random.Between(1, 4); i > 0; i--)
        {
            var tabs = RandomInputPlayer.FindButtons().Where(static button => button.Name.Contains("tab", StringComparison.OrdinalIgnoreCase)).ToList();
            if (tabs.Count == 0) yield break;
            foreach (var pause in RunAnyOf($"tap ui \"{TutorialFollower.GetName(new ClickTarget(random.Pick(tabs)))}\"")) yield return pause;
            yield return 10;
        }
        if (random.NextBool(0.4f)) foreach (var pause in SimulatedInput.PressKey(Key.Escape)) yield return pause;
    }

    /// <summary>Taps, drags and presses keys at random for a few seconds. Doesn't close anything afterwards.</summary>
    IEnumerable<int> TapRandomly()
    {
        var seconds = random.Between(2, 9);
        completedMishaps.Add($"{seconds} s of random taps");
        return new RandomInputPlayer(random).Play(seconds);
    }

    /// <summary>Taps where the hand points, or in the centre of the screen if there is no hand, and then keeps clicking there.</summary>
    IEnumerable<int> ClickRepeatedly()
    {
        var clicks = random.Between(1, 9);
        var diamonds = BaseGameState.Current!.Diamonds;
        var position = TutorialUIController.Instance?.Hand.Tip is { } tip ? Engine.Ui.ToPixels(tip)
            : new Vector2(Engine.Ui.PixelWidth, Engine.Ui.PixelHeight) / 2;
        foreach (var pause in SimulatedInput.Tap(position).Concat(PlayVocabulary.Current.Execute(new PlayLine($"again {clicks}")))) yield return pause;
        completedMishaps.Add($"{1 + clicks} clicks, for {diamonds - BaseGameState.Current!.Diamonds} diamonds");
    }

    IEnumerable<int> ScrollLists()
    {
        foreach (var list in RandomInputPlayer.FindElements<ScrollView>().Where(static list => list.ScrollRange > 0).ToArray())
            for (var i = random.Between(1, 5); i > 0 && list.IsAlive() && list.IsActive; i--)
            {
                var offset = (list.IsHorizontal ? new Vector2(list.Area.Width, 0) : new Vector2(0, list.Area.Height)) * (random.NextBool(0.2f) ? -0.4f : 0.4f);
                var from = Engine.Ui.ToPixels(list.Area.Centre + offset);
                var to = Engine.Ui.ToPixels(list.Area.Centre - offset);
                foreach (var pause in SimulatedInput.Drag(from, to)) yield return pause;
                completedMishaps.Add($"{list.Name} scrolled to {list.NormalisedPosition:0.0}");
            }
    }

    IEnumerable<int> MoveMap()
    {
        foreach (var pause in RunAnyOf("wheel 12", "wheel -12", "wheel 0")) yield return pause;
        var middle = new Vector2(Engine.Ui.PixelWidth, Engine.Ui.PixelHeight) / 2;
        var offset = random.Pick([new Vector2(200, 0), new(-200, 0), new(0, 200), new(0, -200)]);
        for (var i = random.Between(2, 9); i > 0; i--)
            foreach (var pause in SimulatedInput.Drag(middle + offset, middle - offset)) yield return pause;
    }

    IEnumerable<int> PressRandomKeys()
    {
        for (var i = random.Between(3, 25); i > 0; i--)
        {
            // If asked whether to leave the game, this player always stays.
            var key = UIController.get.ActivePopUps is [.., ExitPopUp] ? Key.Escape
                : random.Pick([Key.Tab, Key.Tab, Key.M, Key.Enter, Key.Enter, Key.L, Key.R, Key.Left, Key.Right, Key.Up, Key.Down, Key.Escape]);
            completedMishaps.Add($"{key}");
            foreach (var pause in SimulatedInput.PressKey(key)) yield return pause + random.Below(20);
        }
    }
}
