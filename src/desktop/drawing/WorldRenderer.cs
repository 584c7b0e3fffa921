using System.Numerics;
using Raylib_cs;
using Wendmoor.Platform.World;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// Draws one frame of the world: the remembered picture of what stands still, what moves, marks on the ground, and the object in
/// the player's hand. Everything comes from the <see cref="WorldScene"/> and its events; nobody has to tell the renderer anything.
/// Construct it once there is a window; call <see cref="Draw"/> between clearing the frame and drawing the interface.
/// </summary>
public sealed class WorldRenderer : IDisposable
{
    /// <summary>On larger screens pixels are too small to see, and four samples for each would fill a weak machine's memory.</summary>
    const int MostFinePixels = 2560 * 1440;

    readonly ShaderProgram stillShader = new(Shaders.WorldVertex, Shaders.WorldFragment),
        floorShader = new(Shaders.FloorVertex, Shaders.FloorFragment), movingShader = new(Shaders.MovingVertex, Shaders.MarkFragment);
    readonly GrainPicture grains = new();
    readonly Marks marks = new();
    readonly ParticleMesh particles = new();
    readonly WetPaint wetPaint = new();
    readonly MovingBatch moving, ghost;
    readonly List<MovingModel> ghosts = [], failed = [];
    WorldScene? world;
    StillWorld? still;
    StillPicture? picture;
    PictureTarget? frame;
    FinePicture? fine;
    Vector4 weather;

    public WorldRenderer()
    {
        moving = new MovingBatch(marks);
        ghost = new MovingBatch(marks);
    }

    /// <summary>Whether the still picture is as fine as it gets; what a test or a picture for others waits for.</summary>
    public bool IsSettled => picture?.IsFinished ?? false;

    /// <param name="blend">How far the display is between the last game step (0) and the present one (1).</param>
    public void Draw(WorldScene world, float blend, int pixelWidth, int pixelHeight)
    {
        var camera = world.Camera;
        camera.Resize(pixelWidth, pixelHeight);
        Rlgl.DrawRenderBatchActive(); // raylib's own 2D drawing is queued and must not end up in between
        Follow(world);
        if (still!.Refresh(camera.Screen) is { } changed) picture!.Forget(changed);
        Rlgl.Viewport(0, 0, camera.Width, camera.Height);
        Gather(blend);
        var clock = Engine.Current.Clock;
        weather = Weather.At(clock.Time - (1 - blend) * clock.Delta);

        Rlgl.EnableDepthTest();
        Rlgl.DisableColorBlend();
        var isFramed = picture!.Show(frame!, camera, still, weather);
        if (wetPaint.Gather(world.Ground, clock.Time - (1 - blend) * clock.Delta))
        {
            Use(stillShader, camera.Screen, 1);
            wetPaint.Draw();
        }
        Use(movingShader, camera.Screen, 1);
        if (isFramed && fine is not null) fine.Draw(moving.Mesh, frame!, camera, movingShader);
        else
        {
            moving.Mesh.Draw();
            Rlgl.EnableColorBlend();
            SoftenEdges(camera);
        }
        marks.Draw(camera);
        DrawGhosts(camera, blend);
        particles.Draw(world, blend);
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.DisableDepthTest();
        if (isFramed) frame!.Show();
    }

    /// <summary>Takes up another world, or another size of the window.</summary>
    void Follow(WorldScene next)
    {
        if (world != next)
        {
            still?.Dispose();
            still = new StillWorld(next);
            world = next;
            picture?.ForgetAll();
        }
        var camera = next.Camera;
        if (picture is null || (picture.Width, picture.Height) != (camera.Width, camera.Height))
        {
            picture?.Dispose();
            picture = new StillPicture(camera.Width, camera.Height, DrawStill);
            frame?.Dispose();
            frame = new PictureTarget(camera.Width, camera.Height);
            fine?.Dispose();
            moving.Covers = fine = camera.Width * camera.Height <= MostFinePixels ? new FinePicture(camera.Width, camera.Height) : null;
        }
        picture.Background = next.Ground.Beyond;
    }

    void Gather(float blend)
    {
        moving.Mesh.Clear();
        fine?.Begin(world!.Camera);
        marks.Clear();
        ghosts.Clear();
        var screen = world!.Camera.Screen;
        moving.Viewer = ghost.Viewer = -world.Camera.Into;
        for (var i = 0; i < world.Moving.Count; i++)
        {
            var model = world.Moving[i];
            if (!screen.Sees(model.Object.World.Translation, model.Reach)) continue;
            if (model.Ghost > 0) ghosts.Add(model); else Add(model, moving, blend);
        }
        for (var i = 0; i < world.Marks.Count; i++) marks.Add(world.Marks[i]);
        foreach (var model in failed) model.Enabled = false;
        failed.Clear();
    }

    /// <summary>A model that can't draw itself is named once and hidden; the others stay.</summary>
    void Add(MovingModel model, MovingBatch batch, float blend)
    {
        try { model.Draw(batch, blend); }
        catch (Exception exception)
        {
            Log.Error($"{model.GetType().Name} of \"{model.Object.Name}\" can't be drawn and is hidden", exception);
            failed.Add(model);
        }
    }

    /// <summary>
    /// Smooths what moves where <see cref="FinePicture"/> doesn't: draws its far sides, two thirds of a pixel fatter and half see-through.
    /// Their near sides hide them but for a rim around every outline: the half-covered pixels that smooth edges are made of.
    /// </summary>
    void SoftenEdges(IsoCamera camera)
    {
        Use(movingShader, camera.Screen, 0.45f);
        movingShader.Set("swell", 0.7f * camera.Pixel);
        Rlgl.DisableDepthMask();
        Rlgl.DisableBackfaceCulling();
        moving.Mesh.DrawBacks();
        Rlgl.EnableBackfaceCulling();
        Rlgl.EnableDepthMask();
        movingShader.Set("swell", 0f);
    }

    /// <summary>
    /// Objects in the player's hand: moved towards the camera, which changes nothing on the screen but puts
    /// them before everything else. Their depth goes first, so that only their outer skin shows through.
    /// </summary>
    void DrawGhosts(IsoCamera camera, float blend)
    {
        while (ghosts.Count > 0)
        {
            var (opacity, stays) = (ghosts[^1].Ghost, ghosts[^1].GhostStays);
            ghost.Mesh.Clear();
            ghost.Shift = stays ? default : camera.Into * -2.83f;
            for (var i = ghosts.Count - 1; i >= 0; i--)
            {
                if ((ghosts[i].Ghost, ghosts[i].GhostStays) != (opacity, stays)) continue;
                Add(ghosts[i], ghost, blend);
                ghosts.RemoveAt(i);
            }
            Use(movingShader, camera.Screen, Math.Min(opacity, 1));
            Rlgl.ColorMask(false, false, false, false);
            ghost.Mesh.Draw();
            Rlgl.ColorMask(true, true, true, true);
            ghost.Mesh.DrawAgain();
        }
    }

    void DrawStill(in View view)
    {
        Use(stillShader, view, 1);
        still!.DrawThings(view);
        Use(floorShader, view, 1);
        floorShader.Set("grains", 2, grains.Texture);
        still!.DrawFloors(view);
    }

    void Use(ShaderProgram shader, in View view, float opacity)
    {
        shader.Use();
        shader.Set("viewProjection", view.Matrix);
        shader.Set("sunMapArea", still!.SunMap.Area);
        shader.Set("sunMap", 1, still.SunMap.Texture);
        shader.Set("opacity", opacity);
    }

    public void Dispose()
    {
        still?.Dispose();
        picture?.Dispose();
        frame?.Dispose();
        fine?.Dispose();
        moving.Dispose();
        ghost.Dispose();
        marks.Dispose();
        particles.Dispose();
        wetPaint.Dispose();
        stillShader.Dispose();
        floorShader.Dispose();
        grains.Dispose();
        movingShader.Dispose();
    }
}
