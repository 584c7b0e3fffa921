using Raylib_cs;

namespace Wendmoor.Desktop.Window;

/// <summary>A rectangle on the desktop, in pixels, or in points on macOS.</summary>
readonly record struct ScreenBox(int Left, int Top, int Right, int Bottom)
{
    public static ScreenBox GetMonitorBox(int monitor)
    {
        var corner = Raylib.GetMonitorPosition(monitor);
        return new((int)corner.X, (int)corner.Y, (int)corner.X + Raylib.GetMonitorWidth(monitor), (int)corner.Y + Raylib.GetMonitorHeight(monitor));
    }

    public int Width => Right - Left;
    public int Height => Bottom - Top;

    /// <summary>Returns a copy of this box that has been moved into the free area, and made smaller if it doesn't fit.</summary>
    public ScreenBox FitInto(ScreenBox freeArea)
    {
        var (width, height) = (Math.Min(Width, freeArea.Width), Math.Min(Height, freeArea.Height));
        var left = Math.Clamp(Left, freeArea.Left, freeArea.Right - width);
        var top = Math.Clamp(Top, freeArea.Top, freeArea.Bottom - height);
        return new(left, top, left + width, top + height);
    }

    public ScreenBox Intersect(ScreenBox other) =>
        new(Math.Max(Left, other.Left), Math.Max(Top, other.Top), Math.Min(Right, other.Right), Math.Min(Bottom, other.Bottom));
}
