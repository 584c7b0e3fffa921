namespace Wendmoor.Map;

// Information about the hospital's ground for the rest of the game.
public sealed partial class HospitalAreasMapController
{
    public Rectangle GetReceptionArea() => SiteLayout.Hospital.receptionArea;

    protected override PathType[] pathCheckNames { get; } = [PathType.GoEmergencyPath, PathType.GoPatioPath, PathType.GoHomePath];

    /// <summary>Pulls the dust sheet off the first probe tables, if it is still there.</summary>
    public void RemoveCover() => (FindRotatableObject(CoverController.ObjectTag) as CoverController)?.RemoveCover();

    /// <summary>Returns a free tile in front of the reception; (0, 0) if there is none.</summary>
    public Vector2i GetReceptionSpot()
    {
        var area = GetReceptionArea();
        var free = new List<Vector2i>();
        for (var x = area.x; x < area.x + area.xSize; x++)
            for (var y = area.y; y < area.y + area.ySize; y++)
                if (!isAnyObjectExistOnPosition(x, y)) free.Add(new Vector2i(x, y));
        if (free.Count > 0) return Engine.Current.Chance.Of(free);
        Log.Info("No free reception tile");
        return Vector2i.zero;
    }

    /// <summary>Returns a decoration to sit at or look at that nobody is using; null if none was found.</summary>
    public Decoration? GetAvailableDecoration(out Vector2i pos, out Rotation rot) => GetAvailableDecoration(out pos, out rot, [.. allDecorationsExceptLab]);

    // Types that are used in both scenes may refer to the other scene's land.

    public override HospitalArea Own(HospitalArea area) => area switch
    {
        HospitalArea.MaternityWardClinic => HospitalArea.Clinic,
        HospitalArea.MaternityWardPatio => HospitalArea.Patio,
        _ => area,
    };
}
