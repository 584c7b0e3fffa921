using Wendmoor.Platform.Storage;

namespace Wendmoor.Core;

/// <summary>The colours of the loading screen at a certain time of day.</summary>
/// <param name="IslandOverlay">The colour with which the island is tinted. The more opaque it is, the stronger the tint.</param>
public sealed record Daytime(Fill Sky, Fill Sun, Colour Glow, Fill Cloud, Colour IslandOverlay)
{
    /// <summary>Whether the moon and stars are in the sky instead of the sun, and the lights on the island are on.</summary>
    public bool IsNight { get; init; }

    /// <summary>The colour by which the island's picture is multiplied to tint it.</summary>
    public Colour IslandTint => Colour.Mix(Colour.White, IslandOverlay with { A = 255 }, IslandOverlay.A / 255f);

    /// <summary>All times of day. Each new loading screen uses the next one in this list.</summary>
    public static readonly IReadOnlyList<Daytime> All =
    [
        new(Fill.Gradient(0x0F1746, 0x4C5FB8), Sun: default, Glow: default, Fill.Gradient(0x4A5BA6, 0x34438A), IslandOverlay: default) { IsNight = true },
        new(Fill.Gradient(0x58BDF5, 0xD8F4FF), Fill.Gradient(0xFFF6B8, 0xFFD84F), Colour.Hex(0xFFF5C3), Fill.Gradient(0xFFFFFF, 0xE3F5FF),
        Colour.White.MultiplyOpacity(0)),
        new(Fill.Gradient(0x7A78D8, 0xFFC79A), Fill.Gradient(0xFFE08A, 0xFF9A5C), Colour.Hex(0xFFD0A0), Fill.Gradient(0xFFE3D6, 0xFFB9A8),
        Colour.Hex(0xFF7A3C).MultiplyOpacity(0.16f)),
    ];
}

/// <summary>Chooses the colours of each new loading screen.</summary>
public static class LoadingScreenPicker
{
    const string NextIndexKey = "loadingScreenIdx";

    /// <summary>The index in <see cref="Daytime.All"/> of the colours for the next loading screen.</summary>
    public static int NextIndex => Math.Max(Preferences.GetInt(NextIndexKey), 0) % Daytime.All.Count;

    internal static Daytime PickNextDaytime()
    {
        var index = NextIndex;
        Preferences.SetInt(NextIndexKey, (index + 1) % Daytime.All.Count);
        return Daytime.All[index];
    }
}
