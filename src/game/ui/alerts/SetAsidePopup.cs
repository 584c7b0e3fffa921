namespace Wendmoor.SimpleUI;

/// <summary>Tells the player that the hospital was also played on another device, and that the version from that device is used from now on.</summary>
public sealed class SetAsidePopup : UIElement
{
    SpokenText speech = null!;

    public override UIElementType uiElementType => UIElementType.fb_noSupport;

    protected override void Build()
    {
        var sheet = MakeFrame(560, 340, "ELSEWHERE/TITLE");
        speech = new SpokenText("Message", sheet).Fill(28, 16, 28, 92);
        new Button("OK", sheet, Theme.Green) { Clicked = () => Exit(true) }.Says("OK").Pin(At.Bottom, 200, 56, y: -24);
    }

    /// <summary>If there is a message for the player, opens the popup as soon as the player isn't busy.</summary>
    public static void TellNews()
    {
        if (GivenUpRecords.News is not null) Routines.Run(HospitalUIController.Surprise(Open), realTime: true);

        static void Open(HospitalUIController hub)
        {
            if (GivenUpRecords.News is not { } news) return;
            hub.Popup<SetAsidePopup>().Open(news);
            GivenUpRecords.ForgetNews();
        }
    }

    /// <param name="news">The message, in complete sentences.</param>
    public void Open(string news)
    {
        speech.Text.Text = news;
        Show(preservesHovers: true);
    }
}
