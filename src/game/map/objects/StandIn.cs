using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>
/// Replaces a static object with a copy that can move. Static objects are drawn into an image that is reused, and moving the original would mean
/// redrawing this image in each frame. The original still casts its shadow.
/// </summary>
sealed class StandIn
{
    readonly StillModel[] hidden;

    /// <summary>The object that contains the copied models. Move or scale it to move or scale all of them.</summary>
    public SceneObject Stage { get; }

    /// <param name="of">The object to copy. Models of its children are copied, too, if they don't move.</param>
    /// <param name="parent">The parent for the copies.</param>
    public StandIn(SceneObject of, SceneObject parent)
    {
        hidden = [.. of.AllInChildren<StillModel>().Where(static model => model.Place is not null)];
        Stage = new SceneObject("stand-in", parent);
        foreach (var model in hidden)
        {
            var place = new SceneObject("copy", Stage)
            {
                Position = model.Object.WorldPosition - parent.WorldPosition,
                Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, model.Turn * MathF.PI / 2),
            };
            place.Add(new MovingShape(model.Shape!.Whole.HueTurned(model.Hue)));
            model.IsOnlyShadow = true;
        }
    }

    public void End()
    {
        Stage.Destroy();
        foreach (var model in hidden)
            if (model.IsAlive()) model.IsOnlyShadow = false;
    }
}
