using Wendmoor.Platform.World;

namespace Wendmoor.Art;

/// <summary>A toy on the playground. Its parts move only while a child plays with it.</summary>
/// <param name="turn">The direction in quarter turns. At 0 the child faces −z.</param>
/// <param name="hue">How far the hue of the toy's colours is shifted, so that two toys of the same kind look different.</param>
public sealed class Toy(int type, int turn, float hue = 0) : MovingModel
{
    readonly ToyLook look = Toys.Of(type);
    readonly System.Numerics.Matrix4x4 turned = System.Numerics.Matrix4x4.CreateRotationY(turn * MathF.PI / 2);
    readonly Platform.Modelling.Shape[] shapes = [.. Toys.Of(type).Parts.Select(part => hue == 0 ? part.Shape : part.Shape.HueTurned(hue))];
    float heard;

    public Person? Player { get; set; }

    /// <summary>Called with the name of the toy's sound whenever the toy makes it.</summary>
    public Action<string>? Sounds { get; set; }

    /// <summary>The name of the animation for the child that plays with the toy.</summary>
    public string Motion => look.Motion;

    public override float Reach => 1.6f;

    protected override void OnStarted()
    {
        if (look.Still is { } still) Object.Add(new StillModel(still, turn));
    }

    protected override void OnFrame()
    {
        if (Player is null) return;
        var now = Player.MotionTime(1) % look.Round;
        if (heard < look.Moment && now >= look.Moment) Sounds?.Invoke(look.Sound);
        heard = now;
    }

    public override void Draw(IMovingBatch batch, float blend)
    {
        var (time, place) = (Player?.MotionTime(blend) ?? 0, turned * PlaceAt(blend));
        for (var i = 0; i < shapes.Length; i++) batch.Add(shapes[i], look.Parts[i].Motion(time) * place);
    }
}
