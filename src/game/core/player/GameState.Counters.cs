namespace Wendmoor.Core;

// Values that features of the hospital store together with the player's state.
public sealed partial class GameState
{
    public CPatientsCount PatientsCount { get; } = new();
    public CCuresCount CuresCount { get; } = new();

    /// <summary>The number of patients who have ever been cured in beds, including VIPs. The doctors' patients don't count.</summary>
    public int patientsHealedEver { get; set => field = Math.Max(value, 0); }

    public int HelpsCounter { get; set; }
    public int KidsToSpawn { get; set => field = Math.Max(0, value); }
    public bool HasAnyTreatmentRoomHelpRequests { get; set; }
    public bool wasTreatmentHelpRequested { get; set; }

    /// <summary>
    /// Whether the playground is open, so that children come to the doctors. It is stored here for features that mustn't depend on the
    /// playground.
    /// </summary>
    public bool canSpawnKids { get; set; }

    public const int FirstLevelWithEnergy = 12;

    public override bool CanAddPositiveEnergy => canSpawnKids && hospitalLevel >= FirstLevelWithEnergy;

    /// <summary>The highest version of the program with which this hospital has been played.</summary>
    public string? maxGameVersion { get; set; }

    public int GlobalEventChestsCount { get; set; }
    public long LastGlobalEventChestSpawnTime { get; set; }
    public string? LastGlobalEventChestsEventID { get; set; }

    public void IncrementHelpsCounter()
    {
        if (++HelpsCounter % TenjinController.ReportInterval == 0) TenjinController.ReportHelpsCounter(HelpsCounter);
    }

    /// <summary>Raised whenever the number of achievements is set, even if it stays the same. The reception grows with this number.</summary>
    public event Action? AchievementsChanged;

    public int AchievementsDone
    {
        get;
        set
        {
            field = Math.Max(0, value);
            Listeners.Notify(AchievementsChanged);
        }
    }

    // The market -----------------------------------------------------------------------------------------------------

    /// <summary>The time at which Dr Wise last bought one of the player's offers, in seconds since 1970.</summary>
    public long LastBuyByWise { get => lastBuyByWise.GetValidPastTime(Now); set => lastBuyByWise = value; }

    public long LastPromotionOfferAdd { get => lastPromotionOfferAdd.GetValidPastTime(Now); set => lastPromotionOfferAdd = value; }
    public long LastStandardOfferAdd { get => lastStandardOfferAdd.GetValidPastTime(Now); set => lastStandardOfferAdd = value; }

    StoredTime lastBuyByWise = 0, lastPromotionOfferAdd = -1, lastStandardOfferAdd = -1;
    static long Now => (long)ServerTime.getTime();

    /// <summary>The number of slots that the player owns on the market board. Remote settings may limit how many of them can be used.</summary>
    public int GlobalOffersSlotsCount { get; set => field = value < 1 ? BundleManager.GetGlobalOffersInitSlotsCount() : value; }

    /// <summary>Like <see cref="GlobalOffersSlotsCount"/>, but for the offers of friends.</summary>
    public int FriendsOffersSlotsCount { get; set => field = value < 1 ? BundleManager.GetFriendsOffersInitSlotsCount() : value; }

    public int GetGlobalOffersSlotsCount() => Math.Min(GlobalOffersSlotsCount, BundleManager.GetGlobalOffersMaxSlotsCount());
    public int GetFriendsOffersSlotsCount() => Math.Min(FriendsOffersSlotsCount, BundleManager.GetFriendsOffersMaxSlotsCount());

    /// <summary>The player's new offers that the server hasn't confirmed yet, stored as text.</summary>
    public List<string> PendingPharmacyAddOrderTransactions { get; private set; } = [];

    /// <summary>The ids of offers that the player has thrown away, but whose deletion the server hasn't confirmed yet.</summary>
    public List<string> PendingPharmacyDeleteOrderTransactions { get; private set; } = [];

    /// <summary>Other players' offers that this player has paid for, but whose sale the server hasn't confirmed yet, in the form "seller!id".</summary>
    public List<string> PendingPharmacyBuyOrderTransactions { get; private set; } = [];

    /// <summary>The ids and prices of sold offers whose deletion the server hasn't confirmed yet. The player has already received the coins.</summary>
    public Dictionary<string, int> PendingPharmacyClaimOrderTransactions { get; private set; } = [];
}
