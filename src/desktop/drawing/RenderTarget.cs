using Raylib_cs;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// A texture that can be drawn into. If it has a depth texture, shaders can read that too, which isn't possible with raylib's own render
/// textures. Row 0 is the bottom row, as in OpenGL.
/// </summary>
sealed class RenderTarget : IDisposable
{
    readonly uint framebuffer = Rlgl.LoadFramebuffer();

    public unsafe RenderTarget(int width, int height, bool hasDepth = true)
    {
        (Width, Height) = (width, height);
        ColourTexture = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        var texture = new Texture2D { Id = ColourTexture, Mipmaps = 1 };
        Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(texture, TextureWrap.Clamp);
        Rlgl.FramebufferAttach(framebuffer, ColourTexture, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        if (!hasDepth) return;
        DepthTexture = Rlgl.LoadTextureDepth(width, height, false);
        Rlgl.FramebufferAttach(framebuffer, DepthTexture, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
    }

    public int Width { get; }
    public int Height { get; }
    public uint ColourTexture { get; }
    public uint DepthTexture { get; }

    /// <summary>Clears a part of the target and directs drawing to it.</summary>
    public void BeginDrawing(int x, int y, int width, int height, Colour background)
    {
        Rlgl.EnableFramebuffer(framebuffer);
        Rlgl.Viewport(x, y, width, height);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(x, y, width, height);
        Rlgl.ClearColor(background.R, background.G, background.B, background.A);
        Rlgl.ClearScreenBuffers();
        Rlgl.DisableScissorTest();
    }

    /// <summary>
    /// Like <see cref="BeginDrawing"/>, but only clears the lower left part, and limits drawing to it until the scissor test is switched off.
    /// </summary>
    public void BeginDrawingPart(int width, int height, int partWidth, int partHeight)
    {
        Rlgl.EnableFramebuffer(framebuffer);
        Rlgl.Viewport(0, 0, width, height);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(0, 0, partWidth, partHeight);
        Rlgl.ClearColor(0, 0, 0, 0);
        Rlgl.ClearScreenBuffers();
    }

    /// <summary>Returns all pixels, with four bytes each and the lowest row first.</summary>
    public unsafe byte[] ReadPixels()
    {
        var pixels = new byte[Width * Height * 4];
        var source = (byte*)Rlgl.ReadTexturePixels(ColourTexture, Width, Height, PixelFormat.UncompressedR8G8B8A8);
        new ReadOnlySpan<byte>(source, pixels.Length).CopyTo(pixels);
        Raylib.MemFree(source);
        return pixels;
    }

    /// <summary>Replaces all pixels. They must be in the format of <see cref="ReadPixels"/>.</summary>
    public unsafe void WritePixels(byte[] pixels)
    {
        fixed (byte* data = pixels) Rlgl.UpdateTexture(ColourTexture, 0, 0, Width, Height, PixelFormat.UncompressedR8G8B8A8, data);
    }

    /// <summary>Directs drawing to the target without clearing it.</summary>
    public void ResumeDrawing() => Rlgl.EnableFramebuffer(framebuffer);

    public void Dispose()
    {
        Rlgl.UnloadFramebuffer(framebuffer); // this also unloads the depth texture
        Rlgl.UnloadTexture(ColourTexture);
    }
}
