using Wendmoor.Platform.Plays;

namespace Wendmoor.Maternity;

/// <summary>Manages the mothers in the maternity ward and keeps track of their rooms.</summary>
public sealed class Mothers : Feature
{
    readonly List<MaternityWaitingRoom> waitingRooms = [];
    readonly List<MaternityLabourRoom> labourRooms = [];

    /// <summary>The saved texts of mothers who haven't been restored yet, by ID.</summary>
    readonly Dictionary<string, string> savedTexts = [];

    long lastID;

    public override Scenes Scenes => Scenes.Maternity;

    public static Mothers Current => AllFeatures.Get<Mothers>();

    internal NewbornGreeter NewbornGreeter { get; } = new();

    public override void EnterScene(SceneObject scene) => BaseGameState.CelebrationBlockers.Add(NewbornGreeter.HasWaitingBabies);

    public override void LeaveScene()
    {
        BaseGameState.CelebrationBlockers.Remove(NewbornGreeter.HasWaitingBabies);
        NewbornGreeter.Clear();
    }

    // Rooms ---------------------------------------------------------------------------------------------------------------

    public IReadOnlyList<MaternityWaitingRoom> WaitingRooms => waitingRooms;
    public IReadOnlyList<MaternityLabourRoom> LabourRooms => labourRooms;
    public MaternityBloodTestRoom? BloodTestRoom { get; internal set; }

    public static MaternityBloodTestRoom? CurrentBloodTestRoom => Current.BloodTestRoom;

    public static MaternityLabourRoom? FindLabourRoom(string? tag) =>
        Current.labourRooms.Find(room => room.Tag == tag && room.state == RotatableObject.State.working);

    internal void RegisterRoom(MaternityRoom room)
    {
        if (room is MaternityWaitingRoom waitingRoom && !waitingRooms.Contains(waitingRoom)) waitingRooms.Add(waitingRoom);
        if (room is MaternityLabourRoom labourRoom && !labourRooms.Contains(labourRoom)) labourRooms.Add(labourRoom);
    }

    internal void UnregisterRoom(MaternityRoom room)
    {
        waitingRooms.RemoveAll(other => other == room);
        labourRooms.RemoveAll(other => other == room);
    }

    /// <summary>Returns a new ID based on the current time. Even two IDs that are requested within the same millisecond are different.</summary>
    internal static long CreateID() => Current.lastID = Math.Max((long)ServerTime.getMilliSecTime(), Current.lastID + 1);

    // Mothers -------------------------------------------------------------------------------------------------------------

    public IEnumerable<MaternityPatientAI> All =>
        waitingRooms.Select(static room => room.bed.Patient).OfType<MaternityPatientAI>().Where(static mother => mother.IsAlive());

    public MaternityPatientAI? Find(string? id) => All.FirstOrDefault(mother => mother.ID == id);

    /// <summary>True until the ward's first mother sets out for home. Until then, treating the mothers is free.</summary>
    public static bool IsBeforeFirstDeparture => !Game.Instance.gameState().IsMaternityFirstLoopCompleted;

    /// <summary>
    /// A waiting room or labour room that needs the player's attention; null if there is none. Rooms with a mother take precedence over those
    /// with an empty bed.
    /// </summary>
    public RotatableObject? RoomNeedingAttention =>
        waitingRooms.Where(static room => room.bed.NeedsAttention).MaxBy(static room => room.bed.Patient is not null) is { bed: var bed } room
            ? bed.Patient?.GetCurrentOccupiedRoom() ?? room : null;

    /// <summary>Whether every bed either has a mother or is waiting for the next one.</summary>
    public bool AreAllBedsOperational => waitingRooms.TrueForAll(static room => room.bed.CurrentState != MaternityWaitingRoomBed.State.NELR);

    const int MaxLearnerTests = 3;

    /// <summary>Whether the player is still new to the ward, judging by the number of blood tests so far.</summary>
    public static bool IsPlayerLearning => CurrentBloodTestRoom is not { BloodTestAnalyzed: > MaxLearnerTests };

    /// <summary>Returns what a card shows for a bed that is waiting for the next mother.</summary>
    internal static CareStep CreateNextMotherStep(object item, double secondsLeft, double totalSeconds, Func<bool> isValid, Action onBought)
    {
        var price = DiamondCostCalculator.GetCostForAction((float)Math.Ceiling(secondsLeft), (float)totalSeconds);
        return new(Stage: 0, "NEXT_IN")
        {
            Picture = Art.MaternityIcons.Bed, StoryKey = "MATERNITY_CARD/PILLOWS", SecondsLeft = secondsLeft, DiamondPrice = price,
            ButtonAction = screen =>
            new DiamondOffer(price, EconomySource.SpeedUpMotherSpawn) { Item = item, IsValid = isValid, Deliver = onBought }.Buy(screen),
        };
    }

    public override IEnumerable<Reminder> Reminders => WardForecast.FromCurrentWard().Reminders;

    // The record ----------------------------------------------------------------------------------------------------------

    /// <summary>Removes the saved text of a mother and returns it, so that no mother is restored twice.</summary>
    internal static string? TakeSavedText(string id) => Current.savedTexts.Remove(id, out var text) ? text : null;

    public override void Read(LoadContext context)
    {
        savedTexts.Clear();
        foreach (var text in context.Save.MaternityPatients ?? [])
            if (!savedTexts.TryAdd(SavedMother.GetID(text), text)) Log.Warning($"Two mothers have the ID {SavedMother.GetID(text)}; only the first one is loaded.");
    }

    // Called after the beds have restored their mothers, so the saved texts aren't needed any more.
    public override void ReadAfterRooms(LoadContext context)
    {
        savedTexts.Clear();
        if (BloodTestRoom is { } room)
            foreach (var mother in All)
                if (mother.Tag == MaternityPatientStateTag.WFDR) room.ShowResult(mother);
        AdvanceTime(context.TimeAway.GetTimePassed());
    }

    public override void EmulateTime(TimePassedObject timeAway) => AdvanceTime(timeAway.GetTimePassed());

    /// <summary>Simulates a period of this many seconds during which the player was away.</summary>
    void AdvanceTime(double seconds)
    {
        BloodTestRoom?.Queue.ResumeTests(seconds);
        foreach (var room in waitingRooms.ToArray()) room.bed.AdvanceTime(seconds, isLive: false);
    }

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters =>
        [(RecordPart.Mothers, save => save.MaternityPatients = [.. All.Select(static mother => mother.SaveToString())])];

    public override IEnumerable<(DecisionPoint, DecisionHandler)> RemoteSettings =>
        [(DecisionPoint.maternity_box_config, MaternityBoxRewardGenerator.Initialize)];

    /// <summary>Adds the command "care" for automated plays. For each mother, it does the same as the button on her card.</summary>
    public override void AddPlayCommands(PlayVocabulary plays) => plays.AddCommand("care", static _ =>
    {
        UIController.Current?.ExitAllPopUps(ignoreUpdateRewardPopup: true);
        foreach (var mother in Current.All.ToArray()) mother.CareStep.ButtonAction?.Invoke(null);
    });
}
