using Wendmoor.Platform.Ui;

namespace Wendmoor.SimpleUI;

/// <summary>Asks whether the player wants to leave, and saves before the program ends.</summary>
public sealed class ExitPopUp : UIElement
{
    public override UIElementType uiElementType => UIElementType.exit;

    protected override void Build()
    {
        var sheet = MakeFrame(460, 290, "EXIT/TITLE");
        new Label("Question", sheet) { Wraps = true }.Says("EXIT/QUESTION").Fill(30, 20, 30, 96);
        new Button("Stay", sheet, Theme.White) { Clicked = ButtonExit }.Says("EXIT/STAY").Pin(At.BottomLeft, 180, 56, 28, -24);
        new Button("Leave", sheet, Theme.Green) { Clicked = ButtonConfirm }.Says("EXIT/LEAVE").Pin(At.BottomRight, 180, 56, -28, -24);
    }

    public void ButtonExit() => Exit(true);

    public void ButtonConfirm()
    {
        SaveSynchronizer.Instance.InstantSave();
        Engine.Current.Quit();
    }
}
