namespace Wendmoor.Characters;

/// <summary>
/// Lets the people on the map speak. Now and then somebody who has something to say gets a small speech bubble, but only a few people at a time.
/// This class also chooses the lines, and never uses the same one twice in a row.
/// </summary>
public sealed class CloudsManager : Component
{
    public enum CloudState
    {
        /// <summary>A speech bubble is shown over the person.</summary>
        active = 0,
        /// <summary>The person can get a speech bubble, but none is shown now.</summary>
        notActive = 1,
        /// <summary>The person is busy or has nothing to say.</summary>
        disabled = 2,
    }

    public enum MessageType { aDocQueue = 0, cDocQueue, wandering, decoration, inBed, cured, newRoomWait, patio, diagnosis, doctor, nurse, vipbed, vipcured }

    public const int FirstLevel = 3;
    const int FirstLevelWithShovels = 15, ShovelID = 3;

    sealed class CurrentManager { public CloudsManager? Manager; }
    static readonly PerRun<CurrentManager> current = new(() => new());

    /// <summary>The manager of the current scene; null in scenes where nobody speaks.</summary>
    public static CloudsManager? instance => current.Value.Manager.IsAlive() ? current.Value.Manager : null;

    readonly List<BaseCloudController> notActiveClouds = [], activeClouds = [];
    readonly Dictionary<MessageType, SpeechCloudLines> lines = SpeechCloudLines.Read().ToDictionary(static group => group.messageType);

    // A separate random generator for speech bubbles, so that they don't affect the random numbers of the rest of the game.
    readonly RandomGenerator random = new(Engine.Current.VisualRandom.Below(int.MaxValue));
    double nextCloudAt = double.PositiveInfinity;

    /// <summary>No more small speech bubbles appear while at least this fraction of the people who have something to say already have a bubble.</summary>
    public float cloudDensity { get; init; } = 0.25f;
    public int maxCloudAmount { get; init; } = 10;

    /// <summary>The shortest and longest pause before the game tries to show another small speech bubble, in seconds.</summary>
    public (float Least, float Most) spawnDelayrange { get; init; } = (2, 5);

    public int ActiveCloudCount => activeClouds.Count;

    /// <summary>Returns whether new small speech bubbles are held back, for example because a character is talking to the player.</summary>
    public Func<bool> IsSuppressed { get; set; } = static () => false;

    protected override void OnCreated() => current.Value.Manager = this;

    internal void Register(BaseCloudController cloud, CloudState state)
    {
        Unregister(cloud);
        if (state == CloudState.active) activeClouds.Add(cloud);
        else if (state == CloudState.notActive) notActiveClouds.Add(cloud);
    }

    internal void Unregister(BaseCloudController cloud)
    {
        if (!activeClouds.Remove(cloud)) notActiveClouds.Remove(cloud);
    }

    protected override void OnFrame()
    {
        var now = Engine.Current.Clock.Time;
        for (var i = activeClouds.Count - 1; i >= 0; i--) activeClouds[i].Update(now);
        if (!CanShowMore) nextCloudAt = double.PositiveInfinity;
        else if (nextCloudAt == double.PositiveInfinity) nextCloudAt = now + random.Between(spawnDelayrange.Least, spawnDelayrange.Most);
        else if (now >= nextCloudAt)
        {
            nextCloudAt = double.PositiveInfinity;
            var next = notActiveClouds[random.Below(notActiveClouds.Count)];
            if (next.IsPersonOnMap) next.ShowSmallCloud();
        }
    }

    bool CanShowMore => notActiveClouds.Count > 0 && activeClouds.Count < maxCloudAmount
        && activeClouds.Count < cloudDensity * (activeClouds.Count + notActiveClouds.Count) && IsSpeechEnabled && !IsSuppressed();

    /// <summary>Whether people speak at all. They don't at the lowest levels, or while the player is visiting another hospital.</summary>
    internal static bool IsSpeechEnabled => Game.Instance.gameState().GetHospitalLevel() >= FirstLevel && !VisitingController.Visiting;

    // The words -----------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Returns a random line of this type, but not the same one as last time. If it comes with a present, the player receives that immediately.
    /// </summary>
    public string GetRandomNoRepMessageOfType(MessageType type, BaseCharacterInfo? speaker)
    {
        if (!lines.TryGetValue(type, out var group)) return "No such a messageType in database";
        var line = group.PickLineNumber(random);
        if (group.HasGift(line)) GiveRandomGift();
        return Texts.Get(group.GetTextKey(line), speaker?.GetLikesString(), speaker?.GetDislikesString());
    }

    /// <summary>Gives the player some coins or a tool.</summary>
    void GiveRandomGift()
    {
        var player = GameState.Get();
        var choice = random.Between(-1, player.hospitalLevel < FirstLevelWithShovels ? ShovelID : ShovelID + 1);
        if (choice < 0) player.Give(new Gift(ResourceType.Coin, 5 * random.Between(2, 11)), EconomySource.ComicCloud);
        else
        {
            var tool = new MedicineRef(MedicineType.Special, choice);
            player.Give(new Gift(tool, 1), EconomySource.ComicCloud);
            NotificationCenter.Instance.MedicineExistInStorage.Invoke(new MedicineExistInStorageEventArgs(tool, player.GetCureCount(tool)));
        }
        SoundsController.Instance.PlayReward();
    }
}
