namespace Wendmoor.Balance;

public enum SignType { Default, Free, Premium }

public enum FlagType { Default, Free, Premium }

/// <summary>A sign or a flag, as the gallery offers it.</summary>
public interface IAdornment
{
    /// <summary>Saved.</summary>
    string Name { get; }

    /// <summary>The key of what players call it.</summary>
    string NameKey { get; }

    /// <summary>The name of its picture.</summary>
    string Picture { get; }
    int unlockLevel { get; }

    /// <summary>Costs diamonds.</summary>
    bool IsPremium { get; }
    int cost { get; }

    /// <summary>Experience for buying it.</summary>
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
    /// <summary>The pole goes too.</summary>
    public const string None = "noflag";

    string IAdornment.Name => flagName;
    string IAdornment.NameKey => flagNameKey;
    public string Picture => flagName == None ? "" : $"Flag({flagName})";
    public bool IsPremium => type == FlagType.Premium;
}

/// <summary>What a hospital can be adorned with, in the order in which it is offered.</summary>
public sealed record SignsAndFlags(HospitalSignInfo[] signs, HospitalFlagInfo[] flags)
{
    /// <summary>The level at which the player may choose. Signs of earlier ones go up by themselves.</summary>
    public const int GalleryLevel = 8;

    public HospitalSignInfo? GetSignInfo(string? name) => Array.Find(signs, sign => sign.signName == name);
}
