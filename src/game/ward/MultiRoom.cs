namespace Wendmoor.Wards;

/// <summary>A room like a ward, but without beds. No type of room currently uses this class.</summary>
public sealed class MultiRoom : RotatableObject
{
    public Vector2i ReacquireTakenSpot(int id) => position;
    public Vector2i GetEntrancePosition() => position;

    public int GetBedSpot() => -1;
}
