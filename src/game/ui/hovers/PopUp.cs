using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>A panel in the middle of the screen that closes when the player clicks on the map. Nothing uses this class at the moment.</summary>
public abstract class PopUp : BaseHover
{
    public override void Initialize()
    {
        SetScreenPointHovering(Vector2.Zero);
        AreaMapController.Map?.ChangeOnTouchType(_ => Close());
        base.Initialize();
    }
}
