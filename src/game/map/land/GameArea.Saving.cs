namespace Wendmoor.Map;

// The area's part of the save: a line for each object, and the ids of the land that was bought.
public sealed partial class GameArea
{
    public void SaveObjects(Save save)
    {
        // An object that was taken from the drawer but not bought doesn't belong to the player yet.
        List<string> WriteObjects() =>
            [.. rotatableObjects.Where(static rotatable => rotatable.state != RotatableObject.State.fresh).Select(static rotatable => rotatable.SaveObject())];
        switch (myArea)
        {
            case HospitalArea.Clinic: save.ClinicObjectsData = WriteObjects(); break;
            case HospitalArea.Laboratory: save.LaboratoryObjectsData = WriteObjects(); break;
            case HospitalArea.Patio: save.PatioObjectsData = WriteObjects(); break;
            case HospitalArea.MaternityWardClinic: save.MaternityClinicObjectsData = WriteObjects(); break;
            case HospitalArea.MaternityWardPatio: save.MaternityPatioObjectsData = WriteObjects(); break;
        }
    }

    public void SaveBoughtAreas(Save save)
    {
        List<int> CheckIds(Section? section, string name) => Checkers.CheckedBoughtAreas(boughtAreas, section?.areas.Length ?? 0, name);
        switch (myArea)
        {
            case HospitalArea.Clinic: save.UnlockedClinicAreas = CheckIds(map?.mapConfig.HospitalClinic, "Clinic"); break;
            case HospitalArea.Laboratory: save.UnlockedLaboratoryAreas = CheckIds(map?.mapConfig.Laboratory, "Laboratory"); break;
            case HospitalArea.MaternityWardClinic:
                save.UnlockedMaternityWardClinicAreas = CheckIds(map?.mapConfig.MaternityWardClinic, "MaternityClinic"); break;
        }
    }

    /// <summary>Places the objects from the save. Those with "Room" in their line come after the others, and those that no longer fit come last.</summary>
    public void LoadObjectsFromSave(List<string>? save, TimePassedObject timePassed)
    {
        if (map is null || save is null) return;
        var loaded = new List<(RotatableObject Thing, string Line)>();
        // Objects that no longer fit where they were come last. Otherwise, they might be moved to a place that belongs to another object.
        var displaced = new List<string>();
        foreach (var line in save.OfType<string>().OrderBy(static line => line.Contains("Room", StringComparison.Ordinal))) Load(line, displaced);
        foreach (var line in displaced) Load(line, displaced: null);
        foreach (var (rotatable, line) in loaded) SafeParsing.ParseOrLog(line, () => rotatable.LoadFromStringAfterAllRoomsLoaded(line, timePassed));
        foreach (var (rotatable, _) in loaded)
        {
            // The hospital must be loaded even if one of its objects fails.
            try { rotatable.OnLoadEnded(); }
            catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Error($"{rotatable.Tag} failed to start working", exception); }
        }

        void Load(string line, List<string>? displaced)
        {
            if (RotatableObject.GenerateSingleFromSave(line, timePassed, displaced) is not { } rotatable) return;
            map.AddRotatableObject(rotatable);
            loaded.Add((rotatable, line));
        }
    }
}
