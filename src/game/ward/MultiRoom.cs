namespace Wendmoor.Wards;

/// <summary>
/// A room with some of the methods of a ward, but without beds. People who ask for a place are sent to the room's own tile. No type of room uses
/// this class.
/// </summary>
public sealed class MultiRoom : RotatableObject
{
    public Vector2i ReacquireTakenSpot(int id) => position;
    public Vector2i GetEntrancePosition() => position;

    /// <summary>Always -1, because there are no beds.</summary>
    public int GetBedSpot() => -1;
}
