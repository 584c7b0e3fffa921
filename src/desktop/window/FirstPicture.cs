using System.Numerics;
using Raylib_cs;
using Wendmoor.Art;
using Wendmoor.Core;
using Wendmoor.Desktop.Drawing;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// The picture that the window shows before the game has started. It looks like the game's own loading screen, so that the player doesn't notice
/// when that screen takes over. The floating island in it is a ready-made picture that comes with the program.
/// </summary>
static class FirstPicture
{
    /// <param name="sky">The index of the <see cref="Daytime"/> whose sky is shown.</param>
    public static void Draw(int sky)
    {
        var day = Daytime.All[(int)((uint)sky % Daytime.All.Count)];
        var size = new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        var side = FloatingIsland.Side * MathF.Min(size.X / Platform.Ui.Ui.Reference.X, size.Y / Platform.Ui.Ui.Reference.Y);
        var corner = size / 2 + new Vector2(-LoadingScene.Across, -LoadingScene.Down) * side / 2
            + new Vector2(0, FloatingIsland.Drop * side / FloatingIsland.Side);
        using var island = new IslandPicture();
        var texture = island.Upload();
        Raylib.BeginDrawing();
        Raylib.DrawRectangleGradientV(0, 0, (int)size.X, (int)size.Y, Ink(day.Sky.Top), Ink(day.Sky.Bottom));
        Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
        for (var i = 0; i < LoadingScene.Across * LoadingScene.Down; i++)
        {
            var (column, row) = (i % LoadingScene.Across, i / LoadingScene.Across);
            Raylib.DrawTexturePro(texture, IslandPicture.Inside(column, row), new Rectangle(corner.X + column * side, corner.Y + row * side, side, side),
                Vector2.Zero, 0, Ink(day.Tint));
        }
        Raylib.EndBlendMode();
        Raylib.EndDrawing();
        Raylib.UnloadTexture(texture);
    }

    static Color Ink(Colour colour) => new(colour.R, colour.G, colour.B, colour.A);
}
