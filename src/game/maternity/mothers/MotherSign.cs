using Wendmoor.Art;
using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Maternity;

/// <summary>What floats over a room: what its mother needs next, or that the bed waits for one. Where time or another room has her, there is none.</summary>
/// <param name="Text">The key of what it means, behind "MATERNITY_SIGN/".</param>
/// <param name="TakesTap">A tap on the room does at once what the sign asks for, instead of opening the card.</param>
/// <param name="IsQuiet">It only tells: there is nothing to do here just now.</param>
public sealed record MotherSign(IconArt Icon, string Text, Paintwork Look, bool TakesTap = false, bool IsQuiet = false)
{
    static readonly MotherSign
        onWay = new(MaternityIcons.Suitcase, "ON_THE_WAY", Theme.White, IsQuiet: true), waits = new(Icons.Clock, "NEXT", Theme.White, IsQuiet: true),
        isNew = new(WardIcons.Exclamation, "NEW", Theme.Orange), vitamins = new(MaternityIcons.Stage(2), "VITAMINS", Theme.White),
        time = new(MaternityIcons.Moon, "TIME", Theme.White, TakesTap: true),
        baby = new(MaternityIcons.Baby, "BABY", Theme.White, TakesTap: true), present = new(Icons.Gift, "PRESENT", Theme.White, TakesTap: true);

    /// <summary>There is one for a bed and its mother, and it floats where she is.</summary>
    public static MotherSign? Over(MaternityRoom room, MaternityWaitingRoomBed bed) =>
        (bed.Patient?.GetCurrentOccupiedRoom() ?? bed.Room) != room ? null
            : bed.Patient is { } mother ? Of(mother) : bed.Now == MaternityWaitingRoomBed.State.WFP ? waits : null;

    static MotherSign? Of(MaternityPatientAI mother) => mother.Tag switch
    {
        GTWR => onWay,
        WFSTD when !mother.Info.PatientShown => isNew,
        GO => waits,
        WFC when mother.Info.HasAllVitamins => vitamins,
        RFL => time,
        LF => baby,
        WFCR => present with { Icon = mother.Present },
        _ => null,
    };
}
