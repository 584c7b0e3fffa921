using Wendmoor.Platform.World;

namespace Wendmoor.Art;

/// <summary>A toy in the playground. Its parts move only while a child plays with it.</summary>
/// <param name="quarterTurns">The direction in quarter turns. At 0 the child faces −z.</param>
/// <param name="hue">How far the hue of the toy's variable colours is shifted, as a fraction of the colour wheel.</param>
public sealed class Toy(int type, int quarterTurns, float hue = 0) : MovingModel
{
    readonly ToyModel model = Toys.Get(type);
    readonly System.Numerics.Matrix4x4 rotation = System.Numerics.Matrix4x4.CreateRotationY(quarterTurns * MathF.PI / 2);
    readonly Platform.Modelling.Shape[] shapes = [.. Toys.Get(type).MovingParts.Select(part => hue == 0 ? part.Shape : part.Shape.WithHueShift(hue))];
    float lastTime;

    public Person? Child { get; set; }

    /// <summary>Called with the name of the toy's sound whenever the toy makes it.</summary>
    public Action<string>? OnSound { get; set; }

    public string ChildAnimation => model.ChildAnimation;

    public override float Radius => 1.6f;

    protected override void OnStarted()
    {
        if (model.StaticPart is { } still) Object.Add(new StillModel(still, quarterTurns));
    }

    protected override void OnFrame()
    {
        if (Child is null) return;
        var now = Child.GetAnimationTime(1) % model.SoundInterval;
        if (lastTime < model.SoundTime && now >= model.SoundTime) OnSound?.Invoke(model.Sound);
        lastTime = now;
    }

    public override void Draw(IMovingBatch batch, float stepFraction)
    {
        var time = Child?.GetAnimationTime(stepFraction) ?? 0;
        var transform = rotation * GetTransform(stepFraction);
        for (var i = 0; i < shapes.Length; i++) batch.Add(shapes[i], model.MovingParts[i].Motion(time) * transform);
    }
}
