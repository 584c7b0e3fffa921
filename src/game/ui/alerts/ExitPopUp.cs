namespace Wendmoor.SimpleUI;

/// <summary>Asks whether the player wants to leave, and saves before the program ends.</summary>
public sealed class ExitPopUp : UIElement
{
    public override UIElementType uiElementType => UIElementType.exit;

    protected override void Build()
    {
        var sheet = MakeFrame(500, 300, "EXIT/TITLE");
        new SpokenText("Question", sheet).Fill(28, 16, 28, 92).Text.WithTextKey("EXIT/QUESTION");
        new Button("Stay", sheet, Theme.Green) { Clicked = ButtonExit }.WithTextKey("EXIT/STAY").Pin(Anchor.BottomLeft, 204, 56, 28, -22);
        new Button("Leave", sheet, Theme.White) { Clicked = ButtonConfirm }.WithTextKey("EXIT/LEAVE").Pin(Anchor.BottomRight, 204, 56, -28, -22);
    }

    public void ButtonExit() => Exit();

    public void ButtonConfirm()
    {
        SaveSynchronizer.Instance.InstantSave();
        Engine.Current.Quit();
    }
}
