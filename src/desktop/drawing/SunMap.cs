using System.Numerics;
using Raylib_cs;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// The shadows of everything that stands still, painted once into a texture that lies over the map like a
/// carpet. Red: the height of the highest thing on the sunray through this ground point. Green: the same
/// shadow on the ground, softened. Blue: soft creases where things touch the ground.
/// Only the part around a change is painted again, in sheets small enough to leave memory to others.
/// </summary>
sealed class SunMap : IDisposable
{
    const float TexelsPerTile = 23;
    const int Most = 4096, Sheet = 512;

    /// <summary>How far the blur reaches, in texels.</summary>
    const int Edge = 12;

    /// <summary>Tiles of shadow around the map.</summary>
    const float Margin = 6;

    readonly PictureTarget slanted = new(Sheet, Sheet), upright = new(Sheet, Sheet), across = new(Sheet, Sheet, depth: false), result;
    readonly ShaderProgram caster = new(Shaders.CasterVertex, Shaders.CasterFragment);
    readonly ShaderProgram blurAcross = new(Shaders.WholeTargetVertex, Shaders.BlurAcross);
    readonly ShaderProgram blurAlong = new(Shaders.WholeTargetVertex, Shaders.BlurAlong);
    readonly GpuMesh wholeTarget = GpuMesh.WholeTarget();
    readonly Vector2 corner = new(-Margin), texelsPerTile;

    public SunMap(int width, int depth)
    {
        var tiles = new Vector2(width, depth) + new Vector2(2 * Margin);
        var texels = Vector2.Min(tiles * TexelsPerTile, new Vector2(Most));
        result = new PictureTarget((int)texels.X, (int)texels.Y, depth: false);
        result.Begin(0, 0, result.Width, result.Height, Colour.Clear);
        Rlgl.DisableFramebuffer();
        texelsPerTile = new Vector2(result.Width, result.Height) / tiles;
        Area = new Vector4(corner, 1 / tiles.X, 1 / tiles.Y);
    }

    /// <summary>Corner on the map, and what one tile is of the whole.</summary>
    public Vector4 Area { get; }
    public uint Texture => result.Colours;

    /// <summary>Paints the part of the map between two points again; the caller draws the casters near the part that it is told.</summary>
    public void Paint(Vector2 from, Vector2 to, Action<Vector2, Vector2> drawCasters)
    {
        var size = new Vector2(result.Width, result.Height);
        var (first, last) = (Vector2.Clamp((from - corner) * texelsPerTile, default, size), Vector2.Clamp((to - corner) * texelsPerTile, default, size));
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableColorBlend();
        const int inner = Sheet - 2 * Edge;
        for (var y = (int)first.Y; y < last.Y; y += inner)
            for (var x = (int)first.X; x < last.X; x += inner)
                PaintSheet(x, y, Math.Min(inner, (int)MathF.Ceiling(last.X) - x), Math.Min(inner, (int)MathF.Ceiling(last.Y) - y), drawCasters);
        Rlgl.DisableFramebuffer();
        Rlgl.EnableBackfaceCulling();
        Rlgl.EnableColorBlend();
    }

    void PaintSheet(int x, int y, int width, int height, Action<Vector2, Vector2> drawCasters)
    {
        var from = corner + new Vector2(x - Edge, y - Edge) / texelsPerTile;
        var tiles = new Vector2(Sheet) / texelsPerTile;
        var to = from + new Vector2(width + 2 * Edge, height + 2 * Edge) / texelsPerTile;

        var (wide, high) = (width + 2 * Edge, height + 2 * Edge);
        Rlgl.EnableDepthTest();
        caster.Use();
        caster.Set("sunMapArea", new Vector4(from, 1 / tiles.X, 1 / tiles.Y));
        var slant = new Vector2(StillShape.ToSun.X, StillShape.ToSun.Z) / StillShape.ToSun.Y;
        for (var pass = 0; pass < 2; pass++)
        {
            (pass == 0 ? slanted : upright).BeginPart(Sheet, Sheet, wide, high);
            caster.Set("slant", pass == 0 ? slant : Vector2.Zero);
            drawCasters(from, to);
        }

        Rlgl.DisableDepthTest();
        across.BeginPart(Sheet, Sheet, wide, high);
        blurAcross.Use();
        blurAcross.Set("slanted", 1, slanted.Colours);
        blurAcross.Set("upright", 2, upright.Colours);
        blurAcross.Set("texel", 1f / Sheet);
        wholeTarget.Draw();

        result.Continue();
        Rlgl.Viewport(x - Edge, y - Edge, Sheet, Sheet);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(x, y, width, height);
        blurAlong.Use();
        blurAlong.Set("across", 1, across.Colours);
        blurAlong.Set("texel", 1f / Sheet);
        wholeTarget.Draw();
        Rlgl.DisableScissorTest();
    }

    public void Dispose()
    {
        foreach (var target in (ReadOnlySpan<PictureTarget>)[slanted, upright, across, result]) target.Dispose();
        foreach (var shader in (ReadOnlySpan<ShaderProgram>)[caster, blurAcross, blurAlong]) shader.Dispose();
        wholeTarget.Dispose();
    }
}
