using System.Numerics;

namespace Wendmoor.IsoEngine;

// Taps on the bare ground.
public abstract partial class BaseIsoLevelController
{
    public event Action? OnMouseDownEvent, OnMouseUpEvent;

    /// <summary>The last tapped tile.</summary>
    public Vector2i PressedTile { get; private set; }

    public virtual void OnTilePress(Vector2i tile) => Map.OnTilePress(LevelID, tile);
    public virtual void OnTileTouch(Vector2i tile) => Map.OnTiletouch(LevelID, tile);

    public Vector2i ScreenToTile(Vector2 screen)
    {
        var point = ScreenToMap(screen);
        return new Vector2i((int)point.X, (int)point.Y);
    }

    /// <summary>In tiles, with the edges of a tile on whole numbers.</summary>
    public Vector2 ScreenToMap(Vector2 screen)
    {
        var ground = Engine.Current.World.Camera.GroundAt(screen);
        return new Vector2(ground.X + 0.5f - X, ground.Z + 0.5f - Y);
    }

    protected void PointerDown() => OnMouseDownEvent?.Invoke();
    protected void PointerUp() => OnMouseUpEvent?.Invoke();
}
