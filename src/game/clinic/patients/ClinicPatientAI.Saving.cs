using System.Globalization;

namespace Wendmoor.Clinics;

// The saved line of a patient, such as "A(25,43)!GTR!WaitnQueue!2^identity^3^False", contains the tile, the state, the identity, the id of the
// disease, and whether this is the very first patient.
public sealed partial class ClinicPatientAI
{
    public const char PartSeparator = '^', FieldSeparator = '!';

    const char TypePrefix = 'A';

    public override string SaveToString()
    {
        var name = Object.Name;
        var state = AI.State is { } currentState ? Checkers.CheckedClinicAIState(currentState.SaveToString()) : "NULL";
        return string.Create(CultureInfo.InvariantCulture, $"{TypePrefix}{Checkers.CheckedPosition(position, name)}{FieldSeparator}{state}{PartSeparator}")
            + string.Create(CultureInfo.InvariantCulture,
                $"{Checkers.CheckedPatientBIO(Info.personalBIO, name)}{PartSeparator}{Checkers.CheckedClinicDisease(Info.clinicDisease.id)}{PartSeparator}{isFirstEver}");
    }

    /// <summary>Continues from the saved state if that is still possible.</summary>
    public override void Initialize(RotatableObject? room, string info)
    {
        this.room = room as DoctorRoom;
        var fields = info[1..].Split(FieldSeparator);
        Vector2i.TryParse(fields[0], out var tile);
        Initialize(tile);
        if (fields.Length > 1 && fields[1] != "NULL") RestoreState(fields[1], fields.ElementAtOrDefault(2) ?? "", fields.ElementAtOrDefault(3) ?? "");
    }

    void RestoreState(string tag, string firstValue, string secondValue)
    {
        var number = int.TryParse(firstValue, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var read) ? read : -1;
        switch (tag)
        {
            case "GTR" when Enum.TryParse<ReceptionState>(firstValue, ignoreCase: true, out var state) && Enum.IsDefined(state):
                var queueSpot = int.TryParse(secondValue, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var saved) ? saved : -1;
                GoToReception(room is not null, (int)state, queueSpot);
                return;
            case "RCIS" when float.TryParse(firstValue, CultureInfo.InvariantCulture, out var secondsLeft) && secondsLeft is >= -1 and <= CheckInSeconds:
                AI.State = new ReceptionCheckInState(this, room is not null, secondsLeft);
                return;
            case "WIRS" when Reception.IsChairFree(number):
                AI.State = new WaitingInReceptionState(this, number, Reception.GetWaitingSpotOnChairs(number));
                return;
            case "WARS" or "WIRS" when room is null:
                AI.State = new WanderingAroundReceptionState(this, loadFromSave: true);
                return;
            case "WFCS":
                AI.State = new WaitForCheckInState(this);
                return;
            case "GHS":
                AI.State = new GoingHomeState(this, withHurray: true);
                return;
            case "GNFH":
                AI.State = new GreatNameForHospitalState(this);
                return;
            case "GTDR" when room is not null && room.GetWaitingSpotByID(number, out var seat):
                AI.State = new GoingToDoctorRoomState(this, number, seat);
                return;
            case "SOWS" when room is not null && room.GetWaitingSpotByID(number, out _):
                AI.State = new SittingOnRoomWaitingSpot(this, number);
                return;
            case "WAS" when room is not null:
                AI.State = new WanderingAroundState(this, loadFromSave: true);
                return;
            case "WIDRS" when room is not null:
                AI.State = new WalkingIntoDoctorRoomState(this);
                return;
            case "HS" when room is not null:
                AI.State = new HealingState(this);
                return;
            default:
                GoToReception(room is not null, stateFromSave: 0, queueSpot: -1);
                return;
        }
    }
}
