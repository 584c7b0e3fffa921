namespace Wendmoor.SimpleUI;

/// <summary>Warns that a linked account must be connected again, and leads to the settings, where this can be done.</summary>
public sealed class WarningInfoPopup : UIElement
{
    public override UIElementType uiElementType => UIElementType.fb_noSupport;

    protected override void Build()
    {
        var sheet = MakeFrame(500, 300, "ACCOUNT_WARNING/TITLE");
        new SpokenText("Warning", sheet).Fill(28, 16, 28, 92).Text.WithTextKey("ACCOUNT_WARNING/TEXT");
        new Button("OK", sheet, Theme.Green) { Clicked = ButtonOK }.WithTextKey("OK").Pin(Anchor.Bottom, 200, 56, y: -24);
    }

    public override IEnumerator<float> Open(bool isFadeIn, bool preservesHovers, Action? whenDone = null) =>
        base.Open(isFadeIn: true, preservesHovers: false, whenDone);

    public void ButtonOK()
    {
        UIController.Current?.ButtonSettings?.Invoke();
        Exit();
    }

    public void ButtonExit() => Exit();
}
