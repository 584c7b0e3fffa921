using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Maternity;

/// <summary>
/// What the ward will have come to at any later time while nobody is there. Each bed goes on by itself until somebody in it waits for the player,
/// and there it stays; so a moment for each bed tells it all.
/// </summary>
/// <param name="since">When the beds were as they are told of, in seconds since 1970.</param>
public sealed class WardForecast(IEnumerable<WardForecast.Stay> beds, long since)
{
    /// <summary>A bed as somebody left it.</summary>
    /// <param name="Doing">What its mother does; <see cref="GO"/> also for a bed that only waits for the next one.</param>
    /// <param name="Left">Seconds until she has done it, where it takes its time.</param>
    public readonly record struct Stay(MaternityPatientStateTag Doing, double Left = 0, SavedMother? Who = null);

    /// <summary>Somebody waits for the player.</summary>
    /// <param name="For">The state in which she does.</param>
    /// <param name="After">Seconds after the beds were left; she may have waited already.</param>
    /// <param name="IsNews">The player hasn't seen it there.</param>
    public sealed record Wait(MaternityPatientStateTag For, double After, bool IsNews, SavedMother? Who)
    {
        /// <summary>What she wants, once the test has told it.</summary>
        public IReadOnlyDictionary<MedicineDatabaseEntry, int> Vitamins =>
            vitamins ??= For == WFC && Who is not null ? MaternityCharacterInfo.VitaminsIn(Who.Info) : new();
        OrderedDictionary<MedicineDatabaseEntry, int>? vitamins;

        public bool IsGirl => Who?.Baby is { } baby && Biography.Read(baby)?.Looks.Gender == (int)GenderTypes.Woman;

        /// <summary>There is something that the player can do for her now.</summary>
        public bool CanBeHelped =>
            For != WFC || Vitamins.Count > 0 && Vitamins.All(static need => Game.Instance.gameState().GetCureCount(need.Key.reference) >= need.Value);
    }

    readonly Wait[] waits = [.. Follow(beds)];

    static IEnumerable<Wait> Follow(IEnumerable<Stay> beds)
    {
        // There is one blood test, and whoever is under it already comes first.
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
            // Who waited already has been seen there. But what knocks doesn't like to wait, and vitamins may have come in since.
            yield return new(next, after, IsNews: next != bed.Doing && bed.Doing != GTWR || next is RFL or WFC, bed.Who);
        }
    }

    // As the ward itself will reckon.
    long Passed => new MaternityTimePassedObject(since, since).GetTimePassed();

    /// <summary>Who waits for the player now.</summary>
    public IReadOnlyList<Wait> Now
    {
        get
        {
            var passed = Passed;
            return Array.FindAll(waits, wait => wait.After <= passed);
        }
    }

    /// <summary>Something has happened there that the player should see.</summary>
    public bool HasNews => Now.Any(static wait => wait.IsNews && wait.CanBeHelped);

    static readonly (MaternityPatientStateTag Waits, ReminderKind Kind)[] told =
        [(WFSTD, ReminderKind.MotherInBed), (RFL, ReminderKind.MotherLaborReady), (LF, ReminderKind.MotherLaborEnded),
            (WFCR, ReminderKind.MotherBondingEnded), (WFDR, ReminderKind.MotherBloodTestEnded)];

    /// <summary>The first of each kind that is still to come.</summary>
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

    // Where it is known from ----------------------------------------------------------------------------------------------

    /// <summary>The ward in which the player is.</summary>
    public static WardForecast OfHere() => new(
        from room in Mothers.Here.WaitingRooms
        let doing = room.bed.Patient?.Tag ?? GO
        where doing != GO || room.CanTakeMother
        select new Stay(doing, room.bed.Patient?.TimeLeft ?? room.bed.TimeLeft), (long)ServerTime.getTime());

    /// <summary>The ward in which nobody is. It reads the record as the ward will do.</summary>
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
            // The next one comes when both rooms are there.
            else if (working.Contains(tag) && room.depeningRoom is { } labour && working.Contains(labour.Tag))
                yield return new(GO, mother?.Left ?? bed.TimeLeft);
        }
    }
}
