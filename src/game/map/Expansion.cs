using Wendmoor.IsoEngine;

namespace Wendmoor.Map;

// Buying land.
public abstract partial class AreaMapController
{
    /// <summary>The land for sale that was tapped last, and the area that it would join.</summary>
    protected IMapArea? SelectedLand { get; private set; }
    protected HospitalArea SelectedArea { get; private set; } = HospitalArea.Patio;

    void SelectLand(Vector2i tile)
    {
        (SelectedLand, SelectedArea) = (null, HospitalArea.Patio);
        if (VisitingMode) return;
        foreach (var (kind, area) in areas)
            if (area.CheckAreaOfPoint(tile) is { } land)
            {
                (SelectedLand, SelectedArea) = (land, kind);
                return;
            }
    }

    /// <summary>The land joins the area that borders it.</summary>
    protected static void TakeOver(GameArea area, IMapArea land)
    {
        foreach (var rect in land.GetRectangles()) area.AddRect(rect);
        area.Buy(land);
    }
}
