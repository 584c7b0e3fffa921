using Raylib_cs;
using Wendmoor.Art;
using Wendmoor.Desktop.Window;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// The island of the loading screen as a finished picture, because building its models would take too long. The picture is divided into squares
/// in the format of the <see cref="PictureAtlas"/>. The command "island" paints it again.
/// </summary>
sealed unsafe class LoadingIslandPicture : IDisposable
{
    const int CellSize = PictureAtlas.CellSize, Width = LoadingScene.Columns * CellSize, Height = LoadingScene.Rows * CellSize;

    readonly Image image;

    public LoadingIslandPicture()
    {
        using var file = typeof(LoadingIslandPicture).Assembly.GetManifestResourceStream("island.png")!;
        var packed = new byte[file.Length];
        file.ReadExactly(packed);
        image = Raylib.LoadImageFromMemory(".png", packed);
        if ((image.Width, image.Height, image.Format) != (Width, Height, PixelFormat.UncompressedR8G8B8A8))
            throw new InvalidDataException($"island.png has {image.Width} x {image.Height} pixels, not {Width} x {Height}; the command \"island\" paints it again.");
    }

    public static bool IsIslandSquare(string name) => name.StartsWith("Island(", StringComparison.Ordinal);

    public Texture2D LoadTexture()
    {
        var texture = Raylib.LoadTextureFromImage(image);
        Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
        return texture;
    }

    /// <summary>Returns the visible part of one of the picture's squares, without its hidden edge.</summary>
    public static Rectangle GetVisibleArea(int column, int row) =>
        new(column * CellSize + PictureAtlas.HiddenEdge, row * CellSize + PictureAtlas.HiddenEdge, CellSize - 2 * PictureAtlas.HiddenEdge,
        CellSize - 2 * PictureAtlas.HiddenEdge);

    /// <summary>Returns the pixels of one square of the picture, with the lowest row first, as in a <see cref="RenderTarget"/>.</summary>
    public byte[] GetSquarePixels(string name)
    {
        var number = int.Parse(name.AsSpan("Island(".Length, name.Length - "Island()".Length));
        var (left, top) = (number % LoadingScene.Columns * CellSize, number / LoadingScene.Columns * CellSize);
        var pixels = new byte[CellSize * CellSize * 4];
        for (var row = 0; row < CellSize; row++)
            new ReadOnlySpan<byte>((byte*)image.Data + ((top + CellSize - 1 - row) * Width + left) * 4, CellSize * 4).CopyTo(pixels.AsSpan(row * CellSize * 4));
        return pixels;
    }

    public void Dispose() => Raylib.UnloadImage(image);

    public static int PaintToFile(string file)
    {
        WindowOpener.OpenOrExit(640, 360, ConfigFlags.HiddenWindow);
        var registry = new PictureRegistry();
        GamePictures.Register(registry);
        var allPixels = new byte[Width * Height * 4];
        using (var pictures = new ModelPictureRenderer())
            for (var i = 0; i < LoadingScene.Columns * LoadingScene.Rows; i++)
            {
                var square = pictures.RenderPicture(registry.Find($"Island({i})"));
                for (var row = 0; row < CellSize; row++)
                    square.AsSpan((CellSize - 1 - row) * CellSize * 4, CellSize * 4)
                        .CopyTo(allPixels.AsSpan(((i / LoadingScene.Columns * CellSize + row) * Width + i % LoadingScene.Columns * CellSize) * 4));
            }
        fixed (byte* data = allPixels)
            Raylib.ExportImage(new Image { Data = data, Width = Width, Height = Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 }, file);
        Raylib.CloseWindow();
        return 0;
    }
}
