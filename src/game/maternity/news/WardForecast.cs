using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Maternity;

/// <summary>
/// Predicts what happens in the ward while the player is away. Each mother's stay continues by itself until she needs the player, so it is enough
/// to calculate when this will be.
/// </summary>
/// <param name="startTime">The time at which the beds were in these states, in seconds since 1970.</param>
public sealed class WardForecast(IEnumerable<WardForecast.InitialBedState> beds, long startTime)
{
    /// <param name="State">What the mother in the bed is doing. <see cref="GO"/> is also used for an empty bed that is waiting for the next mother.</param>
    /// <param name="TimeLeft">The seconds until the mother has finished, or until the next mother comes. Only valid if there is a countdown.</param>
    public readonly record struct InitialBedState(MaternityPatientStateTag State, double TimeLeft = 0, SavedMother? Mother = null);

    /// <summary>A mother who is waiting for the player, or will be later.</summary>
    /// <param name="State">The state in which the mother is waiting.</param>
    /// <param name="StartsAfter">When the mother starts waiting, in seconds after the start of the forecast; 0 if she was already waiting or
    /// arriving.</param>
    /// <param name="IsNews">Whether the player should be told. If the mother was already waiting or arriving at the start, this is only true if
    /// she is ready to give birth or needs vitamins.</param>
    public sealed record WaitingMother(MaternityPatientStateTag State, double StartsAfter, bool IsNews, SavedMother? Mother)
    {
        /// <summary>The vitamins for which the mother is waiting. Always empty in a forecast from <see cref="FromCurrentWard"/>.</summary>
        public IReadOnlyDictionary<MedicineDatabaseEntry, int> Vitamins =>
            vitamins ??= State == WFC && Mother is not null ? MaternityCharacterInfo.ReadVitamins(Mother.Info) : new();
        OrderedDictionary<MedicineDatabaseEntry, int>? vitamins;

        public bool HasBabyGirl => Mother?.Baby is { } baby && Biography.Read(baby)?.Looks.Gender == (int)GenderTypes.Woman;

        /// <summary>
        /// Whether the player can help the mother now. If she is waiting for vitamins, all of them must be in stock. For all other mothers, this
        /// is assumed to be true.
        /// </summary>
        public bool CanBeHelped =>
            State != WFC || Vitamins.Count > 0 && Vitamins.All(static need => Game.Instance.gameState().GetCureCount(need.Key.reference) >= need.Value);
    }

    readonly WaitingMother[] predictedMothers = [.. Predict(beds)];

    static IEnumerable<WaitingMother> Predict(IEnumerable<InitialBedState> beds)
    {
        // Only one mother can be tested at a time. The one who is already being tested comes first.
        var secondsUntilTestsEnd = 0.0;
        foreach (var bed in beds.OrderBy(static bed => bed.State == IDQ))
        {
            var (nextState, secondsUntilThen) = bed.State switch
            {
                GTWR => (WFSTD, 0),
                GO => (WFSTD, bed.TimeLeft),
                ID => (WFDR, secondsUntilTestsEnd += bed.TimeLeft),
                IDQ => (WFDR, secondsUntilTestsEnd += MaternityCoreLoopParametersHolder.BloodTestTime),
                WFL => (RFL, bed.TimeLeft),
                GTLR or IL => (LF, bed.TimeLeft),
                RTWR or B => (WFCR, bed.TimeLeft),
                _ => (bed.State, 0),
            };
            // A mother who was already waiting when the player left usually isn't news. There are two exceptions: a birth is urgent, and the
            // player may have collected the missing vitamins since then.
            yield return new(nextState, secondsUntilThen, IsNews: nextState != bed.State && bed.State != GTWR || nextState is RFL or WFC, bed.Mother);
        }
    }

    long SecondsAway => new MaternityTimePassedObject(startTime, startTime).GetTimePassed();

    public IReadOnlyList<WaitingMother> WaitingMothers
    {
        get
        {
            var secondsAway = SecondsAway;
            return Array.FindAll(predictedMothers, mother => mother.StartsAfter <= secondsAway);
        }
    }

    public bool HasNews => WaitingMothers.Any(static mother => mother.IsNews && mother.CanBeHelped);

    static readonly (MaternityPatientStateTag State, ReminderKind Kind)[] reminderKinds =
        [(WFSTD, ReminderKind.MotherInBed), (RFL, ReminderKind.MotherLaborReady), (LF, ReminderKind.MotherLaborEnded),
            (WFCR, ReminderKind.MotherBondingEnded), (WFDR, ReminderKind.MotherBloodTestEnded)];

    /// <summary>
    /// A reminder for each kind of event that is still to come, such as the birth of a baby. If there are several events of one kind, the
    /// reminder is for the first one.
    /// </summary>
    public IEnumerable<Reminder> Reminders
    {
        get
        {
            var secondsAway = SecondsAway;
            foreach (var (state, kind) in reminderKinds)
                if (predictedMothers.Where(mother => mother.State == state && mother.StartsAfter - secondsAway >= 1)
                    .MinBy(static mother => mother.StartsAfter) is { } next)
                    yield return new(ReminderPriority.Maternity, Math.Floor(next.StartsAfter - secondsAway), kind);
        }
    }

    // Where the forecast comes from ---------------------------------------------------------------------------------------

    /// <summary>Returns a forecast that begins with the current state of the ward. Use this while the player is there.</summary>
    public static WardForecast FromCurrentWard() => new(
        from room in Mothers.Current.WaitingRooms
        let state = room.bed.Patient?.Tag ?? GO
        where state != GO || room.CanTakeMother
        select new InitialBedState(state, room.bed.Patient?.TimeLeft ?? room.bed.TimeLeft), (long)ServerTime.getTime());

    /// <summary>Returns a forecast that is based on the saved record. Use this while the player isn't in the ward.</summary>
    public static WardForecast FromSave(Save save) => new(ReadBeds(save), save.MaternitySaveDateTime);

    static IEnumerable<InitialBedState> ReadBeds(Save save)
    {
        var mothers = new Dictionary<string, string>();
        foreach (var text in save.MaternityPatients ?? []) mothers.TryAdd(SavedMother.GetID(text), text);
        var lines = (save.MaternityClinicObjectsData ?? []).OfType<string>()
            .Select(static line => (Tag: line.Split(AreaMapController.PARSING_SPLIT)[0], Line: line)).ToArray();
        var workingRooms = lines.Where(static room => room.Line.Split(';')[0].Split('/').ElementAtOrDefault(2) == nameof(RotatableObject.State.working))
            .Select(static room => room.Tag).ToHashSet();
        foreach (var (tag, line) in lines)
        {
            if (GameData.Current.ObjectInfos.Find(tag) is not MaternityWaitingRoomInfo room) continue;
            var bed = MaternityWaitingRoomBed.SavedBed.Read(line.Split(';').ElementAtOrDefault(2));
            var mother = mothers.Remove(bed.MotherID, out var text) ? SavedMother.Read(text) : null;
            if (mother is { State: not GO })
                yield return new(mother.State is GTLR or IL or LF && !workingRooms.Contains(mother.Room ?? "") ? RFL : mother.State, mother.TimeLeft, mother);
            // The next mother only comes if both the waiting room and its labour room are finished.
            else if (workingRooms.Contains(tag) && room.depeningRoom is { } labourRoom && workingRooms.Contains(labourRoom.Tag))
                yield return new(GO, mother?.TimeLeft ?? bed.TimeLeft);
        }
    }
}
