namespace Wendmoor.Tests;

/// <summary>What a hospital itself has to tell.</summary>
public sealed class ReadyTests
{
    [Theory]
    [InlineData(12, "BlueDoc")]
    [InlineData(8, "BlueDoc", "SyrupLab")]    // each machine of a young laboratory is news
    public void The_next_building_site_to_be_finished_is_told(int level, params string[] expected)
    {
        using var hospital = new TestHospital();
        GameState.Get().LoadData(new Save { Level = level });
        hospital.Engine.Step();
        foreach (var (tag, x, y) in new[] { ("SyrupLab", 54, 49), ("BlueDoc", 24, 38) })
            RotatableObject.CreateRotatableObject(tag, new(x, y), Rotation.East, RotatableObject.State.fresh)!.StartBuilding();
        hospital.Engine.Step();
        var planner = new MainScene_LocalNotificationController();
        planner.SetCurrentTime();
        var told = planner.Reminders.Where(static each => each.Place is ReminderPlace.Built or ReminderPlace.FirstMachines).Select(static each => each.Notification.GetBody()).ToList();
        Assert.Equal(expected.Length, told.Count);
        Assert.All(expected.Zip(told), static pair => Assert.Contains(Texts.Get(GameData.Current.Shop.GetObjectNameFromShopInfo(pair.First)), pair.Second));
    }
}
