using Raylib_cs;
using Wendmoor.Art;
using Wendmoor.Desktop.Drawing;
using Wendmoor.Desktop.Window;

namespace Wendmoor.Desktop;

/// <summary>Saves pictures that each show several of the game's models, so that a change of appearance can be checked at a glance.</summary>
static class ModelSheets
{
    const int Width = 1600, Height = 900;

    public static int Write(IReadOnlyList<string> arguments)
    {
        var folder = arguments.Count > 0 ? arguments[0] : "sheets";
        Directory.CreateDirectory(folder);
        WindowOpener.OpenOrExit(Width, Height, ConfigFlags.HiddenWindow);
        foreach (var sheet in ModelSheet.All)
            if (arguments.Count < 2 || arguments.Skip(1).Any(sheet.Name.StartsWith)) SaveSheet(sheet, Path.Combine(folder, sheet.Name + ".png"));
        Raylib.CloseWindow();
        return 0;
    }

    static void SaveSheet(ModelSheet sheet, string file)
    {
        using var engine = new Engine();
        using var renderer = new WorldRenderer();
        engine.World.Camera.Target = ModelSheet.Middle;
        engine.World.Camera.HalfVisibleHeight = sheet.Size;
        sheet.PlaceModels();
        for (var i = 0; i < 20; i++) engine.Step();
        // Everything that doesn't move gets sharper from frame to frame, so frames are drawn until the picture is finished.
        for (var frame = 0; frame < 400 && (frame < 3 || !renderer.IsFullyDrawn); frame++)
        {
            Raylib.BeginDrawing();
            Raylib.ClearBackground(new Color(0xA9, 0xDC, 0x7C, 0xFF));
            renderer.Draw(engine.World, stepFraction: 1, Width, Height);
            Rlgl.DrawRenderBatchActive();
            if (renderer.IsFullyDrawn || frame == 399)
            {
                var image = Raylib.LoadImageFromScreen();
                Raylib.ExportImage(image, file);
                Raylib.UnloadImage(image);
            }
            Raylib.EndDrawing();
        }
        Console.WriteLine(file);
    }
}
