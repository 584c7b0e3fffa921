namespace Wendmoor.Tests;

/// <summary>
/// Checks how the folders of src/game depend on each other. The base folders must not depend on any feature, and a feature must not depend on
/// another one. This way, a feature can be changed or removed without touching the others.
/// </summary>
public sealed class FeatureDependencyTests
{
    static readonly string[] BaseFolders =
        ["backend", "balance", "characters", "core", "events", "iso", "liveops", "map", "mastery", "medicines", "progress", "save", "shop",
            "social", "sounds", "ui"];

    // These folders of the user interface count as features.
    static readonly string[] ScreenFeatures = ["ui/levels", "ui/settings", "ui/welcome"];

    // These files put the game together or help to test it as a whole, so they may use everything.
    static readonly string[] UnrestrictedFiles = ["core/GameStart", "map/MainScene", "map/MapPlayCommands", "map/SampleHospital", "FeatureList"];

    static readonly SourceDependencies GameDependencies = SourceDependencies.Load("Wendmoor.Game");

    /// <summary>Returns the feature to which a file belongs, or null if it doesn't belong to any.</summary>
    static string? GetFeature(string file)
    {
        if (Array.Find(ScreenFeatures, screen => file.StartsWith(screen + "/", StringComparison.Ordinal)) is { } screenFeature) return screenFeature;
        var folder = file.Split('/')[0];
        // "obj" contains code that the compiler has generated, for example for regular expressions.
        return BaseFolders.Contains(folder) || folder == "obj" || !file.Contains('/') ? null : folder;
    }

    // The tutorial and the developer tools deal with all parts of the game, so they may use all features.
    static bool IsUnrestricted(string file) =>
        file.StartsWith("devtools/", StringComparison.Ordinal) || file.StartsWith("tutorial/", StringComparison.Ordinal) || UnrestrictedFiles.Contains(file);

    [Fact]
    public void The_base_folders_use_no_feature_and_no_feature_uses_another()
    {
        var dependencies = new SortedSet<string>(StringComparer.Ordinal);
        foreach (var (file, usedFile) in GameDependencies.FindReferences())
            if (!IsUnrestricted(file) && GetFeature(usedFile) is { } feature && feature != GetFeature(file)) dependencies.Add($"{file} -> {feature}");
        var exceptions = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "house", "exceptions.txt")).Where(static line => line.Contains("->")).ToArray();
        Assert.True(!dependencies.Except(exceptions).Any(), $"""
            These files of src/game use something from another feature's folder:
              {string.Join("\n  ", dependencies.Except(exceptions))}
            The base folders must not use any feature, and features must not use each other. Instead:
              to react to something, listen to its event (NotificationCenter, ObjectiveNotificationCenter, BaseGameState);
              to add a building, a button or a text of the record, override the method for it in your Feature (core/features/Feature.cs);
              to ask something that several features can answer, add an interface or a virtual member such as BaseRoomInfo.ComingSoonTextKey to a base folder;
              anything that two features need belongs in a base folder.
            """);
        Assert.True(!exceptions.Except(dependencies).Any(), $"""
            These files no longer use the other feature. Remove their lines from tests/game/house/exceptions.txt, so that it stays like that:
              {string.Join("\n  ", exceptions.Except(dependencies))}
            """);
    }
}
