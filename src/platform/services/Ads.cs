namespace Wendmoor.Platform.Services;

/// <summary>A service that shows videos, which players watch for a reward.</summary>
public interface IAds
{
    bool IsReady { get; }

    /// <summary>How many seconds the next video lasts if the game must show a stand-in itself; 0 if the service shows the video.</summary>
    float SecondsToShow { get; }
}

/// <summary>Stands in for videos, which aren't available on this machine. The game shows a clearly labelled pause instead.</summary>
public sealed class LocalAds : IAds
{
    public bool IsReady => true;
    public float SecondsToShow => 5;
}
