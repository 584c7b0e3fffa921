namespace Wendmoor.Platform.Services;

/// <summary>Videos that a player watches for a reward.</summary>
public interface IAds
{
    bool IsReady { get; }

    /// <summary>How long the next video lasts, for a stand-in that the game must show itself; 0 when the service shows it.</summary>
    float SecondsToShow { get; }
}

/// <summary>There are no videos on this machine: the game shows a plainly labelled pause of this length instead.</summary>
public sealed class LocalAds : IAds
{
    public bool IsReady => true;
    public float SecondsToShow => 5;
}
