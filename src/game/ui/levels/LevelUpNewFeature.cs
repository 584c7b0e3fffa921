namespace Wendmoor.SimpleUI;

/// <summary>Shows the name and the picture of the feature that a new level unlocks.</summary>
public sealed class LevelUpNewFeature : Panel
{
    LevelUpNewFeature(SceneObject parent, FeatureInfo feature) : base("Feature", parent, Theme.HighlightedTile)
    {
        Size = new(3 * LevelUpUnlockChain.TileWidth + 2 * LevelUpUnlockChain.Gap, 104);
        new Picture("Picture", this, feature.Picture).Pin(Anchor.Left, 150, 98, 40);
        new Label("Name", this, Theme.Bold(28, Theme.HighlightedTextColour)) { Align = Align.Left }.WithTextKey(feature.Name).Fill(210, 0, 20, 0);
    }

    public static void AddFor(int level, SceneObject parent)
    {
        if (FeatureInfo.UnlockedAt(level) is { } feature) _ = new LevelUpNewFeature(parent, feature);
    }
}
