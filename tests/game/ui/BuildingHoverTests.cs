using System.Numerics;

namespace Wendmoor.Tests;

public class BuildingHoverTests
{
    [Theory]
    [InlineData("PinkDoc", 500, true)]
    [InlineData("PinkDoc", 0, false)]
    [InlineData("BlueDoc", 0, true)]
    public void Only_players_with_enough_diamonds_can_finish_a_construction_at_once(string tag, int diamonds, bool isFinished)
    {
        using var hospital = new TestHospital();
        var hub = UIController.CreateHospitalUI();
        GameState.Get().LoadData(new Save
        { maxGameVersion = Platform.Services.Device.GameVersion, Level = 40, CoinAmount = 100_000, DiamondAmount = diamonds });
        var shopOpenings = 0;
        hub.ButtonBuyDiamonds = () => shopOpenings++;
        var room = RotatableObject.GenerateRotatableObject(24, 38, hospital.Map.GetPrefabInfo(tag)!, Rotation.East);
        room.StartBuilding();
        hospital.Engine.Step();

        var hover = BuildingHover.Open(room.BuildTime, room, tag);
        hover.SetWorldPointHovering(new Vector3(room.position.x, 0, room.position.y));
        hospital.Engine.Step();
        Assert.Equal(UIController.GetFormattedTime((int)room.buildTimeLeft), hover.GetProgressBar().Text);
        var price = room.GetSpeedUpCost();
        var button = (Button)hospital.Engine.Ui.Find("BuildingHover/Speed up")!;
        Assert.Equal((price == 0 ? Texts.ToCapitals(Texts.Get("FREE")) : $"Finish {price}", price == 0), (button.Text, button.Get<PulseEffect>()?.IsPulsing(button) == true));
        hover.OnSpeedUpClick();
        hospital.Engine.Step();
        hospital.Engine.Step();

        Assert.False(hover.IsOpen);
        Assert.Equal(isFinished ? RotatableObject.State.waitingForUser : RotatableObject.State.building, room.state);
        Assert.Equal((diamonds - (isFinished ? price : 0), isFinished ? 0 : 1), (GameState.Get().GetDiamondAmount(), shopOpenings));
    }
}
