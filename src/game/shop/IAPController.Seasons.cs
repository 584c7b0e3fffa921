using Wendmoor.Events;

namespace Wendmoor.Shop;

// The packs that are sold during seasons such as Easter. Each player can only buy a few of each.
public sealed partial class IAPController
{
    const int MaxSeasonPacks = 3;

#pragma warning disable CS8524 // Every season has a name, and the compiler still reports one that is missing here.
    public static string GetSeasonPackID(GameEventType season) => season switch
    {
        GameEventType.Valentine => "valentines_1",
        GameEventType.Easter => "easter_1",
        GameEventType.LabourDay => "Labor_Day_Special_Offer",
        GameEventType.CancerDay => "diamonds3_20off",
    };

    public static int CountRemainingPacks(GameEventType season) => Math.Max(0, MaxSeasonPacks - season switch
    {
        GameEventType.Valentine => Player.GetIAPValentineCount(),
        GameEventType.Easter => Player.GetIAPEasterCount(),
        GameEventType.LabourDay => Player.GetIAPLabourDayCount(),
        GameEventType.CancerDay => Player.GetIAPCancerDayCount(),
    });
#pragma warning restore CS8524

    /// <summary>Whether the product is the pack of a season and the player can't buy any more of it. Other products never sell out.</summary>
    public static bool IsSoldOut(string product) =>
        Array.Exists(Enum.GetValues<GameEventType>(), season => GetSeasonPackID(season) == product && CountRemainingPacks(season) == 0);

    // The packs for Valentine's Day and Easter are counted elsewhere, when their contents are delivered.
    static void CountSeasonPack(string product)
    {
        if (product == GetSeasonPackID(GameEventType.LabourDay)) Player.IncrementIAPLabourDayCount();
        if (product == GetSeasonPackID(GameEventType.CancerDay)) Player.IncrementIAPCancerDayCount();
    }
}
