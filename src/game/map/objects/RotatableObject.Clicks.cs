using System.Numerics;

namespace Wendmoor.Map;

// Handles taps on the object, and the panels that they open.
public partial class RotatableObject
{
    /// <param name="forceClick">Whether the tap counts even if the interface covers the object.</param>
    public void OnClick(bool forceClick)
    {
        if (!forceClick && BaseCameraController.IsPointerOverInterface()) return;
        NotificationCenter.Instance.ObjectSelected.Invoke(new ObjectEventArgs(this));
        SoundsController.Instance.PlaySoundOnSelected(this, () =>
        {
            switch (state)
            {
                case State.working: OnClickWorking(); break;
                case State.waitingForUser: OnClickWaitForUser(); break;
                case State.building: OnClickBuilding(); break;
            }
        });
        if (this.IsAlive() && GetObj() is { } model) PlayTapAnimation(model);
    }

    protected virtual void PlayTapAnimation(SceneObject model) => Bounce.Play(model);

    /// <summary>Opens a panel that shows how long the construction will take. The next touch on the map closes the panel.</summary>
    public virtual void OnClickBuilding()
    {
        if (map.VisitingMode) return;
        ShowConstructionHover();
        SetBorderActive(true);
    }

    void ShowConstructionHover() => BaseGameState.Display.Show(_ =>
    {
        map.ChangeOnTouchType(_ =>
        {
            BuildingHover.activeHover?.Close();
            if (this.IsAlive()) SetBorderActive(false);
        });
        PlaceHover(BuildingHover.Open(BuildTime, this, Texts.Get(GetRoomInfo().ShopTitle)));
    });

    /// <summary>Opens the panel for the object's current state, if there is one. Doesn't collect anything.</summary>
    public virtual void ShowPanel()
    {
        if (state == State.building) OnClickBuilding();
    }

    /// <summary>Whether another product can be started or queued in the object.</summary>
    public virtual bool CanQueueMore => false;

    /// <summary>Opens a panel beside the object. The next touch on the map closes the panel. If it is already open, the view moves to show it.</summary>
    protected void OpenPanel<T>() where T : BaseHover, new() => BaseGameState.Display.Show(hub =>
    {
        // A popup that usually returns to the panel mustn't do so when all popups are closed, for example because a visit begins.
        if (hub.IsClosingAllPopUps) return;
        map.ChangeOnTouchType(_ => { if (this.IsAlive()) GetOpenHover<T>()?.Close(); });
        if (GetOpenHover<T>() is { } open) open.MoveCameraToShow(); else hub.Hover<T>().OpenOver(this);
    });

    protected T? GetOpenHover<T>() where T : BaseHover => UIController.Current?.ActiveHover is T open && open.Owner == this ? open : null;

    public bool Covers(Vector3 ground)
    {
        var (x, y) = (ground.X - position.x + 0.5f, ground.Z - position.y + 0.5f);
        return x >= 0 && y >= 0 && x <= actualData.tilesX && y <= actualData.tilesY;
    }

    /// <summary>Puts a panel beside the object, so that both can be seen.</summary>
    public void PlaceHover(BaseHover hover)
    {
        const float wallHeight = 1.2f;
        var front = new Vector3(position.x - 0.5f, 0, position.y - 0.5f);
        var size = new Vector3(actualData.tilesX, wallHeight, actualData.tilesY);
        hover.SetWorldPointHovering(front + size with { Y = 0 } / 2, front, front + size);
        hover.MoveCameraToShow();
    }

    /// <summary>The point on the ground above which spent diamonds appear.</summary>
    protected Vector3 HoverPoint => new(GetHoverPosition().X + HalfSize.x, 0, GetHoverPosition().Y + HalfSize.y);

    public virtual void MoveCameraToThisRoom() => map.engineController.MainCamera?.SmoothMoveToPoint(Object.WorldPosition with { Y = 0 }, time: 1);
}
