namespace Wendmoor.SimpleUI;

/// <summary>
/// Lets buttons get their tap though something lies over them, as the tutorial's veil does:
/// <code>veil.Add(new UIBlocker { excludedGO = [hub.MainScreen.Settings] });</code>
/// </summary>
public sealed class UIBlocker : Component
{
    /// <summary>One press reaches the first of them that lies under it.</summary>
    public IReadOnlyList<Button> excludedGO { get; set; } = [];

    protected override void OnFrame()
    {
        var (input, ui) = (Engine.Current.Input, Engine.Current.Ui);
        if (!input.WasPressed(MouseButton.Left)) return;
        var at = ui.ToCanvas(input.EdgePointer);
        var top = ui.At(at);
        foreach (var button in excludedGO)
        {
            if (!button.IsAlive() || !button.IsActive || !button.Area.Contains(at)) continue;
            // One that lies free gets its tap by itself.
            if (top is null || !top.IsWithin(button)) button.Click();
            return;
        }
    }
}
