using System.Numerics;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>
/// A moving copy in place of what stands still: that is drawn once and remembered, and each of its moves would cost a new picture. The
/// thing itself leaves only its shadow meanwhile.
/// </summary>
sealed class StandIn
{
    readonly StillModel[] hidden;

    /// <summary>Holds the copies; to be moved and scaled.</summary>
    public SceneObject Stage { get; }

    /// <param name="of">Its own still models and those of its children.</param>
    /// <param name="parent">Stands where the copied thing stands.</param>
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
