using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>Puts signs on the plots for which <see cref="IMapArea.CanBuy"/> is true. There are none during a visit.</summary>
public sealed class SaleSigns(AreaMapController map) : Component, IPointerTarget
{
    static readonly PerRun<StillShape> sign = new(() => StillShape.Build(PlotModels.SaleSign));

    readonly Dictionary<IMapArea, SceneObject> signs = [];
    bool hasLandChanged = true;

    protected override void OnEnabled() => map.Ground.FloorChanged += HandleLandChange;
    protected override void OnDisabled() => map.Ground.FloorChanged -= HandleLandChange;

    /// <summary>The positions of the signs. A tap on the ground there selects the plot.</summary>
    internal IEnumerable<Vector3> SignPositions => signs.Values.Select(static sign => sign.WorldPosition);

    IEnumerable<Vector3> IPointerTarget.GetTapPoints(Collider body) => SignPositions;

    void HandleLandChange(Rectangle _) => hasLandChanged = true;

    protected override void OnLateFrame()
    {
        if (!hasLandChanged) return;
        hasLandChanged = false;
        var forSale = map.VisitingMode ? [] : map.GetAreas().Values.SelectMany(area => area.areasToBuy).Where(plot => plot.CanBuy()).ToHashSet();
        foreach (var (plot, signObject) in signs.ToArray())
            if (!forSale.Remove(plot))
            {
                signObject.Destroy();
                signs.Remove(plot);
            }
        foreach (var plot in forSale)
        {
            var created = signs[plot] = new SceneObject("for sale", Object)
            { Position = plot.GetRectStartPoint() + (plot.GetRectSize() - new Vector3(1, 0, 1)) / 2 };
            created.Add(new StillModel(sign.Value));
        }
    }
}
