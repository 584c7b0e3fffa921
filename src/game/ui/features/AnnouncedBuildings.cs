namespace Wendmoor.Hospital;

/// <summary>Stands in for the buildings of the site whose features the game doesn't have yet: whoever brings one claims it first.</summary>
sealed class AnnouncedBuildings : Feature
{
    static readonly string[] Later =
    [
        "BillboardAd", "GameEventsStandObject", "GiftsMailBoxStandObject", "HospitalNameSign", "BubbleBoyEntryOverlayController", "Emergency", "VipHelipad", "VipSign",
        "HospitalCasesManager",
    ];

    public override IEnumerable<(string, Func<SuperObject>)> Buildings =>
    [
        ("Pharmacy", static () => new AnnouncedBuilding(LockedFeature.Pharmacy)),
        ("Plantation", static () => new AnnouncedBuilding(LockedFeature.Plantation)),
        ("EpidemyObjectController", static () => new AnnouncedBuilding(LockedFeature.Epidemy)),
        ("EpidemyHelicopter", static () => new AnnouncedBuilding(LockedFeature.Epidemy)),
        ("MaternityWard", static () => new AnnouncedBuilding(LockedFeature.MaternityWard)),
        .. Later.Select(static name => (name, (Func<SuperObject>)(static () => new ClosedObject()))),
    ];
}
