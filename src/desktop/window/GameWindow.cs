using System.Numerics;
using Raylib_cs;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// The program's window and its loop: thirty game steps a second, and between them as many pictures as the display shows.
/// </summary>
sealed class GameWindow : IDisposable
{
    static readonly Color Meadow = new(0xA9, 0xDC, 0x7C, 0xFF);

    // After a pause of the machine the game goes on from where it stood instead of racing to catch up.
    const float LongestCatchUp = 4 * Engine.StepSeconds;

    readonly string folder;
    WindowPlace place;
    volatile bool wantsForward;

    GameWindow(string folder, WindowPlace place) => (this.folder, this.place) = (folder, place);

    public static int PixelWidth => Math.Max(Raylib.GetRenderWidth(), 1);
    public static int PixelHeight => Math.Max(Raylib.GetRenderHeight(), 1);

    /// <summary>Shows the window with its first picture, before anything that takes time.</summary>
    public static unsafe GameWindow Open(string folder)
    {
        var place = WindowPlace.Read(folder);
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        var flags = ConfigFlags.ResizableWindow | ConfigFlags.HighDpiWindow | ConfigFlags.VSyncHint;
        if (place.Maximised) flags |= ConfigFlags.MaximizedWindow;
        Raylib.SetConfigFlags(flags);
        Raylib.InitWindow(Math.Max(place.Width, 640), Math.Max(place.Height, 360), "Wendmoor");
        if (!Raylib.IsWindowReady())
            throw new PlatformNotSupportedException("No window can be opened: Wendmoor needs a screen and OpenGL 3.3.");
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(640, 360);
        var window = new GameWindow(folder, place);
        window.MoveToPlace();
        window.DrawMeadow();
        return window;
    }

    void MoveToPlace()
    {
        if (place is { X: { } x, Y: { } y } && IsOnScreen(x, y)) Raylib.SetWindowPosition(x, y);
        if (place.FullScreen) Raylib.ToggleBorderlessWindowed();
    }

    static bool IsOnScreen(int x, int y)
    {
        for (var monitor = 0; monitor < Raylib.GetMonitorCount(); monitor++)
        {
            var corner = Raylib.GetMonitorPosition(monitor);
            if (x >= corner.X - 100 && x < corner.X + Raylib.GetMonitorWidth(monitor) - 100
                && y >= corner.Y && y < corner.Y + Raylib.GetMonitorHeight(monitor) - 100) return true;
        }
        return false;
    }

    void DrawMeadow()
    {
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Meadow);
        Raylib.EndDrawing();
    }

    /// <summary>Plays until the player closes the window or the game ends itself.</summary>
    public void Play(Engine engine, Action begin)
    {
        var hands = new Hands(engine.Input);
        begin();
        var (last, owed, isPaused) = (Raylib.GetTime(), Engine.StepSeconds, false);
        while (!engine.WantsToQuit)
        {
            if (Raylib.WindowShouldClose()) { engine.Quit(); break; }
            if (Raylib.IsWindowMinimized() != isPaused)
            {
                isPaused = !isPaused;
                if (isPaused) engine.Pause(); else engine.Resume();
                last = Raylib.GetTime();
            }
            if (isPaused)
            {
                Raylib.WaitTime(0.05);
                Raylib.PollInputEvents();
                ComeForwardNow();
                continue;
            }
            var now = Raylib.GetTime();
            var passed = (float)(now - last);
            last = now;
            KeepPlace();
            ComeForwardNow();
            if (Raylib.IsKeyPressed(KeyboardKey.F11)) Raylib.ToggleBorderlessWindowed();
            hands.Report(new Vector2((float)PixelWidth / Math.Max(Raylib.GetScreenWidth(), 1), (float)PixelHeight / Math.Max(Raylib.GetScreenHeight(), 1)));
            engine.World.Camera.Resize(PixelWidth, PixelHeight);
            for (owed = MathF.Min(owed + passed, LongestCatchUp); owed >= Engine.StepSeconds; owed -= Engine.StepSeconds) engine.Step();
            engine.BeginPicture(passed);
            Draw(engine, owed / Engine.StepSeconds);
        }
        place.Write(folder);
    }

    void Draw(Engine engine, float blend)
    {
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Meadow);
        Raylib.EndDrawing();
    }

    void KeepPlace()
    {
        var fullScreen = Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);
        var maximised = Raylib.IsWindowMaximized();
        if ((place.FullScreen, place.Maximised) != (fullScreen, maximised)) place = place with { FullScreen = fullScreen, Maximised = maximised };
        if (fullScreen || maximised) return;
        var corner = Raylib.GetWindowPosition();
        var (x, y, width, height) = ((int)corner.X, (int)corner.Y, Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        if ((place.X, place.Y, place.Width, place.Height) != (x, y, width, height))
            place = place with { X = x, Y = y, Width = width, Height = height };
    }

    /// <summary>From any thread.</summary>
    public void ComeForward() => wantsForward = true;

    void ComeForwardNow()
    {
        if (!wantsForward) return;
        wantsForward = false;
        if (Raylib.IsWindowMinimized()) Raylib.RestoreWindow();
        Raylib.SetWindowFocused();
    }

    /// <summary>Says something without the game's help, until the player closes the window or presses a key.</summary>
    public void ShowMessage(string[] lines)
    {
        while (!Raylib.WindowShouldClose() && Raylib.GetKeyPressed() == 0)
        {
            Raylib.BeginDrawing();
            Raylib.ClearBackground(new Color(0xFF, 0xF6, 0xE6, 0xFF));
            var y = 80;
            foreach (var line in lines)
            {
                Raylib.DrawText(line, 60, y, y == 80 ? 40 : 20, new Color(0x41, 0x4A, 0x5C, 0xFF));
                y += y == 80 ? 70 : 34;
            }
            Raylib.DrawText("Press any key to close this window.", 60, y + 20, 20, new Color(0x87, 0x98, 0xA9, 0xFF));
            Raylib.EndDrawing();
        }
    }

    public void Dispose() => Raylib.CloseWindow();
}
