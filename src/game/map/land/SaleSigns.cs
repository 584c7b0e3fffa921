using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>Puts a sign on each plot that could be bought now; more appear as the land grows.</summary>
public sealed class SaleSigns(AreaMapController map) : Component
{
    static readonly PerRun<StillShape> sign = new(() => StillShape.Of(m => m.Placed(0, 0, 0, 45, board =>
    {
        foreach (var side in (ReadOnlySpan<float>)[-1, 1]) board.Box(side * 0.27f, 0, 0.03f, 0.08f, 0.62f, 0.08f, Palette.WoodDark, 0.02f);
        board.Box(0, 0.38f, 0, 0.92f, 0.56f, 0.09f, Palette.Wood, 0.04f);
        board.Box(0, 0.44f, -0.04f, 0.78f, 0.43f, 0.04f, Palette.Cream, 0.02f);
        Furniture.Cross(board, 0, 0.66f, -0.08f, 0.17f, Palette.Green);
    })));

    readonly Dictionary<IMapArea, SceneObject> signs = [];
    bool landChanged = true;

    protected override void OnEnabled() => map.Ground.FloorChanged += Look;
    protected override void OnDisabled() => map.Ground.FloorChanged -= Look;

    void Look(Rectangle _) => landChanged = true;

    protected override void OnLateFrame()
    {
        if (!landChanged) return;
        landChanged = false;
        var forSale = map.VisitingMode ? [] : map.GetAreas().Values.SelectMany(area => area.areasToBuy).Where(plot => plot.CanBuy()).ToHashSet();
        foreach (var (plot, old) in signs.ToArray())
            if (!forSale.Remove(plot))
            {
                old.Destroy();
                signs.Remove(plot);
            }
        foreach (var plot in forSale)
        {
            var made = signs[plot] = new SceneObject("for sale", Object) { Position = plot.GetRectStartPoint() + (plot.GetRectSize() - new Vector3(1, 0, 1)) / 2 };
            made.Add(new StillModel(sign.Value));
        }
    }
}
