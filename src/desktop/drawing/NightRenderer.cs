using System.Numerics;
using Raylib_cs;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// Darkens the world at night, and adds a haze around lamps. The picture of the world is multiplied by a second picture, which shows how much
/// light reaches each point. The second picture has a low resolution, because the light has no sharp edges. By day, it doesn't take up any
/// memory.
/// </summary>
sealed class NightRenderer : IDisposable
{
    /// <summary>
    /// The light is drawn at a lower resolution than the window. Each of its pixels covers a square with this side length, in pixels of the
    /// window.
    /// </summary>
    const int LightPixelSize = 4;

    /// <summary>The strength of the haze around a lamp, per tile of the lamp's range.</summary>
    const float HazePerTile = 0.14f;

    sealed class Resources : IDisposable
    {
        public readonly GpuMesh FullTargetSquare = GpuMesh.CreateFullTargetSquare();
        public readonly ShaderProgram Moon = new(Shaders.WholeTargetVertex, Shaders.MoonFragment), Lamp = new(Shaders.WholeTargetVertex, Shaders.LampFragment),
            Night = new(Shaders.WholeTargetVertex, Shaders.NightFragment), Haze = new(Shaders.WholeTargetVertex, Shaders.HazeFragment);
        public RenderTarget? Lights;

        public void Dispose()
        {
            foreach (var shader in (ReadOnlySpan<ShaderProgram>)[Moon, Lamp, Night, Haze]) shader.Dispose();
            FullTargetSquare.Dispose();
            Lights?.Dispose();
        }
    }

    Resources? resources;

    public void Draw(Night? night, IsoCamera camera)
    {
        if (night is null)
        {
            Dispose();
            return;
        }
        resources ??= new Resources();
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        PaintLights(resources, night, camera);
        ApplyLight(resources.Night, BlendMode.Multiplied);
        ApplyLight(resources.Haze, BlendMode.Additive);
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableBackfaceCulling();

        void ApplyLight(ShaderProgram shader, BlendMode blendMode)
        {
            Rlgl.SetBlendMode(blendMode);
            shader.Use();
            shader.Set("lights", slot: 1, resources.Lights!.ColourTexture);
            shader.Set("darkness", night.Darkness);
            resources.FullTargetSquare.Draw();
        }
    }

    static void PaintLights(Resources resources, Night night, IsoCamera camera)
    {
        var width = (camera.Width + LightPixelSize - 1) / LightPixelSize;
        var height = (camera.Height + LightPixelSize - 1) / LightPixelSize;
        if (resources.Lights is not { } lights || (lights.Width, lights.Height) != (width, height))
        {
            resources.Lights?.Dispose();
            resources.Lights = lights = new RenderTarget(width, height, hasDepth: false);
        }
        lights.BeginDrawing(0, 0, width, height, Colour.Clear);
        Rlgl.DisableColorBlend();
        resources.Moon.Use();
        resources.FullTargetSquare.Draw();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AddColors);
        resources.Lamp.Use();
        // The ground is seen at an angle, so a circle on it looks flattened on the screen.
        var window = new Vector2(camera.Width, camera.Height);
        var slant = MathF.Sin(float.DegreesToRadians(camera.Pitch));
        foreach (var light in night.Lights)
        {
            if (!camera.View.Intersects(light.Position, light.Range)) continue;
            var at = camera.WorldToPixel(light.Position) / window;
            var radius = new Vector2(1, slant) * light.Range / camera.UnitsPerPixel / window;
            resources.Lamp.Set("lampArea", new Vector4(at.X, 1 - at.Y, radius.X, radius.Y));
            resources.Lamp.Set("lampLight", new Vector4(light.Colour, MathF.Min(light.Range * HazePerTile, 1)));
            resources.FullTargetSquare.Draw();
        }
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, camera.Width, camera.Height);
    }

    public void Dispose()
    {
        resources?.Dispose();
        resources = null;
    }
}
