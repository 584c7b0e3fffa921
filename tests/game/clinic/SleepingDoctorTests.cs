using System.Numerics;
using Wendmoor.Clinics;

namespace Wendmoor.Tests;

public sealed class SleepingDoctorTests : FullGameTest
{
    [Fact]
    public void A_tap_on_the_thought_bubble_reaches_the_practice() => RunGame(() =>
    {
        GameState.Get().hospitalLevel = 12;
        var room = (DoctorRoom)RotatableObject.GenerateSingleFromSave("BlueDoc$(28,34)/East/working/null;3/0/-1.00/None/0", new HospitalTimePassedObject(0, 0))!;
        AreaMapController.Map!.AddRotatableObject(room);
        var world = Engine.Current.World;
        world.Camera.Target = room.Object.WorldPosition;
        WaitUntil(static () => Engine.Current.Ui.Find("Sleeping") is not null);
        var icon = Engine.Current.Ui.Find("Sleeping/Elixir")!.Area;
        foreach (var point in (Vector2[])[icon.Centre, new(icon.X, icon.Bottom), new(icon.Right + icon.Width, icon.Bottom)])
            Assert.Equal(room.Object, world.FindColliderAt(Engine.Current.Ui.ToPixels(point))?.Object);
    });
}
