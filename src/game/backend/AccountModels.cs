using Amazon.DynamoDBv2.DataModel;

namespace Wendmoor.Hospital;

// The names of the fields and the numbers of the enum values must not change, because they are stored in the tables, which other installations of
// the game read too.

/// <summary>
/// A row that stores which hospital and which linked accounts a player has. Its key is the identity that each installation gets without any
/// sign-in.
/// </summary>
[DynamoDBTable("Users")]
public sealed class UserModel
{
    /// <summary>GAMECENTER stands for every provider except Facebook.</summary>
    public enum Providers { DEFAULT = 1, FACEBOOK = 2, GAMECENTER = 3 }

    /// <summary>The player's identity, as in <see cref="CognitoEntry.UserID"/>.</summary>
    [DynamoDBHashKey]
    public string ID = null!;

    public string? SaveID;
    public string? FacebookID;
    public string? GameCenterID;
    public int CurrentProvider;
}

/// <summary>A row that stores which hospital belongs to a social account, so that the player can find it on any device.</summary>
[DynamoDBTable("Providers")]
public sealed class ProviderModel
{
    [DynamoDBHashKey]
    public string ProviderID = null!;

    public string? SaveID;

    /// <summary>The level of the account's hospital.</summary>
    public int Level = 1;

    /// <summary>
    /// The ids of the player's other hospitals. The game offers the first of these if the player links the account again while playing the
    /// hospital in <see cref="SaveID"/>.
    /// </summary>
    public List<string> Others = [];
}

/// <summary>Information about an installation and about how the game was loaded.</summary>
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
