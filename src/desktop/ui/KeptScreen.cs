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

    /// <returns>False when this version of the screen is remembered. Else it is to be drawn now, until <see cref="End"/>.</returns>
    public bool Begin(int version, int width, int height)
    {
        if (picture.Texture.Width != width || picture.Texture.Height != height)
        {
            Dispose();
            picture = Raylib.LoadRenderTexture(width, height);
        }
        if (this.version == version) return false;
        this.version = version;
        Raylib.BeginTextureMode(picture);
        Raylib.ClearBackground(Color.Blank);
        return true;
    }

    public static void End() => Raylib.EndTextureMode();

    public void Show()
    {
        Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
        // The picture's rows begin at the bottom; the window counts in points, of which a dense display has fewer than pixels.
        Raylib.DrawTexturePro(picture.Texture, new Rectangle(0, 0, picture.Texture.Width, -picture.Texture.Height),
            new Rectangle(0, 0, Raylib.GetScreenWidth(), Raylib.GetScreenHeight()), Vector2.Zero, 0, Color.White);
        Raylib.EndBlendMode();
    }

    public void Dispose()
    {
        if (picture.Id != 0) Raylib.UnloadRenderTexture(picture);
        (picture, version) = (default, -1);
    }
}
