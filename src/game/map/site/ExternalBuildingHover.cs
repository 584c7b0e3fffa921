using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>The panel over a building that is being renovated. It shows the time that is left and the price of finishing the renovation now.</summary>
public sealed class ExternalBuildingHover : BaseHover
{
    ExternalRoom? externalRoom;
    Label buildingName = null!;
    SpeedUpPanel speedUpPanel = null!;

    protected override void Build()
    {
        var bubble = MakeBubble(300, 164);
        buildingName = new Label("Name", bubble, Theme.NameText).FillWidthAtTop(32, 12, 20);
        speedUpPanel = new SpeedUpPanel(bubble, () => externalRoom?.BuyWithDiamonds(this)).FillWidthAtBottom(SpeedUpPanel.DefaultHeight, -18, 20);
    }

    public static void Open(ExternalRoom room)
    {
        if (UIController.Current is not { } hub || AreaMapController.Map is not { } map) return;
        var hover = hub.Hover<ExternalBuildingHover>();
        // The next touch on the map closes this panel. Setting the new handler also calls the previous one, which closes the panel that was open before.
        map.ChangeOnTouchType(_ => hover.Close());
        hover.externalRoom = room;
        hover.Initialize();
        hover.Refresh();
        var middle = room.Object.WorldPosition;
        var size = room.Object.Get<BoxCollider>()?.Size ?? Vector3.One;
        hover.SetWorldPointHovering(middle, middle - size with { Y = 0 } / 2, middle + new Vector3(size.X / 2, size.Y, size.Z / 2));
        hover.MoveCameraToShow();
    }

    public static void CloseFor(ExternalRoom room)
    {
        if (UIController.Current?.Hover<ExternalBuildingHover>() is not { IsOpen: true } hover || hover.externalRoom != room) return;
        hover.Close();
        AreaMapController.Map?.ResetOntouchAction();
    }

    protected override void ShowState()
    {
        if (!externalRoom.IsAlive()) return;
        buildingName.Text = Texts.Get(externalRoom.roomInfo.roomName);
        speedUpPanel.Show(externalRoom.GetTimeToEndRenovation(), externalRoom.roomInfo.RenovatingTimeSeconds, externalRoom.GetSpeedUpCost());
    }
}
