using System.Numerics;
using Raylib_cs;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// Darkens the world at night. For this, the picture of the world is multiplied by a second picture, which shows how much light reaches each
/// point. The second picture has a low resolution, because the light has no sharp edges. By day, it doesn't take up any memory.
/// </summary>
sealed class Nightfall : IDisposable
{
    /// <summary>How many pixels of the window are covered by one pixel of the light, in each direction.</summary>
    const int Coarse = 4;

    /// <summary>The strength of the haze around a lamp, per tile of the lamp's range. Lamps with a short range have hardly any haze.</summary>
    const float HazePerTile = 0.14f;

    sealed class Tools : IDisposable
    {
        public readonly GpuMesh Whole = GpuMesh.WholeTarget();
        public readonly ShaderProgram Moon = new(Shaders.WholeTargetVertex, Shaders.MoonFragment), Lamp = new(Shaders.WholeTargetVertex, Shaders.LampFragment),
            Night = new(Shaders.WholeTargetVertex, Shaders.NightFragment), Haze = new(Shaders.WholeTargetVertex, Shaders.HazeFragment);
        public PictureTarget? Lights;

        public void Dispose()
        {
            foreach (var shader in (ReadOnlySpan<ShaderProgram>)[Moon, Lamp, Night, Haze]) shader.Dispose();
            Whole.Dispose();
            Lights?.Dispose();
        }
    }

    Tools? tools;

    public void Draw(Night? night, IsoCamera camera)
    {
        if (night is null)
        {
            Dispose();
            return;
        }
        tools ??= new Tools();
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        PaintLights(tools, night, camera);
        Lay(tools.Night, BlendMode.Multiplied);
        Lay(tools.Haze, BlendMode.Additive);
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableBackfaceCulling();

        void Lay(ShaderProgram shader, BlendMode how)
        {
            Rlgl.SetBlendMode(how);
            shader.Use();
            shader.Set("lights", 1, tools.Lights!.Colours);
            shader.Set("depth", night.Depth);
            tools.Whole.Draw();
        }
    }

    static void PaintLights(Tools tools, Night night, IsoCamera camera)
    {
        var (width, height) = ((camera.Width + Coarse - 1) / Coarse, (camera.Height + Coarse - 1) / Coarse);
        if (tools.Lights is not { } lights || (lights.Width, lights.Height) != (width, height))
        {
            tools.Lights?.Dispose();
            tools.Lights = lights = new PictureTarget(width, height, depth: false);
        }
        lights.Begin(0, 0, width, height, Colour.Clear);
        Rlgl.DisableColorBlend();
        tools.Moon.Use();
        tools.Whole.Draw();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AddColors);
        tools.Lamp.Use();
        // The ground is seen at an angle, so a circle on it looks flattened on the screen.
        var (window, slant) = (new Vector2(camera.Width, camera.Height), MathF.Sin(float.DegreesToRadians(camera.Pitch)));
        foreach (var light in night.Lights)
        {
            if (!camera.Screen.Sees(light.Place, light.Reach)) continue;
            var (at, reach) = (camera.PixelOf(light.Place) / window, new Vector2(1, slant) * light.Reach / camera.Pixel / window);
            tools.Lamp.Set("place", new Vector4(at.X, 1 - at.Y, reach.X, reach.Y));
            tools.Lamp.Set("shine", new Vector4(light.Colour, MathF.Min(light.Reach * HazePerTile, 1)));
            tools.Whole.Draw();
        }
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, camera.Width, camera.Height);
    }

    public void Dispose()
    {
        tools?.Dispose();
        tools = null;
    }
}
