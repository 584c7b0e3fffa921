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

    [Theory, InlineData(1, 1, 1), InlineData(1.25f, 0.44f, 1.25f), InlineData(-1, 1, 2)]
    public void The_triangles_of_a_stretched_shape_that_face_the_viewer_are_drawn(float x, float y, float z)
    {
        var ball = ShapeBuilder.Build(m => m.Ball(0, 0, 0, 1, 1, Colour.White));
        var transform = Matrix4x4.CreateScale(x, y, z) * Matrix4x4.CreateRotationY(0.7f);
        var directionToViewer = -new IsoCamera().ViewDirection;
        var convertedDirection = MovingBatch.ToShapeCoordinates(directionToViewer, transform);
        for (var i = 0; i < ball.TriangleCount; i++)
        {
            var corners = ball.Indices.Skip(i * 3).Take(3).Select(corner => Vector3.Transform(ball.Vertices[corner].Position, transform)).ToArray();
            var outward = Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]);
            // The ball surrounds the origin, so its triangles point away from it.
            if (Vector3.Dot(outward, corners[0]) < 0) outward = -outward;
            var cosine = Vector3.Dot(Vector3.Normalize(outward), directionToViewer);
            if (MathF.Abs(cosine) > 0.001f) Assert.Equal(cosine > 0, Vector3.Dot(ball.FaceNormals[i], convertedDirection) > 0);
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
