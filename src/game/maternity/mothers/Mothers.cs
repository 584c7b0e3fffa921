using Wendmoor.Platform.Plays;

namespace Wendmoor.Maternity;

/// <summary>Who lives in the maternity ward, from the first mother on.</summary>
public sealed class Mothers : Feature
{
    readonly List<MaternityWaitingRoom> waitingRooms = [];
    readonly List<MaternityLabourRoom> labourRooms = [];

    /// <summary>Texts of the record that no bed has asked for yet, by the mothers' names in there.</summary>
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

    /// <summary>In the order in which they came.</summary>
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

    /// <summary>A number that nobody else gets, also within the same millisecond.</summary>
    internal static long NextID() => Here.lastID = Math.Max((long)ServerTime.getMilliSecTime(), Here.lastID + 1);

    // Mothers -------------------------------------------------------------------------------------------------------------

    /// <summary>All who live here, in the order of their rooms.</summary>
    public IEnumerable<MaternityPatientAI> All =>
        waitingRooms.Select(static room => room.bed.Patient).OfType<MaternityPatientAI>().Where(static mother => mother.IsAlive());

    public MaternityPatientAI? Find(string? id) => All.FirstOrDefault(mother => mother.ID == id);

    /// <summary>The first mother costs nothing. It ends when she goes home.</summary>
    public static bool IsFirstLoop => !Game.Instance.gameState().IsMaternityFirstLoopCompleted;

    /// <summary>Where the player can do something for somebody, without diamonds; mothers go before empty beds.</summary>
    public RotatableObject? Asking =>
        waitingRooms.Where(static room => room.bed.Asks).MaxBy(static room => room.bed.Patient is not null) is { bed: var bed } room
            ? bed.Patient?.GetCurrentOccupiedRoom() ?? room : null;

    /// <summary>Each bed has its mother, or counts down to her.</summary>
    public bool AreBedsKept => waitingRooms.TrueForAll(static room => room.bed.Now != MaternityWaitingRoomBed.State.NELR);

    const int FirstMothers = 3;

    /// <summary>The player still learns what mothers do here.</summary>
    public static bool AreNew => BloodTest is not { BloodTestAnalyzed: > FirstMothers };

    /// <summary>What the card says of a bed that waits for the next one.</summary>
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

    /// <summary>The saved text of a mother, once.</summary>
    internal static string? TakeSaved(string id) => Here.saved.Remove(id, out var text) ? text : null;

    public override void Read(Arrival arrival)
    {
        saved.Clear();
        foreach (var text in arrival.Save.MaternityPatients ?? [])
            if (!saved.TryAdd(SavedMother.IDOf(text), text)) Log.Warning($"Two mothers are called {SavedMother.IDOf(text)}; the first one stays.");
    }

    // The beds have taken their mothers in.
    public override void ReadLast(Arrival arrival)
    {
        saved.Clear();
        if (BloodTestRoom is { } room)
            foreach (var mother in All)
                if (mother.Tag == MaternityPatientStateTag.WFDR) room.KeepResult(mother);
        Pass(arrival.Away.GetTimePassed());
    }

    public override void EmulateTime(TimePassedObject away) => Pass(away.GetTimePassed());

    /// <summary>Goes on for a time in which nobody looked.</summary>
    void Pass(double seconds)
    {
        BloodTestRoom?.Queue.Open(seconds);
        foreach (var room in waitingRooms.ToArray()) room.bed.Pass(seconds, isSeen: false);
    }

    public override IEnumerable<(RecordPart, Action<Save>)> Writes =>
        [(RecordPart.Mothers, save => save.MaternityPatients = [.. All.Select(static mother => mother.SaveToString())])];

    public override IEnumerable<(DecisionPoint, DecisionHandler)> RemoteSettings =>
        [(DecisionPoint.maternity_box_config, MaternityBoxRewardGenerator.Initialize)];

    /// <summary>"care": does for every mother what her card offers.</summary>
    public override void Teach(PlayVocabulary plays) => plays.Add("care", static _ =>
    {
        UIController.Current?.ExitAllPopUps(true);
        foreach (var mother in Here.All.ToArray()) mother.Care.Do?.Invoke(null);
    });
}
