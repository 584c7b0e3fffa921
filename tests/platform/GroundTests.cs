using System.Numerics;

namespace Wendmoor.Platform.Tests;

public class GroundTests
{
    [Fact]
    public void A_new_floor_spreads_from_its_point_and_leaves_other_paint_alone()
    {
        using var engine = new Engine();
        var ground = engine.World.Ground;
        ground.ReplaceTiles(10, 10, (_, _) => Colour.White);
        var red = Colour.Hex(0xF4635F);
        var spreading = ground.SpreadPaint([.. Enumerable.Range(0, 10).Select(x => (x, 3, red))], new Vector2(0, 3), speed: 6);
        for (var i = 0; i < 32; i++) engine.Step();
        Assert.Equal((red, Colour.White), (ground[0, 3], ground[9, 3]));

        ground[8, 3] = Colour.Hex(0x6CB8F2);
        for (var i = 0; i < 60; i++) engine.Step();
        Assert.Equal((red, Colour.Hex(0x6CB8F2), false), (ground[9, 3], ground[8, 3], spreading.IsRunning));
    }

    [Fact]
    public void New_paint_covers_paint_that_is_still_spreading()
    {
        using var engine = new Engine();
        var ground = engine.World.Ground;
        var red = Colour.Hex(0xF4635F);
        var blue = Colour.Hex(0x6CB8F2);
        ground.ReplaceTiles(30, 30, (_, _) => Colour.White);
        (int, int, Colour)[] CreateFloor(Colour colour) => [.. Enumerable.Range(0, 900).Select(i => (i % 30, i / 30, colour))];
        ground.SpreadPaint(CreateFloor(red), new Vector2(0, 0), speed: 12);
        for (var i = 0; i < 30; i++) engine.Step();
        ground.SpreadPaint(CreateFloor(blue), new Vector2(29, 29), speed: 12);
        Assert.All(Assert.Single(ground.Spills).WetTiles, tile => Assert.Equal(red, tile.VisibleColour));

        var maxChangedTiles = 0;
        var changedTiles = 0;
        ground.TileChanged += (_, _) => changedTiles++;
        for (var i = 0; i < 200; i++, changedTiles = 0)
        {
            engine.Step();
            maxChangedTiles = Math.Max(maxChangedTiles, changedTiles);
        }
        Assert.Empty(ground.Spills);
        Assert.True(maxChangedTiles is > 0 and <= 50, $"{maxChangedTiles} tiles dried at once, and each change redraws that part of the ground.");
        Assert.Equal((blue, blue, blue), (ground[0, 0], ground[29, 29], ground[15, 4]));
    }
}
