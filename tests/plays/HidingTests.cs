using System.Numerics;
using Raylib_cs;
using Wendmoor.Desktop.Drawing;
using Wendmoor.Desktop.Window;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Plays.Tests;

/// <summary>Objects aren't all drawn into the same depth buffer, so nearer ones don't automatically hide those behind them.</summary>
public sealed class HidingTests
{
    const int Width = 640, Height = 480;

    static readonly Colour Red = new(255, 0, 0), Green = new(0, 255, 0), Blue = new(0, 0, 255);

    [OnScreenFact]
    public void Nearer_objects_hide_those_behind_them()
    {
        using var engine = new Engine();
        var world = engine.World;
        world.Ground.ReplaceTiles(40, 40, (_, _) => Green);
        world.Camera.Target = new Vector3(20, 0, 20);
        world.Camera.HalfVisibleHeight = 6;
        // Objects with smaller x and z are nearer to the camera.
        new SceneObject("wall") { Position = new Vector3(20, 0, 20) }.Add(new StillModel { Shape = StillShape.Build(static m => m.Box(0, 0, 0, 6, 2, 1, Blue)) });
        // There are too many of these cubes for a single mesh.
        for (var i = 0; i < 3000; i++) AddModel(20, 21, new MovingShapeModel(CreateCube(Green)));
        (Vector3 At, Colour Expected, string What)[] expectedColours =
        [
            (AddModel(18, 17, new MovingShapeModel(CreateCube(Red))), Red, "somebody before the wall"),
            (AddModel(20, 21, new MovingShapeModel(CreateCube(Red))), Blue, "the wall before somebody"),
            (AddModel(21, 17, new MovingShapeModel(CreateCube(Red)) { GhostOpacity = 1, IsGhostOccluded = true }), Red, "a ghost before the wall"),
            (AddModel(21.5f, 21, new MovingShapeModel(CreateCube(Red)) { GhostOpacity = 1, IsGhostOccluded = true }), Blue, "the wall before a ghost"),
            (AddModel(18.5f, 21, new MovingShapeModel(CreateCube(Red)) { GhostOpacity = 1 }), Red, "what the player holds before the wall"),
            (AddMark(18, 15), Red, "a mark on the ground"),
            (AddMark(19.4f, 21), Blue, "the wall before a mark"),
            (new Vector3(24, 0, 15), Green, "the ground"),
        ];
        for (var i = 0; i < 3; i++) engine.Step();

        WindowOpener.OpenOrExit(Width, Height, ConfigFlags.HiddenWindow);
        using (var renderer = new WorldRenderer())
        {
            for (var frame = 0; frame < 3 || !renderer.IsFullyDrawn; frame++) Raylib.UnloadImage(TakePicture(renderer, world));
            CheckPicture("at rest");
            world.Camera.HalfVisibleHeight *= 1.05f;
            CheckPicture("in a zoom");

            void CheckPicture(string situation)
            {
                var picture = TakePicture(renderer, world);
                foreach (var (at, expected, description) in expectedColours)
                {
                    var pixel = world.Camera.WorldToPixel(at);
                    var colour = Raylib.GetImageColor(picture, (int)pixel.X, (int)pixel.Y);
                    var strongestColour = colour.R > Math.Max(colour.G, colour.B) ? Red : colour.G > colour.B ? Green : Blue;
                    Assert.True(strongestColour == expected, $"{situation}, {description}: {colour}");
                }
                Raylib.UnloadImage(picture);
            }
        }
        Raylib.CloseWindow();

        static Vector3 AddModel(float x, float z, MovingModel model)
        {
            var position = new Vector3(x, 0, z);
            new SceneObject("thing") { Position = position }.Add(model);
            return position + new Vector3(0, 0.3f, 0);
        }

        static Vector3 AddMark(float x, float z)
        {
            var mark = new SceneObject("mark").Add(new GroundMark { Colour = Red, Width = 0.5f, IsClosed = false });
            mark.Line.AddRange([new Vector2(x - 0.4f, z), new Vector2(x + 0.4f, z)]);
            return new Vector3(x, 0, z);
        }
    }

    static Shape CreateCube(Colour colour) => ShapeBuilder.Build(m => m.Box(0, 0, 0, 0.6f, 0.6f, 0.6f, colour, 0));

    static Image TakePicture(WorldRenderer renderer, WorldScene world)
    {
        Raylib.BeginDrawing();
        renderer.Draw(world, stepFraction: 1, Width, Height);
        var picture = Raylib.LoadImageFromScreen();
        Raylib.EndDrawing();
        return picture;
    }
}
