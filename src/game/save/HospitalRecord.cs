namespace Wendmoor.Hospital;

/// <summary>Puts a record's land and objects on the map.</summary>
public static class HospitalRecord
{
    /// <summary>To be called before the map is laid.</summary>
    public static void GiveLand(Save record, HospitalAreasMapController map)
    {
        map.UnlockedClinicAreas = record.UnlockedClinicAreas;
        map.UnlockedLaboratoryAreas = record.UnlockedLaboratoryAreas;
    }

    public static void PlaceObjects(Save record)
    {
        foreach (var line in (record.LaboratoryObjectsData ?? []).Concat(record.ClinicObjectsData ?? []).Concat(record.PatioObjectsData ?? []))
            if (!Place(line)) Log.Warning($"Hospital: \"{line}\" can't be placed; it is left out.");
    }

    // "EliStore$(62,54)/South/working": tag, tile, rotation and state, then what belongs to its type.
    static bool Place(string line) =>
        line.Split(AreaMapController.PARSING_SPLIT, 2) is [var tag, var rest]
        && rest.Split(';', 2)[0].Split('/') is [var tile, var facing, var state, ..]
        && Vector2i.TryParse(tile, out var position)
        && Enum.TryParse<Rotation>(facing, out var rotation)
        && Enum.TryParse<RotatableObject.State>(state, out var known)
        && RotatableObject.CreateRotatableObject(tag, position, rotation, known) is not null;
}
