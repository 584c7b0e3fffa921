using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Lab;

/// <summary>The glass gauge on the corner of a storage building. It shows in five steps how full the building is.</summary>
public sealed class FillGauge : Component
{
    StillModel? glass;

    public void Show(int step, bool isNeutral)
    {
        // The corner with the lowest x and z is the one nearest to the viewer.
        glass ??= new SceneObject("Gauge", Object) { Position = new(-0.25f, 0, -0.25f) }.Add<StillModel>();
        glass.Shape = FillGauges.Get(step, isNeutral);
    }
}
