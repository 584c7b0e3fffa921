using System.Numerics;

namespace Wendmoor.Platform.World;

/// <summary>
/// The orthographic camera. The coordinates of the world are left-handed: on the screen, x points up and to the right, and z points up and to the
/// left. The view is calculated here, because a library might assume right-handed coordinates and mirror the map.
/// <para>
/// The whole world is projected onto an endless grid of pixels, the view plane. Its pixel (0, 0) shows the map's origin. The part of the plane
/// that the screen shows is always aligned to whole pixels, so that edges look the same wherever the camera is.
/// </para>
/// </summary>
public sealed class IsoCamera
{
    bool isUpToDate;
    (int U, int V) corner;
    Vector3 right, up, viewDirection;
    View screen;

    public Vector3 Target { get; set => SetAndInvalidate(ref field, value); }

    /// <summary>Half of the visible height, in world units.</summary>
    public float HalfVisibleHeight { get; set => SetAndInvalidate(ref field, value); } = 7;

    public float Yaw { get; set => SetAndInvalidate(ref field, value); } = 45;
    public float Pitch { get; set => SetAndInvalidate(ref field, value); } = 45;

    /// <summary>The size of the picture in pixels.</summary>
    public int Width { get; private set; } = 1280;
    public int Height { get; private set; } = 720;

    public void Resize(int width, int height)
    {
        (width, height) = (Math.Max(width, 1), Math.Max(height, 1));
        if ((width, height) != (Width, Height)) isUpToDate = false;
        (Width, Height) = (width, height);
    }

    public Vector3 Right { get { Update(); return right; } }
    public Vector3 Up { get { Update(); return up; } }
    public Vector3 ViewDirection { get { Update(); return viewDirection; } }

    public float UnitsPerPixel => 2 * HalfVisibleHeight / Height;

    /// <summary>The pixel of the view plane that is in the lower left corner of the screen.</summary>
    public (int U, int V) Corner { get { Update(); return corner; } }

    public View View { get { Update(); return screen; } }

    void SetAndInvalidate<T>(ref T field, T value)
    {
        field = value;
        isUpToDate = false;
    }

    public void Update()
    {
        if (isUpToDate) return;
        isUpToDate = true;
        var (sinYaw, cosYaw) = MathF.SinCos(float.DegreesToRadians(Yaw));
        var (sinPitch, cosPitch) = MathF.SinCos(float.DegreesToRadians(Pitch));
        var ahead = new Vector3(sinYaw, 0, cosYaw);
        right = new Vector3(cosYaw, 0, -sinYaw);
        up = ahead * sinPitch + Vector3.UnitY * cosPitch;
        viewDirection = ahead * cosPitch - Vector3.UnitY * sinPitch;
        var (u, v) = WorldToPlane(Target);
        corner = ((int)MathF.Round(u) - Width / 2, (int)MathF.Round(v) - Height / 2);
        screen = GetView(corner.U, corner.V, Width, Height);
    }

    /// <summary>Returns the view of a rectangular part of the view plane, given in pixels.</summary>
    public View GetView(int u, int v, int width, int height) =>
        new(Right, Up, ViewDirection, new Vector2(u + width / 2f, v + height / 2f) * UnitsPerPixel, new Vector2(width, height) * (UnitsPerPixel / 2));

    public (float U, float V) WorldToPlane(Vector3 point) => (Vector3.Dot(point, Right) / UnitsPerPixel, Vector3.Dot(point, Up) / UnitsPerPixel);

    /// <summary>Returns the point on the ground (y = 0) under a pixel of the screen. Pixels are counted from the top left corner.</summary>
    public Vector3 PixelToGround(Vector2 pixel)
    {
        var point = Right * ((Corner.U + pixel.X) * UnitsPerPixel) + Up * ((Corner.V + Height - pixel.Y) * UnitsPerPixel);
        return point - ViewDirection * (point.Y / ViewDirection.Y);
    }

    /// <summary>Returns the tile under a pixel. Tiles are centred on whole coordinates.</summary>
    public (int X, int Z) PixelToTile(Vector2 pixel)
    {
        var ground = PixelToGround(pixel);
        return ((int)MathF.Floor(ground.X + 0.5f), (int)MathF.Floor(ground.Z + 0.5f));
    }

    /// <summary>Returns the ray through a pixel, from the viewer into the world.</summary>
    public Ray PixelToRay(Vector2 pixel) => new(PixelToGround(pixel) - ViewDirection * 50, ViewDirection);

    public Vector2 WorldToPixel(Vector3 point)
    {
        var (u, v) = WorldToPlane(point);
        return new Vector2(u - Corner.U, Height - (v - Corner.V));
    }
}

/// <param name="Direction">Distances along the ray are multiples of this vector's length, which is usually 1.</param>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction);

/// <summary>A rectangle of the view plane in world units, with the matrix that projects it to a render target.</summary>
public readonly record struct View(Vector3 Right, Vector3 Up, Vector3 Direction, Vector2 Centre, Vector2 HalfSize)
{
    // All views use the same range of depths, because separately drawn parts of the map are combined into one picture.
    const float NearestDepth = -20, FarthestDepth = 90;

    /// <summary>The projection for row vectors, as in System.Numerics.</summary>
    public Matrix4x4 Matrix
    {
        get
        {
            var sx = 1 / HalfSize.X;
            var sy = 1 / HalfSize.Y;
            var sz = 2 / (FarthestDepth - NearestDepth);
            return new Matrix4x4(
                Right.X * sx, Up.X * sy, Direction.X * sz, 0,
                Right.Y * sx, Up.Y * sy, Direction.Y * sz, 0,
                Right.Z * sx, Up.Z * sy, Direction.Z * sz, 0,
                -Centre.X * sx, -Centre.Y * sy, -1 - NearestDepth * sz, 1);
        }
    }

    public bool Intersects(Vector3 centre, float radius) => Intersects(new TiltedBox(centre, new Vector3(radius)));

    public bool Intersects(in TiltedBox box) =>
        MathF.Abs(Vector3.Dot(box.Centre, Right) - Centre.X) <= HalfSize.X + box.GetExtentAlong(Right)
        && MathF.Abs(Vector3.Dot(box.Centre, Up) - Centre.Y) <= HalfSize.Y + box.GetExtentAlong(Up);
}

/// <summary>
/// A box that is rotated by 45 degrees relative to the axes of the map. The map is drawn in cells with this orientation, and an ordinary bounding
/// box around such a cell would be twice as large.
/// </summary>
public readonly record struct TiltedBox(Vector3 Centre, Vector3 HalfSize)
{
    static readonly Vector3 WidthAxis = Vector3.Normalize(new Vector3(1, 0, -1)), DepthAxis = Vector3.Normalize(new Vector3(1, 0, 1));

    /// <summary>Builds the smallest box that contains all given points.</summary>
    public struct Builder
    {
        Vector3 min, max;

        public static Builder Empty => new() { min = new Vector3(float.MaxValue), max = new Vector3(float.MinValue) };

        public void Include(Vector3 point)
        {
            var tilted = new Vector3(Vector3.Dot(point, WidthAxis), point.Y, Vector3.Dot(point, DepthAxis));
            (min, max) = (Vector3.Min(min, tilted), Vector3.Max(max, tilted));
        }

        public readonly TiltedBox Box
        {
            get
            {
                if (min.X > max.X) return default;
                var middle = (min + max) / 2;
                return new TiltedBox(WidthAxis * middle.X + Vector3.UnitY * middle.Y + DepthAxis * middle.Z, (max - min) / 2);
            }
        }
    }

    public float GetExtentAlong(Vector3 direction) =>
        HalfSize.X * MathF.Abs(Vector3.Dot(WidthAxis, direction)) + HalfSize.Y * MathF.Abs(direction.Y) + HalfSize.Z * MathF.Abs(Vector3.Dot(DepthAxis,
        direction));
}
