using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.IsoEngine;

// Handles taps on the ground. If an object with a collider is in the way, the tap goes to the object instead.
public abstract partial class BaseIsoLevelController : IPointerTarget
{
    /// <summary>How far the pointer may move during a tap, in pixels.</summary>
    const float MaxTapDistance = 10;

    BoxCollider? groundCollider;
    Vector2? pressedAt;

    public event Action? OnMouseDownEvent, OnMouseUpEvent;

    public Vector2i PressedTile { get; private set; }

    void AddGroundCollider()
    {
        if (groundCollider is not null) return;
        groundCollider = Object.Add(new BoxCollider { Size = new Vector3(Width, 0.01f, Height), Centre = new Vector3((Width - 1) / 2f, 0, (Height - 1) / 2f) });
    }

    void SetTouchable(bool isTouchable)
    {
        if (groundCollider is not null) groundCollider.Enabled = isTouchable;
    }

    void IPointerTarget.PointerPressed(Vector2 pixel)
    {
        pressedAt = pixel;
        Listeners.Notify(OnMouseDownEvent);
    }

    void IPointerTarget.PointerReleased(Vector2 pixel)
    {
        if (pressedAt is not { } start) return;
        pressedAt = null;
        if (Vector2.Distance(start, pixel) < MaxTapDistance && !Engine.Current.Input.WasInterrupted && !Engine.Current.Ui.IsOverInterface(pixel))
        {
            PressedTile = ScreenToTile(pixel);
            OnTilePress(PressedTile);
        }
        Listeners.Notify(OnMouseUpEvent);
    }

    // With the keyboard, players select the objects on the ground instead of the ground itself.
    IEnumerable<Vector3> IPointerTarget.GetTapPoints(Collider body) => [];

    public virtual void OnTilePress(Vector2i tile) => Map.OnTilePress(LevelID, tile);
    public virtual void OnTileTouch(Vector2i tile) => Map.OnTiletouch(LevelID, tile);

    public Vector2i ScreenToTile(Vector2 screen)
    {
        var point = ScreenToMap(screen);
        return new Vector2i((int)point.X, (int)point.Y);
    }

    /// <summary>Converts a point on the screen to a position on the level, in tiles. For example, the tile with x = 3 extends from 3 to 4.</summary>
    public Vector2 ScreenToMap(Vector2 screen)
    {
        var ground = Engine.Current.World.Camera.PixelToGround(screen);
        return new Vector2(ground.X + 0.5f - X, ground.Z + 0.5f - Y);
    }
}
