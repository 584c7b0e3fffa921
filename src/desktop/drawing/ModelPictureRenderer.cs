using System.Diagnostics;
using System.Numerics;
using Raylib_cs;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.Ui;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// Draws pictures of models for the interface, with a transparent background and smooth edges. All pictures share one texture, in which the
/// <see cref="PictureAtlas"/> assigns a cell to each. Each picture has its own mipmaps, so a new picture never affects the others.
/// </summary>
sealed class ModelPictureRenderer : IDisposable
{
    const int CellSize = PictureAtlas.CellSize, Samples = 4, MipmapLevels = 6;
    const double MaxMillisecondsPerFrame = 6;

    readonly ShaderProgram shader = new(Shaders.WorldVertex, Shaders.IconFragment),
        shrinkShader = new(Shaders.WholeTargetVertex, Shaders.IconShrinkFragment), rimShader = new(Shaders.WholeTargetVertex, Shaders.IconRimFragment),
        copyShader = new(Shaders.WholeTargetVertex, Shaders.IconCopyFragment);
    readonly GpuMesh fullTargetSquare = GpuMesh.CreateFullTargetSquare();
    readonly uint[] framebuffers = new uint[MipmapLevels];
    RenderTarget? largeTarget, rimlessTarget, iconTarget;
    LoadingIslandPicture? island;

    /// <summary>
    /// The texture with all pictures. To let the game start faster, it is only created when the first picture is needed. Until then, it is 0.
    /// </summary>
    public uint Texture { get; private set; }

    unsafe void CreateTexture()
    {
        // Only reserves memory for the mipmaps. Letting the driver create them from the empty texture would delay the first picture.
        var mipmaps = int.Log2(PictureAtlas.Size) + 1;
        Texture = Rlgl.LoadTexture(null, PictureAtlas.Size, PictureAtlas.Size, PixelFormat.UncompressedR8G8B8A8, mipmaps);
        Raylib.SetTextureFilter(new Texture2D { Id = Texture, Mipmaps = mipmaps }, TextureFilter.Trilinear);
        for (var level = 0; level < MipmapLevels; level++)
        {
            framebuffers[level] = Rlgl.LoadFramebuffer();
            Rlgl.FramebufferAttach(framebuffers[level], Texture, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, level);
        }
    }

    /// <summary>
    /// Draws some of the pictures that the interface has asked for. Drawing all of them at once would interrupt the game, for example when a long
    /// list is opened.
    /// </summary>
    public void RenderSomeRequested(PictureAtlas atlas, PictureRegistry registry, int pixelWidth, int pixelHeight)
    {
        if (atlas.Requested.Count == 0) return;
        Rlgl.DrawRenderBatchActive();
        if (Texture == 0) CreateTexture();
        Rlgl.DisableColorBlend();
        var start = Stopwatch.GetTimestamp();
        do RenderToAtlas(atlas, registry, atlas.Requested[0]);
        while (atlas.Requested.Count > 0
            && (LoadingIslandPicture.IsIslandSquare(atlas.Requested[0]) || Stopwatch.GetElapsedTime(start).TotalMilliseconds < MaxMillisecondsPerFrame));
        if (atlas.Requested.Count == 0)
        {
            // Releases images that take up a lot of memory and may not be needed again for a long time.
            largeTarget?.Dispose();
            rimlessTarget?.Dispose();
            island?.Dispose();
            largeTarget = null;
            rimlessTarget = null;
            island = null;
        }
        Rlgl.DisableFramebuffer();
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.EnableColorBlend();
        Rlgl.Viewport(0, 0, pixelWidth, pixelHeight);
    }

    void RenderToAtlas(PictureAtlas atlas, PictureRegistry registry, string name)
    {
        if (LoadingIslandPicture.IsIslandSquare(name))
        {
            iconTarget ??= new RenderTarget(CellSize, CellSize, hasDepth: false);
            var isNight = LoadingIslandPicture.IsNightSquare(name);
            if (island?.IsNight != isNight)
            {
                island?.Dispose();
                island = new LoadingIslandPicture(isNight);
            }
            iconTarget.WritePixels(island.GetSquarePixels(name));
        }
        else RenderModel(name, registry.Find(name));
        var (x, y) = atlas.Allocate(name);
        CopyToAtlas(x, y);
    }

    /// <summary>Returns a single picture in the format of <see cref="RenderTarget.ReadPixels"/>.</summary>
    public byte[] RenderPicture(PictureSource source)
    {
        Rlgl.DisableColorBlend();
        RenderModel(name: "", source);
        Rlgl.DisableFramebuffer();
        Rlgl.EnableColorBlend();
        return iconTarget!.ReadPixels();
    }

    void RenderModel(string name, PictureSource source)
    {
        Shape shape;
        try { shape = source.Build(); }
        catch (Exception exception)
        {
            Log.Error($"The model for the picture \"{name}\" could not be built", exception);
            shape = Shape.Placeholder;
        }
        const int size = CellSize * Samples;
        largeTarget ??= new RenderTarget(size, size);
        iconTarget ??= new RenderTarget(CellSize, CellSize, hasDepth: false);
        using var mesh = new GpuMesh(shape);
        Rlgl.EnableDepthTest();
        largeTarget.BeginDrawing(0, 0, size, size, Colour.Clear);
        shader.Use();
        shader.Set("viewProjection", GetView(shape, source).Matrix);
        mesh.Draw();

        Rlgl.DisableDepthTest();
        Draw(shrinkShader, largeTarget, source.HasDarkRim ? rimlessTarget ??= new RenderTarget(CellSize, CellSize, hasDepth: false) : iconTarget);
        if (!source.HasDarkRim) return;
        rimShader.Use();
        rimShader.Set("outline", new Vector4(0.22f, 0.26f, 0.40f, 0.85f));
        rimShader.Set("thickness", 0.016f);
        Draw(rimShader, rimlessTarget!, iconTarget);
    }

    void Draw(ShaderProgram program, RenderTarget from, RenderTarget to)
    {
        to.BeginDrawing(0, 0, CellSize, CellSize, Colour.Clear);
        program.Use();
        program.Set("colours", slot: 1, from.ColourTexture);
        fullTargetSquare.Draw();
    }

    void CopyToAtlas(int x, int y)
    {
        copyShader.Use();
        copyShader.Set("colours", slot: 1, iconTarget!.ColourTexture);
        for (var level = 0; level < MipmapLevels; level++)
        {
            Rlgl.EnableFramebuffer(framebuffers[level]);
            Rlgl.Viewport(x >> level, y >> level, CellSize >> level, CellSize >> level);
            copyShader.Set("corner", new Vector2(x >> level, y >> level));
            copyShader.Set("factor", 1 << level);
            copyShader.Set("rows", CellSize >> level);
            fullTargetSquare.Draw();
        }
    }

    public static View GetView(Shape shape, PictureSource source)
    {
        var camera = new IsoCamera { Yaw = source.Yaw, Pitch = source.Pitch };
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        void Include(Vector3 point)
        {
            var at = new Vector2(Vector3.Dot(point, camera.Right), Vector3.Dot(point, camera.Up));
            (min, max) = (Vector2.Min(min, at), Vector2.Max(max, at));
        }
        if (source.Part is { } part)
            for (var corner = 0; corner < 8; corner++)
                Include(part.Min + part.Size * new Vector3(corner & 1, corner >> 1 & 1, corner >> 2));
        else
            foreach (var vertex in shape.Vertices) Include(vertex.Position);
        if (source.GridCell is { } square)
        {
            var side = MathF.Max((max.X - min.X) / square.Columns, (max.Y - min.Y) / square.Rows) * 1.01f;
            var corner = (min + max) / 2 + new Vector2(-square.Columns, square.Rows) * side / 2;
            // The interface leaves out the edge of each picture, so the view is a little larger than the square.
            return new View(camera.Right, camera.Up, camera.ViewDirection, corner + new Vector2(square.Column + 0.5f, -square.Row - 0.5f) * side,
                new Vector2(side / 2 * CellSize / (CellSize - 2 * PictureAtlas.HiddenEdge)));
        }
        var halfSize = MathF.Max(MathF.Max(max.X - min.X, max.Y - min.Y) / 2 * 1.09f, 0.01f);
        return new View(camera.Right, camera.Up, camera.ViewDirection, (min + max) / 2, new Vector2(halfSize));
    }

    public void Dispose()
    {
        if (Texture != 0)
        {
            foreach (var framebuffer in framebuffers) Rlgl.UnloadFramebuffer(framebuffer);
            Rlgl.UnloadTexture(Texture);
        }
        largeTarget?.Dispose();
        rimlessTarget?.Dispose();
        iconTarget?.Dispose();
        island?.Dispose();
        fullTargetSquare.Dispose();
        foreach (var program in (ReadOnlySpan<ShaderProgram>)[shader, shrinkShader, rimShader, copyShader]) program.Dispose();
    }
}
