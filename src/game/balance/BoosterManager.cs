namespace Wendmoor.Balance;

/// <summary>
/// The player's boosters: how many of each, and the one that runs. While it does, <see cref="BoosterableMutator"/> makes rewards richer, or
/// the laboratory needs no ingredients. It ends at its time by the clock, also when nobody played meanwhile.
/// </summary>
public sealed class BoosterManager
{
    static readonly PerRun<BoosterManager> instance = new(() => new BoosterManager());

    public static BoosterManager Instance => instance.Value;

    static BoosterDatabase.Booster[] Known => GameData.Current.Boosters.boosters;

    /// <summary>Another booster runs, none does any more, or the stock has changed.</summary>
    public event Action? Changed;

    /// <summary>The player has just set this one going.</summary>
    public event Action<int>? Started;

    public bool boosterActive => currentBoosterID >= 0;

    /// <summary>-1 while none runs.</summary>
    public int currentBoosterID { get; private set; } = -1;

    /// <summary>Null while none runs.</summary>
    public BoosterDatabase.Booster? Current => boosterActive ? Known[currentBoosterID] : null;

    /// <summary>When the last one ends or has ended, in seconds since 1970, UTC: neither a journey nor summer time changes how long it lasts.</summary>
    public int boosterEndTime { get => (int)ends.Until(Now, Current?.duration ?? int.MaxValue); private set => ends = value; }
    StoredTime ends = 0;

    /// <summary>Seconds.</summary>
    public int BoosterTimeLeft => boosterActive ? Math.Max(boosterEndTime - Now, 0) : 0;

    // Cut off as the record's own time is: rounded, a booster would seem to be left longer than it lasts.
    static int Now => (int)ServerTime.getTime();

    /// <summary>How many the player owns of each. A record of a later version may know more kinds.</summary>
    public int[] boosterStorage { get; private set; } = new int[Known.Length];

    /// <summary>Which ones were won since the player last looked.</summary>
    public bool[] newBoosters { get; } = new bool[Known.Length];

    public int NewBoostersCount { get; private set; }

    public bool BoosterActive(int boosterID) => boosterActive && currentBoosterID == boosterID;

    /// <summary>The lowest one that was won since; -2 for none.</summary>
    public int GetNewBoosterIndex() => Array.IndexOf(newBoosters, true) is >= 0 and var first ? first : -2;

    /// <summary>Machines take no ingredients now.</summary>
    public bool NeedsNoIngredients => Current is { boosterType: BoosterType.Action, boosterTarget: BoosterTarget.Lab };

    public void AddBooster(int boosterID, EconomySource source, bool updateIndicators, int amount)
    {
        if (boosterID < 0 || boosterID >= Known.Length || amount <= 0) return;
        boosterStorage[boosterID] = (int)Math.Min((long)boosterStorage[boosterID] + amount, int.MaxValue);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.BoosterAdded);
        if (updateIndicators)
        {
            NewBoostersCount = (int)Math.Min((long)NewBoostersCount + amount, int.MaxValue);
            newBoosters[boosterID] = true;
        }
        Listeners.Tell(Changed);
    }

    public void ClearIndicators()
    {
        Array.Clear(newBoosters);
        NewBoostersCount = 0;
        Listeners.Tell(Changed);
    }

    // Using them ----------------------------------------------------------------------------------------------------------

    /// <summary>Takes one out of the stock and sets it going. One at a time: while another runs, the player is told so.</summary>
    public bool Use(int boosterID)
    {
        if (boosterActive)
        {
            BaseGameState.Display.Say(Toast.OneBoosterAtATime);
            return false;
        }
        if (boosterID < 0 || boosterID >= Known.Length || boosterStorage[boosterID] < 1) return false;
        boosterStorage[boosterID]--;
        SetBooster(boosterID, Known[boosterID].duration, onLoad: false);
        SaveSynchronizer.Instance.InstantSave();
        return true;
    }

    /// <summary>Buys one for diamonds, which starts at once.</summary>
    public void Buy(int boosterID, IDiamondTransactionMaker screen, Action whenBought)
    {
        var booster = Known[boosterID];
        if (!booster.canBuy) return;
        Report(1, "GetBooster");
        new DiamondOffer(booster.PriceNow(), EconomySource.GetBooster)
        {
            Stands = () => !boosterActive,
            Deliver = () =>
            {
                AddBooster(boosterID, EconomySource.GetBooster, updateIndicators: false, 1);
                Use(boosterID);
                Report(2, "Purchased");
                whenBought();
            },
        }.Take(screen);
    }

    public static void Report(int step, string name) => AnalyticsController.instance.ReportFunnel(nameof(AnalyticsFunnel.Booster), step, name);

    /// <summary>Sets one going, in place of another.</summary>
    /// <param name="duration">Seconds; below 1 nothing runs afterwards.</param>
    /// <param name="onLoad">It ran already when the game was left.</param>
    public void SetBooster(int boosterID, int duration, bool onLoad)
    {
        Stop();
        if (duration >= 1 && boosterID >= 0 && boosterID < Known.Length)
        {
            (currentBoosterID, boosterEndTime) = (boosterID, (int)Math.Min((long)Now + duration, int.MaxValue));
            Multiply(Known[boosterID]);
            if (!onLoad)
            {
                AnalyticsController.instance.ReportInGameItem(EconomyAction.Spend, ResourceType.Booster, EconomySource.UseBooster, 1, boosterId: boosterID);
                DailyTask.Count(DailyTask.DailyTaskType.UseABooster);
                Listeners.Tell(Started, boosterID);
            }
        }
        Listeners.Tell(Changed);
    }

    public void ClearBooster()
    {
        Stop();
        Listeners.Tell(Changed);
    }

    /// <summary>Ends the one whose time is up.</summary>
    public void CheckTime()
    {
        if (boosterActive && BoosterTimeLeft < 1) ClearBooster();
    }

    void Stop()
    {
        currentBoosterID = -1;
        Multiply(null);
    }

    // For whoever reads them from the player; tuned numbers ask for the booster themselves.
    static void Multiply(BoosterDatabase.Booster? booster)
    {
        if (Game.Instance.gameState()?.GetHospitalBoosterSystem() is not { } player) return;
        var (beds, doctors) = booster?.boosterTarget switch
        {
            BoosterTarget.PatientCard => (true, false),
            BoosterTarget.DoctorPatient => (false, true),
            BoosterTarget.AllPatients => (true, true),
            _ => (false, false),
        };
        var (coins, experience) =
            (booster?.boosterType is BoosterType.Coin or BoosterType.CoinAndExp, booster?.boosterType is BoosterType.Exp or BoosterType.CoinAndExp);
        player.coinsPatientCard = Factor(beds && coins);
        player.coinsDoctorPatient = Factor(doctors && coins);
        player.xpPatientCard = Factor(beds && experience);
        player.xpDoctorPatient = Factor(doctors && experience);

        float Factor(bool isRaised) => isRaised ? booster!.modifier : 1;
    }

    // The save: "2;1767225600;0?2?0?0?1?0?0?0?0", the running one (-1 for none), its end, then how many of each. --------------

    public string SaveToString() =>
        $"{Checkers.CheckedAmount(BoosterTimeLeft > 0 ? currentBoosterID : -1, -1, Known.Length - 1, "currentBoosterID: ")};"
        + $"{Checkers.CheckedAmount(boosterEndTime, 0, int.MaxValue, "boosterEndtime: ")};{string.Join('?', boosterStorage)}";

    /// <param name="savedAt">In seconds since 1970; 0 when nobody knows.</param>
    public void LoadFromString(string? text, bool visitingMode, long savedAt = 0)
    {
        ClearIndicators();
        (boosterStorage, boosterEndTime) = (new int[Known.Length], 0);
        string[] fields = visitingMode || string.IsNullOrEmpty(text) ? [] : text.Split(';');
        if (fields is [var running, var end, var counts, ..])
        {
            var pieces = counts.Split('?');
            boosterStorage = new int[Math.Max(pieces.Length, Known.Length)];
            for (var i = 0; i < pieces.Length; i++)
                if (SaveText.Read(pieces[i], out int count)) boosterStorage[i] = Math.Max(count, 0);
            if (SaveText.Read(end, out int until)) boosterEndTime = Math.Max(until, 0);
            var isKnown = SaveText.Read(running, out int id) && id >= 0 && id < Known.Length;
            if (isKnown && savedAt > 0) boosterEndTime = InUtc(boosterEndTime, Known[id].duration, savedAt);
            if (isKnown && boosterEndTime > Now)
            {
                var told = ends;
                SetBooster(id, Math.Min(boosterEndTime - Now, Known[id].duration), onLoad: true);
                ends = told;
                return;
            }
        }
        else if (fields.Length > 0) Log.Warning($"Boosters: cannot read \"{text}\"; the stock starts empty.");
        ClearBooster();
    }

    /// <summary>Seconds by which the two times in a record may lie apart.</summary>
    const int Slack = 10;

    /// <summary>
    /// Old records give the end by the clock on the player's wall: then it had
    /// already passed when they were saved, or was further away than a booster lasts.
    /// </summary>
    static int InUtc(int end, int duration, long savedAt)
    {
        bool CanRun(long end) => end > savedAt && end <= savedAt + duration + Slack;
        var meant = end - (long)Engine.Current.Clock.LocalNow.Offset.TotalSeconds;
        // Whoever has travelled since then has an offset that tells nothing: it lasts as long as one can.
        return !CanRun(end) && CanRun(meant) ? (int)meant : (int)Math.Min(end, savedAt + duration);
    }
}
