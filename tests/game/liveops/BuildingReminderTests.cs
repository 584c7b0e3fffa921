using Wendmoor.Lab;

namespace Wendmoor.Tests;

/// <summary>Tests of reminders that a room or a machine has been built.</summary>
public sealed class BuildingReminderTests
{
    [Theory]
    [InlineData(12, "BlueDoc")]
    [InlineData(8, "BlueDoc", "SyrupLab")]    // from level 7 to 10, there is a reminder for each machine
    public void The_reminder_names_the_next_building_site_to_be_finished(int level, params string[] expected)
    {
        using var hospital = new TestHospital();
        GameState.Get().LoadData(new Save { Level = level });
        hospital.Engine.Step();
        foreach (var (tag, x, y) in new[] { ("SyrupLab", 54, 49), ("BlueDoc", 24, 38) })
            RotatableObject.CreateRotatableObject(tag, new(x, y), Rotation.East, RotatableObject.State.fresh)!.StartBuilding();
        hospital.Engine.Step();
        var planner = new MainScene_LocalNotificationController();
        planner.SetCurrentTime();
        var texts = planner.Reminders.Where(static reminder => reminder.Priority is ReminderPriority.BuildingReady or ReminderPriority.MachineReady)
            .Select(static reminder => reminder.Notification.GetBody()).ToList();
        Assert.Equal(expected.Length, texts.Count);
        Assert.All(expected.Zip(texts),
            static pair => Assert.Contains(Texts.Get(GameData.Current.ObjectInfos.GetObjectNameFromShopInfo(pair.First)), pair.Second));
    }

    [Theory]
    [InlineData("SyrupLab", "MAKER_READY", "MAKER_READY_2")]
    [InlineData("BlueDoc", "DOCTOR_ROOM_READY", "DOCTOR_ROOM_READY_2")]
    [InlineData(VitaminMaker.ObjectTag, "building_ready_push")]    // this machine doesn't take orders
    public void Each_kind_of_building_site_has_its_own_words(string tag, params string[] textKeys)
    {
        using var hospital = new TestHospital();
        var site = RotatableObject.CreateRotatableObject(tag, new(54, 49), Rotation.East, RotatableObject.State.fresh);
        Assert.Contains(new BuildEndLocalNotification(seconds: 60, "it", site).GetBody(), textKeys.Select(static word => Texts.Get("push_notifications/" + word, "it")));
    }
}
