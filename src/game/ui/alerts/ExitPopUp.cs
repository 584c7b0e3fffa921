namespace Wendmoor.SimpleUI;

/// <summary>Asks whether the player wants to leave, and saves before the program ends.</summary>
public sealed class ExitPopUp : UIElement
{
    public override UIElementType uiElementType => UIElementType.exit;

    protected override void Build()
    {
        var sheet = MakeFrame(500, 300, "EXIT/TITLE");
        new SpokenText("Question", sheet).Fill(28, 16, 28, 92).Text.Says("EXIT/QUESTION");
        new Button("Stay", sheet, Theme.Green) { Clicked = ButtonExit }.Says("EXIT/STAY").Pin(At.BottomLeft, 204, 56, 28, -22);
        new Button("Leave", sheet, Theme.White) { Clicked = ButtonConfirm }.Says("EXIT/LEAVE").Pin(At.BottomRight, 204, 56, -28, -22);
    }

    public void ButtonExit() => Exit(true);

    public void ButtonConfirm()
    {
        SaveSynchronizer.Instance.InstantSave();
        Engine.Current.Quit();
    }
}
