namespace Wendmoor.Wards;

/// <summary>Answers like a ward and has no beds: whoever asks it for a place is sent to its own tile. No type of room uses it.</summary>
public sealed class MultiRoom : RotatableObject
{
    public Vector2i ReacquireTakenSpot(int id) => position;
    public Vector2i GetEntrancePosition() => position;

    /// <summary>None.</summary>
    public int GetBedSpot() => -1;
}
