using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.IsoEngine;

// Taps on the bare ground: the level lies under everything else.
public abstract partial class BaseIsoLevelController : IPointerTarget
{
    /// <summary>A press that moves farther, in pixels, is no tap.</summary>
    const float TapReach = 10;

    BoxCollider? floor;
    Vector2? pressedAt;

    public event Action? OnMouseDownEvent, OnMouseUpEvent;

    /// <summary>The last tapped tile.</summary>
    public Vector2i PressedTile { get; private set; }

    void MakeTouchable()
    {
        if (floor is not null) return;
        floor = Object.Add(new BoxCollider { Size = new Vector3(Width, 0.01f, Height), Centre = new Vector3((Width - 1) / 2f, 0, (Height - 1) / 2f) });
    }

    void SetTouchable(bool isTouchable)
    {
        if (floor is not null) floor.Enabled = isTouchable;
    }

    void IPointerTarget.PointerPressed(Vector2 pixel)
    {
        pressedAt = pixel;
        Listeners.Tell(OnMouseDownEvent);
    }

    void IPointerTarget.PointerReleased(Vector2 pixel)
    {
        if (pressedAt is not { } start) return;
        pressedAt = null;
        if (Vector2.Distance(start, pixel) < TapReach && !Engine.Current.Ui.IsOverInterface(pixel))
        {
            PressedTile = ScreenToTile(pixel);
            OnTilePress(PressedTile);
        }
        Listeners.Tell(OnMouseUpEvent);
    }

    // Bare ground does nothing; what lies on it says so itself.
    IEnumerable<Vector3> IPointerTarget.PlacesToTap(Collider body) => [];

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
}
