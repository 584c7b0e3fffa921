using System.Diagnostics;
using System.Numerics;
using Raylib_cs;
using Wendmoor.Desktop.Sound;
using Wendmoor.Hospital;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// The program's window and its main loop, which usually runs thirty steps of the game per second and draws at the refresh rate of the display.
/// </summary>
sealed class GameWindow : IDisposable
{
    // The longest delay, in seconds, for which the game catches up by running several steps at once. If the machine has paused for longer, the
    // rest of the time is skipped.
    const float MaxCatchUpSeconds = 4 * Engine.StepSeconds;

    // The longest delay, in seconds, for which the game catches up while its window doesn't have the focus. It is longer than the usual limit,
    // because some desktops then let the window draw only once per second, and the game still has to run at its normal speed.
    const float MaxBackgroundCatchUpSeconds = 2;

    readonly string? folder;
    readonly FrameRenderer renderer = new();
    readonly AudioOutput audio = new();
    readonly ScreenAwake screenAwake = new();
    WindowPlacement placement;
    PointerShape pointerShape;
    int lastMonitorCount = Raylib.GetMonitorCount();
    Engine? engine;
    volatile bool isFrontRequested, isCloseRequested;

    GameWindow(string? folder, WindowPlacement placement)
    {
        this.folder = folder;
        this.placement = placement;
    }

    /// <summary>Whether a person is playing. False while an automated play controls the game.</summary>
    public bool IsPlayerInControl { get; set; } = true;

    /// <summary>
    /// Whether the game runs as fast as the machine allows and only draws a frame now and then. Used for automated plays that take screenshots.
    /// </summary>
    public bool RunsAtMaxSpeed { get; set; }

    /// <summary>Whether the game has ended only to start again, for example because data files have changed.</summary>
    public bool IsRestarting => engine is { IsRestarting: true } && !isClosed;
    bool isClosed;

    public static int PixelWidth => Math.Max(Raylib.GetRenderWidth(), 1);
    public static int PixelHeight => Math.Max(Raylib.GetRenderHeight(), 1);

    /// <summary>The number of pixels per unit of the mouse position, which can be more than 1 on a high-density display.</summary>
    public static Vector2 PointerScale =>
        new Vector2(PixelWidth, PixelHeight) / new Vector2(Math.Max(Raylib.GetScreenWidth(), 1), Math.Max(Raylib.GetScreenHeight(), 1));

    /// <summary>Opens the window and shows a first picture, before the game itself is loaded.</summary>
    /// <param name="folder">The folder in which the window's position is stored; null for a window that only shows a message.</param>
    public static GameWindow Open(string? folder)
    {
        var placement = folder is null ? new() : WindowPlacement.Read(folder);
        DriverMemory.KeepFreedMemory();
        // Without AlwaysRunWindow, raylib blocks the program while the window is minimised, and the game is never told about the pause.
        var flags = ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.AlwaysRunWindow;
        // This flag is for macOS, which measures windows in points that may consist of several pixels. On other systems, it would make raylib's
        // sizes wrong as soon as the window is resized.
        if (OperatingSystem.IsMacOS()) flags |= ConfigFlags.HighDpiWindow;
        WindowOpener.OpenOrExit(placement.Width, placement.Height, flags);
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        Raylib.SetExitKey(KeyboardKey.Null);
        FitToSmallScreen(ScreenBox.GetMonitorBox(Raylib.GetCurrentMonitor()));
        LimitFrameRate();
        if (placement.IsFirst && !OperatingSystem.IsMacOS()) EnlargeOnDenseDisplay();
        var corner = Raylib.GetWindowPosition();
        var screen = ScreenBox.GetMonitorBox(Raylib.GetCurrentMonitor());
        if (placement is { X: { } x, Y: { } y } && FindScreenAt(x, y) is { } previousScreen)
        {
            corner = new Vector2(x, y);
            screen = previousScreen;
            Raylib.SetWindowPosition(x, y);
        }
        if (OperatingSystem.IsWindows()) WindowsFrame.FitOnScreen(NativeHandle);
        if (OperatingSystem.IsLinux()) LinuxFrame.FitOnScreen(corner, screen);
        if (placement.FullScreen) ChangeSizeAndWait(ToggleFullScreen);
        else if (placement.Maximised) ChangeSizeAndWait(Raylib.MaximizeWindow);
        SplashScreen.Draw(placement.Sky);
        WindowIcon.SetOnWindow();
        var window = new GameWindow(folder, placement);
        SessionEndHandler.Install(NativeHandle, window.SaveAndQuitAtOnce);
        if (OperatingSystem.IsWindows()) StrayReleaseFilter.Install(NativeHandle);
        if (OperatingSystem.IsLinux()) LinuxPointer.Watch();
        return window;
    }

    static unsafe nint NativeHandle => (nint)Raylib.GetWindowHandle();

    /// <summary>Stores which sky the window shows when it next opens. This is done immediately, in case the window is never closed properly.</summary>
    public void StoreNextSky(int next)
    {
        placement = placement with { Sky = next };
        if (folder is not null) placement.Write(folder);
    }

    /// <summary>
    /// Sets the smallest size that the player can give the window, so that texts stay easy to read. On a small screen, this size is reduced, and
    /// so is the window itself if it is larger than the screen.
    /// </summary>
    static void FitToSmallScreen(ScreenBox screen)
    {
        // The fraction of the screen that title bars and panels leave free.
        const float maxScreenFraction = 0.85f;
        Raylib.SetWindowMinSize(Math.Min(960, (int)(screen.Width * maxScreenFraction)), Math.Min(600, (int)(screen.Height * maxScreenFraction)));
        var (width, height) = (Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        if (width <= screen.Width && height <= screen.Height) return;
        Raylib.SetWindowSize(Math.Min(width, screen.Width), Math.Min(height, screen.Height));
        Raylib.SetWindowPosition(screen.Left, screen.Top);
    }

    static void EnlargeOnDenseDisplay()
    {
        const float maxScreenFraction = 0.85f;
        var size = new Vector2(PixelWidth, PixelHeight);
        var monitor = Raylib.GetCurrentMonitor();
        var maxFactor = new Vector2(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor)) * maxScreenFraction / size;
        var newSize = size * MathF.Min(Raylib.GetWindowScaleDPI().X, MathF.Min(maxFactor.X, maxFactor.Y));
        if (newSize.X <= size.X) return;
        var corner = Raylib.GetWindowPosition() - (newSize - size) / 2;
        Raylib.SetWindowSize((int)newSize.X, (int)newSize.Y);
        Raylib.SetWindowPosition((int)corner.X, (int)corner.Y);
    }

    /// <summary>
    /// Changes the window's size and waits until the desktop has done so, for a quarter of a second at most. Otherwise, the next frame might fill
    /// only a part of the window.
    /// </summary>
    static void ChangeSizeAndWait(Action change)
    {
        const double maxWaitSeconds = 0.25;
        var (width, height) = (Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        var start = Raylib.GetTime();
        change();
        while ((Raylib.GetScreenWidth(), Raylib.GetScreenHeight()) == (width, height) && Raylib.GetTime() < start + maxWaitSeconds)
        {
            Thread.Sleep(5);
            Raylib.PollInputEvents();
        }
        // The graphics driver only notices the new size when a frame is drawn.
        Raylib.BeginDrawing();
        Raylib.EndDrawing();
    }

    static void ToggleFullScreen()
    {
        // If the game was in full screen before the desktop had started, raylib has to end it.
        if (OperatingSystem.IsLinux() && !Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode) && LinuxFrame.TryToggleFullScreen()) return;
        Raylib.ToggleBorderlessWindowed();
        // raylib keeps a full-screen window on top of all others, so players who switch to another program would still see this one.
        Raylib.ClearWindowState(ConfigFlags.TopmostWindow);
    }

    // Limits the number of frames per second, because some drivers don't wait for the display, and the processor would then draw as many frames
    // as it can. A window without the focus may still be visible, but doesn't need to be as smooth.
    static void LimitFrameRate(bool isInForeground = true) =>
        Raylib.SetTargetFPS(isInForeground ? Math.Max(Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor()), 60) * 5 / 4 : 15);

    /// <summary>
    /// Returns the screen on which the top left part of a window at this position can be seen; null if there is none, for example because a
    /// monitor has been disconnected.
    /// </summary>
    static ScreenBox? FindScreenAt(int x, int y)
    {
        for (var monitor = 0; monitor < Raylib.GetMonitorCount(); monitor++)
            if (ScreenBox.GetMonitorBox(monitor) is var screen && x >= screen.Left - 100 && x < screen.Right - 100 && y >= screen.Top
                && y < screen.Bottom - 100)
                return screen;
        return null;
    }

    /// <summary>Runs the game until the player closes the window or the game ends itself.</summary>
    /// <param name="beforeStep">Called before each game step. If it returns false, this method returns immediately, and the window stays open.</param>
    public void RunGame(Engine newEngine, Func<bool>? beforeStep = null)
    {
        if (engine != newEngine)
        {
            engine = newEngine;
            isClosed = false;
        }
        Clipboard.Current.WriteToSystem = OperatingSystem.IsLinux() ? LinuxClipboard.Write : Raylib.SetClipboardText;
        Clipboard.Current.ReadFromSystem = OperatingSystem.IsLinux() ? LinuxClipboard.Read : Raylib.GetClipboardText_;
        engine.BringToFront = BringToFront;
        SystemNotifications.InstallFor(engine, BringToFront);
        var playerInput = new PlayerInput(engine.Input);
        var lastTime = Raylib.GetTime();
        var pendingSeconds = Engine.StepSeconds;
        var isPaused = false;
        var lastSave = new LastSaveTimer(engine);
        while (lastSave.MustKeepRunning)
        {
            if (!isPaused) engine.CheckForSleep();
            if (TakeCloseRequest() || Raylib.WindowShouldClose())
            {
                isClosed = true;
                engine.Quit();
            }
            if (!engine.IsQuitting && Raylib.IsWindowMinimized() != isPaused)
            {
                isPaused = !isPaused;
                audio.IsPaused = isPaused;
                if (isPaused)
                {
                    // While the window is hidden, the program isn't told when a key is released. All keys are therefore treated as released.
                    playerInput.ReleaseAll();
                    engine.Pause();
                }
                else
                {
                    playerInput.IgnoreMissedClicks();
                    engine.Resume();
                }
                lastTime = Raylib.GetTime();
            }
            HandleFrontRequest();
            UpdateIsInForeground(isPaused);
            if (isPaused && !engine.IsQuitting)
            {
                // raylib's own method for waiting keeps the processor busy for part of the time.
                Thread.Sleep(50);
                Raylib.PollInputEvents();
                continue;
            }
            var now = Raylib.GetTime();
            var elapsedSeconds = (float)(now - lastTime);
            lastTime = now;
            UpdatePlacement();
            if (IsPlayerInControl)
            {
                HandleMonitorChange();
                if (OperatingSystem.IsLinux() && LinuxPointer.HasEnteredWithHeldButton() is { } isButtonHeld) playerInput.HandlePointerEntry(isButtonHeld);
                playerInput.ReportToGame(PointerScale, isTyping: newEngine.Ui.Focus.Element is TextField);
                UpdateMouseCursor();
            }
            ApplyWindowSize();
            if (RunsAtMaxSpeed)
            {
                // Several steps run for each frame that is drawn. The number is limited, because worker threads would otherwise fall behind the game.
                for (var steps = 0; steps < 60; steps++)
                {
                    if (beforeStep?.Invoke() == false) return;
                    engine.Step();
                    engine.BeginDraw(Engine.StepSeconds);
                }
                Draw(elapsedSeconds: 0, stepFraction: 1);
                continue;
            }
            var skippedSeconds = MathF.Max(0, pendingSeconds + elapsedSeconds - (Raylib.IsWindowFocused() ? MaxCatchUpSeconds : MaxBackgroundCatchUpSeconds));
            for (pendingSeconds += elapsedSeconds - skippedSeconds; pendingSeconds >= Engine.StepSeconds; pendingSeconds -= Engine.StepSeconds)
            {
                if (beforeStep?.Invoke() == false) return;
                engine.Step();
                // F11 isn't used on macOS, where it shows the desktop. The green button in the title bar switches to full screen there.
                if (engine.Input.WasPressed(Key.F11) && !OperatingSystem.IsMacOS()) ToggleFullScreen();
                if (ContentReload.IsEnabled && engine.Input.WasPressed(ContentReload.ReloadKey) && !engine.IsQuitting && ContentReload.CanReadAllFiles())
                    engine.Restart();
            }
            engine.Input.AddSkippedTime(skippedSeconds);
            Draw(elapsedSeconds, pendingSeconds / Engine.StepSeconds);
        }
        StoreWindowPlacement();
    }

    /// <summary>
    /// Saves and ends the game without drawing another frame. Called when the player logs off or shuts the computer down, because the system
    /// doesn't wait for the next frame.
    /// </summary>
    void SaveAndQuitAtOnce()
    {
        if (engine is not { } runningEngine || !Engine.IsRunning || Engine.Current != runningEngine) return;
        runningEngine.Quit();
        // The game doesn't run faster than usual, because it would otherwise begin one save after another while a slow disk is still busy.
        for (var lastSave = new LastSaveTimer(runningEngine); lastSave.MustKeepRunning; Thread.Sleep((int)(Engine.StepSeconds * 1000))) runningEngine.Step();
        Log.Info(!runningEngine.CanExit ? "The session ends before the last save has been completed."
            : SaveSynchronizer.Instance.HasLastSaveFailed ? "The session ends. The last save was refused." : "The session ends. The last save is done.");
        StoreWindowPlacement();
    }

    void StoreWindowPlacement()
    {
        if (IsPlayerInControl && folder is not null) placement.Write(folder);
    }

    /// <summary>Changes the shape of the mouse pointer, but only if it is different, because every change delays the next frame.</summary>
    void UpdateMouseCursor()
    {
        if (engine!.Ui.Pointer.Shape == pointerShape) return;
        pointerShape = engine.Ui.Pointer.Shape;
        Raylib.SetMouseCursor(pointerShape switch
        {
            PointerShape.Hand => MouseCursor.PointingHand,
            PointerShape.Text => MouseCursor.IBeam,
            _ => MouseCursor.Default
        });
    }

    /// <summary>
    /// Tells the game whether its window is in use, and adjusts everything that depends on this, such as the frame rate and notifications.
    /// </summary>
    void UpdateIsInForeground(bool isHidden)
    {
        var isInForeground = !IsPlayerInControl || !isHidden && Raylib.IsWindowFocused();
        if (engine!.IsInForeground != isInForeground) LimitFrameRate(isInForeground);
        engine.IsInForeground = isInForeground;
        screenAwake.KeepAwakeIf(IsPlayerInControl && isInForeground);
        if (!isInForeground) (OutsideServices.Current.Notifications.Implementation as NotificationScheduler)?.ShowDueNotifications();
    }

    /// <summary>
    /// Fits a window in full-screen mode to its screen again when the number of screens has changed. A window whose screen was disconnected would
    /// otherwise keep its size and lie outside the other screens, where it can't be moved because it has no title bar.
    /// </summary>
    void HandleMonitorChange()
    {
        var monitorCount = Raylib.GetMonitorCount();
        if (monitorCount == lastMonitorCount) return;
        lastMonitorCount = monitorCount;
        if (monitorCount == 0 || !Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode)) return;
        ChangeSizeAndWait(ToggleFullScreen);
        ChangeSizeAndWait(ToggleFullScreen);
    }

    void ApplyWindowSize()
    {
        engine!.World.Camera.Resize(PixelWidth, PixelHeight);
        engine.Ui.Resize(PixelWidth, PixelHeight);
    }

    void Draw(float elapsedSeconds, float stepFraction)
    {
        engine!.BeginDraw(elapsedSeconds);
        audio.Update(engine);
        if (!renderer.HasDrawnFrame && engine.Ui.PrepareQuads().QuadCount == 0)
        {
            // Until the game has something to show, the splash screen stays in the window.
            Raylib.PollInputEvents();
            Raylib.WaitTime(0.004);
            return;
        }
        Raylib.BeginDrawing();
        renderer.Draw(engine, stepFraction);
        Raylib.EndDrawing();
    }

    /// <summary>Draws a frame, without the limit on frames per second, and measures how long this takes.</summary>
    /// <returns>The milliseconds taken by an empty frame, and by the real one after it.</returns>
    public (double Empty, double Full) MeasureFrame(float elapsedSeconds, float stepFraction)
    {
        Raylib.SetTargetFPS(0);
        var start = Stopwatch.GetTimestamp();
        FrameRenderer.DrawEmptyFrame();
        var emptyFrameTime = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        Draw(elapsedSeconds, stepFraction);
        var totalTime = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        LimitFrameRate();
        return (emptyFrameTime, totalTime - emptyFrameTime);
    }

    /// <summary>
    /// Whether the window is as large as the screen, which means that it is in full-screen mode. raylib's own flag isn't set if the player has
    /// used the green button on macOS, or a menu or key of a Linux desktop. The height alone isn't enough, because some desktops divide the screen
    /// between windows without title bars.
    /// </summary>
    static bool CoversScreen => Raylib.GetCurrentMonitor() is var monitor
        && Raylib.GetScreenWidth() >= Raylib.GetMonitorWidth(monitor) && Raylib.GetScreenHeight() >= Raylib.GetMonitorHeight(monitor);

    void UpdatePlacement()
    {
        // Windows reports neither the size nor the position of a window while it is minimised.
        if (Raylib.IsWindowMinimized()) return;
        var fullScreen = Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode) || OperatingSystem.IsLinux() && CoversScreen;
        var maximised = Raylib.IsWindowMaximized();
        if ((placement.FullScreen, placement.Maximised) != (fullScreen, maximised))
            placement = placement with { FullScreen = fullScreen, Maximised = maximised };
        if (fullScreen || maximised || OperatingSystem.IsMacOS() && CoversScreen) return;
        var corner = Raylib.GetWindowPosition();
        var x = (int)corner.X;
        var y = (int)corner.Y;
        var width = Raylib.GetScreenWidth();
        var height = Raylib.GetScreenHeight();
        if ((placement.X, placement.Y, placement.Width, placement.Height) != (x, y, width, height))
            placement = placement with { X = x, Y = y, Width = width, Height = height };
    }

    public static void Hide() => Raylib.SetWindowState(ConfigFlags.HiddenWindow);

    /// <summary>Can be called from any thread.</summary>
    public void BringToFront() => isFrontRequested = true;

    /// <summary>Closes the window as if the player had done it. Can be called from any thread.</summary>
    public void Close() => isCloseRequested = true;

    /// <summary>Whether the window has been asked to close. Returns true only once for each request.</summary>
    public bool TakeCloseRequest()
    {
        if (!isCloseRequested) return false;
        isCloseRequested = false;
        return true;
    }

    /// <summary>Shows the window in front of the others if <see cref="BringToFront"/> has been called. Call this in each frame.</summary>
    public void HandleFrontRequest()
    {
        if (!isFrontRequested) return;
        isFrontRequested = false;
        if (Raylib.IsWindowMinimized()) Raylib.RestoreWindow();
        Raylib.SetWindowFocused();
    }

    /// <summary>Saves a screenshot of the window. Before that, draws a limited number of frames so that the picture can reach its full detail.</summary>
    /// <returns>The number of colours in the picture. An empty picture has few.</returns>
    public unsafe int SaveScreenshot(string file)
    {
        const int maxFrames = 300;
        for (var frames = 0; frames < 3 || (frames < maxFrames && !renderer.IsFullyDrawn); frames++) Draw(elapsedSeconds: 0, stepFraction: 1);
        Raylib.BeginDrawing();
        renderer.Draw(engine!, stepFraction: 1);
        Rlgl.DrawRenderBatchActive();
        var picture = Raylib.LoadImageFromScreen();
        Raylib.EndDrawing();
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        var isWritten = Raylib.ExportImage(picture, file);
        var colours = new HashSet<int>(new ReadOnlySpan<int>(picture.Data, picture.Width * picture.Height).ToArray()).Count;
        Raylib.UnloadImage(picture);
        if (!isWritten) throw new IOException($"{file} can't be written");
        return colours;
    }

    public void Resize(int width, int height)
    {
        Raylib.SetWindowSize(width, height);
        var pixels = new Vector2(width, height) * PointerScale;
        // The system takes a while to resize the window, and may make it smaller than requested, so the number of tries is limited.
        for (var tries = 0; tries < 30 && (PixelWidth, PixelHeight) != ((int)pixels.X, (int)pixels.Y); tries++) Draw(elapsedSeconds: 0, stepFraction: 1);
        ApplyWindowSize();
    }

    public void Dispose()
    {
        audio.Dispose();
        renderer.Dispose();
        Raylib.CloseWindow();
    }
}
