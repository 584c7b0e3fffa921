using System.Numerics;

namespace Wendmoor.Platform.Tests;

public class GroundTests
{
    [Fact]
    public void A_new_floor_spreads_from_its_point_and_leaves_other_paint_alone()
    {
        using var engine = new Engine();
        var ground = engine.World.Ground;
        ground.Lay(10, 10, (_, _) => Colour.White);
        var red = Colour.Hex(0xF4635F);
        var spreading = ground.Spread([.. Enumerable.Range(0, 10).Select(x => (x, 3, red))], new Vector2(0, 3), speed: 6);
        for (var i = 0; i < 15; i++) engine.Step();
        Assert.Equal((red, Colour.White), (ground[0, 3], ground[9, 3]));

        ground[8, 3] = Colour.Hex(0x6CB8F2);
        for (var i = 0; i < 60; i++) engine.Step();
        Assert.Equal((red, Colour.Hex(0x6CB8F2), false), (ground[9, 3], ground[8, 3], spreading.IsRunning));
    }
}
