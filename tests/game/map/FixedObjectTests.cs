using System.Numerics;
using Wendmoor.IsoEngine;
using Wendmoor.Map;
using Wendmoor.Platform.Ui;
using Wendmoor.SimpleUI;

namespace Wendmoor.Tests;

public class FixedObjectTests
{
    [Fact]
    public void The_fifth_tap_lights_the_campfire_until_the_scene_ends_and_a_pan_is_no_tap()
    {
        using var hospital = new TestHospital();
        hospital.Engine.Step();
        var fire = hospital.Engine.Scenes.All<Camping>().Single();
        hospital.Root.MainCamera!.LookingAt = fire.Object.WorldPosition;
        var pixel = hospital.Engine.World.Camera.PixelOf(fire.Object.WorldPosition + new Vector3(0, 0.2f, 0));
        void Tap(float drift = 0)
        {
            hospital.Engine.Input.MovePointer(pixel);
            hospital.Engine.Input.Press(MouseButton.Left);
            hospital.Engine.Step();
            hospital.Engine.Input.MovePointer(pixel + new Vector2(drift, 0));
            hospital.Engine.Input.Release(MouseButton.Left);
            hospital.Engine.Step();
        }
        for (var i = 0; i < 4; i++) Tap();
        Tap(drift: 12);
        Assert.False(fire.IsLit);
        Tap();
        Assert.True(fire.IsLit);
        hospital.Engine.Step();
        Assert.Contains(hospital.Engine.Sounds.Playing, sound => sound.Name == "FireLoop");
        hospital.Map.IsoDestroy();
        hospital.Map.StartGame();
        hospital.Engine.Step();
        Assert.False(hospital.Engine.Scenes.All<Camping>().Single().IsLit);
        Assert.DoesNotContain(hospital.Engine.Sounds.Playing, sound => sound.Name == "FireLoop");
    }

    [Theory]
    [InlineData("giftMailbox")]
    [InlineData("hospitalNameSign")]
    [InlineData("eventStand")]
    [InlineData("vipHelipad")]
    public void What_has_no_feature_yet_says_that_it_opens_later(string name)
    {
        using var hospital = new TestHospital();
        UIController.MakeHospital();
        hospital.Engine.Step();
        hospital.Engine.Scenes.All<SuperObject>().Single(thing => thing.Object.Name == name).Clicked();
        Assert.Equal(Texts.Get("OPENS_LATER"), MessageController.instance!.lastMessage?.Text);
    }
}
