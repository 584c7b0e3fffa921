using System.Numerics;
using Raylib_cs;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Desktop;

/// <summary>
/// Caches the interface as one picture. Without a graphics card, this is faster than drawing its hundreds of parts again in every frame. If only
/// a small part of the interface changes, only that part is redrawn. Empty areas aren't drawn at all.
/// </summary>
sealed class InterfaceCache : IDisposable
{
    readonly List<Vector4> strips = [];
    RenderTexture2D picture;
    Vector4 outdatedArea = ScreenChanges.Empty;

    /// <summary>
    /// Whether so much of the interface has changed that drawing all of it directly to the window is faster than updating the cached picture.
    /// </summary>
    public static bool IsRedrawFaster(Vector4 changed, Vector4 window) =>
        changed.Z > changed.X && (changed.Z - changed.X) * (changed.W - changed.Y) > 0.4f * window.Z * window.W;

    public uint FramebufferId => picture.Id;

    /// <summary>Marks a part of the cached picture as out of date, and notes which areas now contain something to draw.</summary>
    public void Invalidate(QuadBatches batches, Vector4 part)
    {
        outdatedArea = ScreenChanges.Union(outdatedArea, part);
        batches.FindCoveredStrips(strips);
    }

    /// <returns>True if a part of the cached picture is out of date. The caller then has to draw the interface and call <see cref="EndUpdate"/>.</returns>
    public bool BeginUpdate(int width, int height)
    {
        if (picture.Texture.Width != width || picture.Texture.Height != height)
        {
            Dispose();
            picture = Raylib.LoadRenderTexture(width, height);
            outdatedArea = new Vector4(0, 0, width, height);
        }
        int left = Math.Max(0, (int)MathF.Floor(outdatedArea.X)), top = Math.Max(0, (int)MathF.Floor(outdatedArea.Y));
        int right = Math.Min(width, (int)MathF.Ceiling(outdatedArea.Z)), bottom = Math.Min(height, (int)MathF.Ceiling(outdatedArea.W));
        outdatedArea = ScreenChanges.Empty;
        if (left >= right || top >= bottom) return false;
        Raylib.BeginTextureMode(picture);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(left, height - bottom, right - left, bottom - top);
        Raylib.ClearBackground(Color.Blank);
        return true;
    }

    public static void EndUpdate()
    {
        Rlgl.DisableScissorTest();
        Raylib.EndTextureMode();
    }

    public void Draw()
    {
        Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
        // The window is measured in points. On a high-density display, each point can consist of several pixels.
        var scaleX = (float)Raylib.GetScreenWidth() / picture.Texture.Width;
        var scaleY = (float)Raylib.GetScreenHeight() / picture.Texture.Height;
        foreach (var strip in strips)
        {
            var (width, height) = (strip.Z - strip.X, strip.W - strip.Y);
            // The rows of the texture are stored from bottom to top.
            Raylib.DrawTexturePro(picture.Texture, new Rectangle(strip.X, picture.Texture.Height - strip.W, width, -height),
                new Rectangle(strip.X * scaleX, strip.Y * scaleY, width * scaleX, height * scaleY), Vector2.Zero, 0, Color.White);
        }
        Raylib.EndBlendMode();
    }

    public void Dispose()
    {
        if (picture.Id != 0) Raylib.UnloadRenderTexture(picture);
        picture = default;
    }
}
