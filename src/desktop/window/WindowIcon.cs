using System.Numerics;
using Raylib_cs;

namespace Wendmoor.Desktop.Window;

/// <summary>The program's icon: a white cross on a coral button.</summary>
static class WindowIcon
{
    public const int Size = 64;

    public static unsafe void SetOnWindow()
    {
        fixed (Colour* data = Draw())
            Raylib.SetWindowIcon(new Image { Data = data, Width = Size, Height = Size, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 });
    }

    /// <param name="size">The width and height in pixels.</param>
    public static Colour[] Draw(int size = Size)
    {
        // The icon is designed on a grid of 64 x 64 units.
        var unit = size / 64f;
        var pixels = new Colour[size * size];
        for (var i = 0; i < pixels.Length; i++)
        {
            var at = (new Vector2(i % size + 0.5f, i / size + 0.5f) - new Vector2(size / 2f)) / unit;
            var distanceToButton = GetDistanceToBox(at, halfSize: new Vector2(30), cornerRadius: 14) * unit;
            var distanceToCross = MathF.Min(GetDistanceToBox(at, halfSize: new Vector2(20, 7), cornerRadius: 4),
                GetDistanceToBox(at, halfSize: new Vector2(7, 20), cornerRadius: 4)) * unit;
            var colour = Colour.Mix(Colour.Hex(0xFF9C86), Colour.Hex(0xF4635F), at.Y / 64 + 0.5f);
            pixels[i] = Colour.Mix(colour, Colour.White, 0.5f - distanceToCross).MultiplyOpacity(0.5f - distanceToButton);
        }
        return pixels;
    }

    /// <summary>Returns a negative distance if the point is inside the box.</summary>
    static float GetDistanceToBox(Vector2 at, Vector2 halfSize, float cornerRadius)
    {
        var beyond = Vector2.Abs(at) - halfSize + new Vector2(cornerRadius);
        return Vector2.Max(beyond, Vector2.Zero).Length() + MathF.Min(MathF.Max(beyond.X, beyond.Y), 0) - cornerRadius;
    }
}
