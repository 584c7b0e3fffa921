using System.Numerics;
using Raylib_cs;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>Draws flat marks on the ground, such as outlines and the round shadows under people.</summary>
sealed class GroundMarkRenderer : IDisposable
{
    /// <summary>The number of vertices that a mesh can hold. This is enough for two thousand shadows.</summary>
    const int MaxVertices = 8192;

    static readonly Colour ShadowColour = Colour.Hex(0x27335C) with { A = 110 };
    readonly ShaderProgram shader = new(Shaders.MarkVertex, Shaders.GroundMarkFragment), frontShader = new(Shaders.MarkVertex, Shaders.MarkFragment);
    readonly DynamicMesh groundMesh = new(MaxVertices), frontMesh = new(MaxVertices);

    public void Clear()
    {
        groundMesh.Clear();
        frontMesh.Clear();
    }

    /// <summary>Adds a round shadow that fades out towards its rim.</summary>
    public void AddBlobShadow(Vector3 at, float radius)
    {
        at.Y += 0.02f;
        var to = groundMesh.AddQuad();
        for (var i = 0; i < 4; i++)
        {
            var corner = new Vector3(i is 1 or 2 ? 1 : -1, 0, i > 1 ? 1 : -1);
            to[i] = new Vertex(at + corner * radius, corner, ShadowColour);
        }
    }

    public void Add(GroundMark mark)
    {
        var mesh = mark.IsInFront ? frontMesh : groundMesh;
        var fill = mark.Colour.MultiplyOpacity(0.33f);
        foreach (var tile in mark.Tiles)
            AddQuad(mesh, mark.Height, tile + new Vector2(-0.5f, -0.5f), tile + new Vector2(0.5f, -0.5f),
                tile + new Vector2(0.5f, 0.5f), tile + new Vector2(-0.5f, 0.5f), fill);

        var line = mark.Line;
        var count = mark.Line.Count;
        var segments = mark.IsClosed && count > 2 ? count : count - 1;
        for (var i = 0; i < segments; i++)
        {
            var (from, to) = (line[i], line[(i + 1) % count]);
            if (from == to) continue;
            var (startOffset, endOffset) = (GetEdgeOffset(mark, i), GetEdgeOffset(mark, (i + 1) % count));
            // The sides of a line fade out, because marks are drawn straight to the window, where nothing else smooths their edges.
            var innerFactor = 1 - SoftEdgeWidth / mark.Width;
            var outerFactor = 1 + SoftEdgeWidth / mark.Width;
            AddQuad(mesh, mark.Height, from - startOffset * innerFactor, to - endOffset * innerFactor, to + endOffset * innerFactor,
                from + startOffset * innerFactor, mark.Colour);
            foreach (var side in (ReadOnlySpan<float>)[-1, 1])
                AddQuad(mesh, mark.Height, from + startOffset * innerFactor * side, to + endOffset * innerFactor * side, to + endOffset * outerFactor * side,
                    from + startOffset * outerFactor * side, mark.Colour, outerOpacity: 0);
        }
    }

    const float SoftEdgeWidth = 0.035f;

    /// <summary>
    /// Returns the offset from a point of a line to the line's edge. Unless the line bends very sharply there, this offset makes the two segments
    /// meet without a gap.
    /// </summary>
    static Vector2 GetEdgeOffset(GroundMark mark, int index)
    {
        var line = mark.Line;
        var count = mark.Line.Count;
        var isClosed = mark.IsClosed && count > 2;
        var directionBefore = index > 0 ? line[index] - line[index - 1] : isClosed ? line[0] - line[count - 1] : line[1] - line[0];
        var directionAfter = index < count - 1 ? line[index + 1] - line[index] : isClosed ? line[0] - line[index] : directionBefore;
        var a = GetNormal(directionBefore);
        var b = GetNormal(directionAfter);
        var sum = a + b;
        // At a very sharp bend, the edges would only meet far away from the line, so the edge of the next segment is used there.
        return sum.LengthSquared() < 0.5f ? b * (mark.Width / 2) : sum * (mark.Width / sum.LengthSquared());
    }

    static Vector2 GetNormal(Vector2 direction) => direction == default ? default : Vector2.Normalize(new Vector2(-direction.Y, direction.X));

    static void AddQuad(DynamicMesh mesh, float height, Vector2 a, Vector2 b, Vector2 c, Vector2 d, Colour colour, float outerOpacity = 1)
    {
        var outerColour = colour.MultiplyOpacity(outerOpacity);
        var to = mesh.AddQuad();
        to[0] = new Vertex(new Vector3(a.X, height, a.Y), Vector3.UnitY, colour);
        to[1] = new Vertex(new Vector3(b.X, height, b.Y), Vector3.UnitY, colour);
        to[2] = new Vertex(new Vector3(c.X, height, c.Y), Vector3.UnitY, outerColour);
        to[3] = new Vertex(new Vector3(d.X, height, d.Y), Vector3.UnitY, outerColour);
    }

    /// <summary>
    /// Draws the marks that lie on the ground. Call this before <see cref="MovingLayer.DrawToWindow"/>, so that people and other moving models cover the
    /// marks.
    /// </summary>
    public void DrawOnGround(IsoCamera camera, SceneryCache scenery)
    {
        if (groundMesh.TriangleCount > 0) Draw(groundMesh, shader, camera, scenery);
    }

    public void DrawInFront(IsoCamera camera)
    {
        if (frontMesh.TriangleCount > 0) Draw(frontMesh, frontShader, camera, scenery: null);
    }

    static void Draw(DynamicMesh mesh, ShaderProgram shader, IsoCamera camera, SceneryCache? scenery)
    {
        Rlgl.DisableBackfaceCulling(); // the two sides of a line have opposite winding orders
        shader.Use();
        shader.Set("viewProjection", camera.View.Matrix);
        scenery?.PassDepthsTo(shader);
        mesh.Draw();
        Rlgl.EnableBackfaceCulling();
    }

    public void Dispose()
    {
        groundMesh.Dispose();
        frontMesh.Dispose();
        shader.Dispose();
        frontShader.Dispose();
    }
}
