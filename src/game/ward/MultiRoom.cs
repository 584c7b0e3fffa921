namespace Wendmoor.Wards;

/// <summary>Has the interface of a ward but no beds: anybody who asks for a place is sent to the room's own tile. No type of room uses it.</summary>
public sealed class MultiRoom : RotatableObject
{
    public Vector2i ReacquireTakenSpot(int id) => position;
    public Vector2i GetEntrancePosition() => position;

    /// <summary>Always -1, because there are no beds.</summary>
    public int GetBedSpot() => -1;
}
