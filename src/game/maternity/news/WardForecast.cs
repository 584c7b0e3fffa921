using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Maternity;

/// <summary>
/// Predicts what happens in the ward while the player is away. Each mother's stay continues by itself until she needs the player, so it is enough
/// to calculate when this will be.
/// </summary>
/// <param name="since">The time at which the beds were in the given state, in seconds since 1970.</param>
public sealed class WardForecast(IEnumerable<WardForecast.Stay> beds, long since)
{
    /// <summary>The state of a bed when the player left.</summary>
    /// <param name="Doing">What the mother in the bed is doing. <see cref="GO"/> is also used for a bed that is only waiting for the next mother.</param>
    /// <param name="Left">The seconds until the mother has finished, or until the next mother comes. Only valid if this takes a fixed time.</param>
    public readonly record struct Stay(MaternityPatientStateTag Doing, double Left = 0, SavedMother? Who = null);

    /// <summary>A mother who is waiting for the player, or will be later.</summary>
    /// <param name="For">The state in which the mother is waiting.</param>
    /// <param name="After">When the mother starts waiting, in seconds after the player left; 0 if she was already waiting or arriving.</param>
    /// <param name="IsNews">Whether the player should be told. If the mother was already waiting or arriving when the player left, this is only
    /// true if she is ready to give birth or needs vitamins.</param>
    public sealed record Wait(MaternityPatientStateTag For, double After, bool IsNews, SavedMother? Who)
    {
        /// <summary>The vitamins that the mother needs. Empty unless she is waiting for them.</summary>
        public IReadOnlyDictionary<MedicineDatabaseEntry, int> Vitamins =>
            vitamins ??= For == WFC && Who is not null ? MaternityCharacterInfo.VitaminsIn(Who.Info) : new();
        OrderedDictionary<MedicineDatabaseEntry, int>? vitamins;

        public bool IsGirl => Who?.Baby is { } baby && Biography.Read(baby)?.Looks.Gender == (int)GenderTypes.Woman;

        /// <summary>Whether the player can do something for the mother now. If she is waiting for vitamins, all of them have to be in stock.</summary>
        public bool CanBeHelped =>
            For != WFC || Vitamins.Count > 0 && Vitamins.All(static need => Game.Instance.gameState().GetCureCount(need.Key.reference) >= need.Value);
    }

    readonly Wait[] waits = [.. Follow(beds)];

    static IEnumerable<Wait> Follow(IEnumerable<Stay> beds)
    {
        // Only one mother can be tested at a time. The one who is already being tested comes first.
        var tested = 0.0;
        foreach (var bed in beds.OrderBy(static bed => bed.Doing == IDQ))
        {
            var (next, after) = bed.Doing switch
            {
                GTWR => (WFSTD, 0),
                GO => (WFSTD, bed.Left),
                ID => (WFDR, tested += bed.Left),
                IDQ => (WFDR, tested += MaternityCoreLoopParametersHolder.BloodTestTime),
                WFL => (RFL, bed.Left),
                GTLR or IL => (LF, bed.Left),
                RTWR or B => (WFCR, bed.Left),
                _ => (bed.Doing, 0),
            };
            // A mother who was already waiting when the player left usually isn't news. There are two exceptions: a birth is urgent, and the
            // player may have collected the missing vitamins since then.
            yield return new(next, after, IsNews: next != bed.Doing && bed.Doing != GTWR || next is RFL or WFC, bed.Who);
        }
    }

    // The number of seconds since the player was last in the ward.
    long Passed => new MaternityTimePassedObject(since, since).GetTimePassed();

    /// <summary>The mothers who are waiting for the player at the moment.</summary>
    public IReadOnlyList<Wait> Now
    {
        get
        {
            var passed = Passed;
            return Array.FindAll(waits, wait => wait.After <= passed);
        }
    }

    /// <summary>Whether there is a mother whom the player should be told about and can help now.</summary>
    public bool HasNews => Now.Any(static wait => wait.IsNews && wait.CanBeHelped);

    static readonly (MaternityPatientStateTag Waits, ReminderKind Kind)[] told =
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
            var passed = Passed;
            foreach (var (state, kind) in told)
                if (waits.Where(wait => wait.For == state && wait.After - passed >= 1).MinBy(static wait => wait.After) is { } next)
                    yield return new(ReminderPlace.Mothers, Math.Floor(next.After - passed), kind);
        }
    }

    // Where the forecast comes from ---------------------------------------------------------------------------------------

    /// <summary>Returns a forecast that begins with the current state of the ward. Use this while the player is there.</summary>
    public static WardForecast OfHere() => new(
        from room in Mothers.Here.WaitingRooms
        let doing = room.bed.Patient?.Tag ?? GO
        where doing != GO || room.CanTakeMother
        select new Stay(doing, room.bed.Patient?.TimeLeft ?? room.bed.TimeLeft), (long)ServerTime.getTime());

    /// <summary>Returns a forecast that is based on the saved record. Use this while the player isn't in the ward.</summary>
    public static WardForecast Read(Save save) => new(Beds(save), save.MaternitySaveDateTime);

    static IEnumerable<Stay> Beds(Save save)
    {
        var mothers = new Dictionary<string, string>();
        foreach (var text in save.MaternityPatients ?? []) mothers.TryAdd(SavedMother.IDOf(text), text);
        var lines = (save.MaternityClinicObjectsData ?? []).OfType<string>()
            .Select(static line => (Tag: line.Split(AreaMapController.PARSING_SPLIT)[0], Line: line)).ToArray();
        var working = lines.Where(static room => room.Line.Split(';')[0].Split('/').ElementAtOrDefault(2) == nameof(RotatableObject.State.working))
            .Select(static room => room.Tag).ToHashSet();
        foreach (var (tag, line) in lines)
        {
            if (GameData.Current.Shop.Find(tag) is not MaternityWaitingRoomInfo room) continue;
            var bed = MaternityWaitingRoomBed.Saved.Read(line.Split(';').ElementAtOrDefault(2));
            var mother = mothers.Remove(bed.Mother, out var text) ? SavedMother.Read(text) : null;
            if (mother is { Doing: not GO })
                yield return new(mother.Doing is GTLR or IL or LF && !working.Contains(mother.Room ?? "") ? RFL : mother.Doing, mother.Left, mother);
            // The next mother only comes if both the waiting room and its labour room are finished.
            else if (working.Contains(tag) && room.depeningRoom is { } labour && working.Contains(labour.Tag))
                yield return new(GO, mother?.Left ?? bed.TimeLeft);
        }
    }
}
