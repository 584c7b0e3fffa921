namespace Wendmoor.Core;

/// <summary>
/// A message with buttons. It can be shown even where there are no popups, such as on the loading screen, and closes when a button is tapped.
/// </summary>
static class AlertBox
{
    /// <param name="buttons">The buttons from left to right. The last one is highlighted, so it should be the answer that most players want.</param>
    public static Element Show(Element screen, string title, string message, params (string Text, Action? WhenTapped)[] buttons)
    {
        var overlay = new Panel("Alert", screen, Theme.Darkness).Fill();
        overlay.Animate(Durations.FadeOut, t => overlay.Alpha = t);
        var frame = new Panel("Frame", overlay, Theme.Frame).Centre(Anchor.Middle, 620, 330);
        frame.Animate(Durations.PopupIn, t => frame.Zoom = 0.6f + 0.4f * t, Ease.OutBack);
        new Label("Title", frame, Theme.PopupTitle) { Text = title }.FillWidthAtTop(62, sideMargin: 30);
        var sheet = new Panel("Sheet", frame, Theme.Sheet).Fill(12, 62, 12, 12);
        new SimpleUI.SpokenText("Message", sheet) { Expression = Art.SpeakersFace.Speaks }.Fill(32, 14, 32, 88).Text.Text = message;
        for (var i = 0; i < buttons.Length; i++)
        {
            var (text, whenTapped) = buttons[i];
            var isLast = i == buttons.Length - 1;
            new Button(isLast ? "Button" : "Other button", sheet, isLast ? Theme.Green : Theme.White)
            {
                Text = text,
                TextSize = Theme.MainButtonTextSize,
                Clicked = () =>
                {
                    overlay.Destroy();
                    whenTapped?.Invoke();
                },
            }.Pin(Anchor.Bottom, 240, 58, (i - (buttons.Length - 1) / 2f) * 264, -20);
        }
        Engine.Current.Ui.Focus.AddScope(overlay);
        return overlay;
    }
}
