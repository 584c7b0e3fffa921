namespace Wendmoor.Platform.Services;

/// <summary>The service behind the videos that players watch for a reward.</summary>
public interface IAds
{
    bool IsReady { get; }

    /// <summary>The length, in seconds, of the animation that the game shows instead of a video.</summary>
    float PlaceholderSeconds { get; }
}

/// <summary>Used if no service for videos is available. The game shows a short animation instead.</summary>
public sealed class LocalAds : IAds
{
    public bool IsReady => true;
    public float PlaceholderSeconds => 5;
}
