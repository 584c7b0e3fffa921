namespace Wendmoor.Hospital;

/// <summary>The numbered messages by which rooms and reception speak to people.</summary>
public static class ClinicMessages
{
    /// <summary>A walk has ended.</summary>
    public const int Arrived = 0;
    public const int StateEnds = 1;

    /// <summary>The doctor calls the patient in.</summary>
    public const int ComeIn = 2;

    /// <summary>The room stands somewhere else.</summary>
    public const int RoomMoved = 3;

    /// <summary>Something is lifted off the map, and set down again.</summary>
    public const int Lifted = 4, SetDown = 5;
    public const int ChairIsFree = 7;

    /// <summary>A seat before the doctor's room; with its number.</summary>
    public const int SeatIsFree = 8;
    public const int Cured = 9;

    /// <summary>The patient is the next one.</summary>
    public const int IsNext = 10;

    /// <summary>The seat goes back: the patient is about to vanish.</summary>
    public const int LeaveSeat = 14;

    /// <summary>A new room or machine was unwrapped.</summary>
    public const int Cheer = 16;
}
