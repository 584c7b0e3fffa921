using System.Globalization;

namespace Wendmoor.Kids;

// Example: "C(30,49)!PS!2^identity^0^False" contains the tile, the state, the identity and the disease. The last word is always "False".
public sealed partial class ChildPatientAI
{
    const char PartSeparator = '^', FieldSeparator = '!';
    const string NoState = "NULL";

    public override string SaveToString()
    {
        var name = Object.Name;
        var state = AI.State?.SaveToString() is { Length: > 0 } stateText ? Checkers.CheckedChildAIState(stateText) : NoState;
        return string.Create(CultureInfo.InvariantCulture, $"C{Checkers.CheckedPosition(position, name)}{FieldSeparator}{state}{PartSeparator}")
            + string.Create(CultureInfo.InvariantCulture,
                $"{Checkers.CheckedPatientBIO(sprites!.personalBIO, name)}{PartSeparator}{Checkers.CheckedClinicDisease(room?.CuredDisease ?? 0)}{PartSeparator}False");
    }

    /// <summary>Creates a child from its saved line.</summary>
    /// <param name="room">The room whose patient the child is, or null if the child has come to play.</param>
    /// <returns>The child, or null if the line can't be read.</returns>
    public static ChildPatientAI? Load(IDoctorsRoom? room, string line)
    {
        if (line.Split(PartSeparator) is not [['C', .. var activity], var biography, ..] || activity.Split(FieldSeparator) is not [var position, .. var state]
            || !Vector2i.TryParse(position, out var tile))
        {
            Log.Warning($"\"{line}\" isn't a valid child; it is left out.");
            return null;
        }
        var kid = CreateKid(Creator.DefinedKid(biography));
        kid.room = room;
        kid.Initialize(tile);
        var number = SaveText.TryParse(state.ElementAtOrDefault(1), out int read) ? read : -1;
        if (room is null) kid.spotInPlayroom = number;
        kid.AI.State = kid.RestoreState(state.ElementAtOrDefault(0), number);
        return kid;
    }

    /// <summary>Returns the state in which the child continues. If it is null, <see cref="TakeToy"/> lets the child play with a toy.</summary>
    IState? RestoreState(string? tag, int number) => tag switch
    {
        "GTDR" when room?.GetWaitingSpotByID(number, out _) == true => new GoingToDoctorRoomState(this, number),
        "SOWS" when room?.GetWaitingSpotByID(number, out _) == true => new SittingOnRoomWaitingSpot(this, number),
        "WIDRS" when room is not null => new WalkingIntoDoctorRoomState(this),
        "HS" when room is not null => new HealingState(this),
        "GHCS" when room is not null => new GoHomeChildState(this),
        "WIFOP" when room is null => new WaitInFrontOfPlayroom(this),
        "PRS" when room is null => new GoToPlayroomState(this, number),
        _ => room is null ? null : new PlayingOnLawn(this),
    };
}
