namespace Wendmoor.Balance;

public enum SignType { Default, Free, Premium }

public enum FlagType { Default, Free, Premium }

/// <summary>A sign or a flag that players can choose for their hospital.</summary>
public interface IAdornment
{
    /// <summary>The name under which the sign or flag is saved.</summary>
    string Name { get; }

    string NameKey { get; }

    string Picture { get; }
    int unlockLevel { get; }

    /// <summary>Whether the sign or flag costs diamonds.</summary>
    bool IsPremium { get; }
    int cost { get; }

    /// <summary>The experience that the player gets for buying the sign or flag.</summary>
    int exp { get; }
}

public sealed record HospitalSignInfo(string signName, int unlockLevel, SignType type, int cost, int exp, string signNameKey) : IAdornment
{
    string IAdornment.Name => signName;
    string IAdornment.NameKey => signNameKey;
    public string Picture => $"Sign({signName})";
    public bool IsPremium => type == SignType.Premium;
}

public sealed record HospitalFlagInfo(string flagName, int unlockLevel, FlagType type, int cost, int exp, string flagNameKey) : IAdornment
{
    /// <summary>The name that stands for "no flag". Without a flag, the hospital has no flagpole either.</summary>
    public const string None = "noflag";

    string IAdornment.Name => flagName;
    string IAdornment.NameKey => flagNameKey;
    public string Picture => flagName == None ? "" : $"Flag({flagName})";
    public bool IsPremium => type == FlagType.Premium;
}

/// <summary>All signs and flags for hospitals, in the order in which they are offered.</summary>
public sealed record SignsAndFlags(HospitalSignInfo[] signs, HospitalFlagInfo[] flags)
{
    /// <summary>The level from which players can choose signs and flags themselves.</summary>
    public const int GalleryLevel = 8;

    public HospitalSignInfo? GetSignInfo(string? name) => Array.Find(signs, sign => sign.signName == name);
}
