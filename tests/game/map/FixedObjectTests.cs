using System.Numerics;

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
}
