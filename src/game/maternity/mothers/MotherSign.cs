using Wendmoor.Art;
using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Maternity;

/// <summary>What floats over a room: what its mother needs next, or that the bed waits for one.</summary>
/// <param name="Text">The key of what it means, behind "MATERNITY_SIGN/".</param>
/// <param name="TakesTap">A tap on the room does at once what the sign asks for, instead of opening the card.</param>
public sealed record MotherSign(IconArt Icon, string Text, Paintwork Look, bool TakesTap = false)
{
    static readonly MotherSign
        onWay = new(MaternityIcons.Suitcase, "ON_THE_WAY", Theme.White), waits = new(Icons.Clock, "NEXT", Theme.White),
        isNew = new(WardIcons.Exclamation, "NEW", Theme.Orange),
        vitamins = new(MaternityIcons.Stage(2), "VITAMINS", Theme.White), time = new(MaternityIcons.Moon, "TIME", Theme.White, TakesTap: true),
        baby = new(MaternityIcons.Baby, "BABY", Theme.White, TakesTap: true), present = new(Icons.Gift, "PRESENT", Theme.White, TakesTap: true);

    /// <summary>The baby waits where it was born, everything else is told over the bed.</summary>
    public bool IsOver(MaternityRoom room) => this == baby == room is MaternityLabourRoom;

    public static MotherSign? Of(MaternityWaitingRoomBed bed) =>
        bed.Patient is not { } mother ? bed.Now == MaternityWaitingRoomBed.State.WFP ? waits : null : mother.Tag switch
        {
            GTWR => onWay,
            WFSTD when !mother.Info.PatientShown => isNew,
            GO => waits,
            WFC when mother.Info.HasAllVitamins => vitamins,
            RFL => time,
            LF => baby,
            WFCR => present,
            _ => null,
        };
}
