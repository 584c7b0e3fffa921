namespace Wendmoor.Map;

// What the rest of the game asks about the hospital's ground.
public sealed partial class HospitalAreasMapController
{
    public Rectangle GetReceptionArea() => SiteLayout.Hospital.receptionArea;
    public Rectangle GetWanderingArea() => SiteLayout.Hospital.wanderingArea;

    protected override PathType[] pathCheckNames { get; } = [PathType.GoEmergencyPath, PathType.GoPatioPath, PathType.GoHomePath];

    public override HospitalArea GetAreaTypeFromPosition(Vector2i pos)
    {
        foreach (var kind in (ReadOnlySpan<HospitalArea>)[HospitalArea.Clinic, HospitalArea.Laboratory, HospitalArea.Patio])
            if (GetArea(kind)?.ContainsPoint(pos) == true) return kind;
        return HospitalArea.Ignore;
    }

    public override HospitalArea GetAreaTypeFromPositionIfNotOnEdge(Vector2i position)
    {
        foreach (var kind in (ReadOnlySpan<HospitalArea>)[HospitalArea.Clinic, HospitalArea.Laboratory])
            if (GetArea(kind) is { } area && area.ContainsPoint(position)
                && Enum.GetValues<Rotation>().All(side => area.ContainsPoint(position + side.Step()))) return kind;
        return HospitalArea.Ignore;
    }

    /// <summary>Pulls the sheet off the first probe tables, if it is still there.</summary>
    public void RemoveCover() => (FindRotatableObject(CoverController.ObjectTag) as CoverController)?.RemoveCover();

    public override bool IsPosInsideClinic(Vector2i pos) => GetArea(HospitalArea.Clinic)?.ContainsPoint(pos) == true;
    public bool IsPosInsidePatio(Vector2i pos) => GetArea(HospitalArea.Patio)?.ContainsPoint(pos) == true;

    /// <summary>Where patients stroll; its far edges belong to it.</summary>
    public bool isPositionOnPatio(Vector2i pos)
    {
        var (x, y, width, depth) = GetWanderingArea();
        return pos.x >= x && pos.x <= x + width && pos.y >= y && pos.y <= y + depth;
    }

    /// <summary>A free tile before the reception, or (0, 0).</summary>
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

    /// <summary>Something to sit at or look at that nobody uses.</summary>
    public Decoration? GetAvailableDecoration(out Vector2i pos, out Rotation rot) => GetAvailableDecoration(out pos, out rot, [.. allDecorationsExceptLab]);

    public override int CanMakePathTo(Vector2i pos, PathType[] doorPathTypes, bool isDeco)
    {
        foreach (var kind in doorPathTypes)
        {
            var exit = SiteLayout.Hospital.exits.GetValueOrDefault(kind, SiteLayout.Hospital.exits[PathType.Default]);
            if (Ground.GetPath(pos, exit, kind, isPathForPatient: false) is not { path: var way }) return -1;
            // A room's door must not open to the patio or the street.
            if (way.Count >= 4 && !isDeco && !IsPosInsideClinic(way[1])) return 0;
        }
        return 1;
    }

    // Types that serve both scenes may name the other one's land.

    public override void MapRotatableData(RotatableObject go) => go.area = Own(go.area);

    static HospitalArea Own(HospitalArea area) => area switch
    {
        HospitalArea.MaternityWardClinic => HospitalArea.Clinic,
        HospitalArea.MaternityWardPatio => HospitalArea.Patio,
        _ => area,
    };
}
