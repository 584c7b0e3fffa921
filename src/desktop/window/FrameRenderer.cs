using Raylib_cs;
using Wendmoor.Desktop.Drawing;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Desktop.Window;

/// <summary>Draws each frame, which consists of the interface and, if it is visible, the world behind it.</summary>
sealed class FrameRenderer : IDisposable
{
    public static readonly Color BackgroundColour = new(0xA9, 0xDC, 0x7C, 0xFF);

    WorldRenderer? world;
    UiCanvas? canvas;
    Ui? drawnUi;

    public bool HasDrawnFrame => canvas is not null;

    /// <summary>Whether the picture has reached its full detail, and no part of it is still missing.</summary>
    public bool IsFullyDrawn => (world is { IsFullyDrawn: true } || drawnUi is { IsWorldHidden: true }) && drawnUi is { Pictures.Requested.Count: 0 };

    public int MovingTriangleCount => world?.MovingTriangleCount ?? 0;

    public void Draw(Engine engine, float stepFraction)
    {
        if (drawnUi != engine.Ui)
        {
            Raylib.ClearBackground(BackgroundColour);
            // The first frame is drawn without the world, because compiling its shaders takes a moment, and the loading screen covers it anyway.
            canvas?.Dispose();
            canvas = new UiCanvas(engine.Ui);
            drawnUi = engine.Ui;
        }
        else if (!engine.Ui.IsWorldHidden) (world ??= new WorldRenderer()).Draw(engine.World, stepFraction, GameWindow.PixelWidth, GameWindow.PixelHeight);
        canvas!.Draw(engine.Ui, GameWindow.PixelWidth, GameWindow.PixelHeight);
    }

    public static void DrawEmptyFrame()
    {
        Raylib.BeginDrawing();
        Raylib.ClearBackground(BackgroundColour);
        Raylib.EndDrawing();
    }

    public void Dispose()
    {
        canvas?.Dispose();
        world?.Dispose();
    }
}
