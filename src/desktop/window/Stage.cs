using Raylib_cs;
using Wendmoor.Desktop.Drawing;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Desktop.Window;

/// <summary>Draws a frame, which consists of the world and the interface over it.</summary>
sealed class Stage : IDisposable
{
    public static readonly Color Meadow = new(0xA9, 0xDC, 0x7C, 0xFF);

    WorldRenderer? world;
    UiCanvas? canvas;
    Ui? drawn;

    public bool HasBegun => canvas is not null;

    /// <summary>Whether the picture has reached its full detail, and no part of it is still missing.</summary>
    public bool IsSettled => (world is { IsSettled: true } || drawn is { HidesWorld: true }) && drawn is { Pictures.Wanted.Count: 0 };

    /// <summary>The number of triangles that the moving objects had in the last frame.</summary>
    public int MovingTriangles => world?.MovingTriangles ?? 0;

    public void Draw(Engine engine, float blend)
    {
        if (drawn != engine.Ui)
        {
            Raylib.ClearBackground(Meadow);
            // The first frame is drawn without the world, because compiling its shaders takes a moment, and the loading screen covers it anyway.
            canvas?.Dispose();
            (canvas, drawn) = (new UiCanvas(engine.Ui), engine.Ui);
        }
        else if (!engine.Ui.HidesWorld) (world ??= new WorldRenderer()).Draw(engine.World, blend, GameWindow.PixelWidth, GameWindow.PixelHeight);
        canvas!.Draw(engine.Ui, GameWindow.PixelWidth, GameWindow.PixelHeight);
    }

    public static void DrawMeadow()
    {
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Meadow);
        Raylib.EndDrawing();
    }

    public void Dispose()
    {
        canvas?.Dispose();
        world?.Dispose();
    }
}
