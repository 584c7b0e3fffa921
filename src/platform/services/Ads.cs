namespace Wendmoor.Platform.Services;

/// <summary>The service behind the videos that players watch for a reward.</summary>
public interface IAds
{
    bool IsReady { get; }

    /// <summary>The length, in seconds, of the animation that the game shows instead of a video.</summary>
    float PlaceholderSeconds { get; }
}

/// <summary>Stands in for a video service. The game shows a short animation instead of a video.</summary>
public sealed class LocalAds : IAds
{
    public bool IsReady => true;
    public float PlaceholderSeconds => 5;
}
