using Amazon.DynamoDBv2.DataModel;

namespace Wendmoor.Hospital;

// The names and numbers must be the same as in the tables, because other installations of the game read them.

/// <summary>Stores which save an identity plays.</summary>
[DynamoDBTable("Users")]
public sealed class UserModel
{
    /// <summary>GAMECENTER stands for both Apple's and Google's game services.</summary>
    public enum Providers { DEFAULT = 1, FACEBOOK = 2, GAMECENTER = 3 }

    /// <summary>The identity's id.</summary>
    [DynamoDBHashKey]
    public string ID = null!;

    public string? SaveID;
    public string? FacebookID;
    public string? GameCenterID;
    public int CurrentProvider;
}

/// <summary>Links a social account to its save, on any device.</summary>
[DynamoDBTable("Providers")]
public sealed class ProviderModel
{
    [DynamoDBHashKey]
    public string ProviderID = null!;

    public string? SaveID;

    /// <summary>The hospital's level, which is shown when the player has to choose between two hospitals.</summary>
    public int Level = 1;

    /// <summary>The ids of hospitals that were given up for this one. The first of them is offered when the account is linked again.</summary>
    public List<string> Others = [];
}

/// <summary>Facts about an installation and how its loading went.</summary>
[DynamoDBTable("Analitics")]
public sealed class AnalyticsModel
{
    [DynamoDBHashKey]
    public string CognitoID = null!;

    public int type;
    public string? CurrentTime;
    public float AssetBundleProgressStatus;
    public bool AssetBundleDownloading;
    public float AssetBundleDownloadingTime;
    public bool FirstLaunch;
    public long DiskSpaceInBytes;
    public int MemorySize;
    public string? OSVersion;
    public string? DeviceModel;
    public string? LanguageCode;
    public string? CountryCode;
    public bool ViaWiFi;
    public int GameVersion;
    public bool Reported;
    public bool Launched;
    public bool EnteredMainScene;
}
