namespace Wendmoor.Map;

public delegate void OnPress(Vector2i tile);

// Lets features handle taps on the map, either only the next one or all of them.
public abstract partial class AreaMapController
{
    OnPress? delegation, onTouch;
    long lastTouchFrame;

    /// <summary>
    /// Sets a handler that is called once, when the player next pans the map, or taps it while there is no handler for all taps. If a previous
    /// handler is still waiting, it is called immediately with the tile (0, 0).
    /// </summary>
    public void ChangeOnTouchType(OnPress handler)
    {
        lastTouchFrame = Engine.Current.Clock.StepCount;
        onTouch?.Invoke(Vector2i.zero);
        onTouch = handler;
    }

    /// <summary>Removes the touch handler without calling it.</summary>
    public void ResetOntouchAction() => onTouch = null;

    /// <summary>
    /// Sets a handler that is called for every tap on the ground until it is reset. The previous handler, if there is one, is called immediately
    /// with the tile (0, 0).
    /// </summary>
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

    /// <summary>Called when the player begins to pan the map. Taps are handled separately.</summary>
    public void OnTileTouch(Vector2i tile)
    {
        if (lastTouchFrame == Engine.Current.Clock.StepCount)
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
            // The handler usually closes a panel. If no panel is open any more, the tap should select the land as well.
            var isHandlerOutdated = UIController.Current is { ActiveHover: null };
            onTouch = null;
            handler(tile);
            if (isHandlerOutdated && DraggedObject is null) SelectLand(tile);
        }
        // If the player is carrying an object, the tap is meant for it, and the land below it must not be offered for sale.
        else if (DraggedObject is null) SelectLand(tile);
    }
}
