namespace Wendmoor.Map;

public delegate void OnPress(Vector2i tile);

// Features that want the next tap on the map install a handler here.
public abstract partial class AreaMapController
{
    OnPress? delegation, onTouch;
    long lastTouchFrame;

    /// <summary>Installs what happens at the next touch of the map, once. One that was installed before is told with the tile (0, 0).</summary>
    public void ChangeOnTouchType(OnPress handler)
    {
        lastTouchFrame = Engine.Current.Clock.Step;
        onTouch?.Invoke(Vector2i.zero);
        onTouch = handler;
    }

    /// <summary>Forgets the touch handler without a word.</summary>
    public void ResetOntouchAction() => onTouch = null;

    /// <summary>Installs what happens at every tap on the map, until it is reset.</summary>
    public void ChangeOnPressType(OnPress handler)
    {
        delegation?.Invoke(Vector2i.zero);
        delegation = handler;
    }

    public void ResetOnPressAction()
    {
        if (LevelCount == 0) throw new IsoException("There is no Level on scene!");
        delegation = null;
    }

    public void ResetAllInputActions()
    {
        ResetOnPressAction();
        onTouch = null;
    }

    public bool isPressActionActive() => delegation is not null;

    /// <summary>The map was touched, by a tap or by the start of a pan.</summary>
    public void OnTileTouch(Vector2i tile)
    {
        if (lastTouchFrame == Engine.Current.Clock.Step)
        {
            Log.Info("Here hover would be closed in the same frame as it was opened. Returning instead.");
            return;
        }
        var handler = onTouch;
        onTouch = null;
        handler?.Invoke(tile);
    }

    public override void OnTilePress(int levelID, Vector2i tile)
    {
        base.OnTilePress(levelID, tile);
        OnTilePress(tile);
    }

    public virtual void OnTilePress(Vector2i tile)
    {
        if (delegation is not null) delegation(tile);
        else if (onTouch is { } handler)
        {
            // A panel that has closed by itself leaves this tap to the land.
            var isLeftOver = UIController.Current is { ActiveHover: null };
            onTouch = null;
            handler(tile);
            if (isLeftOver && Dragged is null) SelectLand(tile);
        }
        // What hangs at the pointer is being set down, not the land below it bought.
        else if (Dragged is null) SelectLand(tile);
    }
}
