using Wendmoor.Art;
using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Maternity;

/// <summary>What floats over a room: what its mother needs next, or that the bed waits for one.</summary>
/// <param name="Text">The key of what it means, behind "MATERNITY_SIGN/".</param>
/// <param name="TakesTap">A tap on the room does at once what the sign asks for, instead of opening the card.</param>
/// <param name="IsQuiet">It only tells: there is nothing to do here just now.</param>
public sealed record MotherSign(IconArt Icon, string Text, Paintwork Look, bool TakesTap = false, bool IsQuiet = false)
{
    static readonly MotherSign
        onWay = new(MaternityIcons.Suitcase, "ON_THE_WAY", Theme.White, IsQuiet: true), waits = new(Icons.Clock, "NEXT", Theme.White, IsQuiet: true),
        room = new(Icons.Hammer, "ROOM", Theme.White), isNew = new(WardIcons.Exclamation, "NEW", Theme.Orange), test = new(MaternityIcons.BloodTest, "TEST", Theme.White),
        wishes = new(MaternityIcons.Result, "WISHES", Theme.White, IsQuiet: true), vitamins = new(MaternityIcons.Stage(2), "VITAMINS", Theme.White),
        time = new(MaternityIcons.Moon, "TIME", Theme.White, TakesTap: true),
        baby = new(MaternityIcons.Baby, "BABY", Theme.White, TakesTap: true), present = new(Icons.Gift, "PRESENT", Theme.White, TakesTap: true),
        busy = new(Icons.Clock, "BUSY", Theme.White, IsQuiet: true);

    /// <summary>The first mother's hours can be skipped for nothing.</summary>
    public static readonly MotherSign Free = new(Icons.Clock, "FREE", Theme.Green);

    /// <summary>There is one for a bed and its mother, and it floats where she is.</summary>
    public static MotherSign? Over(MaternityRoom room, MaternityWaitingRoomBed bed) =>
        (bed.Patient?.GetCurrentOccupiedRoom() ?? bed.Room) == room ? Of(bed) : null;

    static MotherSign? Of(MaternityWaitingRoomBed bed) => bed.Patient is { } mother ? Of(mother)
        : bed.Now == MaternityWaitingRoomBed.State.WFP ? waits : bed.Room.GetLabourRoom() is null ? room : null;

    static MotherSign? Of(MaternityPatientAI mother) => mother.Tag switch
    {
        GTWR => onWay,
        WFSTD when !mother.Info.PatientShown => isNew,
        WFSTD when Mothers.BloodTest is { Queue.CanAddPatient: true } => test,
        GO => waits,
        WFC when !mother.HasResult => null,
        WFC => Mothers.IsFirstLoop || mother.Info.HasAllVitamins ? vitamins : wishes,
        RFL => time,
        LF => baby,
        WFCR => present with { Icon = mother.Present },
        WFL or GTLR or IL or RTWR or B when Mothers.IsFirstLoop => Free,
        _ => Mothers.AreNew ? busy : null,
    };
}
