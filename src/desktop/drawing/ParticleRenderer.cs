using Raylib_cs;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>Draws the particles of a frame in very few calls, as squares that face the viewer. The shader cuts out their shapes.</summary>
sealed class ParticleRenderer : IDisposable
{
    static readonly (sbyte X, sbyte Y)[] Corners = [(-127, -127), (127, -127), (127, 127), (-127, 127)];

    readonly ShaderProgram shader = new(Shaders.ParticleVertex, Shaders.ParticleFragment);
    readonly DynamicMesh mesh = new(maxVertices: 8192);

    /// <summary>Draws either the particles that fly in front of everything else, or all the others.</summary>
    public void Draw(WorldScene world, float stepFraction, bool inFront, SceneryCache scenery, MovingLayer movingLayer)
    {
        mesh.Clear();
        for (var i = 0; i < world.Particles.Count; i++)
            if (world.Particles[i].Style.IsInFront == inFront) Add(world.Particles[i], world.Camera, stepFraction);
        if (mesh.TriangleCount == 0) return;
        Rlgl.DisableBackfaceCulling();
        shader.Use();
        shader.Set("viewProjection", world.Camera.View.Matrix);
        scenery.PassDepthsTo(shader);
        movingLayer.PassDepthsTo(shader);
        mesh.Draw();
        Rlgl.EnableBackfaceCulling();
    }

    void Add(Particles particles, IsoCamera camera, float stepFraction)
    {
        var style = particles.Style;
        var time = particles.GetTimeAt(stepFraction);
        var right = camera.Right;
        var up = camera.Up;
        // Move the particles towards the viewer, so that nearby objects don't hide them. This doesn't change their position on the screen.
        var shift = camera.ViewDirection * (style.IsInFront ? -10 : -0.2f);
        foreach (ref readonly var particle in particles.ActiveParticles)
        {
            if (!particles.TryGetState(particle, time, out var at, out var size, out var colour)) continue;
            if (!camera.View.Intersects(at, size)) continue;
            var (sin, cos) = MathF.SinCos(particle.Angle + particle.Spin * (float)(time - particle.StartTime));
            var (across, along) = ((right * cos + up * sin) * size, (up * cos - right * sin) * size);
            var to = mesh.AddQuad();
            for (var i = 0; i < 4; i++)
            {
                var (x, y) = Corners[i];
                to[i] = new Vertex
                {
                    Position = at + shift + across * MathF.Sign(x) + along * MathF.Sign(y),
                    NormalX = x, NormalY = y, NormalZ = (sbyte)style.Shape, Colour = colour,
                };
            }
        }
    }

    public void Dispose()
    {
        mesh.Dispose();
        shader.Dispose();
    }
}
