using System.Numerics;

namespace Wendmoor.SimpleUI;

// The panels over the map. Only one of them is open at a time.
public abstract partial class BaseUIController
{
    /// <summary>The minimum space between a panel and the bottom of the screen, and between a panel and the buttons of the main screen.</summary>
    const float HoverMargin = 12, ButtonsMargin = 10;

    /// <summary>The height of the counters at the top of the screen. Panels stay below the counters, which would otherwise cover them.</summary>
    const float CountersHeight = 74;

    readonly Dictionary<Type, BaseHover> hovers = [];

    public BaseHover? ActiveHover { get; private set; }

    /// <summary>Returns the scene's panel of this type, which is created on first use.</summary>
    public T Hover<T>() where T : BaseHover, new()
    {
        if (hovers.GetValueOrDefault(typeof(T)) is not T { IsDestroyed: false } hover)
            hovers[typeof(T)] = hover = BaseHover.Make<T>(hoversParent);
        return hover;
    }

    /// <summary>Whether panels over the map are hidden because a popup is open.</summary>
    public bool IsHidingActiveHover { get; private set; }

    /// <summary>The tool that the player is dragging in the garden or over the probe tables.</summary>
    public SceneObject? ActiveTool { get; set; }

    /// <summary>The layer that contains the panels over the map.</summary>
    public Element hoversParent => Engine.Current.Ui.WorldLayer;

    /// <summary>The part of the canvas into which the panels over the map must fit.</summary>
    public Rect hoverLimits
    {
        get
        {
            var canvas = Engine.Current.Ui.CanvasSize;
            var left = MainScreen.GetCornerWidth(HudPlace.BottomLeft) + ButtonsMargin;
            return new(left, CountersHeight, canvas.X - left - MainScreen.GetCornerWidth(HudPlace.BottomRight) - ButtonsMargin,
                canvas.Y - CountersHeight - HoverMargin);
        }
    }

    public void AddActiveHover(BaseHover hover) => ActiveHover = hover;
    public void RemoveActiveHover(BaseHover hover) => ActiveHover = null;
    public BaseHover? GetActiveHover() => ActiveHover;
    public bool isAnyToolActive() => ActiveTool.IsAlive();

    public void HideActiveHover()
    {
        if (ActiveHover.IsAlive()) ActiveHover.Object.Active = false;
        IsHidingActiveHover = true;
    }

    public void ShowActiveHover()
    {
        if (ActiveHover.IsAlive()) ActiveHover.Object.Active = true;
        IsHidingActiveHover = false;
    }

    public void CloseActiveHover()
    {
        if (ActiveHover.IsAlive())
        {
            ResetPressAction();
            ActiveHover.Close();
        }
        IsHidingActiveHover = false;
    }

    public bool isAnyHoverActive()
    {
        ResetPressAction();
        return ActiveHover is { IsActiveAndEnabled: true };
    }

    static void ResetPressAction()
    {
        if (AreaMapController.Map is { LevelCount: > 0 } map) map.ResetOnPressAction();
    }

    /// <summary>Returns the point that the camera must look at to bring the panel's frame into view.</summary>
    public virtual Vector3 GetCameraPositionForHover(Element hoverFrame)
    {
        var camera = Engine.Current.World.Camera;
        var ui = Engine.Current.Ui;
        var limits = hoverLimits;
        var frame = hoverFrame.Area;
        var shift = new Vector2(
            GetOverhang(limits.X, limits.Right, frame.X, frame.Right),
            GetOverhang(limits.Y, limits.Bottom, frame.Y, frame.Bottom));
        return camera.PixelToGround(camera.WorldToPixel(camera.Target) + ui.ToPixels(shift));

        static float GetOverhang(float from, float to, float start, float end) =>
            end - start > to - from ? (start + end - from - to) / 2 : start < from ? start - from : end > to ? end - to : 0;
    }
}
