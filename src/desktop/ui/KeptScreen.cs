using System.Numerics;
using Raylib_cs;

namespace Wendmoor.Desktop;

/// <summary>
/// Remembers a full screen as one picture while nothing on it changes: without a graphics card that costs a fraction of drawing its
/// hundreds of pieces again in each frame.
/// </summary>
sealed class KeptScreen : IDisposable
{
    /// <summary>The main screen alone has fewer pieces, and covers too little of the window for this to pay.</summary>
    public const int WorthKeeping = 350;

    RenderTexture2D picture;
    int version = -1;

    /// <param name="draw">Draws the screen, once for each version of it.</param>
    public void Show(int version, int width, int height, Action draw)
    {
        if (picture.Texture.Width != width || picture.Texture.Height != height)
        {
            Dispose();
            picture = Raylib.LoadRenderTexture(width, height);
        }
        if (this.version != version)
        {
            this.version = version;
            Raylib.BeginTextureMode(picture);
            Raylib.ClearBackground(Color.Blank);
            draw();
            Raylib.EndTextureMode();
        }
        Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
        // The picture's rows begin at the bottom; the window counts in points, of which a dense display has fewer than pixels.
        Raylib.DrawTexturePro(picture.Texture, new Rectangle(0, 0, width, -height),
            new Rectangle(0, 0, Raylib.GetScreenWidth(), Raylib.GetScreenHeight()), Vector2.Zero, 0, Color.White);
        Raylib.EndBlendMode();
    }

    public void Dispose()
    {
        if (picture.Id != 0) Raylib.UnloadRenderTexture(picture);
        (picture, version) = (default, -1);
    }
}
