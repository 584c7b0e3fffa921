using Wendmoor.Clinics;

namespace Wendmoor.Hospital;

/// <summary>The buildings of the site whose features the game doesn't have yet. Once a feature brings one, everything that waits for it is there too.</summary>
public static class AnnouncedBuildings
{
    static readonly PerRun<HashSet<string>> classes = new(static () =>
        [.. SiteLayout.Hospital.fixedObjects.Select(static thing => thing.@class).OfType<string>()
            .Where(static name => name != nameof(Reception) && AllFeatures.Building(name) is null)]);

    /// <param name="className">Anything else than a building of the site is never announced.</param>
    public static bool Has(string? className) => className is not null && classes.Value.Contains(className);

    /// <summary>Answers a tap until the feature comes.</summary>
    public static SuperObject StandIn(string className) =>
        FeatureNews.With(className) is { } feature ? new AnnouncedBuilding(feature) : new ClosedObject(className);
}
