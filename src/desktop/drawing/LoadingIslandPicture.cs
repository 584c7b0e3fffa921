using System.Numerics;
using Raylib_cs;
using Wendmoor.Art;
using Wendmoor.Desktop.Window;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.Ui;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// The island of the loading screen as a finished picture, because building its models would take too long. The picture is divided into squares
/// in the format of the <see cref="PictureAtlas"/>. There is another picture of the island at night. The command "island" paints both again.
/// </summary>
sealed unsafe class LoadingIslandPicture : IDisposable
{
    const int CellSize = PictureAtlas.CellSize, Width = LoadingScene.Columns * CellSize, Height = LoadingScene.Rows * CellSize;

    readonly Image image;

    public LoadingIslandPicture(bool isNight)
    {
        IsNight = isNight;
        var name = GetFileName(isNight);
        using var file = typeof(LoadingIslandPicture).Assembly.GetManifestResourceStream(name)!;
        var packed = new byte[file.Length];
        file.ReadExactly(packed);
        image = Raylib.LoadImageFromMemory(".png", packed);
        if ((image.Width, image.Height, image.Format) != (Width, Height, PixelFormat.UncompressedR8G8B8A8))
            throw new InvalidDataException($"{name} has {image.Width} x {image.Height} pixels, not {Width} x {Height}; the command \"island\" paints it again.");
    }

    public bool IsNight { get; }

    static string GetFileName(bool isNight) => isNight ? "island-night.png" : "island.png";

    public static bool IsIslandSquare(string name) => name.StartsWith("Island(", StringComparison.Ordinal) || IsNightSquare(name);

    public static bool IsNightSquare(string name) => name.StartsWith("NightIsland(", StringComparison.Ordinal);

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
        var number = int.Parse(name.AsSpan(name.IndexOf('(') + 1).TrimEnd(')'));
        var (left, top) = (number % LoadingScene.Columns * CellSize, number / LoadingScene.Columns * CellSize);
        var pixels = new byte[CellSize * CellSize * 4];
        for (var row = 0; row < CellSize; row++)
            new ReadOnlySpan<byte>((byte*)image.Data + ((top + CellSize - 1 - row) * Width + left) * 4, CellSize * 4).CopyTo(pixels.AsSpan(row * CellSize * 4));
        return pixels;
    }

    public void Dispose() => Raylib.UnloadImage(image);

    public static int PaintToFiles(string folder)
    {
        Directory.CreateDirectory(folder);
        WindowOpener.OpenOrExit(640, 360, ConfigFlags.HiddenWindow);
        var registry = new PictureRegistry();
        GamePictures.Register(registry);
        foreach (var isNight in (ReadOnlySpan<bool>)[false, true]) Paint(registry, isNight, Path.Combine(folder, GetFileName(isNight)));
        Raylib.CloseWindow();
        return 0;
    }

    static void Paint(PictureRegistry registry, bool isNight, string file)
    {
        var allPixels = new byte[Width * Height * 4];
        using (var pictures = new ModelPictureRenderer())
            for (var i = 0; i < LoadingScene.Columns * LoadingScene.Rows; i++)
            {
                var source = registry.Find($"Island({i})");
                var square = pictures.RenderPicture(source);
                if (isNight) TurnIntoNight(square, ModelPictureRenderer.GetView(source.Build(), source));
                for (var row = 0; row < CellSize; row++)
                    square.AsSpan((CellSize - 1 - row) * CellSize * 4, CellSize * 4)
                        .CopyTo(allPixels.AsSpan(((i / LoadingScene.Columns * CellSize + row) * Width + i % LoadingScene.Columns * CellSize) * 4));
            }
        fixed (byte* data = allPixels)
            Raylib.ExportImage(new Image { Data = data, Width = Width, Height = Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 }, file);
    }

    /// <summary>
    /// Darkens a square of the picture and tints it blue, except around lamps. A haze around them also shines beyond the edge of the island, where
    /// the picture stays transparent.
    /// </summary>
    static void TurnIntoNight(byte[] pixels, View view)
    {
        Vector3 moonlight = new(0.24f, 0.31f, 0.60f), haze = new(80, 64, 36);
        for (var i = 0; i < CellSize * CellSize; i++)
        {
            var at = view.Centre + view.HalfSize * (new Vector2(i % CellSize + 0.5f, i / CellSize + 0.5f) / (CellSize / 2) - Vector2.One);
            var (light, hazeStrength) = (moonlight, 0f);
            foreach (var lamp in LoadingScene.NightLights)
            {
                var offset = at - new Vector2(Vector3.Dot(lamp.Position, view.Right), Vector3.Dot(lamp.Position, view.Up));
                // The ground is seen at an angle, so a circle on it looks flattened.
                var near = MathF.Max(0, 1 - (offset / new Vector2(1, -view.Direction.Y)).Length() / lamp.Range);
                var soft = near * near * (3 - 2 * near);
                light += lamp.Colour * soft;
                hazeStrength += soft * soft * soft * soft;
            }
            var colour = new Vector3(pixels[i * 4], pixels[i * 4 + 1], pixels[i * 4 + 2]) * Vector3.Min(light, Vector3.One) + haze * hazeStrength;
            for (var channel = 0; channel < 3; channel++) pixels[i * 4 + channel] = (byte)MathF.Min(colour[channel], 255);
        }
    }
}
