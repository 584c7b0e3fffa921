using System.Numerics;
using System.Runtime.CompilerServices;
using Raylib_cs;
using Wendmoor.Desktop.Drawing;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Desktop;

/// <summary>Draws the interface with one instanced call: two textures, one shader, one buffer.</summary>
public sealed unsafe class UiCanvas : IDisposable
{
    readonly Shader shader;
    readonly Texture2D shapes;
    readonly ModelPictures pictures = new();
    readonly uint array;
    readonly int viewport;
    uint buffer;
    int room = 4096, count, version = -1;

    public UiCanvas(Ui ui)
    {
        shader = Raylib.LoadShaderFromMemory(Resource("ui.vert"), Resource("ui.frag"));
        viewport = Raylib.GetShaderLocation(shader, "viewport");
        Raylib.SetShaderValue(shader, Raylib.GetShaderLocation(shader, "shapes"), 0, ShaderUniformDataType.Int);
        Raylib.SetShaderValue(shader, Raylib.GetShaderLocation(shader, "pictures"), 1, ShaderUniformDataType.Int);
        shapes = Texture(ui.Shapes.Size, PixelFormat.UncompressedGrayscale);
        array = Rlgl.LoadVertexArray();
        MakeBuffer();
    }

    /// <summary>Draws the interface over what the screen already shows. Sizes are those of the framebuffer.</summary>
    public void Draw(Ui ui, int pixelWidth, int pixelHeight)
    {
        ui.Resize(pixelWidth, pixelHeight);
        pictures.MakeWanted(ui.Pictures, Engine.Current.Pictures, pixelWidth, pixelHeight);
        var quads = ui.Prepare();
        Upload(ui.Shapes);
        Rlgl.DrawRenderBatchActive();                    // what raylib has collected lies underneath
        if (version != ui.Version) Upload(quads);
        version = ui.Version;
        if (count == 0) return;

        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.DisableBackfaceCulling();                   // mirrored elements turn their corners round
        Rlgl.DisableDepthTest();
        Raylib.SetShaderValue(shader, viewport, new Vector2(pixelWidth, pixelHeight), ShaderUniformDataType.Vec2);
        Rlgl.EnableShader(shader.Id);
        Rlgl.ActiveTextureSlot(1);
        Rlgl.EnableTexture(pictures.Texture);
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(shapes.Id);
        Rlgl.EnableVertexArray(array);
        Rlgl.DrawVertexArrayInstanced(0, 6, count);
        Rlgl.DisableVertexArray();
        Rlgl.DisableTexture();
        Rlgl.ActiveTextureSlot(1);
        Rlgl.DisableTexture();
        Rlgl.ActiveTextureSlot(0);
        Rlgl.DisableShader();
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(array);
        Rlgl.UnloadVertexBuffer(buffer);
        Raylib.UnloadTexture(shapes);
        pictures.Dispose();
        Raylib.UnloadShader(shader);
    }

    void Upload(ReadOnlySpan<Quad> quads)
    {
        if (quads.Length > room)
        {
            while (room < quads.Length) room *= 2;
            Rlgl.UnloadVertexBuffer(buffer);
            MakeBuffer();
        }
        count = quads.Length;
        fixed (Quad* data = quads)
            if (count > 0) Rlgl.UpdateVertexBuffer(buffer, data, count * sizeof(Quad), 0);
    }

    void Upload(ShapeAtlas atlas)
    {
        var (first, last) = atlas.Changed;
        if (first > last) return;
        fixed (byte* pixels = atlas.Pixels.AsSpan(first * atlas.Size, (last - first + 1) * atlas.Size))
            Rlgl.UpdateTexture(shapes.Id, 0, first, atlas.Size, last - first + 1, PixelFormat.UncompressedGrayscale, pixels);
        atlas.MarkUploaded();
    }

    void MakeBuffer()
    {
        Rlgl.EnableVertexArray(array);
        buffer = Rlgl.LoadVertexBuffer(null, room * sizeof(Quad), true);
        var at = 0;
        for (uint i = 0; i < 5; i++) Attribute(i, 4, Rlgl.FLOAT, ref at);
        Attribute(5, 2, Rlgl.FLOAT, ref at);
        for (uint i = 6; i < 9; i++) Attribute(i, 4, Rlgl.UNSIGNED_BYTE, ref at);
        Rlgl.DisableVertexArray();
    }

    static void Attribute(uint index, int count, int type, ref int at)
    {
        var isBytes = type == Rlgl.UNSIGNED_BYTE;
        Rlgl.SetVertexAttribute(index, count, type, isBytes, Unsafe.SizeOf<Quad>(), at);
        Rlgl.EnableVertexAttribute(index);
        Rlgl.SetVertexAttributeDivisor(index, 1);
        at += count * (isBytes ? 1 : 4);
    }

    static Texture2D Texture(int size, PixelFormat format)
    {
        var blank = new byte[size * size * (format == PixelFormat.UncompressedGrayscale ? 1 : 4)];
        fixed (byte* pixels = blank)
        {
            var texture = Raylib.LoadTextureFromImage(new Image { Data = pixels, Width = size, Height = size, Mipmaps = 1, Format = format });
            Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
            return texture;
        }
    }

    static string Resource(string name)
    {
        using var reader = new StreamReader(typeof(UiCanvas).Assembly.GetManifestResourceStream(name)!);
        return reader.ReadToEnd();
    }
}
