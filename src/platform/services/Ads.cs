namespace Wendmoor.Platform.Services;

/// <summary>A service that shows videos, which players watch for a reward.</summary>
public interface IAds
{
    bool IsReady { get; }

    /// <summary>For how many seconds the game shows its own placeholder instead of a video. 0 if the service shows a real video.</summary>
    float PlaceholderSeconds { get; }
}

/// <summary>Used if no service for videos is available. The game shows a short animation instead.</summary>
public sealed class LocalAds : IAds
{
    public bool IsReady => true;
    public float PlaceholderSeconds => 5;
}
