namespace Wendmoor.Tests.Ui;

/// <summary>Whether a screen can be played without a mouse, and drawn without a graphics card.</summary>
static class ScreenCheck
{
    const int MostDrawCalls = 30;

    /// <param name="step">Lets so many steps of the game pass.</param>
    public static void Passes(BaseUIController hub, Action<int> step, Action<BaseUIController> open)
    {
        open(hub);
        step(40);
        var popup = Assert.Single(hub.ActivePopUps);
        Assert.InRange(Engine.Current.Ui.Prepare().Count, 1, MostDrawCalls);

        var controls = Controls(popup.Screen).ToHashSet();
        Assert.NotEmpty(controls);
        for (var i = controls.Count; i > 0; i--)
        {
            Press(Key.Tab);
            var chosen = Engine.Current.Ui.Focus.Element;
            Assert.True(chosen is not null && controls.Remove(chosen),
                $"Tab leads to {chosen?.Name ?? "nothing"}; not reached yet: {string.Join(", ", controls.Select(control => control.Name))}");
        }

        Press(Key.Escape);
        step(15);
        Assert.False(popup.IsVisible);

        void Press(Key key)
        {
            Engine.Current.Input.Press(key);
            Engine.Current.Input.Release(key);
            step(2);
        }
    }

    static IEnumerable<Element> Controls(Element at) =>
        !at.Active || !at.IsInteractive ? []
        : at.Children.OfType<Element>().SelectMany(Controls).Concat(at is Button or Toggle or Slider or Field or DropDown ? [at] : []);
}
