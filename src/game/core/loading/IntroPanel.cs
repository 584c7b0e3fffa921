namespace Wendmoor.Core;

/// <summary>
/// Shows the intro in front of the loading picture, a few sentences at a time. The next page appears after a few seconds, or when the player taps
/// the button.
/// </summary>
sealed class IntroPanel
{
    const int Pages = 3;
    const float ReadingSeconds = 6;

    readonly Element shade;
    readonly Label text;
    int page;

    public IntroPanel(Element screen)
    {
        shade = new Panel("Intro", screen, Theme.Darkness).Fill();
        var bubble = new Panel("Page", shade, Theme.Bubble).Centre(At.Middle, 720, 260, y: 40);
        text = new Label("Text", bubble, Theme.Body(24)) { Wraps = true }.Fill(44, 30, 44, 96);
        new Button("Next", bubble, Theme.Green) { Text = Texts.Get("NEXT"), TextSize = Theme.MainButtonText, Clicked = Next }.Pin(At.Bottom, 220, 58, y: -22);
        Engine.Current.Ui.Focus.Enter(shade);
        Show();
    }

    public bool IsOver => page >= Pages;

    public void Close() => shade.Destroy();

    void Next()
    {
        page++;
        if (!IsOver) Show();
    }

    void Show()
    {
        text.Text = Texts.Get($"INTRO_{page + 1}");
        var shown = page;
        text.Animate(ReadingSeconds, t => text.Alpha = MathF.Min(1, t * 12), channel: nameof(Show)).Done = () => { if (page == shown) Next(); };
    }
}
