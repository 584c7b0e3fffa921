using Wendmoor.Art;
using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Maternity;

/// <summary>The sign over a room. It shows either what the player can do for the mother in this room, or that the bed's next mother is expected.</summary>
/// <param name="Text">The key of the text that explains the sign, without "MATERNITY_SIGN/".</param>
/// <param name="TakesTap">Whether a tap on the room immediately does what the sign asks for, instead of opening the card.</param>
/// <param name="IsQuiet">Whether the sign is for information only and doesn't ask the player to do anything.</param>
public sealed record MotherSign(IconArt Icon, string Text, Paintwork Look, bool TakesTap = false, bool IsQuiet = false)
{
    static readonly MotherSign
        onWay = new(MaternityIcons.Suitcase, "ON_THE_WAY", Theme.White, IsQuiet: true), waits = new(Icons.Clock, "NEXT", Theme.White, IsQuiet: true),
        isNew = new(WardIcons.Exclamation, "NEW", Theme.Orange), vitamins = new(MaternityIcons.Stage(2), "VITAMINS", Theme.White),
        time = new(MaternityIcons.Moon, "TIME", Theme.White, TakesTap: true),
        baby = new(MaternityIcons.Baby, "BABY", Theme.White, TakesTap: true), present = new(Icons.Gift, "PRESENT", Theme.White, TakesTap: true);

    /// <summary>Returns the sign over a room; null if there is none. There is only one sign for each mother, over the room that she is using.</summary>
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
