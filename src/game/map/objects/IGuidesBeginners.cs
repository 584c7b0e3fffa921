using System.Numerics;

namespace Wendmoor.Map;

/// <summary>A room that can show beginners what to do next.</summary>
public interface IGuidesBeginners
{
    /// <summary>The object to tap next, either the room itself or another one; null if there is none.</summary>
    RotatableObject? NextObjectToTap { get; }

    /// <summary>The place in this room to tap, if the room itself is the next step and it matters where it is tapped; otherwise null.</summary>
    Vector3? NextTapPosition { get; }

    /// <summary>A type of object that would help and that the player can buy now; null if there is none.</summary>
    ShopRoomInfo? SuggestedPurchase { get; }
}
