using System.Globalization;

namespace Wendmoor.Hospital;

public enum LockedFeature
{
    Plantation = 0, Epidemy = 1, VIP = 2, BubbleBoy = 3, FreeEnumSpot = 4, Pharmacy = 5, KidsRoom = 6,
    MaternityWard = 7, NurseRoom = 8
}

/// <param name="Items">Special items that are needed in addition to the coins or diamonds.</param>
/// <param name="DescriptionKey">The key of the text that says what the player gets for the renovation.</param>
public sealed record RenovationPrice(int Amount, ResourceType Currency = ResourceType.Coin, IReadOnlyList<(MedicineRef Item, int Amount)>? Items = null,
    string DescriptionKey = "");

/// <summary>What players are told about a feature that is locked or has just been unlocked.</summary>
/// <param name="Name">The key of its name.</param>
/// <param name="Picture">The name of the model that is shown.</param>
/// <param name="LockedInfoKey">The key of the text that says at which level the feature is unlocked.</param>
/// <param name="UnlockLevelText">The level as it is written in that text.</param>
sealed record FeatureInfo(string Name, string Picture, string LockedInfoKey = "", string UnlockLevelText = "")
{
    static readonly Dictionary<LockedFeature, FeatureInfo> all = new()
    {
        [LockedFeature.Plantation] = new("PLANTATION", "Site(garden)", "UNLOCK_PLANTATION_INFO", "15"),
        [LockedFeature.Epidemy] = new("EPIDEMIC_CENTER", "Site(epidemicCentre)", "UNLOCK_EPIDEMIC_INFO", "17"),
        [LockedFeature.VIP] = new("VIP_ROOM", "Site(vipWard)", "UNLOCK_VIP_INFO", "9"),
        [LockedFeature.Pharmacy] = new("PHARMACY", "Site(pharmacy)", "UNLOCK_PHARMACY_INFO", "7"),
        [LockedFeature.KidsRoom] = new("KIDS_ROOM", "Site(playground)", "UNLOCK_KIDS_ROOM_INFO", "12"),
        [LockedFeature.MaternityWard] = new("MATERNITY_CENTER", "Site(maternityWard)", "UNLOCK_MATERNITY_INFO", "23"),
        [LockedFeature.NurseRoom] = new("MATERNITY_NURSE_ROOM", "Site(nurseRoom)"),
    };

    /// <summary>Returns the texts and the picture that tell players about a feature; null if it has none.</summary>
    public static FeatureInfo? Of(LockedFeature feature) => all.GetValueOrDefault(feature);

    public int Level { get; } = int.TryParse(UnlockLevelText, CultureInfo.InvariantCulture, out var level) ? level : int.MaxValue;

    /// <summary>Returns what players are told about a feature that is unlocked at this level; null if they aren't told about any.</summary>
    public static FeatureInfo? UnlockedAt(int level) => all.Values.FirstOrDefault(info => info.Level == level);
}
