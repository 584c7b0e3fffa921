using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>
/// The outline on the ground around a footprint. Its colour shows whether an object that the player is moving fits there. It can also pulse, for
/// example to mark a place during the tutorial. The component's scene object is at the corner of the footprint.
/// </summary>
public sealed class Borders : Component
{
    /// <summary>What the outline means, which determines its colour.</summary>
    public enum Mode { Active = 0, Buildable = 1, Collision = 2, MutalPath = 3 }

    static readonly Colour[] colours =
    [
        Palette.SelectedObject with { A = 150 }, Palette.ValidPlacement, Palette.InvalidPlacement, Palette.Sun with { A = 120 },
    ];

    internal static Colour GetColour(Mode mode) => colours[(int)mode];

    GroundMark mark = null!;
    Routine? pulse;
    Vector2 size = Vector2.One;
    float scale = 1;

    protected override void OnCreated() => mark = Object.Add(new GroundMark { Colour = colours[0] });

    public int GetMode() => (int)mode;
    Mode mode;

    /// <summary>Sets the size of the outline, in tiles.</summary>
    public void SetBorderSize(int x, int y)
    {
        size = new Vector2(x, y);
        Draw();
    }

    public void SetBorderColor(int mode)
    {
        this.mode = (Mode)mode;
        mark.Colour = colours[mode];
    }

    /// <summary>The height of the outline above the ground.</summary>
    public float Height { get => mark.Height; set => mark.Height = value; }

    public bool IsFilled { get; set { field = value; Draw(); } }

    void Draw()
    {
        if (mark is null) return;
        var corner = new Vector2(Object.WorldPosition.X, Object.WorldPosition.Z);
        var farCorner = corner + size * scale;
        mark.Line.Clear();
        mark.Line.AddRange([corner, new(farCorner.X, corner.Y), farCorner, new(corner.X, farCorner.Y)]);
        mark.Tiles.Clear();
        if (!IsFilled) return;
        for (var x = 0; x < size.X; x++)
            for (var y = 0; y < size.Y; y++) mark.Tiles.Add(corner + new Vector2(x + 0.5f, y + 0.5f));
    }

    protected override void OnMoved() => Draw();
    protected override void OnEnabled() => Draw();

    public void StartPulseAnimation(float fromScale = 1, float toScale = 1.25f, float secondsPerAnimationCycle = 2, Curve? curve = null)
    {
        EndPulseAnimation();
        pulse = StartRoutine(Pulse());

        IEnumerator<float> Pulse()
        {
            for (var step = 0f; ; step += Engine.Current.Clock.Delta / secondsPerAnimationCycle)
            {
                if (step >= 1) step = 0;
                scale = float.Lerp(fromScale, toScale, Math.Clamp(curve?.Evaluate(step) ?? step, 0, 1));
                Draw();
                yield return Routines.NextFrame;
            }
        }
    }

    public void EndPulseAnimation()
    {
        pulse?.Stop();
        scale = 1;
        Draw();
    }
}
