namespace Wendmoor.Map;

public sealed partial class HospitalAreasMapController
{
    public Rectangle GetReceptionArea() => SiteLayout.Hospital.receptionArea;

    protected override PathType[] pathCheckNames { get; } = [PathType.GoEmergencyPath, PathType.GoPatioPath, PathType.GoHomePath];

    /// <summary>Removes the dust sheet from the first probe tables, if the player hasn't done so yet.</summary>
    public void RemoveCover() => (FindRotatableObject(CoverController.ObjectTag) as CoverController)?.RemoveCover();

    /// <summary>Returns a free tile of the reception area; (0, 0) if there is none.</summary>
    public Vector2i GetReceptionSpot()
    {
        var area = GetReceptionArea();
        var freeTiles = new List<Vector2i>();
        for (var x = area.x; x < area.x + area.xSize; x++)
            for (var y = area.y; y < area.y + area.ySize; y++)
                if (!isAnyObjectExistOnPosition(x, y)) freeTiles.Add(new Vector2i(x, y));
        if (freeTiles.Count > 0) return Engine.Current.Random.Pick(freeTiles);
        Log.Info("No free reception tile");
        return Vector2i.zero;
    }

    /// <summary>Returns a decoration that nobody is using; null if none was found.</summary>
    public Decoration? GetAvailableDecoration(out Vector2i pos, out Rotation rot) => GetAvailableDecoration(out pos, out rot, [.. allDecorationsExceptLab]);

    public override HospitalArea ToLocalArea(HospitalArea area) => area switch
    {
        HospitalArea.MaternityWardClinic => HospitalArea.Clinic,
        HospitalArea.MaternityWardPatio => HospitalArea.Patio,
        _ => area,
    };
}
