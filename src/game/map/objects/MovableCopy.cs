using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>
/// Replaces a static object with a copy that can move. Static objects are drawn into an image that is reused, and moving the original would mean
/// redrawing this image in each frame. The original still casts its shadow.
/// </summary>
sealed class MovableCopy
{
    readonly StillModel[] originals;

    /// <summary>The object that contains the copied models. Move or scale it to move or scale all of them.</summary>
    public SceneObject Root { get; }

    /// <param name="source">The object whose static models are copied, together with those of its children. Hidden models are left out.</param>
    public MovableCopy(SceneObject source, SceneObject parent)
    {
        originals = [.. source.GetAllInChildren<StillModel>().Where(static model => model.Instance is not null)];
        Root = new SceneObject("stand-in", parent);
        foreach (var model in originals)
        {
            var copy = new SceneObject("copy", Root)
            {
                Position = model.Object.WorldPosition - parent.WorldPosition,
                Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, model.QuarterTurns * MathF.PI / 2),
            };
            copy.Add(new MovingShapeModel(model.Shape!.UnculledShape.WithHueShift(model.HueShift)));
            model.IsOnlyShadow = true;
        }
    }

    public void Remove()
    {
        Root.Destroy();
        foreach (var model in originals)
            if (model.IsAlive()) model.IsOnlyShadow = false;
    }
}
