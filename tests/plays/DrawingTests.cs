using System.Numerics;
using Wendmoor.Desktop.Drawing;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Plays.Tests;

public sealed class DrawingTests
{
    [Theory, InlineData(0, 0, 0), InlineData(0.7f, 0.3f, 1.2f), InlineData(-2, 0.9f, 0)]
    public void A_rotated_box_is_drawn_within_its_part_of_the_screen(float yaw, float pitch, float roll)
    {
        var camera = new IsoCamera { Target = new Vector3(5, 0, 9) };
        var box = new Bounds(new Vector3(-1, -0.2f, -0.5f), new Vector3(0.4f, 1, 0.5f));
        var transform = Matrix4x4.CreateFromYawPitchRoll(yaw, pitch, roll) * Matrix4x4.CreateTranslation(5, 1, 9);
        var (lowestCorner, highestCorner) = new ScreenProjection(camera).GetScreenBox(box, transform);
        for (var i = 0; i < 8; i++)
        {
            var corner = box.Min + box.Size * new Vector3(i & 1, i >> 1 & 1, i >> 2);
            var pixel = camera.WorldToPixel(Vector3.Transform(corner, transform));
            Assert.InRange(pixel.X, lowestCorner.X - 0.01f, highestCorner.X + 0.01f);
            Assert.InRange(camera.Height - pixel.Y, lowestCorner.Y - 0.01f, highestCorner.Y + 0.01f);
        }
    }

    [Fact]
    public void Each_part_of_a_shape_gets_the_colour_for_its_mark()
    {
        Colour[] marks = [new(0, 0, 0), new(255, 255, 255, 0), new(255, 255, 255, 128), new(10, 20, 30), new(255, 255, 255, 0), new(255, 255, 255, 0)];
        var shape = new Shape([.. marks.Select(mark => new Vertex(default, Vector3.UnitY, mark))], []);
        var firstColour = new Colour(200, 0, 0);
        var secondColour = new Colour(0, 200, 0);
        var vertices = new Vertex[marks.Length];
        shape.CopyTo(vertices, Matrix4x4.Identity, firstColour, secondColour);
        Assert.Equal([marks[0], firstColour, secondColour, marks[3], firstColour, firstColour], vertices.Select(vertex => vertex.Colour));
        shape.CopyTo(vertices, Matrix4x4.Identity, firstColour, secondColour, Colour.White);
        Assert.All(vertices, vertex => Assert.Equal(Colour.White, vertex.Colour));
    }
}
