namespace Wendmoor.SimpleUI;

/// <summary>
/// Lets the player press certain buttons although something, such as a dark layer, covers them:
/// <code>veil.Add(new UIBlocker { excludedGO = [hub.MainScreen.Settings] });</code>
/// </summary>
public sealed class UIBlocker : Component
{
    /// <summary>The buttons that can be pressed. If several of them are under the pointer, only the first is pressed.</summary>
    public IReadOnlyList<Button> excludedGO { get; set; } = [];

    protected override void OnFrame()
    {
        var input = Engine.Current.Input;
        var ui = Engine.Current.Ui;
        if (!input.WasPressed(MouseButton.Left)) return;
        var pointer = ui.ToCanvas(input.PointerPosition);
        var topElement = ui.FindElementAt(pointer);
        foreach (var button in excludedGO)
        {
            if (!button.IsAlive() || !button.IsActive || !button.Area.Contains(pointer)) continue;
            // If nothing covers the button, it handles the press itself.
            if (topElement is null || !topElement.IsWithin(button)) button.Click();
            return;
        }
    }
}
