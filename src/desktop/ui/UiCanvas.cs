using System.Numerics;
using Raylib_cs;
using Wendmoor.Desktop.Drawing;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Desktop;

/// <summary>
/// Draws the interface as rectangles, called quads, in only a few draw calls. Each kind of quad has its own shader, because conditions within a
/// shader are slow on a machine without a graphics card.
/// </summary>
public sealed unsafe class UiCanvas : IDisposable
{
    readonly Program[] programs;
    Texture2D shapeTexture;
    readonly ModelPictureRenderer pictureRenderer = new();
    readonly InterfaceCache cache = new();
    readonly ScreenChanges changes = new();
    readonly uint vertexArray;
    readonly List<(QuadKind Kind, int From, int Count, bool IsOffscreen)> drawCalls = [];
    RenderTexture2D offscreen;
    uint vertexBuffer;
    int bufferCapacity = 4096, drawnVersion = -1;
    (int Pictures, int Shapes) generations;

    readonly record struct Program(Shader Shader, int Viewport);

    public UiCanvas(Ui ui)
    {
        shapeTexture = CreateTexture(ui.Shapes);
        programs = [LoadProgram("plain"), LoadProgram("box"), LoadProgram("shape"), LoadProgram("picture"), LoadProgram("offscreen")];
        vertexArray = Rlgl.LoadVertexArray();
        CreateBuffer();
    }

    /// <summary>Draws the interface over what is already in the window. The size is that of the framebuffer, in pixels.</summary>
    public void Draw(Ui ui, int pixelWidth, int pixelHeight)
    {
        ui.Resize(pixelWidth, pixelHeight);
        pictureRenderer.RenderSomeRequested(ui.Pictures, Engine.Current.Pictures, pixelWidth, pixelHeight);
        var batches = ui.PrepareQuads();
        Upload(ui.Shapes);
        Rlgl.DrawRenderBatchActive();                    // draws everything that raylib has batched, so that it appears beneath the interface
        var window = new Vector4(0, 0, pixelWidth, pixelHeight);
        var changed = ScreenChanges.Empty;
        if (drawnVersion != ui.DrawingVersion)
        {
            Upload(batches);
            changed = changes.FindChangedArea(batches, window);
            // The whole window counts as changed if a picture has been added, or if the texture of letters and icons has grown or been cleared,
            // because the same quads may then look different.
            if (generations != (ui.Pictures.Generation, ui.Shapes.Generation)) changed = window;
            drawnVersion = ui.DrawingVersion;
            generations = (ui.Pictures.Generation, ui.Shapes.Generation);
            cache.Invalidate(batches, changed);
        }
        if (InterfaceCache.IsRedrawFaster(changed, window))
        {
            Draw(pixelWidth, pixelHeight, framebuffer: 0);
            return;
        }
        if (cache.BeginUpdate(pixelWidth, pixelHeight))
        {
            Draw(pixelWidth, pixelHeight, cache.FramebufferId);
            InterfaceCache.EndUpdate();
        }
        cache.Draw();
    }

    /// <param name="framebuffer">The id of the framebuffer to draw on; 0 for the window itself.</param>
    void Draw(int pixelWidth, int pixelHeight, uint framebuffer)
    {
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.DisableBackfaceCulling();                   // otherwise mirrored elements would be invisible, because their corners are in reverse order
        Rlgl.DisableDepthTest();
        Rlgl.ActiveTextureSlot(0);
        var wasOffscreen = false;
        foreach (var (kind, from, count, isOffscreen) in drawCalls)
        {
            if (isOffscreen && !wasOffscreen) BeginOffscreen(pixelWidth, pixelHeight);
            else if (wasOffscreen && !isOffscreen) Rlgl.EnableFramebuffer(framebuffer);
            wasOffscreen = isOffscreen;
            var program = programs[(int)kind];
            Raylib.SetShaderValue(program.Shader, program.Viewport, new Vector2(pixelWidth, pixelHeight), ShaderUniformDataType.Vec2);
            Rlgl.EnableShader(program.Shader.Id);
            var texture = kind switch
            {
                QuadKind.Picture => pictureRenderer.Texture,
                QuadKind.Shape => shapeTexture.Id,
                QuadKind.Offscreen => offscreen.Texture.Id,
                _ => 0u,
            };
            if (texture != 0) Rlgl.EnableTexture(texture);
            Rlgl.EnableVertexArray(vertexArray);
            SetFirstQuad(from);
            Rlgl.DrawVertexArrayInstanced(0, 6, count);
        }
        if (wasOffscreen) Rlgl.EnableFramebuffer(framebuffer);
        Rlgl.DisableVertexArray();
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    void BeginOffscreen(int width, int height)
    {
        if (offscreen.Texture.Width != width || offscreen.Texture.Height != height)
        {
            if (offscreen.Id != 0) Raylib.UnloadRenderTexture(offscreen);
            offscreen = Raylib.LoadRenderTexture(width, height);
        }
        Rlgl.EnableFramebuffer(offscreen.Id);
        Rlgl.ClearColor(0, 0, 0, 0);
        Rlgl.ClearScreenBuffers();
    }

    public void Dispose()
    {
        if (offscreen.Id != 0) Raylib.UnloadRenderTexture(offscreen);
        Rlgl.UnloadVertexArray(vertexArray);
        Rlgl.UnloadVertexBuffer(vertexBuffer);
        Raylib.UnloadTexture(shapeTexture);
        pictureRenderer.Dispose();
        cache.Dispose();
        foreach (var program in programs) Raylib.UnloadShader(program.Shader);
    }

    void Upload(QuadBatches batches)
    {
        if (batches.QuadCount > bufferCapacity)
        {
            while (bufferCapacity < batches.QuadCount) bufferCapacity *= 2;
            Rlgl.UnloadVertexBuffer(vertexBuffer);
            CreateBuffer();
        }
        drawCalls.Clear();
        for (int i = 0, at = 0; i < batches.Count; i++)
        {
            var quads = batches.GetQuads(i);
            fixed (Quad* data = quads) Rlgl.UpdateVertexBuffer(vertexBuffer, data, quads.Length * sizeof(Quad), at * sizeof(Quad));
            drawCalls.Add((batches.GetKind(i), at, quads.Length, batches.IsDrawnOffscreen(i)));
            at += quads.Length;
        }
    }

    void Upload(ShapeAtlas atlas)
    {
        var (first, last) = atlas.ChangedRows;
        if (first > last) return;
        if (shapeTexture.Height != atlas.Height)
        {
            Raylib.UnloadTexture(shapeTexture);
            shapeTexture = CreateTexture(atlas);
        }
        fixed (byte* pixels = atlas.Pixels.AsSpan(first * ShapeAtlas.Width, (last - first + 1) * ShapeAtlas.Width))
            Rlgl.UpdateTexture(shapeTexture.Id, 0, first, ShapeAtlas.Width, last - first + 1, PixelFormat.UncompressedGrayscale, pixels);
        atlas.MarkUploaded();
    }

    void CreateBuffer()
    {
        Rlgl.EnableVertexArray(vertexArray);
        vertexBuffer = Rlgl.LoadVertexBuffer(null, bufferCapacity * sizeof(Quad), true);
        for (uint i = 0; i < 9; i++)
        {
            Rlgl.EnableVertexAttribute(i);
            Rlgl.SetVertexAttributeDivisor(i, 1);
        }
        Rlgl.DisableVertexArray();
    }

    /// <summary>Makes the next draw call begin with this quad.</summary>
    void SetFirstQuad(int quad)
    {
        Rlgl.EnableVertexBuffer(vertexBuffer);
        var at = quad * sizeof(Quad);
        for (uint i = 0; i < 6; i++, at += 16) Rlgl.SetVertexAttribute(i, 4, Rlgl.FLOAT, false, sizeof(Quad), at);
        for (uint i = 6; i < 9; i++, at += 4) Rlgl.SetVertexAttribute(i, 4, Rlgl.UNSIGNED_BYTE, true, sizeof(Quad), at);
    }

    static Program LoadProgram(string kind)
    {
        var shader = ShaderProgram.Compile(ReadResource("ui.vert"), ReadResource(kind + ".frag"));
        var sheet = Raylib.GetShaderLocation(shader, "sheet");
        if (sheet >= 0) Raylib.SetShaderValue(shader, sheet, 0, ShaderUniformDataType.Int);
        return new Program(shader, Raylib.GetShaderLocation(shader, "viewport"));
    }

    static Texture2D CreateTexture(ShapeAtlas atlas)
    {
        fixed (byte* pixels = atlas.Pixels)
        {
            var texture = Raylib.LoadTextureFromImage(new Image
            {
                Data = pixels, Width = ShapeAtlas.Width, Height = atlas.Height, Mipmaps = 1, Format = PixelFormat.UncompressedGrayscale,
            });
            Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
            return texture;
        }
    }

    static string ReadResource(string name)
    {
        using var reader = new StreamReader(typeof(UiCanvas).Assembly.GetManifestResourceStream(name)!);
        return reader.ReadToEnd();
    }
}
