namespace Wendmoor.Map;

/// <summary>A room that can tell a beginner what brings it on.</summary>
public interface ILeadsOn
{
    /// <summary>What to tap next, the room itself or another thing; null while time does the work.</summary>
    RotatableObject? NextStep { get; }

    /// <summary>A type that the room could use and the player can buy now.</summary>
    ShopRoomInfo? Lacks { get; }
}
