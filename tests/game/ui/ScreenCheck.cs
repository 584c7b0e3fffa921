using Wendmoor.Bubbles;

namespace Wendmoor.Tests.Ui;

/// <summary>Checks whether a screen can be used without a mouse and is cheap to draw.</summary>
static class ScreenCheck
{
    const int MaxDrawCalls = 30;

    public static void AssertUsable(BaseUIController hub, Action<int> runSteps, Action<BaseUIController> openScreen)
    {
        openScreen(hub);
        runSteps(40);
        var popup = Assert.Single(hub.ActivePopUps);
        Assert.InRange(Engine.Current.Ui.PrepareQuads().Count, 1, MaxDrawCalls);

        var controls = GetControls(popup.Screen).ToHashSet();
        Assert.NotEmpty(controls);
        // Every button that costs diamonds must be marked as such, so that pressing Enter once too often doesn't pay for anything.
        Assert.DoesNotContain(controls, static control =>
            control is Button { HasMisclickProtection: false, Icon: var icon, Colours: var colours, Clicked: var action }
            && (icon == Art.Icons.Diamond && colours == Theme.Violet
                || control.Children.OfType<Button>().Any(innerButton => innerButton.HasMisclickProtection && innerButton.Clicked == action)));
        // A long list shows further rows while the player moves through it, so Tab may reach elements that aren't among these controls.
        var visitedElements = new HashSet<Element>();
        for (var remainingPresses = 2 * controls.Count; controls.Count > 0; remainingPresses--)
        {
            PressKey(Key.Tab);
            var focusedElement = Engine.Current.Ui.Focus.Element;
            Assert.True(remainingPresses > 0 && focusedElement is not null && visitedElements.Add(focusedElement)
                && (controls.Remove(focusedElement) || IsInList(focusedElement)),
                $"Tab leads to {focusedElement?.Name ?? "nothing"}; not reached yet: {string.Join(", ", controls.Select(control => control.Name))}");
        }

        PressKey(Key.Escape);
        runSteps(15);
        Assert.Equal(StaysOnEscape(popup), popup.IsVisible);
        popup.Exit();
        runSteps(15);

        void PressKey(Key key)
        {
            Engine.Current.Input.Press(key);
            Engine.Current.Input.Release(key);
            runSteps(2);
        }
    }

    /// <summary>
    /// Returns whether a tested popup ignores Escape. This is the case while the player is looking at presents, and on a board of bubbles before
    /// the first one has been popped.
    /// </summary>
    static bool StaysOnEscape(UIElement popup) =>
        popup is UnboxingPoUpController || Engine.Current.Ui.Find($"{nameof(BubbleBoyEntryOverlayUI)}/Board") is not null;

    static bool IsInList(SceneObject? element) => element is ScrollView || element?.Parent is { } parent && IsInList(parent);

    public static IEnumerable<Element> GetControls(Element element) =>
        !element.Active || !element.IsInteractive ? []
        : element.Children.OfType<Element>().SelectMany(GetControls)
        .Concat(element is Button { TakesFocus: true } or Toggle or Slider or TextField or DropDown ? [element] : []);
}
