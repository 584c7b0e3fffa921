using System.Numerics;
using Raylib_cs;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Desktop;

/// <summary>
/// Remembers a full screen as one picture: without a graphics card that costs a fraction of drawing its hundreds of pieces again in
/// each frame. While little on it moves, only that part is drawn anew.
/// </summary>
sealed class KeptScreen : IDisposable
{
    /// <summary>
    /// Whether it costs less to show the whole screen as one picture than to draw its pieces. With pixels for 0.5 windows that took a fifth longer,
    /// with 0.8 a fifth less, however many pieces there were.
    /// </summary>
    public static bool IsWorthIt(QuadBatches pieces, Vector4 window) => pieces.Touched > 0.65f * window.Z * window.W;

    RenderTexture2D picture;
    Vector4 old = ScreenChanges.Nothing;

    /// <summary>Whether so large a part changes that the window itself is the better place to draw it.</summary>
    public static bool IsTooMuch(Vector4 changed, Vector4 window) =>
        changed.Z > changed.X && (changed.Z - changed.X) * (changed.W - changed.Y) > 0.4f * window.Z * window.W;

    /// <summary>What lies in this part, in pixels, no longer looks as it is remembered.</summary>
    public void Forget(Vector4 part) => old = ScreenChanges.Around(old, part);

    /// <returns>False when the whole screen is remembered. Else it is to be drawn now, until <see cref="End"/>; only what is old is touched.</returns>
    public bool Begin(int width, int height)
    {
        if (picture.Texture.Width != width || picture.Texture.Height != height)
        {
            Dispose();
            picture = Raylib.LoadRenderTexture(width, height);
            old = new Vector4(0, 0, width, height);
        }
        int left = Math.Max(0, (int)MathF.Floor(old.X)), top = Math.Max(0, (int)MathF.Floor(old.Y));
        int right = Math.Min(width, (int)MathF.Ceiling(old.Z)), bottom = Math.Min(height, (int)MathF.Ceiling(old.W));
        old = ScreenChanges.Nothing;
        if (left >= right || top >= bottom) return false;
        Raylib.BeginTextureMode(picture);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(left, height - bottom, right - left, bottom - top);
        Raylib.ClearBackground(Color.Blank);
        return true;
    }

    public static void End()
    {
        Rlgl.DisableScissorTest();
        Raylib.EndTextureMode();
    }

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
        picture = default;
    }
}
