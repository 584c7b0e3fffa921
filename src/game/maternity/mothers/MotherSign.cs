using Wendmoor.Art;
using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Maternity;

/// <summary>The sign over a room. It shows either what the player can do for the mother in this room, or that the bed's next mother is expected.</summary>
/// <param name="TextKey">The key of the text that explains the sign, without "MATERNITY_SIGN/".</param>
/// <param name="ActsOnTap">Whether a tap on the room immediately does what the sign asks for, instead of opening the card.</param>
public sealed record MotherSign(IconArt Icon, string TextKey, ButtonColours Colours, bool ActsOnTap = false, bool IsOnlyInformation = false)
{
    static readonly MotherSign
        arrivingSign = new(MaternityIcons.Suitcase, "ON_THE_WAY", Theme.White, IsOnlyInformation: true), nextMotherSign = new(Icons.Clock, "NEXT", Theme.White, IsOnlyInformation: true),
        newMotherSign = new(WardIcons.Exclamation, "NEW", Theme.Orange), vitaminsSign = new(MaternityIcons.GetStage(2), "VITAMINS", Theme.White),
        labourSign = new(MaternityIcons.Moon, "TIME", Theme.White, ActsOnTap: true),
        babySign = new(MaternityIcons.Baby, "BABY", Theme.White, ActsOnTap: true), presentSign = new(Icons.Gift, "PRESENT", Theme.White, ActsOnTap: true);

    /// <summary>Returns the sign over a room; null if there is none. There is only one sign for each mother, over the room that she is using.</summary>
    public static MotherSign? GetForRoom(MaternityRoom room, MaternityWaitingRoomBed bed) =>
        (bed.Patient?.GetCurrentOccupiedRoom() ?? bed.Room) != room ? null
            : bed.Patient is { } mother ? GetForMother(mother) : bed.CurrentState == MaternityWaitingRoomBed.State.WFP ? nextMotherSign : null;

    static MotherSign? GetForMother(MaternityPatientAI mother) => mother.Tag switch
    {
        GTWR => arrivingSign,
        WFSTD when !mother.Info.PatientShown => newMotherSign,
        GO => nextMotherSign,
        WFC when mother.Info.HasAllVitamins => vitaminsSign,
        RFL => labourSign,
        LF => babySign,
        WFCR => presentSign with { Icon = mother.PresentIcon },
        _ => null,
    };
}
