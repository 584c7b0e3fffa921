namespace Wendmoor.Characters;

/// <summary>
/// Lets the people on the map speak: now and then somebody who has something to say gets a small cloud, a few at a time. It also finds
/// the words, and nobody repeats what another has said before everything has been said once.
/// </summary>
public sealed class CloudsManager : Component
{
    public enum CloudState
    {
        /// <summary>Shows that there is something to say.</summary>
        active = 0,
        /// <summary>Would say something if asked.</summary>
        notActive = 1,
        /// <summary>Is busy.</summary>
        disabled = 2,
    }

    public enum MessageType { aDocQueue = 0, cDocQueue, wandering, decoration, inBed, cured, newRoomWait, patio, diagnosis, doctor, nurse, vipbed, vipcured }

    public const int FirstLevel = 3;
    const int FirstLevelWithShovels = 15, Shovel = 3;

    sealed class Slot { public CloudsManager? Manager; }
    static readonly PerRun<Slot> slot = new(() => new());

    /// <summary>None where nobody speaks.</summary>
    public static CloudsManager? instance => slot.Value.Manager.IsAlive() ? slot.Value.Manager : null;

    readonly List<BaseCloudController> notActiveClouds = [], activeClouds = [];
    readonly Dictionary<MessageType, CloudMessages> lines = CloudMessages.Read().ToDictionary(static group => group.messageType);

    // What is said decides about presents, so neither looks nor the number of drawn pictures may have a say in it.
    readonly Chance chance = new(Engine.Current.LooksChance.Below(int.MaxValue));
    float opensAt = float.PositiveInfinity;

    /// <summary>The largest part of those with something to say who show it at the same time.</summary>
    public float cloudDensity { get; init; } = 0.25f;
    public int maxCloudAmount { get; init; } = 10;

    /// <summary>Seconds between two small clouds.</summary>
    public (float Least, float Most) spawnDelayrange { get; init; } = (2, 5);

    public int Shown => activeClouds.Count;

    /// <summary>Whether somebody else is being listened to.</summary>
    public Func<bool> IsHushed { get; set; } = static () => false;

    protected override void OnCreated() => slot.Value.Manager = this;

    internal void Enter(BaseCloudController cloud, CloudState state)
    {
        Leave(cloud);
        if (state == CloudState.active) activeClouds.Add(cloud);
        else if (state == CloudState.notActive) notActiveClouds.Add(cloud);
    }

    internal void Leave(BaseCloudController cloud)
    {
        if (!activeClouds.Remove(cloud)) notActiveClouds.Remove(cloud);
    }

    protected override void OnFrame()
    {
        var now = Engine.Current.Clock.Time;
        for (var i = activeClouds.Count - 1; i >= 0; i--) activeClouds[i].Pass(now);
        if (!WantsMore) opensAt = float.PositiveInfinity;
        else if (opensAt == float.PositiveInfinity) opensAt = now + chance.Between(spawnDelayrange.Least, spawnDelayrange.Most);
        else if (now >= opensAt)
        {
            opensAt = float.PositiveInfinity;
            var next = notActiveClouds[chance.Below(notActiveClouds.Count)];
            if (next.CanBeSeen) next.Show();
        }
    }

    bool WantsMore => notActiveClouds.Count > 0 && activeClouds.Count < maxCloudAmount
        && activeClouds.Count < cloudDensity * (activeClouds.Count + notActiveClouds.Count) && MaySpeak && !IsHushed();

    /// <summary>Nobody speaks in the first days, nor to visitors.</summary>
    internal static bool MaySpeak => Game.Instance.gameState().GetHospitalLevel() >= FirstLevel && !VisitingController.Visiting;

    // The words -----------------------------------------------------------------------------------------------------------

    /// <summary>A line for this moment that was not said lately; some come with a present, which the player then has.</summary>
    public string GetRandomNoRepMessageOfType(MessageType type, BaseCharacterInfo? speaker)
    {
        if (!lines.TryGetValue(type, out var group)) return "No such a messageType in database";
        var line = group.Draw(chance);
        if (group.HasGift(line)) GiveRandomGift();
        return Texts.Get(group.KeyOf(line), speaker?.GetLikesString(), speaker?.GetDislikesString());
    }

    /// <summary>Some coins, or a tool.</summary>
    void GiveRandomGift()
    {
        var player = GameState.Get();
        var drawn = chance.Between(-1, player.hospitalLevel < FirstLevelWithShovels ? Shovel : Shovel + 1);
        if (drawn < 0) player.Give(new Gift(ResourceType.Coin, 5 * chance.Between(2, 11)), EconomySource.ComicCloud);
        else
        {
            var tool = new MedicineRef(MedicineType.Special, drawn);
            player.Give(new Gift(tool, 1), EconomySource.ComicCloud);
            NotificationCenter.Instance.MedicineExistInStorage.Invoke(new MedicineExistInStorageEventArgs(tool, player.GetCureCount(tool)));
        }
        SoundsController.Instance.PlayReward();
    }
}
