using Wendmoor.Platform.Ui;

namespace Wendmoor.Core;

/// <summary>
/// Says why loading can't go on. It has one button, and a tap on it counts once. A second alert lies over the first, because
/// each of them has something to try again.
/// </summary>
static class LoadingAlertBox
{
    public static void Show(Element screen, LoadingAlert alert, Action whenTapped)
    {
        var shade = new Panel("Alert", screen, Theme.Darkness).Fill();
        shade.Animate(Pace.FadeOut, t => shade.Alpha = t);
        var frame = new Panel("Frame", shade, Theme.Frame).Centre(At.Middle, 620, 330);
        frame.Animate(Pace.PopupIn, t => frame.Zoom = 0.6f + 0.4f * t, Ease.Pop);
        new Label("Title", frame, Theme.PopupTitle) { Text = Texts.Get(alert.Title) }.Strip(0, 62, sides: 30);
        var sheet = new Panel("Sheet", frame, Theme.Sheet).Fill(12, 62, 12, 12);
        new Label("Message", sheet, Theme.Body(20)) { Text = Texts.Get(alert.Message), Wraps = true }.Fill(36, 18, 36, 92);
        new Button("Button", sheet, Theme.Green)
        {
            Text = Texts.Get(alert.Button),
            TextSize = Theme.MainButtonText,
            Clicked = () =>
            {
                shade.Destroy();
                whenTapped();
            },
        }.Pin(At.Bottom, 240, 58, y: -20);
    }
}
