namespace Wendmoor.Progress;

/// <summary>
/// One of the three tasks of a daily quest. Once <see cref="AddListener"/> has been called, it counts the matching reports to the
/// <see cref="DailyQuestNotificationCenter"/> until its goal is reached. Saved with its progress and its goal, as in "TapTheDear!2!10". For
/// <see cref="DailyTaskType.CurePatientsForGivenDoctor"/>, the tag of the doctor's room is added.
/// </summary>
/// <param name="doctorRoomTag">The doctor's room whose patients count, if the task is about a certain room.</param>
public sealed class DailyTask(DailyTask.DailyTaskType taskType, int goal, string? doctorRoomTag = null, int progress = 0)
{
    /// <summary>What the player has to do. Saved by name.</summary>
    public enum DailyTaskType
    {
        Default = 0,
        CureVips = 1,
        CureChildern = 2,
        DiagnosePatients = 3,
        UseShovels = 4,
        HelpInMedicinalGardens = 5,
        HelpWithAntiEpidemicCentres = 6,
        CompleteAntiEpidemicBoxes = 7,
        VisitOtherHospitals = 8,
        TapTheDear = 9,
        PatientTalk = 10,
        SellInThePharmacy = 11,
        RotateDecorations = 12,
        ReadAboutYourDoctorsAndNurses = 14,
        FindTreasureChestsWhenVisiting = 15,
        FindTreasureChests = 16,
        LikeOtherHospitals = 18,
        PlayTheBubbleBoyGame = 19,
        DiscardPatients = 20,
        CurePatientsForGivenDoctor = 21,
        TreatmentRoomPatients = 22,
        ConnectToFacebook = 23,
        BuyInPharmacy = 24,
        CourierPackage = 25,
        TapOnAddBillboard = 26,
        TapOnCampFire = 27,
        TapOnAPatient = 28,
        CollectGifts = 29,
        UnlockDailyQuests = 30,
        BlueBirdHunting = 31,
        PatientLikesAndDislikes = 32,
        WhoAreTheVips = 33,
        PatientCardSwoosh = 34,
        WhatsNext = 35,
        UseABooster = 36,
        DoctorWiseTreasure = 37,
        BuyGoods = 39,
        AskForHelp = 40,
        LevelUp = 41,
        PreventBacteriaSpread = 42,
    }

    public DailyTaskType taskType { get; } = taskType;

    /// <summary>The number of times that the player has to do what the task asks for; at least 1.</summary>
    public int TaskProgressGoal { get; } = Math.Max(goal, 1);

    public int taskProgressCounter { get; private set => field = Math.Clamp(value, 0, TaskProgressGoal); } = Math.Clamp(progress, 0, Math.Max(goal, 1));

    public bool IsCompleted => taskProgressCounter >= TaskProgressGoal;

    public string? doctorRoomTag { get; } = doctorRoomTag;

    public Action<DailyTask>? Completed { get; set; }

    /// <summary>Reports that the player has done something that may count for one of today's tasks.</summary>
    /// <param name="roomTag">The tag of the doctor's room, for <see cref="DailyTaskType.CurePatientsForGivenDoctor"/>.</param>
    public static void ReportProgress(DailyTaskType taskType, int times = 1, string roomTag = "") =>
        DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.Invoke(new DailyQuestProgressEventArgs(times, taskType, roomTag));

    internal static void Handle(ProgressEvent progressEvent)
    {
        switch (progressEvent)
        {
            case PatientCuredInBed { Patient: var patient }:
                if (patient.HasBacteria) ReportProgress(DailyTaskType.PreventBacteriaSpread);
                if (patient.IsVIP) ReportProgress(DailyTaskType.CureVips);
                ReportProgress(DailyTaskType.TreatmentRoomPatients);
                break;
            case PatientRewardCollected { Room: var room }: ReportProgress(DailyTaskType.CurePatientsForGivenDoctor, roomTag: room); break;
            case ChildRewardCollected: ReportProgress(DailyTaskType.CureChildern); break;
            case PatientDiagnosed: ReportProgress(DailyTaskType.DiagnosePatients); break;
            case GoodsSold: ReportProgress(DailyTaskType.SellInThePharmacy); break;
            case LevelReached: ReportProgress(DailyTaskType.LevelUp); break;
        }
    }

    public void AddListener()
    {
        RemoveListener();
        DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.Notification += AddProgress;
    }

    public void RemoveListener() => DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.Notification -= AddProgress;

    void AddProgress(DailyQuestProgressEventArgs args)
    {
        if (IsCompleted || args.amount <= 0 || args.taskType != taskType || doctorRoomTag is not null && args.roomTag != doctorRoomTag) return;
        // The sum could be too large for an int.
        taskProgressCounter = (int)Math.Min((long)taskProgressCounter + args.amount, TaskProgressGoal);
        // Request a save, because nothing else might do so during a visit.
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.DailyQuest);
        if (IsCompleted) Completed?.Invoke(this);
    }

    public string SaveToString() =>
        SaveText.Join('!', [taskType, taskProgressCounter, TaskProgressGoal, .. doctorRoomTag is null ? Array.Empty<object>() : [doctorRoomTag]]);

    public static DailyTask? LoadFromString(string text)
    {
        var parts = text.Split('!');
        if (parts.Length < 3 || !SaveText.TryParse(parts[0], out DailyTaskType type)
            || !SaveText.TryParse(parts[1], out int progress) || !SaveText.TryParse(parts[2], out int goal)) return null;
        var room = parts.ElementAtOrDefault(3);
        return type == DailyTaskType.CurePatientsForGivenDoctor && string.IsNullOrEmpty(room) ? null : new DailyTask(type, goal, room, progress);
    }
}
