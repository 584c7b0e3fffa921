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
static class SplashScreen
{
    /// <param name="sky">The index of the <see cref="Daytime"/> whose sky is shown.</param>
    public static void Draw(int sky)
    {
        var day = Daytime.All[(int)((uint)sky % Daytime.All.Count)];
        var size = new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        var side = FloatingIsland.TileSize * MathF.Min(size.X / Platform.Ui.Ui.ReferenceSize.X, size.Y / Platform.Ui.Ui.ReferenceSize.Y);
        var corner = size / 2 + new Vector2(-LoadingScene.Columns, -LoadingScene.Rows) * side / 2
            + new Vector2(0, FloatingIsland.OffsetY * side / FloatingIsland.TileSize);
        using var island = new LoadingIslandPicture(day.IsNight);
        var texture = island.LoadTexture();
        Raylib.BeginDrawing();
        Raylib.DrawRectangleGradientV(0, 0, (int)size.X, (int)size.Y, ToRaylib(day.Sky.Top), ToRaylib(day.Sky.Bottom));
        Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
        for (var i = 0; i < LoadingScene.Columns * LoadingScene.Rows; i++)
        {
            var (column, row) = (i % LoadingScene.Columns, i / LoadingScene.Columns);
            Raylib.DrawTexturePro(texture, LoadingIslandPicture.GetVisibleArea(column, row),
                new Rectangle(corner.X + column * side, corner.Y + row * side, side, side),
                Vector2.Zero, 0, ToRaylib(day.IslandTint));
        }
        Raylib.EndBlendMode();
        Raylib.EndDrawing();
        Raylib.UnloadTexture(texture);
    }

    static Color ToRaylib(Colour colour) => new(colour.R, colour.G, colour.B, colour.A);
}
