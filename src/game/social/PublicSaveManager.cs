using Wendmoor.Platform.Storage;

namespace Wendmoor.Hospital;

/// <summary>Adds a scene's information to the player's public save, which other players see.</summary>
public interface IPublicSaveManager
{
    void Start();
    void End();

    /// <param name="cachedModel">The previous public save, or null if there is none yet.</param>
    void Save(PublicSaveModel model, PublicSaveModel? cachedModel);

    bool CanSave();
    string? GetSaveID();
}

/// <summary>
/// Keeps the player's public save, which other players see, up to date. Code that changes anything in it must call
/// <see cref="UpdatePublicSave"/>.
/// </summary>
public sealed class PublicSaveManager : Component
{
    const string FacebookWarningKey = "FB_PREV_BLOCKED";

    static readonly PerRun<Holder> Current = new(static () => new());

    sealed class Holder { public PublicSaveManager? Manager; }

    IPublicSaveManager? manager;
    string? bestWonReward;

    /// <summary>The manager of the current scene, or null if this isn't the hospital's scene.</summary>
    public static PublicSaveManager? Instance => Current.Value.Manager is { IsDestroyed: false } manager ? manager : null;

    /// <summary>The current hospital's public save as it was last read or sent, or null if neither has happened yet.</summary>
    public PublicSaveModel? PublicSaveModel { get => field?.SaveID == manager?.GetSaveID() ? field : null; private set; }

    protected override void OnCreated()
    {
        Current.Value.Manager = this;
        manager = ObjectFactory.GetForScene<IPublicSaveManager>(nameof(PublicSaveManager));
        manager?.Start();
        BaseGameState.OnLevelUp += UpdatePublicSaveForEvent;
        LanguageManager.OnLanguageChangedEvent += UpdatePublicSaveForEvent;
    }

    protected override void OnDestroyed()
    {
        manager?.End();
        BaseGameState.OnLevelUp -= UpdatePublicSaveForEvent;
        LanguageManager.OnLanguageChangedEvent -= UpdatePublicSaveForEvent;
    }

    public void UpdatePublicSaveForEvent() => UpdatePublicSave();

    /// <param name="CheckReward">Whether to store the public save only if the prize that other players see in it changes. Ignored if the
    /// public save has already been read.</param>
    public void UpdatePublicSave(bool CheckReward = false)
    {
        if (!CanStorePublicSave()) return;
        if (PublicSaveModel is not null)
        {
            StorePublicSave();
            return;
        }
        var id = manager!.GetSaveID()!;
        AccountManager.GetPublicSave(id, publicSave =>
        {
            if (IsDestroyed || !CanStorePublicSave() || id != manager.GetSaveID()) return;
            if (PublicSaveModel is null) PublicSaveModel = publicSave;
            if (!CheckReward || UpdateBestWonItem()) StorePublicSave();
        }, static exception => Log.Warning($"The player's public save can't be read: {exception.Message}"));
    }

    /// <summary>Stores a prize in the player's public save if it is the best one that was won recently. Decorations are never stored there.</summary>
    /// <param name="reward">The prize as saved, such as "BubbleBoyRewardCoin;1760000000".</param>
    public void TryToSaveBestWonReward(string reward)
    {
        if (reward.StartsWith("BubbleBoyRewardDecoration", StringComparison.Ordinal)) return;
        bestWonReward = reward;
        if (PublicSaveModel is null) UpdatePublicSave(CheckReward: true);
        else if (UpdateBestWonItem()) UpdatePublicSave();
    }

    bool CanStorePublicSave() => manager is not null && !string.IsNullOrEmpty(manager.GetSaveID()) && manager.CanSave();

    bool UpdateBestWonItem()
    {
        if (PublicSaveModel is not { } publicSave) return true;
        if (IsBetterPrize(bestWonReward!, publicSave.BestWonItem)) publicSave.BestWonItem = bestWonReward;
        else if (CorrectExpiry(publicSave.BestWonItem!, bestWonReward!) is var correctedPrize
            && correctedPrize != publicSave.BestWonItem) publicSave.BestWonItem =
            correctedPrize;
        else return false;
        return true;
    }

    static bool IsBetterPrize(string prize, string? shownPrize) =>
        string.IsNullOrEmpty(shownPrize) || GetPrizeExpiry(shownPrize) is not { } expiry || expiry < (long)ServerTime.getTime()
        || GetPrizeRank(prize) >= GetPrizeRank(shownPrize);

    /// <summary>
    /// Returns the prize in the public save. If it expires later than a newer prize, the clock was wrong, so the expiry time is corrected.
    /// </summary>
    static string CorrectExpiry(string shownPrize, string newestPrize)
    {
        if (GetPrizeExpiry(shownPrize) is not { } expiry || GetPrizeExpiry(newestPrize) is not { } newestExpiry || expiry <= newestExpiry) return shownPrize;
        var fields = shownPrize.Split(';');
        fields[1] = SaveText.Join(';', new StoredTime(expiry).GetValidPastTime(newestExpiry));
        return string.Join(';', fields);
    }

    static long? GetPrizeExpiry(string prize) => prize.Split(';') is [_, var until, ..] && SaveText.TryParse(until, out long time) ? time : null;

    static int GetPrizeRank(string prize) => prize.Split(';') switch
    {
        ["BubbleBoyRewardDiamond", ..] => 5,
        ["BubbleBoyRewardMedicine", _, var medicine, ..] when medicine.StartsWith("Special", StringComparison.Ordinal) => 4,
        ["BubbleBoyRewardDecoration", ..] => 3,
        ["BubbleBoyRewardBooster", ..] => 2,
        ["BubbleBoyRewardMedicine", ..] => 1,
        _ => 0,
    };

    void StorePublicSave()
    {
        var publicSave = GetDefaultSave();
        var player = Game.Instance.gameState();
        publicSave.Level = player.GetHospitalLevel();
        publicSave.Name = player.GetHospitalName();
        // All public saves contain this platform name, whatever device the player uses.
        publicSave.Platform = "android";
        publicSave.Language = Texts.Language;
        publicSave.lastActivity = (long)ServerTime.getTime();
        publicSave.PushOn = LocalNotificationController.Instance.notificationGroups.IsSocialNotificationsEnabled();
        manager!.Save(publicSave, PublicSaveModel);
        PublicSaveModel = publicSave;
        AccountManager.PostPublicSave(publicSave, static () => Log.Info("[PUBLIC SAVE] - success save post"), onFailure: null);
        ShowFacebookWarning(publicSave);
    }

    PublicSaveModel GetDefaultSave()
    {
        var publicSave = PublicSaveModel?.Copy() ?? new();
        publicSave.SaveID = manager!.GetSaveID()!;
        return publicSave;
    }

    // Tells players who have linked a Facebook account that they must link it again. This happens only once for each installation.
    static void ShowFacebookWarning(PublicSaveModel publicSave)
    {
        if (string.IsNullOrEmpty(publicSave.FacebookID) || Preferences.GetInt(FacebookWarningKey) != 0 || UIController.Current is not { } hub) return;
        hub.WarningNoFBPopup.Show();
        Preferences.SetInt(FacebookWarningKey, 1);
        AccountManager.Instance.IsFacebookConnected = false;
    }
}
