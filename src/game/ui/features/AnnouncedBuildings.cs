namespace Wendmoor.SimpleUI;

/// <summary>Stands in for the buildings of the site whose features the game doesn't have yet: whoever brings one claims it first.</summary>
sealed class AnnouncedBuildings : Feature
{
    static readonly string[] Later =
    [
        "GameEventsStandObject", "BubbleBoyEntryOverlayController",
        "HospitalCasesManager",
    ];

    static readonly (string Class, LockedFeature Feature)[] announced =
    [
        ("Pharmacy", LockedFeature.Pharmacy), ("Plantation", LockedFeature.Plantation), ("EpidemyObjectController", LockedFeature.Epidemy),
        ("EpidemyHelicopter", LockedFeature.Epidemy), ("MaternityWard", LockedFeature.MaternityWard),
    ];

    public override IEnumerable<(string, Func<SuperObject>)> Buildings =>
    [
        .. announced.Select(static building => (building.Class, (Func<SuperObject>)(() => new AnnouncedBuilding(building.Feature)))),
        .. Later.Select(static name => (name, (Func<SuperObject>)(() => new ClosedObject(name)))),
    ];

    /// <summary>Nobody has claimed the feature's building yet: so nothing celebrates it either.</summary>
    public static bool StandsInFor(LockedFeature feature) => announced.FirstOrDefault(building => building.Feature == feature).Class is { } name && AllFeatures.OwnerOf(name) is AnnouncedBuildings;
}
