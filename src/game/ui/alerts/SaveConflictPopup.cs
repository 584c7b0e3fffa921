namespace Wendmoor.SimpleUI;

/// <summary>Tells the player that the hospital was also played on another device, and that the version from that device is used from now on.</summary>
public sealed class SaveConflictPopup : UIElement
{
    SpokenText speech = null!;

    public override UIElementType uiElementType => UIElementType.fb_noSupport;

    protected override void Build()
    {
        var sheet = MakeFrame(560, 340, "ELSEWHERE/TITLE");
        speech = new SpokenText("Message", sheet).Fill(28, 16, 28, 92);
        new Button("OK", sheet, Theme.Green) { Clicked = () => Exit() }.WithTextKey("OK").Pin(Anchor.Bottom, 200, 56, y: -24);
    }

    /// <summary>If there is a message for the player, opens the popup as soon as the player isn't busy.</summary>
    public static void OpenIfNeeded()
    {
        if (ReplacedRecords.UnreadMessage is not null) Routines.Run(HospitalUIController.OpenWhenIdle(Open), realTime: true);

        static void Open(HospitalUIController hub)
        {
            if (ReplacedRecords.UnreadMessage is not { } message) return;
            hub.Popup<SaveConflictPopup>().Open(message);
            ReplacedRecords.DeleteMessage();
        }
    }

    public void Open(string message)
    {
        speech.Text.Text = message;
        Show(preservesHovers: true);
    }
}
