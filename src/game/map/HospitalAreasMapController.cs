namespace Wendmoor.Map;

/// <summary>The hospital's map: laboratory, clinic and patio.</summary>
public sealed partial class HospitalAreasMapController : AreaMapController
{
    public static HospitalAreasMapController? HospitalMap => Map as HospitalAreasMapController;

    public override IEnumerable<Vector2i> ClosedTiles
    {
        get
        {
            var closed = mapConfig.ImpassableTileData;
            for (var i = 0; i + 1 < closed.Length; i += 2) yield return new Vector2i(closed[i], closed[i + 1]);
        }
    }

    public TreasureSpots TreasureSpots { get; private set; } = null!;

    /// <summary>The IDs of the pieces of land that were bought for the clinic.</summary>
    public List<int> UnlockedClinicAreas { get; set; } = [];
    public List<int> UnlockedLaboratoryAreas { get; set; } = [];

    protected override SceneObject PlantTree(int kind, SceneObject? parent) => SiteScenery.CreateTree(kind, parent);

    protected override Section? GetSection(HospitalArea kind) => kind switch
    {
        HospitalArea.Laboratory => mapConfig.Laboratory,
        HospitalArea.Clinic => mapConfig.HospitalClinic,
        HospitalArea.Patio => mapConfig.Patio,
        _ => null,
    };
}
