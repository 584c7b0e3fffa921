using Raylib_cs;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Shows the player a last message or question, such as the report of a crash, before the program ends. It has an interface of its own, because
/// the game's interface may have caused the crash. The texts about a crash are in the code, because the text files may be damaged too.
/// </summary>
static class FinalDialog
{
    public static void Show(GameWindow window, string title, string message)
    {
        try { ShowPopup(window, title, message); }
        catch (Exception exception)
        {
            Terminal.PrintError(exception.ToString());
            ShowAsPlainText(title, message);
        }
    }

    /// <returns>Whether the player has said yes. Closing the window counts as a no, and so does a request of the system to end the program.</returns>
    public static bool Ask(GameWindow window, string title, string question, string yes, string no) => ShowPopup(window, title, question, no, yes);

    static bool ShowPopup(GameWindow window, string title, string message, string close = "Close", string? confirm = null)
    {
        var isConfirmed = false;
        // The program may have failed after it had hidden its window.
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        using var engine = new Engine();
        engine.Ui.Resize(GameWindow.PixelWidth, GameWindow.PixelHeight);
        var handleWindowClosed = CreatePopup(title, message, close, confirm, confirmed: () => isConfirmed = true);

        using var canvas = new UiCanvas(engine.Ui);
        var playerInput = new PlayerInput(engine.Input);
        var lastTime = Raylib.GetTime();
        while (!engine.IsQuitting && !window.TakeCloseRequest())
        {
            // The player may start the program again while this window is minimised or behind others.
            window.HandleFrontRequest();
            if (Raylib.WindowShouldClose()) handleWindowClosed();
            playerInput.ReportToGame(GameWindow.PointerScale);
            engine.Step();
            var now = Raylib.GetTime();
            engine.BeginDraw((float)(now - lastTime));
            lastTime = now;
            Raylib.BeginDrawing();
            Raylib.ClearBackground(FrameRenderer.BackgroundColour);
            canvas.Draw(engine.Ui, GameWindow.PixelWidth, GameWindow.PixelHeight);
            Raylib.EndDrawing();
            Raylib.WaitTime(Engine.StepSeconds / 2);
        }
        return isConfirmed;
    }

    /// <returns>What to do when the player closes the window. It has the same effect as the button that closes the popup.</returns>
    internal static Action CreatePopup(string title, string message, string close, string? confirm, Action confirmed)
    {
        var engine = Engine.Current;
        var frame = new Panel("Frame", engine.Ui.Popups, Theme.Frame).Centre(Anchor.Middle, 720, 340);
        new Label("Title", frame, Theme.PopupTitle) { Text = title }.FillWidthAtTop(62, sideMargin: 30);
        var sheet = new Panel("Sheet", frame, Theme.Sheet).Fill(12, 62, 12, 12);
        new Label("Message", sheet, Theme.Body(18)) { Text = message, Wraps = true }.Fill(30, 14, 30, 88);
        // This button is created first, so that it is the first one that players reach with the keyboard.
        if (confirm is not null)
            new Button("Go on", sheet, Theme.Green) { Text = confirm, TextSize = Theme.MainButtonTextSize, Clicked = () => { confirmed(); engine.Quit(); } }
                .Pin(Anchor.Bottom, 220, 56, 130, -18);
        var closeButton = new Button("Close", sheet, confirm is null ? Theme.Green : Theme.White)
        { Text = close, TextSize = Theme.MainButtonTextSize, Clicked = engine.Quit }.Pin(Anchor.Bottom, 220, 56, confirm is null ? 0 : -130, -18);
        engine.Ui.Focus.AddScope(frame);
        // The popup may appear between the two halves of a double click that closes the window. The second half must not answer the question.
        IgnoreInput();
        return () =>
        {
            // While Alt+F4 is held down, the window is closed again and again, which isn't an answer either.
            if (frame.IsInteractive) KeyboardNavigation.Press(closeButton); else IgnoreInput();
        };

        void IgnoreInput() => frame.Animate(seconds: 1, t => frame.IsInteractive = t >= 1, channel: nameof(frame.IsInteractive));
    }

    static void ShowAsPlainText(string title, string message)
    {
        while (!Raylib.WindowShouldClose() && Raylib.GetKeyPressed() == 0)
        {
            Raylib.BeginDrawing();
            Raylib.ClearBackground(Color.RayWhite);
            Raylib.DrawText($"{title}\n\n{message}\n\nPress any key to close this window.", 40, 40, 20, Color.DarkGray);
            Raylib.EndDrawing();
        }
    }
}
