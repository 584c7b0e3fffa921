namespace Wendmoor.SimpleUI;

/// <summary>Announces the feature that a level opens, with its building.</summary>
public sealed class LevelUpNewFeature : Panel
{
    LevelUpNewFeature(SceneObject parent, FeatureNews news) : base("Feature", parent, Theme.GiftTile)
    {
        Size = new(3 * LevelUpUnlockChain.TileWidth + 2 * LevelUpUnlockChain.Space, 150);
        new Picture("Picture", this, news.Picture).Pin(At.Left, 200, 140, 20);
        new Label("Opens", this, Theme.Body(16, Theme.TextGift)) { Align = Align.Left }.Says("NEW_FEATURE").Pin(At.TopLeft, 280, 28, 236, 36);
        new Label("Name", this, Theme.Bold(28, Theme.TextGift)) { Align = Align.Left }.Says(news.Name).Pin(At.TopLeft, 280, 44, 236, 64);
    }

    /// <summary>Nothing at levels that open no feature.</summary>
    public static void AddFor(int level, SceneObject parent)
    {
        if (FeatureNews.OpenedAt(level) is { } news) _ = new LevelUpNewFeature(parent, news);
    }
}
