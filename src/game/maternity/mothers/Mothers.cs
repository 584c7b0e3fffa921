using Wendmoor.Platform.Plays;

namespace Wendmoor.Maternity;

/// <summary>Keeps track of the mothers in the maternity ward, and of their rooms.</summary>
public sealed class Mothers : Feature
{
    readonly List<MaternityWaitingRoom> waitingRooms = [];
    readonly List<MaternityLabourRoom> labourRooms = [];

    /// <summary>The saved texts of mothers who haven't been restored by their beds yet, by ID.</summary>
    readonly Dictionary<string, string> saved = [];

    long lastID;

    public override Scenes Scenes => Scenes.Maternity;

    public static Mothers Here => AllFeatures.Of<Mothers>();

    internal Newborns Newborns { get; } = new();

    public override void Enter(SceneObject scene) => BaseGameState.HoldsCelebration.Add(Newborns.AreWaiting);

    public override void Leave()
    {
        BaseGameState.HoldsCelebration.Remove(Newborns.AreWaiting);
        Newborns.Forget();
    }

    // Rooms ---------------------------------------------------------------------------------------------------------------

    public IReadOnlyList<MaternityWaitingRoom> WaitingRooms => waitingRooms;
    public IReadOnlyList<MaternityLabourRoom> LabourRooms => labourRooms;
    public MaternityBloodTestRoom? BloodTestRoom { get; internal set; }

    public static MaternityBloodTestRoom? BloodTest => Here.BloodTestRoom;

    public static MaternityLabourRoom? LabourRoom(string? tag) => Here.labourRooms.Find(room => room.Tag == tag && room.state == RotatableObject.State.working);

    internal void Register(MaternityRoom room)
    {
        if (room is MaternityWaitingRoom waiting && !waitingRooms.Contains(waiting)) waitingRooms.Add(waiting);
        if (room is MaternityLabourRoom labour && !labourRooms.Contains(labour)) labourRooms.Add(labour);
    }

    internal void Forget(MaternityRoom room)
    {
        waitingRooms.RemoveAll(other => other == room);
        labourRooms.RemoveAll(other => other == room);
    }

    /// <summary>Returns a new ID that is based on the current time. IDs requested within the same millisecond differ as well.</summary>
    internal static long NextID() => Here.lastID = Math.Max((long)ServerTime.getMilliSecTime(), Here.lastID + 1);

    // Mothers -------------------------------------------------------------------------------------------------------------

    /// <summary>All mothers in the ward.</summary>
    public IEnumerable<MaternityPatientAI> All =>
        waitingRooms.Select(static room => room.bed.Patient).OfType<MaternityPatientAI>().Where(static mother => mother.IsAlive());

    public MaternityPatientAI? Find(string? id) => All.FirstOrDefault(mother => mother.ID == id);

    /// <summary>True until the ward's first mother sets out for home. Everything that the player does for her is free.</summary>
    public static bool IsFirstLoop => !Game.Instance.gameState().IsMaternityFirstLoopCompleted;

    /// <summary>
    /// A waiting room or labour room in which the player can do something without spending diamonds; null if there is none. Rooms with a mother
    /// take precedence over those with an empty bed.
    /// </summary>
    public RotatableObject? Asking =>
        waitingRooms.Where(static room => room.bed.Asks).MaxBy(static room => room.bed.Patient is not null) is { bed: var bed } room
            ? bed.Patient?.GetCurrentOccupiedRoom() ?? room : null;

    /// <summary>Whether each bed either has a mother or is counting down to the next one.</summary>
    public bool AreBedsKept => waitingRooms.TrueForAll(static room => room.bed.Now != MaternityWaitingRoomBed.State.NELR);

    const int FirstMothers = 3;

    /// <summary>Whether the player is still new to the ward, judging by the number of blood tests so far.</summary>
    public static bool IsPlayerLearning => BloodTest is not { BloodTestAnalyzed: > FirstMothers };

    /// <summary>Returns what a card shows for a bed that is waiting for the next mother.</summary>
    internal static CareStep NextMother(object place, double left, double all, Func<bool> stands, Action come)
    {
        var price = DiamondCostCalculator.GetCostForAction((float)Math.Ceiling(left), (float)all);
        return new(0, "NEXT_IN")
        {
            Picture = Art.MaternityIcons.Bed, Story = "MATERNITY_CARD/PILLOWS", Seconds = left, Diamonds = price,
            Do = asker => new DiamondOffer(price, EconomySource.SpeedUpMotherSpawn) { What = place, Stands = stands, Deliver = come }.Take(asker),
        };
    }

    public override IEnumerable<Reminder> Reminders => WardForecast.OfHere().Reminders;

    // The record ----------------------------------------------------------------------------------------------------------

    /// <summary>Returns the saved text of a mother and forgets it, because each mother is restored only once.</summary>
    internal static string? TakeSaved(string id) => Here.saved.Remove(id, out var text) ? text : null;

    public override void Read(Arrival arrival)
    {
        saved.Clear();
        foreach (var text in arrival.Save.MaternityPatients ?? [])
            if (!saved.TryAdd(SavedMother.IDOf(text), text)) Log.Warning($"Two mothers have the ID {SavedMother.IDOf(text)}; only the first one is loaded.");
    }

    // The beds have restored their mothers by now, so the remaining texts aren't needed any more.
    public override void ReadLast(Arrival arrival)
    {
        saved.Clear();
        if (BloodTestRoom is { } room)
            foreach (var mother in All)
                if (mother.Tag == MaternityPatientStateTag.WFDR) room.KeepResult(mother);
        Pass(arrival.Away.GetTimePassed());
    }

    public override void EmulateTime(TimePassedObject away) => Pass(away.GetTimePassed());

    /// <summary>Simulates a period of this many seconds during which the player was away.</summary>
    void Pass(double seconds)
    {
        BloodTestRoom?.Queue.Open(seconds);
        foreach (var room in waitingRooms.ToArray()) room.bed.Pass(seconds, isSeen: false);
    }

    public override IEnumerable<(RecordPart, Action<Save>)> Writes =>
        [(RecordPart.Mothers, save => save.MaternityPatients = [.. All.Select(static mother => mother.SaveToString())])];

    public override IEnumerable<(DecisionPoint, DecisionHandler)> RemoteSettings =>
        [(DecisionPoint.maternity_box_config, MaternityBoxRewardGenerator.Initialize)];

    /// <summary>Adds the command "care" for automated plays. For each mother, it does the same as the button on her card.</summary>
    public override void Teach(PlayVocabulary plays) => plays.Add("care", static _ =>
    {
        UIController.Current?.ExitAllPopUps(true);
        foreach (var mother in Here.All.ToArray()) mother.Care.Do?.Invoke(null);
    });
}
