namespace Wendmoor.Hospital;

public enum SignType { Default, Free, Premium }

public enum FlagType { Default, Free, Premium }

/// <param name="signName">Also the name of its picture.</param>
public sealed record HospitalSignInfo(string signName, int unlockLevel, SignType type, int cost, string signNameKey, int exp);

/// <param name="miniature">The picture that stands for it in lists.</param>
/// <param name="ingameTexture">The picture on the map.</param>
public sealed record HospitalFlagInfo(string flagName, int unlockLevel, FlagType type, int cost, string miniature, string ingameTexture, string flagNameKey, int exp);

/// <summary>The signs that a hospital can carry, in the order in which they are offered. There are none yet.</summary>
public sealed class CustomizableHospitalSignDatabase
{
    public IReadOnlyList<HospitalSignInfo> signs { get; init; } = [];

    public HospitalSignInfo? GetSignInfo(string signName) => signs.FirstOrDefault(sign => sign.signName == signName);
}

/// <summary>The flags that can fly over a hospital, in the order in which they are offered. There are none yet.</summary>
public sealed class CustomizableHospitalFlagDatabase
{
    public IReadOnlyList<HospitalFlagInfo> flags { get; init; } = [];

    public HospitalFlagInfo? GetFlagInfo(string flagName) => flags.FirstOrDefault(flag => flag.flagName == flagName);
}
