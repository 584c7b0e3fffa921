namespace Wendmoor.Achievements;

/// <summary>An achievement and the player's progress towards it. It has three stages, each with a reward that the player has to claim.</summary>
public sealed class Achievement(AchievementInfo info)
{
    const int HalfDaySeconds = 43_200, DaySeconds = 86_400;

    // The times of recent actions, in seconds since 1970 in local time. Only used by achievements that depend on time.
    readonly List<int> actionTimes = [];

    Action unsubscribe = static () => { };

    public AchievementInfo achievementInfo => info;

    /// <summary>
    /// The progress towards the goal of the current stage, or of the last stage if all are completed. It never exceeds the goal, because such a
    /// value couldn't be saved.
    /// </summary>
    public int progress { get; private set; }

    /// <summary>The index of the current stage; 3 when all stages are completed.</summary>
    public int stage { get; private set; }

    /// <summary>The number of completed stages whose rewards haven't been claimed.</summary>
    public int toCollect { get; private set; }

    public bool completed => stage == AchievementInfo.StageCount;

    /// <summary>
    /// The index of the stage that the list shows. This is the first one whose reward hasn't been claimed, or the last one if there is none.
    /// </summary>
    public int ShownStage => Math.Min(stage - toCollect, AchievementInfo.StageCount - 1);

    public event Action<Achievement>? Changed, StageReached;

    static int Now => TimedAchievementProgressEventArgs.CreateForNow(amount: 1).occurred;

    // Event listeners -----------------------------------------------------------------------------------------------------

    public void AddListener()
    {
        RemoveListener();
        var notifications = AchievementNotificationCenter.Instance;
        switch (info.achievementID)
        {
            case "lab_works": CountEvents(notifications.CureProduced); break;
            case "whats_up_doc": CountEvents(notifications.PatientInClinicCured); break;
            case "please_come_again": CountEvents(notifications.CoinsMadeOutOfPharmacySales); break;
            case "in_n_out": CountEvents(notifications.CoinsMadeByCuringClinicPatients); break;
            case "lets_take_a_look": CountEvents(notifications.PatientDiagnosed); break;
            case "oh_how_cute": CountEvents(notifications.KidCured); break;
            case "money_well_spent": CountEvents(notifications.CureLabBuilt); break;
            case "elixirs_elixirs_everywhere": CountTimedEvents(notifications.ElixirCollected, ChangeProgressTimedWithReset, UpdateProgresTimedWithReset); break;
            case "turbo_doc": CountTimedEvents(notifications.TreatmentCenterPatientCured, ChangeProgressTimedWithReset, UpdateProgresTimedWithReset); break;
            case "panacea_flow": CountEvents(notifications.PanaceaCollectorUpgraded); break;
            case "ad_placer": CountEvents(notifications.AdPlaced); break;
            case "hospital_tycoon": CountEvents(notifications.ClinicRoomBuilt); break;
            case "good_looking": CountEvents(notifications.CoinsInvestedInDecorating); break;
            case "go_green": CountEvents(notifications.MedicalPlantsPicked); break;
            case "the_mashroom_picker": CountEvents(notifications.MedicalFungiPicked); break;
            case "think_big_get_big": CountEvents(notifications.HospitalExpanded); break;
            case "i_love_bubbles": CountTimedEvents(notifications.BubblePopped, ChangeProgressDaily, UpdateProgressDaily); break;
            case "no_you_dont": CountEvents(notifications.NoYouDont); break;
            default: throw new InvalidDataException($"content/economy/achievements.json: the game has no report that counts for \"{info.achievementID}\".");
        }

        void CountEvents(ProgressNotifier<AchievementProgressEventArgs> notifier)
        {
            notifier.Notification += ChangeProgress;
            unsubscribe = () => notifier.Notification -= ChangeProgress;
        }

        void CountTimedEvents(AchievementNotificationCenter.Notifier<TimedAchievementProgressEventArgs> notifier,
            Action<TimedAchievementProgressEventArgs> change, Action update)
        {
            notifier.Notification += change;
            notifier.AchieveUpdate += update;
            unsubscribe = () =>
            {
                notifier.Notification -= change;
                notifier.AchieveUpdate -= update;
            };
        }
    }

    public void RemoveListener()
    {
        unsubscribe();
        unsubscribe = static () => { };
    }

    // Counting ------------------------------------------------------------------------------------------------------------

    public void ChangeProgress(AchievementProgressEventArgs args)
    {
        if (!completed && args.amount > 0) SetProgress((int)Math.Min((long)progress + args.amount, int.MaxValue));
    }

    /// <summary>Counts actions for an achievement that requires a certain number of them within a certain number of minutes.</summary>
    public void ChangeProgressTimedWithReset(TimedAchievementProgressEventArgs args)
    {
        if (completed || args.amount <= 0) return;
        RemoveExpiredActions();
        actionTimes.AddRange(Enumerable.Repeat(args.occurred, Math.Min(args.amount, info.requiredValues[^1])));
        SetProgress(actionTimes.Count);
    }

    public void UpdateProgresTimedWithReset()
    {
        if (completed || actionTimes.Count == 0) return;
        RemoveExpiredActions();
        SetProgress(actionTimes.Count);
    }

    void RemoveExpiredActions()
    {
        var now = Now;
        for (var i = 0; i < actionTimes.Count; i++) actionTimes[i] = (int)new StoredTime(actionTimes[i]).GetValidPastTime(now);
        actionTimes.RemoveAll(actionTime => now - actionTime >= info.requiredTimes![stage] * 60);
    }

    /// <summary>
    /// Counts actions that are half a day to a whole day apart. If the gap is shorter, the action isn't counted. If it is longer, the count
    /// starts again.
    /// </summary>
    public void ChangeProgressDaily(TimedAchievementProgressEventArgs args)
    {
        if (completed) return;
        var days = actionTimes.Count == 0 ? 1 : (Now - actionTimes[0]) switch { < HalfDaySeconds => progress, < DaySeconds => progress + 1, _ => 1 };
        actionTimes.Clear();
        actionTimes.Add(args.occurred);
        SetProgress(days);
    }

    public void UpdateProgressDaily()
    {
        if (!completed && actionTimes.Count > 0 && Now - actionTimes[0] >= 2 * DaySeconds) SetProgress(count: 0);
    }

    /// <summary>Sets the progress, and completes all stages whose goals have been reached.</summary>
    void SetProgress(int count)
    {
        var previousStage = stage;
        while (!completed && count >= info.requiredValues[stage])
        {
            if (info.achievementType == AchievementType.Standard && stage < AchievementInfo.StageCount - 1) count -= info.requiredValues[stage];
            stage = stage + 1;
            toCollect = toCollect + 1;
        }
        progress = completed ? info.requiredValues[^1] : count;
        if (completed) actionTimes.Clear();
        if (stage > previousStage) Listeners.Notify(StageReached, this);
        Listeners.Notify(Changed, this);
    }

    /// <summary>
    /// The total of all stages, such as the number of cured patients. It stops growing when the achievement is completed, so the real number may
    /// be higher.
    /// </summary>
    public int TotalProgress =>
        info.achievementType == AchievementType.Standard ? info.requiredValues.Take(stage).Sum() + (completed ? 0 : progress) : progress;

    // Rewards -------------------------------------------------------------------------------------------------------------

    /// <summary>Pays the unclaimed rewards of all completed stages together.</summary>
    /// <param name="iconStart">The position on the canvas from which the icons of the rewards fly.</param>
    public bool ClaimReward(System.Numerics.Vector2? iconStart = null)
    {
        if (toCollect == 0) return false;
        var first = stage - toCollect;
        var player = GameState.Get();
        toCollect = 0;
        // AchievementsDone is increased in steps of one, because the reception is upgraded at certain values, and none of them may be skipped.
        for (var i = first; i < stage; i++) player.AchievementsDone++;
        player.Give(new Gift(ResourceType.Diamonds, info.diamondRewards[first..stage].Sum()) { CanvasPosition = iconStart, Delay = 0.3f },
            EconomySource.Achievement);
        player.Give(new Gift(ResourceType.Exp, info.starRewards[first..stage].Sum()) { CanvasPosition = iconStart }, EconomySource.Achievement);
        SaveSynchronizer.Instance.InstantSave();
        Listeners.Notify(Changed, this);
        return true;
    }

    // Saving --------------------------------------------------------------------------------------------------------------

    // "turbo_doc;1;False;2;1772442000!1772442300;;False;1": id, stage, whether all stages are completed, progress, times of the counted actions,
    // an unused field, whether there are no unclaimed rewards, and the number of unclaimed rewards.
    public string SaveToString() => SaveText.Join(';',
        info.achievementID, Checkers.CheckedAmount(stage, 0, AchievementInfo.StageCount, info.achievementID + " stage: "), completed,
        Checkers.CheckedAmount(progress, 0, info.requiredValues[Math.Min(stage, AchievementInfo.StageCount - 1)], info.achievementID + " progress: "),
        SaveText.Join('!', actionTimes.Select(second => (object)Checkers.CheckedAmount(second, 0, int.MaxValue, info.achievementID + " time: "))), "",
        toCollect == 0, Checkers.CheckedAmount(toCollect, 0, AchievementInfo.StageCount, info.achievementID + " ToCollect: "));

    /// <summary>Loads the progress. It starts from zero if the text can't be read.</summary>
    public void LoadFromString(string? text)
    {
        stage = 0;
        progress = 0;
        toCollect = 0;
        actionTimes.Clear();
        if (text?.Split(';') is [_, var stageText, _, var progressText, var timesText, _, _, var unclaimedText, ..]
            && SaveText.TryParse(stageText, out int savedStage)
            && SaveText.TryParse(progressText, out int savedProgress) && SaveText.TryParse(unclaimedText, out int unclaimedCount))
        {
            stage = Math.Clamp(savedStage, 0, AchievementInfo.StageCount);
            toCollect = Math.Clamp(unclaimedCount, 0, stage);
            foreach (var piece in timesText.Split('!', StringSplitOptions.RemoveEmptyEntries))
                if (SaveText.TryParse(piece, out int second) && second >= 0) actionTimes.Add(second);
            // The goals may have changed since the game was saved, so further stages may be completed now.
            SetProgress(Math.Max(savedProgress, 0));
            return;
        }
        if (!string.IsNullOrEmpty(text)) Log.Warning($"Achievements: cannot read \"{text}\"; it starts from zero.");
        Listeners.Notify(Changed, this);
    }
}
