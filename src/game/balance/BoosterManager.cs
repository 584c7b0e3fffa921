namespace Wendmoor.Balance;

/// <summary>
/// The player's boosters: how many there are of each kind, and which one is active. An active booster increases rewards, or lets the laboratory
/// work without ingredients. Its time keeps running while the game is closed.
/// </summary>
public sealed class BoosterManager
{
    static readonly PerRun<BoosterManager> instance = new(() => new BoosterManager());

    public static BoosterManager Instance => instance.Value;

    static BoosterDatabase.Booster[] AllBoosters => GameData.Current.Boosters.boosters;

    /// <summary>Raised when the active booster, the player's stock of boosters or the list of new boosters has changed.</summary>
    public event Action? Changed;

    /// <summary>Raised with the id of a booster that the player has just started.</summary>
    public event Action<int>? BoosterStarted;

    public bool boosterActive => currentBoosterID >= 0;

    /// <summary>The id of the active booster, or -1 if none is active.</summary>
    public int currentBoosterID { get; private set; } = -1;

    public BoosterDatabase.Booster? ActiveBooster => boosterActive ? AllBoosters[currentBoosterID] : null;

    /// <summary>The end of the most recent booster, in seconds since 1970. It is in UTC, so that a change of time zone doesn't affect it.</summary>
    public int boosterEndTime { get => (int)endTime.GetValidEnd(Now, ActiveBooster?.duration ?? int.MaxValue); private set => endTime = value; }
    StoredTime endTime = 0;

    /// <summary>The number of seconds until the active booster ends, or 0 if none is active.</summary>
    public int BoosterTimeLeft => boosterActive ? Math.Max(boosterEndTime - Now, 0) : 0;

    static int Now => (int)ServerTime.getTime();

    /// <summary>
    /// How many of each booster the player owns, by id. The array may contain additional kinds of boosters from a later version of the game.
    /// </summary>
    public int[] boosterStorage { get; private set; } = new int[AllBoosters.Length];

    /// <summary>Whether each booster is marked as new in the booster menu. The index is the booster's id.</summary>
    public bool[] newBoosters { get; } = new bool[AllBoosters.Length];

    public int NewBoostersCount { get; private set; }

    public bool BoosterActive(int boosterID) => boosterActive && currentBoosterID == boosterID;

    /// <summary>Returns the lowest id among the new boosters, or -2 if there are none.</summary>
    public int GetNewBoosterIndex() => Array.IndexOf(newBoosters, true) is >= 0 and var first ? first : -2;

    public bool NeedsNoIngredients => ActiveBooster is { boosterType: BoosterType.Action, boosterTarget: BoosterTarget.Lab };

    public void AddBooster(int boosterID, EconomySource source, bool updateIndicators, int amount)
    {
        if (boosterID < 0 || boosterID >= AllBoosters.Length || amount <= 0) return;
        boosterStorage[boosterID] = (int)Math.Min((long)boosterStorage[boosterID] + amount, int.MaxValue);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.BoosterAdded);
        if (updateIndicators)
        {
            NewBoostersCount = (int)Math.Min((long)NewBoostersCount + amount, int.MaxValue);
            newBoosters[boosterID] = true;
        }
        Listeners.Notify(Changed);
    }

    public void ClearIndicators()
    {
        Array.Clear(newBoosters);
        NewBoostersCount = 0;
        Listeners.Notify(Changed);
    }

    // Using boosters ------------------------------------------------------------------------------------------------------

    /// <summary>Takes a booster from the stock and starts it. If another one is still active, a message is shown instead.</summary>
    public bool Use(int boosterID)
    {
        if (boosterActive)
        {
            BaseGameState.Display.ShowMessage(Toast.OneBoosterAtATime);
            return false;
        }
        if (boosterID < 0 || boosterID >= AllBoosters.Length || boosterStorage[boosterID] < 1) return false;
        boosterStorage[boosterID]--;
        SetBooster(boosterID, AllBoosters[boosterID].duration, onLoad: false);
        SaveSynchronizer.Instance.InstantSave();
        return true;
    }

    /// <summary>Sells the player a booster for diamonds and starts it at once.</summary>
    public void Buy(int boosterID, IDiamondTransactionMaker screen, Action onBought)
    {
        var booster = AllBoosters[boosterID];
        if (!booster.canBuy) return;
        ReportFunnelStep(1, "GetBooster");
        new DiamondOffer(booster.GetCurrentPrice(), EconomySource.GetBooster)
        {
            IsValid = () => !boosterActive,
            Deliver = () =>
            {
                AddBooster(boosterID, EconomySource.GetBooster, updateIndicators: false, amount: 1);
                Use(boosterID);
                ReportFunnelStep(2, "Purchased");
                onBought();
            },
        }.Buy(screen);
    }

    public static void ReportFunnelStep(int step, string name) => AnalyticsController.instance.ReportFunnel(nameof(AnalyticsFunnel.Booster), step, name);

    /// <summary>Starts a booster and ends any other.</summary>
    /// <param name="duration">In seconds. If it is below 1, no booster is active afterwards.</param>
    /// <param name="onLoad">If true, the start of the booster isn't reported, for example because it was already active when the game was saved.</param>
    public void SetBooster(int boosterID, int duration, bool onLoad)
    {
        DeactivateBooster();
        if (duration >= 1 && boosterID >= 0 && boosterID < AllBoosters.Length)
        {
            currentBoosterID = boosterID;
            boosterEndTime = (int)Math.Min((long)Now + duration, int.MaxValue);
            ApplyFactors(AllBoosters[boosterID]);
            if (!onLoad)
            {
                AnalyticsController.instance.ReportInGameItem(EconomyAction.Spend, ResourceType.Booster, EconomySource.UseBooster, 1, boosterId: boosterID);
                DailyTask.ReportProgress(DailyTask.DailyTaskType.UseABooster);
                Listeners.Notify(BoosterStarted, boosterID);
            }
        }
        Listeners.Notify(Changed);
    }

    public void ClearBooster()
    {
        DeactivateBooster();
        Listeners.Notify(Changed);
    }

    public void EndExpiredBooster()
    {
        if (boosterActive && BoosterTimeLeft < 1) ClearBooster();
    }

    void DeactivateBooster()
    {
        currentBoosterID = -1;
        ApplyFactors(booster: null);
    }

    // Stores the factors of the active booster in the player's state, or resets them if the booster is null. These factors don't influence any
    // rewards, because BoosterableMutator looks up the active booster itself.
    static void ApplyFactors(BoosterDatabase.Booster? booster)
    {
        if (Game.Instance.gameState()?.GetHospitalBoosterSystem() is not { } player) return;
        player.coinsPatientCard = GetFactor(BoosterType.Coin, BoosterTarget.PatientCard);
        player.coinsDoctorPatient = GetFactor(BoosterType.Coin, BoosterTarget.DoctorPatient);
        player.xpPatientCard = GetFactor(BoosterType.Exp, BoosterTarget.PatientCard);
        player.xpDoctorPatient = GetFactor(BoosterType.Exp, BoosterTarget.DoctorPatient);

        float GetFactor(BoosterType reward, BoosterTarget patients) => booster?.Raises(reward, patients) == true ? booster.modifier : 1;
    }

    // A save such as "2;1767225600;0?2?0?0?1?0?0?0?0" contains the active booster (-1 for none), the time when it ends, and how many of each
    // booster the player owns.

    public string SaveToString() =>
        $"{Checkers.CheckedAmount(BoosterTimeLeft > 0 ? currentBoosterID : -1, min: -1, max: AllBoosters.Length - 1, "currentBoosterID: ")};"
        + $"{Checkers.CheckedAmount(boosterEndTime, min: 0, max: int.MaxValue, "boosterEndtime: ")};{string.Join('?', boosterStorage)}";

    /// <param name="savedAt">When the record was saved, in seconds since 1970, or 0 if that isn't known.</param>
    public void LoadFromString(string? text, bool visitingMode, long savedAt = 0)
    {
        ClearIndicators();
        boosterStorage = new int[AllBoosters.Length];
        boosterEndTime = 0;
        string[] fields = visitingMode || string.IsNullOrEmpty(text) ? [] : text.Split(';');
        if (fields is [var activeID, var end, var counts, ..])
        {
            var pieces = counts.Split('?');
            boosterStorage = new int[Math.Max(pieces.Length, AllBoosters.Length)];
            for (var i = 0; i < pieces.Length; i++)
                if (SaveText.TryParse(pieces[i], out int count)) boosterStorage[i] = Math.Max(count, 0);
            if (SaveText.TryParse(end, out int savedEndTime)) boosterEndTime = Math.Max(savedEndTime, 0);
            var isKnown = SaveText.TryParse(activeID, out int id) && id >= 0 && id < AllBoosters.Length;
            if (isKnown && savedAt > 0) boosterEndTime = ConvertToUtc(boosterEndTime, AllBoosters[id].duration, savedAt);
            if (isKnown && boosterEndTime > Now)
            {
                var savedEnd = endTime;
                SetBooster(id, Math.Min(boosterEndTime - Now, AllBoosters[id].duration), onLoad: true);
                endTime = savedEnd;
                return;
            }
        }
        else if (fields.Length > 0) Log.Warning($"Boosters: cannot read \"{text}\"; the stock starts empty.");
        ClearBooster();
    }

    /// <summary>The tolerance, in seconds, for comparing the end of a booster with the time at which the record was saved.</summary>
    const int TimeTolerance = 10;

    /// <summary>
    /// Returns the time at which a booster ends, in UTC. Old saves contain local time, which is converted. A time is taken to be local if it is
    /// plausible as local time but not as UTC.
    /// </summary>
    static int ConvertToUtc(int end, int duration, long savedAt)
    {
        bool IsPossibleEnd(long end) => end > savedAt && end <= savedAt + duration + TimeTolerance;
        var converted = end - (long)Engine.Current.Clock.LocalNow.Offset.TotalSeconds;
        // If neither time is plausible, for example because the player has since travelled to another time zone, the saved one is kept. However,
        // the booster can't last longer than if it had been started when the game was saved.
        return !IsPossibleEnd(end) && IsPossibleEnd(converted) ? (int)converted : (int)Math.Min(end, savedAt + duration);
    }
}
