using System.Numerics;
using Raylib_cs;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// A texture with the shadows of the static scenery on the whole map. For each point of the ground, the red channel is the greatest height at
/// which something blocks the line from there to the sun. The green channel is the strength of the soft shadow on the ground, and the blue one
/// darkens the ground under objects and close to them. Small changes are painted at once. Large ones are painted section by section, beginning
/// with those in view.
/// </summary>
sealed class ShadowMap : IDisposable
{
    const float TexelsPerTile = 23;
    const int MaxSize = 4096, SectionSize = 256;

    /// <summary>The margin around each painted section that the blur needs, in texels.</summary>
    const int SectionMargin = 12, InnerSectionSize = SectionSize - 2 * SectionMargin;

    /// <summary>Shadows may be needed up to this many tiles outside the screen, because cached blocks and tall objects can extend beyond it.</summary>
    const float ViewMargin = 4.5f;

    /// <summary>How far outside the map there can be shadows, in tiles.</summary>
    const float Margin = 10;

    readonly RenderTarget slantedShadows = new(SectionSize, SectionSize), uprightShadows = new(SectionSize, SectionSize),
        horizontallyBlurred = new(SectionSize, SectionSize, hasDepth: false), result;
    readonly ShaderProgram casterShader = new(Shaders.ShadowCasterVertex, Shaders.ShadowCasterFragment);
    readonly ShaderProgram horizontalBlurShader = new(Shaders.WholeTargetVertex, Shaders.HorizontalBlurFragment);
    readonly ShaderProgram verticalBlurShader = new(Shaders.WholeTargetVertex, Shaders.VerticalBlurFragment);
    readonly GpuMesh fullTargetSquare = GpuMesh.CreateFullTargetSquare();
    readonly Vector2 corner = new(-Margin), texelsPerTile;
    readonly bool[,] isOutdated;
    int outdatedCount;

    public ShadowMap(int width, int depth)
    {
        MapSize = (width, depth);
        var tiles = new Vector2(width, depth) + new Vector2(2 * Margin);
        var texels = Vector2.Min(tiles * TexelsPerTile, new Vector2(MaxSize));
        result = new RenderTarget((int)texels.X, (int)texels.Y, hasDepth: false);
        result.BeginDrawing(0, 0, result.Width, result.Height, Colour.Clear);
        Rlgl.DisableFramebuffer();
        texelsPerTile = new Vector2(result.Width, result.Height) / tiles;
        TextureMapping = new Vector4(corner, 1 / tiles.X, 1 / tiles.Y);
        isOutdated = new bool[(result.Width + InnerSectionSize - 1) / InnerSectionSize, (result.Height + InnerSectionSize - 1) / InnerSectionSize];
    }

    public (int Width, int Depth) MapSize { get; }

    /// <summary>
    /// The numbers that convert a position on the map to texture coordinates. Subtract the first two from the position, then multiply the result
    /// by the other two.
    /// </summary>
    public Vector4 TextureMapping { get; }
    public uint Texture => result.ColourTexture;

    /// <summary>
    /// Updates the shadows in the rectangle between two points of the map. If the area is large, it is only marked as out of date, and
    /// <see cref="PaintSomeOutdatedSections"/> paints it later. <paramref name="drawShadowCasters"/> is called with a part of the map, and must
    /// draw everything that casts shadows on it.
    /// </summary>
    public void PaintOrInvalidate(Vector2 from, Vector2 to, Action<Vector2, Vector2> drawShadowCasters)
    {
        var size = new Vector2(result.Width, result.Height);
        var edge = new Vector2(SectionMargin);
        var first = Vector2.Clamp((from - corner) * texelsPerTile - edge, default, size);
        var last = Vector2.Clamp((to - corner) * texelsPerTile + edge, default, size);
        var x = (int)first.X;
        var y = (int)first.Y;
        var endX = (int)MathF.Ceiling(last.X);
        var endY = (int)MathF.Ceiling(last.Y);
        if (endX <= x || endY <= y) return;
        if (endX - x > InnerSectionSize || endY - y > InnerSectionSize)
        {
            for (var column = x / InnerSectionSize; column * InnerSectionSize < endX; column++)
                for (var row = y / InnerSectionSize; row * InnerSectionSize < endY; row++)
                {
                    if (!isOutdated[column, row]) outdatedCount++;
                    isOutdated[column, row] = true;
                }
            return;
        }
        BeginPainting();
        PaintSection(x, y, endX - x, endY - y, drawShadowCasters);
        EndPainting();
    }

    /// <summary>
    /// After a large change, updates some of the shadows that are still out of date: all those in view or, if there are none, one section outside
    /// the view.
    /// </summary>
    public void PaintSomeOutdatedSections(in View view, Action<Vector2, Vector2> drawShadowCasters)
    {
        if (outdatedCount == 0) return;
        BeginPainting();
        var paintedCount = 0;
        // A section is turned by 45 degrees to the view, so it extends by half its diagonal to each side of its centre. This is 0.71 times its width.
        var reach = InnerSectionSize / texelsPerTile.X * 0.71f + ViewMargin;
        for (var pass = 0; pass < 2 && paintedCount == 0; pass++)
            for (var column = 0; column < isOutdated.GetLength(0); column++)
                for (var row = 0; row < isOutdated.GetLength(1); row++)
                {
                    if (!isOutdated[column, row] || pass == 1 && paintedCount > 0) continue;
                    var centre = corner + new Vector2(column + 0.5f, row + 0.5f) * InnerSectionSize / texelsPerTile;
                    if (pass == 0 && !view.Intersects(new TiltedBox(new Vector3(centre.X, 0, centre.Y), new Vector3(reach, 0, reach)))) continue;
                    var (x, y) = (column * InnerSectionSize, row * InnerSectionSize);
                    PaintSection(x, y, Math.Min(InnerSectionSize, result.Width - x), Math.Min(InnerSectionSize, result.Height - y), drawShadowCasters);
                    isOutdated[column, row] = false;
                    outdatedCount--;
                    paintedCount++;
                }
        EndPainting();
    }

    static void BeginPainting()
    {
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableColorBlend();
    }

    static void EndPainting()
    {
        Rlgl.DisableFramebuffer();
        Rlgl.EnableBackfaceCulling();
        Rlgl.EnableColorBlend();
    }

    void PaintSection(int x, int y, int width, int height, Action<Vector2, Vector2> drawShadowCasters)
    {
        var from = corner + new Vector2(x - SectionMargin, y - SectionMargin) / texelsPerTile;
        var tiles = new Vector2(SectionSize) / texelsPerTile;
        var to = from + new Vector2(width + 2 * SectionMargin, height + 2 * SectionMargin) / texelsPerTile;

        var paintedWidth = width + 2 * SectionMargin;
        var paintedHeight = height + 2 * SectionMargin;
        Rlgl.EnableDepthTest();
        casterShader.Use();
        casterShader.Set("sectionArea", new Vector4(from, 1 / tiles.X, 1 / tiles.Y));
        var slant = new Vector2(StillShape.DirectionToSun.X, StillShape.DirectionToSun.Z) / StillShape.DirectionToSun.Y;
        for (var pass = 0; pass < 2; pass++)
        {
            (pass == 0 ? slantedShadows : uprightShadows).BeginDrawingPart(SectionSize, SectionSize, paintedWidth, paintedHeight);
            casterShader.Set("slant", pass == 0 ? slant : Vector2.Zero);
            drawShadowCasters(from, to);
        }

        Rlgl.DisableDepthTest();
        horizontallyBlurred.BeginDrawingPart(SectionSize, SectionSize, paintedWidth, paintedHeight);
        horizontalBlurShader.Use();
        horizontalBlurShader.Set("slanted", slot: 1, slantedShadows.ColourTexture);
        horizontalBlurShader.Set("upright", slot: 2, uprightShadows.ColourTexture);
        horizontalBlurShader.Set("texel", 1f / SectionSize);
        fullTargetSquare.Draw();

        result.ResumeDrawing();
        Rlgl.Viewport(x - SectionMargin, y - SectionMargin, SectionSize, SectionSize);
        Rlgl.EnableScissorTest();
        // Leaves the outermost texels without a shadow, because they are also used for everything outside the texture.
        var (left, top) = (Math.Max(x, 1), Math.Max(y, 1));
        Rlgl.Scissor(left, top, Math.Min(x + width, result.Width - 1) - left, Math.Min(y + height, result.Height - 1) - top);
        verticalBlurShader.Use();
        verticalBlurShader.Set("across", slot: 1, horizontallyBlurred.ColourTexture);
        verticalBlurShader.Set("texel", 1f / SectionSize);
        fullTargetSquare.Draw();
        Rlgl.DisableScissorTest();
    }

    public void Dispose()
    {
        foreach (var target in (ReadOnlySpan<RenderTarget>)[slantedShadows, uprightShadows, horizontallyBlurred, result]) target.Dispose();
        foreach (var shader in (ReadOnlySpan<ShaderProgram>)[casterShader, horizontalBlurShader, verticalBlurShader]) shader.Dispose();
        fullTargetSquare.Dispose();
    }
}
